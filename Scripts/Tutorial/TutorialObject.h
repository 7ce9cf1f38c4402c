// TutorialObject.h
// A thing of the world that a tutorial or a step of the adventure is about. While it stands there they find it by its
// name: TutorialSystem::GetTutorialObject("Winter_Train").
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <string>

class TutorialObject : public Behaviour, public IPoolable, public ISavegameSerializeable
{
public:
    const std::string& tutorialName() const { return _tutorialName; }
    void setTutorialName(const std::string& name);

    void AddTutorialObject();
    void RemoveTutorialObject();
    bool CheckInsidePastureX() const;

    void OnActivated() override {}
    void OnDeactivated() override { RemoveTutorialObject(); }
    int GetPoolPriority() const override { return 1; }
    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override;
    void Update() override;
    void Destroyed() override;

    static const ComponentClass<TutorialObject> registered;

    bool isValid = true;                                // else nobody finds it

private:
    bool checkInsidePastureX = false;                   // set in the template: only on the player's own land
    std::string _tutorialName;                          // set in the template; empty: it has none
    bool mRegistered = false;
    bool mRefused = false;                              // another one has the name
};
