/*
 * Runs the first scene as a chain of answers. Start registers with both services and shows the
 * page of other games; leaving that page leads to the check for expansion files, and its answer
 * starts the Loading routine, which ends by requesting kNextScene. If there is no such module, or
 * forceSkipExpansionFile is set, the chain moves on without that answer. Loading only sets where
 * the overlay's alpha starts and ends, while Update moves it there frame by frame.
 */
#include "Scripts/General/MoreGames.h"

#include "CoreFramework/PluginRegistry.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/Input.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/SceneManager.h"

const ComponentClass<MoreGames> MoreGames::registered = ComponentClass<MoreGames>("MoreGames")
    .Field("overlay", &MoreGames::mOverlay)
    .Field("logoKelzaro", &MoreGames::mLogoKelzaro)
    .Field("logoEngine", &MoreGames::mLogoEngine)
    .Field("forceSkipExpansionFile", &MoreGames::forceSkipExpansionFile);

static const char* const kNextScene = "LoadingScene";

void MoreGames::Created()
{
    kzutil::PluginRegistry::Startup();
    kzutil::PluginRegistry::DumpRegistry();
    kzutil::Framework::SetKeepScreenOn(true);
}

void MoreGames::Start()
{
    kzutil::MoreGamesManager* otherGames = kzutil::MoreGamesManager::Instance();
    otherGames->AddDelegate(this);
    otherGames->Init();
    kzutil::ExpansionFileManager* files = kzutil::ExpansionFileManager::Instance();
    files->AddDelegate(this);
    files->Init();
    if (otherGames->GetModule(Config::MORE_GAMES_MODULE_IDENTIFIER))
        otherGames->DisplayMoreGames(Config::MORE_GAMES_MODULE_IDENTIFIER);
    else
        OnPlayButtonClicked("");
}

void MoreGames::OnPlayButtonClicked(const std::string&)
{
    if (forceSkipExpansionFile)
        StartRoutine(Loading());
    else
        kzutil::ExpansionFileManager::Instance()->CheckForExpansionFiles();
}

// Loading sets mMoreGamesFinished, so an answer that comes after it has begun doesn't run the
// logos a second time.
void MoreGames::OnExpansionFileAvailable(const std::string&)
{
    if (!mMoreGamesFinished)
        StartRoutine(Loading());
}

void MoreGames::Update()
{
    // A tap also ends the wait for a service that doesn't answer: its page would lie above the game.
    if (Input::ButtonDown(0) || !Input::Touches().empty())
    {
        // Loading has to end here, or it could still reach its own LoadScene and request the same
        // scene again.
        StopAllRoutines();
        return SceneManager::LoadScene(kNextScene);
    }
    // Before the first fade the overlay stays as the scene has it.
    if (std::abs(mCurrentAlpha - mTargetAlpha) <= 0.005f)
        return;
    // The step is the frame's real seconds, so a full fade takes about one second. Of the 1.75
    // seconds that Loading waits after FadeOut, about 0.75 show the logo uncovered.
    mCurrentAlpha = MoveTowards(mCurrentAlpha, mTargetAlpha, RealTimesystem::RealDeltaTime());
    Material* material = mOverlay->material();
    material->setColor(material->color().WithAlpha(mCurrentAlpha));
}

Routine MoreGames::Loading()
{
    mMoreGamesFinished = true;
    co_await Helper::WaitForRealSeconds(0.5f);
    FadeOut();
    co_await Helper::WaitForRealSeconds(1.75f);
    FadeIn();
    co_await Helper::WaitForRealSeconds(1.5f);
    // The logos swap while the overlay hides them: the fade needs about one second and the wait
    // above is 1.5.
    Hide(mLogoKelzaro);
    Show(mLogoEngine);
    FadeOut();
    co_await Helper::WaitForRealSeconds(1.75f);
    FadeIn();
    co_await Helper::WaitForRealSeconds(1);
    SceneManager::LoadScene(kNextScene);
}

// Sets the start as well as the target, so a fade runs its full way even if the one before hadn't
// ended.
void MoreGames::FadeIn()
{
    mTargetAlpha = 1;
    mCurrentAlpha = 0;
}

void MoreGames::FadeOut()
{
    mTargetAlpha = 0;
    mCurrentAlpha = 1;
}

void MoreGames::Show(SpriteRenderer* target) { target->setColor(target->color().WithAlpha(1)); }
void MoreGames::Hide(SpriteRenderer* target) { target->setColor(target->color().WithAlpha(0)); }
