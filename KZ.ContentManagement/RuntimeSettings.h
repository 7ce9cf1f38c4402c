// RuntimeSettings.h
// What the newer framework knows of the project, and of the platform that it runs on.
#pragma once

#include "KZ.CoreFramework/AsyncOp.h"

#include <map>
#include <string>

namespace KZ
{
class InterstitialManager;
struct AchievementConfiguration;
}

namespace KZ::ContentManagement::Runtime
{
using BackendData = std::map<std::string, std::string>;
using Achievements = std::map<std::string, AchievementConfiguration>;           // by the game's own names

class IPlatform
{
public:
    virtual ~IPlatform() = default;
    virtual std::string ID() const = 0;
    virtual std::string Name() const = 0;
    virtual std::string RuntimeTypeNamespaceID() const { return ID(); }

    // What the platform has to say to the services before they start.
    virtual void SetStoreManagerBackendData(BackendData&) const {}
    virtual void SetUserManagerBackendData(BackendData&) const {}
    virtual void InitInterstitialManager(InterstitialManager&) const {}

    // Whether it could be started.
    std::shared_ptr<AssetBundles::AsyncOp<bool>> InitStoreManager() const;
    std::shared_ptr<AssetBundles::AsyncOp<bool>> InitUserManager(const Achievements& achievementConfiguration, const BackendData& customData = {}) const;
};

class IRuntimeSettings
{
public:
    virtual ~IRuntimeSettings() = default;
    virtual std::string ShortProjectName() const = 0;
    virtual const IPlatform& Platform() = 0;
};

class RuntimeSettings
{
public:
    static IRuntimeSettings& settings();
    static std::string ShortProjectName() { return settings().ShortProjectName(); }
    static const IPlatform& Platform() { return settings().Platform(); }
};
}
