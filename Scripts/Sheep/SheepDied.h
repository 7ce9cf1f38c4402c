// SheepDied.h
// What becomes of a dead sheep: its wool rises to the sky piece by piece and is a cloud from then on, the darker the
// wool was the heavier a one.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <vector>

class SpriteRenderer;

class SheepDied : public Behaviour, public IPoolable
{
public:
    void SetColor(Color color);                                 // of all its sprites
    void RiseToSky(Color sheepColor);
    void Arrive();                                              // at once; nothing happens when it hasn't begun to rise

    void OnActivated() override;
    void OnDeactivated() override;

protected:
    void Update() override;

private:
    static const ComponentClass<SheepDied> registered;

    struct SheepCloudAdditionalInformation                      // a sprite on its way
    {
        Ref<SpriteRenderer> spriteRenderer;
        float riseDelay = 0;                                    // seconds until it rises; its colour changes at once
        float riseTimer = 0;
        float targetRiseTime = 0;
        float decolorationTimer = 0;
        float targetDecolorationTime = 0;
        Vector3 startingPosition;
        Vector3 targetPosition;
        Color startingColor;
        Color targetColor;
        bool isInSky = false;                                   // drawn among the clouds
    };
    static void Move(SheepCloudAdditionalInformation& sprite);

    // Seconds; set in the template.
    float RiseToSkyMaximumDelay = 2;
    float MaximumRiseTime = 4;
    float MinimumRiseTime = 2;
    float MaximumDecolorationTime = 1.5f;
    float MinimumDecolorationTime = 1;

    std::vector<SheepCloudAdditionalInformation> mAllCloudInformations;
    Vector3 targetCloudPosition;
    int mMergedCloudsize = 0;
};
