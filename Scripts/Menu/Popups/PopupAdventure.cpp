/*
 * Builds the adventure book from its parameters, then shows one page object at a time on a body
 * that stays. Create counts the pages first, because the opening page and the arrows depend on
 * that number. Arrows and shoulder buttons both end in Turn, which moves currentIndex and calls
 * UpdatePage; this removes the old page with its picture before it makes the next. CreateBody has
 * to run before UpdatePage, as pages hang on the background and the reward takes its height from
 * the confirm button.
 */
#include "Scripts/Menu/Popups/PopupAdventure.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupSpeechbubble.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupAdventure> PopupAdventure::registered = ComponentClass<PopupAdventure>("PopupAdventure")
    .Base<PopupChallengeBase>()
    .Interface<IGamepadTriggerHandler>()
    .Interface<PopupBaseAttribute>();
static const PopupClass<PopupAdventure> dialog(&PopupAdventure::Create);

// ---------------------------------------------------------------- Building it

Popup* PopupAdventure::Create(const PopupQueue::PopupAdventureParameters& parameters)
{
    auto* popup = SceneObject::Create("Popup_Adventure")->Add<PopupAdventure>();
    popup->parameters = parameters;
    popup->mPopupSize = { 1.5f, 0.9f };
    popup->mSoundAppear = "sfx_popup_challenge_appears";
    popup->mSoundDisappear = "sfx_popup_challenge_disappears";
    // Leaving by the back key or a press outside has the same effect for the caller as confirming.
    popup->backbuttonCallback = parameters.CallbackConfirm;

    const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay();
    const ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    // Also the index of the adventure page: pictures take 0 to picturesFound - 1, and the
    // adventure comes right after them.
    popup->picturesFound = book ? book->adventurePicturesFound() : 0;
    // With 3 pictures and a current adventure there are 4 pages, and index 3 is the adventure;
    // without one there are 3.
    popup->pageCount = popup->picturesFound + (challenges && challenges->GetCurrentAdventure() ? 1 : 0);
    // A start index out of range falls back to the adventure page: with 3 pictures found, -1 and 5
    // both become 3.
    const bool isPage = parameters.startIndex >= 0 && parameters.startIndex <= popup->picturesFound;
    popup->currentIndex = isPage ? parameters.startIndex : popup->picturesFound;

    popup->CreateBody();
    popup->UpdatePage();
    // The arrows hang on the background and not on a page, so they are made once and outlast every
    // turn.
    if (popup->HasArrows())
    {
        popup->CreateArrow("ButtonLeftArrow", -0.99f, &PopupAdventure::ArrowLeft);
        popup->CreateArrow("ButtonRightArrow", 0.99f, &PopupAdventure::ArrowRight);
    }
    popup->object()->SetLayer(LayerID::UI, true);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_ADVENTURE_QUEST_POPUP);
    return popup;
}

// Makes what stays while pages turn, and places it on the screen. Needs mPopupSize to be set.
void PopupAdventure::CreateBody()
{
    const Vector2 size = mPopupSize;
    mBackground = SceneObject::Create("Background", object());
    StretchBox::Create(size.x, size.y, mPopupBorder, Look::AdventureStretchbox(), Look::AdventureMaterial())->PlaceOn(mBackground, {});
    if (SceneObject* eyes = Look::AdventureBookEyesPrefab())
        Copy(eyes, mBackground)->transform()->setLocalPosition({ size.x / 2, size.y - 0.0365f, -0.05f });
    // Keeps the button itself and not its holder, since CreateReward reads its local height.
    mOkButton = Place(GetButtons(size, 0.275f, {}, parameters.CallbackConfirm, 0), mBackground, { 0.04f, -0.04f })->Child(0);        // beside the pictures

    // The book's middle lies a little above half of the height that the ad leaves: of 1000 pixels
    // with 100 for the ad, at 900 * 0.525 = 472.5.
    const float free = static_cast<float>(Screen::Height()) - Config::GetAdHeight(true);
    const Vector3 middle = GlobalGameObjects::UICamera()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, free * 0.525f, 1 });
    // The body's origin is a corner, so half the size is taken off to bring its centre to that
    // point.
    mBackground->transform()->setPosition(middle - Vector3(size / 2));
}

