/*
 * Gives the fountain its own copy of the water material and keeps the matrix on it in step with
 * the child "rotation". Start makes the copy and hands it to the water renderers, Update and
 * AppFocus send the matrix again, and Destroyed removes the copy.
 */
#include "Scripts/Items/Fountain.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/World/CustomMeshGeneration/ExtendedSpriteRenderer.h"

const ComponentClass<Fountain> Fountain::registered = ComponentClass<Fountain>("Fountain").Field("material", &Fountain::material);

void Fountain::Start()
{
    const SceneObject* reference = object()->FindNamed("rotation");
    if (!reference || !material)
        return;
    mClippingReference = reference->transform();
    // The matrix belongs to one fountain; on a shared material the last fountain to send its own
    // would set it for the others.
    materialInstance = material->Clone();
    SendClippingMatrix();
    for (ExtendedSpriteRenderer* water : object()->AllInChildren<ExtendedSpriteRenderer>(Inactive::Include))
        water->SetMaterial(materialInstance);
}

void Fountain::SendClippingMatrix() const
{
    if (materialInstance && mClippingReference)
        materialInstance->Set(ShaderID::Matrix, mClippingReference->worldToLocal());
}

void Fountain::Update() { SendClippingMatrix(); }
void Fountain::AppFocus(bool) { SendClippingMatrix(); }

void Fountain::Destroyed()
{
    if (materialInstance)
        Destroy(materialInstance);
}
