/*
 * Carries a seedling through its stages and swaps it for the grown plant. OnActivated draws a
 * duration and a kind and starts Appear; after that Update adds to mProgress and starts
 * ChangeStage once the current stage's maxValue is passed. Both routines hold mGrowing while they
 * show something, so that Update neither counts time nor starts another step. After the last stage
 * BecomeGrown spawns a plant of the drawn kind and gives the seedling to the pool.
 */
#include "Scripts/Items/GrowingObject.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/BounceOnTap.h"
#include "Scripts/Interact/InputHandlers/InputModules/LongPressable.h"
#include "Scripts/Items/Consumable.h"
#include "Scripts/Items/Grow.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class TutorialFlower;

static const RecordClass<GrowingObject::Range> record = RecordClass<GrowingObject::Range>("GrowingObject.Range")
    .Field("maxValue", &GrowingObject::Range::maxValue)
    .Field("minVisibility", &GrowingObject::Range::minVisibility)
    .Field("maxVisibility", &GrowingObject::Range::maxVisibility)
    .Field("sprites", &GrowingObject::Range::sprites);

// Loaded values are clamped to what the template allows: mDuration is a divisor, and the stage and
// the kind serve as indices.
const ComponentClass<GrowingObject> GrowingObject::registered = ComponentClass<GrowingObject>("GrowingObject")
    .Interface<IPoolable>()
    .Interface<ISavegameSerializeable>()
    .Field("minDuration", &GrowingObject::minDuration)
    .Field("maxDuration", &GrowingObject::maxDuration)
    .Field("ranges", &GrowingObject::ranges)
    .Field("grownPoolType", &GrowingObject::grownPoolType)
    .Field("consumableFactor", &GrowingObject::consumableFactor)
    .Saved("Duration", [](const GrowingObject& plant) { return plant.mDuration; },
        [](GrowingObject& plant, float seconds) { plant.mDuration = Clamp(seconds, plant.minDuration, plant.maxDuration); })
    .Saved("Progress", &GrowingObject::Progress, [](GrowingObject& plant, float progress) { plant.mProgress = Clamp01(progress); })
    .Saved("CurrentIndex", [](const GrowingObject& plant) { return plant.mCurrentIndex; },
        [](GrowingObject& plant, int stage) { plant.mCurrentIndex = Clamp(stage, 0, plant.lastStage()); })
    .Saved("mFinalObjectIndex", [](const GrowingObject& plant) { return plant.mFinalObjectIndex; },
        [](GrowingObject& plant, int kind) {
            plant.mFinalObjectIndex = Clamp(kind, 0, ObjectPool::GetInstance().GetVariationCount(plant.grownPoolType) - 1);
        });

static constexpr float kStep = 0.5f;                        // seconds

void GrowingObject::OnActivated()
{
    // ShowStage would index an empty list, so it ends here, before Appear starts.
    if (ranges.empty())
    {
        Extensions::Log(*this, true, "{0}: no ranges defined in this object.\nThe object will be destroyed.", name());
        return Destroy(object());
    }
    mDuration = Random::Float(minDuration, maxDuration);
    mProgress = 0;
    mCurrentIndex = 0;
    mFinalObjectIndex = Random::Int(0, ObjectPool::GetInstance().GetVariationCount(grownPoolType));
    mRenderer = InChildren<SpriteRenderer>();
    // Measured before Appear adds a Grow, which changes this scale while it runs.
    if (auto* bounce = Get<BounceOnTap>())
        bounce->SetDefaultScale(transform()->localScale());
    StartRoutine(Appear());
}

// Shows the picture anew, as the stage and the kind may differ from those OnActivated set.
void GrowingObject::OnLoad(const AttributeKinds&) { ShowStage(); }

void GrowingObject::GrowBy(float seconds)
{
    // Only raises the progress, even while a step is being shown; the stages themselves change in
    // Update, one after the other if several were passed at once. With a duration of 40 seconds,
    // 10 seconds add 0.25.
    if (mProgress < 1)
        mProgress += seconds / mDuration;
}

void GrowingObject::Update()
{
    if (mGrowing || ranges.empty())
        return;
    mProgress += Time::DeltaTime() / mDuration;
    if (mProgress > ranges[static_cast<size_t>(mCurrentIndex)].maxValue)
        StartRoutine(ChangeStage());
}

// ---------------------------------------------------------------- Stages

Routine GrowingObject::Appear()
{
    mGrowing = true;
    ShowStage();
    Pop(*object(), {}, kStep, 0.75f, 0.4f);
    co_await Seconds(kStep);
    mGrowing = false;
    FitCollider();
}