// x counts from the middle of the book. At a width of 1.5, -0.99 gives 0.75 - 0.99 = -0.24 and
// 0.99 gives 1.74, so both arrows stand 0.24 outside the edges.
void PopupAdventure::CreateArrow(const char* name, float x, void (PopupAdventure::*turn)())
{
    SceneObject* arrow = BasicButton::CreateButton(name, Look::AdventureArrowLeft(), [this, turn] { (this->*turn)(); }, mBackground,
        InputHandler::PRIORITY_HUD_POPUPS, true, 1);
    arrow->transform()->setLocalPosition({ mPopupSize.x / 2 + x, mPopupSize.y * 0.525f, -1.7f });
    arrow->transform()->setLocalScale(Vector3::one() * 0.3f);
    // Both sides use the left arrow's picture; half a turn about y makes it point right.
    if (x > 0)
        arrow->transform()->setLocalRotation(Quaternion::Euler(0, 180, 0));
}

// Without a display or a book in it, the dialog grows from the usual place of the base class.
Vector3 PopupAdventure::GetPositionForRootObject()
{
    const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay();
    return book && book->GetBook() ? book->GetPositionVisible() : Popup::GetPositionForRootObject();
}

// ---------------------------------------------------------------- Pages

void PopupAdventure::Turn(int direction)
{
    // The shoulder buttons come here even when no arrows were made. HasArrows also guarantees more
    // than one page, so the remainder below never divides by zero.
    if (!HasArrows() || !CanProcessInputs())
        return;
    // Adding pageCount keeps the sum from going negative: with 4 pages, left from 0 gives (0 - 1 +
    // 4) % 4 = 3, and right from 3 gives 8 % 4 = 0.
    currentIndex = (currentIndex + direction + pageCount) % pageCount;
    UpdatePage();
}

void PopupAdventure::UpdatePage()
{
    RemovePage();
    currentPage = currentIndex == picturesFound ? CreateAdventurePage() : CreateGalleryPage(currentIndex);
    // Does nothing for the adventure page, which has no sprite renderer.
    currentPage.LoadSprite();
    Place(currentPage.content, mBackground, {});

    constexpr Vector2 kNumber = { 0.1f, 0.2f };
    TextBox* number = AddText(currentPage.content, "NumberCarrier", std::to_string(currentIndex + 1), Look::AdventurePageNumberMaterial(), { 0.13f, 0.125f, -0.05f });
    number->setAnchorX(TextBox::AnchorX::kLeft);
    number->setAnchorY(TextBox::AnchorY::kBottom);
    FitTextBoxInSpace(*number, kNumber.x, kNumber.y, 0.1f);
    // The adventure page leaves its description unset and gets no bubble. This has to follow the
    // placing of the page, because the caption's target is worked out from where the page stands.
    if (!currentPage.description.empty() && parameters.showType != ShowType::kShowOnlyLatestPicture)
        CreateCaption(currentPage);
    // Pages made by a later turn miss the layer that Create sets, so each sets its own, after the
    // caption has been added.
    currentPage.content->SetLayer(LayerID::UI, true);
}

// Unloads first, as the picture is reached through a renderer that belongs to the content.
// Clearing the page makes a second call harmless, and the first UpdatePage calls this with no page
// at all.
void PopupAdventure::RemovePage()
{
    currentPage.UnloadSprite();
    if (currentPage.content)
        Destroy(currentPage.content);
    currentPage = {};
}

PopupAdventure::Page PopupAdventure::CreateAdventurePage() const
{
    constexpr Color kPaper = { 228 / 255.f, 216 / 255.f, 175 / 255.f };
    const Vector2 book = mPopupSize;
    const Vector2 size = book * Vector2(0.75f, 0.4f);
    Page page;
    page.content = SceneObject::Create("AdventurePage");
    // Centred, with its top at 82.5% of the book's height: for 1.5 by 0.9 the field is 1.125 by
    // 0.36 and its corner lies at 0.1875, 0.3825.
    SceneObject* task = Place(SceneObject::Create("Description"), page.content, { (book.x - size.x) / 2, book.y * 0.825f - size.y, -0.01f });
    StretchBox::Create(size.x, size.y, 0.1f, Look::ChallengeDescriptionBackgroundOverlay(), Look::PopupBackgroundMaterial())->PlaceOn(task, {})->SetColor(kPaper);
    if (SceneObject* blobs = Look::AdventureBookBlobs())
        Copy(blobs, task);
    AddTask(task, size, parameters, Look::AdventureDescriptionMaterial());
    CreateReward(page.content);
    return page;
}

