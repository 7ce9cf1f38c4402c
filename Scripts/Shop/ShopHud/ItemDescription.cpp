#include "Scripts/Shop/ShopHud/ItemDescription.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Shop/ShopHud/ItemDescriptionManager.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<ItemDescription> ItemDescription::registered = ComponentClass<ItemDescription>("ItemDescription");

class TutorialLongpressItem;

static constexpr float kMinimumTime = 3;
static constexpr float kFadeSpeed = 4;                  // a quarter of a second from nothing to full size

void ItemDescription::OnLongPress()
{
    CreateItemDescription();
    TutorialSystem::FinishTutorial<TutorialLongpressItem>();
}

// A second press while it is still there lets it go.
void ItemDescription::CreateItemDescription()
{
    mItemDescriptionVisible = true;
    ShopHud& shop = *GlobalGameObjects::ShopHud();
    shop.shopItemDescriptionmanager->OnDisplay(this);
    if (mItemDescription)
        return;
    mItemDescriptionVisible = true;
    mDescriptionMinTimer = kMinimumTime;
    mShown = 0;
    std::string text = GetDescription();                // some need longer
    text.erase(text.find_last_not_of('\n') + 1);
    Build(GetName(), text);
    if (auto* chest = shop.GetChest()->Get<Animator>())
        chest->SetTrigger("OpenTalk");
}

void ItemDescription::Remove()
{
    mDescriptionMinTimer = 0;
    mItemDescriptionVisible = false;
    if (mItemDescription)
        mItemDescription->transform()->Translate({ 0, 0, 0.5f });       // behind the new one
}

void ItemDescription::Update()
{
    if (!mItemDescription)
        return;
    const float time = RealTimesystem::RealDeltaTime();
    const bool stays = mItemDescriptionVisible || mDescriptionMinTimer > 0;
    mDescriptionMinTimer = std::max(mDescriptionMinTimer - time, 0.f);
    mShown = Clamp(mShown + (stays ? time : -time) * kFadeSpeed, 0.f, 1.f);
    mItemDescription->transform()->setLocalScale(Vector3::one() * mShown);
    if (mShown > 0 || stays)
        return;
    Destroy(mItemDescription);
    mItemDescription = nullptr;
}

void ItemDescription::Disabled()
{
    if (mItemDescription)
        Destroy(mItemDescription);
    mItemDescription = nullptr;
    mItemDescriptionVisible = false;
}

// ---------------------------------------------------------------- What it looks like

// Large screens leave a description half of their height, small ones need more than they have.
static float MaximumHeight(float screenHeight)
{
    const float inches = static_cast<float>(Screen::Height()) / ScreenData::dpi();
    return (1 - 0.75f * (Clamp(inches, 2.f, 4.f) - 2) / 2) * 2 * screenHeight;
}

static SceneObject* CreatePart(const std::string& name, SceneObject* parent, Vector3 position, int layer)
{
    SceneObject* part = SceneObject::Create(name);
    part->SetParent(parent, Keep::Local);
    part->transform()->setLocalPosition(position);
    part->setLayer(layer);
    return part;
}

void ItemDescription::Build(const std::string& name, const std::string& text)
{
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    const PopupProvider& looks = *GlobalGameObjects::PopupProvider();
    const float screen = ScreenHelper::GetScreenWorldHeight(true);
    const float lineWidth = 0.48f * ScreenHelper::GetScreenWorldWidth();
    const float least = 0.15f * screen;
    const float most = MaximumHeight(screen);
    const float budget = Clamp(static_cast<float>(Text::FromUtf8(text).size()) * 0.0075f * screen, least, most);
    const float above = 0.03f * screen;
    const float below = 0.05f * screen;

    const Vector3 lower = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector3 upper = ScreenHelper::GetScreenUpperRightCorner(true, true);
    mItemDescription = SceneObject::Create("itemDescription", object()->parent()->parent());
    mItemDescription->setLayer(LayerID::UI);
    mItemDescription->transform()->setPosition(
        { Lerp(lower.x, upper.x, 0.14f), lower.y + 0.065f * (upper.y - lower.y) / Config::GetAvailableScreenHeight(true), -1 });

    // The texts come first: the box is made for them.
    TextBox* label = Helper::CreateText(*CreatePart("LabelDescription", mItemDescription, {}, LayerID::UI), looks.materialSpeechBubble, text);
    Popup::FitTextBoxInSpace(*label, lineWidth, 0.5f * budget, 0.1f);
    const Vector2 textSize = { label->renderedWidth(), label->renderedHeight() };
    TextBox* title = nullptr;
    Vector2 titleSize;
    if (!name.empty())
    {
        title = Helper::CreateText(*CreatePart("LabelName", mItemDescription, {}, LayerID::UI), looks.materialChallengeTitle, name);
        Popup::FitTextBoxInSpace(*title, lineWidth, 0.05f * screen, 0.15f);
        titleSize = { title->renderedWidth(), 0.05f * screen };
    }
    const float gap = title ? 0.025f * screen : 0;
    const float needed = above + titleSize.y + gap + textSize.y + below;
    const Vector2 size = { std::max(titleSize.x, textSize.x) + 0.2f, Clamp(needed, least, most) };

    const Vector2 nose = shop.itemDescriptionSpeachBubble->size() * 0.2777778f;
    const float noseHeight = 0.15f + 0.03f * Clamp((size.y - least) / (most - least), 0.f, 1.f);
    StretchBox* box = StretchBox::Create(size.x, size.y, 0.33f, shop.itemDescriptionBackground, shop.material)
                          ->PlaceOn(mItemDescription, { 0.6f * nose.x, 0.275f * nose.y - noseHeight });
    box->object()->setName("ItemDescriptionStretchBox");
    SceneObject* pointer = CreatePart("speechBubbleNose", box->object(), { -0.2f * nose.x, noseHeight, -0.05f }, layer);
    pointer->transform()->setLocalScale(Vector3::one() * 0.2777778f);
    pointer->Add<SpriteRenderer>()->setSprite(shop.itemDescriptionSpeachBubble);

    label->object()->SetParent(box->object(), Keep::Local);
    label->transform()->setLocalPosition({ size.x / 2, below + textSize.y / 2 + std::max(size.y - needed, 0.f) / 2, -0.1f });
    if (title)
    {
        title->object()->SetParent(box->object(), Keep::Local);
        title->transform()->setLocalPosition({ size.x / 2, size.y - titleSize.y / 2 - 0.75f * above, -0.1f });
        Helper::CreateTextShadow(*title, looks.materialBackground, { 0, -0.012f }, 0, Color(0.133f, 0.314f, 0.455f));
        Helper::CreateTextShadow(*title, looks.materialShadow, { 0, -0.03f }, 0)->transform()->Translate({ 0, 0, 0.01f });
    }
    mItemDescription->transform()->setLocalScale({});
}
