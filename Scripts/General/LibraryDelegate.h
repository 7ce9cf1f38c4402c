// LibraryDelegate.h
// Starts the services when the game starts, once for the whole run.
#pragma once

#include "Engine/Core/Behaviour.h"

class LibraryDelegate : public Behaviour
{
protected:
    void Created() override;

private:
    static void InitBackendPreLoad();           // what needs nothing of the saved game
    static void InitBackendPostLoad();          // what answers to the game scene
    static void SetupSocialGaming();
    static void SetupCloudStorage();
    static const ComponentClass<LibraryDelegate> registered;
};
