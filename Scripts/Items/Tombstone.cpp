/*
 * Copies the traits of a dead sheep onto a gravestone and later makes a grown sheep from them for
 * gems. A new stone goes through Init, PlaceObject and Rise; a loaded one has its saved fields and
 * goes through OnLoad. A tap leads from AskForRevive over the popup to PayForRevive and on to
 * StartResurrection, which spawns the sheep and leaves the timed part to ReviveSheep. The stone's
 * look is marked as used in the TombstoneManager and given back in OnDeactivated.
 */
#include "Scripts/Items/Tombstone.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/Animation/CustomColor.h"
#include "Scripts/Animation/SheepAnimationController.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/ActivateOnTap.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Die.h"
#include "Scripts/Items/ResurrectionBeam.h"
#include "Scripts/Items/TombstoneManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupGems.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/SaveGame/SaveGameValueSerializer.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Sheep/States/StateRevive.h"
#include "Scripts/World/PlaceableObject.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

// These serve only as template arguments for OnChallengeProgress, so a declaration is enough.
class ChallengeBlackSheep;
class ChallengeNewSheep;
class ChallengeReviveSheep;

using Cause = Tombstone::CauseOfDeath;
using enum ObjectPool::ObjectType;

static const EnumNames<Cause> causes(Tombstone::CauseOfDeathMembers);

static const RecordClass<Tombstone::SpriteForCauseOfDeath> record = RecordClass<Tombstone::SpriteForCauseOfDeath>("Tombstone.SpriteForCauseOfDeath")
    .Field("causeOfDeath", &Tombstone::SpriteForCauseOfDeath::causeOfDeath)
    .Field("sprite", &Tombstone::SpriteForCauseOfDeath::sprite);

// mReviveCosts is left out on purpose of loading and saving: AskForRevive fills it anew for each
// offer.
const ComponentClass<Tombstone> Tombstone::registered = ComponentClass<Tombstone>("Tombstone")
    .Interface<ISavegameSerializeable>()
    .Interface<IPoolable>()
    .Interface<IActivatableOnTap>()
    .Field("deathIcons", &Tombstone::deathIcons)
    .Field("sheepIcons", &Tombstone::sheepIcons)
    .SavedField("poolVariation", &Tombstone::poolVariation)
    .SavedField("isSpecial", &Tombstone::isSpecial)
    .SavedField("sheepName", &Tombstone::sheepName)
    .SavedField("sheepIconOnTomb", &Tombstone::sheepIconOnTomb)
    .SavedField("_saveSheepGender", &Tombstone::mGender)
    .SavedField("_saveStatisticsLifetime", &Tombstone::mStatisticsLifetime)
    .SavedField("_saveSheepHat", &Tombstone::mHat)
    .SavedField("_saveSheepColor", &Tombstone::mColor)
    .SavedField("hatType", &Tombstone::hatType)
    .SavedField("woolSize", &Tombstone::woolSize)
    .SavedField("reviveCount", &Tombstone::reviveCount)
    .SavedField("_saveCauseOfDeath", &Tombstone::mCauseOfDeath);

// ---------------------------------------------------------------- Coming and going

void Tombstone::OnActivated()
{
    // The stone comes from a pool and may still hold the choice of its last use; -1 makes
    // ShowPictures choose again.
    sheepIconOnTomb = -1;
    transform()->setLocalScale(Vector3::one());                 // it may have gone while it was rising
    // StartResurrection blocks the input and nothing else here releases it, so a reused stone
    // would ignore taps without this.
    Get<ModularInputHandler>()->BlockInput(false);
    Get<ActivateOnTap>()->RegisterActivatable(this);
}

void Tombstone::OnDeactivated()
{
    // Undoes OnActivated and gives the look back, so that the next tombstone can have it.
    Get<ActivateOnTap>()->UnregisterActivatable(this);
    if (TombstoneManager* manager = GlobalGameObjects::TombstoneManager())
        manager->SetVariationUsed(poolVariation, false, isSpecial);
}

