// GamePadDirection.h
// Where a push of the stick leads among the controls of a developer window.
#pragma once

enum class GamePadDirection
{
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
};
