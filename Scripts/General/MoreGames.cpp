#include "Scripts/General/MoreGames.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Platform/Input.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/SceneManager.h"

const ComponentClass<MoreGames> MoreGames::registered = ComponentClass<MoreGames>("MoreGames")
    .Field("overlay", &MoreGames::mOverlay)
    .Field("logoKelzaro", &MoreGames::mLogoKelzaro)
    .Field("logoEngine", &MoreGames::mLogoEngine)
    .Field("forceSkipExpansionFile", &MoreGames::forceSkipExpansionFile);

static const char* const kNextScene = "LoadingScene";

void MoreGames::Start() { OnPlayButtonClicked(""); }
void MoreGames::OnPlayButtonClicked(const std::string&) { OnExpansionFileAvailable(""); }
void MoreGames::OnExpansionFileAvailable(const std::string&) { StartRoutine(Loading()); }

void MoreGames::Update()
{
    if (mMoreGamesFinished && (Input::ButtonDown(0) || !Input::Touches().empty()))
    {
        StopAllRoutines();
        return SceneManager::LoadScene(kNextScene);
    }
    // Before the first fade the overlay stays as the scene has it.
    if (std::abs(mCurrentAlpha - mTargetAlpha) <= 0.005f)
        return;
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
    Hide(mLogoKelzaro);
    Show(mLogoEngine);
    FadeOut();
    co_await Helper::WaitForRealSeconds(1.75f);
    FadeIn();
    co_await Helper::WaitForRealSeconds(1);
    SceneManager::LoadScene(kNextScene);
}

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
