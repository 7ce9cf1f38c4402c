// OnScreenWindow.h
// The base of the developer windows: a title, a place, and the controls that a derived window puts into it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Dev/DevGui.h"

#include <string>

class OnScreenElement;

class OnScreenWindow : public Behaviour
{
public:
    Rect rect{ 20, 20, 100, 100 };              // pixels from the upper left of the screen
    int windowId = -1;                          // given by the manager

    bool show() const { return _show; }
    void setShow(bool show);

    virtual std::string windowTitle() const = 0;
    virtual void OnWindowOpened() {}
    virtual void OnWindowClosed() {}
    void StayOnScreen();                        // all of it is seen when it opens or grows; dragged, it goes where it likes
    void Draw();                                // what lies inside its frame
    bool IsInputOnGUI(Vector2 position) const;  // as Input counts: from the lower left

    void GamepadSelect();                       // it gets the pad's focus
    void GamepadInputUp();
    void GamepadInputDown();
    void GamepadInputLeft();
    void GamepadInputRight();
    void GamepadInputClick();

protected:
    void Start() override;
    void Destroyed() override;
    virtual void DrawWindow() = 0;
    void Select(OnScreenElement* element);      // moves the focus there; none: nobody has it
    template <class List> static void DrawRow(List& row)
    {
        DevGui::BeginRow(static_cast<int>(row.size()));
        for (auto& element : row)
            element.Draw();
        DevGui::EndRow();
    }

    OnScreenElement* firstSelected = nullptr;   // gets the focus first
    OnScreenElement* selected = nullptr;        // has it now

private:
    static const ComponentClass<OnScreenWindow> registered;

    bool _show = false;
    Vector2 mRoom;                              // what the screen had beside it when it was last drawn
};
