// PopupExperienceLevelHub.h
// A level on the way: its number, and around it what it unlocks.
#pragma once

#include "Scripts/Menu/Popups/PopupExperience.h"

#include <optional>

class PopupExperience::LevelHub
{
public:
    LevelHub(PopupExperience& popup, SceneObject& content, int level, float slope, const Items& items, ScrollAreaModule& scroll);

    Ref<SceneObject> gameObject;

private:
    // What a level looks like before and after it is reached; the old one gives way when the player sees it first.
    void Change(SceneObject* before, SceneObject* after, float pitch);
    void CreateNumber();
    void CreateItem(const ShopItem& item);
    SceneObject* CreateItemLook(const ShopItem& item, float angle, bool isReached);
    void CreateAdventurePicture(int index);
    void CreateDecoration();
    std::optional<float> GetRandomAngle();              // a free direction

    PopupExperience& mPopup;
    ScrollAreaModule& mScroll;
    int mLevelNumber;
    float mSlope;                                       // of the way, in degrees
    bool mIsLocked;
    bool mLevelNotSeen;
    bool mPlaySound;
    std::vector<float> mFreeAngles = { 45, 90, 135, 225, 270, 315 };           // the way goes left and right
    std::vector<float> mSecondChoice;                   // beside something
    std::vector<ScaleAnimation> mNewScaleAnimations;
};
