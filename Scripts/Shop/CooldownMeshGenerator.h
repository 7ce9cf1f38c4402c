// CooldownMeshGenerator.h
// A square picture that is wiped away like the hand of a clock sweeps, from twelve o'clock on: cooldowns of the
// shop, time limits, the ring of a long press.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class Sprite;

class CooldownMeshGenerator : public Behaviour
{
public:
    enum class TurnDirection
    {
        DirectionCounterClockwise = 0,
        DirectionClockwise = 1,
    };

    Ref<Sprite> sprite;                                 // these two may be set in the template, and before Init
    float radius = 0.5f;                                // half the side of the square

    void Init(Material* material = nullptr);            // none: that of sprites
    // 0 shows all of it, 1 nothing. An opacity other than 1 stays until another one comes or the direction changes.
    void UpdateMesh(float value, float opacity);
    void EnableRenderer(bool enable);
    TurnDirection mTurnDirection() const { return _turnDirection; }
    void setTurnDirection(TurnDirection direction);

private:
    static const ComponentClass<CooldownMeshGenerator> registered;

    CachedMesh mMesh{ "Cooldown_Mesh" };
    TurnDirection _turnDirection = TurnDirection::DirectionCounterClockwise;
    float mOpacity = 1;
};
