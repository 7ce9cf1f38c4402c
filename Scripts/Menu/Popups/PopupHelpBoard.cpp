/*
 * Lets the player leaf through a ring of help pages with three slides that are used again and
 * again. Two numbers hold the state: mMiddle is the slide in the middle, current the topic it
 * shows. Create loads the topics, builds slides and buttons, places the board and then fills the
 * middle slide. Turn starts the movement, advances both numbers and has ShowTopic fill the slide
 * that comes in. While a movement runs, further turns and drags are ignored.
 */
#include "Scripts/Menu/Popups/PopupHelpBoard.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/SwipeAreaModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Tween/TweenComponent.h"
#include "Scripts/Tween/TweenValueMove.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>

using Look = PopupConfiguration;

const ComponentClass<PopupHelpBoard> PopupHelpBoard::registered = ComponentClass<PopupHelpBoard>("PopupHelpBoard")
    .Base<PopupBlackboard>()
    .Interface<IGamepadTriggerHandler>()
    .Interface<PopupBaseAttribute>();
static const PopupClass<PopupHelpBoard> dialog(&PopupHelpBoard::Create);

static constexpr float DISTANCE = 4;                    // from one slide to the next

std::vector<PopupHelpBoard::Topic> PopupHelpBoard::Topics()
{
    std::vector<Topic> topics = {
        { "tut_emoticon_overview", "T_TUTORIAL_OVERVIEW" },
        { "tut_feed_sheep", "T_TUTORIAL_EAT_04" },
        { "tut_turn_sheep", "T_CHALLENGE_DESC_TURN_SHEEP_SINGLE" },
        { "tut_throw_sheep", "T_TUTORIAL_THROW_02" },
        { "tut_roll_sheep", "T_TUTORIAL_ROLL_02" },
        { "tut_happystar", "T_TUTORIAL_DISRUPT_02" },
        { "new_sheep", "T_TUTORIAL_SHOP_02" },
        { "tut_longpress_item", "T_TUTORIAL_ITEM_01" },
        { "tut_merge_clouds", "T_TUTORIAL_CLOUDS_02" },
        { "tut_small_waterpuddle", "T_TUTORIAL_PUDDLE_SMALL_02" },
        { "tut_big_waterpuddle", "T_TUTORIAL_PUDDLE_LARGE_03" },
        { "tut_split_clouds", "T_TUTORIAL_CLOUDS_SPLIT_02" },
        { "tut_use_scissor", "T_TUTORIAL_WOOL_02" },
        { "tut_plant_flowers", "T_TUTORIAL_PLANT_FLOWERS_02" },
        { "tut_partner", "T_TUTORIAL_FLOWERS_04" },
        { "tut_love", "T_TUTORIAL_FLOWERS_05" },
        { "expand_meadow", "T_TUTORIAL_PASTURE_02" },
        { "move_object", "T_TUTORIAL_LONGPRESS_02" },
        { "dark_cloud", "T_TUTORIAL_THUNDER_02" },
        { "thundercloud hits mushroom", "T_TUTORIAL_LIGHTNING_02" },
        { "tut_longpress", "T_TUTORIAL_LONGPRESS_SHEEP_03" },
        { "increase storage", "T_TUTORIAL_INCREASE_STORAGE_01" },
        { "tut_trampolin", "T_TUTORIAL_TRAMPOLINE" },
        { "tut_swing", "T_TUTORIAL_SWING_01" },
        { "tut_seesaw", "T_TUTORIAL_SEESAW_01" },
    };
    // The page about the pad comes first, but only if a pad is active while the board is being
    // made: 26 pages instead of 25. The list isn't renewed while the board is open.
    if (!GamePadController::GetActiveGamePads().empty())
        topics.insert(topics.begin(), { "tut_gamepad", "T_TUTORIAL_GAMEPAD", true });
    return topics;
}

// ---------------------------------------------------------------- Building it

Popup* PopupHelpBoard::Create(const PopupQueue::PopupHelpBoardParameters& parameters)
{
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_HELP_POPUP);
    auto* popup = SceneObject::Create("Popup_HelpBoard")->Add<PopupHelpBoard>();
    // The topics must be there before ShowTopic, and isMainMenu before PlaceOnScreen, which reads
    // it.
    popup->mTopics = Topics();
    popup->isMainMenu = parameters.isMainMenu;
    popup->backbuttonCallback = parameters.CallbackConfirm;
    popup->CreateSlides();
    popup->CreateButtons(parameters.CallbackConfirm);
    popup->PlaceOnScreen();
    popup->ShowTopic();
    popup->EnableSliders(false);
    return popup;
}

