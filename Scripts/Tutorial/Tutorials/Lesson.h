// Lesson.h
// A tutorial that only says what it shows and what comes next. They stand in groups, in the order in which a player
// meets them.
//
//     class TutorialThrowSheep : public Lesson
//     {
//         void Show() override
//         {
//             Arrow("T_TUTORIAL_POKE_SHEEP_03");
//             Bubble("T_TUTORIAL_THROW_01");
//             Board("T_TUTORIAL_THROW_02", "tut_throw_sheep", 2);
//         }
//         void Next() override { TutorialSystem::EnqueueTutorial<TutorialRollSheep>(); }
//     };
//     TUTORIAL(TutorialThrowSheep)
#pragma once

#include "Engine/Core/ComponentClass.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/Tutorial/TutorialSystem.h"

struct ConsumableSpawnData;
class FlockSheep;

class Lesson : public Tutorial
{
public:
    bool OnStart() override
    {
        if (!Tutorial::OnStart())
            return false;
        Show();
        return true;
    }
    void OnSolved() override
    {
        Tutorial::OnSolved();
        Next();
    }

protected:
    virtual void Show() = 0;                            // there is a target
    virtual void Next() {}

    FlockSheep* TargetSheep() const;                    // none: it's something else

    // ---- what lessons do to the pasture
    // What clouds in view need to be torn, or to grow into one that rains or thunders, with some that go astray.
    static constexpr int kCloudsToTear = 12;
    static constexpr int kCloudsForRain = 24;
    static constexpr int kCloudsForThunder = 44;
    static void KeepClouds(int amount);                 // so many in the sky
    static void SetWind(float minSpeed, float maxSpeed);
    static void ScrollAside(Vector3 place);             // until it is well in view
    static SceneObject* Spawn(const ConsumableSpawnData& plant);        // somewhere, in any case
    static SceneObject* FindFullFlower();               // one to eat or to pick; a new one if need be
    static SceneObject* FindGlittering(ObjectPool::ObjectType type);    // the one nearest the middle of the screen that gives something now
    static SceneObject* FindFloatingStar();             // a happy one that the player can still collect, if there is any
    static void Unlock(ItemEnum item);                  // with a message of its own
};

#define TUTORIAL(Name) static const PlainClass<Name> registered##Name = PlainClass<Name>(#Name).Base<Tutorial>().NamedInSaves();
