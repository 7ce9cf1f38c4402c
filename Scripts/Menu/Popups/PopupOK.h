// PopupOK.h
// Tells the player something in one line. Dialogs below it add texts, questions and prices: all of them are rows
// between a headline and buttons.
#pragma once

#include "Engine/Core/SceneObject.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupOK : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupOKParameters& parameters);

    void ClosePopup() override { RemovePopup(object()); }

protected:
    static constexpr float kButtonHeight = 0.25f;

    // Its origin lies in its middle.
    struct Row
    {
        SceneObject* object = nullptr;
        float height = 0;
    };
    template <class T> static T* NewDialog() { return SceneObject::Create("PopupRoot")->Add<T>(); }
    static Row GetHeadline(const std::string& title);
    static TextBox* CreateDescription(const std::string& text);         // still to be fitted; its parent is the row
    // The row's left and right end; without an answer to give a button is grey.
    SceneObject* AddButton(SceneObject& row, const char* name, Sprite* icon, Action callback, float width, float side);
    // One below the other on the background, in the middle of the screen.
    void Arrange(float width, const std::vector<Row>& rows);

    // For a button: the callback runs, and the dialog closes. Only while it is fully open.
    Action ClosePopupWithCallback(Action callback);

private:
    static const ComponentClass<PopupOK> registered;
};
