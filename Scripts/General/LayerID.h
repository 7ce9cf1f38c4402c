// LayerID.h
// The numbers of the layers that the code names; -1 for one that the project lacks.
#pragma once

struct LayerID
{
    static const int Default;
    static const int UI;
    static const int RaycastOnly;
    static const int ExcludeFromScreenshot;
    static const int ColorZone;
    static const int Terrain;
    static const int CollisionObject3D;
};
