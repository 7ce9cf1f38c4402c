#include "Scripts/Items/DecayHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/Tutorial/TutorialSystem.h"

const ComponentClass<DecayHandler> DecayHandler::registered = ComponentClass<DecayHandler>("DecayHandler")
    .Interface<ISavegameSerializeable>()
    .Interface<IPoolable>()
    .Interface<IActivatableOnTap>()
    .Field("completeObject", &DecayHandler::completeObject)
    .Field("brokenObject", &DecayHandler::brokenObject)
    .Field("decayParticle", &DecayHandler::decayParticle)
    .Field("completeScripts", &DecayHandler::completeScripts)
    .Field("minutesToDecay", &DecayHandler::minutesToDecay)
    .Field("minutesToBeRemoved", &DecayHandler::minutesToBeRemoved)
    .Field("durabilityUsePerActivation", &DecayHandler::durabilityUsePerActivation)
    .Saved("decayValue", &DecayHandler::decayValue, &DecayHandler::setDecayValue);

static constexpr float kBroken = 0.001f;

bool DecayHandler::isDecayed() const { return _decayValue <= kBroken; }

void DecayHandler::setDecayValue(float value)
{
    const bool wasDecayed = isDecayed();
    _decayValue = value;
    if (wasDecayed == isDecayed())
        return;
    TutorialSystem::OnObjectRemoved(object());
    if (!isDecayed())
        return;
    OnDecayed();
    ObjectDecayed();
}

void DecayHandler::OnObjectUse(float) {}
void DecayHandler::ShowDecayBar(float) {}
void DecayHandler::ShowDecayBar(bool) {}
void DecayHandler::HideDecayBar(bool) {}

void DecayHandler::OnActivated() { setDecayValue(1); }
void DecayHandler::OnDeactivated() {}
bool DecayHandler::OnTapSuccess(Vector2, bool, ActivatedByInputMethod) { return false; }
void DecayHandler::Init() {}
void DecayHandler::RequestRebuild(Vector2) {}
void DecayHandler::OnRebuild() {}
void DecayHandler::Destroyed() {}
