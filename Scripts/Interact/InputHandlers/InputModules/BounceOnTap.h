// BounceOnTap.h
// Lets a thing wobble when it is touched, and calls the nearest free sheep to it when sheep can use it. Others
// make it wobble too: when it changes its look, or when something bumps into it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/ObjectPool/IPoolable.h"

class Item;
class TweenComponent;

class BounceOnTap : public IInputModule, public IPoolable
{
public:
    void TriggerBounce(bool byUserInteraction, float duration = 0.25f, float maxScale = 1.1f);
    void StopBounce();                                  // back to its size at rest
    void SetDefaultScale(Vector3 scale) { mDefaultScale = scale; }

    // The nearest sheep that has time and can get there drops what it does. Items only.
    static void CallSheep(const SceneObject& object);

    bool PressBegin(const Press&) override;
    void HitPress(const Press&) override { TriggerBounce(true); }
    void OnDeactivated() override;

protected:
    void Created() override;

private:
    static const ComponentClass<BounceOnTap> registered;
    void UpdateScale(float progress);

    std::string soundGroup;                             // set in the template
    Vector3 mDefaultScale = Vector3::one();
    float mBounceScale = 1.1f;
    bool mIsBouncing = false;
    Ref<TweenComponent> mTweenComponent;
};
