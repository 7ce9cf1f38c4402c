/*
 * Shows a quest of the social-gaming service as a balloon and pays its reward. InitData keeps the
 * quest, switches the decorations by the reward's type and puts one resource in the body.
 * DestroyBallon reads the same reward data again and gives it to Pay, which is static and needs no
 * balloon.
 */
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/SocialQuestBalloon.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Player/Experience/ExpBubbles.h"
#include "Scripts/Player/Experience/XpBoostManager.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"
#include "SocialGamingManager/SocialGamingManager.h"

using GameObjectsForQuest = SocialQuestBalloon::GameObjectsForQuest;

static const RecordClass<GameObjectsForQuest> record = RecordClass<GameObjectsForQuest>("SocialQuestBalloon.GameObjectsForQuest")
    .Field("value", &GameObjectsForQuest::value)
    .Field("gameObjects", &GameObjectsForQuest::gameObjects);

const ComponentClass<SocialQuestBalloon> SocialQuestBalloon::registered = ComponentClass<SocialQuestBalloon>("SocialQuestBalloon")
    .Base<BalloonModule>()
    .Field("gameObjectsForQuest", &SocialQuestBalloon::gameObjectsForQuest);

// InitData shows the first of these with an amount above 0, while Pay hands out all of them. A
// reward of 20 wool and 5 wood shows 20 wool and pays both. A resource that isn't listed is
// neither shown nor paid.
static constexpr Resource kRewards[] = { Resource::Gem, Resource::HappyStars, Resource::Wool, Resource::Wood, Resource::Petal };

void GameObjectsForQuest::SetActiveByType(int type) const
{
    // Objects are switched off as well as on, so a balloon that is used again loses its former
    // decoration. An object listed under two values would follow the later entry.
    for (const Ref<SceneObject>& object : gameObjects)
        object->setActive(type == value);
}

// The service knows the quest; the pasture needn't remember the balloon.
void SocialQuestBalloon::InitData(const Quest& quest)
{
    mQuest = quest;
    NeedsNoTutorial();
    if (auto* mark = Get<SaveGameObjectPool>())
        mark->save = false;
    const ResourcePackage reward(quest->RewardData);
    for (const GameObjectsForQuest& decoration : gameObjectsForQuest)
        decoration.SetActiveByType(reward.GetInfo(ResourcePackage::TYPE_IDENTIFIER));
    for (const Resource resource : kRewards)
        if (const int amount = reward.GetAmount(resource); amount > 0)
            return ShowRewards(GlobalGameObjects::ResourceManager()->GetResourceIcon(resource), amount, 0.45f);
}

void SocialQuestBalloon::ShowPopup(Vector2) { kzutil::SocialGamingManager::Instance()->ShowQuest(mQuest->QuestIdentifier); }

void SocialQuestBalloon::DestroyBallon(bool success)
{
    if (success && !IsPopping())
        Pay(ResourcePackage(mQuest->RewardData), RewardPoint());
    HideRewards();
    BalloonModule::DestroyBallon(success);
}

void SocialQuestBalloon::Pay(const ResourcePackage& reward, Vector3 place)
{
    // Experience is an info of the package and not a resource, so the loop below doesn't cover it.
    // Only experience is boosted.
    if (const int experience = reward.GetInfo(ResourcePackage::EXPERIENCE_IDENTIFIER); experience > 0)
        ExpBubbles::Spawn(XpBoostManager::GetBoostedExperience(experience), place);
    for (const Resource resource : kRewards)
        if (const int amount = reward.GetAmount(resource); amount > 0)
            PayResource(resource, amount, place);
}
