/*
 * Gives a well one eight-sided mesh for both its solid collider and its input shape; it's built in
 * Created, owned here and destroyed in Destroyed.
 */
#include "Scripts/Items/WellController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Physics/MeshCollider.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/World/CustomMeshGeneration/Cylinder.h"

const ComponentClass<WellController> WellController::registered = ComponentClass<WellController>("WellController")
    .Base<Prop>()
    .Field("colliderSize", &WellController::colliderSize);

Vector2 WellController::GetOffset(bool isBaby) const { return { isBaby ? 1.2f : 1.75f, 0.3f }; }

void WellController::Created()
{
    // Radii are half the size: 3, 2, 4 makes radii of 1.5 and 2, and a height of 2.
    mMesh = Cylinder::CreateCylinder(8, colliderSize.x / 2, colliderSize.z / 2, colliderSize.y);
    if (auto* solid = Get<MeshCollider>())
        solid->setMesh(mMesh);
    InputCollider::AddShape(*object(), mMesh).setTag("IgnoreInputArea");
}

void WellController::Destroyed() { Destroy(mMesh); }
