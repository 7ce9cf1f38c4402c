#include "Scripts/Tutorial/TutorialHighlight.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/RedirectInputModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

static constexpr float kPi = std::numbers::pi_v<float>;
static constexpr float kTextScale = 0.415f;
static constexpr float kLongestLine = 14;               // in heights of a line; small screens have no room for more

TutorialHighlight::TutorialHighlight(TutorialDisplay& display) : mTutorialDisplay(display)
{
    mHighlight = SceneObject::Create("TutorialHighlight", display.object());
    mArrowRoot = SceneObject::Create("ArrowRoot", mHighlight);
    SceneObject* arrow = SceneObject::Create("Arrow", mArrowRoot);
    mArrow = arrow->Add<SpriteRenderer>();
    mArrow->setSprite(display.arrowDown);
    arrow->Add<BoxCollider>();
    arrow->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_UI);
    mRedirectModule = arrow->Add<RedirectInputModule>();

    mBackground = StretchBox::Create(1.5f, 0.35f, 0.35f, display.highlightBackground, display.defaultMaterial)->PlaceOn(mHighlight, {});
    SceneObject* text = SceneObject::Create("TutorialDisplay_Text", mBackground->object());
    text->transform()->setLocalScale(Vector3::one() * kTextScale);
    mText = Helper::CreateText(*text, display.highlightTextMaterial, "");
    mHighlight->SetLayer(LayerID::UI, true);
}

// ---------------------------------------------------------------- How it looks

void TutorialHighlight::Layout(const std::string& description, Direction direction, Vector3 objectOffset)
{
    struct Shape
    {
        bool up = false;                                // the arrow that points upwards
        float degrees = 0;
        Vector2 box;                                    // how much of its size the box is moved
    };
    static const std::map<Direction, Shape> shapes = {
        { Direction::kDown, { false, 0, { -0.5f, 0 } } },
        { Direction::kUp, { true, 0, { -0.5f, 0 } } },
        { Direction::kDownLeft, { false, 325, { 0, 0 } } },
        { Direction::kDownRight, { false, 35, { -1, 0 } } },
        { Direction::kRight, { false, 90, { -1, -0.5f } } },
        { Direction::kUpRight, { true, 325, { -0.5f, 0 } } },
        { Direction::kUpLeft, { true, 45, { 0.5f, 0 } } },
    };
    const Shape& shape = shapes.at(direction);
    mArrow->setSprite(shape.up ? mTutorialDisplay.arrowUp : mTutorialDisplay.arrowDown);
    const Vector3 arrow = mArrow->localBounds().size();
    const float angle = shape.degrees / 180 * kPi;
    mPointing = { -std::sin(angle), std::cos(angle), 0 };
    mArrowRoot->transform()->setLocalRotation(Quaternion::Euler(0, 0, shape.degrees));
    mArrow->transform()->setLocalPosition({ 0, arrow.y / 2, 0 });
    mArrow->Get<BoxCollider>()->setSize({ arrow.x, arrow.y, 0 });
    mTipAhead = shape.up ? arrow.y * HIGHLIGHT_SCALE : 0;

    mBackground->object()->setActive(!description.empty());
    mText->setText(kzutil::Language::Get(description));
    Popup::FitTextBoxInSpace(*mText, kLongestLine * kTextScale, 3 * kTextScale, kTextScale);
    const Vector3 text = mText->meshBounds().size() * kTextScale;
    const Vector2 box = { text.x + 0.4f * std::max(text.y, 0.35f) + 0.2f, text.y * 1.6f };
    mBackground->SetSize(box.x, box.y);
    mText->transform()->setLocalPosition({ box.x / 2, box.y / 2, -0.005f });
    const Vector2 behind = shape.up ? Vector2(0, -box.y - 0.2f) : Vector2(mPointing) * (arrow.y + 0.2f);
    mBoxPlace = Vector2(objectOffset) + behind + Vector2(box.x * shape.box.x, box.y * shape.box.y);
}

