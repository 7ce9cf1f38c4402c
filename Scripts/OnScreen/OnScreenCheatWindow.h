// OnScreenCheatWindow.h
// The cheats as buttons, in two columns.
#pragma once

#include "Engine/Platform/Input.h"
#include "Scripts/OnScreen/OnScreenButton.h"
#include "Scripts/OnScreen/OnScreenWindow.h"

#include <memory>

// A window that keeps its cheat buttons in one list, links them once at creation and draws that
// list as two halves.
class OnScreenCheatWindow : public OnScreenWindow
{
public:
    struct CheatKey : OnScreenButton
    {
        using OnScreenButton::OnScreenButton;
    };
    struct KeyboardCheat : CheatKey             // does what the key does
    {
        KeyboardCheat(const std::string& label, KeyCode key);
    };

    std::string windowTitle() const override { return "Cheats"; }

protected:
    void Created() override;
    void DrawWindow() override;

private:
    static const ComponentClass<OnScreenCheatWindow> registered;

    void LinkButtons();
    void DrawColumn(size_t from, size_t end);

    // Held by pointer, as both kinds of button share the list and their addresses, which the links
    // store, mustn't change when it grows.
    std::vector<std::unique_ptr<CheatKey>> mCheats;
};
