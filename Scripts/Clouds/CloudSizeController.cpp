/*
 * Keeps everything that depends on a cloud's size in step with it, and plays the birth of a lamb
 * out of a cloud. SetSize is the way in: it stores the size, and OnSizeChanged passes it on to the
 * sky's total, the category, tutorials, picture, puffs, collider, shadow and rain. A size below
 * MIN_SIZE sends the cloud back to the pool instead. The birth ends that way too, after the scale
 * has been animated over several frames.
 */
#include "Scripts/Clouds/CloudSizeController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/CapsuleCollider.h"
#include "Scripts/Clouds/AddedCloudController.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudDensityController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSpriteController.h"
#include "Scripts/Clouds/RainController.h"
#include "Scripts/Clouds/ThunderController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/SheepBirth.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/CloudShadowMeshGenerator.h"

#include <algorithm>

class TutorialLightning;
class TutorialMergeClouds;
class TutorialThunderCloud;

namespace Cloud
{
const ComponentClass<CloudSizeController> CloudSizeController::registered =
    ComponentClass<CloudSizeController>("Cloud.CloudSizeController").Interface<IPoolable>().Interface<IResetable>();

// ---------------------------------------------------------------- Coming and going

void CloudSizeController::FindParts()
{
    // mData is read without a check throughout, and GiveBirth needs the collider as well. The
    // other parts are checked before use.
    mData = Get<CloudData>();
    mAddedClouds = Get<AddedCloudController>();
    mSprites = Get<CloudSpriteController>();
    mCollider = Get<CapsuleCollider>();
    mShadow = Get<CloudShadowMeshGenerator>();
}

void CloudSizeController::OnCreated()
{
    FindParts();
    if (mShadow)
        mShadow->SetSize({ 0, 0 });
}

void CloudSizeController::OnDeactivated()
{
    if (CloudMaster* master = GlobalGameObjects::CloudMaster())
        master->Forget(object());
    // A cloud that is pooled with a size left must still be taken out of the sky's total. One that
    // shrank to 0 has been counted already and doesn't go through LeaveSky again.
    if (mData->size > 0)
        SetSize(0);
}

void CloudSizeController::Reset()
{
    // The next size is then counted in full. The old one must have been taken out of the total
    // before this, or it would stay in there for good.
    mLastSize = 0;
    mCategory = SizeCategory::kSmall;
    mSizeRepresentedByAddedClouds = 0;
    // A birth leaves the cloud scaled.
    transform()->setLocalScale(Vector3::one());
    if (mShadow)
        mShadow->SetSize({ 0, 0 });
}

void CloudSizeController::LeaveSky()
{
    // Fingers and puffs are detached before pooling, so that the next user of the object doesn't
    // inherit them.
    if (auto* touched = Get<InputHandler>())
        touched->ReleaseAllInputs(false);
    if (mAddedClouds)
        mAddedClouds->DestroyAddedClouds();
    ObjectPool::GetInstance().PoolObject(object(), ObjectPool::ObjectType::kCloudCloud, 0, true);
}

// ---------------------------------------------------------------- Size

int CloudSizeController::GetSize() const { return mData->size; }

void CloudSizeController::SetSize(int size)
{
    // Change the size through here only: a value written straight to mData leaves total, picture
    // and collider behind until the next call.
    mData->size = size;
    OnSizeChanged();
}

void CloudSizeController::IncreaseSize(int amount) { SetSize(mData->size + amount); }

SizeCategory CloudSizeController::CalculateCloudCategory(int size)
{
    mCategory = mData->category = CloudMaster::GetCloudCategory(size);
    const bool hasPuffs = mData->size >= 2 && mCategory != SizeCategory::kThunder;
    // Puffs show what the size has beyond the first of its category: two above it leaves 2 for
    // them. A thunder cloud and a cloud of size 1 have none.
    mSizeRepresentedByAddedClouds = hasPuffs ? size - static_cast<int>(mCategory) : 0;
    return mCategory;
}

void CloudSizeController::CountSize()
{
    // Only the difference is reported: from 3 to 5 adds 2, from 5 to 0 takes 5 away, and a
    // repeated call changes nothing.
    if (CloudDensityController* density = GlobalGameObjects::CloudDensityController())
        density->ChangeCloudSize(mData->size - mLastSize);
    mLastSize = mData->size;
}

void CloudSizeController::OnSizeChanged()
{
    // The order matters. Counting comes before the exit, so that a vanishing cloud leaves the
    // total. The category comes before the steps below it, which read mCategory or the share of
    // the puffs.
    CountSize();
    if (mData->size < MIN_SIZE)
        return LeaveSky();
    mData->tapAchievementTriggered = false;
    CalculateCloudCategory(mData->size);
    TellTutorials();
    if (mSprites)
        mSprites->ChangeCloudSize(mCategory);
    if (mAddedClouds)
        mAddedClouds->UpdateAddedClouds();
    FitCollider();
    FitShadow();
    // Growing into a thunder cloud ends the rain just as shrinking does.
    if (auto* rain = Get<RainController>(); rain && mCategory != SizeCategory::kRain)
        rain->StopRain();
}

// On the lesson's balloon: how much of the wanted cloud the player has in hand.
template <class T> static void ShowGrowth(int size, SizeCategory wanted)
{
    if (const Tutorial* lesson = TutorialSystem::GetTutorial<T>(); lesson && lesson->IsRunning() && size < static_cast<int>(wanted))
        TutorialSystem::ShowProgress(*lesson, static_cast<float>(size) / static_cast<float>(wanted));
}

void CloudSizeController::TellTutorials() const
{
    // Progress is shown only for the cloud in hand, but the lessons below are finished by
    // whichever cloud reaches the category.
    if (mData->userControlled)
    {
        ShowGrowth<TutorialMergeClouds>(mData->size, SizeCategory::kRain);
        ShowGrowth<TutorialThunderCloud>(mData->size, SizeCategory::kThunder);
    }
    const Vector3 position = transform()->position();
    if (mCategory == SizeCategory::kRain)
        TutorialSystem::FinishTutorial<TutorialMergeClouds>(0, false, position);
    if (mCategory != SizeCategory::kThunder)
        return;
    TutorialSystem::FinishTutorial<TutorialThunderCloud>(0, false, position);
    TutorialSystem::ShowTutorial<TutorialLightning>(object());
}

void CloudSizeController::FitCollider() const
{
    static constexpr struct Shape
    {
        SizeCategory category;
        float height;
        float growth;                                       // of the height, for each size above the first of the category
        float radius;
        Vector2 center;
    } kShapes[] = {
        { SizeCategory::kSmall, 0.65f, 0, 0.18f, { 0, 0 } },
        { SizeCategory::kMedium, 0.95f, 0.2f, 0.25f, { 0, 0 } },
        { SizeCategory::kBig, 1.47f, 0.05f, 0.35f, { -0.05f, 0 } },
        { SizeCategory::kLarge, 2, 0.05f, 0.5f, { 0, 0 } },
        { SizeCategory::kRain, 2.2f, 0.05f, 0.6f, { 0, 0 } },
        { SizeCategory::kThunder, 2.68f, 0, 0.7f, { 0, -0.15f } },
    };
    // Height grows with the sizes above the category's first: a medium cloud two above it gets
    // 0.95 + 2 * 0.2 = 1.35. A category without a row leaves the collider as it was.
    const auto* shape = std::ranges::find(kShapes, mCategory, &Shape::category);
    if (!mCollider || shape == std::end(kShapes))
        return;
    mCollider->setHeight(shape->height + shape->growth * static_cast<float>(mData->size - static_cast<int>(mCategory)));
    mCollider->setRadius(shape->radius);
    mCollider->setCenter(shape->center);
    // The input's own collider size is worked out anew, so this has to follow the changes above.
    if (auto* touched = Get<InputHandler>())
        touched->RecalculateColliderSize();
}

void CloudSizeController::FitShadow() const
{
    if (!mShadow)
        return;
    // A quarter of a sine wave: the shadow grows fast at first and hardly at the end. Half of
    // MAX_SIZE gives 0.71, so a shadow of about 2.5 by 1.3 with opacity 0.82; from MAX_SIZE on it
    // stays at 3.3 by 1.7 and 1.
    const float part = std::sin(static_cast<float>(std::min(mData->size, MAX_SIZE)) / MAX_SIZE * Maths::kPi / 2);
    mShadow->SetSize({ 2.8f * part + 0.5f, 1.5f * part + 0.2f });
    mShadow->SetDefaultOpacity(0.4f + 0.6f * part);
    if (mData->size < MIN_SIZE_TO_TINT_OBJECTS)
        mShadow->DeactivateShadowZone();
    else
        mShadow->ActivateShadowZone();
}

std::vector<SizeCategory> CloudSizeController::GetCloudSizesForLeftoverSize() const
{
    const int most = mCategory == SizeCategory::kMedium ? 2 : 4;
    // In a rain cloud a puff stands for twice as much, and an odd rest is dropped: 7 counts as 3.
    const int leftover = IsRainCloud() ? mSizeRepresentedByAddedClouds / 2 : mSizeRepresentedByAddedClouds;
    int mediums = leftover / 2;
    int smalls = leftover % 2;
    // Each toss may split a medium puff into two small ones, which keeps the sum. A leftover of 5
    // starts as 2 mediums and 1 small; one split makes 1 and 3, and at four puffs a big cloud
    // stops. The limit only forbids further splits.
    for (int i = leftover / 2; i > 0; --i)
        if (mediums + smalls < most && Random::Chance(0.5f))
        {
            --mediums;
            smalls += 2;
        }
    std::vector<SizeCategory> puffs(static_cast<size_t>(mediums), SizeCategory::kMedium);
    puffs.resize(static_cast<size_t>(mediums + smalls), SizeCategory::kSmall);
    return puffs;
}

// ---------------------------------------------------------------- Birth

void CloudSizeController::OnBirth(float duration)
{
    // Set before the routine starts, so that merging leaves the cloud alone from now on.
    mData->givingBirth = true;
    StartRoutine(GiveBirth(duration));
}

static const char* NameForStatistics(SizeCategory category)
{
    switch (category)
    {
    case SizeCategory::kThunder: return "with thunder cloud";
    case SizeCategory::kRain: return "with rain cloud";
    default: return "with normal cloud";
    }
}

// It swells, then takes the size of the small cloud out of which the lamb jumps.
Routine CloudSizeController::GiveBirth(float duration)
{
    SceneObject* birth = ObjectPool::GetInstance().GetObject(ObjectPool::ObjectType::kSheepBabyBirth, 0, false, true,
        transform()->position(), Quaternion::Euler({ 12, 0, 0 }));
    // Nothing else has been changed yet, so taking back the flag leaves an ordinary cloud.
    if (!birth)
    {
        mData->givingBirth = false;
        co_return;
    }
    if (auto* thunder = Get<ThunderController>())
        thunder->setEnabled(false);
    // Measured before the scale changes, as the ratio is meant for the cloud's height at the
    // start.
    const float height = mCollider->bounds().size().y;
    const float ratio = birth->Get<Collider>()->bounds().size().y / height;
    GoogleAnalyticsHandler::LogEvent("NEW_SHEEP", NameForStatistics(mCategory), 0);
    birth->Get<SheepBirth>()->SetSheepColor(mData->GetColorForCloudSize());
    if (auto* touched = Get<InputHandler>())
        touched->ReleaseAllInputs(false);

    // The routine waits for many frames, in which the lamb may disappear; it is checked again
    // before use.
    const Ref<SceneObject> lamb = birth;
    const Vector3 start = transform()->localScale();
    // A cloud twice as high as the birth object ends at 0.5 * 1.1 = 0.55, one with a ratio of 1.5
    // at 1.2. From a scale of 1 these swell to 1.2 and 1.44 first.
    const Vector3 target = Vector3::one() * (ratio * (ratio < 1 ? 1.1f : 0.8f));
    const Vector3 swollen = 1.2f * (target.y > start.y ? target : start);
    // Swelling takes 33% to 66% of the time, longer for a larger target: 0.55 gives about 34%, 1.2
    // about 45%. Some time is thus left for shrinking, and the division below never meets zero if
    // the duration is above zero.
    const float swelling = duration * (0.33f + 0.33f * Clamp01((target.y - 0.5f) / 2));
    for (float part = 0; part < 1; co_await NextFrame())
    {
        part += Time::DeltaTime() / swelling;
        transform()->setLocalScale(Lerp(start, swollen, std::sin(part * Maths::kPi / 2)));
    }
    for (float part = 0; part < 1; co_await NextFrame())
    {
        part += Time::DeltaTime() / (duration - swelling);
        transform()->setLocalScale(Lerp(swollen, target, part));
    }
    if (lamb)
    {
        // Placed only now, as the cloud may have moved and its collider has the final scale: half
        // its height and a little more below the cloud's position.
        lamb->transform()->setPosition(transform()->position() - Vector3::up() * (mCollider->bounds().extents.y + 0.05f));
        lamb->Get<SheepBirth>()->StartAnimation();
    }
    // Comes last because it takes the cloud out of the total and gives its object back to the
    // pool.
    SetSize(0);
}
}
