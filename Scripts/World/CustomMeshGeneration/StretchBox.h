// StretchBox.h
// A box of any size from one small picture: cut into nine pieces, its corners keep their shape. Its
// origin is the lower left corner.
//
//     StretchBox* box = StretchBox::Create(2, 1, 0.3f, sprite, material)->PlaceOn(parent, { -1, -0.5f });
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Maths/Color.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class Material;
class Sprite;
class SpriteRenderer;

class StretchBox : public Component
{
public:
    // On an object of its own, "StretchBox". The border is three times as high as a corner. With a material
    // instance the box has its own copy, which may be coloured or faded without changing other boxes.
    static StretchBox* Create(float width, float height, float borderSize, Sprite* stretchBoxSprite, Material* material,
        bool createNewMaterialInstance = false);
    ~StretchBox() override;

    StretchBox* PlaceOn(SceneObject* parent, Vector3 localPosition);            // and on its layer
    void AddCollider();                                         // as large as the box is now
    // A picture on the box: where, and how long its longer side is.
    SpriteRenderer* AddIcon(Sprite* icon, Vector3 localPosition, float size);

    float width() const { return mWidth; }
    void setWidth(float width) { mWidth = width; }              // shows with the next RecalculateMesh
    float height() const { return mHeight; }
    void setHeight(float height) { mHeight = height; }
    void SetSize(float width, float height);                    // shows at once
    Color GetColor() const { return mColor; }
    void SetColor(Color color);
    void RecalculateMesh();

private:
    void FieldsSet() override;
    static const ComponentClass<StretchBox> registered;

    float mWidth = 1;
    float mHeight = 1;
    float mBorderSize = 0.3f;
    Color mColor;
    Ref<Sprite> mStretchBoxSprite;
    bool mNewMaterialInstance = false;
    Ref<Material> mOwnMaterial;
    CachedMesh mMesh{ "Stretchbox_Mesh" };
};
