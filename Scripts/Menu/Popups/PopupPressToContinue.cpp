/*
 * Builds a dialog that consists of a line of text alone, and silences the game for as long as it
 * stays if the parameters ask for it. Create places it in the middle of the UI camera's view and
 * pauses sound and music; ClosePopup resumes them and then removes the dialog.
 */
#include "Scripts/Menu/Popups/PopupPressToContinue.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

const ComponentClass<PopupPressToContinue> PopupPressToContinue::registered = ComponentClass<PopupPressToContinue>("PopupPressToContinue").Base<Popup>();
static const PopupClass<PopupPressToContinue> dialog(&PopupPressToContinue::Create);

Popup* PopupPressToContinue::Create(const PopupQueue::PoupupPressToContinueParameters& parameters)
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    auto* popup = SceneObject::Create("PopupRoot")->Add<PopupPressToContinue>();
    popup->transform()->setPosition(camera.ViewportToWorld({ 0.5f, 0.5f, 0 }));
    // This input preventer has no picture, so no press counts as inside the dialog: one on the words continues, too.
    popup->customInputPreventer = popup->object()->Add<SpriteRenderer>();

    SceneObject* text = SceneObject::Create("Text", popup->object());
    // Measured from the middle and scaled with the camera: at a size of 2 the text stands 1.5
    // below it.
    text->transform()->setLocalPosition({ 0, -0.75f * camera.size() });
    FitTextBoxInSpace(*Helper::CreateText(*text, PopupConfiguration::PressToContinueTextMaterial(), kzutil::Language::Get("T_BUTTON_CONTINUE")), 1.4f, 0.3f, 0.12f);
    popup->object()->SetLayer(LayerID::UI, true);

    popup->mPauseSoundAndMusic = parameters.pauseSoundAndMusic;
    if (popup->mPauseSoundAndMusic)
        Config::PauseSoundAndMusic(true);
    return popup;
}

void PopupPressToContinue::ClosePopup()
{
    // The exchange clears the flag as it is read, so a second call doesn't resume the sound again,
    // and a dialog that never paused it leaves it alone.
    if (std::exchange(mPauseSoundAndMusic, false))
        Config::PauseSoundAndMusic(false);
    RemovePopup(object());
}
