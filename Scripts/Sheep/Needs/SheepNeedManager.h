// SheepNeedManager.h
// Knows the picture of each need, and what sheep can wish for. A sheep that the player asks gets its wish here:
// something that helps it now, that the player can give, and that wasn't wished for lately.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Sheep/Needs/SheepNeedSolution.h"

#include <optional>
#include <vector>

class FlockSheep;

class SheepNeedManager : public Behaviour
{
public:
    struct NeedSprites
    {
        SheepNeeds need = SheepNeeds::kEat;
        Ref<Sprite> sprite;
    };

    Sprite* GetSpriteForNeed(SheepNeeds need) const;
    Sprite* GetRandomFallbackIcon();                    // for a sheep that lacks nothing

    static std::optional<SheepNeeds> GetMostUrgentNeed(const FlockSheep& sheep);
    std::optional<SheepNeedSolution> SelectSheepNeed(const FlockSheep& sheep);

    // The farther back, the likelier; of three and more never the first.
    static int GetWeightedRandomIndex(int length);

protected:
    void Start() override;

private:
    // In each list the one that was shown last comes first.
    using Solutions = std::vector<SheepNeedSolution>;
    struct SolutionList
    {
        SheepNeeds need;
        Solutions SheepNeedManager::*list;
    };
    static const SolutionList kLists[];
    static const ComponentClass<SheepNeedManager> registered;

    Solutions& SolutionsFor(SheepNeeds need, const FlockSheep& sheep);

    // All set in the scene.
    std::vector<NeedSprites> needSprites;
    std::vector<Ref<Sprite>> fallbackSprites;
    Solutions thirstSolutions;
    Solutions hungerSolutions;
    Solutions playSolutions;
    Solutions healthSolutions;
    Solutions heatSolutions;
    Solutions energySolutions;
    Solutions poisonSolutions;
    Solutions woolSolutions;
    Solutions loveSolutionsForFemale;
    Solutions loveSolutionsForMale;
};
