// SocialQuestBalloon.h
// A quest of the social-gaming service that runs: its reward is in the balloon. A tap opens the service's page of it.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/Balloons/BalloonModule.h"
#include "Scripts/Social/ResourcePackage.h"
#include "SocialGamingManager/SocialGaming.h"

class SocialQuestBalloon : public BalloonModule
{
public:
    using Quest = std::shared_ptr<const kzutil::SocialGaming::Quest>;

    // What hangs on the balloon for one type of quest.
    struct GameObjectsForQuest
    {
        int value = 0;                          // the type
        std::vector<Ref<SceneObject>> gameObjects;

        void SetActiveByType(int type) const;
    };

    void InitData(const Quest& quest);
    const Quest& quest() const { return mQuest; }
    void DestroyBallon(bool success) override;
    static void Pay(const ResourcePackage& reward, Vector3 place);

protected:
    void ShowPopup(Vector2 screenPosition) override;

private:
    static const ComponentClass<SocialQuestBalloon> registered;

    std::vector<GameObjectsForQuest> gameObjectsForQuest;
    Quest mQuest;
};
