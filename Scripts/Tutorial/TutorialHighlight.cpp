/*
 * Draws an arrow with words on the interface and keeps it at its target. ShowHighlight starts a
 * routine that calls Place in each frame: Ask gathers the geometry, ArrowQuestion::Answer chooses
 * the place, and CanBeSeen sets mIsSeen. The same routine compares mIsSeen with mFadeProgress and
 * starts the fades, which run as a second routine. Once mWillBeRemoved is set, the arrow stays
 * where it is and only fades out, until the next ShowHighlight resets it.
 */
#include "Scripts/Tutorial/TutorialHighlight.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Interact/GamePadHints.h"
#include "Scripts/Interact/InputArea.h"
#include "Scripts/Interact/InputHandlers/InputModules/RedirectInputModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/MessageSystem/IMessageType.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <utility>

static constexpr float kPi = std::numbers::pi_v<float>;
static constexpr float kTextScale = 0.415f;
static constexpr float kDepth = 5;                      // of arrows before the interface's camera
static constexpr float kLongestLine = 14;               // in heights of a line; small screens have no room for more

// What is seen beside its tip can be touched. In parts of the picture, when it points down.
static constexpr Vector2 kShape[] = { { -0.26f, 0.5f }, { 0.26f, 0.5f }, { 0.26f, 0.1f }, { 0.48f, 0.1f }, { 0, -0.47f }, { -0.48f, 0.1f }, { -0.26f, 0.1f } };

TutorialHighlight::TutorialHighlight(TutorialDisplay& display) : mTutorialDisplay(display)
{
    mHighlight = SceneObject::Create("TutorialHighlight", display.object());
    mArrowRoot = SceneObject::Create("ArrowRoot", mHighlight);
    SceneObject* arrow = SceneObject::Create("Arrow", mArrowRoot);
    mArrow = arrow->Add<SpriteRenderer>();
    mArrow->setSprite(display.arrowDown);
    arrow->Add<BoxCollider>();
    mShape = arrow->Add<InputArea>();
    arrow->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_UI);
    mRedirectModule = arrow->Add<RedirectInputModule>();

    // The words hang on mHighlight and not on mArrowRoot, so they stay upright when TurnArrow
    // turns the root.
    mBackground = StretchBox::Create(1.5f, 0.35f, 0.35f, display.highlightBackground, display.defaultMaterial)->PlaceOn(mHighlight, {});
    SceneObject* text = SceneObject::Create("TutorialDisplay_Text", mBackground->object());
    text->transform()->setLocalScale(Vector3::one() * kTextScale);
    mText = Helper::CreateText(*text, display.highlightTextMaterial, "");
    mHighlight->SetLayer(LayerID::UI, true);
}

// ---------------------------------------------------------------- How it looks

void TutorialHighlight::Layout(const std::string& description)
{
    // Cleared first, so that an empty description leaves a size of 0, and Place then hides the
    // background.
    mWords = {};
    if (description.empty())
        return;
    mText->setText(kzutil::Language::Get(description));
    Popup::FitTextBoxInSpace(*mText, kLongestLine * kTextScale, 3 * kTextScale, kTextScale);
    const Vector3 text = mText->meshBounds().size() * mText->transform()->localScale().x;
    // A text of 2 by 0.4 gets a box of 2 + 0.16 + 0.2 = 2.36 by 0.64. mWords holds it at the scale
    // of the shown highlight: 0.59 by 0.16.
    const Vector2 box = { text.x + 0.4f * std::max(text.y, 0.35f) + 0.2f, text.y * 1.6f };
    mBackground->SetSize(box.x, box.y);
    mText->transform()->setLocalPosition({ box.x / 2, box.y / 2, -0.005f });
    mWords = box * HIGHLIGHT_SCALE;
}

// Which way an arrow lies, from its tip on. Those that point upwards lie below their target.
static Vector2 TailOf(TutorialElementArrow::Direction direction)
{
    using enum TutorialElementArrow::Direction;
    static const std::map<TutorialElementArrow::Direction, float> degrees = {
        { kDown, 0.f }, { kDownLeft, 325.f }, { kDownRight, 35.f }, { kRight, 90.f }, { kUp, 180.f }, { kUpRight, 145.f }, { kUpLeft, 225.f },
    };
    // At 0 degrees the tail is (0, 1), straight above the tip; at 90 it is (-1, 0), to the left of
    // it. A direction that isn't in the table makes at() throw, so a new one needs an entry.
    const float angle = degrees.at(direction) / 180 * kPi;
    return { -std::sin(angle), std::cos(angle) };
}

