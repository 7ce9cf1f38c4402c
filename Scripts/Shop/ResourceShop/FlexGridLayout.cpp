/*
 * Builds the dialog from outer box to inner modules. Initialize fixes the lengths first, because
 * the box, the title, the scroll window and the cells are measured from mLayoutSize and
 * mModuleSize. Each entry of Modules is then copied into its cell and builds its own content. When
 * the dialog scrolls, the modules hang below a window instead of the layout itself, and their
 * materials are exchanged for copies that end at its edges. Fitting into the room is a scale on
 * top, so the lengths stay as computed.
 */
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Shop/ResourceShop/FlexGridModule.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>

static const RecordClass<FlexGridLayout::ModulePosition> positionRecord = RecordClass<FlexGridLayout::ModulePosition>("ModulePosition")
    .Field("X", &FlexGridLayout::ModulePosition::X)
    .Field("Y", &FlexGridLayout::ModulePosition::Y)
    .Field("ModulePrefab", &FlexGridLayout::ModulePosition::ModulePrefab);
static const RecordClass<FlexGridLayout::Padding> paddingRecord = RecordClass<FlexGridLayout::Padding>("Padding")
    .Field("top", &FlexGridLayout::Padding::top)
    .Field("bottom", &FlexGridLayout::Padding::bottom)
    .Field("left", &FlexGridLayout::Padding::left)
    .Field("right", &FlexGridLayout::Padding::right);

// Names the values that come from the template. What Initialize works out, such as mModuleSize,
// isn't among them.
const ComponentClass<FlexGridLayout> FlexGridLayout::registered = ComponentClass<FlexGridLayout>("FlexGridLayout")
    .Field("Rows", &FlexGridLayout::Rows)
    .Field("Columns", &FlexGridLayout::Columns)
    .Field("Scrollable", &FlexGridLayout::Scrollable)
    .Field("Modules", &FlexGridLayout::Modules)
    .Field("HeightPercentage", &FlexGridLayout::HeightPercentage)
    .Field("MaxWidthPercentage", &FlexGridLayout::MaxWidthPercentage)
    .Field("padding", &FlexGridLayout::padding)
    .Field("StretchBox", &FlexGridLayout::StretchBox)
    .Field("StretchBoxBackground", &FlexGridLayout::StretchBoxBackground)
    .Field("BackgroundMaterial", &FlexGridLayout::BackgroundMaterial)
    .Field("TextBackgroundBig", &FlexGridLayout::TextBackgroundBig)
    .Field("TextShadowBig", &FlexGridLayout::TextShadowBig)
    .Field("TitleMaterial", &FlexGridLayout::TitleMaterial)
    .Field("textColor", &FlexGridLayout::textColor)
    .Field("maxTextHeight", &FlexGridLayout::maxTextHeight)
    .Field("textOffset", &FlexGridLayout::textOffset);

// The order matters: the size comes before whatever is measured by it, and the layer is set once
// the children are there to receive it. data.backButton must not be null.
void FlexGridLayout::Initialize(const FlexGridLayoutData& data)
{
    popup = data.popup;
    mResourceType = data.resourceType;
    CalculateSize();
    CreateBackground(data);
    CreateTitle();
    InitModules();
    object()->SetLayer(LayerID::UI, true);
    FitInto(data.size);
}

void FlexGridLayout::FitInto(Vector2 room)
{
    // Sets the scale anew from the unscaled size, so repeated calls don't add up. A layout of 2 by
    // 1 in a room of 1.5 by 1 gets min(1, 0.75, 1) = 0.75. The 1 keeps it from growing in a larger
    // room.
    transform()->setLocalScale(Vector3::one() * std::min({ 1.f, room.x / mLayoutSize.x, room.y / mLayoutSize.y }));
}

// Height decides the side of a cell, and that decides the width. With a height of 1.2, 0.2 of
// padding above and below together and 2 rows, a cell is 0.5; 5 columns and 0.1 of side padding
// make 2.6. Rows must not be 0.
void FlexGridLayout::CalculateSize()
{
    mLayoutSize.y = Popup::GetScreenWorldHeight() * HeightPercentage;
    mModuleSize = (mLayoutSize.y - padding.height()) / Rows;
    mLayoutSize.x = mModuleSize * Columns + padding.width();
    // Only the window gets narrower here; cells keep their size, and the columns that no longer
    // fit become the way to scroll.
    if (Scrollable)
        mLayoutSize.x = std::min(mLayoutSize.x, Popup::GetScreenWorldWidth() * MaxWidthPercentage);
}

