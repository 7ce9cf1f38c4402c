// PopupAdventure.h
// The book of adventures. It grows out of its button and shows a page at a time: the pictures that the player has found,
// and last, while the story goes on, what it asks for at present. Arrows and the pad's shoulder buttons turn the pages;
// after the last comes the first.
//
// The dialog's pages hang on its body, whose origin is the lower left corner.
#pragma once

#include "Scripts/Menu/PopupGamepadModuleTriggerHandler.h"
#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupChallengeBase.h"

class SpriteRenderer;

class PopupAdventure : public PopupChallengeBase, public IGamepadTriggerHandler, public PopupHandleGamepadTriggerAttribute
{
public:
    using ShowType = AdventureShowType;

    static Popup* Create(const PopupQueue::PopupAdventureParameters& parameters);

    void ArrowLeft() { Turn(-1); }
    void ArrowRight() { Turn(1); }
    void OnLeftTriggerPressed() override { ArrowLeft(); }
    void OnRightTriggerPressed() override { ArrowRight(); }

protected:
    Vector3 GetPositionForRootObject() override;
    void OnFadeOutFinished() override { RemovePage(); }

private:
    // Only the picture of the page that is seen is in memory.
    struct Page
    {
        Ref<SceneObject> content;
        Ref<SpriteRenderer> spriteRenderer;                 // of pictures only
        std::string pictureName;
        std::string description;                            // a key

        void LoadSprite() const;
        void UnloadSprite() const;
    };
    static const ComponentClass<PopupAdventure> registered;

    bool HasArrows() const { return parameters.showType == ShowType::kShowAll && pageCount > 1; }
    void CreateBody();
    void CreateArrow(const char* name, float x, void (PopupAdventure::*turn)());
    void Turn(int direction);
    void UpdatePage();
    void RemovePage();
    Page CreateAdventurePage() const;
    Page CreateGalleryPage(int index) const;
    void CreateCaption(const Page& page) const;
    void CreateReward(SceneObject* page) const;

    PopupQueue::PopupAdventureParameters parameters;
    Page currentPage;
    int currentIndex = 0;
    int picturesFound = 0;
    int pageCount = 0;
    Ref<SceneObject> mBackground;
    Ref<SceneObject> mOkButton;
};
