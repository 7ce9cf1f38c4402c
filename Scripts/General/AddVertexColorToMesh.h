// AddVertexColorToMesh.h
// Gives the mesh of its object white corners, for shaders that multiply by them.
#pragma once

#include "Engine/Core/Behaviour.h"

class AddVertexColorToMesh : public Behaviour
{
protected:
    void Created() override;

private:
    static const ComponentClass<AddVertexColorToMesh> registered;
};
