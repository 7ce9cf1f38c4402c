/*
 * Runs the fire of a stove through a table of stages, each with its heat, light size, time and the
 * stage that follows. The routine Burn walks the table and counts the time down, while a second
 * routine fades the light. Activation, enabling and loading all meet in EnableStove, which picks
 * up at the stored stage. A tap on a cold stove leads through one or two popups to Rebuild, which
 * takes the price and calls Light to start Burn anew. Whoever starts one of the two routines has
 * to stop the running one first, as both write to shared state.
 */
#include "Scripts/Items/StoveDecayHandler.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/SphereCollider.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Items/FireController.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupMissingResources.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNoPrice.h"
#include "Scripts/World/ColorZones/LightZone.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/LightMeshGenerator.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

using Stage = StoveDecayHandler::Stage;
using StageParams = StoveDecayHandler::StageParams;

static const EnumNames<Stage> stages(StoveDecayHandler::StageMembers);

static const RecordClass<StageParams> record = RecordClass<StageParams>("StoveDecayHandler.StageParams")
    .Field("mStage", &StageParams::mStage)
    .Field("mIsTimed", &StageParams::mIsTimed)
    .Field("mStageMinTime", &StageParams::mStageMinTime)
    .Field("mStageMaxTime", &StageParams::mStageMaxTime)
    .Field("mStageExitTrigger", &StageParams::mStageExitTrigger)
    .Field("mExitStage", &StageParams::mExitStage)
    .Field("mLightMeshSize", &StageParams::mLightMeshSize);

// Stage and remaining time are saved, so a loaded stove goes on where it was; the rest is set in
// the template.
const ComponentClass<StoveDecayHandler> StoveDecayHandler::registered = ComponentClass<StoveDecayHandler>("StoveDecayHandler")
    .Base<DecayHandler>()
    .Field("mStages", &StoveDecayHandler::mStages)
    .Field("mLightMeshTransitionTime", &StoveDecayHandler::mLightMeshTransitionTime)
    .Field("mRebuildTimes", &StoveDecayHandler::mRebuildTimes)
    .SavedField("mCurrentStage", &StoveDecayHandler::mCurrentStage)
    .SavedField("mCurrentStageTimeLeft", &StoveDecayHandler::mCurrentStageTimeLeft);

// A remaining time or durability below this counts as used up, since repeated subtraction of
// floats needn't end at exactly 0.
static constexpr float kNothing = 0.001f;

// Embers count as cold, too: only BIG and SMALL give heat and the sound of burning.
static bool IsCold(Stage stage) { return stage != Stage::BIG && stage != Stage::SMALL; }

// The result is null for a stage without a row. Callers have to check for it and then leave the
// stove as it is.
const StageParams* StoveDecayHandler::Find(Stage stage) const
{
    const auto row = std::ranges::find(mStages, stage, &StageParams::mStage);
    return row == mStages.end() ? nullptr : &*row;
}

// ---------------------------------------------------------------- Coming and going

void StoveDecayHandler::Enabled() { EnableStove(); }
void StoveDecayHandler::Disabled() { DisableStove(); }

void StoveDecayHandler::EnableStove()
{
    // Inactive children are included, so the light is found even if it's switched off at this
    // moment.
    mLightZone = InChildren<LightZone>(Inactive::Include);
    mLightMeshGenerator = InChildren<LightMeshGenerator>(Inactive::Include);
    mCollider = mLightZone ? mLightZone->Get<SphereCollider>() : nullptr;
    // An intact stove takes taps, too.
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
    // This method can run several times in a row, for instance on activation and then on load. Two
    // running Burn routines would both count the same time down, and it would pass twice as fast.
    StopRoutine(mStageRoutine);
    StopRoutine(mLightRoutine);

    // NONE is a stove that has no stage yet; it starts with a big fire.
    const StageParams* row = Find(mCurrentStage == Stage::NONE ? Stage::BIG : mCurrentStage);
    if (!row)
        return;
    const bool isBroken = row->mStage == Stage::BROKEN;
    // A broken or loaded stove jumps straight to its look, without playing through the stages
    // before it.
    if (isBroken || mEnableAfterLoad)
        ForceStage(*row);
    // Nothing burns down in a broken stove, so no routine is started. OnBuildDone lights it again.
    if (isBroken)
        return;
    if (!mEnableAfterLoad)
        return Begin(*row);
    // Burn is told not to set the stage, so that a loaded cold stove doesn't sound as if it had
    // just gone out. The stage is therefore set here. ForceStage has already given the light its
    // size, so no fade is needed.
    mCurrentStage = row->mStage;
    mStageRoutine = StartRoutine(Burn(row, false));
}

