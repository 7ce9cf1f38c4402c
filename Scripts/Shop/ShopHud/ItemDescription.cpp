/*
 * Shows a speech bubble with an item's name and text beside the chest after a long press.
 * CreateItemDescription fetches the texts, Build measures them and makes a box to fit, and Update
 * grows the whole from nothing to full size and back. It stays while mItemDescriptionVisible is
 * set or its minimum time still runs. Remove ends both and lets it shrink, while Disabled destroys
 * it at once.
 */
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
    // For a description that is already there, the flag stays as the manager leaves it, since
    // nothing after this runs. A new one sets it again below.
    shop.shopItemDescriptionmanager->OnDisplay(this);
    if (mItemDescription)
        return;
    mItemDescriptionVisible = true;
    mDescriptionMinTimer = kMinimumTime;
    mShown = 0;
    // Called after the timer is set, so that a longer time chosen in there isn't overwritten.
    std::string text = GetDescription();                // some need longer
    // Line breaks at the end would only add height. If the text has nothing else, the search gives
    // npos, and npos + 1 is 0, so all of it goes.
    text.erase(text.find_last_not_of('\n') + 1);
    Build(GetName(), text);
    if (auto* chest = shop.GetChest()->Get<Animator>())
        chest->SetTrigger("OpenTalk");
}

void ItemDescription::Remove()
{
    // With both cleared, the next Update starts to shrink it, which takes a quarter of a second
    // from full size. It is destroyed there, not here.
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
    // Asking for stays as well keeps a new description alive when its first frame took no time and
    // mShown is still 0.
    if (mShown > 0 || stays)
        return;
    Destroy(mItemDescription);
    mItemDescription = nullptr;
}

void ItemDescription::Disabled()
{
    // The bubble hangs under the parent's parent, so it need not be switched off along with this
    // object, and without Update it would never shrink.
    if (mItemDescription)
        Destroy(mItemDescription);
    mItemDescription = nullptr;
    mItemDescriptionVisible = false;
}

// ---------------------------------------------------------------- What it looks like

// Parts of the screen's height, and of its width.
static constexpr float kLeastHeight = 0.15f;
// 100 letters are expected to need 0.75 of the screen's height.
static constexpr float kHeightForLetter = 0.0075f;      // of the text's, while it isn't laid out yet
static constexpr float kTitleHeight = 0.05f;
static constexpr float kAboveTitle = 0.03f;
static constexpr float kBelowTitle = 0.025f;
static constexpr float kBelowText = 0.05f;
static constexpr float kLineWidth = 0.48f;
static constexpr Vector2 kBesideChest = { 0.14f, 0.065f };

static constexpr float kNoseScale = 0.2777778f;         // of its picture
static constexpr float kLeastNose = 0.15f;
static constexpr float kNoseGrowth = 0.03f;             // of the highest box

// Large screens leave a description half of their height, small ones need more than they have.
static float MaximumHeight(float screenHeight)
{
    // The factor on the screen's height is 2 up to 2 inches, 1.25 at 3 inches and 0.5 from 4
    // inches on.
    const float inches = static_cast<float>(Screen::Height()) / ScreenData::dpi();
    return (1 - 0.75f * (Clamp(inches, 2.f, 4.f) - 2) / 2) * 2 * screenHeight;
}

static Vector3 PlaceBesideChest()
{
    const Vector3 lower = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector3 upper = ScreenHelper::GetScreenUpperRightCorner(true, true);
    // With corners 10 apart in height and 0.8 available, y lies 0.065 * 10 / 0.8 = 0.8125 above
    // the lower one.
    return { Lerp(lower.x, upper.x, kBesideChest.x), lower.y + kBesideChest.y * (upper.y - lower.y) / Config::GetAvailableScreenHeight(true), -1 };
}

static SceneObject* CreatePart(const std::string& name, SceneObject* parent, Vector3 position, int layer)
{
    SceneObject* part = SceneObject::Create(name);
    part->SetParent(parent, Keep::Local);
    part->transform()->setLocalPosition(position);
    part->setLayer(layer);
    return part;
}

static TextBox* CreateLabel(const char* name, SceneObject* parent, Material* material, const std::string& text, float height, float scale)
{
    TextBox* label = Helper::CreateText(*CreatePart(name, parent, {}, LayerID::UI), material, text);
    Popup::FitTextBoxInSpace(*label, kLineWidth * ScreenHelper::GetScreenWorldWidth(), height, scale);
    return label;
}

