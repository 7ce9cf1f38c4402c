/*
 * Turns a press of the photo button into a picture that can be kept or shared. TakeScreenshot
 * starts the TakePhoto routine, which stops time, flashes, waits, renders through
 * CreateScreenshot, has the scene analysed and then opens the popup. TakeScreenshotSimple renders
 * the same way but writes straight to a file. A saved flag decides whether photos are allowed, and
 * UpdateButton turns it into a single hide request to ScreenshotDisplay. The findings outlive the
 * photo, as ShareScreenshot reads them later.
 */
#include "Scripts/General/ScreenshotManager.h"

#include "CoreFramework/Framework.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Physics/Layers.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Camera/CameraEffect.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenshotDisplay.h"
#include "Scripts/General/TimeScaleHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Tutorial/TutorialSystem.h"

// These serve only as template arguments here, so their names are enough.
class ChallengePhotoShare;
class ChallengePhotoShareEasterEgg;
class TutorialPhotoButton;
class PopupScreenshot;
static const EnumNames<ScreenshotManager::IconAttachement> attachmentNames(ScreenshotManager::IconAttachementMembers);
static const EnumNames<ScreenshotManager::Anchor> anchorNames(ScreenshotManager::AnchorMembers);

const ComponentClass<ScreenshotManager> ScreenshotManager::registered = ComponentClass<ScreenshotManager>("ScreenshotManager")
    .Interface<ISavegameSerializeable>()
    .Field("iconAttachment", &ScreenshotManager::iconAttachment)
    .Field("iconSprite", &ScreenshotManager::iconSprite)
    .Field("iconGameObject", &ScreenshotManager::iconGameObject)
    .Field("iconHeight", &ScreenshotManager::iconHeight)
    .Field("anchor", &ScreenshotManager::anchor)
    .Field("offsetX", &ScreenshotManager::offsetX)
    .Field("offsetY", &ScreenshotManager::offsetY)
    .Field("screenshotName", &ScreenshotManager::screenshotName)
    .Saved("showScreenshotButton", &ScreenshotManager::showScreenshotButton, &ScreenshotManager::setShowScreenshotButton);

static constexpr char GALLERY_NAME[] = "Pellmoor2";
static constexpr char PERMISSION_WRITE_EXTERNAL_STORAGE[] = "android.permission.WRITE_EXTERNAL_STORAGE";

void ScreenshotManager::Start()
{
    if (iconAttachment == IconAttachement::kGameObject)
        CreateIconGameObject();
}

// ---------------------------------------------------------------- Whether the player may

void ScreenshotManager::OnLoad(const AttributeKinds&) { UpdateButton(); }

void ScreenshotManager::EnableScreenshots()
{
    // Setting the flag doesn't move the button, so UpdateButton has to follow; after loading,
    // OnLoad sees to that.
    mShowScreenshotButton = true;
    UpdateButton();
}

// One request at most, however often it is called.
void ScreenshotManager::UpdateButton()
{
    ScreenshotDisplay* display = GlobalGameObjects::ScreenshotDisplay();
    // mHidesButton remembers whether our request is open. If photos aren't allowed, the first call
    // changes it from false to true and disables the button; the next finds true and returns.
    // Without a display the exchange isn't reached, so a later call can still make the request.
    if (!display || std::exchange(mHidesButton, !mShowScreenshotButton) == !mShowScreenshotButton)
        return;
    mHidesButton ? display->DisableButton() : display->EnableButton();
}

// ---------------------------------------------------------------- Taking it

void ScreenshotManager::TakeScreenshot(int resWidth, int resHeight, Camera& camera)
{
    const PopupManager* popups = GlobalGameObjects::PopupManager();
    // The running routine blocks further presses, so there is one photo at a time.
    if (!mScreenshotAction && mShowScreenshotButton && !(popups && popups->IsPopupOpen()))
        mScreenshotAction = StartRoutine(TakePhoto(resWidth, resHeight, &camera));
}

namespace
{
// However the photo ends, the game goes on.
struct TimeStands
{
    TimeStands() { TimeScaleHandler::RequestStop(); }
    ~TimeStands() { TimeScaleHandler::RequestStart(); }
    // A copy would ask for the start twice after a single stop.
    TimeStands(const TimeStands&) = delete;
    TimeStands& operator=(const TimeStands&) = delete;
};
}

Routine ScreenshotManager::TakePhoto(int resWidth, int resHeight, Ref<Camera> camera)
{
    constexpr int kPriority = 100;
    auto preview = std::make_shared<PopupQueue::PopupScreenshotParameters>();
    {
        // The block ends before the popup is created, so time is released first. The early
        // co_return below releases it too, through the destructor.
        const TimeStands timeStands;
        TutorialSystem::FinishTutorial<TutorialPhotoButton>(0, false,
            camera->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2, camera->nearPlane() }));
        Sound::Play("CameraClick");
        if (auto* effect = GlobalGameObjects::UICamera()->Get<CameraEffect>())
            effect->Flash(Color::white(), 0.1f, 0.05f, 0.3f, kPriority, true, true);
        const Image logo = DrawSpriteIcon();            // the frame of the picture has enough to do
        // Real seconds, because the game's own time has just been asked to stop.
        co_await Helper::WaitForRealSeconds(0.13f);
        co_await EndOfFrame();
        // The camera may be gone after the two waits. Then no popup opens, and the findings of the
        // previous photo remain.
        if (!camera)
            co_return;
        // There is no wait between drawing and analysing, so the counts belong to the same moment
        // as the picture.
        preview->screenShot = CreateScreenshot(resWidth, resHeight, *camera, logo);
        AnalyzeScreenshot();
    }
    preview->XpBarVisibility = preview->ShopVisibility = preview->ResourceDisplayVisibility = PopupQueue::Visibility::kHide;
    PopupQueue::CreatePopup<PopupScreenshot>(preview);
}

