// FlexGridModule.h
// What fills a cell of a shop dialog, or several. It builds its content when the dialog opens, in units of a cell: its
// origin is the cell's upper left corner, y grows upwards.
//
// The template starts from "base_shopmodule".
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"

#include <functional>
#include <string>

class FlexGridLayout;
class Material;
class Sprite;
class SpriteRenderer;
class StretchBox;
class TextBox;

class FlexGridModule : public Behaviour
{
public:
    void InitializeModule(int x, int y, float cellSize, FlexGridLayout& layout);
    virtual void UpdateModule() {}                      // something was bought
    void Shake();                                       // it isn't possible now
    bool IsAt(int x, int y) const { return mGridPosX == x && mGridPosY == y; }

    // So that it just fits: short texts grow.
    static Vector3 GetTextScale(TextBox& text, float maxX, float maxY);

protected:
    virtual void InitModule() = 0;
    bool CanProcessInputs() const;                      // of the dialog

    // ---- parts of its content; a place is their middle
    SceneObject* CreateRoot();                          // in the middle of its cells
    void AddButtonComponents(SceneObject& root, Vector2 size, Vector2 middle, std::function<void()> callback);
    StretchBox* AddBox(SceneObject& root, Vector2 size, float border, Vector3 place, Color color) const;       // a frame with that colour in it
    static SpriteRenderer* AddPicture(SceneObject& root, const char* name, Sprite* sprite, float size, Vector3 place);     // size: of its longer side
    static TextBox* AddText(SceneObject& root, const char* name, const std::string& text, Material* material, Vector2 size, Vector3 place);
    void AddTextShadow(TextBox& text) const;

    static const ComponentClass<FlexGridModule> registered;

    float GridWidth = 1;                                // in cells; set in the template, like the next ones
    float GridHeight = 1;
    Ref<Sprite> stretchBox;
    Ref<Sprite> stretchBoxBackground;
    Ref<Material> defaultMaterial;

    Ref<FlexGridLayout> mParent;
    Ref<SceneObject> mRoot;                             // of its content
    int mGridPosX = -1;
    int mGridPosY = -1;

private:
    Routine TurnToAndFro();
};
