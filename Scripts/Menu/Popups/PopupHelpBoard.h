// PopupHelpBoard.h
// A blackboard that shows how to play, one thing on each page: a moving picture, a line that explains it, and which
// page of how many it is. Arrows, swipes and the pad's shoulder buttons turn the pages; after the last comes the first.
//
// There are only three slides. Whichever comes into the middle gets the page's picture and texts.
#pragma once

#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupBlackboard.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/PopupGamepadModuleTriggerHandler.h"

#include <array>

class TweenComponent;

class PopupHelpBoard : public PopupBlackboard, public IGamepadTriggerHandler, public PopupHandleGamepadTriggerAttribute
{
public:
    static Popup* Create(const PopupQueue::PopupHelpBoardParameters& parameters);

    void ArrowLeft() { Turn(-1); }                      // to the page before
    void ArrowRight() { Turn(1); }
    void UpdatePosition(Vector3 movement);              // the page follows the finger sideways
    void ResetPosition();                               // and slides back

    void ClosePopup() override;
    void OnLeftTriggerPressed() override { ArrowLeft(); }
    void OnRightTriggerPressed() override { ArrowRight(); }

protected:
    void AfterUpdate() override;

private:
    struct Topic
    {
        std::string animation;
        std::string text;                               // key of the line that explains it
        bool showsPad = false;                          // its buttons: nothing moves then
    };
    struct SlideObject
    {
        Ref<SceneObject> gameobject;
        Ref<TextBox> text;
        Ref<StretchBox> background;                     // of the text
        Ref<Animator> animator;
        Ref<TextBox> page;
        Ref<TweenComponent> tween;
        Ref<SceneObject> padButtons;
    };
    static const ComponentClass<PopupHelpBoard> registered;
    static std::vector<Topic> Topics();

    void CreateSlides();
    SlideObject CreateSlide(int index, SceneObject* parent);
    void CreateButtons(const Action& confirm);
    void CreateArrow(const char* name, Sprite* icon, float x, void (PopupHelpBoard::*turn)());
    void PlaceOnScreen();

    SlideObject& Slide(int fromMiddle) { return mSlides[(mMiddle + mSlides.size() + static_cast<size_t>(fromMiddle)) % mSlides.size()]; }
    void EnableSliders(bool enable);                    // the two beside the middle one
    bool IsSliding() const;
    static void Move(const SlideObject& slide, float from, float to, float seconds);
    void Turn(int direction);
    void ShowTopic();
    void ShowPadButtons(SlideObject& slide, bool show) const;       // PopupHelpBoardPad.cpp

    std::vector<Topic> mTopics;
    std::array<SlideObject, 3> mSlides;
    size_t mMiddle = 1;
    int current = 0;                                    // the topic in the middle
    Ref<StretchBox> mPageBackground;
    Ref<Material> mPageNumberMaterial;
    bool isMainMenu = false;
};