void StoveDecayHandler::DisableStove()
{
    StopRoutine(mStageRoutine);
    StopRoutine(mLightRoutine);
    if (auto* taps = Get<ActivateOnTap>())
        taps->UnregisterActivatable(this);
    if (mLightZone)
        mLightZone->heat = 0;
    // Also clears the reminder to start the loop later, so a disabled stove stays silent when the
    // game state changes.
    ToggleFireSound(false);
}

void StoveDecayHandler::OnActivated()
{
    DecayHandler::OnActivated();
    if (!enabled())
        return;
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Add(this, &StoveDecayHandler::OnStateChanged);
    EnableStove();
}

void StoveDecayHandler::OnDeactivated()
{
    DecayHandler::OnDeactivated();
    DisableStove();
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Remove(this, &StoveDecayHandler::OnStateChanged);
    // The object may be used again from the pool. NONE makes the next start a big fire, and the
    // negative time makes Burn draw a new one.
    mCurrentStage = Stage::NONE;
    mCurrentStageTimeLeft = -1;
    mEnableAfterLoad = false;
}

// A stove comes from the pool with a big fire: it's set up once more as it was saved.
void StoveDecayHandler::OnLoad(const AttributeKinds& kinds)
{
    DecayHandler::OnLoad(kinds);
    mEnableAfterLoad = true;
    if (mCurrentStage == Stage::BROKEN && !isDecayed())         // it was just being rebuilt
        mCurrentStage = Stage::NONE;
    if (enabled())
        EnableStove();
}

// ---------------------------------------------------------------- The fire

void StoveDecayHandler::ForceStage(const StageParams& row)
{
    static const std::map<Stage, const char*> triggers = {
        { Stage::BIG, "Force_Big" }, { Stage::SMALL, "Force_Small" }, { Stage::EMBER, "Force_Ember" }, { Stage::OFF, "Force_Off" }, { Stage::BROKEN, "Force_Broken" },
    };
    const auto trigger = triggers.find(row.mStage);
    if (auto* body = InChildren<Animator>(); body && trigger != triggers.end())
        body->SetTrigger(trigger->second);
    // Heat and light size take effect at once here, while Begin lets the light fade.
    SetHeat(!IsCold(row.mStage));
    SetLightSize(Vector2(row.mLightMeshSize, row.mLightMeshSize));
}

void StoveDecayHandler::Begin(const StageParams& row)
{
    StopRoutine(mStageRoutine);
    // Burn fades the light only on its way to a following stage, so the first one needs its fade
    // here.
    FadeLight(row);
    mStageRoutine = StartRoutine(Burn(&row, true));
}

void StoveDecayHandler::FadeLight(const StageParams& row)
{
    // Two fades at once would fight over the size. The new one starts from whatever size the old
    // one had reached.
    StopRoutine(mLightRoutine);
    mLightRoutine = StartRoutine(ChangeLightMeshSize(row.mLightMeshSize));
}