void PopupHelpBoard::CreateSlides()
{
    constexpr Vector2 kPageCounter = { 0.32f, 0.13f };
    SceneObject* frame = CreateBoard(-0.025f);
    auto* collider = frame->Add<BoxCollider>();
    // As wide as the board but much higher, so that swipes above and below it count too. The swipe
    // area itself isn't offered to the pad.
    collider->setSize({ Look::TutorialBoard()->size().x, 6, 0.2f });
    collider->setCenter({ 0, 0.4f });
    frame->Add<ModularInputHandler>()->offerToGamepad = false;
    frame->Add<SwipeAreaModule>();

    // Moved left by half its width, so that it reaches from -0.16 to 0.16 around the board's
    // middle.
    mPageBackground = StretchBox::Create(kPageCounter.x, kPageCounter.y, 0.1f, Look::PageCounter(), Look::PopupBackgroundMaterial(), true)
                          ->PlaceOn(mBoard, { -kPageCounter.x / 2, 0.49f, -2 });

    SceneObject* topics = SceneObject::Create("Topics", object());
    for (int i = 0; i < static_cast<int>(mSlides.size()); ++i)
        mSlides[static_cast<size_t>(i)] = CreateSlide(i, topics);
    mPageNumberMaterial = BitmapManager::GetMaterial(Look::PageCounterMaterial());
}

PopupHelpBoard::SlideObject PopupHelpBoard::CreateSlide(int index, SceneObject* parent)
{
    SceneObject* slide = SceneObject::Create("Topic " + std::to_string(index), parent);
    // The slides start at -4, 0 and 4. Index 1 is in the middle, which has to agree with the first
    // value of mMiddle.
    slide->transform()->setLocalPosition({ DISTANCE * static_cast<float>(index - 1), 0 });

    SlideObject made;
    made.gameobject = slide;
    made.text = SceneObject::Create("Description", slide)->Add<TextBox>();
    made.background = CreateStrip(slide);
    made.animator = CreatePicture(slide, 0);

    SceneObject* numbers = SceneObject::Create("PageNumbers", slide);
    // In front of the counter's background, which lies at -2. The number belongs to the slide and
    // moves with it, while the background stays on the board.
    numbers->transform()->setLocalPosition({ 0, 0.53f, -3.05f });
    made.page = Helper::CreateText(*SceneObject::Create("Description", numbers), Look::PageCounterMaterial(), "");

    made.tween = slide->Add<TweenComponent>();
    // The same component runs every movement of this slide, and IsSliding asks it at any time, so
    // it must outlive each run.
    made.tween->destroyOnFinish = false;
    return made;
}

void PopupHelpBoard::CreateButtons(const Action& confirm)
{
    CreateConfirmButton(-0.55f, InputHandler::PRIORITY_HUD_IMPORTANT_MESSAGE, [this, confirm] {
        // ClosePopup would return without a word if inputs are blocked. Without this check the
        // callback would then run although the board is still open.
        if (!CanProcessInputs())
            return;
        ClosePopup();
        if (confirm)
            confirm();
    });
    CreateArrow("ButtonLeftArrow", Look::BoardArrowLeft(), -1.09f, &PopupHelpBoard::ArrowLeft);
    CreateArrow("ButtonRightArrow", Look::BoardArrowRight(), 1.09f, &PopupHelpBoard::ArrowRight);
}

// Both arrows are made alike and differ in the method they call on this board.
void PopupHelpBoard::CreateArrow(const char* name, Sprite* icon, float x, void (PopupHelpBoard::*turn)())
{
    SceneObject* arrow = BasicButton::CreateButton(name, icon, [this, turn] { (this->*turn)(); }, object(), InputHandler::PRIORITY_HUD_IMPORTANT_MESSAGE, true, 0.1f);
    arrow->transform()->setLocalPosition({ x, -0.025f, -1.7f });
    arrow->transform()->setLocalScale(Vector3::one() * PICTURE_SCALE);
}

// In the middle of what an advert leaves free.
void PopupHelpBoard::PlaceOnScreen()
{
    // In the main menu the whole screen counts and the size stays 1. Elsewhere the advert's height
    // goes off first: with 1080 pixels and an advert of 100, the middle is at 490 instead of 540.
    const float height = static_cast<float>(Screen::Height()) - (isMainMenu ? 0 : Config::GetAdHeight(true));
    transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, height / 2, -3 }));
    transform()->setLocalScale(Vector3::one() * (isMainMenu ? 1 : Config::GetAvailableScreenHeight(true)));
    // Reaches only what exists by now. The pad's buttons are made later and set their layer
    // themselves.
    object()->SetLayer(LayerID::UI, true);
}

