// ConfigData.h
// Timings and weights of videos and dialogs, refreshed from the configuration server. Times are in seconds.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct ConfigData
{
    int interstitialRequestInterval = 600;
    int interstitialWeightAdColony = 1;
    int interstitialWeightAdMob = 1;
    int interstitialWeightChartboost = 1;
    int rewardedInterstitialRequestInterval = 60;
    int facebookTimeout0 = 1800;
    int facebookTimeout1 = 86400;
    int facebookTimeout2 = 604800;
    int rateMeTimeout0 = 0;
    int rateMeTimeout1 = 1800;
    int rateMeTimeout2 = 86400;
    int rateMeTimeout3 = 259200;
    int offerWallWeightSponsorPay = 1;
    int offerWallWeightSuperSonic = 1;
    int interstitialRequestIntervalOnAppStart = 300;

    // The content of a "Config.xml". Throws when it isn't one; what it leaves out keeps its default.
    static ConfigData Parse(const std::vector<uint8_t>& xml);
    std::string ToString() const;               // a line for each value, for logs

    bool operator==(const ConfigData&) const = default;
};
