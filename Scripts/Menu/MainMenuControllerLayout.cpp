// Where things are in the main menu, and which colours they have.

#include "Scripts/Menu/MainMenuController.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/Camera/CameraController.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

// ---------------------------------------------------------------- Colours

static void TintQuad(SceneObject& quad, Material* material, Color color)
{
    // The colour is written to every vertex rather than to the material, so quads and sprites can
    // share one material and still differ in shade. A quad without a mesh needs one first, as the
    // number of colours follows from its vertices.
    auto* filter = quad.GetOrAdd<MeshFilter>();
    if (!filter->sharedMesh())
        filter->setSharedMesh(Mesh::Quad());
    Mesh* mesh = filter->mesh();
    mesh->colors.assign(mesh->vertices.size(), color);
    mesh->Changed();
    quad.GetOrAdd<MeshRenderer>()->setSharedMaterial(material);
}

// Call this after each change of environment: it switches on the decoration of the current one,
// switches off that of the others, and colours the hill to match.
void MainMenuController::ColorizeGround()
{
    constexpr float kEarth = 193 / 255.f;                       // the ground's inside is darker than its edge
    EnvironmentsManager* environments = GlobalGameObjects::EnvironmentsManager();
    const Color color = environments->GetCurrentEnvironmentData().menuGroundColor;
    // Stays null if no entry belongs to the current environment, and sprites and quads then get a
    // null material.
    Material* material = nullptr;
    for (const ForegroundData& foreground : decoObjects)
    {
        const bool isCurrent = foreground.environment == environments->CurrentEnvironment();
        for (SceneObject* decoration : foreground.gameObjects)
            decoration->setActive(isCurrent);
        if (isCurrent)
            material = foreground.material;
    }
    for (SpriteRenderer* renderer : GroundSprites)
    {
        renderer->setColor(color);
        renderer->setSharedMaterial(material);
    }
    // Each channel is taken to about 76 per cent, so 1 becomes 0.757 and 0.5 becomes 0.378. The
    // alpha is fixed at 1, whatever the environment's colour has.
    for (SceneObject* quad : GroundQuads)
        TintQuad(*quad, material, { color.r * kEarth, color.g * kEarth, color.b * kEarth, 1 });
}

void MainMenuController::ColorizeButtonBar() { mButtonBackground->Get<SpriteRenderer>()->material()->setColor({ 1, 1, 1, 0.3f }); }

void MainMenuController::OverlayTransparancy(Color color)
{
    // The overlay is switched on for any colour, even a fully transparent one; switching it off is
    // left to others.
    mOverlay->setActive(true);
    mOverlayRenderer->material()->setColor(color);
}

// ---------------------------------------------------------------- Places

void MainMenuController::PositionMenuElements()
{
    const Camera& camera = *GlobalGameObjects::UICamera();
    const Vector3 middle = camera.transform()->position();
    const Vector3 corner = ScreenHelper::GetScreenLowerLeftCorner(true);
    mOverlay->transform()->setPosition({ middle.x, middle.y, -5 });
    // The camera's size is half the height of its view. With size 5 and aspect 1.6 the overlay
    // becomes 16 by 10 and just fills the screen.
    mOverlay->transform()->setLocalScale({ 2 * camera.size() * camera.aspect(), 2 * camera.size(), 1 });
    Logo->transform()->setLocalScale(mScale * 0.9f);
    Sheep->transform()->setLocalScale(mScale);
    Ground->transform()->setLocalScale(mScale);

    const Vector3 groundCorner = ScreenHelper::GetScreenLowerLeftCorner(!Config::IsTvLayout());
    Ground->parent()->parent()->transform()->setPosition({ groundCorner.x, groundCorner.y, groundCorner.z + 1 });

    Transform& background = *mButtonBackground->transform();
    // A view is twice the camera's size high, so the factor 2.5 leaves a quarter to spare for a
    // sprite one unit high.
    background.setLocalScale({ background.localScale().x, 2.5f * camera.size(), 1 });
    const Vector3 bar = mButtonBackground->Get<SpriteRenderer>()->bounds().size();
    const Vector3 place = background.localPosition();
    // Raised by half its own height, a picture with its pivot in the centre has its lower edge at
    // the parent's origin, which goes to the lower left corner of the screen.
    background.setLocalPosition({ place.x, bar.y / 2, place.z });
    mButtonBackground->parent()->parent()->transform()->setPosition({ corner.x, corner.y, 3 });

    // The sun just touches the top of the screen.
    const float sun = Logo->Find("sun_1_transform/sun_1_sprite")->Get<SpriteRenderer>()->sprite()->size().y * mScale.y;
    Transform& logo = *Logo->parent()->transform();
    // The distance from middle to corner, added to the middle, gives the top edge; half the sun is
    // then taken off. With the middle at 0, the corner at -5 and a sun 2 high the logo stands at
    // 4. A quarter of the bar's width shifts it to the right.
    logo.setPosition({ middle.x + bar.x / 4, middle.y + (middle.y - corner.y) - sun / 2, logo.position().z });

    const Vector3 title = logo.position();
    Transform& button = *mPlayButton->transform();
    // At 55 per cent of the way from the lower edge to the logo: from -5 to 4 that is -0.05. The
    // depth stays as it was.
    button.setPosition({ title.x - 0.2f * mScale.x * playButtonSprite->size().x, corner.y + (title.y - corner.y) * 0.55f, button.position().z });
}

void MainMenuController::OnLayoutChanged()
{
    PositionMenuElements();
    // The layout can change before CreateButtonsRight has run, and there is nothing to place then.
    if (buttonsRight)
        UpdateButtonRightPositions();
    if (IsClosed())
        return;                                                 // the camera is elsewhere
    // The bounds have to be fresh before the clouds are given theirs, because BoundClouds only
    // reads them.
    CalculateMainMenuCameraBounds();
    BoundClouds();
}

void MainMenuController::CalculateMainMenuCameraBounds()
{
    constexpr float kMargin = 2;
    Cloud::CloudMaster& sky = *GlobalGameObjects::CloudMaster();
    // The near side, minZ, counts as front and the far side, maxZ, as back, which is how
    // BoundClouds blends them. The margin widens the range by 2 at each side.
    mMainMenuCameraBounds = { sky.GetLeftBoundForDepth(bounds.minZ) - kMargin, sky.GetLeftBoundForDepth(bounds.maxZ) - kMargin,
        sky.GetRightBoundForDepth(bounds.minZ) + kMargin, sky.GetRightBoundForDepth(bounds.maxZ) + kMargin };
}

// The further to the right and the lower the camera stands in the game, the further to the left and the higher the
// hill waits.
void MainMenuController::CalculateForegroundPosition()
{
    // Both parts are clamped. For x, -3 in the game gives -10, 7.5 gives -12.5, and 18 or more
    // gives -15. For y, 5.23 or more gives -0.25, and 2.9 or less gives 0.6. GroundAnimation uses
    // the result as the hill's far end, so call this first.
    const Vector3 game = GlobalGameObjects::CameraController()->GetGamePosition();
    groundPosition = { -10 - 5 * Clamp01((game.x + 3) / 21), 0.85f * Clamp01((5.23f - game.y) / 2.33f) - 0.25f, 0 };
}
