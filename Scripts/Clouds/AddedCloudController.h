// AddedCloudController.h
// The puffs around a cloud: they show how much larger it is than its picture says, and trail behind when it moves.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/ObjectPool/IResetable.h"

#include <array>
#include <vector>

class Material;
class Sprite;

namespace Cloud
{
class AddedCloudController : public Behaviour, public IResetable
{
public:
    void UpdateAddedClouds();                               // the cloud has another size
    void DestroyAddedClouds();
    void Reset() override { DestroyAddedClouds(); }
    int Count(SizeCategory kind) const;                     // puffs of that kind

protected:
    void Start() override;
    void AfterUpdate() override;

private:
    static const ComponentClass<AddedCloudController> registered;
};
}
