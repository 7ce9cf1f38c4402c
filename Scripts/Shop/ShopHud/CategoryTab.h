// CategoryTab.h
// One tab of the shop's column of categories, large while its category is shown; or the button that leads back from
// a subcategory.
#pragma once

#include "Scripts/Shop/ShopHud/HighlightableCategory.h"

class Sprite;
class SpriteRenderer;

class CategoryTab : public HighlightableCategory
{
public:
    static constexpr float SELECTED_SCALE = 1;
    static constexpr float UNSELECTED_SCALE = 0.75f;

    // Set by the column, before the tab is first used.
    Ref<Sprite> categorySmall;
    Ref<Sprite> categoryBigBackground;
    Ref<Sprite> categoryBigForeground;
    bool isBackButton = false;
    Vector3 categoryTabSize;                            // what it is fitted to
    Sprite* backIcon() const { return mBackIcon; }
    void setBackIcon(Sprite* icon);

    bool Init();                                        // builds it; true only for the call that did
    void Select();
    void UnSelect();
    void MoveShadowToIndex(int indexInShow, int amountOfDisplayedCategories);  // neighbours never share a depth
    Vector3 GetTargetScale(bool big) const;
    Vector2 GetSize();                                  // as it is drawn right now
    Vector3 GetAbsoluteSize() const override;

protected:
    void Start() override;
    void Enabled() override;

private:
    static const ComponentClass<CategoryTab> registered;

    Sprite* GetIcon() const;
    void ShowSelected(bool selected);
    Routine Scale(bool big);

    Ref<Sprite> mBackIcon;
    Ref<SpriteRenderer> mCategoryTabIconSpriteRenderer;
    Ref<SceneObject> mCategoryTabSelectedGameObject;    // none: the way back is never selected
    Ref<SceneObject> mSelectedForeground;
    Ref<SceneObject> mCategoryTabUnselectedGameObject;
    bool mInitialized = false;
    bool mIsSelected = false;
    RoutineHandle mScaling;
};
