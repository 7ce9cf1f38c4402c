// TutorialSystem.h
// Teaches the player, one thing after the other. The rest of the game tells it what the player did, shows
// a tutorial where the player first meets something, and asks whether a thing was learned already.
//
// There are no lessons yet: everything counts as learned.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Tutorial/Tutorial.h"

#include <optional>
#include <string>

class SceneObject;

// Those that the rest of the game names.
class AdventureTreasureHuntParrot;
class AdventureTreasureHuntScarecrow;
class AdventureTreasureHuntStake;
class TutorialCampfire;
class TutorialDisrupt;
class TutorialDrinkWater;
class TutorialFeedSheep;
class TutorialFireWood;
class TutorialFirstHappyStar;
class TutorialFlower;
class TutorialHappyStars;
class TutorialHeart;
class TutorialHeat;
class TutorialIncreasePasture;
class TutorialIncreaseStorage;
class TutorialLightning;
class TutorialLongpressSheep;
class TutorialLove;
class TutorialMergeClouds;
class TutorialMoreSheep;
class TutorialMoveObjects;
class TutorialMushroom;
class TutorialPartnerFemale;
class TutorialPartnerMale;
class TutorialPickFlowers;
class TutorialPlantFlowers;
class TutorialPlay;
class TutorialPoison;
class TutorialPuddlesLarge;
class TutorialPuddlesSmall;
class TutorialReignite;
class TutorialRollSheep;
class TutorialSeesaw;
class TutorialSheepWish;
class TutorialShop;
class TutorialSplitClouds;
class TutorialSwing;
class TutorialThrowSheep;
class TutorialThunderCloud;
class TutorialTrampoline;
class TutorialTree;
class TutorialTurnSheep;
class TutorialWell;
class TutorialWood;
class TutorialWool;

class TutorialSystem
{
public:
    static bool HasLessons() { return false; }                  // else some items of the shop come with them
    template <class T> static Tutorial::TutorialState GetTutorialState() { return Tutorial::TutorialState::kStateDone; }
    template <class T> static bool IsTutorialActive() { return false; }
    template <class T> static bool IsTutorialFinished() { return true; }

    // The player did what it teaches. True when that solved it.
    template <class T> static bool FinishTutorial(int = 0, bool = false, std::optional<Vector3> = {}, SceneObject* = nullptr) { return false; }
    template <class T> static void ShowTutorial(SceneObject* = nullptr) {}
    static void ShowTutorial(ClassInfo, SceneObject*) {}
    template <class T> static void EnqueueTutorial(float) {}
    template <class T> static void LockTutorial() {}
    static void SkipTutorial() {}

    // Some gestures are shown differently while a pad is in use.
    static std::string GetAnimationNameForGamepad(const std::string& animationName)
    {
        const bool differs = animationName == "tut_feed_sheep" || animationName == "tut_throw_sheep" || animationName == "tut_roll_sheep";
        return differs ? animationName + "_gamepad" : animationName;
    }

    static bool IsTutorialTarget(const SceneObject*) { return false; }      // a running one points at it
    // Something left the pasture, or another object takes its place.
    static void OnObjectRemoved(SceneObject*, SceneObject* = nullptr) {}
    static void OnSheepDied(int) {}
};