// Takes copies of all it needs, as the sheep itself is gone by the time of a revival. It doesn't
// mark the variation as used; the caller has to do that.
void Tombstone::Init(const FlockSheep& sheep, int variation, bool special)
{
    poolVariation = variation;
    isSpecial = special;
    sheepName = sheep.Name();
    mGender = sheep.gender();
    mStatisticsLifetime = sheep.statisticsLifeTime;
    woolSize = static_cast<int>(sheep.GetWoolSize());
    reviveCount = sheep.reviveCount;
    mCauseOfDeath = sheep.GetCauseOfDeath();
    const auto* look = sheep.Get<BaseAnimationController>();
    mColor = look->GetWoolColorType();
    // Lambs come back grown up, and what they wore doesn't fit any more.
    mHat = sheep.IsBaby() ? HatSpriteProvider::Hat() : look->GetHatSprite();
    hatType = sheep.IsBaby() ? 0 : static_cast<int>(look->GetHatType());
    ShowPictures();
}

void Tombstone::OnLoad(const AttributeKinds&)
{
    // The manager doesn't save which looks are in use, so each loaded stone reports its own again.
    if (TombstoneManager* manager = GlobalGameObjects::TombstoneManager())
        manager->SetVariationUsed(poolVariation, true, isSpecial);
    ShowPictures();
}

// Keeps the stone at size zero for 1.25 seconds, then lets it grow evenly for 0.25 seconds: after
// 0.1 seconds of growing the scale is 0.4. Highlighting stays off until it has its full size.
Routine Tombstone::Rise()
{
    static constexpr float kDelay = 1.25f;
    static constexpr float kDuration = 0.25f;
    auto* placeable = Get<PlaceableObject>();
    placeable->SetObjectHighlighting(false);
    transform()->setLocalScale(Vector3::zero());
    co_await Seconds(kDelay);
    for (float time = 0; time < kDuration; time += Time::DeltaTime())
    {
        transform()->setLocalScale(Vector3::one() * (time / kDuration));
        co_await NextFrame();
    }
    // The last step of the loop ends a little below full size, so the exact scale is set here.
    transform()->setLocalScale(Vector3::one());
    placeable->SetObjectHighlighting(true);
}

// Tries the wanted place first and then random directions, farther out each time. If none of the
// tries finds a free spot, the stone stays at the last one tried.
void Tombstone::PlaceObject(Vector3 location)
{
    static constexpr int kTries = 25;
    static constexpr float kFarthest = 5;
    static const uint32_t obstacles = Layers::Mask({ "CollisionObject3D", "CollideWithSheep" });
    const Vector2 size = Get<PlaceableObjectData>()->size;
    // The room to keep free is a sphere whose radius is twice the longer side of the stone.
    const float radius = 2 * std::max(size.x, size.y);
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    // Sheep walk on by themselves, so they don't count as obstacles.
    const auto isInTheWay = [](const Collider* collider) { return collider->object()->tag() != "Sheep"; };

    Vector3 place;
    for (int i = 0; i < kTries; ++i)
    {
        const float angle = Random::Float(0, 2 * Maths::kPi);
        // Grows by 0.2 with each try: 0 for the first, 1 for the sixth and 4.8 for the last.
        const float distance = kFarthest * static_cast<float>(i) / kTries;
        place = location + Vector3(std::cos(angle), 0, std::sin(angle)) * distance;
        if (world)
        {
            // Keeps one unit away from the border of the world. The limits are flat vectors, so
            // their y is compared with z here.
            place.x = Clamp(place.x, world->worldMin.x + 1, world->worldMax.x - 1);
            place.z = Clamp(place.z, world->worldMin.y + 1, world->worldMax.y - 1);
        }
        // The height is read after clamping, since it belongs to the final x and z.
        if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
            place.y = ground->GetGroundHeight(place);
        if (std::ranges::none_of(Physics::Sphere(place, radius, obstacles), isInTheWay))
            break;
    }
    Get<PlaceableObject>()->SetPosition(place);
}

// ---------------------------------------------------------------- What it shows

void Tombstone::ShowPictures()
{
    // A choice that still fits the list is kept, so a loaded stone shows the same sheep as before.
    // An index that is out of range, such as -1 or one from a longer list, is replaced.
    if (sheepIconOnTomb < 0 || sheepIconOnTomb >= static_cast<int>(sheepIcons.size()))
        sheepIconOnTomb = Random::Int(0, static_cast<int>(sheepIcons.size()));
    ShowPicture("death.png", GetIconForCauseOfDeath());
    // The check for an empty list comes before the index is used, as no index would fit then. The
    // picture is tinted in the colour of the wool.
    ShowPicture("sheep.png", sheepIcons.empty() ? nullptr : sheepIcons[static_cast<size_t>(sheepIconOnTomb)].get(), CustomColor::GetColor(mColor));
}

