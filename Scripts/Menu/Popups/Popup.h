// Popup.h
// A dialog of the game.
#pragma once

#include "Engine/Core/Behaviour.h"

class TextBox;

class Popup : public Behaviour
{
public:
    // Makes a text as large as it can be in that space, but not larger than the scale says; long ones get more lines.
    static void FitTextBoxInSpace(TextBox& textBox, float width, float height, float maximumScale);

private:
    static const ComponentClass<Popup> registered;
};
