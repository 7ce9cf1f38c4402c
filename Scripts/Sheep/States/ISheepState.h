// ISheepState.h
// What a sheep does right now: it stands, walks, eats, sleeps, is carried, rolls. A state is a component that
// whoever wants the sheep to do something adds, fills in and hands to the sheep's SheepStateMachine. It begins
// once, ends once and is destroyed.
//
// Ask CanBeAborted before you replace one that isn't yours.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/SceneObject.h"

class AnimationData;
class BaseAnimationController;
class CollisionInformation;
class FlockSheep;
class SheepEventController;
class SheepStateMachine;

class ISheepState : public Behaviour
{
public:
    // Who asks to replace the state.
    enum class AbortType
    {
        kAbortByState = 0,              // the sheep's own will
        kAbortByInput = 1,              // the player's touch
        kAbortForced = 2,
        kAbortByShopItem = 3,           // an item of the shop is dragged onto the sheep
    };

    // One of them, or neither, is raised when the state ends: each state says which.
    Event<> OnStateSucceded;
    Event<> OnStateFailed;

    // ---- what the state machine calls
    virtual void InitializeState();
    virtual void BeginState(ISheepState* previousState);        // none: the first one
    virtual void EndState(ISheepState* nextState);              // none: it ended by itself
    void SetEnergyFactor();
    virtual float GetEnergyFactor() const { return 1; }         // how fast the sheep tires
    void StartState(ISheepState* previousState);                // begins it unless it has begun
    void StopState(ISheepState* nextState);                     // ends it unless it has ended
    bool HasEnded() const { return mEnded; }
    bool IsRunning() const { return mStarted && !mEnded; }

    // ---- what others ask it
    virtual bool CanBeAborted(AbortType) const { return true; }
    virtual bool AllowThoughtBubble() const { return true; }
    virtual bool CanBeFlashed() const { return true; }          // lightning may stun the sheep
    virtual bool CanBeCrashed() const { return true; }          // a falling or rolling sheep may knock it over
    virtual bool BounceOffTrampoline() const { return true; }   // a trampoline may throw it off
    virtual bool SupportsSmoothFlip() const { return false; }   // turns with a clip, else at once
    virtual bool ReactsToTap() const { return CanBeAborted(AbortType::kAbortByInput); }    // a tapped sheep turns around, a held one shows its wish
    virtual bool StandsOnProps() const { return true; }         // the mover lifts it onto what lies under it

    virtual float GetWalkSpeed() const { return mWalkSpeed; }
    virtual void SetWalkSpeed(float speed) { mWalkSpeed = speed; }

    float GetHeadAnimationTime() const { return mHeadAnimationTime; }

protected:
    // A frame of the running state; a state that has ended gets none.
    virtual void UpdateState() {}
    virtual void AfterUpdateState() {}

    // What the sheep touches, in every frame in which it touches something. For states that listen from their
    // beginning on; it ends with them.
    void ListenToCollisions();
    virtual void HandleCollisions(const std::vector<CollisionInformation>&) {}
    // Of length 1, on the ground. Where there is no clear direction it's any.
    static Vector3 DirectionOrAny(Vector3 direction);
    SceneObject* GetOtherPartner() const;                       // whom the sheep is about to meet

    void Update() final;
    void AfterUpdate() final;
    void Destroyed() override;

    // The object that carries the one marker of that kind; none when there are several.
    template <class Part> SceneObject* GetSheepPart() const
    {
        Part* part = object()->template Only<Part>(Inactive::Include);
        return part ? part->object() : nullptr;
    }
    // All of them; an error when there is none.
    template <class Part> std::vector<Ref<SceneObject>> GetSheepParts() const
    {
        std::vector<Ref<SceneObject>> objects;
        for (Part* part : object()->template AllInChildren<Part>(Inactive::Include))
            objects.push_back(part->object());
        if (objects.empty())
            MissingPart(ClassInfo::Of<Part>());
        return objects;
    }

    // ---- what the head does meanwhile. The sheep's needs come first, then its mood.
    struct HeadClip
    {
        const AnimationData* clip = nullptr;                    // none: nothing special
        float length = 1;                                       // so many times as long as the clip
        explicit operator bool() const { return clip != nullptr; }
    };
    void UpdateHeadAnimation();                                 // every frame, where the head has its own clips
    HeadClip GetHeadAnimationByNeed() const;
    HeadClip GetHeadAnimationDefault() const;
    HeadClip GetBabyHeadAnimationByNeed() const;
    HeadClip GetBabyHeadAnimationByMood() const;
    HeadClip GetBabyHeadAnimationDefault() const;

    Ref<SheepStateMachine> mSheepStateMachine;
    Ref<BaseAnimationController> mSheepAnimationController;
    Ref<SheepEventController> mSheepEventController;
    Ref<FlockSheep> mFlockSheep;
    float mWalkSpeed = 1;
    float mHeadAnimationTime = 0;                               // until the next clip of the head

private:
    friend class SheepStateMachine;
    static const ComponentClass<ISheepState> registered;

    void MissingPart(ClassInfo part) const;
    HeadClip GetHeadAnimation() const;
    HeadClip GetBabyHeadAnimation() const;

    void StopListening();

    bool mStarted = false;
    bool mEnded = false;
};
