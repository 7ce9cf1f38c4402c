// Fountain.h
// Lets the fountain's water be seen only between its basins: each of its pictures says from which height to which,
// counted from the child "rotation".
#pragma once

#include "Engine/Core/Behaviour.h"

class Material;
class Transform;

class Fountain : public Behaviour
{
protected:
    void Start() override;
    void Update() override;
    void AppFocus(bool focused) override;
    void Destroyed() override;

private:
    static const ComponentClass<Fountain> registered;
    void SendClippingMatrix() const;

    Ref<Material> material;                             // of the water; set in the template
    Ref<Material> materialInstance;                     // this fountain's own
    Ref<Transform> mClippingReference;
};
