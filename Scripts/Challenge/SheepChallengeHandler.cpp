/*
 * Puts a mark over a sheep's head and turns a tap into a challenge offer. The mark's object,
 * mCarrier, is also the state: while it is set the sheep has a challenge, and saving, the tutorial
 * and the tap go by it. Enabling signs the sheep in with the ChallengeController; disabling signs
 * it out and takes the mark down. The mark and the sheep's own tap module both report to
 * OnTapSuccess, which starts a short routine that makes the offer and then removes the mark.
 */
#include "Scripts/Challenge/SheepChallengeHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Die.h"
#include "Scripts/Items/Grow.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepParts/SheepPartHead.h"

// Loading goes through the setter, so a saved true builds the whole mark again.
const ComponentClass<SheepChallengeHandler> SheepChallengeHandler::registered = ComponentClass<SheepChallengeHandler>("SheepChallengeHandler")
    .Saved("hasExclamationMark", &SheepChallengeHandler::hasExclamationMark, &SheepChallengeHandler::setHasExclamationMark);

// Takes the press, or a thing beside the mark would: a tree full of wood, say, that stands nearer to the player.
class TappedMark : public ActivateOnTap
{
public:
    bool WantsToClaim() override { return true; }
    float GetInputValue(Vector2) override { return 1; }

private:
    static const ComponentClass<TappedMark> registered;
};
const ComponentClass<TappedMark> TappedMark::registered = ComponentClass<TappedMark>("TappedMark").Base<ActivateOnTap>();

static bool IsInState(StateHandler::State state)
{
    // Without a StateHandler the answer is false for every state: no sound is played, and a mark
    // is removed by way of Die.
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states && states->GetState() == state;
}

void SheepChallengeHandler::Enabled()
{
    if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
        challenges->AddSheepChallengeHandler(*this);
}

void SheepChallengeHandler::Disabled()
{
    if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
        challenges->RemoveSheepChallengeHandler(*this);
    RemoveExclamationMark();
}

// ---------------------------------------------------------------- The mark

bool SheepChallengeHandler::AddExclamationMark()
{
    const ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    // False tells the caller that no new mark was made, so setHasExclamationMark doesn't report
    // the same one twice.
    if (mCarrier || !challenges)
        return false;
    Sprite* picture = challenges->GetExclamationMark();
    mCarrier = SceneObject::Create("exclamationMark");
    mCarrier->setLayer(LayerID::RaycastOnly);
    mCarrier->transform()->setRotation(Quaternion::Euler({ 12, 0, 0 }));
    mCarrier->transform()->setLocalScale(Vector3::one() * 2.2f);
    SceneObject* sprite = SceneObject::Create("Sprite", mCarrier);
    sprite->setLayer(LayerID::ExcludeFromScreenshot);
    sprite->Add<SpriteRenderer>()->setSprite(picture);
    auto* collider = mCarrier->Add<BoxCollider>();
    // Fits the area that can be tapped to the picture; without a picture the collider keeps the
    // size it was created with.
    if (picture)
    {
        collider->setSize(picture->bounds().size());
        collider->setCenter(picture->bounds().center);
    }
    mCarrier->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_INGAME_UI);
    mCarrier->Add<TappedMark>()->RegisterActivatable(this);
    mCarrier->Add<Grow>();
    // Puts the mark in place now; otherwise it would sit where it was created until the next
    // update.
    AfterUpdate();

    // The sheep itself takes the tap too. RemoveExclamationMark has to undo this, or the sheep
    // would go on reporting taps without a mark.
    if (auto* sheep = Get<ActivateOnTap>())
        sheep->RegisterActivatable(this);
    if (IsInState(StateHandler::State::Game))
        Sound::Play("ArrowAppear", { .position = transform()->position() });
    return true;
}

void SheepChallengeHandler::RemoveExclamationMark()
{
    if (!mCarrier)
        return;
    if (IsInState(StateHandler::State::CloudSaveReload))
        Destroy(mCarrier);
    else
        mCarrier->Add<Die>();
    // Cleared at once, even if Die still has the object: from here on the sheep counts as having
    // no challenge, and a new mark can be added.
    mCarrier = nullptr;
    if (auto* sheep = Get<ActivateOnTap>())
        sheep->UnregisterActivatable(this);
}

void SheepChallengeHandler::setHasExclamationMark(bool shown)
{
    ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    // The order matters: the controller hears only of a mark that was really made. A false does
    // nothing here.
    if (shown && AddExclamationMark() && challenges)
        challenges->OnSheepLoadedWithExclamationMark(*this);
}

void SheepChallengeHandler::setHasTutorial(bool hasTutorial)
{
    if (hasTutorial && mCarrier)
    {
        if (ChallengeController* challenges = GlobalGameObjects::ChallengeController())
            challenges->RemoveExclamationMarkFromSheep(*this);
        RemoveExclamationMark();
    }
    _hasTutorial = hasTutorial;
}

bool SheepChallengeHandler::IsThinking() const
{
    const auto* sheep = Get<FlockSheep>();
    return sheep && sheep->thought();
}

// What the sheep thinks of would hide the mark: it makes room.
void SheepChallengeHandler::AfterUpdate()
{
    if (!mCarrier)
        return;
    if (!displayTarget)
        displayTarget = object()->Only<SheepPartHead>();
    if (!displayTarget)
        return;
    constexpr float kFarthest = 0.8f;
    constexpr float kSpeed = 4;
    // Moves at 4 units a second, so making room takes 0.8 / 4 = 0.2 seconds, and so does coming
    // back.
    mAside = MoveTowards(mAside, IsThinking() ? kFarthest : 0, kSpeed * Time::DeltaTime());
    // A sheep facing the other way is mirrored by a negative x scale, so the shift changes its
    // sign with it.
    const float back = transform()->localScale().x >= 0 ? mAside : -mAside;
    mCarrier->transform()->setPosition(displayTarget->transform()->position() + offset + Vector3(back, 0, 0));
}

// ---------------------------------------------------------------- The tap

bool SheepChallengeHandler::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    if (!justCleanUp)
        ActivateChallenge();
    return !justCleanUp;
}

void SheepChallengeHandler::ActivateChallenge()
{
    // A second tap during the wait starts it anew, so several quick taps lead to one offer.
    StopRoutine("Activate");
    StartRoutine("Activate", Activate());
}

Routine SheepChallengeHandler::Activate()
{
    co_await Seconds(0.3f);
    ChallengeController* challenges = GlobalGameObjects::ChallengeController();
    // Asked only after the wait: within those 0.3 seconds a tutorial or the sheep being disabled
    // may have taken the mark away.
    if (!mCarrier || !challenges)
        co_return;
    challenges->ActivateChallengeForSheep(object());
    RemoveExclamationMark();
}
