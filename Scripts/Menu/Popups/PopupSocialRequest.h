// PopupSocialRequest.h
// The player wishes for resources: how much of each friends are asked for.
#pragma once

#include "Scripts/Menu/Popups/PopupWish.h"

class PopupSocialRequest : public PopupWish
{
public:
    static Popup* Create(const PopupQueue::PopupSocialRequestParameters& parameters);

private:
    static const ComponentClass<PopupSocialRequest> registered;

    // What one resource has in its row.
    struct Picker
    {
        Ref<SpriteRenderer> increase;
        Ref<SpriteRenderer> decrease;
        Ref<TextBox> text;
    };
    Row CreatePickers();
    void CreateResourcePicker(SceneObject& row, Resource resource, float x);
    void Change(Resource resource, int by);
    void UpdatePicker(Resource resource);

    std::map<Resource, Picker> mPickers;
};
