// SheepChallengeHandler.h
// A sheep that may have a challenge for the player. A mark above its head says so, and a tap on the mark or on the
// sheep brings the offer. The ChallengeController decides which sheep it is.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/Interact/InputHandlers/InputModules/IActivatableOnTap.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class SheepPartHead;

class SheepChallengeHandler : public Behaviour, public IActivatableOnTap, public ISavegameSerializeable
{
public:
    bool AddExclamationMark();                                  // false: it has one
    void RemoveExclamationMark();
    bool hasExclamationMark() const { return mCarrier; }        // saved
    void setHasExclamationMark(bool shown);
    bool hasChallenge() const { return hasExclamationMark(); }

    bool hasTutorial() const { return _hasTutorial; }           // a lesson points at this sheep: it makes no offers
    void setHasTutorial(bool hasTutorial);

    void ActivateChallenge();                                   // as if it had been tapped
    bool IsThinking() const;                                    // of a need or a wish, above its head: what else is there makes room

    int GetPriority() const override { return 400; }
    bool OnTapBegan(Vector2, ActivatedByInputMethod) override { return false; }
    bool OnTapSuccess(Vector2 screenPosition, bool justCleanUp, ActivatedByInputMethod inputMethod) override;
    bool ReceiveHitEvents() const override { return true; }
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Enabled() override;
    void AfterUpdate() override;
    void Disabled() override;

private:
    static const ComponentClass<SheepChallengeHandler> registered;
    static constexpr Vector3 offset{ 0, 0.7f, 0.1f };           // above the head

    Routine Activate();

    Ref<SceneObject> mCarrier;                                  // the mark
    Ref<SheepPartHead> displayTarget;
    float mAside = 0;                                           // how far the mark has moved towards the sheep's back
    bool _hasTutorial = false;
};