// The target must not be null. The tip is held at objectOffset plus a step along the tail: kDown
// with height 0.5 gives (0, 0.5), and kUp with height -0.5 gives (0, -0.5).
void TutorialHighlight::ShowHighlight(SceneObject* target, const std::string& description, Direction direction, Vector3 objectOffset, float height,
    bool hideIfOutOfScreen)
{
    mHideIfOutOfScreen = hideIfOutOfScreen;
    mWillBeRemoved = false;
    mIsTaken = true;
    mFadeProgress = 0;
    // Place hands the last answer to the next question, so the one for an earlier target has to
    // go.
    mPlace = {};
    mHighlight->setActive(true);
    mHighlight->transform()->setLocalScale(Vector3::zero());
    mTail = TailOf(direction);
    Layout(description);
    mTarget = target;
    // Otherwise StandFor would skip a target that is the same as last time.
    mTapped = nullptr;
    StandFor(target);
    Sound::Play("ArrowAppear", { .position = TutorialDisplay::GetPlaceOnPasture(*target) });
    // Two follow routines at once would both move the arrow.
    mTutorialDisplay.StopRoutine(mFollowAction);
    // A height below 0 leads down from the target, where an arrow that points upwards lies.
    mFollowAction = mTutorialDisplay.StartRoutine(HighlightFollowTarget(target, objectOffset + Vector3(mTail) * (mTail.y < -0.01f ? -height : height)));
    if (mIsSeen)
        Fade(true, false);
}

// ---------------------------------------------------------------- Coming and going

void TutorialHighlight::Fade(bool fadeIn, bool removeOnFadeOut)
{
    // A new fade replaces the running one but keeps mFadeProgress, so it turns round without a
    // jump: fading out from 0.6 takes 0.6 * 0.35 = 0.21 seconds.
    mTutorialDisplay.StopRoutine(mFadeAction);
    mFadeAction = mTutorialDisplay.StartRoutine(FadeHighlight(fadeIn, removeOnFadeOut));
}

void TutorialHighlight::HideHighlight()
{
    // This alone doesn't make the highlight available; IsAvailable also waits for both routines to
    // end.
    mIsTaken = false;
    Fade(false, true);
}

void TutorialHighlight::DisableHighlight()
{
    // Fade would stop the removal under way, and its replacement would never deactivate the
    // highlight.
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
    // Stays set through later fades; only ShowHighlight clears it.
    mWillBeRemoved |= removeOnFadeOut;
    mIsSeen &= !mWillBeRemoved;                         // it goes where it stands, and what comes next may stand there
    for (bool isOver = false; !isOver;)
    {
        const float step = RealTimesystem::RealDeltaTime() / duration;
        mFadeProgress = std::clamp(mFadeProgress + (fadeIn ? step : -step), 0.f, 1.f);
        // Half a cosine wave eases both ends: progress 0.25 gives about 0.15 of the full scale,
        // 0.5 gives half of it.
        mHighlight->transform()->setLocalScale(Vector3::one() * (HIGHLIGHT_SCALE * (1 - std::cos(mFadeProgress * kPi)) / 2));
        co_await NextFrame();
        // The exact comparison works because clamp returns the limits themselves. During a pause
        // the loop goes on even at the limit, so the end, and with it the removal, waits for the
        // pause to be over.
        isOver = mFadeProgress == (fadeIn ? 1.f : 0.f) && !TimeScaleHandler::IsPaused();
    }
    // This also ends HighlightFollowTarget, whose loop runs only while the highlight is active.
    if (removeOnFadeOut)
        mHighlight->setActive(false);
}

// ---------------------------------------------------------------- Where it is

