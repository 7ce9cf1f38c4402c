/*
 * Gives ridden props what they share: the search for a free one, the highlight, wear, and a tally
 * of how well each cycle was tapped. Within a cycle SetTapState merges the judged taps into one
 * state, CaptureAnalyticsState books it and opens the next cycle, and LogAnalyticsEvents turns the
 * tally into percentages and clears it. A ride's last cycle therefore has to be captured before
 * the ride is logged, or it's missing from the result.
 */
#include "Scripts/Items/Toys/Toy.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Particles/ParticleSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/HighlightProperties.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Items/DecayHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/World/WorldGenerator.h"

#include <cmath>

const ComponentClass<Toy> Toy::registered = ComponentClass<Toy>("Toy").Base<SheepTargetProp>().Interface<Highlightable>();

// ---------------------------------------------------------------- Who may ride

std::optional<TargetedItem<Toy>> Toy::FindClosestToy(float radius, Vector3 position, const IItemUser* itemUser)
{
    std::optional<TargetedItem<Toy>> closest;
    float closestDistance = 0;
    for (const TargetedItem<Toy>& toy : Find<Toy>(radius, position, itemUser))
    {
        // Squared distances are enough to compare. CanBeUsed is asked only of toys nearer than the
        // best so far, and of two equally near the first found stays.
        const float distance = (toy.targetObject->transform()->position() - position).sqrMagnitude();
        if ((closest && distance >= closestDistance) || !toy.targetObject->CanBeUsed(position))
            continue;
        closest = toy;
        closestDistance = distance;
    }
    return closest;
}

bool Toy::CanBeUsed(Vector3 position) const { return SheepTargetProp::CanBeUsed(position) && HasFreeSeat(); }
Vector3 Toy::GetPositionToPlay(Vector3) const { return transform()->position(); }

int Toy::GetHighlightMask() const { return CanBeUsed(transform()->position()) ? HighlightProperties::HIGHLIGHT_TOYS : 0; }

Vector3 Toy::OnGround(float x, float z) const
{
    WorldGenerator* world = GlobalGameObjects::WorldGenerator();
    return { x, world ? world->GetGroundHeight(x, z) : transform()->position().y, z };
}

void Toy::AllowLongPress(bool allow) const
{
    if (auto* longPress = Get<LongPressable>())
        longPress->EnableLongpress(allow);
}

void Toy::WearOut(float fractionOfUse) const
{
    if (mDecayHandler)
        mDecayHandler->OnObjectUse(fractionOfUse);
}

// ---------------------------------------------------------------- How well it was tapped

void Toy::SetTapState(TapState tapState)
{
    // A success and a fail in one cycle become kSuccessAndFail, in either order, and further taps
    // leave it so. The two other states overwrite whatever was there.
    const bool isSingle = tapState == TapState::kSuccess || tapState == TapState::kFail;
    if (!isSingle || mTapState == TapState::kNoInput)
        mTapState = tapState;
    else if (mTapState != tapState)
        mTapState = TapState::kSuccessAndFail;
}

void Toy::CaptureAnalyticsState()
{
    // The state's number is the index, so a new TapState needs a larger array; at() throws
    // otherwise.
    ++mAnalyticsTracking.mAmountsPerState.at(static_cast<size_t>(mTapState));
    ++mAnalyticsTracking.mCount;
    mTapState = TapState::kNoInput;
}

// Halves go to the even neighbour.
int Toy::Percentage(TapState tapState) const
{
    const auto count = static_cast<float>(mAnalyticsTracking.mAmountsPerState.at(static_cast<size_t>(tapState)));
    // 1 of 8 cycles is 12.5 and gives 12, 3 of 8 is 37.5 and gives 38. The four needn't add up to
    // 100. The caller makes sure that mCount isn't 0.
    return static_cast<int>(std::nearbyint(count / static_cast<float>(mAnalyticsTracking.mCount) * 100));
}

void Toy::LogAnalyticsEvents(const std::string& eventIdentifier, bool aborted)
{
    static constexpr struct
    {
        TapState state;
        const char* label;
    } results[] = { { TapState::kSuccess, "SUCCESS" }, { TapState::kFail, "FAIL" }, { TapState::kSuccessAndFail, "SUCCESS_AND_FAIL" },
        { TapState::kNoInput, "NO_INPUT" } };
    if (aborted)
        GoogleAnalyticsHandler::LogEvent(eventIdentifier, "CANCEL", 0);
    else if (mAnalyticsTracking.mCount > 0)
        for (const auto& result : results)
            GoogleAnalyticsHandler::LogEvent(eventIdentifier, result.label, Percentage(result.state));
    // An aborted ride is cleared too, so that its cycles don't count in the next one.
    mAnalyticsTracking = {};
    mTapState = TapState::kNoInput;
}

void Toy::ShowHit(bool isGood, Vector3 place, int particles)
{
    using enum ObjectPool::ObjectType;
    SceneObject* effect = ObjectPool::Spawn(isGood ? kParticleHitFeedback : kParticleHitFeedbackNegative, place);
    if (auto* system = effect ? effect->InChildren<ParticleSystem>() : nullptr)
        system->Emit(particles);
}
