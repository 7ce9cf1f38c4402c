// PopupAdventure.h
// The book of adventures. There is none yet.
#pragma once

class PopupAdventure
{
public:
    enum class ShowType
    {
        kShowAll = 0,
        kShowOnlyCurrentAdventure = 1,
        kShowOnlyLatestPicture = 2,
    };
};