void Tombstone::ShowPicture(const char* part, Sprite* sprite, Color color) const
{
    // A template without this part is accepted; it just doesn't show the picture.
    const SceneObject* picture = object()->FindNamed(part);
    if (!picture)
        return;
    auto* renderer = picture->Get<SpriteRenderer>();
    renderer->setSprite(sprite);
    renderer->setColor(color);
}

// Takes the first entry that matches. Without one it logs a warning and returns null, which
// ShowPicture hands on to the renderer.
Sprite* Tombstone::GetIconForCauseOfDeath() const
{
    const auto cause = static_cast<CauseOfDeath>(mCauseOfDeath);
    for (const SpriteForCauseOfDeath& icon : deathIcons)
        if (icon.causeOfDeath == cause)
            return icon.sprite;
    LogWarning("No sprite found for cause of death: " + NameOf(cause));
    return nullptr;
}

// ---------------------------------------------------------------- The offer

bool Tombstone::OnTapSuccess(Vector2, bool, ActivatedByInputMethod)
{
    AskForRevive();
    return true;
}

int Tombstone::GetReviveCosts() const
{
    // Gems by earlier revivals: 0 gives 5, 1 gives 15, 2 gives 25, and 3 would give 35 but is cut
    // to 25. Clamping the count before multiplying makes a negative one count as 0 and keeps a
    // huge one from overflowing.
    const int raised = std::clamp(reviveCount, 0, TombstoneManager::GEM_COST_FOR_REVIVE) * TombstoneManager::GEM_COST_FOR_REVIVE_INCREASE;
    return std::min(TombstoneManager::GEM_COST_FOR_REVIVE_MIN + raised, TombstoneManager::GEM_COST_FOR_REVIVE);
}

const char* Tombstone::OfferText() const
{
    static constexpr const char* texts[2][3] = {
        { "T_TOMBSTONE_MALE", "T_TOMBSTONE_MALE_SECOND", "T_TOMBSTONE_MALE_MULTIPLE" },
        { "T_TOMBSTONE_FEMALE", "T_TOMBSTONE_FEMALE_SECOND", "T_TOMBSTONE_FEMALE_MULTIPLE" },
    };
    // The comparison picks the row, false being 0 and true 1. The column is the number of earlier
    // revivals, where 2 stands for two or more.
    return texts[mGender == FlockSheep::SheepGender::Female][std::clamp(reviveCount, 0, 2)];
}

// Only one popup at a time: while another is open the tap has no effect. A full flock gets its own
// popup instead of the offer, before any price is shown.
void Tombstone::AskForRevive()
{
    if (const PopupManager* popups = GlobalGameObjects::PopupManager(); popups && popups->IsPopupOpen())
        return;
    if (FlockManager* flock = GlobalGameObjects::FlockManager(); flock && !flock->IsNewSheepAllowed())
        return flock->ShowTooManySheepPopup();

    // The price is kept in the stone, so that PayForRevive takes just what the popup showed.
    mReviveCosts = { { Resource::Gem, GetReviveCosts() } };
    auto offer = std::make_shared<PopupQueue::PopupYesNoPriceTextParameters>();
    // The popup can outlast the stone, so the callback holds a Ref and does nothing when the stone
    // is gone.
    offer->CallbackConfirm = [stone = Ref(this)] {
        if (stone)
            stone->PayForRevive();
    };
    offer->Prices = mReviveCosts;
    offer->FlockSizeVisibility = PopupQueue::Visibility::kShow;
    offer->Title = kzutil::Language::GetStringWithParams({ "T_TOMBSTONE_HEADLINE", "name", kzutil::Language::Upper(kzutil::Language::Get(sheepName)) });
    offer->Text = OfferText();
    PopupQueue::CreatePopup<PopupYesNoPriceText>(offer);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_REVIVE_POPUP);
}

void Tombstone::PayForRevive()
{
    ResourceManager* purse = GlobalGameObjects::ResourceManager();
    if (!purse)
        return;
    const auto isHeld = [&](const CurrencyPrices& price) { return purse->HasResource(price.resource, price.amount); };
    // Every price is checked before the first one is taken, so a player who is short of something
    // loses nothing.
    if (std::ranges::all_of(mReviveCosts, isHeld))
    {
        for (const CurrencyPrices& price : mReviveCosts)
            purse->UseResource(price.resource, price.amount, true);
        return StartResurrection();
    }
    // Goes back through AskForRevive instead of paying at once, so the flock limit is checked
    // again and the player confirms again. Both callbacks of the gem popup get it.
    const auto askAgain = [stone = Ref(this)] {
        if (stone)
            stone->AskForRevive();
    };
    PopupGems::Offer(askAgain, askAgain, PopupQueue::Visibility::kHide);
}

