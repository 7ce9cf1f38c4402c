/*
 * Draws the cloud's sprite on a grid of vertices and bends that grid while the player drags the
 * cloud. Setting a sprite or reaching another animation frame cuts the grids anew and stores their
 * resting places; AfterUpdate then moves the vertices away from these places or back to them. A
 * thunder cloud swaps its sprite by frame and shows a second grid below the first. Both grids need
 * Init, which UpdateRenderer reaches through mCurrentCloudSize.
 */
#include "Scripts/Clouds/CloudDeformationController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Clouds/CloudData.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/Clouds/CloudSizeController.h"
#include "Scripts/Clouds/CloudSpriteProvider.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/CloudInputModule.h"

#include <charconv>
#include <cmath>

namespace Cloud
{
const ComponentClass<CloudDeformationController> CloudDeformationController::registered =
    ComponentClass<CloudDeformationController>("Cloud.CloudDeformationController")
        .Interface<IPoolable>()
        .Field("picture", &CloudDeformationController::picture)
        .Field("material", &CloudDeformationController::material)
        .Field("QuadsX", &CloudDeformationController::QuadsX)
        .Field("QuadsY", &CloudDeformationController::QuadsY)
        .Field("animationSprite", &CloudDeformationController::animationSprite);

static constexpr Vector3 kMainPlace(0, 0, 0.0025f);
static constexpr Vector3 kLowerPlace(0, -0.6f, 0.005f);

void CloudDeformationController::Init()
{
    // The size controller doubles as the sign that Init has run. Init is called from several
    // places, and a second run would create the renderers twice.
    if (mCloudSizeController)
        return;
    mCloudSizeController = Get<CloudSizeController>();
    mCloudInputModule = Get<CloudInputModule>();
    CreateRenderer(mMain, "MainRenderer", kMainPlace);
    CreateRenderer(mSecondary, "SecondaryRenderer", kLowerPlace);
}

void CloudDeformationController::CreateRenderer(Grid& grid, const char* name, Vector3 position)
{
    SceneObject* part = SceneObject::Create(name, picture ? picture.get() : object());
    part->setLayer(object()->layer());
    part->transform()->setLocalPosition(position);
    grid.renderer = grid.mesh.ShowOn(*part, material);
    grid.renderer->setSortingLayer(CloudMaster::SORTING_LAYER_CLOUD_NAME);
    grid.renderer->setSortingOrder(CloudMaster::SORTING_LAYER_CLOUD_ORDER);
}

void CloudDeformationController::SetSecondaryMeshRenderOrder(const std::string& layerName, int sortingOrder)
{
    // Before Init there is no renderer and the order is dropped; CreateRenderer then sets the
    // usual one.
    if (!mSecondary.renderer)
        return;
    mSecondary.renderer->setSortingLayer(layerName);
    mSecondary.renderer->setSortingOrder(sortingOrder);
}

SizeCategory CloudDeformationController::mCurrentCloudSize()
{
    // Makes this usable before OnCreated. The category is worked out from the size, not taken from
    // CloudData's category.
    Init();
    return mCloudSizeController->CalculateCloudCategory(Get<CloudData>()->size);
}

// ---------------------------------------------------------------- The picture

Sprite* CloudDeformationController::sprite() const { return _sprite; }

void CloudDeformationController::setSprite(Sprite* sprite)
{
    _sprite = sprite;
    UpdateRenderer();
}

void CloudDeformationController::UpdateRenderer()
{
    if (!_sprite)
        return;
    // Has to come before the grids are used, since this call creates their renderers if need be.
    const bool thunders = mCurrentCloudSize() == SizeCategory::kThunder;
    const Sprite* shown = thunders ? ThunderPicture() : _sprite.get();
    mMain.Show(*shown, QuadsX, QuadsY);
    // Switched on first, because ShowLowerPart may switch it off again when it finds no sprite.
    mSecondary.renderer->object()->setActive(thunders);
    // A cloud that no longer thunders forgets its number, so the next thunder sprite is read
    // afresh.
    if (thunders)
        ShowLowerPart(*shown);
    else
        thunderCloudType = -1;
}

// The animator moves a float, so values between frames are rounded: 1.6 counts as frame 2.
int CloudDeformationController::Frame() const { return static_cast<int>(std::nearbyint(animationSprite)); }

static bool Has(const std::string& name, std::string_view part) { return name.find(part) != name.npos; }

// The number in a picture's name; 0 when there is none.
static int NumberIn(const std::string& name)
{
    // Digits from the whole name are joined, so a name with 1 and 2 in different places gives 12.
    std::string digits;
    for (const char letter : name)
        if (letter >= '0' && letter <= '9')
            digits += letter;
    int number = 0;
    // Without digits, or with too many for an int, from_chars leaves the 0 as it is.
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

// All are drawn ahead: the next one flashes up in a moment.
static const std::vector<Ref<Sprite>>* ThunderPictures(SizeCategory part)
{
    const CloudSpriteProvider* provider = GlobalGameObjects::CloudSpriteProvider();
    const auto* sprites = provider ? provider->GetSpritesForCloud(part, CloudSpriteProvider::FrameType::kNormal) : nullptr;
    if (sprites)
        for (const Ref<Sprite>& sprite : *sprites)
            if (sprite)
                SpriteSheets::DrawAhead(*sprite);
    return sprites;
}

// The frames of one picture share its number.
Sprite* CloudDeformationController::ThunderPicture()
{
    const std::vector<Ref<Sprite>>* sprites = ThunderPictures(SizeCategory::kThunder);
    // The first time, the sprite that was set is shown as it is and only its number is read. Later
    // calls use that number to look for the other frames.
    if (thunderCloudType < 0)
    {
        thunderCloudType = NumberIn(_sprite->name());
        return _sprite;
    }
    // A name without a number counts as number 1.
    thunderCloudType = std::max(thunderCloudType, 1);
    if (!sprites)
        return _sprite;
    const int frame = Frame();
    const char* suffix = frame <= 1 ? "_a.png" : frame == 2 ? "_b.png" : "_c.png";
    std::vector<Sprite*> found;
    for (Sprite* candidate : *sprites)
        if (candidate && Has(candidate->name(), suffix) && Has(candidate->name(), std::to_string(thunderCloudType)))
            found.push_back(candidate);
    // Only a single match is a clear answer. With none or several, the cloud keeps the sprite that
    // was set.
    return found.size() == 1 ? found.front() : _sprite.get();
}

void CloudDeformationController::ShowLowerPart(const Sprite& picture)
{
    const std::vector<Ref<Sprite>>* sprites = ThunderPictures(SizeCategory::kThunderBottomPart);
    const size_t frame = Has(picture.name(), "a") ? 0 : Has(picture.name(), "b") ? 1 : 2;
    // The lower part is always cut into two rows, whatever QuadsY says.
    if (sprites && frame < sprites->size() && (*sprites)[frame])
        return mSecondary.Show(*(*sprites)[frame], QuadsX, 2);
    mSecondary.renderer->object()->setActive(false);
    Extensions::Log(*this, true, "Unable to find additional sprites for Thunder clouds");
}

void CloudDeformationController::Grid::Show(const Sprite& sprite, int quadsX, int quadsY)
{
    renderer->setTexture(sprite.texture());
    Extensions::GenerateMesh(sprite, quadsX, quadsY, mesh);
    // Copied right after the mesh is made, before anything bends it: Drag and Recover measure
    // against these places.
    origins = mesh.vertices();
    size = sprite.size();
}

// ---------------------------------------------------------------- How it bends

void CloudDeformationController::AfterUpdate()
{
    // lastAnimFrame starts at 0 and the frame at 1, so the grids are cut in the first update as
    // well.
    if (const int frame = Frame(); frame != lastAnimFrame)
    {
        UpdateRenderer();
        lastAnimFrame = frame;
    }
    Deform();
}

void CloudDeformationController::Deform()
{
    static constexpr float kHeld = 0.0001f;
    const Vector3 position = transform()->position();
    // A last position of zero stands for none yet. Without this, a new cloud's first step would be
    // its whole distance from the origin and would tear the grid.
    const Vector3 movement = lastPosition == Vector3() ? Vector3() : position - lastPosition;
    lastPosition = position;
    // The share of the way back in this frame: 0.2 for 0.02 seconds. From 0.1 seconds on it is 1,
    // and the vertices land exactly at rest.
    const float recovery = Clamp01(10 * Time::DeltaTime());
    const Vector2 offset = mCloudInputModule ? mCloudInputModule->GetInputOffset() : Vector2();
    const Camera* camera = Camera::Game();
    if (!camera || offset.sqrMagnitude() <= kHeld)
    {
        if (!thingsAllAtOrigin)
        {
            // The main grid's answer is stored first and the lower one's call stands before the
            // &&, so both take their step even if one isn't at rest.
            const bool mainRests = mMain.Recover(recovery);
            thingsAllAtOrigin = mSecondary.Recover(recovery) && mainRests;
        }
        return;
    }

    // The input offset runs from the finger to the cloud on the screen, so subtracting it gives
    // the finger. The grab point is then relative to the cloud, as the vertices are.
    const Vector2 finger = Vector2(camera->WorldToScreen(position)) - offset;
    const Vector3 grabPoint = Helper::ProjectScreenToWorldPositionWithFixedZ(finger, position.z) - position;
    const float reach = mMain.size.magnitude();
    // Half the quads, so a vertex may lag by about two of them: 6 columns give 3, a third of the
    // width. At least 1, as it is a divisor.
    const float columns = static_cast<float>(std::max(QuadsX / 2, 1));
    const float rows = static_cast<float>(std::max(QuadsY / 2, 1));
    mMain.Drag(grabPoint, reach, movement, { mMain.size.x / columns, mMain.size.y / rows }, recovery);
    mSecondary.Drag(grabPoint - Vector3(0, kLowerPlace.y), reach, movement, { mSecondary.size.x / columns, mSecondary.size.y }, recovery);
    thingsAllAtOrigin = false;
}

// What is far from the finger stays behind, but not farther than the given distance.
void CloudDeformationController::Grid::Drag(Vector3 grabPoint, float reach, Vector3 movement, Vector3 mostBehind, float recovery)
{
    // The cloud has already carried each vertex along, so the part it shouldn't follow is taken
    // back. With a reach of 4, a vertex 1 away from the finger follows by 0.75 and loses a quarter
    // of the movement; beyond 4 it loses all of it.
    for (size_t i = 0; i < origins.size(); ++i)
    {
        Vector3& vertex = mesh.vertices()[i];
        const Vector3 rest = origins[i];
        const float follows = Clamp01(1 - (vertex - grabPoint).magnitude() / reach);
        vertex -= movement * (1 - follows);
        vertex.x = ::Clamp(vertex.x, rest.x - mostBehind.x, rest.x + mostBehind.x);
        vertex.y = ::Clamp(vertex.y, rest.y - mostBehind.y, rest.y + mostBehind.y);
        // Pulls back even during a drag, so a cloud that is held still straightens out under the
        // finger.
        vertex += (rest - vertex) * recovery;
    }
    mesh.Changed();
}

bool CloudDeformationController::Grid::Recover(float recovery)
{
    static constexpr float kAtRest = 0.0001f;
    bool rests = true;
    for (size_t i = 0; i < origins.size(); ++i)
    {
        Vector3& vertex = mesh.vertices()[i];
        vertex += (origins[i] - vertex) * recovery;
        // Once a vertex isn't at rest, the others skip only the test; they have already moved. A
        // grid that was never shown has no vertices and rests at once.
        rests = rests && (vertex - origins[i]).sqrMagnitude() <= kAtRest * kAtRest;
    }
    mesh.Changed();
    return rests;
}
}
