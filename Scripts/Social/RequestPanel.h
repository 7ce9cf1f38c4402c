// RequestPanel.h
// The player wishes for resources with four sliders. It belongs to the ReceivedRequestPanel; elsewhere PopupSocialRequest
// does the same.
#pragma once

#include "Scripts/Menu/Popups/PopupOK.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <map>

class Slider;

class RequestPanel : public PopupOK
{
public:
    static Popup* Create(const PopupQueue::PopupSocialRequestParameters& parameters);

    void SetAmount(Resource resource, int amount);
    void AmountChanged(Resource resource);              // by its slider
    void Send();                                        // to friends; not before something is chosen

private:
    static const ComponentClass<RequestPanel> registered;

    struct Wish
    {
        int amount = 0;
        Ref<Slider> slider;
        Ref<TextBox> text;
    };
    Row CreateSlider(Resource resource);
    Row CreateButtons();
    static int MaximumOf(Resource resource);

    std::map<Resource, Wish> mWishes;
};