// The new texture belongs to the caller: TakeScreenshotSimple destroys it, TakePhoto passes it on
// with the popup's parameters.
Texture* ScreenshotManager::CreateScreenshot(int resWidth, int resHeight, Camera& camera, const Image& logo)
{
    const Rect viewport = camera.viewport();
    const uint32_t mask = camera.mask();
    // The viewport may be cut short for the banner; the photo is to fill its whole target.
    camera.setViewport({ 0, 0, 1, 1 });
    // Takes one layer out and adds another. With mask 0111, excluded 0100 and included 1000, the
    // photo is drawn with 1011.
    camera.setMask((mask & ~Layers::MaskOf(LayerID::ExcludeFromScreenshot)) | Layers::Mask({ "IncludeInScreenshot" }));
    ActivateIconGameObject();
    auto* target = new Texture(resWidth, resHeight);
    camera.RenderTo(*target);
    if (mIconGameObject)
        mIconGameObject->setActive(false);
    // Given back within the same call, so no normal frame is drawn with the photo's settings.
    camera.setViewport(viewport);
    camera.setMask(mask);

    Image picture = target->Read();
    Destroy(target);
    // Four bytes to a pixel with alpha last: 3, 7, 11 and so on.
    for (size_t alpha = 3; alpha < picture.pixels().size(); alpha += 4)
        picture.pixels()[alpha] = 255;                  // paper isn't transparent
    AddSpriteIconToTexture(picture, logo);
    return new Texture(std::move(picture));
}

// ---------------------------------------------------------------- Keeping it

std::string ScreenshotManager::GetFilename() const { return screenshotName + "_" + Date::Now().Format("HH-mm-ss"); }

void ScreenshotManager::SaveScreenshot(Ref<Texture> picture, SavedCallback callback)
{
    using kzutil::Language;
    const std::string why = Language::Get("T_ANDROIDM_PERMISSION_STORAGE_TEXT") + " " + Language::Get("T_ANDROIDM_PERMISSION_SURE");
    // The answer may come later, so the lambda holds its own picture, name and callback and
    // doesn't use this object. The name carries the time of the request, not of the answer. A
    // refusal reaches the callback as false with an empty path.
    kzutil::Framework::RequestPermission(PERMISSION_WRITE_EXTERNAL_STORAGE, why,
        [picture, callback = std::move(callback), file = GetFilename()](const std::string& permission, bool allowed) {
            LogInfo("Permission callback Permission: " + permission + " allowed: " + (allowed ? "True" : "False"));
            if (allowed)
                kzutil::Framework::SaveToGallery(picture, GALLERY_NAME, file, callback);
            else
                callback(false, "");
        });
}

void ScreenshotManager::TakeScreenshotSimple(int resWidth, int resHeight, const std::string& fileName, bool showLogo)
{
    constexpr int kMost = 991;
    Camera* camera = Camera::Game();
    const std::string folder = kzutil::Framework::GetExternalStorageDirectory() + "/Kelzaro/" + GALLERY_NAME + "/";
    std::string path;
    // The empty path lets the first round through. If 001 and 002 exist, the loop ends with 003.
    // If all 991 names are taken, the last path still exists and the check below gives up.
    for (int number = 1; number <= kMost && (path.empty() || Files::Exists(path)); ++number)
        path = folder + Format("{0}-{1:000}.png", fileName, number);
    // The folder comes last, so none is made when there is no camera or no free name.
    if (!camera || Files::Exists(path) || !Files::MakeFolder(folder))
        return;
    // The drawing helpers take no flag for the logo, so the member itself is set to kNone for this
    // one picture and put back afterwards.
    const IconAttachement attachment = std::exchange(iconAttachment, showLogo ? iconAttachment : IconAttachement::kNone);
    const Ref<Texture> picture = CreateScreenshot(resWidth, resHeight, *camera, DrawSpriteIcon());
    iconAttachment = attachment;
    if (Files::Write(path, picture->Read().ToPng()))
        kzutil::Framework::UpdateDeviceGallery(path);
    // Only after ToPng has read it, and also when writing failed.
    Destroy(picture.get());
}

// It counts as soon as the player is asked with whom to share it.
void ScreenshotManager::ShareScreenshot(const Texture* picture)
{
    if (!picture)
        return;
    const std::string name = GetFilename();
    kzutil::Framework::Share(name, name, picture);
    ChallengeController::OnChallengeProgress<ChallengePhotoShare>();
    // The eggs are those of the last photo that was analysed; TakeScreenshotSimple doesn't change
    // them.
    ChallengeController::OnChallengeProgress<ChallengePhotoShareEasterEgg>(mFindings.easterEggs);
}
