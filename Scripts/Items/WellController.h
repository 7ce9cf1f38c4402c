// WellController.h
// The well: round, so sheep and fingers meet a cylinder.
#pragma once

#include "Scripts/Items/Prop.h"

class Mesh;

class WellController : public Prop
{
public:
    Vector2 GetOffset(bool isBaby) const override;

protected:
    void Created() override;
    void Destroyed() override;

private:
    static const ComponentClass<WellController> registered;
    Vector3 colliderSize;                               // set in the template
    Ref<Mesh> mMesh;
};
