/*
 * Builds the interface around a prop that is being placed and keeps it in step with the prop. The
 * constructor measures the prop and makes icon, footprint and overlay, and the buttons are added
 * afterwards. SetFits swaps prop and icon at once, while SetAcceptable only leaves a flag that
 * Update turns into a fading accept button. Update then animates the icon before it places the
 * buttons, because their height depends on the icon's current size. The parts that were switched
 * off are remembered in mHiddenParts, and the destructor switches them on again.
 */
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlacementDisplay.h"

#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GameObjectActivator.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputCollider.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/CustomMeshGeneration/Hole.h"
#include "Scripts/World/CustomMeshGeneration/TerrainAlignedMeshes/MeshGenerator.h"
#include "Scripts/World/PlaceableObjectData.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/WorldConstraints.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>
#include <cmath>

static constexpr float kButtonScale = 0.25f;
static constexpr float kIconSize = 0.35f;
// Smaller than kOverlayDepth, so the buttons and the icon lie in front of the dark overlay.
static constexpr float kButtonDepth = 2;                        // from the interface's camera
static constexpr float kOverlayDepth = 2.25f;

// Goes from the world through the game camera to the screen, and from there to the given depth
// before the interface's camera. Without one of the cameras the result is a default vector.
static Vector3 OnInterface(Vector3 worldPosition, float depth)
{
    const Camera* game = Camera::Game();
    const Camera* interface = GlobalGameObjects::UICamera();
    return game && interface ? interface->ScreenToWorld({ Vector2(game->WorldToScreen(worldPosition)), depth }) : Vector3();
}

PlacementDisplay::PlacementDisplay(SceneObject& prop, InputHandler& handler, const PlaceableObjectData& data, const ShopItem& item)
    : mProp(&prop), mFootprintSize(data.size), mFootprintOffset(data.offset), mButtonOffset(data.buttonOffset), mRoot(SceneObject::Create("Placement"))
{
    // As large as it is with all its parts, also those that are hidden now.
    Vector3 low, high, middle;
    // The parts are switched on only for the measuring and must be put back before anything else
    // looks at the prop. The top counts as at least 0.5, which keeps the buttons off the foot of a
    // flat prop.
    GameObjectActivator parts(&prop);
    parts.SetState(true);
    Helper::CalculateCombinedBoundsForColliders(prop.AllInChildren<Collider>(), prop.transform()->position(), low, high, middle);
    parts.RevertState();
    mTop = std::max(high.y, 0.5f);
    mMiddle = middle.y;
    CreateIcon(item, handler);
    CreateFootprint();
    CreateOverlay(high - low);
}

PlacementDisplay::~PlacementDisplay()
{
    // Otherwise the prop would outlive the display with its parts still switched off.
    if (mIsIconShown)
        ShowProp();
    // The footprint isn't attached to mRoot and has to be destroyed separately.
    for (SceneObject* part : { mRoot.get(), mFootprint.get() })
        if (part)
            Destroy(part);
}

// ---------------------------------------------------------------- Making it

void PlacementDisplay::CreateIcon(const ShopItem& item, InputHandler& handler)
{
    mIcon = item.SupplyIcon(LayerID::UI);
    mIcon->SetParent(mRoot);
    mIconRenderer = mIcon->AllInChildren<SpriteRenderer>();
    Vector3 largest;
    // The first renderer is taken whatever its size, and later ones only if their area is larger.
    for (SpriteRenderer* renderer : mIconRenderer)
        if (const Vector3 size = renderer->bounds().size(); !mLargestIconRenderer || size.x * size.y > largest.x * largest.y)
        {
            mLargestIconRenderer = renderer;
            largest = size;
        }
    // The longer side becomes kIconSize: a picture of 0.7 by 1.4 gets the scale 0.25. An icon
    // without any size keeps the scale 1.
    if (const float size = std::max(largest.x, largest.y); size > 0)
        mIconScale = kIconSize / size;
    // With the ring on the ground, where the thing stood a moment ago.
    constexpr float kRing = 0.25f;
    auto* collider = mIcon->Add<BoxCollider>();
    // The extra quarter of the height is added below only: for a height of 1 the box reaches from
    // 0.5 above the middle to 0.75 below it.
    collider->setSize({ largest.x, (1 + kRing) * largest.y, 0.1f });
    collider->setCenter({ 0, -kRing / 2 * largest.y, 0 });
    // A press on the icon goes to the placing handler, so the prop can still be dragged while its
    // own parts are hidden.
    mIcon->Add<InputCollider>()->handler = &handler;
    mIcon->setActive(false);
}

