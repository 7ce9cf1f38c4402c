// What every handler lets the player do with the pad while it holds it: open the shops, take a photo.
#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/ScreenshotManager.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/CursorInputHandler.h"
#include "Scripts/Interact/InputHandlers/ShopHudInputHandlers/ShopGamePadInputHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

// True in the frame in which the second button goes down while the first is held. GamePadUpdate
// asks for both orders, so either shoulder may come first.
static bool PressedTogether(GamePadDevice& pad, GamePadButton held, GamePadButton pressed) { return pad.GetButton(held) && pad.GetButtonDown(pressed); }

void InputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    const bool x = gamePad.GetButtonDown(GamePadButton::kButtonX);
    const bool y = gamePad.GetButtonDown(GamePadButton::kButtonY);
    // X and Y pressed in the same frame cancel each other out, so one update never asks for both
    // shops.
    if (x && !y && AllowShopHudToBeOpened() && Config::ShowShop())
        OpenShop(gamePad.GetIndex());
    if (y && !x && AllowResourceShopToBeOpened())
        OpenResourceShop();

    constexpr GamePadButton left = GamePadButton::kButtonLeftShoulderUpper;
    constexpr GamePadButton right = GamePadButton::kButtonRightShoulderUpper;
    const bool wantsPhoto = PressedTogether(gamePad, left, right) || PressedTogether(gamePad, right, left);
    const StateHandler* states = GlobalGameObjects::StateHandler();
    ScreenshotManager* photos = GlobalGameObjects::ScreenshotManager();
    Camera* camera = Camera::Game();
    // The pointers are tested before they are used, and AllowScreenshot is asked last, once
    // everything else holds. The photo gets the camera's own size in pixels.
    if (wantsPhoto && photos && camera && states && states->GetState() == StateHandler::State::Game && AllowScreenshot())
        photos->TakeScreenshot(camera->pixelWidth(), camera->pixelHeight(), *camera);
}

// At the end of the frame, so that the shop doesn't take the same press as its own.
void InputHandler::OpenShop(int number)
{
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    if (!shop || shop->shopVisible)
        return;
    // The lambda takes the pad's index, not the pad, and looks up pad and shop again when it runs:
    // either may be gone by then.
    Helper::CallAtEndOfFrame(
        [this, number] {
            GamePadDevice* pad = GamePadController::GetGamePad(number);
            const ShopHud* open = GlobalGameObjects::ShopHud();
            auto* taker = open ? open->InChildren<ShopGamePadInputHandler>() : nullptr;
            // The pad must still be claimed by its own cursor handler. If something else has
            // claimed it since the press, the shop stays shut.
            if (!pad || !taker || !pad->IsClaimedBy(pad->GetCursorInputHandler()))
                return;
            taker->ActivateWithGamepad(*pad);
            GiveInputsToHandler(*taker);
        },
        *this);
}

void InputHandler::OpenResourceShop()
{
    // A second press while the popup is up must not queue another one.
    if (PopupQueue::PopupCurrentlyActive<PopupResourceShop>())
        return;
    if (ResourceDisplay* display = GlobalGameObjects::ResourceDisplay())
        display->ShowAllResources(false);
    auto dialog = std::make_shared<PopupQueue::PopupResourceShopParameters>();
    dialog->Resource = Resource::Gem;
    dialog->AddBackgroundPlane = true;
    // These two settings go with the popup: it hides the shop and has the resource display open,
    // so the code here doesn't touch the shop itself.
    dialog->ShopVisibility = PopupQueue::Visibility::kHide;
    dialog->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    PopupQueue::CreatePopup<PopupResourceShop>(dialog);
}
