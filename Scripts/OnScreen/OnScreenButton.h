// OnScreenButton.h
#pragma once

#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/OnScreen/OnScreenElement.h"

#include <string>

// A control with a label, a tint and an action, which may be empty. Code that needs rect() has to
// set updateRect and let the button be drawn once, as Draw() is what fills it.
class OnScreenButton : public OnScreenElement
{
public:
    OnScreenButton() = default;
    explicit OnScreenButton(std::string label, std::function<void()> action = {}) : text(std::move(label)), callback(std::move(action)) {}

    std::string text = "Button";
    Color color;
    std::function<void()> callback;
    bool updateRect = false;                    // only then it knows where it was drawn
    const Rect& rect() const { return mRect; }

    void OnGamepadClick() override;
    void Draw() override;

private:
    Rect mRect;
};