void FlexGridLayout::CreateBackground(const FlexGridLayoutData& data)
{
    // Taken from the room's height, not from the layout's own. It sets the border of both boxes
    // and the size of the back button, so these stay in proportion.
    const float border = data.size.y / Config::GetAvailableScreenHeight(true) / 7 * 0.8f;
    // A StretchBox is placed by its lower left corner, hence half the size to the left and down.
    // The leading :: is needed because the member StretchBox, a sprite, hides the class of that
    // name.
    const Vector2 corner = mLayoutSize / -2;
    ::StretchBox::Create(mLayoutSize.x, mLayoutSize.y, 2 * border, StretchBoxBackground, BackgroundMaterial)->PlaceOn(object(), { corner, 0 });
    ::StretchBox::Create(mLayoutSize.x, mLayoutSize.y, 2 * border, StretchBox, BackgroundMaterial)
        ->PlaceOn(object(), { corner, -0.05f })
        ->SetColor(GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(mResourceType).popupColor);

    // The button becomes a child, so FitInto scales it too. It sits at the upper right corner, a
    // sixth of the border inwards.
    Transform& button = *data.backButton->transform();
    button.SetParent(transform(), Keep::Local);
    button.setLocalPosition({ mLayoutSize / 2 - Vector2(border / 6, border / 6), -0.1f });
    button.setLocalScale(Vector3::one() * border);
}

void FlexGridLayout::CreateTitle()
{
    SceneObject* title = SceneObject::Create("Title", object());
    TextBox* text = Helper::CreateText(*title, TitleMaterial, GetTitle());
    text->setColor(textColor);
    title->transform()->setLocalScale(FlexGridModule::GetTextScale(*text, 0.6f * mLayoutSize.x, maxTextHeight));
    // The lower edge of the tallest possible title rests on the upper edge of the cells. With a
    // height of 1.2, padding.top 0.2 and maxTextHeight 0.13 its middle is at 0.6 - 0.2 + 0.065 =
    // 0.465, before textOffset.y.
    title->transform()->setLocalPosition({ 0, mLayoutSize.y / 2 - padding.top + maxTextHeight / 2 + textOffset.y, -0.1f });
    AddBehindTitle(*text);
}

void FlexGridLayout::AddBehindTitle(TextBox& title) const
{
    constexpr Color kColor = { 0.133f, 0.314f, 0.455f };
    Helper::CreateTextShadow(title, TextBackgroundBig, { 0, -0.01f }, 0, kColor);
    // Moved back a little, so that the shadow lies behind the rim and doesn't fight it for the
    // same depth.
    Helper::CreateTextShadow(title, TextShadowBig, { 0, -0.02f }, 0)->transform()->Translate({ 0, 0, 0.01f });
}

// A window on the cells. Its origin is its middle.
SceneObject* FlexGridLayout::CreateScrollArea()
{
    constexpr float kOvershoot = 0.25f;
    const Vector2 size = mLayoutSize - Vector2(padding.width(), padding.height());
    SceneObject* window = SceneObject::Create("ScrollRoot", object());
    // Unequal padding moves the middle of the cells away from that of the layout: 0.1 at the left
    // and 0.3 at the right give -0.1.
    window->transform()->setLocalPosition({ (padding.left - padding.right) / 2, (padding.bottom - padding.top) / 2 });
    window->Add<BoxCollider>()->setSize({ size, 0.1f });
    window->Add<ModularInputHandler>()->offerToGamepad = false;         // it scrolls along with what is framed
    SceneObject* content = SceneObject::Create("ScrollArea", window);
    // Must be set before the modules are initialized: their buttons ask GetScrollModule whether to
    // pass drags on, and CutOffModules does nothing without it.
    mScrollArea = window->Add<ScrollAreaModule>();
    // The way to scroll is what the columns need beyond the window: 5 cells of 0.5 in a window of
    // 1.8 leave 0.7. If they all fit it is 0, not negative.
    mScrollArea->Init(*content, ScrollAreaModule::ScrollDirection::kScrollHorizontal, kOvershoot, std::max(mModuleSize * Columns - size.x, 0.f), nullptr, true);
    return content;
}

