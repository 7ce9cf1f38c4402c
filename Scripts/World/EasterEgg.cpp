/*
 * Looks after a painted egg from its activation to its breaking. OnCreated connects it to taps,
 * impacts, rolling and the thunder target; OnActivated mends it and paints it anew. Taps, landings
 * and thunder all lead to Crack, which raises the progress, shows the picture for it and calls
 * Break once the last stage is passed. Break scatters the shell, reports to the challenges, spawns
 * a pickup and gives the egg to the pool. In between, Hide and ComeOut take it out of play and
 * bring it back.
 */
#include "Scripts/World/EasterEgg.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/TossableItem.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Collectables/JumpOutOfEmitter.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/ColorZones/ColorizableParticleSystem.h"
#include "Scripts/World/PhysicObject.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "Scripts/World/ThunderTargets/EventDispatcherThunderTarget.h"

#include <algorithm>

// Only used as template arguments that say which challenge has progressed.
class ChallengeBreakEasterEggFall;
class ChallengeBreakEasterEggs;
class ChallengeRollEasterEgg;

static const RecordClass<EasterEgg::EggColor> record = RecordClass<EasterEgg::EggColor>("EasterEgg.EggColor")
    .Field("color", &EasterEgg::EggColor::color)
    .Field("cannotCombineWith", &EasterEgg::EggColor::cannotCombineWith);

// Saved values are loaded through the setters, so pictures and colours follow the numbers.
const ComponentClass<EasterEgg> EasterEgg::registered = ComponentClass<EasterEgg>("EasterEgg")
    .Interface<IPoolable>()
    .Interface<IActivatableOnTap>()
    .Interface<ISavegameSerializeable>()
    .Field("cracks", &EasterEgg::cracks)
    .Field("patterns", &EasterEgg::patterns)
    .Field("patternRenderer", &EasterEgg::patternRenderer)
    .Field("eggColors", &EasterEgg::eggColors)
    .Field("primaryColorRenderer", &EasterEgg::primaryColorRenderer)
    .Field("mainRotation", &EasterEgg::mainRotation)
    .Field("crackImpactVelocity", &EasterEgg::crackImpactVelocity)
    .Saved("crackProgress", &EasterEgg::crackProgress, &EasterEgg::setCrackProgress)
    .Saved("primaryColorIndex", &EasterEgg::mPrimaryColorIndex, &EasterEgg::SetPrimaryColorIndex)
    .Saved("patternColorIndex", &EasterEgg::mPatternColorIndex, &EasterEgg::SetPatternColorIndex)
    .Saved("patternIndex", &EasterEgg::mPatternIndex, &EasterEgg::SetPatternIndex);

// ---------------------------------------------------------------- Coming and going

void EasterEgg::OnCreated()
{
    // OnDeactivated undoes none of these connections, so they belong here and not in OnActivated,
    // which would add them again.
    Get<ActivateOnTap>()->RegisterActivatable(this);
    auto* physics = Get<PhysicObject>();
    physics->OnImpact.Add(this, &EasterEgg::OnImpact);
    physics->OnRoll.Add(this, &EasterEgg::OnRoll);
    Get<EventDispatcherThunderTarget>()->OnEvent.Add(this, &EasterEgg::Crush);
}

void EasterEgg::OnActivated()
{
    Get<TossableItem>()->AddToInputHandler();                   // it may have gone while it was hidden
    setCrackProgress(0);
    SetPrimaryColorIndex(Random::Int(0, static_cast<int>(eggColors.size())));
    // Must come after the primary colour, because the choice depends on mPrimaryColorIndex.
    SetPatternColorIndex(ChoosePatternColor());
    SetPatternIndex(Random::Int(0, static_cast<int>(patterns.size())));
    if (mainRotation)
        mainRotation->setLocalRotation(Quaternion::Euler(0, 0, Random::Float(0, 360)));
}

// The next one may be hidden in something again.
void EasterEgg::OnDeactivated() { Destroy(Get<JumpOutOfEmitter>()); }

void EasterEgg::Hide()
{
    auto* toss = Get<TossableItem>();
    // Taken out of the input handler as well as disabled; AllowCarrying reverses both.
    toss->RemoveFromInputHandler();
    toss->setEnabled(false);
    Get<PhysicObject>()->PerformUpdate(false);                  // it would climb out of whatever hides it
    Get<SaveGameObjectPool>()->save = false;
    Get<BounceOnTap>()->TriggerBounce(false);
    // Otherwise a thunder event could crush an egg that nobody has found yet.
    Get<EventDispatcherThunderTarget>()->setEnabled(false);
}

void EasterEgg::ComeOut()
{
    Get<EventDispatcherThunderTarget>()->setEnabled(true);
    auto* physics = Get<PhysicObject>();
    physics->PerformUpdate(true);
    physics->Sleep();
    // Carrying isn't allowed at once, since the press that found the egg may still be held.
    StartRoutine(AllowCarrying());
}

// An egg can be carried from the press after the one that found it.
Routine EasterEgg::AllowCarrying()
{
    // Checked once a frame; with no input going on, the wait is skipped.
    while (Get<ModularInputHandler>()->HasUserInput())
        co_await NextFrame();
    auto* toss = Get<TossableItem>();
    toss->setEnabled(true);
    toss->AddToInputHandler();
}

// ---------------------------------------------------------------- How it's painted

template <class List> static bool Has(const List& list, int index) { return index >= 0 && index < static_cast<int>(list.size()); }

void EasterEgg::SetPrimaryColorIndex(int index)
{
    if (!Has(eggColors, index))
        return;
    // Kept as well as painted, because ChoosePatternColor, ScatterShell and the savegame read the
    // index later.
    mPrimaryColorIndex = index;
    for (SpriteRenderer* renderer : primaryColorRenderer)
        Paint(renderer, index);
}

