// INotificationProvider.h
// Knows something that the player should be reminded of while the game is closed.
#pragma once

#include <string>
#include <vector>

struct Notification
{
    std::string title;                                      // these two are keys of texts, or texts
    std::string message;
    int time = 0;                                           // seconds from now
};

class INotificationProvider
{
public:
    virtual ~INotificationProvider() = default;
    virtual std::vector<Notification> CreateNotifications() = 0;            // asked whenever the player leaves
};
