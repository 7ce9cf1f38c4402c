// AdventureShowType.h
// What the book of adventures opens with. It is PopupAdventure::ShowType, here for those who only ask for the dialog.
#pragma once

enum class AdventureShowType
{
    kShowAll = 0,                       // every page, to leaf through
    kShowOnlyCurrentAdventure = 1,
    kShowOnlyLatestPicture = 2,
};
