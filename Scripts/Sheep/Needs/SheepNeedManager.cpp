/*
 * Chooses what a sheep wishes for and which picture stands for a need. Start labels and shuffles
 * the solution lists once; SelectSheepNeed then finds the most urgent need, filters its list down
 * to what can be given, and draws from the rest with a preference for the back. A drawn solution
 * moves to the front of its list, so the order of the lists is the memory of what was wished for
 * lately. That memory is shared by the sheep that ask here, and the fallback icons work the same
 * way.
 */
#include "Scripts/Sheep/Needs/SheepNeedManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Random.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"

#include <algorithm>

static const EnumNames<SheepNeeds> needNames(SheepNeedsMembers);
static const RecordClass<SheepNeedManager::NeedSprites> needSpritesRecord = RecordClass<SheepNeedManager::NeedSprites>("SheepNeedManager.NeedSprites")
    .Field("need", &SheepNeedManager::NeedSprites::need)
    .Field("sprite", &SheepNeedManager::NeedSprites::sprite);

const ComponentClass<SheepNeedManager> SheepNeedManager::registered = ComponentClass<SheepNeedManager>("SheepNeedManager")
    .Field("needSprites", &SheepNeedManager::needSprites)
    .Field("fallbackSprites", &SheepNeedManager::fallbackSprites)
    .Field("thirstSolutions", &SheepNeedManager::thirstSolutions)
    .Field("hungerSolutions", &SheepNeedManager::hungerSolutions)
    .Field("playSolutions", &SheepNeedManager::playSolutions)
    .Field("healthSolutions", &SheepNeedManager::healthSolutions)
    .Field("heatSolutions", &SheepNeedManager::heatSolutions)
    .Field("energySolutions", &SheepNeedManager::energySolutions)
    .Field("poisonSolutions", &SheepNeedManager::poisonSolutions)
    .Field("woolSolutions", &SheepNeedManager::woolSolutions)
    .Field("loveSolutionsForFemale", &SheepNeedManager::loveSolutionsForFemale)
    .Field("loveSolutionsForMale", &SheepNeedManager::loveSolutionsForMale);

// Ties each need to its list. kLove stands here twice so that Start reaches both lists; a search
// by need would find only the first, which is why SolutionsFor treats love separately.
const SheepNeedManager::SolutionList SheepNeedManager::kLists[] = {
    { SheepNeeds::kDrink, &SheepNeedManager::thirstSolutions },
    { SheepNeeds::kEat, &SheepNeedManager::hungerSolutions },
    { SheepNeeds::kPlay, &SheepNeedManager::playSolutions },
    { SheepNeeds::kHealth, &SheepNeedManager::healthSolutions },
    { SheepNeeds::kHeat, &SheepNeedManager::heatSolutions },
    { SheepNeeds::kEnergy, &SheepNeedManager::energySolutions },
    { SheepNeeds::kPoison, &SheepNeedManager::poisonSolutions },
    { SheepNeeds::kWool, &SheepNeedManager::woolSolutions },
    { SheepNeeds::kLove, &SheepNeedManager::loveSolutionsForFemale },
    { SheepNeeds::kLove, &SheepNeedManager::loveSolutionsForMale },
};

void SheepNeedManager::Start()
{
    for (const SolutionList& entry : kLists)
    {
        Solutions& list = this->*entry.list;
        // The need isn't among the registered fields of SheepNeedSolution, so without this each
        // solution would keep the default kEat.
        for (SheepNeedSolution& solution : list)
            solution.need = entry.need;
        // Gives the first draws a random order; otherwise the first entry of a list of three or
        // more could not be drawn first.
        Random::Shuffle(list);
    }
}

// ---------------------------------------------------------------- Pictures

Sprite* SheepNeedManager::GetSpriteForNeed(SheepNeeds need) const
{
    const auto found = std::ranges::find(needSprites, need, &NeedSprites::need);
    return found != needSprites.end() ? found->sprite.get() : nullptr;
}