Routine TutorialHighlight::HighlightFollowTarget(Ref<SceneObject> target, Vector3 offset)
{
    // The Ref becomes empty when the target is destroyed, and a parked target counts as gone too.
    // The timer grows by 1 in 0.33 seconds, so one swing of the arrow, a full sine wave, takes
    // 0.66 seconds.
    for (float timer = 0; mHighlight->active() && target && !target->isParked(); timer += Time::DeltaTime() / 0.33f)
    {
        if (!mWillBeRemoved)
            Place(*target, target->transform()->position() + offset);
        // Fades start from here only at the ends of mFadeProgress. If mIsSeen changes in the
        // middle of a fade, that fade finishes first.
        if (mIsSeen && mFadeProgress <= 0)
            EnableHighlight();
        if (!mIsSeen && mFadeProgress >= 1)
            DisableHighlight();
        const float half = mArrow->localBounds().size().y / 2;
        // Shifting the picture by half its height puts its tip at the origin of mArrowRoot, the
        // point it is turned about. The sine adds at most 0.05 either way.
        mArrow->transform()->setLocalPosition({ 0, (mArrow->sprite() == mTutorialDisplay.arrowUp ? -half : half) + 0.05f * std::sin(timer * kPi), 0 });
        co_await NextFrame();
    }
    // The target is gone or the highlight is off. mIsTaken is left alone, so the highlight isn't
    // given to another target before HideHighlight is called.
    mIsSeen = false;
    mPlace = {};
    if (mHighlight->active() && !mWillBeRemoved)
        Fade(false, true);
}

static Rect RectOf(const Bounds& bounds) { return { bounds.min().x, bounds.min().y, bounds.size().x, bounds.size().y }; }

static const Camera* CameraOf(const SceneObject& target) { return target.layer() == LayerID::UI ? GlobalGameObjects::UICamera() : Camera::Game(); }

// Where it is seen, of something on the pasture.
static Rect OnInterface(const Bounds& bounds)
{
    // Half the least size: bounds without any extent still give a rectangle of 0.1 by 0.1.
    constexpr float kLeast = 0.05f;
    // From the pasture through the game camera to a point on the screen, then through the
    // interface's camera to the depth where the arrows lie.
    const auto seen = [](Vector3 place) { return Vector2(GlobalGameObjects::UICamera()->ScreenToWorld({ Vector2(Camera::Game()->WorldToScreen(place)), kDepth })); };
    const Vector2 middle = seen(bounds.center);
    const Vector2 half = seen(bounds.max()) - middle;
    const Vector2 size = { std::max(std::abs(half.x), kLeast), std::max(std::abs(half.y), kLeast) };
    return { middle.x - size.x, middle.y - size.y, 2 * size.x, 2 * size.y };
}

// For the interface this is the collider. For the pasture it is the touch area if there is one,
// else the picture. The bare position is the last resort in both. Needs the interface's camera,
// which Place checks before it asks.
Rect TutorialHighlight::FindThing(const SceneObject& target)
{
    const Camera& ui = *GlobalGameObjects::UICamera();
    if (target.layer() == LayerID::UI)
    {
        const Collider* shape = target.InChildren<Collider>();
        return RectOf(shape ? shape->bounds() : Bounds(target.transform()->position(), {}));
    }
    if (auto* touchable = target.InParents<InputHandler>())
    {
        const std::array<Vector3, 4> corners = Helper::CalculateCursorWorldPositionForInputHandler(*touchable, ui);
        // Corner 0 is taken as the upper right and corner 3 as the lower left. An area without
        // width falls through to the picture.
        if (corners[0].x > corners[3].x)
            return { corners[3].x, corners[3].y, corners[0].x - corners[3].x, corners[0].y - corners[3].y };
    }
    const Renderer* look = target.InChildren<Renderer>();
    return OnInterface(look ? look->bounds() : Bounds(target.transform()->position(), {}));
}

// Of a large thing that reaches into the screen. Otherwise the whole, which may lie beside it.
static Rect VisiblePart(const Rect& thing, const Rect& screen)
{
    constexpr float kEnough = 0.15f;
    const Vector2 low = { std::max(thing.x, screen.x), std::max(thing.y, screen.y) };
    const Vector2 size = Vector2(std::min(thing.xMax(), screen.xMax()), std::min(thing.yMax(), screen.yMax())) - low;
    // On a screen from 0 to 4, a thing from -1.5 to 0.5 is cut to 0 to 0.5, while one from -1.9 to
    // 0.1 shows only 0.1 and is returned whole. A thing smaller than kEnough fails the strict
    // comparison even when fully visible, but then the whole is the same.
    return size.x > std::min(kEnough, thing.width) && size.y > std::min(kEnough, thing.height) ? Rect{ low.x, low.y, size.x, size.y } : thing;
}

// While the player is in the menu, or on the way.
static bool IsPastureWaiting()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states && (states->GetState() == StateHandler::State::Menu || states->GetState() == StateHandler::State::Transition);
}

