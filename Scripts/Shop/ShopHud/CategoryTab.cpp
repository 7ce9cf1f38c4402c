#include "Scripts/Shop/ShopHud/CategoryTab.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"

const ComponentClass<CategoryTab> CategoryTab::registered = ComponentClass<CategoryTab>("CategoryTab").Base<HighlightableCategory>();

void CategoryTab::Start() { HighlightableCategory::Start(); }
void CategoryTab::Enabled() { HighlightableCategory::Enabled(); }

void CategoryTab::setBackIcon(Sprite* icon) { mBackIcon = icon; }
bool CategoryTab::Init() { return !std::exchange(mInitialized, true); }
void CategoryTab::Select() { mIsSelected = true; }
void CategoryTab::UnSelect() { mIsSelected = false; }
void CategoryTab::MoveShadowToIndex(int, int) {}
Vector3 CategoryTab::GetTargetScale(bool) const { return Vector3::one(); }
Vector2 CategoryTab::GetSize() { return { categoryTabSize.x, categoryTabSize.y }; }
Vector3 CategoryTab::GetAbsoluteSize() const { return categoryTabSize; }
