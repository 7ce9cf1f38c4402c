// QuestSolvedMessage.h
// A challenge is solved. Its balloon comes to the front, and pays when the message ends or when it is tapped.
//
// The reward stays owed by the ChallengeController until then. When the player leaves, also while the message still
// waits for its turn, it is paid at once.
#pragma once

#include "Scripts/MessageSystem/IMessageType.h"
#include "Scripts/SaveGame/ISaveGameObserver.h"

#include <memory>

class Challenge;
class ChallengeBalloon;

class QuestSolvedMessage : public IMessageType, public ISaveGameObserver
{
public:
    void SetChallenge(const std::shared_ptr<Challenge>& solved);
    void Initialize() override;
    void PauseMessage() override;
    void UnpauseMessage() override;
    void PreSaveGame(SaveGameManager::SaveEventType saveType) override;

protected:
    void Update() override {}                                   // its routine knows when it ends
    void OnTapped() override;
    void RemoveObject() override;

private:
    static const ComponentClass<QuestSolvedMessage> registered;

    SceneObject* CreateIcon(SceneObject& bar) const;
    void OnBalloonTapped();
    void Pay();                                                 // through the balloon; once
    void MoveBalloon(Vector3 start, float part);
    Vector3 GetBalloonTargetPosition() const;
    Routine UpdateMessage();
    Routine FadeOut();

    std::shared_ptr<Challenge> challenge;
    Ref<SceneObject> mRoot;
    Ref<ChallengeBalloon> mChallengeBalloon;
    RoutineHandle mUpdateAction;
};
