// EverydayChallenges.h
// Challenges that differ only in their numbers: each is a row of a table.
//
//     CHALLENGE(ChallengeSheepEat,
//         .text = "T_CHALLENGE_DESC_SHEEP_EAT",
//         .target = [](int difficulty) { return difficulty / 2 + 2; },
//         .reward = [](int, int target) { return target; })
//
// One with rules of its own derives from EverydayChallenge, overrides what it needs and signs in with an EverydayRow.
#pragma once

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/World/Environments/Environments.h"

struct EverydayRules
{
    const char* text;                                       // a key; {number} becomes the target
    int (*target)(int difficulty) = [](int) { return 1; };  // the difficulty is 1 to 10
    int (*reward)(int difficulty, int target) = [](int, int) { return 1; };
    int (*priority)() = [] { return Challenge::PRIORITY_DEFAULT; };
    bool (*available)(int target) = [](int) { return true; };       // the target that it would have now
    Environments place = Environments::kUndefined;          // that the text names, since it can't be done anywhere else
};

std::string DescribeTask(const EverydayRules& rules);

template <class T> class EverydayChallenge : public Challenge
{
public:
    inline static EverydayRules rules;

    std::string GetChallengeDescription() const override { return DescribeTask(rules); }
    int GetAmountOfRepititions(float difficulty) const override { return rules.target(static_cast<int>(difficulty)); }
    int GetRewardAmount(float difficulty) const override { return rules.reward(static_cast<int>(difficulty), GetAmountOfRepititions(difficulty)); }
    int GetPriority() const override { return rules.priority(); }
    bool IsAvailable() const override { return rules.available(GetAmountOfRepititions(ChallengeController::GetDifficulty())); }
};

// Signs the class in.
template <class T> class EverydayRow : public PlainClass<T>
{
public:
    EverydayRow(const char* name, const EverydayRules& rules) : PlainClass<T>(name)
    {
        this->template Base<Challenge>();
        T::rules = rules;
    }
};

#define CHALLENGE(Name, ...)                                \
    class Name : public EverydayChallenge<Name> {};         \
    static const EverydayRow<Name> row##Name = { #Name, { __VA_ARGS__ } };