// From that stage on through all that follow. The end of a small fire wears the stove out; what is left in a broken
// one goes out in silence.
Routine StoveDecayHandler::Burn(const StageParams* row, bool setCurrentStage)
{
    // The fade belongs to the step between two rounds: by then row already points to the next
    // stage.
    for (;; FadeLight(*row))
    {
        if (setCurrentStage)
            mCurrentStage = row->mStage;
        SetHeat(!IsCold(row->mStage));
        if (setCurrentStage && IsCold(row->mStage) && IsPlayed())
            PlaySound("sfx_fire_extinguish");
        // A stage without a time lasts until something else starts a new routine, such as Light.
        if (!row->mIsTimed)
            co_return;

        // A time left over from a save is kept; otherwise a new one is drawn. The negated
        // comparison also catches NaN, which would fail a plain "less than".
        if (!(mCurrentStageTimeLeft >= kNothing))
            mCurrentStageTimeLeft = Random::Float(row->mStageMinTime, row->mStageMaxTime);
        // A saved time may exceed the limit of the row: 90 seconds left with a maximum of 60
        // become 60.
        mCurrentStageTimeLeft = std::min(mCurrentStageTimeLeft, row->mStageMaxTime);
        // The loop ends at zero or just below, so the next timed stage draws a time of its own.
        for (; mCurrentStageTimeLeft > 0; co_await NextFrame())
            mCurrentStageTimeLeft -= Time::DeltaTime();

        // With mRebuildTimes at 3, each small fire costs 1/4, and four of them use up a durability
        // of 1. The added 1 also keeps the divisor above zero when no rebuilds are set.
        if (mCurrentStage == Stage::SMALL)
            ObjectLostDurability(1 / static_cast<float>(mRebuildTimes + 1));
        // Tested after the loss above, so the same fire that uses up the last durability also
        // breaks the stove.
        const bool breaks = mCurrentStage == Stage::SMALL && decayValue() < kNothing;
        if (breaks)
            mCurrentStage = Stage::BROKEN;
        if (auto* body = InChildren<Animator>())
            body->SetTrigger(breaks ? "Break" : row->mStageExitTrigger);
        setCurrentStage = !breaks;
        row = Find(row->mExitStage);
        if (!row)
            co_return;
    }
}

Routine StoveDecayHandler::ChangeLightMeshSize(float newSize)
{
    const Vector2 target(newSize, newSize);
    // Without a generator, start and target are equal, and the collider gets its new size at once.
    const Vector2 start = mLightMeshGenerator ? mLightMeshGenerator->shadowSize : target;
    // After 0.5 of 2 seconds the size is a quarter of the way. With a transition time of 0 the
    // loop is skipped, so nothing is divided by zero.
    for (float time = 0; time < mLightMeshTransitionTime; time += Time::DeltaTime())
    {
        SetLightSize(Lerp(start, target, time / mLightMeshTransitionTime));
        co_await NextFrame();
    }
    // The last step of the loop stops short of the full time, so the exact size is set here.
    SetLightSize(target);
}

void StoveDecayHandler::SetLightSize(Vector2 size) const
{
    if (mLightMeshGenerator)
    {
        mLightMeshGenerator->shadowSize = size;
        mLightMeshGenerator->SetDirty();
    }
    if (mCollider)
        mCollider->setRadius(std::min(size.x, size.y) / 2);
    if (mLightZone)
        mLightZone->SetEnabled(true);
}

void StoveDecayHandler::SetHeat(bool burns)
{
    if (mLightZone)
        mLightZone->heat = burns ? FireController::FIRE_HEAT : 0;
    ToggleFireSound(burns);
}

// ---------------------------------------------------------------- What is heard of it

void StoveDecayHandler::PlaySound(const std::string& variation) const
{
    Sound::Play("Fire", { .variation = variation, .at = object(), .follow = true });
}

void StoveDecayHandler::ToggleFireSound(bool enable)
{
    // Runs with each change of stage, so the old loop is stopped first. Otherwise a big fire
    // turning small would leave two loops playing.
    Sound::StopAt(object(), "Fire");
    // A fire that burns while the game isn't being played stays silent, and OnStateChanged starts
    // its loop later.
    mPlayFireLoopOnStateChange = enable && !IsPlayed();
    if (!enable || !IsPlayed())
        return;
    PlaySound("sfx_fire_ignite");
    PlaySound("sfx_fire_burning_loop");
}

void StoveDecayHandler::OnStateChanged(StateHandler::State previous, StateHandler::State current)
{
    // The reminder is used up only when the game state is entered, because the exchange isn't
    // reached otherwise. The loop comes back without the sound of lighting.
    if (current == StateHandler::State::Game && std::exchange(mPlayFireLoopOnStateChange, false))
        PlaySound("sfx_fire_burning_loop");
    else if (previous == StateHandler::State::Game && IsBurning())
    {
        // On leaving the game state the fire goes quiet but burns on; the flag brings its loop
        // back on return.
        Sound::StopAt(object(), "Fire");
        mPlayFireLoopOnStateChange = true;
    }
}

// ---------------------------------------------------------------- More wood

