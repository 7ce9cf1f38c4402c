// LevelUpMessage.h
// A new level: a title pops up among bubbles, the bar of experience celebrates, too, and what the level has unlocked
// follows. A tap ends it.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/ItemMessage.h"

#include <functional>

class LevelUpMessage : public ItemMessage
{
public:
    void Initialize() override;
    void PauseMessage() override;
    void UnpauseMessage() override;

protected:
    void Update() override {}                           // its routine knows when it ends
    void Destroyed() override;
    void OnTapped() override;

private:
    static const ComponentClass<LevelUpMessage> registered;

    SceneObject* CreateLevelText(float height);         // "Main" below it is the text
    void CreateBubbles(Vector3 size, int amount, float maxHeight, float minHeight);
    static Vector3 PlaceOnScreen(float height);         // 0 at the bottom, 1 below the banner
    void AddInput(Vector3 size);

    Routine UpdateMessage();
    Routine UpdateBubble(Ref<SceneObject> bubble);
    Routine FadeOut();
    Routine Animate(float seconds, bool whilePaused, std::function<void(float)> show);     // shows parts of it, up to 1
    void TriggerAnimation();                            // of the bar; once

    Ref<SceneObject> mRoot;
    Ref<SceneObject> mLevelText;
    RoutineHandle mUpdateAction;
    bool mTriggeredAnimation = false;
};