// None: the open shop hides neither the thing nor the way to it.
static SceneObject* FindChestBefore(const SceneObject& target, const ArrowQuestion& question, const std::vector<Collider*>& others)
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    if (!shop || !shop->IsShopOnScreen() || target.layer() == LayerID::UI)
        return nullptr;
    const Vector2 middle = question.thing.center();
    // Hidden means that the middle lies left of the usable screen or under a collider that belongs
    // below the shop's object.
    const bool isHidden = middle.x < question.screen.x || std::ranges::any_of(others, [&](const Collider* other) {
        return RectOf(other->bounds()).Contains(middle) && other->object()->IsBelow(shop->object());
    });
    return isHidden ? shop->GetChest() : nullptr;
}

// What stands behind the buttons at a side of the screen comes out when the view moves there, like what is beside it.
static void PutBeside(const std::vector<Collider*>& others, ArrowQuestion& question)
{
    constexpr float kBorder = 0.15f;
    // Taken before the loop, so that moving the thing doesn't change which of the later colliders
    // count.
    const Vector2 middle = question.thing.center();
    for (const Collider* other : others)
        if (const Rect place = RectOf(other->bounds()); place.Contains(middle) && !other->InParents<IMessageType>())
        {
            // With the screen starting at 0, a thing 0.4 wide moves to x = -0.4 and just touches
            // the edge from outside. Message banners are left out above, as they go away by
            // themselves.
            if (place.x < question.screen.x + kBorder)
                question.thing.x = question.screen.x - question.thing.width;
            else if (place.xMax() > question.screen.xMax() - kBorder)
                question.thing.x = question.screen.xMax();
        }
}

// The thought of a sheep comes and goes above its head. Its place stays free meanwhile, so that the arrow needn't hurry.
static void KeepThoughtFree(const SceneObject& target, std::vector<Rect>& taken)
{
    // In units of the pasture: the space kept free reaches from 0.4 to 1.7 above the sheep's
    // position.
    constexpr Vector3 kMiddle = { 0, 1.05f };
    constexpr Vector3 kSize = { 1.25f, 1.3f };
    const auto* sheep = target.InParents<SheepChallengeHandler>();
    if (sheep && sheep->IsThinking())
        taken.push_back(OnInterface({ target.transform()->position() + kMiddle, kSize }));
}

// Of a sheep whose head looks out from behind a button the player sees the head.
static void LookOut(const SceneObject& target, ArrowQuestion& question)
{
    const Renderer* look = target.InChildren<Renderer>();
    if (!look || target.layer() == LayerID::UI || !question.IsCovered())
        return;
    // The head is tried in place of the whole touch area. If it is covered too, or beside the
    // screen, the whole comes back.
    const Rect whole = std::exchange(question.thing, OnInterface(look->bounds()));
    if (question.IsCovered() || question.IsBeside())
        question.thing = whole;
}

ArrowQuestion TutorialHighlight::Ask(const SceneObject& target, Vector2 tip, const std::vector<Collider*>& others) const
{
    const Vector2 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector2 high = ScreenHelper::GetScreenUpperRightCorner(true, true);
    ArrowQuestion question;
    question.screen = { low.x, low.y, high.x - low.x, high.y - low.y };
    question.thing = VisiblePart(FindThing(target), question.screen);
    question.tip = tip;
    question.tail = mTail;
    // Uses the final scale and not the current one, so the place doesn't change while the arrow
    // fades in.
    question.arrow = Vector2(mArrow->localBounds().size()) * HIGHLIGHT_SCALE;
    question.words = mWords;
    for (const Collider* other : others)
        question.taken.push_back(RectOf(other->bounds()));
    // The other sheep go into a list of their own, apart from what is taken. The one that is meant
    // is left out, or it would be in its own arrow's way.
    if (const auto* meant = target.InParents<FlockSheep>())
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && sheep != meant)
                question.sheep.push_back(FindThing(*sheep->object()));
    LookOut(target, question);
    // Decided while taken holds only the interface's colliders. The thoughts, other arrows and pad
    // hints added below limit where the arrow may lie but don't make the thing count as hidden.
    question.isHidden = question.IsCovered();
    KeepThoughtFree(target, question.taken);
    mTutorialDisplay.AddOtherArrows(*this, question.taken);
    if (const GamePadHints* hints = GlobalGameObjects::GamePadHints())
        question.taken.push_back(hints->GetArea());
    return question;
}

