/*
 * Builds a challenge's text from its row: the translated task alone, or set into a sentence with
 * the place's name.
 */
#include "Scripts/Challenge/EverydayChallenges.h"

#include "Scripts/World/Environments/EnvironmentData.h"

std::string DescribeTask(const EverydayRules& rules)
{
    const std::string task = kzutil::Language::Get(rules.text);
    if (rules.place == Environments::kUndefined)
        return task;
    return kzutil::Language::GetStringWithParams({ "T_CHALLENGE_PLACE", "name", EnvironmentData::GetName(rules.place), "task", task });
}
