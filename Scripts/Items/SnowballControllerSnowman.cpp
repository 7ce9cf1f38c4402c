// How two snowballs become a snowman, and how it falls apart.
#include "Scripts/Items/SnowballController.h"

#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/Config.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/ColorZones/ColorizableObject.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/PhysicObject.h"

#include <algorithm>

// Counts by index into snowmanVariations. SetChild adds one for each snowman and the UnStack of
// the bottom ball takes it off again.
std::vector<int> SnowballController::mUsedVariations;

static constexpr float kBounceDuration = 0.25f;
static constexpr float kBounceScale = 1.1f;

// Mostly one that is rare on the pasture.
int SnowballController::ChooseVariation() const
{
    // With no counters there is nothing to choose from. SetSnowmanParts takes -1 as a snowman
    // without parts, and neither SetChild nor UnStack counts it.
    if (mUsedVariations.empty())
        return -1;
    // About one time in twenty the counts are ignored and any variation may come up.
    if (Random::Value() > 0.95f)
        return Random::Int(0, static_cast<int>(mUsedVariations.size()));
    // With counts of 2, 0, 1, 0 the least is 0, so the pick is between indices 1 and 3.
    const int least = *std::ranges::min_element(mUsedVariations);
    std::vector<int> rare;
    for (size_t i = 0; i < mUsedVariations.size(); ++i)
        if (mUsedVariations[i] == least)
            rare.push_back(static_cast<int>(i));
    return Random::Pick(rare);
}

// This ball becomes the bottom and the other one its head. Without an anchor the head would have
// no place, so nothing is changed then.
void SnowballController::SetChild(SnowballController* other)
{
    if (!other || other == this || !stackAnchor)
        return;
    const int variation = ChooseVariation();
    // Counted here, once for the pair, and not in SetupStacking, which runs for both halves.
    if (variation >= 0)
        ++mUsedVariations[static_cast<size_t>(variation)];
    if (other->mColorizable)
    {
        // The head takes neither shadows nor light while it's stacked. UnStack turns both on
        // again.
        other->mColorizable->SetRendererToDefaultColor();
        other->mColorizable->receiveShadows = other->mColorizable->receiveLight = false;
    }
    SetupStacking(*other, StackState::kStateStackedBottom, variation);
    other->SetupStacking(*this, StackState::kStateStackedTop, variation);

    Transform* head = other->transform();
    head->setPosition(stackAnchor->transform()->position());
    head->SetParent(stackAnchor);
    head->setLocalRotation(Quaternion());
    // The scale is read after the head has its new parent, because a local scale is relative to
    // the parent.
    if (other->mBounce)
        other->mBounce->SetDefaultScale(head->localScale());

    if (auto* mark = other->Get<SaveGameObjectPool>())
    {
        // The saved link to the head is only its id, so a head without one gets it before it is
        // noted here.
        if (!mark->hasUniqueId())
            mark->uniqueId = Config::uniqueId();
        stackedSnowballId = mark->uniqueId;
    }
    // A side that was chosen before is kept; otherwise left and right are equally likely.
    if (flipState == FlipState::kStateUnhandled)
        flipState = Random::Value() > 0.5f ? FlipState::kStateFlippedLeft : FlipState::kStateFlippedRight;
    FlipToState(flipState);
    RefreshColors();
    if (mBounce)
        mBounce->TriggerBounce(true, kBounceDuration, kBounceScale);
}

void SnowballController::SetupStacking(SnowballController& partner, StackState state, int variation)
{
    // State and variation have to be set before SetSnowmanParts, which reads both to find the
    // right list of parts.
    mStackState = state;
    mStackedSnowball = &partner;
    currentVariationIndex = variation;
    SetSnowmanParts(true);
    if (mBounce)
        mBounce->StopBounce();
    UpdateScale(1);
    SetNewRandomWobbleTime();
    mPhysicObject->Sleep();
    const bool isTop = state == StackState::kStateStackedTop;
    // The head's updates are switched off and the bottom's stay on. UnStack switches the head's on
    // again, unless it's held.
    mPhysicObject->PerformUpdate(!isTop);
    if (!mShadow)
        return;
    // The larger one covers the shadow of the other.
    const bool adultOnLamb = isTop ? !IsBaby() && partner.IsBaby() : IsBaby() && !partner.IsBaby();
    // Both halves get the same adultOnLamb, so one shadow is on and the other off. A grown ball on
    // a lamb's shows the head's shadow; in the other pairings it's the bottom's.
    mShadow->SetEnabled(isTop == adultOnLamb);
}

