/*
 * Offers a reward for watching a film. InitData takes the amount, the resource and the callback
 * and brings the balloon in; ShowPopup passes the callback to the dialog as its confirmation;
 * DestroyBallon pays on success. Until the balloon has been seen, Update watches for its body and
 * then plays a sound once.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/RewardedVideoBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupVideoBalloon.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"

#include <utility>

const ComponentClass<RewardedVideoBalloon> RewardedVideoBalloon::registered = ComponentClass<RewardedVideoBalloon>("RewardedVideoBalloon")
    .Base<BalloonModule>()
    .Field("gemSprite", &RewardedVideoBalloon::gemSprite)
    .Field("spinner", &RewardedVideoBalloon::mSpinner)
    .Field("icon", &RewardedVideoBalloon::mIcon);

void RewardedVideoBalloon::InitData(int amount, Resource resourceType, std::function<void()> callback)
{
    mAmount = amount;
    mResourceType = resourceType;
    mCallbackConfirm = std::move(callback);
    if (mIcon)
        mIcon->setEnabled(true);
    NeedsNoTutorial();
    // A callback can't be written to a savegame, and without it a loaded balloon would have no
    // film to start.
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
    ShowRewards(gemSprite, amount, 0.675f);
    SetMovementCountdownValues({ 5, 10 }, true);
    // Set again for each offer, so a balloon that is used a second time is heard again.
    firstEntry = true;
}

void RewardedVideoBalloon::Update()
{
    BalloonModule::Update();
    // Once the sound has played, body stays null and the search by name is no longer made on each
    // update.
    const SceneObject* body = firstEntry ? object()->FindNamed("BalloonSprite") : nullptr;
    if (!body || !body->Get<SpriteRenderer>()->visible())
        return;
    Sound::Play("BalloonSpawn", { .position = transform()->position() });
    firstEntry = false;
}

void RewardedVideoBalloon::ShowPopup(Vector2)
{
    using kzutil::Language;
    auto offer = std::make_shared<PopupQueue::PopupVideoBalloonParameters>();
    offer->Title = Language::Get(mAmount == 1 ? "T_REWARDED_VIDEO_TITLE_GEM" : "T_REWARDED_VIDEO_TITLE_GEMS");
    offer->Text = mAmount == 1 ? Language::Get("T_REWARDED_VIDEO_TEXT_GEM")
                               : Language::GetStringWithParams("T_REWARDED_VIDEO_TEXT_GEMS", { { "number", std::to_string(mAmount) } });
    offer->ShopVisibility = PopupQueue::Visibility::kHide;
    offer->ResourceDisplayVisibility = PopupQueue::Visibility::kHide;
    offer->AddBackgroundPlane = true;
    offer->Spinner = mSpinner ? mSpinner->sprite() : nullptr;
    offer->CallbackConfirm = mCallbackConfirm;
    // The lambda captures nothing and looks the manager up when the dialog is cancelled, so it
    // doesn't depend on the balloon still being there.
    offer->CallbackCancel = [] {
        if (InterstitialManagerPM2* films = GlobalGameObjects::InterstitialManager())
            films->AbortRewardedInterstitial();
    };
    PopupQueue::CreatePopup<PopupVideoBalloon>(offer);
}

void RewardedVideoBalloon::DestroyBallon(bool success)
{
    // IsPopping keeps a repeated call from paying again, so it's asked before the base class takes
    // over.
    if (success && !IsPopping())
        PayResource(mResourceType, mAmount, RewardPoint());
    HideRewards();
    BalloonModule::DestroyBallon(success);
}
