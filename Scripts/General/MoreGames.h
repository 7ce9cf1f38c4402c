// MoreGames.h
// The first scene: starts the services, shows the logos and goes on to the loading screen. A tap
// skips what is left of the logos.
#pragma once

#include "ExpansionFileManager/ExpansionFileManager.h"
#include "MoreGamesManager/MoreGamesManager.h"

class Renderer;
class SpriteRenderer;

class MoreGames : public Behaviour, public kzutil::MoreGamesManager::Delegate, public kzutil::ExpansionFileManager::Delegate
{
public:
    // Answers of the services: the player left the page with other games; the game's files are complete.
    void OnPlayButtonClicked(const std::string& moduleIdentifier) override;
    void OnExpansionFileAvailable(const std::string& moduleIdentifier) override;

protected:
    void Created() override;
    void Start() override;
    void Update() override;

private:
    Routine Loading();
    void FadeIn();                              // the overlay covers the logos
    void FadeOut();
    static void Show(SpriteRenderer* target);
    static void Hide(SpriteRenderer* target);
    static const ComponentClass<MoreGames> registered;

    float mTargetAlpha = 1;
    float mCurrentAlpha = 1;
    Ref<Renderer> mOverlay;
    Ref<SpriteRenderer> mLogoKelzaro;
    Ref<SpriteRenderer> mLogoEngine;
    bool forceSkipExpansionFile = false;
    bool mMoreGamesFinished = false;            // the services have answered
};
