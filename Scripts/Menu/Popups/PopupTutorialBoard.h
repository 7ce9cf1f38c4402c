// PopupTutorialBoard.h
// A small blackboard on which a moving picture shows what a tutorial wants, with a line above it that says so.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupTutorialBoard : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupTutorialBoardParameters& parameters);

    void ClosePopup() override;

protected:
    void AfterUpdate() override;
    void UpdateFadeIn(float percentage) override;
    void UpdateFadeOut(float percentage) override { UpdateFadeIn(1 - percentage); }

private:
    static const ComponentClass<PopupTutorialBoard> registered;

    void CreateDescription(const std::string& text);
    void CreateBoard(const std::string& animationName);
    void GetButtons(const Action& buttonCallback);

    Ref<SceneObject> mBoard;
    Ref<Material> mAnimationMaterial;
    Ref<Material> mTextMaterial;                        // of texts in the picture
};
