// ItemEffectController.h
// Shows items at work on a sheep: scissors, brushes, a sleeper's breath. The effects are the states of one animated
// object that goes with the sheep. A sheep that does something else ends them.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Maths/Color.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/Sheep/WoolSizeController.h"

#include <string>
#include <vector>

class Animator;
class ColorizableItemEffect;

class ItemEffectController : public Behaviour, public IPoolable
{
public:
    using WoolPart = WoolSizeController::WoolPart;

    // The offset is that of a sheep that looks to the left. 'keepDirection': the picture isn't mirrored with the sheep.
    void PlayItemEffect(const std::string& name, Vector3 offset, bool keepDirection = false);
    void PlayItemEffect(const std::string& name, Vector3 offset, WoolPart woolPart);           // follows that part
    // The named parts of the effect get the colour.
    void PlayItemEffect(const std::string& name, Vector3 offset, Color color, const std::vector<std::string>& parts);
    void PlayItemEffect(const std::string& name, Vector3 offset, WoolPart woolPart, Color color, const std::vector<std::string>& parts);
    void StopItemEffect();

    float GetEffectLength(const std::string& name) const;       // seconds; 0 while it doesn't play
    SceneObject* GetEffectInstance() const { return itemFXInstance; }
    template <class Part> Transform* GetAnchor() const
    {
        const Part* part = object()->template InChildren<Part>(Inactive::Include);
        return part ? part->transform() : nullptr;
    }

    void OnDeactivated() override { Hide(); }

protected:
    void Start() override;

private:
    static const ComponentClass<ItemEffectController> registered;

    Transform* FindWoolPart(WoolPart woolPart) const;
    void Play(const std::string& name, Vector3 offset, Transform* anchor, bool keepDirection = false);
    void Tint(Color color, const std::vector<std::string>& parts);
    void ResetColor();
    void SetScale();
    Routine Follow();
    void Hide();

    Ref<SceneObject> itemFXInstance;
    Ref<Animator> mItemFXAnimator;
    Ref<ColorizableItemEffect> mColorizer;
    Ref<Transform> mAnchor;                                     // none: the sheep
    Vector3 mOffset;
    Vector3 mDefaultScale = Vector3::one();
    bool mKeepDirection = false;
    bool mResetColor = false;
    RoutineHandle mFollowing;
};