// Level with the confirming button. The picture stands on the left of its amount.
void PopupAdventure::CreateReward(SceneObject* page) const
{
    constexpr float kGap = 0.02f;
    const Vector2 size = { 0.35f * mPopupSize.x, 0.15f };
    if (parameters.SolvedResourceAmount <= 0)
        return;
    // About two thirds of the panel lie left of the book's middle: at a width of 1.5 it is 0.525
    // wide and runs from 0.4 to 0.925.
    const Vector3 place = { mPopupSize.x / 2 - 0.667f * size.x, mOkButton->transform()->localPosition().y - size.y / 2, -0.075f };
    SceneObject* root = Place(SceneObject::Create("Rewards"), page, place);
    StretchBox::Create(size.x, size.y, 0.1f, Look::PopupBackgroundOverlaySprite(), Look::PopupBackgroundMaterial())->PlaceOn(root, {});
    SceneObject* icon = CreatePicture(root, "ResourceRoot", parameters.rewardIcon, 1.4f * size.y, true);
    const float half = icon->Get<SpriteRenderer>()->bounds().size().x / 2;
    // The icon's origin is its middle, so half its width is taken off; its right edge then ends
    // kGap before the panel's middle, whatever the picture's proportions.
    icon->transform()->setLocalPosition({ size.x / 2 - half - kGap, size.y / 2, -0.05f });
    AddOverlay(icon, parameters.rewardOverlayIcon, parameters.rewardOverlayColor, -0.001f);
    TextBox* amount = AddText(root, "ResourceAmount", std::to_string(parameters.SolvedResourceAmount), Look::AdventureRewardNumberMaterial(),
        { size.x / 2 + 0.05f, size.y / 2 + 0.01f, -0.05f });
    amount->setAlignment(TextBox::Alignment::kLeft);
    amount->setAnchorX(TextBox::AnchorX::kLeft);
    FitTextBoxInSpace(*amount, size.x / 4, 0.925f * size.y, FONT_SIZE_RESOURCES);
}

// Only notes which picture belongs here; LoadSprite fetches it once the page has been stored.
PopupAdventure::Page PopupAdventure::CreateGalleryPage(int index) const
{
    const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay();
    Page page;
    page.content = SceneObject::Create("GalleryPage");
    page.pictureName = book ? book->GetAdventurePictureSpriteName(index) : "";
    page.description = book ? book->GetAdventurePictureDescription(index) : "";
    SceneObject* picture = Place(SceneObject::Create("Picture"), page.content, { mPopupSize.x / 2, mPopupSize.y / 2, -0.01f });
    picture->transform()->setLocalScale(Vector3::one() * 0.18f);
    page.spriteRenderer = picture->Add<SpriteRenderer>();
    return page;
}

// The bubble hangs below the picture.
void PopupAdventure::CreateCaption(const Page& page) const
{
    Vector2 size = mPopupSize * Vector2(1.5f, 0.5f);
    SceneObject* box = nullptr;
    SceneObject* arrow = nullptr;
    SceneObject* bubble = Place(PopupSpeechbubble::CreateBackgroundWithText(size, page.description, false, box, arrow), page.content, {});
    // A point in the middle of the book at a fifth of its height, turned into world and then
    // screen coordinates, which is what PlaceOnTarget is given.
    const Vector3 target = page.content->transform()->Point({ mPopupSize.x / 2, mPopupSize.y * 0.2f, 0 });
    PopupSpeechbubble::PlaceOnTarget(*bubble, size, Vector2(GlobalGameObjects::UICamera()->WorldToScreen(target)), 0, false, false);
    Vector3 place = bubble->transform()->localPosition();
    // Set after PlaceOnTarget so that this depth holds: between the picture at -0.01 and the
    // arrows at -1.7.
    place.z = -0.5f;
    bubble->transform()->setLocalPosition(place);
}

void PopupAdventure::Page::LoadSprite() const
{
    if (spriteRenderer && !pictureName.empty())
        spriteRenderer->setSprite(Assets::Resource<Sprite>("AdventurePics/" + pictureName));
}

// Takes the picture off the renderer before unloading it, so that nothing goes on showing a
// picture that is gone. A second call finds none and returns.
void PopupAdventure::Page::UnloadSprite() const
{
    Sprite* picture = spriteRenderer ? spriteRenderer->sprite() : nullptr;
    if (!picture)
        return;
    spriteRenderer->setSprite(nullptr);
    Assets::UnloadPicture(picture);
}
