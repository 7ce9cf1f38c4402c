// RequestPanel.h
// The player wishes for resources with four sliders. It belongs to the ReceivedRequestPanel; elsewhere PopupSocialRequest
// does the same.
#pragma once

#include "Scripts/Menu/Popups/PopupWish.h"

class Slider;

class RequestPanel : public PopupWish
{
public:
    static Popup* Create(const PopupQueue::PopupSocialRequestParameters& parameters);

    void SetAmount(Resource resource, int amount);
    void AmountChanged(Resource resource);              // by its slider

private:
    static const ComponentClass<RequestPanel> registered;

    struct Wish
    {
        Ref<Slider> slider;
        Ref<TextBox> text;
    };
    Row CreateSlider(Resource resource);

    std::map<Resource, Wish> mWishes;
};
