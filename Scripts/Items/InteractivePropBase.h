// InteractivePropBase.h
// A prop that does something when it is tapped: a bird looks out, a lamp goes on, the pinwheel turns. Its animator
// plays the reaction; while one plays, it doesn't hear.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"

class Animator;
class TextAsset;

class InteractivePropBase : public Behaviour, public IActivatableOnTap, public IPoolable
{
public:
    struct TapVariation
    {
        std::string trigger;                            // for the animator
        std::string soundGroup;
        float soundDelay = 0;                           // seconds
        bool active = false;                            // of a lamp: it's on
    };

    virtual void OnTapped() = 0;

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

    void OnCreated() override;
    void OnActivated() override;
    int GetPoolPriority() const override { return 1; }

protected:
    Animator* animator() const;
    bool IsResting() const;                             // its animator's state has the tag "Default"
    void Play(const TapVariation& variation) const;

    static const ComponentClass<InteractivePropBase> registered;

    std::vector<TapVariation> variations;               // set in the template

private:
    Routine DrawRandomValues();

    std::string randomValueName;                        // of the animator, drawn anew from time to time; set in the template
    std::string mDefaultAnimatorState;                  // in which it comes; set in the template
};
