// NotificationController.h
// Reminds the player while the game is closed: of the daily reward, at the time of day when the player usually
// starts the game, and of whatever others want to tell.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Date.h"
#include "Scripts/General/INotificationProvider.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <array>

class NotificationController : public Behaviour, public ISavegameSerializeable, public INotificationProvider
{
public:
    using Notification = ::Notification;
    static constexpr int PRECISION_IN_MINUTES = 10;
    static constexpr int MINUTES_EARLIER = 30;
    static constexpr int MINIMUM_TIME_BETWEEN_NOTIFICATIONS = 43200;        // seconds
    static constexpr int NOTIFICATION_DAYS = 1;

    void RegisterNotificationProvider(INotificationProvider* provider);

    int CalculateBestTimeForNotification() const;           // seconds from now; at least half a day
    std::vector<Notification> CreateNotifications() override;

    Date GetLastGameEnd() const { return _lastGameEnd; }

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override;
    void AppPaused(bool paused) override;
    void AppQuits() override { AppPaused(true); }

private:
    friend class NotificationsTest;
    static const ComponentClass<NotificationController> registered;

    Routine LogStartingTime();
    std::string numberOfGameStarts() const;
    void setNumberOfGameStarts(const std::string& text);

    std::vector<INotificationProvider*> mNotificationProviders;
    std::array<int, 24 * 60 / PRECISION_IN_MINUTES> mNumberOfGameStarts = {};       // for each ten minutes of a day
    Date _lastGameEnd;                                      // before this start
};
