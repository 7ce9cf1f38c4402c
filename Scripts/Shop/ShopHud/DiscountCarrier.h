// DiscountCarrier.h
// A badge in the shop that leads to the item that costs less right now: on its tile, on the tabs and entries of the
// categories around it, and on the closed chest. Its face is wiped away while the discount runs out.
#pragma once

#include "Scripts/Shop/ShopHud/ShopHud.h"

class CooldownMeshGenerator;
class SpriteRenderer;

class ShopHud::DiscountCarrier
{
public:
    DiscountCarrier() = default;
    virtual ~DiscountCarrier();                         // the picture goes with it
    DiscountCarrier(const DiscountCarrier&) = delete;
    DiscountCarrier& operator=(const DiscountCarrier&) = delete;

    void Initialize(ShopHud& root, SceneObject* parent, Category category, Vector3 offset);
    void Show(Category currentCategory);                // or hides it
    void UpdateCarrier();                               // after the frame's animators

protected:
    enum class AnimationType
    {
        kAnimationJump = 0,
        kAnimationScale = 1,
    };
    virtual bool CheckForVisibility(Category currentCategory) const = 0;
    virtual float GetAdditionalScale() const;           // that of the band, which it lies on
    virtual Material* GetMaterial() const;

    ShopHud* mRoot = nullptr;
    Category mCategory = Category::kNone;
    AnimationType mAnimationType = AnimationType::kAnimationScale;
    float mAmplitude = 0.1f;

private:
    Vector3 mDefaultLocalPosition;
    float mTargetWidth = 0;
    Ref<SceneObject> mGameObject;
    Ref<SpriteRenderer> mSpriteRenderer;
    Ref<CooldownMeshGenerator> mProgress;
    float mAnimationTime = 0;                           // seconds since it appeared
};

class ShopHud::DiscountCarrierItem : public DiscountCarrier
{
    bool CheckForVisibility(Category currentCategory) const override { return currentCategory == mCategory; }
};

class ShopHud::DiscountCarrierSubCategory : public DiscountCarrierItem
{
};

class ShopHud::DiscountCarrierCategoryTab : public DiscountCarrier
{
    bool CheckForVisibility(Category currentCategory) const override;
};

class ShopHud::DiscountCarrierChest : public DiscountCarrier
{
public:
    DiscountCarrierChest();

private:
    bool CheckForVisibility(Category) const override { return !mRoot->shopVisible; }
    float GetAdditionalScale() const override { return 1; }
    Material* GetMaterial() const override { return mRoot->material; }
};
