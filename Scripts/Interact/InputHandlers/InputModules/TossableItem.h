// TossableItem.h
// A loose thing that falls, rolls and can be thrown. Dropped on somebody whom it lights up, it does what its item of
// the shop does, and is gone; where it comes to rest the nearest sheep may come for it.
#pragma once

#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/InputHandlers/InputModules/DragAndTossable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/Shop/NoItem.h"

class PhysicObject;

class TossableItem : public DragAndTossable, public IHighlightRequester, public IResetable
{
public:
    static constexpr float MIN_TIME_BETWEEN_LETTING_GO_AND_REMOVAL = 5;     // seconds, after a throw

    ItemEnum itemType = NO_ITEM;                        // the item of the shop that it is; set in the template
    bool UseItem(SceneObject* target);                  // false: it is of no use there, and stays

    HighlightProperties GetHighlightProperties() override;
    void Reset() override;

protected:
    void Start() override;
    void Destroyed() override;
    void OnObjectGrabbed() override;
    void OnObjectTossed(Vector3 force) override;
    void OnObjectReleased() override;
    void OnObjectTapped() override { OnObjectReleased(); }
    float GetCollisionHeight(Vector3 obstacle) const override;
    void InputUpdate(Vector2 delta, Vector2 screenPos, HeightMode heightMode) override;
    void InputEnd() override;

    InputHandler* HighlightedTarget() const;
    void Fall();

private:
    static const ComponentClass<TossableItem> registered;

    void StopLookingForTargets();
    Routine CheckMotion();
    Routine RemoveLater();

    float timeForAutoRemove = -1;                       // seconds; below 0: it stays. Set in the template, like the next one
    int highlightProperties = 0;                        // whom it can be dropped on: HighlightProperties::HIGHLIGHT_...

    Ref<PhysicObject> mPhysicObject;
    float mGrabbed = -1;                                // from this moment on it may be removed; while it is held: never
    RoutineHandle mMotionCheck;
    RoutineHandle mRemoval;
};
