// Coming and going of pooled sheep, and the pose that debug saves keep.
#include "Scripts/Animation/BaseAnimationController.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Player/AchievementManager.h"
#include "Scripts/Sheep/SheepMover.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

void BaseAnimationController::OnActivated()
{
    CheckForAchievements();
    // Both subscriptions hold this object, so OnDeactivated must remove both. Otherwise a sheep
    // resting in the pool would still be called, and twice after its next activation.
    AchievementManager::OnAchievementsReloaded.Add(this, [this] { CheckForAchievements(); });
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentChanged.Add(this, [this](bool) { CheckForAchievements(); });
}

void BaseAnimationController::OnDeactivated()
{
    StopEffect();                                   // the next sheep in this object feels something else
    AchievementManager::OnAchievementsReloaded.RemoveAll(this);
    if (EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager())
        environments->OnEnvironmentChanged.RemoveAll(this);
}

std::string BaseAnimationController::saveEditorAnimationClip() const
{
    return mAnimator ? mAnimator->Current(BASE_ANIMATION_LAYER).clip : "";
}

std::string BaseAnimationController::saveEditorHeadAnimationClip() const
{
    // While the body's clip covers the head, the layer's state isn't seen, so the last face that
    // was visible is kept and returned.
    if (mAnimator && mAnimator->GetLayerWeight(HEAD_ANIMATION_LAYER) > 0)
        mEditorHeadAnimationClip = mAnimator->Current(HEAD_ANIMATION_LAYER).clip;
    return mEditorHeadAnimationClip;
}

void BaseAnimationController::setSaveEditorHeadAnimationClip(const std::string& clip)
{
    Init();
    if (mAnimator && !clip.empty())
        mAnimator->Play(clip, HEAD_ANIMATION_LAYER, mEditorHeadAnimationTime);
}

bool BaseAnimationController::flipSheep() const { return transform()->localScale().x < 0; }

void BaseAnimationController::setFlipSheep(bool flip)
{
    // Only true does something: false doesn't turn a sheep back.
    SheepMover* mover = flip ? Get<SheepMover>() : nullptr;
    if (mover)
        mover->TurnAround(true, true);
}

void BaseAnimationController::OnLoad(const AttributeKinds&)
{
    // The body's clip is restored only for a frozen sheep; otherwise the saved name goes unused.
    // The flag also stops AfterUpdate, which would put the usual clip back over the pose.
    if (!mFreezeSheep)
        return;
    Init();
    if (mAnimator && !mClipName.empty())
        mAnimator->Play(mClipName, BASE_ANIMATION_LAYER, mEditorAnimationTime);
    Time::SetScale(0);
    // The sheep's other behaviours stay enabled until loading is done.
    Helper::RunAfterLoading(*this, [this] { FreezeSheep(mFreezeSheep); });
}

void BaseAnimationController::FreezeSheep(bool freeze)
{
    mFreezeSheep = freeze;
    // This controller and the shadow's generator stay as they are; the others, even on inactive
    // children, are switched. Speed 0 below holds the animator at its present picture.
    for (Behaviour* behaviour : object()->AllInChildren<Behaviour>(Inactive::Include))
        if (!dynamic_cast<BaseAnimationController*>(behaviour) && !dynamic_cast<ShadowMeshGenerator*>(behaviour))
            behaviour->setEnabled(!freeze);
    if (mAnimator)
        mAnimator->setSpeed(freeze ? 0 : 1);
}