void TutorialHighlight::ShowHighlight(SceneObject* target, const std::string& description, Direction direction, Vector3 objectOffset, float height,
    bool hideIfOutOfScreen)
{
    mHideIfOutOfScreen = hideIfOutOfScreen;
    mIsTargetInWorld = target->layer() != LayerID::UI;
    mWillBeRemoved = false;
    mIsTaken = true;
    mFadeProgress = 0;
    mHighlight->setActive(true);
    mHighlight->transform()->setLocalScale(Vector3::zero());
    Layout(description, direction, objectOffset);
    mRedirectModule->SetTarget(target);
    Sound::Play("ArrowAppear", { .position = target->transform()->position() });
    mTutorialDisplay.StopRoutine(mFollowAction);
    mFollowAction = mTutorialDisplay.StartRoutine(HighlightFollowTarget(target, objectOffset + mPointing * height));
    if (!hideIfOutOfScreen || mIsTargetOnScreen)
        Fade(true, false);
}

// ---------------------------------------------------------------- Coming and going

void TutorialHighlight::Fade(bool fadeIn, bool removeOnFadeOut)
{
    mTutorialDisplay.StopRoutine(mFadeAction);
    mFadeAction = mTutorialDisplay.StartRoutine(FadeHighlight(fadeIn, removeOnFadeOut));
}

void TutorialHighlight::HideHighlight()
{
    mIsTaken = false;
    Fade(false, true);
}

void TutorialHighlight::DisableHighlight()
{
    if (!mWillBeRemoved)
        Fade(false, false);
}

void TutorialHighlight::EnableHighlight()
{
    if (!mWillBeRemoved)
        Fade(true, false);
}

Routine TutorialHighlight::FadeHighlight(bool fadeIn, bool removeOnFadeOut)
{
    constexpr float duration = 0.35f;
    mWillBeRemoved |= removeOnFadeOut;
    for (bool isOver = false; !isOver;)
    {
        const float step = RealTimesystem::RealDeltaTime() / duration;
        mFadeProgress = std::clamp(mFadeProgress + (fadeIn ? step : -step), 0.f, 1.f);
        mHighlight->transform()->setLocalScale(Vector3::one() * (HIGHLIGHT_SCALE * (1 - std::cos(mFadeProgress * kPi)) / 2));
        co_await NextFrame();
        isOver = mFadeProgress == (fadeIn ? 1.f : 0.f) && !TimeScaleHandler::IsPaused();
    }
    if (removeOnFadeOut)
        mHighlight->setActive(false);
}

// ---------------------------------------------------------------- Where it is

Routine TutorialHighlight::HighlightFollowTarget(Ref<SceneObject> target, Vector3 offset)
{
    const float resting = mArrow->transform()->localPosition().y;
    for (float timer = 0; mHighlight->active() && target && !target->isParked(); timer += Time::DeltaTime() / 0.33f)
    {
        const Camera* ui = GlobalGameObjects::UICamera();
        const Camera* seenBy = target->layer() == LayerID::UI ? ui : Camera::Game();
        if (ui && seenBy)
        {
            mIsTargetOnScreen = Helper::IsPointOnScreen(seenBy->WorldToScreen(target->transform()->position()));
            const Vector2 tip = seenBy->WorldToScreen(target->transform()->position() + offset);
            mHighlight->transform()->setPosition(ui->ScreenToWorld({ tip, 5 }) - mPointing * mTipAhead);
            KeepOnScreen();
        }
        if (mHideIfOutOfScreen && mIsTargetOnScreen && mFadeProgress <= 0)
            EnableHighlight();
        if (mHideIfOutOfScreen && !mIsTargetOnScreen && mFadeProgress >= 1)
            DisableHighlight();
        mArrow->transform()->setLocalPosition({ 0, resting + 0.05f * std::sin(timer * kPi), 0 });
        co_await NextFrame();
    }
    mCaption = mArrowPlace = {};
    if (mHighlight->active() && !mWillBeRemoved)
        Fade(false, true);
}

static float InUnits(float pixels) { return pixels / static_cast<float>(Screen::Height()) * 2; }

