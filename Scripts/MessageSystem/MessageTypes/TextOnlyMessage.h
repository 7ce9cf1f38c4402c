// TextOnlyMessage.h
// A line of text on the banner.
#pragma once

#include "Scripts/MessageSystem/IMessageType.h"

#include <string>

class TextBox;

class TextOnlyMessage : public IMessageType
{
public:
    std::string MessageText;

    void Initialize() override;
    void PauseMessage() override { SetPaused(true); }           // unseen while it is paused
    void UnpauseMessage() override { SetPaused(false); }

protected:
    // Puts what it shows onto the banner, which is that large.
    virtual void CreateContent(Vector2 banner);
    TextBox* CreateText(Vector2 position, Vector2 space, SceneObject* parent);

private:
    static const ComponentClass<TextOnlyMessage> registered;

    void SetPaused(bool paused);
};
