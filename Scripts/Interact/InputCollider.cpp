/*
 * Gives an object an extra child that is nothing but a trigger of the given shape, with an
 * InputCollider that leads back to the object's own handler.
 */
#include "Scripts/Interact/InputCollider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/MeshCollider.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

const ComponentClass<InputCollider> InputCollider::registered = ComponentClass<InputCollider>("InputCollider").Field("handler", &InputCollider::handler);

SceneObject& InputCollider::AddShape(SceneObject& object, Mesh* shape)
{
    SceneObject* input = SceneObject::Create("InputMesh");
    input->SetParent(&object, Keep::Local);
    input->setLayer(LayerID::RaycastOnly);
    auto* touched = input->Add<MeshCollider>();
    touched->setConvex(true);
    touched->setTrigger(true);
    touched->setMesh(shape);
    // Looked up once, here: the object must have its InputHandler before the shape is added.
    input->Add<InputCollider>()->handler = object.Get<InputHandler>();
    return *input;
}
