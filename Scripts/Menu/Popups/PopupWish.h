// PopupWish.h
// The base of the dialogs in which the player wishes for resources: how much of each friends are asked for.
#pragma once

#include "Scripts/Menu/Popups/PopupOK.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <map>

class SpriteRenderer;

class PopupWish : public PopupOK
{
public:
    void Send();                                        // to friends; not before something is chosen

protected:
    static std::map<Resource, int> AmountsOf(const PopupQueue::PopupSocialRequestParameters& parameters);
    static int MaximumOf(Resource resource);
    Row CreateButtons(float width);
    void SetWish(Resource resource, int amount);

    std::map<Resource, int> mAmounts;

private:
    bool IsEmpty() const;

    Ref<SpriteRenderer> mAcceptButton;                  // grey until something is chosen
};
