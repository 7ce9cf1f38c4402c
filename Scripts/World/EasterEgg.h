// EasterEgg.h
// A painted egg. The player finds it, carries it and throws it; taps, falls and lightning crack it until it breaks and
// leaves a pickup.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class Sprite;
class SpriteRenderer;

class EasterEgg : public Behaviour, public IPoolable, public IActivatableOnTap, public ISavegameSerializeable
{
public:
    struct EggColor
    {
        Color color;
        std::vector<int> cannotCombineWith;                     // colours that patterns on it don't have
    };

    void Hide();                                                // it lies still and isn't saved until somebody finds it
    void ComeOut();

    int crackProgress() const { return mCrackProgress; }        // so many of its cracks; one more breaks it
    void setCrackProgress(int progress);
    void Crack(int steps);
    void Crush();

    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds&) override {}

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

private:
    static const ComponentClass<EasterEgg> registered;

    // What saves name too: a number that isn't there changes nothing.
    void SetPrimaryColorIndex(int index);
    void SetPatternColorIndex(int index);
    void SetPatternIndex(int index);
    void Paint(SpriteRenderer* renderer, int color) const;
    int ChoosePatternColor() const;

    Routine AllowCarrying();
    void OnImpact(Vector3 impactVelocity);
    void OnRoll();
    void Break();
    void ScatterShell() const;

    // Set in the template.
    std::vector<Ref<SceneObject>> cracks;                       // one picture for each stage
    std::vector<Ref<Sprite>> patterns;
    Ref<SpriteRenderer> patternRenderer;
    std::vector<EggColor> eggColors;
    std::vector<Ref<SpriteRenderer>> primaryColorRenderer;
    Ref<Transform> mainRotation;                                // how the egg lies
    std::vector<float> crackImpactVelocity;                     // a landing makes a crack for each that it exceeds

    int mCrackProgress = 0;
    int mPrimaryColorIndex = 0;
    int mPatternColorIndex = 0;
    int mPatternIndex = 0;
};
