/*
 * Builds a box with a present on the left and a column of buttons on the right, and runs what a
 * pressed button names. InitModule works out one common button size and hands each entry of the
 * list to AddButton. The click handler made there passes the entry's function name to Press, which
 * compares it with the names it knows and calls the matching method. A new action therefore needs
 * a branch in Press as well as an entry in the list.
 */
#include "Scripts/Shop/ResourceShop/GiftModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/Social/RequestManager.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const RecordClass<GiftModule::ModuleButton> GiftModule::ModuleButton::record = RecordClass<ModuleButton>("GiftModule.ModuleButton")
    .Field("localeId", &ModuleButton::localeId)
    .Field("backgroundColor", &ModuleButton::backgroundColor)
    .Field("material", &ModuleButton::material)
    .Field("function", &ModuleButton::function);

const ComponentClass<GiftModule> GiftModule::registered = ComponentClass<GiftModule>("GiftModule")
    .Base<ResourceShopModule>()
    .Field("iconSize", &GiftModule::iconSize)
    .Field("present", &GiftModule::present)
    .Field("presentOutline", &GiftModule::presentOutline)
    .Field("gamePadSize", &GiftModule::gamePadSize)
    .Field("gamePadOffset", &GiftModule::gamePadOffset)
    .Field("gamePadIcon", &GiftModule::gamePadIcon)
    .Field("buttons", &GiftModule::buttons);

// The present stands on the left, the buttons beside it.
void GiftModule::InitModule()
{
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(GetResourceType());
    SceneObject& root = *CreateRoot();
    // Lower left corner of the box, from which the other places are measured. A box of 0.9 by 0.9
    // without offset has it at (-0.45, -0.45).
    const Vector2 corner = Vector2(0, heightOffset) - size / 2;
    StretchBox::Create(size.x, size.y, 0.3f, stretchBox, defaultMaterial)->PlaceOn(&root, corner)->SetColor(look.backgroundColor);
    const Vector2 place = { corner.x + margin + iconSize / 2, heightOffset };
    AddPicture(root, "Present", present, iconSize, { place, -0.05f });
    AddPicture(root, "PresentOutline", presentOutline, iconSize, { place, -0.1f })->setColor(look.outlineColor);
    AddPicture(root, "GamePad", gamePadIcon, gamePadSize, { corner + Vector2(margin, margin) + gamePadOffset, -0.15f })->setColor(look.backgroundColor);
    const auto count = static_cast<float>(buttons.size());
    const float gap = 0.1f * margin;
    // Three margins go off the width: left of the present, between it and the buttons, and at the
    // right. With size 0.9 by 0.9, margin 0.05, iconSize 0.4 and two buttons, each is 0.35 wide
    // and (0.9 - 0.1 - 0.005) / 2 = 0.3975 high. For an empty list the height is meaningless, but
    // then the loop doesn't run.
    const Vector2 button = { size.x - 3 * margin - iconSize, (size.y - 2 * margin - gap * (count - 1)) / count };
    // Centre of the top button: from the column's upper left corner half a button to the right and
    // down. The loop then steps down by a button and a gap.
    Vector2 middle = corner + Vector2(2 * margin + iconSize, size.y - margin) + Vector2(button.x, -button.y) / 2;
    for (const ModuleButton& one : buttons)
    {
        AddButton(root, one, button, middle);
        middle.y -= button.y + gap;
    }
}

void GiftModule::AddButton(SceneObject& root, const ModuleButton& button, Vector2 area, Vector2 middle)
{
    SceneObject* object = SceneObject::Create("Button", &root);
    object->setLayer(root.layer());
    object->transform()->setLocalPosition({ middle, -0.25f });
    // The name is copied into the handler, as the click comes long after the reference to the
    // entry has ended.
    AddButtonComponents(*object, area, {}, [this, function = button.function] { Press(function); });
    AddBox(*object, area, 0.3f, {}, button.backgroundColor);
    AddText(*object, "Label", kzutil::Language::Get(button.localeId), button.material, 0.75f * area, { 0, 0, -0.1f });
}

void GiftModule::Press(const std::string& function)
{
    if (!CanProcessInputs())
        return;
    if (function == "OnAskFriendClicked")
        OnAskFriendClicked();
    else if (function == "OnGiveFriendClicked")
        OnGiveFriendClicked();
    else
        LogError("Function \"" + function + "\" not available in class: " + object()->name());
}

void GiftModule::OnAskFriendClicked()
{
    LogInfo("Ask Friend Clicked");
    auto wish = std::make_shared<PopupQueue::PopupSocialRequestParameters>();
    wish->ResourceDisplayVisibility = PopupQueue::Visibility::kShow;
    wish->AddBackgroundPlane = true;
    RequestManager::ShowResourcePopup(wish);
    // Closing comes last: the module belongs to this popup and touches nothing of its own
    // afterwards.
    mParent->ClosePopup();
}

// Friends are given something when they ask for it.
void GiftModule::OnGiveFriendClicked() { LogInfo("Give Friend Clicked"); }
