// ExtendedSpriteRenderer.h
// Draws a sprite as a mesh whose second uv channel tells the shader two numbers more, such as how far
// the colours are washed out.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class Material;
class Transform;

class ExtendedSpriteRenderer : public Behaviour
{
public:
    NAMED_ENUM(ModuleType, kModuleNone = 0, kModuleClipping = 1);

    class Sprite* Sprite() const { return sprite; }
    void SetSprite(class Sprite* newSprite);
    ::Color Color() const { return color; }
    void SetColor(::Color newColor);
    class Material* Material() const { return material; }
    void SetMaterial(class Material* newMaterial);
    Vector4 Data() const { return data; }
    void SetData(Vector4 newData);
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);
    const std::string& SortingLayer() const { return sortingLayer; }
    void SetSortingLayer(const std::string& layer);

    void UpdateMesh();
    void UpdateMeshRendererData();
    Transform* GetReferenceTransform() const;                   // the own one unless the scene names another
    CachedMesh& GetMesh() { return mMesh; }

protected:
    void Created() override;
    void AppFocus(bool focused) override;

private:
    static const ComponentClass<ExtendedSpriteRenderer> registered;

    Ref<class Sprite> sprite;
    ::Color color;
    Ref<class Material> material;
    int sortingOrder = 0;
    std::string sortingLayer;
    Ref<Transform> referenceTransform;
    Vector4 data;
    ModuleType moduleType = ModuleType::kModuleNone;
    CachedMesh mMesh{ "SpriteMesh" };
};
