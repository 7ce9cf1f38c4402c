// CloudShadowMeshGenerator.h
// The shadow of a cloud. It is larger and stronger the lower the cloud hangs, and whatever stands in it is darker
// and cooler.
#pragma once

#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/ShadowMeshGenerator.h"

class ShadowZone;
class WorldConstraints;

class CloudShadowMeshGenerator : public ShadowMeshGenerator
{
public:
    void SetSize(Vector2 size);                             // width and depth
    void ActivateShadowZone() { SetShadowZone(true); }
    void DeactivateShadowZone() { SetShadowZone(false); }   // it darkens and cools nothing

protected:
    void Init() override;
    void UpdateUvs(Vector3 position, float height) override;

private:
    void SetShadowZone(bool active);
    static const ComponentClass<CloudShadowMeshGenerator> registered;

    float maximumShadowSizeModificator = 2;                 // so many times smaller and fainter it is when the cloud is up in its layer
    Ref<WorldConstraints> mConstraints;
    Ref<ShadowZone> mShadowZone;
    bool mShadowZoneActiveOnStart = true;
};