void TutorialHighlight::Place(const SceneObject& target, Vector3 tip)
{
    // Stays false on the early return, so the follow routine fades the arrow out while the pasture
    // waits or a camera is missing.
    mIsSeen = false;
    const Camera* ui = GlobalGameObjects::UICamera();
    const Camera* seenBy = CameraOf(target);
    if (!ui || !seenBy || IsPastureWaiting())
        return;
    const std::vector<Collider*> others = TutorialDisplay::FindInterface(target);
    ArrowQuestion question = Ask(target, ui->ScreenToWorld({ Vector2(seenBy->WorldToScreen(tip)), kDepth }), others);
    SceneObject* chest = FindChestBefore(target, question, others);
    // Comes before the question is answered, so a tap goes to the chest whenever the arrow is led
    // there.
    StandFor(chest ? chest : mTarget.get());
    if (chest)
    {
        // The arrow to the chest carries no words. Marked as hidden, it is shown only at a free
        // place and with no banner level with the chest.
        question.thing = FindThing(*chest);
        question.words = {};
        question.isHidden = true;
    }
    else if (target.layer() != LayerID::UI)
        PutBeside(others, question);
    // The last place goes in and is replaced; CanBeSeen and TurnArrow below read the new one.
    mPlace = question.Answer(mPlace);
    mIsSeen = CanBeSeen(question, others);
    TurnArrow();
    mHighlight->transform()->setPosition({ mPlace.tip, ui->ScreenToWorld({ 0, 0, kDepth }).z });
    mBackground->object()->setActive(mPlace.words.width > 0);
    // Children of mHighlight are scaled with it, so the distance is divided by the scale: 0.1 on
    // the interface becomes 0.4 here.
    const Vector2 words = (Vector2(mPlace.words.x, mPlace.words.y) - mPlace.tip) / HIGHLIGHT_SCALE;
    mBackground->transform()->setLocalPosition({ words, 0 });
}

void TutorialHighlight::StandFor(SceneObject* tapped)
{
    // Place calls this in every frame; only a change reaches the module.
    if (mTapped == tapped)
        return;
    mTapped = tapped;
    mRedirectModule->SetTarget(tapped);
}

bool TutorialHighlight::CanBeSeen(const ArrowQuestion& question, const std::vector<Collider*>& others) const
{
    if (question.IsBeside())
        return mPlace.isFree && !mHideIfOutOfScreen;
    if (mPlace.isFree && !question.isHidden)
        return true;
    // From here on just one thing is wrong: either the target is hidden, or the arrow has no free
    // place. That alone doesn't hide the arrow, unless a banner is in the way.
    if (!mPlace.isFree && question.isHidden)
        return false;
    // A banner leaves after a few seconds: that long it waits.
    const Rect& crossed = question.isHidden ? question.thing : mPlace.arrow;
    return std::ranges::none_of(others, [&](const Collider* one) {
        const Rect banner = RectOf(one->bounds());
        // Only heights are compared: a banner from 2 to 3 blocks something from 2.5 to 3.5
        // wherever the two lie sideways.
        return banner.y < crossed.yMax() && crossed.y < banner.yMax() && one->InParents<IMessageType>();
    });
}

// Only pictures that point up or down can be turned to the way it lies.
void TutorialHighlight::TurnArrow()
{
    // The margin keeps a level arrow on the picture that points down, as the cosine of 90 degrees
    // may come out slightly below 0.
    constexpr float kLevel = -0.01f;                    // below that it points up
    const bool pointsUp = mPlace.tail.y < kLevel;
    const Vector2 up = pointsUp ? -mPlace.tail : mPlace.tail;
    mArrow->setSprite(pointsUp ? mTutorialDisplay.arrowUp : mTutorialDisplay.arrowDown);
    // A tail of (0.57, 0.82) turns the picture by -35 degrees. A tail of (0.71, -0.71) uses the
    // upward picture, with up at (-0.71, 0.71), and turns it by 45.
    mArrowRoot->transform()->setLocalRotation(Quaternion::Euler(0, 0, std::atan2(-up.x, up.y) / kPi * 180));

    const Vector2 size = mArrow->localBounds().size();
    mArrow->Get<BoxCollider>()->setSize({ size.x, size.y, 0 });
    // Runs in every frame, so without this the outline would keep growing.
    mShape->points.clear();
    // The corners are fractions of the picture's size, mirrored when it points up: with a height
    // of 2 the tip lies at -0.94, or at 0.94.
    for (const Vector2 corner : kShape)
        mShape->points.push_back(corner * size * Vector2(1, pointsUp ? -1.f : 1.f));
}