void EasterEgg::SetPatternColorIndex(int index)
{
    if (!Has(eggColors, index))
        return;
    mPatternColorIndex = index;
    Paint(patternRenderer, index);
}

void EasterEgg::SetPatternIndex(int index)
{
    if (!Has(patterns, index))
        return;
    mPatternIndex = index;
    patternRenderer->setSprite(patterns[static_cast<size_t>(index)]);
}

// The index isn't checked here; both callers do so first.
void EasterEgg::Paint(SpriteRenderer* renderer, int color) const
{
    const Color paint = eggColors[static_cast<size_t>(color)].color;
    renderer->setColor(paint);
    // The colorizable object keeps a default colour for each renderer, which has to match the new
    // paint.
    if (auto* light = InChildren<ColorizableObject>())
        light->UpdateDefaultColorForRenderer(renderer, paint);
}

int EasterEgg::ChoosePatternColor() const
{
    // Needs at least one colour in the list, as the primary index is used directly.
    const std::vector<int>& wrong = eggColors[static_cast<size_t>(mPrimaryColorIndex)].cannotCombineWith;
    std::vector<int> fitting;
    // Collects what the primary colour doesn't rule out: of five colours with 0 and 2 ruled out,
    // 1, 3 and 4 remain. The primary colour itself is left out only if its own list names it.
    for (int color = 0; color < static_cast<int>(eggColors.size()); ++color)
        if (std::ranges::find(wrong, color) == wrong.end())
            fitting.push_back(color);
    // If nothing fits, the present pattern colour stays.
    return fitting.empty() ? mPatternColorIndex : Random::Pick(fitting);
}

// ---------------------------------------------------------------- Cracks

bool EasterEgg::OnTapSuccess(Vector2, bool justCleanUp, ActivatedByInputMethod)
{
    // A tap that has just cleaned something up doesn't crack the egg, but it counts as handled all
    // the same.
    if (!justCleanUp)
        Crack(1);
    return true;
}

void EasterEgg::setCrackProgress(int progress)
{
    mCrackProgress = progress;
    // At most one picture is shown, as each stands for a whole stage. With three of them, progress
    // 0 shows none, 2 shows the second and 4, a broken egg, none again.
    for (size_t i = 0; i < cracks.size(); ++i)
        cracks[i]->setActive(static_cast<int>(i) + 1 == progress);
}

void EasterEgg::Crack(int steps)
{
    const int stages = static_cast<int>(cracks.size());
    // Landings without a crack arrive here with 0 steps. An egg past its last stage is already
    // broken and must not give a second pickup.
    if (steps <= 0 || mCrackProgress > stages)
        return;
    // Set before Break, so that the check above turns away any further crack while the egg is
    // breaking. With three stages, 2 steps from progress 2 give 4, which breaks it.
    setCrackProgress(mCrackProgress + steps);
    const bool breaks = mCrackProgress > stages;
    Sound::Play(breaks ? "EggCrush" : "EggCrack", { .position = transform()->position() });
    if (breaks)
        Break();
}

// One step more than there are stages, so it breaks even an egg without a crack.
void EasterEgg::Crush() { Crack(static_cast<int>(cracks.size()) + 1); }

void EasterEgg::OnImpact(Vector3 impactVelocity)
{
    const Vector3 place = transform()->position();              // a broken one is put away
    // Only the downward part counts; a hit from the side or from below cracks nothing.
    const auto isExceeded = [&](float velocity) { return impactVelocity.y < -velocity; };
    // With limits of 5, 8 and 12, a landing at -9 exceeds two of them and makes two cracks.
    Crack(static_cast<int>(std::ranges::count_if(crackImpactVelocity, isExceeded)));
    // The progress can still be read after Crack has put the egg away, because OnDeactivated
    // doesn't reset it.
    if (mCrackProgress > static_cast<int>(cracks.size()))
        ChallengeController::OnChallengeProgress<ChallengeBreakEasterEggFall>(place);
}

void EasterEgg::OnRoll()
{
    ChallengeController::OnChallengeProgress<ChallengeRollEasterEgg>(transform()->position());
}

void EasterEgg::Break()
{
    // Read first and used for everything that follows, so the pickup and the report share one
    // place.
    const Vector3 place = transform()->position();
    ScatterShell();
    ChallengeController::OnChallengeProgress<ChallengeBreakEasterEggs>(place);
    // One egg in twenty gives a gem, the others one of the four common things.
    const Resource reward = Random::Chance(0.05f) ? Resource::Gem
                                                  : Helper::Choose(Resource::HappyStars, Resource::Petal, Resource::Wood, Resource::Wool);
    ResourceManager::SpawnResources(reward, 1, place, 0.1f);
    // Has to be last: ScatterShell still needs the position and colours of this egg, which the
    // next activation changes.
    ObjectPool::GetInstance().TryToPoolObject(object(), true);
}

void EasterEgg::ScatterShell() const
{
    SceneObject* shell = ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kEggBreakParticle, 0, false, false,
        transform()->position() + Vector3(0, 0, -0.25f));
    // Without a particle object the egg breaks all the same, only without its shell.
    if (!shell)
        return;
    int color = mPrimaryColorIndex;
    int next = mPatternColorIndex;
    for (ColorizableParticleSystem* particles : shell->AllInChildren<ColorizableParticleSystem>())
    {
        particles->SetDefaultcolor(eggColors[static_cast<size_t>(color)].color);
        particles->UpdateColor(true);
        // Swapping makes the systems take turns: the first gets the primary colour, the second
        // that of the pattern, the third the primary one again.
        std::swap(color, next);
    }
}
