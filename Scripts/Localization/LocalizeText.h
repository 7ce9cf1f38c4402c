// LocalizeText.h
// Translates the text box beside it, whose text is a key until then, and shrinks it where the
// translation is too wide.
#pragma once

#include "Engine/Core/Behaviour.h"

class TextBox;

class LocalizeText : public Behaviour
{
public:
    void Localize();                            // at the start, or before that for whoever needs the size
    TextBox* ccText() const { return mCCText; }

protected:
    void Start() override { Localize(); }

private:
    static const ComponentClass<LocalizeText> registered;

    bool mLocalized = false;
    Ref<TextBox> mCCText;
};
