#include "Scripts/Items/DefaultDecayHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Tutorial/SpeechBubbleAnchor.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ItemSpawner.h"

const ComponentClass<DefaultDecayHandler> DefaultDecayHandler::registered =
    ComponentClass<DefaultDecayHandler>("DefaultDecayHandler").Base<DecayHandler>();

class AdventureEnd;

// Ten minutes leave their mark at once, now and then: a fence of one evening doesn't fall down in one minute. Who
// speaks in the story stays whole until it is told.
void DefaultDecayHandler::Update()
{
    static constexpr float kSecondsAtOnce = 600;
    DecayHandler::Update();
    if (Random::Chance(Time::DeltaTime() / kSecondsAtOnce) && (!Get<SpeechBubbleAnchor>() || TutorialSystem::IsTutorialFinished<AdventureEnd>()))
        OnObjectActive(kSecondsAtOnce);
}

void DefaultDecayHandler::OnDecayed()
{
    if (IsPlayed())
        Sound::Play("ObjectDestroy", { .position = transform()->position() });
    if (auto* spawner = Get<ItemSpawner>())
        spawner->Reset();
}
