/*
 * Shows how far a tutorial step has got and replays its board animation on a tap. What the dialog
 * and the payment need is saved with the balloon; the progress isn't, so OnLoad finds the tutorial
 * by its class name and asks the TutorialSystem. Success pays experience only.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/TutorialBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"

#include <cmath>

// A loaded mXp is kept between 0 and 1000: 5000 becomes 1000, and a negative one becomes 0, which
// pays nothing.
const ComponentClass<TutorialBalloon> TutorialBalloon::registered = ComponentClass<TutorialBalloon>("TutorialBalloon")
    .Base<BalloonModule>()
    .Field("icon", &TutorialBalloon::icon)
    .SavedField("mDescription", &TutorialBalloon::mDescription)
    .SavedField("mAnimation", &TutorialBalloon::mAnimation)
    .Saved("mXp", [](const TutorialBalloon& balloon) { return balloon.mXp; }, [](TutorialBalloon& balloon, int xp) { balloon.mXp = Clamp(xp, 0, 1000); });

void TutorialBalloon::InitData(const std::string& identifier, const std::string& description, const std::string& animation, int xp)
{
    mIdentifier = identifier;
    mDescription = description;
    mAnimation = animation;
    mXp = xp;
    OnProgress(0);
}

void TutorialBalloon::OnLoad(const AttributeKinds& kinds)
{
    const ClassInfo tutorial = ClassInfo::Find<Tutorial>(mIdentifier);
    ChallengeController* balloons = GlobalGameObjects::ChallengeController();
    // The order matters: the tutorial must be found before it can be asked whether it's finished,
    // and the controller must exist before it's searched for another balloon of this name.
    if (!tutorial || TutorialSystem::IsTutorialFinished(tutorial) || !balloons || balloons->GetBalloonObject(mIdentifier))
        return BalloonModule::OnLoad(kinds);
    balloons->AddBalloon(mIdentifier, object());
    // Its place isn't saved, and the pool's is far away.
    transform()->setPosition({ Random::Float(-2, 2), 2, Random::Float(3, 6) });
    OnProgress(TutorialSystem::GetTutorialProgress(tutorial));
}

void TutorialBalloon::OnProgress(float absoluteProgress)
{
    const bool isDone = absoluteProgress >= 1;
    if (icon)
        icon->setActive(isDone);
    // Inactive objects are searched too, because the text is switched off at 1 and must still be
    // found when a new step starts again from 0.
    if (TextBox* text = InChildren<TextBox>(Inactive::Include))
    {
        text->object()->setActive(!isDone);
        text->setText(Format("{0} %", static_cast<int>(std::floor(absoluteProgress * 100 + 0.5f))));
    }
}

void TutorialBalloon::ShowPopup(Vector2)
{
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay())
        display->ShowBoardAnimation(mDescription, mAnimation, {});
}

void TutorialBalloon::DestroyBallon(bool success)
{
    // Settled before the base call, since IsPopping may answer differently after it.
    const bool pays = success && mXp > 0 && !IsPopping();
    BalloonModule::DestroyBallon(success);
    if (pays)
        ExpBubbles::Spawn(XpBoostManager::GetBoostedExperience(mXp), BodyPosition());
}
