#include "Scripts/Shop/ShopHud/HighlightableShopObject.h"

#include "Engine/Core/ComponentClass.h"

const ComponentClass<HighlightableShopObject> HighlightableShopObject::registered = ComponentClass<HighlightableShopObject>("HighlightableShopObject");

void HighlightableShopObject::Start() {}
void HighlightableShopObject::Update() {}
void HighlightableShopObject::Enabled() {}
void HighlightableShopObject::Destroyed() {}

void HighlightableShopObject::AddHighlight() {}
void HighlightableShopObject::RemoveHighlight() {}
void HighlightableShopObject::BounceUp() { mIsScaledUp = true; }
void HighlightableShopObject::BounceDown() { mIsScaledUp = false; }
void HighlightableShopObject::Bounce() {}
void HighlightableShopObject::ScaleHighlightChildren(const std::vector<Transform*>&) {}