// ---------------------------------------------------------------- A page

void PopupHelpBoard::ShowTopic()
{
    SlideObject& slide = Slide(0);
    const Topic& topic = mTopics[static_cast<size_t>(current)];
    // Called on every page, also when there is nothing to show, because the slide may still carry
    // the pad's buttons from its last use.
    ShowPadButtons(slide, topic.showsPad);
    Play(*slide.animator, topic.animation);
    ShowDescription(*slide.text, *slide.background, topic.text, 0.68f, 0.635f);
    // Counted from one for the reader, as in "1/25". The text is fitted anew each time, since
    // "10/25" is longer than "9/25".
    slide.page->setText(std::to_string(current + 1) + "/" + std::to_string(mTopics.size()));
    FitTextBoxInSpace(*slide.page, 0.3f, 0.096f, 0.09f);
}

// A page's number is cut off at the edge of the counter.
void PopupHelpBoard::AfterUpdate()
{
    PopupBlackboard::AfterUpdate();
    // Set again in each frame, so that the cut follows the counter wherever the board is, while
    // the numbers glide past underneath.
    if (mPageNumberMaterial)
        mPageNumberMaterial->Set(ShaderID::Matrix, mPageBackground->transform()->worldToLocal());
}

// ---------------------------------------------------------------- Turning pages

bool PopupHelpBoard::IsSliding() const
{
    return std::ranges::any_of(mSlides, [](const SlideObject& slide) { return slide.tween->IsRunning(); });
}

// The side slides have no topic before the first turn, so they are off until then, and they go off
// again on closing.
void PopupHelpBoard::EnableSliders(bool enable)
{
    for (const int side : { -1, 1 })
        Slide(side).gameobject->setActive(enable);
}

// Moves along x only, y and z become 0. The movement starts fast and slows down towards its end.
void PopupHelpBoard::Move(const SlideObject& slide, float from, float to, float seconds)
{
    slide.tween->RunInternally({ std::make_shared<TweenValueMove>(slide.gameobject->transform(), Vector3(from, 0), Vector3(to, 0), seconds, Tween::TweenType::kTweenSineOut) });
}

// All slides move by one; the one that leaves comes back in from the other side.
void PopupHelpBoard::Turn(int direction)
{
    // The direction is -1 or 1, for the neighbours are found with it. To the next page the middle
    // slide goes to -4, the right one from 4 to 0, and the left one jumps to 8 and comes to 4.
    constexpr float kDuration = 0.75f;
    if (IsSliding())
        return;
    EnableSliders(true);
    const float side = DISTANCE * static_cast<float>(direction);
    // Starts where the slide is now and not at 0, because a finger may have dragged it already.
    Move(Slide(0), Slide(0).gameobject->transform()->localPosition().x, -side, kDuration);
    Move(Slide(direction), side, 0, kDuration);
    Move(Slide(-direction), 2 * side, side, kDuration);
    // Only after the movements are started, since Slide counts from mMiddle. The size is added
    // first so that a step back from 0 works: (0 + 3 - 1) % 3 = 2.
    mMiddle = (mMiddle + mSlides.size() + static_cast<size_t>(direction)) % mSlides.size();
    const int count = static_cast<int>(mTopics.size());
    // Wraps at both ends: with 25 topics, 24 goes on to 0, and a step back from 0 leads to 24.
    // ShowTopic needs both new numbers and so comes last.
    current = (current + count + direction) % count;
    ShowTopic();
}

void PopupHelpBoard::UpdatePosition(Vector3 movement)
{
    if (IsSliding())
        return;
    Transform* page = Slide(0).gameobject->transform();
    // The movement is taken as the distance from the middle, not added to where the page is.
    // Height and depth stay.
    page->setLocalPosition({ movement.x, page->localPosition().y, page->localPosition().z });
}

void PopupHelpBoard::ResetPosition()
{
    // If the swipe has already turned the page, that movement goes on undisturbed.
    if (!IsSliding())
        Move(Slide(0), Slide(0).gameobject->transform()->localPosition().x, 0, 0.5f);
}

// ---------------------------------------------------------------- Opening and closing

void PopupHelpBoard::ClosePopup()
{
    if (!CanProcessInputs())
        return;
    EnableSliders(false);
    GlobalGameObjects::MainMenuController()->OpenSettingsMenu(isMainMenu, true);
    RemovePopup(object());
    // The callback is taken out of the member before it is called, so it runs once at most, even
    // if it leads back here.
    if (const Action cancel = std::exchange(mCancelCallback, nullptr))
        cancel();
}