void PlacementDisplay::CreateFootprint()
{
    SceneObject* look = AssetBundleManager::instance()->GetAssetFromBundle<SceneObject>("particles", "prefPlaceObjectParticle");
    if (!look)
        return;
    // Turned by 90 degrees it lies flat, so the y of its scale becomes depth on the ground.
    mFootprint = Copy(look, Vector3::zero(), Quaternion::Euler({ 90, 0, 0 }));
    mFootprint->transform()->setLocalScale({ mFootprintSize.x, mFootprintSize.y, 1 });
}

// The clear spot in it is as large as the prop at the front of the pasture.
void PlacementDisplay::CreateOverlay(Vector3 size)
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    const ShopItemHolder* shop = ShopItemHolder::GetInstance();
    if (!world || !shop || !shop->moveObjectOverlayMaterial)
        return;
    const Vector3 foot(0, 0, world->worldMin.y);
    // Foot and top are both taken at the front edge, and their distance on the interface is the
    // radius. A prop of 2 by 3 gives a top at 1.7. PlaceOverlay scales this radius later instead
    // of building a new mesh.
    const Vector3 top = foot + Vector3::up() * (0.5f * std::max(size.x, size.y) + 0.2f);
    const float radius = OnInterface(top, kOverlayDepth).y - OnInterface(foot, kOverlayDepth).y;
    mOverlay = Hole::Create(64, radius, radius + 0.05f, 10, Color::black(), shop->moveObjectOverlayMaterial)->object();
    mOverlay->setLayer(LayerID::UI);
    mOverlay->SetParent(mRoot);
}

PlacementDisplay::Button PlacementDisplay::CreateButton(const char* name, Ref<Sprite> ShopItemHolder::*icon, Action action) const
{
    const ShopItemHolder* shop = ShopItemHolder::GetInstance();
    SceneObject* button =
        BasicButton::CreateButton(name, shop ? (shop->*icon).get() : nullptr, std::move(action), mRoot, InputHandler::PRIORITY_INGAME_UI, true, 0.1f);
    button->transform()->setLocalScale(Vector3::one() * kButtonScale);
    if (auto* renderer = button->Get<SpriteRenderer>())
    {
        renderer->material()->setShader(ShaderID::Desaturate());
        // Matches the initial saturation in Button. Fade writes to the material only when that
        // number changes, so the two must start out equal.
        renderer->material()->Set(ShaderID::Saturation, 1.f);
    }
    return { button };
}

// PlaceButtons checks only the accept button and then uses both, so they have to be made together.
void PlacementDisplay::AddButtons(Action accept, Action cancel)
{
    mAccept = CreateButton("Button_Accept", &ShopItemHolder::btnAccept, std::move(accept));
    mCancel = CreateButton("Button_Cancel", &ShopItemHolder::btnCancel, std::move(cancel));
}

void PlacementDisplay::AddDustBin(Action action) { mCenter = CreateButton("Button_DustBin", &ShopItemHolder::btnDustBin, std::move(action)); }

// Takes the same place in mCenter as the dust bin, so the display can keep track of only one of
// them. The flag makes SetFits fade this button, which the dust bin doesn't do.
void PlacementDisplay::AddRandomizer(Action action)
{
    mCenter = CreateButton("Button_Randomize", &ShopItemHolder::btnRandomize, std::move(action));
    mIsRandomizer = true;
}

