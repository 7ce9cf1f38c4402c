// FlexGridLayout.h
// Lays out a shop dialog: square cells in rows and columns on a coloured box with a title, and a module in each cell.
// Which modules there are is told by its template. It takes a part of the screen's height and shrinks to the room
// that it is given. One that scrolls may have more columns than the screen has room for.
//
// Its origin is its middle; lengths are units of the interface camera.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <string>
#include <vector>

class FlexGridModule;
class Material;
class Popup;
class ScrollAreaModule;
class Sprite;
class TextBox;

class FlexGridLayout : public Behaviour
{
public:
    struct ModulePosition
    {
        float X = 0;                                    // the column of its left edge
        float Y = 0;                                    // the row of its top edge
        Ref<SceneObject> ModulePrefab;
    };
    struct Padding
    {
        float top = 0;
        float bottom = 0;
        float left = 0;
        float right = 0;
        float width() const { return left + right; }
        float height() const { return top + bottom; }
    };
    struct FlexGridLayoutData
    {
        Vector2 size;                                   // the room for it
        Popup* popup = nullptr;                         // the dialog that it is in
        SceneObject* backButton = nullptr;              // which closes that
        Resource resourceType = Resource::Gem;
    };

    void Initialize(const FlexGridLayoutData& data);    // once
    void FitInto(Vector2 room);                         // that has changed
    FlexGridModule* GetModuleAtPosition(int x, int y) const;
    void TriggerModuleUpdate();                         // what they show has changed
    void ClosePopup();                                  // the dialog that it is in

    Resource GetResourceType() const { return mResourceType; }
    Vector2 GetSize() const;                            // as it is seen
    ScrollAreaModule* GetScrollModule() const { return mScrollArea; }       // none: it doesn't scroll

    void AddBehindTitle(TextBox& title) const;          // a rim and a shadow

    Ref<Material> TitleMaterial;                        // set in the template, like the next two
    Ref<Material> TextBackgroundBig;                    // behind large texts
    Ref<Material> TextShadowBig;

    ~FlexGridLayout() override;

protected:
    void AfterUpdate() override;
    virtual std::string GetTitle() const = 0;

    static const ComponentClass<FlexGridLayout> registered;

private:
    void CalculateSize();
    void CreateBackground(const FlexGridLayoutData& data);
    void CreateTitle();
    SceneObject* CreateScrollArea();                    // its modules lie on that
    void InitModules();
    void CutOffModules();

    // Set in the template.
    float Rows = 1;
    float Columns = 1;
    bool Scrollable = false;
    std::vector<ModulePosition> Modules;
    float HeightPercentage = 0.5f;                      // of the screen
    float MaxWidthPercentage = 1;                       // of the screen, when it scrolls
    Padding padding;
    Ref<Sprite> StretchBox;
    Ref<Sprite> StretchBoxBackground;
    Ref<Material> BackgroundMaterial;
    Color textColor;
    float maxTextHeight = 0.13f;
    Vector2 textOffset;

    Ref<Popup> popup;
    Resource mResourceType = Resource::Gem;
    std::vector<Ref<FlexGridModule>> mCurrentModules;
    Vector2 mLayoutSize;
    float mModuleSize = 0;                              // the side of a cell
    Ref<ScrollAreaModule> mScrollArea;
    struct Clipped
    {
        Ref<Material> like;
        Ref<Material> copy;                             // none: that look can't be cut off
    };
    std::vector<Clipped> mClipped;
};