// ---------------------------------------------------------------- The revival

void Tombstone::StartResurrection()
{
    auto* input = Get<ModularInputHandler>();
    // Lets go of running touches and blocks new ones first, so that a second tap can't start
    // another revival during the seconds that this one takes.
    input->ReleaseAllInputs(false);
    input->BlockInput(true);
    Get<PlaceableObject>()->SetObjectHighlighting(false);

    SceneObject* sheep = ObjectPool::Spawn(kSheepAdult);
    if (!sheep)
        return;
    // Without this, a game saved during the revival would bring back both the sheep and its stone.
    Get<SaveGameObjectPool>()->save = false;                    // from now on the sheep itself is
    // The lambda hands the state the place of the stone, which is where the sheep comes up.
    sheep->Get<SheepStateMachine>()->Force<StateRevive>([&](StateRevive& state) { state.groundPosition = transform()->position(); });
    SetupSheep(*sheep->Get<FlockSheep>());
    StartRoutine(ReviveSheep(sheep->Get<FlockSheep>()));
}

// The counterpart of Init: puts the stored traits on the new sheep.
void Tombstone::SetupSheep(FlockSheep& sheep) const
{
    sheep.setGender(mGender);
    sheep.SetName(sheepName);
    sheep.statisticsLifeTime = mStatisticsLifetime;
    // The sheep carries the count on to its next tombstone, which makes the next revival dearer.
    // The stone's own count stays as it was, so GetReviveCosts still gives the price of this
    // revival.
    sheep.reviveCount = reviveCount + 1;
    // The size comes from a save as a plain number, so it is brought into the range of the enum
    // before the cast. The hat type below is treated likewise.
    sheep.Get<WoolSizeController>()->SetWoolSize(static_cast<WoolSizeController::WoolSize>(std::clamp(woolSize, 0, 5)), false);
    auto* look = sheep.Get<BaseAnimationController>();
    look->SetHatSprite(mHat, static_cast<AnimatedSprite::HatType>(std::clamp(hatType, 0, 2)));
    look->SetSheepColor(mColor, true);
}

// Puts the beam on the ground under the stone. Returns null when the pool has none; the revival
// then goes on without a beam.
ResurrectionBeam* Tombstone::CallBeam() const
{
    Vector3 place = transform()->position();
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        place.y = ground->GetGroundHeight(place);
    SceneObject* beam = ObjectPool::Spawn(kPropResurrection, place);
    if (!beam)
        return nullptr;
    beam->Get<Animator>()->Play("ResurrectionAppear");
    return beam->Get<ResurrectionBeam>();
}

// Runs on the stone: the beam appears at once, glitters after 0.875 seconds and gets the sheep
// after 1.375; the sheep is let go after 1.875. The sheep and the beam are held by Ref, as either
// may vanish during a wait.
Routine Tombstone::ReviveSheep(Ref<FlockSheep> sheep)
{
    const Ref<ResurrectionBeam> beam = CallBeam();
    co_await Seconds(0.75f);
    // The tombstone goes when all of this is over.
    auto* die = object()->Add<Die>();
    die->duration = 0.3f;
    // Far longer than the 1.125 seconds of waiting still to come, so the stone outlives this
    // routine.
    die->delay = 5.75f;
    co_await Seconds(0.125f);
    if (beam)
        beam->Glitter();
    co_await Seconds(0.5f);
    GoogleAnalyticsHandler::LogEvent(std::string(GoogleAnalyticsHandler::ANALYTICS_EVENT_SPENT_RESOURCE) + "_GEM", "revive", GetReviveCosts());
    ChallengeController::OnChallengeProgress<ChallengeReviveSheep>(transform()->position() + Checkmark::OFFSET_SHEEP);
    if (beam)
        beam->sheep = sheep;
    co_await Seconds(0.5f);
    ChallengeController::OnChallengeProgress<ChallengeNewSheep>();
    if (mColor == SheepColor::kBlack)
        ChallengeController::OnChallengeProgress<ChallengeBlackSheep>();
    // The sheep may be gone or in another state by now; only a StateRevive is stopped.
    if (auto* state = sheep ? dynamic_cast<StateRevive*>(sheep->Get<SheepStateMachine>()->GetCurrentState()) : nullptr)
        state->StopState();
}