void SnowballController::SetSnowmanParts(bool active)
{
    const bool isTop = mStackState == StackState::kStateStackedTop;
    if (mStackState == StackState::kStateNotStacked || currentVariationIndex < 0 || static_cast<size_t>(currentVariationIndex) >= snowmanVariations.size())
        return;
    // Both halves come through here, but only the head makes the sound, so it's heard once.
    if (isTop && active)
        Sound::Play("Snowman", { .variation = "sfx_snowman_create", .position = transform()->position() });
    const SnowmanVariation& variation = snowmanVariations[static_cast<size_t>(currentVariationIndex)];
    for (SceneObject* part : isTop ? variation.partsTop : variation.partsBottom)
        if (part)
            part->setActive(active);
}

void SnowballController::FlipToState(FlipState state)
{
    flipState = state;
    Vector3 scale = transform()->localScale();
    // The sign is set from the absolute value, so a repeated call doesn't flip it back: -1.2 stays
    // -1.2 for right and becomes 1.2 for the other states.
    scale.x = state == FlipState::kStateFlippedRight ? -std::abs(scale.x) : std::abs(scale.x);
    transform()->setLocalScale(scale);
    if (mBounce)
        mBounce->SetDefaultScale(scale);
}

void SnowballController::RefreshColors()
{
    if (!mColorizable)
        return;
    mColorizable->SetRendererToDefaultColor();
    mColorizable->UpdateColorTypes(true);
    mColorizable->UpdateColor(true);
}

// Can be called on either half and takes both apart. Each half clears its state before it calls
// the other, so the call that comes back to the first one returns at once.
void SnowballController::UnStack()
{
    if (mStackState == StackState::kStateNotStacked)
        return;
    const bool isTop = mStackState == StackState::kStateStackedTop;
    const bool held = IsHeld();
    const Ref<SnowballController> partner = std::exchange(mStackedSnowball, nullptr);
    // Must run while state and variation are still set; after they are cleared it would return
    // without hiding anything.
    SetSnowmanParts(false);
    // Only the bottom takes the snowman off the count, to match the single increment in SetChild.
    if (!isTop && currentVariationIndex >= 0 && static_cast<size_t>(currentVariationIndex) < mUsedVariations.size())
        mUsedVariations[static_cast<size_t>(currentVariationIndex)] = std::max(0, mUsedVariations[static_cast<size_t>(currentVariationIndex)] - 1);
    currentVariationIndex = -1;
    stackedSnowballId = -1;
    mStackState = StackState::kStateNotStacked;
    // The head lies below the anchor of the other one.
    if (isTop && partner)
        transform()->SetParent(partner->object()->parent());
    if (mBounce)
        mBounce->StopBounce();
    transform()->setLocalRotation(Quaternion());
    UpdateScale(1);
    FlipToState(FlipState::kStateUnhandled);
    if (partner)
        partner->UnStack();

    if (mShadow)
    {
        mShadow->SetEnabled(true);
        mShadow->UpdatePosition();
    }
    if (isTop && mColorizable)
        mColorizable->receiveShadows = mColorizable->receiveLight = true;
    // A head that isn't held gets its physics back and a push to a random side, so that it falls
    // off the other ball.
    if (isTop && !held)
    {
        mPhysicObject->PerformUpdate(true);
        mPhysicObject->WakeUp();
        mPhysicObject->AddForce({ Random::Value() > 0.5f ? -2.f : 2.f, 0.5f, -0.75f });
    }
    if (!held && mBounce)
        mBounce->TriggerBounce(false, kBounceDuration, kBounceScale);
    ClampTimer();
    RefreshColors();
}