// ---------------------------------------------------------------- The prop or its icon

void PlacementDisplay::SetFits(bool fits)
{
    // Equal values mean that the wrong one of the two is visible. Repeated calls with the same
    // answer change nothing, so HideProp doesn't run twice in a row.
    if (mIsIconShown == fits)
        fits ? ShowProp() : HideProp();
    if (mIsRandomizer)
        Fade(mCenter, fits);
}

static void SwitchShadows(const SceneObject& prop, bool on)
{
    for (MeshGenerator* shadow : prop.AllInChildren<MeshGenerator>())
        shadow->SetEnabled(on);
}

void PlacementDisplay::HideProp()
{
    mIsIconShown = true;
    mIcon->setActive(true);
    SwitchShadows(*mProp, false);
    // Only children that are active now are noted, so a part that was hidden before stays hidden
    // when ShowProp brings the others back. The prop's own object stays active.
    for (int i = 0; i < mProp->childCount(); ++i)
        if (SceneObject* part = mProp->Child(i); part->active())
        {
            part->setActive(false);
            mHiddenParts.emplace_back(part);
        }
}

void PlacementDisplay::ShowProp()
{
    mIsIconShown = false;
    if (mIcon)
        mIcon->setActive(false);
    // Taking the list out leaves it empty for the next HideProp. The checks matter because the
    // destructor comes here too, when icon, parts or prop may be gone.
    for (const Ref<SceneObject>& part : std::exchange(mHiddenParts, {}))
        if (part)
            part->setActive(true);
    if (mProp)
        SwitchShadows(*mProp, true);
}

// ---------------------------------------------------------------- Each frame

void PlacementDisplay::Update()
{
    mTime += Time::DeltaTime();
    if (mAccept.object)
        Fade(mAccept, mIsAcceptable);
    AnimateIcon();
    PlaceButtons();
    PlaceOverlay();
    if (!mFootprint)
        return;
    Vector3 position = mProp->transform()->position();
    // The footprint stays on the ground even when the prop hovers above it, raised by 0.05 so that
    // it isn't level with the surface.
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        position.y = ground->GetGroundHeight(position);
    mFootprint->transform()->setPosition(position + mFootprintOffset + Vector3::up() * 0.05f);
}

void PlacementDisplay::Fade(Button& button, bool colourful)
{
    constexpr float seconds = 0.1f;
    // A full change takes 0.1 seconds: with frames of 0.02 seconds each step is 0.2, and five of
    // them lead from colour to grey.
    const float saturation = std::clamp(button.saturation + (colourful ? 1.f : -1.f) * Time::DeltaTime() / seconds, 0.f, 1.f);
    auto* renderer = button.object ? button.object->Get<SpriteRenderer>() : nullptr;
    if (!renderer || saturation == button.saturation)
        return;
    button.saturation = saturation;
    renderer->material()->Set(ShaderID::Saturation, saturation);
}

void PlacementDisplay::AnimateIcon()
{
    // PulseIcon sets this to 0, and it is back at 1 after a quarter of a second. Halfway the sine
    // is 1 and the icon is 1.2 times its size. The lower limit of 0 catches a sine that rounds to
    // just below zero at the end.
    mIconPulse = std::clamp(mIconPulse + 4 * RealTimesystem::RealDeltaTime(), 0.f, 1.f);
    mIcon->transform()->setLocalScale(Vector3::one() * (mIconScale * (1 + 0.2f * std::max(std::sin(mIconPulse * Maths::kPi), 0.f))));
    // Green and blue swing between 0.24 and 0.44 once a second while red stays full, so the icon
    // glows red.
    const float glow = 0.24f + 0.2f * std::abs(std::sin(mTime * Maths::kPi));
    for (SpriteRenderer* renderer : mIconRenderer)
        renderer->setColor({ 1, glow, glow, 1 });
}

