// RewardedVideoBalloon.h
// Carries gems for who watches a film.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/Balloons/BalloonModule.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <functional>

class SpriteRenderer;

class RewardedVideoBalloon : public BalloonModule
{
public:
    // The callback starts the film.
    void InitData(int amount, Resource resourceType, std::function<void()> callback);
    void DestroyBallon(bool success) override;

protected:
    void Update() override;
    void ShowPopup(Vector2 screenPosition) override;

private:
    static const ComponentClass<RewardedVideoBalloon> registered;

    Ref<Sprite> gemSprite;                              // set in the template, like the next two
    Ref<SpriteRenderer> mSpinner;                       // what turns on the dialog's button while the film loads
    Ref<SpriteRenderer> mIcon;
    int mAmount = 0;
    Resource mResourceType = Resource::Gem;
    std::function<void()> mCallbackConfirm;
    bool firstEntry = true;                             // it hasn't been seen yet
};
