/*
 * Fills the vertex colours of its object's mesh with white when it is created, and does nothing
 * without a mesh.
 */
#include "Scripts/General/AddVertexColorToMesh.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Scripts/General/Constant.h"

const ComponentClass<AddVertexColorToMesh> AddVertexColorToMesh::registered = ComponentClass<AddVertexColorToMesh>("AddVertexColorToMesh");

void AddVertexColorToMesh::Created()
{
    MeshFilter* filter = Get<MeshFilter>();
    if (!filter || !filter->sharedMesh())
        return;
    Mesh& mesh = *filter->mesh();
    // There must be one colour per vertex; earlier colours are replaced.
    mesh.colors.assign(mesh.vertices.size(), Constant::Color::white);
    mesh.Changed();
}
