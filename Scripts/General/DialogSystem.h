// DialogSystem.h
// Asks the player for something now and then: to like the maker's page, for a few gems. It does so when the daily reward
// is over, and leaves the player alone for a while afterwards.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <vector>

class DialogSystem : public Behaviour, public ISavegameSerializeable
{
public:
    static constexpr double MIN_DELAY_BETWEEN_POPUPS = 900;     // seconds
    static constexpr int GEMS_FOR_FACEBOOK_LIKE = 5;
    static constexpr int GEMS_FOR_XPERIA_USERS = 10;
    NAMED_ENUM(XperiaRewardState,
        start = 0,
        popup = 1,                                      // offered
        done = 2,
    );

    Event<> onDailyRewardEnded;                         // taken, or there was none: now the player may be asked something
    void OnFindNextPopup();
    void UpdatePopupTime();                             // the player was asked something
    void AddFacebookReward() { pendingFacebookReward += GEMS_FOR_FACEBOOK_LIKE; }       // paid when the player comes back
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Created() override;
    void Start() override;
    void AppFocus(bool hasFocus) override;

private:
    static const ComponentClass<DialogSystem> registered;

    void Init();
    void OnMainMenuStateChanged(bool isNowInMainMenu);

    // ---- the maker's page
    bool IsTimeForFacebook() const;
    void AskForLike();
    void OnFacebookPopupAccepted();
    static void OnFacebookPopupRejected();
    void GrantFacebookReward();

    // ---- a present for the players of one make of phones, once
    bool CheckXPeriaReward();
    void OnXperiaPopupAccepted();

    static void GiveGems(int amount, const char* textKey, const char* analyticsEvent);

    std::vector<int> mFacebookTimeOuts;                 // seconds before the first question, the second, all others
    Date lastFacebookTime;
    int facebookTimeOutIndex = 0;
    int pendingFacebookReward = 0;
    Date lastPopupTime;
    XperiaRewardState xperiaRewardState = XperiaRewardState::start;
};