// PlaceButtons moves the icon only while it is shown, so the result follows the prop only then.
Vector3 PlacementDisplay::PositionAboveIcon() const
{
    return mIcon->transform()->position() + Vector3::up() * (mLargestIconRenderer ? mLargestIconRenderer->bounds().extents.y : 0);
}

void PlacementDisplay::PlaceButtons()
{
    const Vector3 foot = mProp->transform()->position();
    const float iconHeight = mLargestIconRenderer ? mLargestIconRenderer->bounds().extents.y : 0;
    Vector3 anchor = OnInterface(foot, kButtonDepth);
    if (mIsIconShown)
    {
        // iconHeight is half the icon's height, so this lifts its lower edge to the prop's foot.
        // Without a button in the centre it may sink a little below.
        anchor.y += mCenter.object ? iconHeight + 0.025f : 0.9f * iconHeight;
        mIcon->transform()->setPosition(anchor);
    }
    const auto* picture = mAccept.object ? mAccept.object->Get<SpriteRenderer>() : nullptr;
    if (!picture)
        return;
    // Uses the fixed scale and not the current one, so a button that changes its size doesn't
    // shift the row.
    const Vector3 size = picture->localBounds().size() * kButtonScale;         // at rest
    if (mIsIconShown)
        anchor.y += iconHeight + 0.5f * size.y + 0.075f + (mHasDecayBar ? 0.1f : 0);
    else
        anchor.y = OnInterface(foot + Vector3::up() * mTop, kButtonDepth).y + 0.6f * size.y + mButtonOffset + 0.05f;

    // The player must be able to reach them, however tall the prop is.
    const float distance = (mCenter.object ? 1.1f : 0.55f) * size.x;
    const Vector3 low = ScreenHelper::GetScreenLowerLeftCorner(true);
    const Vector3 high = ScreenHelper::GetScreenUpperRightCorner(true, true);
    const float border = distance + size.x / 2;
    // The height is limited first, because the left edge of the counters is asked for at the
    // height of the buttons' top. If the row is too wide for the space, the left border wins.
    anchor.y = std::min(anchor.y, high.y - size.y / 2);
    const ResourceDisplay* counters = GlobalGameObjects::ResourceDisplay();
    const float edge = counters ? counters->GetLeftEdge(anchor.y + size.y / 2) : high.x;
    anchor.x = std::max(std::min(anchor.x, edge - border), low.x + border);

    mAccept.object->transform()->setPosition(anchor + Vector3::right() * distance);
    mCancel.object->transform()->setPosition(anchor - Vector3::right() * distance);
    if (mCenter.object)
        mCenter.object->transform()->setPosition(anchor);
}

// The dark around the prop breathes, and is smaller around what stands farther away.
void PlacementDisplay::PlaceOverlay()
{
    const WorldConstraints* world = GlobalGameObjects::WorldConstraints();
    if (!mOverlay || !world)
        return;
    const Vector3 position = mProp->transform()->position();
    // 0 is half a unit behind the front edge and 1 half a unit before the back. The scale falls
    // from 0.975 to 0.625 between them: in a pasture from 0 to 11, z = 5.5 gives a depth of 0.5
    // and about 0.73. The breath then adds up to a tenth, in a cycle of two seconds.
    const float depth = (position.z - world->worldMin.y - 0.5f) / (world->worldMax.y - world->worldMin.y - 1);
    const float distance = 0.625f + 0.35f * std::clamp(1 - std::sin(Maths::kPi / 2 * depth), 0.f, 1.f);
    const float breath = 1 + 0.1f * std::clamp(0.5f + 0.5f * std::sin(mTime * Maths::kPi), 0.f, 1.f);
    mOverlay->transform()->setPosition(OnInterface(position + Vector3::up() * mMiddle, kOverlayDepth));
    mOverlay->transform()->setLocalScale(Vector3::one() * (distance * breath));
}