// It rises a little, swells, and is the next larger one.
Routine GrowingObject::ChangeStage()
{
    // Stays set until the whole step is over, about a second: half of it to rise, half to swell
    // and settle.
    mGrowing = true;
    auto* press = Get<LongPressable>();
    for (float time = 0; time < kStep; time += Time::DeltaTime())
    {
        if (press)
            press->EnableLongpress(false);              // each press that ends allows it again
        SetHeight(time / kStep);
        co_await NextFrame();
    }
    SetHeight(1);
    // The picture's parent is what swells, so the renderer must sit on an object that has one.
    // SetHeight moves the picture inside it.
    SceneObject& helper = *mRenderer->object()->parent();
    Pop(helper, helper.transform()->localScale(), kStep, 0.5f, 0);
    // With factor 0.5 the swelling takes half of kStep, so after 0.25 seconds the helper is about
    // at its widest, and that's when the picture changes.
    co_await Seconds(kStep / 2);
    // Here mGrowing stays true, which keeps Update from starting another step for a seedling that
    // is done. Appear clears it when the object is used again.
    if (mCurrentIndex == lastStage())
        co_return BecomeGrown();
    ++mCurrentIndex;
    ShowStage();
    co_await Seconds(kStep / 2);
    FitCollider();
    if (press)
        press->EnableLongpress(true);
    mGrowing = false;
}

void GrowingObject::ShowStage()
{
    const Range& stage = ranges[static_cast<size_t>(mCurrentIndex)];
    // A bud has the colour of its flower: then there's a picture for each kind that it may become.
    const bool isOneForEachKind = static_cast<int>(stage.sprites.size()) == ObjectPool::GetInstance().GetVariationCount(grownPoolType);
    // With 3 kinds and 3 sprites, kind 1 gets the sprite with index 1; with 2 sprites for 3 kinds,
    // one is drawn at random. Without sprites the picture stays as it was.
    if (!stage.sprites.empty())
        mRenderer->setSprite(isOneForEachKind ? stage.sprites[static_cast<size_t>(mFinalObjectIndex)] : Random::Pick(stage.sprites));
    // Both read the bounds of the renderer, so they come after the new sprite.
    SetHeight(0);
    FitCollider();
}

void GrowingObject::SetHeight(float part)
{
    const Range& stage = ranges[static_cast<size_t>(mCurrentIndex)];
    // The hidden part of the picture is pushed below the origin. With visibilities from 0.85 to 1
    // and a picture 2 high, it starts at y = -0.3 and ends at 0.
    const float hidden = 1 - Lerp(stage.minVisibility, stage.maxVisibility, part);
    Transform& picture = *mRenderer->transform();
    const Vector3 place = picture.localPosition();
    picture.setLocalPosition({ place.x, -hidden * mRenderer->localBounds().size().y, place.z });
}

void GrowingObject::FitCollider()
{
    const Vector3 size = mRenderer->localBounds().size();
    if (auto* box = Get<BoxCollider>())
    {
        // Depth stays as the template has it. The centre at half the height puts the lower edge on
        // the object's origin, and the handler recalculates only after that.
        box->setSize({ size.x, size.y, box->size().z });
        box->setCenter({ 0, size.y / 2, 0 });
    }
    if (auto* handler = Get<InputHandler>())
        handler->RecalculateColliderSize();
}

void GrowingObject::Pop(SceneObject& object, Vector3 startScale, float duration, float factor, float shrinkFactor) const
{
    // A Grow that still runs is brought to its end first, or the new one would take a half-swollen
    // scale for the target.
    if (auto* running = object.Get<Grow>())
        running->Finish();
    auto* pop = object.Add<Grow>();
    pop->startScale = startScale;
    pop->duration = duration;
    pop->factor = factor;
    pop->shrinkFactor = shrinkFactor;
}

// ---------------------------------------------------------------- Grown

void GrowingObject::BecomeGrown()
{
    ObjectPool& pool = ObjectPool::GetInstance();
    if (SceneObject* plant = ObjectPool::Spawn(grownPoolType, transform()->position(), mFinalObjectIndex))
    {
        if (auto* consumable = plant->Get<Consumable>())
            consumable->setConsumeValue(consumable->maxConsumeValue * consumableFactor);
        // Factor 0 skips the swelling: the plant only settles from 1.3 times its scale.
        Pop(*plant, transform()->localScale(), 0.25f, 0, 0);
        if (grownPoolType == ObjectPool::ObjectType::kConsumableFlower)
            TutorialSystem::ShowTutorial<TutorialFlower>(plant);
    }
    // The seedling goes even if no plant could be spawned.
    pool.TryToPoolObject(object(), true);
}
