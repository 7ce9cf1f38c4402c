// LibraryDelegate.h
// Starts the services when the game starts, once for the whole run.
#pragma once

#include "Engine/Core/Behaviour.h"

struct ConfigData;

class LibraryDelegate : public Behaviour
{
protected:
    void Created() override;

private:
    void InitBackendPreLoad();                  // what needs nothing of the saved game
    void InitBackendPostLoad();                 // what answers to the game scene, or has settings there
    static void SetupAds();
    static void SetupSocialGaming();
    static void SetupDialogs(const ConfigData& data);
    static void SetupInterstitials(const ConfigData& data);
    static void SetupCloudStorage();
    static const ComponentClass<LibraryDelegate> registered;

    bool preLoadSocialGaming = true;            // players are signed in while the game loads; set in the scene
};
