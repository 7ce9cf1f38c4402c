// What the counters consist of: icon with face, amount, bar, plus sign, and what makes them buttons.

#include "Engine/Animation/Animator.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/Font.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/MoveCamera.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Interact/InputHandlers/ResourceDisplayInputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Menu/GamePadButtonHint.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

// Does nothing without graphics from the scene. mEntries[resource] first puts an empty Entry into
// the map and CreateEntry fills it in place, so calls that get only the resource can already find
// it.
void ResourceDisplay::CreateEntries()
{
    if (resourceGraphics.empty())
        return;
    if (!mResourceDisplayCarrier)
        mResourceDisplayCarrier = SceneObject::Create("resource_display");
    for (const Resource resource : mResources)
        CreateEntry(resource, mEntries[resource]);
    mGamePadButtonHint = SceneObject::Create("PadHint", mResourceDisplayCarrier);
    mGamePadButtonHint->setLayer(LayerID::UI);
    // Slot -1 stands for counters that aren't shown, so the hint starts out where they wait.
    mGamePadButtonHint->transform()->setPosition(GetTargetPosition(-1, false));
    GamePadButtonHint::AddTo(*mGamePadButtonHint, GamePadButton::kButtonY, {}, 0.18f * ScreenData::densityScale());
}

// Lays the parts out around the counter's centre in unscaled units and scales only the parent at
// the end. A part that took densityScale itself would get it twice.
void ResourceDisplay::CreateEntry(Resource resource, Entry& entry)
{
    const ResourceGraphics& graphics = GetGraphicsForResource(resource);
    entry.object = SceneObject::Create("ResourceAmountDisplay_" + NameOf(resource), mResourceDisplayCarrier);
    SceneObject& object = *entry.object;

    SceneObject* icon = SceneObject::Create("Icon", &object);
    // The template is 0.6 high: 0.1495 / 0.6, about 0.25, brings it to the height of the bar.
    icon->transform()->setLocalScale(Vector3::one() * (mResourceDisplaySize.y / 0.6f));
    icon->transform()->setLocalPosition(graphics.iconOffset + Vector3(0, 0, -0.1f));
    if (graphics.displayTemplate)
        Copy(graphics.displayTemplate, icon);

    CreateBar(graphics, entry);
    // Moves inwards from the left edge, -0.2616. A plus sign 0.06 wide shifts it by 0.03 + 0.015
    // to -0.2166, and the amount lands at -0.0266. Without a plus sprite the amount lies at
    // -0.0716.
    float left = -mResourceDisplaySize.x / 2;
    if (SceneObject* plus = CreatePicture(object, "Plus", graphics.plus, mResourceDisplaySize.y / 2, -0.1f))
    {
        const float half = plus->Get<SpriteRenderer>()->bounds().extents.x;
        left += half + 0.015f;
        plus->transform()->setLocalPosition({ left, 0.005f, -0.1f });
    }
    CreateAmount(graphics, object, left + 0.19f);
    // Has to follow the last child, so that icon, bar, plus and texts get the layer too.
    object.SetLayer(LayerID::UI, true);

    AddInput(resource, entry);
    object.transform()->setPosition(GetTargetPosition(entry.slot, false));
    object.transform()->setLocalScale(Vector3::one() * ScreenData::densityScale());
    PlayResourceAnimation(resource, ResourceAnimation::kSmile);
    entry.fadeOutTimer = -1;
    entry.value = -1;                                   // nothing is right yet
    // Runs once for each counter made, so mEntries is still incomplete during the earlier calls.
    UpdateResourceDisplay();
}

// Scales by the sprite's own height, which keeps its proportions: one 0.5 high, wanted at 0.07475,
// gets 0.1495. That height must not be 0. Without a sprite there is no object and the result is
// null.
SceneObject* ResourceDisplay::CreatePicture(SceneObject& entry, const std::string& name, Sprite* sprite, float height, float depth) const
{
    if (!sprite)
        return nullptr;
    SceneObject* picture = SceneObject::Create(name, &entry);
    picture->transform()->setLocalPosition({ 0, 0, depth });
    picture->transform()->setLocalScale(Vector3::one() * (height / sprite->size().y));
    picture->Add<SpriteRenderer>()->setSprite(sprite);
    return picture;
}

void ResourceDisplay::CreateBar(const ResourceGraphics& graphics, Entry& entry) const
{
    // Lies behind the bar; the result isn't needed, so a missing sprite just leaves the track out.
    CreatePicture(*entry.object, "Track", barTrack, mResourceDisplaySize.y, 0.1f);
    entry.bar = ProgressBar::Create({}, mResourceDisplaySize, graphics.barBack, graphics.barFront, 0, 1, 1, mProgressbarMaterial, true, true,
        { -0.001f, 0.005f, 0 });
    entry.bar->transform()->SetParent(entry.object, Keep::Local);
}

void ResourceDisplay::CreateAmount(const ResourceGraphics& graphics, SceneObject& entry, float x) const
{
    static constexpr float kWidth = 4;                  // enough for any amount
    SceneObject* object = SceneObject::Create("Amount", &entry);
    auto* text = object->Add<TextBox>();
    text->setAlignment(TextBox::Alignment::kCenter);
    text->setAnchorX(TextBox::AnchorX::kCenter);
    text->setAnchorY(TextBox::AnchorY::kMiddle);
    text->setWidth(kWidth);
    text->setText("0");
    BitmapManager::SetupMaterial(text, graphics.displayMaterial, false);
    object->transform()->setLocalPosition({ x, 0.0075f, -0.15f });

    Color soft = graphics.outlineColor;
    soft.a *= 0.25f;
    // The shadow gets the text's width as well: with another one it could wrap differently and no
    // longer lie beneath it.
    if (TextBox* shadow = Helper::CreateTextShadow(*text, graphics.displayShadowMaterial, { 0.003f, -0.003f }, -0.2f, soft))
        shadow->setWidth(kWidth);
}

// The area to tap is a fifth larger than the counter, 0.6279 x 0.1794. MoveCamera gets the visible
// share, 1 / 1.2 or about 0.83, so both follow from kRoom.
void ResourceDisplay::AddInput(Resource resource, Entry& entry)
{
    SceneObject& object = *entry.object;
    auto* collider = object.Add<BoxCollider>();
    constexpr float kRoom = 1.2f;                       // for the finger
    collider->setSize({ mResourceDisplaySize.x * kRoom, mResourceDisplaySize.y * kRoom, 0 });
    collider->setEnabled(false);                        // nobody can tap it before it comes in
    entry.collider = collider;
    object.Add<ModularInputHandler>();
    object.Add<ResourceDisplayInputHandler>()->resource = resource;
    object.Add<ActivateOnTap>();
    object.Add<MoveCamera>()->seenShare = 1 / kRoom;
}
