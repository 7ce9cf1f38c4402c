// The panel of a paused game in development builds: a column of switches, and the time of day.

#include "Scripts/Menu/PauseHandler.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/DebugStuff/Cheats.h"
#include "Scripts/DebugStuff/DebugOutput.h"
#include "Scripts/CloudStorage/CloudStorageManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputMaster.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/Slider.h"
#include "Scripts/World/DayController.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

// The callback is a plain function pointer, so the lambdas in the table can capture nothing and
// get the handler as an argument.
struct PauseHandler::ButtonData
{
    const char* text;
    void (*callback)(PauseHandler& handler);
};

const std::vector<PauseHandler::ButtonData>& PauseHandler::Buttons()
{
    // Built on the first call and constant from then on. CreatePanel relies on that: its click
    // lambdas keep references to these elements for as long as the buttons live.
    static const std::vector<ButtonData> buttons = {
        { "Toggle TV Layout", [](PauseHandler&) { Config::UseTvLayout(!Config::IsTvLayout()); } },
        { "Toggle FPS Display",
            [](PauseHandler&) {
                if (auto* display = Scenes::First<DebugOutput>())
                    display->ToggleDisplay();
            } },
        { "Autosync", [](PauseHandler& handler) { handler.SynchronizeCloud(); } },
        { "Show Snapshots", [](PauseHandler&) { CloudStorageManager::ShowSnapshots("Snapshots"); } },
        { "Delete Snapshots", [](PauseHandler&) { CloudStorageManager::DeleteSnapshots(); } },
        { "Toggle Cheats", [](PauseHandler& handler) { handler.ToggleCheats(); } },
        { "Skip Tutorial", [](PauseHandler&) { TutorialSystem::SkipTutorial(); } },
        { "Give Gems", [](PauseHandler&) { GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, 100000, false); } },
        { "Close", [](PauseHandler& handler) { handler.Close(); } },
    };
    return buttons;
}

void PauseHandler::SynchronizeCloud()
{
    CloudStorageManager::Synchronize();
    Close();
}

void PauseHandler::ToggleCheats()
{
    Config::EnableCheats(!Config::CheatsEnabled());
    // The setting is switched first and then read back for the Cheats object, so both agree;
    // without that object just the setting changes.
    if (Cheats* cheats = GlobalGameObjects::Cheats())
        cheats->EnableCheats(Config::CheatsEnabled());
}

// Over the main menu the game stands still anyway.
void PauseHandler::Close()
{
    // With the menu open nothing happens here, and the panel stays too, since it is UnPause that
    // hides it.
    const MainMenuController* menu = GlobalGameObjects::MainMenuController();
    if (!menu || menu->IsClosed())
        UnPause();
}

// ---------------------------------------------------------------- The panel

void PauseHandler::CreatePanel()
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    mUiRoot = SceneObject::Create("UI_Root", object());
    mUiRoot->transform()->setLocalPosition({});
    const auto count = static_cast<float>(Buttons().size());
    // Heights are parts of the view, from 0 at the bottom to 1 at the top. With 9 buttons each is
    // 0.7 / 9 = 0.078 high and the step is 0.8 / 9 = 0.089, which leaves gaps of 0.011. The first
    // middle is at 0.975 - 0.039 = 0.936, so its upper edge is at 0.975; the last is at 0.225,
    // above the slider at 0.075. Another entry in the table makes all of them smaller.
    float height = 0.975f - 0.35f / count;
    for (const ButtonData& data : Buttons())
    {
        const Vector2 size = { 1, 0.7f / count * 2 * camera.size() };
        SceneObject* button = BasicButton::CreateTextButton(data.text, btnTextMaterial, btnBackground, spriteMaterial, size,
            [this, &data] { data.callback(*this); }, mUiRoot, InputHandler::PRIORITY_INGAME_UI, true);
        button->transform()->setPosition(camera.ViewportToWorld({ 0.5f, height, camera.nearPlane() + 0.25f }));
        height -= 0.8f / count;
    }
    CreateTimeSlider();
    // ShowPanel compares the wanted state with the active one, so the panel has to begin inactive
    // for the first Pause to show it.
    mUiRoot->setActive(false);
}

void PauseHandler::CreateTimeSlider()
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    Slider::Look look;
    look.backgroundSprite = sliderBackground;
    look.thumbSprite = sliderThumb;
    look.thumbIcon = sliderIcon;
    mTimeSlider = SceneObject::Create("Slider", mUiRoot)->Add<Slider>();
    // The shift of 1 is half the width of 2 that Init gets below.
    mTimeSlider->transform()->setPosition(camera.ViewportToWorld({ 0.5f, 0.075f, camera.nearPlane() + 0.25f }) - Vector3(1, 0));
    mTimeSlider->Init({}, { 2, 0.075f }, InputHandler::PRIORITY_INGAME_UI, 0.035f, look, 0.18f, 0, 0.99f, 0, spriteMaterial,
        [](float time) { GlobalGameObjects::DayController()->setTimeValue(time); });
    mTimeSlider->object()->SetLayer(LayerID::UI, true);
}

void PauseHandler::ShowPanel(bool show)
{
    InputMaster* input = GlobalGameObjects::InputMaster();
    // A repeated Pause or UnPause ends here, so the back button receiver isn't added twice and no
    // second FollowTime runs beside the first.
    if (!mUiRoot || mUiRoot->active() == show)
        return;
    mUiRoot->setActive(show);
    if (!show)
        return input->RemoveBackButtonReceiver(this);
    // Comes after setActive, because FollowTime ends as soon as it finds the panel inactive.
    StartRoutine(FollowTime());
    input->AddBackButtonReceiver(this);
}

// Carries the time of day to the slider, while the slider's own callback carries it the other way.
// The value is written only when the two differ. Hiding the panel ends the loop, and the next
// showing starts a new one.
Routine PauseHandler::FollowTime()
{
    for (; mUiRoot->active(); co_await NextFrame())
        if (const float time = GlobalGameObjects::DayController()->timeValue(); time != mTimeSlider->GetValue())
            mTimeSlider->SetValue(time);
}
