// ExpBubbles.h
// Experience on its way: a bubble that swings from where it was earned to the player's level at the top of the screen.
// It counts when it arrives.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class ExpBubbles : public Behaviour, public ISavegameSerializeable
{
public:
    static void Spawn(int amount, Vector3 position);            // all of it, in no more bubbles than may fly at once
    void Init(Vector3 position, int exp);
    void Arrive();                                              // now

    // ---- saved: those on their way fly on
    Vector3 startingPosition;
    float timer = 0;                                    // 1: it has arrived
    float duration = 1;                                 // seconds
    float amplitude = 0;                                // of its swinging
    float waves = 0;                                    // halves of one
    float offset = 0;
    int expValue = 0;

    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Update() override;

private:
    static const ComponentClass<ExpBubbles> registered;
    static Vector3 GetTargetPosition();

    static Vector3 targetPosition;
};