bool StoveDecayHandler::OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod)
{
    // A decayed stove leaves its taps to the base class. For the others, only embers or a cold
    // stove bring up the question, and a burning one ignores the tap.
    if (isDecayed())
        return DecayHandler::OnTapSuccess(screenPosition, justCleanUp, inputMethod);
    if (!justCleanUp && (mCurrentStage == Stage::EMBER || mCurrentStage == Stage::OFF))
        OfferWood();
    return false;
}

void StoveDecayHandler::OfferWood()
{
    auto question = std::make_shared<PopupQueue::PopupYesNoPriceParameters>();
    // Several quick taps would otherwise queue the same question more than once.
    if (PopupQueue::PopupAlreadyInQueue(*question))
        return;
    question->Title = kzutil::Language::Get("T_POPUP_PILE_UP_STOVE");
    question->Prices = { { Resource::Wood, WOOD_FOR_FIRE } };
    // The answer may come after the stove is gone, so the callback holds a Ref and checks it
    // instead of using a bare pointer.
    question->CallbackConfirm = [self = Ref<StoveDecayHandler>(this)] {
        if (self)
            self->Rebuild_Accept();
    };
    question->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    question->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupYesNoPrice>(question);
}

void StoveDecayHandler::Rebuild_Accept()
{
    // Each missing piece of wood is offered for one gem. If a fire costs 5 and 3 are in stock, 2
    // are missing, and Rebuild(2) takes 3 wood and 2 gems.
    const int missing = WOOD_FOR_FIRE - GlobalGameObjects::ResourceManager()->ResourceAmounts().at(Resource::Wood);
    if (missing <= 0)
        return Rebuild(0);
    auto offer = std::make_shared<PopupQueue::PopupMissingResourcesParameters>();
    offer->Title = kzutil::Language::Get("T_POPUP_REBUILD_STOVE");
    offer->Text = kzutil::Language::Get("T_POPUP_NOT_ENOUGH_RESOURCES_TEXT");
    offer->MissingResources = { { Resource::Wood, missing } };
    offer->Prices = { { Resource::Gem, missing } };
    offer->CallbackConfirm = [self = Ref<StoveDecayHandler>(this), missing] {
        if (self)
            self->Rebuild(missing);
    };
    offer->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
    offer->AddBackgroundPlane = true;
    PopupQueue::CreatePopup<PopupMissingResources>(offer);
}

// While the player was asked, the stove may have been lit or broken, and the purse emptied.
void StoveDecayHandler::Rebuild(int gems)
{
    ResourceManager* purse = GlobalGameObjects::ResourceManager();
    const int wood = WOOD_FOR_FIRE - gems;
    // Everything is checked again before anything is taken. If there is too little wood by now, or
    // the stove burns or is decayed, the answer has no effect.
    if (isDecayed() || IsBurning() || !purse->HasResource(Resource::Wood, wood))
        return;
    if (gems > 0 && !purse->HasResource(Resource::Gem, gems))
        return PopupGems::Offer();
    // One of the two amounts can be zero, when all is paid in wood or all in gems; that one is
    // skipped.
    for (const auto& [resource, amount] : { std::pair(Resource::Wood, wood), std::pair(Resource::Gem, gems) })
        if (amount > 0)
            purse->UseResource(resource, amount, true);
    ShowDecayBar(5.f);
    Light();
}

void StoveDecayHandler::Light()
{
    // Embers and a cold stove are lit the same way: both go to the stage that follows OFF in the
    // table, with the trigger of that row.
    const StageParams* out = Find(Stage::OFF);
    const StageParams* next = out ? Find(out->mExitStage) : nullptr;
    if (!next)
        return;
    if (auto* body = InChildren<Animator>())
        body->SetTrigger(out->mStageExitTrigger);
    // Drops the time that was left of the embers; otherwise the new fire would take it over
    // instead of drawing its own.
    mCurrentStageTimeLeft = -1;
    Begin(*next);
}

// The base has stopped listening to taps.
void StoveDecayHandler::OnBuildDone()
{
    DecayHandler::OnBuildDone();
    if (auto* taps = Get<ActivateOnTap>())
        taps->RegisterActivatable(this);
    // A rebuilt stove burns at once. It calls Light directly, so the wood that Rebuild takes isn't
    // asked for here.
    Light();
}