void FlexGridLayout::InitModules()
{
    SceneObject* parent = Scrollable ? CreateScrollArea() : object();
    const Vector2 corner = { padding.left - mLayoutSize.x / 2, mLayoutSize.y / 2 - padding.top };
    // Modules on the scrolled content are placed from the window's middle, so its offset has to be
    // taken out again. Without a window there's none.
    const Vector2 middle = Scrollable ? Vector2(parent->parent()->transform()->localPosition()) : Vector2();
    for (const ModulePosition& entry : Modules)
    {
        // The prefab must carry a FlexGridModule, as the result is used unchecked.
        auto* module = Copy(entry.ModulePrefab, parent)->Get<FlexGridModule>();
        // Whole numbers serve for finding a module, while the place below keeps fractions: X = 1.5
        // stands between two columns but is found at column 1.
        module->InitializeModule(static_cast<int>(entry.X), static_cast<int>(entry.Y), mModuleSize, *this);
        // Lower rows lie further in front.
        module->transform()->setLocalPosition({ corner - middle + Vector2(entry.X, -entry.Y) * mModuleSize, -0.25f * entry.Y - 0.125f });
        mCurrentModules.push_back(module);
    }
    CutOffModules();
}

// What lies outside the window isn't seen: all that is drawn alike gets a copy of its look that ends there.
void FlexGridLayout::CutOffModules()
{
    // Not scrolling, so nothing can stick out.
    if (!mScrollArea)
        return;
    const auto clip = [&](const Material& like) -> Material* {
        const bool isText = like.shader() == Shader::Find("Custom/TextGradient");
        if (!isText && like.shader() != Shader::Default())
        {
            LogWarning("Couldn't create clipping material for material with shader: " + like.shader()->name() + "!");
            return nullptr;
        }
        Material* copy = like.Clone();
        copy->setShader(isText ? ShaderID::ClippingMatrixText() : ShaderID::ClippingMatrixSprite());
        // Half the window's width, since distances count from its middle.
        copy->Set(ShaderID::ClippingWidth, (mLayoutSize.x - padding.width()) / 2);
        copy->Set(ShaderID::ClippingHeight, 2.f);
        copy->Set(ShaderID::FadeModifier, 20.f);
        return copy;
    };
    // Inactive ones are included, so that a picture shown later is cut off as well.
    for (Renderer* renderer : mScrollArea->GetScrollTransform()->object()->AllInChildren<Renderer>(Inactive::Include))
    {
        Material* look = renderer->sharedMaterial();
        if (!look)
            continue;
        // Comparing with the copy too makes a second run harmless: a renderer that already has its
        // copy keeps it, instead of getting a copy of the copy.
        auto known = std::ranges::find_if(mClipped, [&](const Clipped& one) { return one.like == look || one.copy == look; });
        // A look that can't be cut off is remembered with an empty copy, so its warning comes
        // once. The iterator is taken from insert because growing the vector invalidates the old
        // one.
        if (known == mClipped.end())
            known = mClipped.insert(known, { look, clip(*look) });
        if (known->copy)
            renderer->setSharedMaterial(known->copy);
    }
}

// The dialog grows, shrinks and moves, and the window with it.
void FlexGridLayout::AfterUpdate()
{
    for (const Clipped& one : mClipped)
        if (one.copy)
            one.copy->Set(ShaderID::Matrix, mScrollArea->transform()->worldToLocal());
}

// The copies were cloned here and belong to the layout; the looks they came from don't and are
// left alone.
FlexGridLayout::~FlexGridLayout()
{
    for (const Clipped& one : mClipped)
        Destroy(one.copy);
}

// Compares with the cell given in the template, so a module over several cells is found at that
// one only. Modules that are gone are skipped; null if none matches.
FlexGridModule* FlexGridLayout::GetModuleAtPosition(int x, int y) const
{
    const auto found = std::ranges::find_if(mCurrentModules, [&](const Ref<FlexGridModule>& module) { return module && module->IsAt(x, y); });
    return found == mCurrentModules.end() ? nullptr : found->get();
}

void FlexGridLayout::TriggerModuleUpdate()
{
    for (FlexGridModule* module : object()->AllInChildren<FlexGridModule>())
        module->UpdateModule();
    // Updating may have brought new renderers or materials, which aren't cut off yet.
    CutOffModules();
}

void FlexGridLayout::ClosePopup()
{
    if (popup)
        popup->ClosePopup();
}

// One axis is enough for the scale, since FitInto gives them all the same factor.
Vector2 FlexGridLayout::GetSize() const { return mLayoutSize * transform()->worldScale().x; }
