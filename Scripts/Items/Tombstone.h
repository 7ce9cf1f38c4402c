// Tombstone.h
// Stands where a sheep died, and remembers it. A tap offers to bring the sheep back, for more gems each time.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/SaveGame/SavedNumber.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/HatSpriteProvider.h"
#include "Scripts/Animation/SheepColor.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

class ResurrectionBeam;
class Sprite;

class Tombstone : public Behaviour, public ISavegameSerializeable, public IPoolable, public IActivatableOnTap
{
public:
    NAMED_ENUM(CauseOfDeath,
        kStarvation = 0,
        kDehydration = 1,
        kLightning = 2,
        kPoisoning = 3,
        kHypothermia = 4,
    );
    struct SpriteForCauseOfDeath
    {
        CauseOfDeath causeOfDeath = CauseOfDeath::kStarvation;
        Ref<Sprite> sprite;
    };

    std::string sheepName;                                      // its key in the texts

    // For a sheep that has just died. The look is one that the TombstoneManager counts as used; -1: any.
    void Init(const FlockSheep& sheep, int variation, bool special);
    void PlaceObject(Vector3 location);                         // there, or on a free spot nearby
    Routine Rise();

    int GetReviveCosts() const;                                 // gems
    void AskForRevive();

    int GetPriority() const override { return 0; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }

    void OnLoad(const AttributeKinds& kinds) override;
    void OnActivated() override;
    void OnDeactivated() override;
    int GetPoolPriority() const override { return 1; }

private:
    static const ComponentClass<Tombstone> registered;

    void ShowPictures();
    void ShowPicture(const char* part, Sprite* sprite, Color color = Color::white()) const;
    Sprite* GetIconForCauseOfDeath() const;
    const char* OfferText() const;
    void PayForRevive();
    void StartResurrection();
    void SetupSheep(FlockSheep& sheep) const;
    Routine ReviveSheep(Ref<FlockSheep> sheep);
    ResurrectionBeam* CallBeam() const;

    // The sheep as it was.
    SavedNumber<FlockSheep::SheepGender> mGender = FlockSheep::SheepGender::Male;
    double mStatisticsLifetime = 0;
    SavedNumber<HatSpriteProvider::Hat> mHat;
    int hatType = 0;                                            // AnimatedSprite::HatType
    SavedNumber<SheepColor> mColor = SheepColor::kWhite;
    int woolSize = 0;                                           // WoolSizeController::WoolSize
    int reviveCount = 0;
    int mCauseOfDeath = 0;

    int poolVariation = -1;
    bool isSpecial = false;
    int sheepIconOnTomb = -1;                                   // -1: not chosen yet
    std::vector<SpriteForCauseOfDeath> deathIcons;              // set in the template
    std::vector<Ref<Sprite>> sheepIcons;
    ResourceManager::Prices mReviveCosts;                       // of the offer that the player sees
};