// A higher box has a higher nose: 'growth' is 0..1.
static SceneObject* CreateBubble(SceneObject* parent, Vector2 size, float growth, int layer)
{
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    const Vector2 nose = shop.itemDescriptionSpeachBubble->size() * kNoseScale;
    // From 0.15 for the lowest box to 0.18 for the highest.
    const float noseHeight = kLeastNose + kNoseGrowth * Clamp(growth, 0.f, 1.f);
    StretchBox* box = StretchBox::Create(size.x, size.y, 0.33f, shop.itemDescriptionBackground, shop.material)
                          ->PlaceOn(parent, { 0.6f * nose.x, 0.275f * nose.y - noseHeight });
    box->object()->setName("ItemDescriptionStretchBox");
    // Adds back the noseHeight by which the box was lowered, so the pointer keeps its place beside
    // the chest while the box moves.
    SceneObject* pointer = CreatePart("speechBubbleNose", box->object(), { -0.2f * nose.x, noseHeight, -0.05f }, layer);
    pointer->transform()->setLocalScale(Vector3::one() * kNoseScale);
    pointer->Add<SpriteRenderer>()->setSprite(shop.itemDescriptionSpeachBubble);
    return box->object();
}

static void PlaceLabel(TextBox& label, SceneObject* bubble, Vector2 place)
{
    // Moves the label from the description onto the box. Places count from the box's lower left
    // corner, and -0.1 puts the text in front of the nose at -0.05.
    label.object()->SetParent(bubble, Keep::Local);
    label.transform()->setLocalPosition({ place.x, place.y, -0.1f });
}

void ItemDescription::Build(const std::string& name, const std::string& text)
{
    const PopupProvider& looks = *GlobalGameObjects::PopupProvider();
    const float screen = ScreenHelper::GetScreenWorldHeight(true);
    const float least = kLeastHeight * screen;
    const float most = MaximumHeight(screen);
    const float above = kAboveTitle * screen;
    const float below = kBelowText * screen;

    mItemDescription = SceneObject::Create("itemDescription", object()->parent()->parent());
    mItemDescription->setLayer(LayerID::UI);
    mItemDescription->transform()->setPosition(PlaceBesideChest());

    // The texts come first: the box is made for them.
    const float expected = Clamp(static_cast<float>(Text::FromUtf8(text).size()) * kHeightForLetter * screen, least, most);
    // Hangs under the description for now, as there is no box yet. The text is fitted into half
    // the expected height, which is estimated from decoded letters, not bytes.
    TextBox* label = CreateLabel("LabelDescription", mItemDescription, looks.materialSpeechBubble, text, 0.5f * expected, 0.1f);
    // From here on the measured size counts, not the estimate.
    const Vector2 textSize = { label->renderedWidth(), label->renderedHeight() };
    TextBox* title = nullptr;
    Vector2 titleSize;
    if (!name.empty())
    {
        title = CreateLabel("LabelName", mItemDescription, looks.materialChallengeTitle, name, kTitleHeight * screen, 0.15f);
        // The title's row has a fixed height, whatever letters the name is made of.
        titleSize = { title->renderedWidth(), kTitleHeight * screen };
    }
    const float gap = title ? kBelowTitle * screen : 0;
    const float needed = above + titleSize.y + gap + textSize.y + below;
    // On a screen 10 high, a title and a text 2 high need 0.3 + 0.5 + 0.25 + 2 + 0.5 = 3.55. The
    // 0.2 leaves 0.1 on either side, as the labels are centred.
    const Vector2 size = { std::max(titleSize.x, textSize.x) + 0.2f, Clamp(needed, least, most) };

    // The divisor stays above 0, since most is at least half the screen's height and least is 0.15
    // of it.
    SceneObject* bubble = CreateBubble(mItemDescription, size, (size.y - least) / (most - least), layer);
    // Spare height is split evenly: without a title, a text 0.4 high needs 1.2 on that screen but
    // gets 1.5, so it moves up by 0.15. A box cut off at its maximum has nothing to spare.
    PlaceLabel(*label, bubble, { size.x / 2, below + textSize.y / 2 + std::max(size.y - needed, 0.f) / 2 });
    if (title)
    {
        PlaceLabel(*title, bubble, { size.x / 2, size.y - titleSize.y / 2 - 0.75f * above });
        Helper::CreateTextShadow(*title, looks.materialBackground, { 0, -0.012f }, 0, Color(0.133f, 0.314f, 0.455f));
        // Moved back by 0.01 so that it lies behind the first shadow.
        Helper::CreateTextShadow(*title, looks.materialShadow, { 0, -0.03f }, 0)->transform()->Translate({ 0, 0, 0.01f });
    }
    // Comes last, after the layout was done at full scale. Without it the bubble could flash up at
    // full size before Update takes over.
    mItemDescription->transform()->setLocalScale({});
}
