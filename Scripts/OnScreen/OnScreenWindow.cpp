/*
 * Holds what the developer windows share: signing on and off at the manager, opening and closing,
 * staying on the screen, and the pad's focus. The manager calls StayOnScreen and then Draw for a
 * shown window, and Draw wraps the derived DrawWindow in a column that ends with a Hide button.
 */
#include "Scripts/OnScreen/OnScreenWindow.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"

#include <algorithm>

const ComponentClass<OnScreenWindow> OnScreenWindow::registered =
    ComponentClass<OnScreenWindow>("OnScreenWindow").Field("show", &OnScreenWindow::_show);

void OnScreenWindow::Start()
{
    if (OnScreenWindowManager* manager = OnScreenWindowManager::instance())
        manager->RegisterWindow(this);
}

void OnScreenWindow::Destroyed()
{
    if (OnScreenWindowManager* manager = OnScreenWindowManager::instance())
        manager->UnregisterWindow(this);
}

void OnScreenWindow::setShow(bool show)
{
    // Setting the state that it already has does nothing, so the opened and closed hooks run only
    // on a real change.
    if (std::exchange(_show, show) == show)
        return;
    // With the old room forgotten, the next StayOnScreen can move the window back even if no size
    // has changed.
    mRoom = {};
    show ? OnWindowOpened() : OnWindowClosed();
}

void OnScreenWindow::StayOnScreen()
{
    const Vector2 room(static_cast<float>(Screen::Width()) - rect.width, static_cast<float>(Screen::Height()) - rect.height);
    // While neither the screen nor the window changes size, the place is left alone, which is what
    // lets a drag go past the edge.
    if (std::exchange(mRoom, room) == room)
        return;
    // On a screen 1920 wide, a window of 480 leaves 1440, so an x of 1600 becomes 1440. The inner
    // max keeps the upper limit from falling below 0 when the window is larger than the screen.
    rect.x = std::clamp(rect.x, 0.f, std::max(room.x, 0.f));
    rect.y = std::clamp(rect.y, 0.f, std::max(room.y, 0.f));
}

bool OnScreenWindow::IsInputOnGUI(Vector2 position) const
{
    return rect.Contains({ position.x, static_cast<float>(Screen::Height()) - position.y });
}

void OnScreenWindow::Draw()
{
    DevGui::BeginColumn();
    DevGui::Space(static_cast<float>(OnScreenWindowManager::TITLE_HEIGHT() - static_cast<int>(DevGui::TitleHeight()) / 2 + 10));
    DrawWindow();
    if (DevGui::Button("Hide", OnScreenWindowManager::BUTTON_HEIGHT()))
        setShow(false);
    DevGui::EndColumn();
}

// ---------------------------------------------------------------- The pad's focus

void OnScreenWindow::Select(OnScreenElement* element)
{
    if (selected)
        selected->OnGamepadInactive();
    selected = element;
    if (selected)
        selected->OnGamepadActive();
}

void OnScreenWindow::GamepadSelect()
{
    if (firstSelected)
        Select(firstSelected);
}

static OnScreenElement* Next(OnScreenElement* from, GamePadDirection direction) { return from ? from->GamepadInput(direction) : nullptr; }

// The focus goes to whatever the selected element returns for the direction. With nothing selected
// it stays null.
void OnScreenWindow::GamepadInputUp() { selected = Next(selected, GamePadDirection::Up); }
void OnScreenWindow::GamepadInputDown() { selected = Next(selected, GamePadDirection::Down); }
void OnScreenWindow::GamepadInputLeft() { selected = Next(selected, GamePadDirection::Left); }
void OnScreenWindow::GamepadInputRight() { selected = Next(selected, GamePadDirection::Right); }

void OnScreenWindow::GamepadInputClick()
{
    if (selected)
        selected->OnGamepadClick();
}