// The arrow stops at the edge, where it shows the way to what is beside the screen, and the words move aside. Of things in
// the world they speak where nothing of the interface hides them or takes their taps: beside the open shop and the
// counters, and below the bar of experience.
void TutorialHighlight::KeepOnScreen()
{
    Vector2 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    Vector2 high = ScreenHelper::GetScreenUpperRightCorner(true, true);
    constexpr float tabs = 0.22f;                       // beside the open shop
    if (const ShopHud* shop = GlobalGameObjects::ShopHud(); shop && mIsTargetInWorld && shop->GetCurrentWidth() > 0)
        low.x = std::max(low.x, ScreenHelper::GetScreenLowerLeftCorner(false).x + InUnits(shop->GetCurrentWidth()) + tabs * ScreenData::densityScale());
    if (const ExperienceDisplay* bar = GlobalGameObjects::ExperienceDisplay(); bar && mIsTargetInWorld)
        high.y = std::min(high.y, bar->GetTargetPosition(false).y - bar->GetCompleteSize().y / 2);
    const ResourceDisplay* counters = mIsTargetInWorld ? GlobalGameObjects::ResourceDisplay() : nullptr;
    const float right = counters ? InUnits(counters->GetCurrentWidth()) : 0;
    const bool hasWords = mBackground->object()->active();
    const Vector2 box = hasWords ? Vector2(mBackground->width(), mBackground->height()) * HIGHLIGHT_SCALE : Vector2();
    Transform* root = mHighlight->transform();
    Vector3 tip = root->position();
    const Vector2 arrow = Vector2(mArrow->localBounds().size()) * HIGHLIGHT_SCALE;
    const bool isBeside = mIsTargetInWorld && (tip.x < low.x || tip.x > high.x);
    mArrow->setSprite(mTipAhead > 0 && !isBeside ? mTutorialDisplay.arrowUp : mTutorialDisplay.arrowDown);
    if (isBeside)
        tip += mPointing * mTipAhead;
    const Vector2 pointing = !isBeside ? Vector2(mPointing) : Vector2(tip.x < low.x ? 1 : -1, 0);
    mArrowRoot->transform()->setLocalRotation(Quaternion::Euler(0, 0, std::atan2(-pointing.x, pointing.y) / kPi * 180));
    const Vector2 tail = pointing * arrow.y;
    const float half = isBeside ? 0.02f : arrow.x / 2;
    Vector2 place = hasWords ? mBoxPlace * HIGHLIGHT_SCALE : Vector2();
    if (hasWords && isBeside)
        place.y = arrow.x / 2 + 0.05f;
    const auto clamp = [](float value, float from, float to) { return from > to ? (from + to) / 2 : std::clamp(value, from, to); };
    if (!mHideIfOutOfScreen || mIsTargetOnScreen)
    {
        tip.x = clamp(tip.x, low.x + half - std::min(tail.x, 0.f), high.x - half - std::max(tail.x, 0.f));
        tip.y = clamp(tip.y, low.y - std::min({ tail.y, place.y, 0.f }), high.y - std::max({ tail.y, place.y + box.y, 0.f }));
        if (counters)
            tip.x = std::min(tip.x, counters->GetLeftEdge(tip.y + std::max(tail.y, isBeside ? arrow.x / 2 : 0)) - half - std::max(tail.x, 0.f));
        root->setPosition(tip);
    }
    const Vector2 side = Vector2(pointing.y, -pointing.x) * (arrow.x / 2);
    const Vector2 corner = { std::min(tail.x, 0.f) - std::abs(side.x), std::min(tail.y, 0.f) - std::abs(side.y) };
    mArrowPlace = { tip.x + corner.x, tip.y + corner.y, std::abs(tail.x) + 2 * std::abs(side.x), std::abs(tail.y) + 2 * std::abs(side.y) };
    mCaption = { clamp(tip.x + place.x, low.x, high.x - right - box.x), tip.y + place.y, box.x, box.y };
    if (hasWords)
        mCaption.y = mTutorialDisplay.FindFreeHeight(*this);
    mBackground->transform()->setLocalPosition({ (mCaption.x - tip.x) / HIGHLIGHT_SCALE, (mCaption.y - tip.y) / HIGHLIGHT_SCALE, 0 });
}
