// TextWithIconMessage.h
// A line of text on the banner, and a picture on its right.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"

class TextWithIconMessage : public TextOnlyMessage
{
public:
    Ref<Sprite> sprite;

protected:
    void CreateContent(Vector2 banner) override;
    virtual SceneObject* CreateIcon();                          // of any size; may be none

private:
    static const ComponentClass<TextWithIconMessage> registered;
};