template <class List> static void MoveToFront(List& list, size_t index)
{
    // Those in front of the chosen one move back by one and the rest stay: A B C D with index 2
    // becomes C A B D.
    std::rotate(list.begin(), list.begin() + static_cast<ptrdiff_t>(index), list.begin() + static_cast<ptrdiff_t>(index) + 1);
}

Sprite* SheepNeedManager::GetRandomFallbackIcon()
{
    if (fallbackSprites.empty())
        return nullptr;
    MoveToFront(fallbackSprites, static_cast<size_t>(GetWeightedRandomIndex(static_cast<int>(fallbackSprites.size()))));
    return fallbackSprites.front();
}

// ---------------------------------------------------------------- Wishes

std::optional<SheepNeeds> SheepNeedManager::GetMostUrgentNeed(const FlockSheep& sheep)
{
    // A need that already has the sheep's attention goes before the order of importance.
    if (sheep.attentionValue)
        return sheep.attentionValue->need;
    std::vector<SheepNeeds> needs = sheep.GetNeedsByImportance(0);
    if (sheep.IsBaby())
        std::erase(needs, SheepNeeds::kLove);
    if (!needs.empty())
        return needs.front();
    return sheep.mood < -25 ? std::optional(SheepNeeds::kPlay) : std::nullopt;
}

SheepNeedManager::Solutions& SheepNeedManager::SolutionsFor(SheepNeeds need, const FlockSheep& sheep)
{
    if (need == SheepNeeds::kLove)
        return sheep.gender() == FlockSheep::SheepGender::Female ? loveSolutionsForFemale : loveSolutionsForMale;
    // The result of the search is dereferenced at once, so a new value of SheepNeeds needs an
    // entry in kLists.
    return this->*std::ranges::find(kLists, need, &SolutionList::need)->list;
}

std::optional<SheepNeedSolution> SheepNeedManager::SelectSheepNeed(const FlockSheep& sheep)
{
    std::optional<SheepNeeds> need = GetMostUrgentNeed(sheep);
    // Wishing for play starts sooner than GetMostUrgentNeed reports it: a sheep without other
    // needs wishes for play at mood -10, while that method waits until the mood is below -25.
    if (!need && sheep.mood < 0)
        need = SheepNeeds::kPlay;
    if (!need)
        return {};

    // Love asks for another sheep: nothing to unlock, and no order to keep.
    const bool isLove = need == SheepNeeds::kLove;
    Solutions& all = SolutionsFor(*need, sheep);
    std::vector<size_t> candidates;
    // The indices keep the order of the list, so the weighting still favours what was wished for
    // longest ago. With A B C D and B unavailable, C is drawn in one of five cases and D in four.
    for (size_t i = 0; i < all.size(); ++i)
        if (isLove || (all[i].IsAvailable() && !(all[i].AdultsOnly && sheep.IsBaby())))
            candidates.push_back(i);
    if (candidates.empty())
        return {};

    const size_t chosen = candidates[static_cast<size_t>(GetWeightedRandomIndex(static_cast<int>(candidates.size())))];
    // Has to be a copy taken before the move, which puts another solution at this index.
    const SheepNeedSolution wish = all[chosen];
    if (!isLove)
        MoveToFront(all, chosen);
    return wish;
}

int SheepNeedManager::GetWeightedRandomIndex(int length)
{
    // A length of 1 gives 0 and a length of 0 gives -1, so callers rule out empty lists first. Of
    // two, either can come, even the same one again.
    if (length < 3)
        return length == 2 ? Random::Int(0, 2) : length - 1;
    int sum = 0;
    for (int i = 0; i < length; ++i)
        sum += i * i;
    // Each index gets as many tickets as its square. Length 4 has 0 + 1 + 4 + 9 = 14: ticket 0
    // gives index 1, tickets 1 to 4 give 2, and 5 to 13 give 3. The upper bound has to be
    // exclusive, since a ticket of 14 would run on to index 4.
    int ticket = Random::Int(0, sum);
    int index = 0;
    while ((ticket -= index * index) >= 0)
        ++index;
    return index;
}
