// PopupDailyReward.h
// The gems of the day, and how many days in a row the player has been here. Closing it pays them.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class VideoOffer;

class PopupDailyReward : public Popup
{
public:
    static Popup* Create(const PopupQueue::PopupDailyRewardParameters& parameters);
    void ClosePopup() override;
    void ClosePopupWithoutReward();                     // it stays on offer
    void OfferFilmAgain();                              // the player has left it

protected:
    void Start() override;
    void Update() override;

private:
    static const ComponentClass<PopupDailyReward> registered;

    SceneObject* GetGemDisplay(int gems, Vector2 size);
    static SceneObject* GetCounterObject(int maxAmount, int currentAmount, Vector2 size);
    SceneObject* GetButton(float height);
    void SendGems();
    void OfferFilm(float height);                       // that doubles them

    int mReward = 0;
    Ref<VideoOffer> mOffer;
    std::vector<Ref<SceneObject>> mGems;
    std::vector<Ref<SceneObject>> mGlows;               // behind them; they turn
    float mTurn = 0;                                    // degrees
};
