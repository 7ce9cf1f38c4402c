/*
 * Gives modules their place in the grid and the tools to build their content. InitializeModule
 * stores the layout and the cell, lets the derived class build through InitModule, and then scales
 * the result to the size of a cell; so the builders work in cells throughout. Derived classes call
 * CreateRoot first and hang boxes, pictures, texts and the button on it. Shake turns that same
 * root.
 */
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

const ComponentClass<FlexGridModule> FlexGridModule::registered = ComponentClass<FlexGridModule>("FlexGridModule")
    .Field("GridWidth", &FlexGridModule::GridWidth)
    .Field("GridHeight", &FlexGridModule::GridHeight)
    .Field("stretchBox", &FlexGridModule::stretchBox)
    .Field("stretchBoxBackground", &FlexGridModule::stretchBoxBackground)
    .Field("defaultMaterial", &FlexGridModule::defaultMaterial);

// mParent has to be set before InitModule, which reaches the scroll area and the title materials
// through it. The scale leaves z at 1, so the small depth steps between parts don't depend on the
// size of a cell.
void FlexGridModule::InitializeModule(int x, int y, float cellSize, FlexGridLayout& layout)
{
    mParent = &layout;
    mGridPosX = x;
    mGridPosY = y;
    // typeid of the object itself yields the derived class, so the name tells which module it is.
    object()->setName(ClassInfo::OfType(typeid(*this)).shortName());
    InitModule();
    transform()->setLocalScale({ cellSize, cellSize, 1 });
}

// Without a popup above it, a module takes no input.
bool FlexGridModule::CanProcessInputs() const
{
    const Popup* popup = object()->InParents<Popup>();
    return popup && popup->CanProcessInputs();
}

SceneObject* FlexGridModule::CreateRoot()
{
    mRoot = SceneObject::Create("Root", object());
    mRoot->setLayer(object()->layer());
    // From the upper left corner to the middle: 2 by 1 cells give (1, -0.5). Shake therefore turns
    // the content about its middle.
    mRoot->transform()->setLocalPosition({ GridWidth / 2, -GridHeight / 2, 0 });
    return mRoot;
}

void FlexGridModule::AddButtonComponents(SceneObject& root, Vector2 size, Vector2 middle, std::function<void()> callback)
{
    auto* collider = root.Add<BoxCollider>();
    collider->setSize({ size, 0.2f });
    // Lies in front of the content's plane, from -0.3 to -0.1 in depth.
    collider->setCenter({ middle, -0.2f });
    root.Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS + 100);
    root.Add<ButtonInputHandler>()->OnInputEnd.Add(std::move(callback));
    // Only in a dialog that scrolls, so that a drag starting on the button can reach the scroll
    // area.
    if (ScrollAreaModule* area = mParent->GetScrollModule())
        root.Add<ScrollableButton>()->scrollArea = area;
}

// Returns the coloured box, not the frame behind it, so a later SetColor leaves the frame as it
// is. A size of 1 by 0.3 around (0, 0, -0.1) starts at (-0.5, -0.15), with the colour at depth
// -0.15.
StretchBox* FlexGridModule::AddBox(SceneObject& root, Vector2 size, float border, Vector3 place, Color color) const
{
    const Vector3 corner = place - Vector3(size / 2);
    StretchBox::Create(size.x, size.y, border, stretchBoxBackground, defaultMaterial)->PlaceOn(&root, corner);
    StretchBox* box = StretchBox::Create(size.x, size.y, border, stretchBox, defaultMaterial)->PlaceOn(&root, corner - Vector3(0, 0, 0.05f));
    box->SetColor(color);
    return box;
}

SpriteRenderer* FlexGridModule::AddPicture(SceneObject& root, const char* name, Sprite* sprite, float size, Vector3 place)
{
    SceneObject* picture = SceneObject::Create(name, &root);
    picture->setLayer(root.layer());
    picture->transform()->setLocalPosition(place);
    auto* renderer = picture->Add<SpriteRenderer>();
    renderer->setSprite(sprite);
    // The longer side becomes size and the proportions stay: a sprite of 2 by 1 with size 0.5 is
    // scaled by 0.25, to 0.5 by 0.25. Without a sprite there's nothing to measure, and the scale
    // isn't touched.
    if (sprite)
        picture->transform()->setLocalScale(Vector3::one() * (size / std::max(sprite->size().x, sprite->size().y)));
    return renderer;
}

TextBox* FlexGridModule::AddText(SceneObject& root, const char* name, const std::string& text, Material* material, Vector2 size, Vector3 place)
{
    SceneObject* object = SceneObject::Create(name, &root);
    object->setLayer(root.layer());
    object->transform()->setLocalPosition(place);
    TextBox* box = Helper::CreateText(*object, material, text);
    // The text must exist before it can be measured. size is a limit; usually one side stays below
    // it.
    object->transform()->setLocalScale(GetTextScale(*box, size.x, size.y));
    return box;
}

void FlexGridModule::AddTextShadow(TextBox& text) const { Helper::CreateTextShadow(text, mParent->TextShadowBig, { 0, -0.03f }, 0); }

Vector3 FlexGridModule::GetTextScale(TextBox& text, float maxX, float maxY)
{
    const Vector3 size = text.meshBounds().size();
    // The tighter side decides: a mesh of 4 by 1 in 2 by 1 gets 0.5. An empty text has no extent
    // and would divide by zero, so it keeps a scale of one.
    return size.x > 0 && size.y > 0 ? Vector3::one() * std::min(maxX / size.x, maxY / size.y) : Vector3::one();
}

// ---------------------------------------------------------------- A no

void FlexGridModule::Shake()
{
    // A shake that still runs is replaced; two at once would both write the angle.
    StopRoutine("Shake");
    StartRoutine("Shake", TurnToAndFro());
}

Routine FlexGridModule::TurnToAndFro()
{
    constexpr float kDuration = 0.75f;
    constexpr float kShakes = 4;
    constexpr float kAngle = 10;
    for (float time = 0; time < kDuration; co_await NextFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        // Held at 1, or a long last frame would make the fading factor below negative.
        const float part = std::min(time / kDuration, 1.f);
        // Two full swings that die away evenly. The first peak comes at an eighth of the time with
        // 10 * 7/8 = 8.75 degrees, the next to the other side at three eighths with 6.25.
        mRoot->transform()->setLocalEulerAngles({ 0, 0, std::sin(part * kShakes * std::numbers::pi_v<float>) * kAngle * (1 - part) });
    }
    mRoot->transform()->setLocalEulerAngles({});
}
