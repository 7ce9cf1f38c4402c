/*
 * Draws a bolt that grows from its cloud to a point on the ground, and lets the screen flash
 * afterwards. StartThunder stores the target and the time, replaces the sprite by a strip mesh and
 * starts the flash routine on the cloud. From then on Update turns and stretches the bolt in each
 * frame, so that it stays on the target while the cloud moves. The bolt has to be a child of the
 * cloud before StartThunder is called, since world position and scale depend on it.
 */
#include "Scripts/Clouds/Thunder.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Scripts/Camera/CameraEffect.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/StateHandler.h"

#include <cmath>

namespace Cloud
{
const ComponentClass<Thunder> Thunder::registered = ComponentClass<Thunder>("Cloud.Thunder").Interface<IResetable>();

void Thunder::Reset() { Destroy(object()); }

void Thunder::StartThunder(Behaviour& cloud, Vector3 hitPoint, float duration)
{
    mCloud = cloud.object();
    mHitPoint = hitPoint;
    mFlashDuration = duration;
    mTimer = 0;
    // Length 0 keeps the bolt unseen until Update gives it its first length.
    mScale = { 1, 0, 1 };
    transform()->setLocalScale(mScale);
    if (auto* picture = object()->InChildren<SpriteRenderer>(); picture && picture->sprite())
        CreateStrip(*picture);

    // The sky's flash outlives the bolt.
    const Camera* camera = Camera::Game();
    // Place on the screen as a part of its width: 0 is the left edge, 1 the right one. A cloud at
    // 1.05 is just outside and still flashes, one at 1.15 doesn't. Without a camera the -1 rules
    // the flash out.
    const float place = camera ? camera->WorldToScreen(transform()->position()).x / static_cast<float>(Screen::Width()) : -1;
    if (place > -0.1f && place < 1.1f)
        cloud.StartRoutine(CameraFlash(duration));
}

// The picture from the cloud down to the ground, and its upper edge as far upwards: the cloud hides where it begins.
void Thunder::CreateStrip(const SpriteRenderer& picture)
{
    Sprite* sprite = picture.sprite();
    const float width = sprite->bounds().extents.x;
    const Rect rect = sprite->rect();
    const Vector2 size = sprite->textureSize();
    // The sprite may be one part of a larger texture, so its pixels become texture coordinates: x
    // 64 in a texture 256 wide gives 0.25.
    const float left = rect.x / size.x;
    const float right = rect.xMax() / size.x;
    const float bottom = rect.y / size.y;
    const float top = rect.yMax() / size.y;

    mStrip.UpdateVertexAmount(6);
    mStrip.UpdateTriangleAmount(12);
    // The lower half is exactly 1 long and hangs below the origin, so the y scale set in Update is
    // the bolt's length.
    mStrip.setVertices({ { -width, -1 }, { width, -1 }, { -width, 0 }, { width, 0 }, { -width, 1 }, { width, 1 } });
    // The last two pairs share the same v, which draws the picture's top row all along the upper
    // half.
    mStrip.setUv({ { left, bottom }, { right, bottom }, { left, top }, { right, top }, { left, top }, { right, top } });
    mStrip.setColors(std::vector<Color>(6, Color::white()));
    // Four triangles, two for each half, all wound the same way.
    mStrip.setTriangles({ 0, 3, 1, 0, 2, 3, 2, 5, 3, 2, 4, 5 });
    mStrip.Changed();

    SceneObject* strip = SceneObject::Create("meshRenderer", object());
    mStrip.ShowOn(*strip, picture.sharedMaterial())->setTexture(sprite->texture());
    // The strip takes the picture's place; both at once would show the bolt twice.
    picture.object()->setActive(false);
}

void Thunder::Update()
{
    static constexpr float kReachesGround = 0.7f;           // parts of the flash
    // Before StartThunder, or once the cloud is gone, there is nothing to measure from.
    if (!mCloud)
        return;
    mTimer += Time::DeltaTime();
    const Vector3 position = transform()->position();
    // The strip points down when unturned, hence the 90: a target straight below gives -90 + 90 =
    // 0, one diagonally down to the right gives -45 + 90 = 45.
    const float angle = std::atan2(mHitPoint.y - position.y, mHitPoint.x - position.x) / Maths::kDegreesToRadians + 90;
    transform()->setRotation(Quaternion::Euler(0, 0, angle));
    const float length = (mHitPoint - mCloud->transform()->position()).magnitude();
    // Reaches full length after 0.7 of the flash, then stays there. As a child the bolt inherits
    // the cloud's scale, which is divided out: for a length of 4 under a cloud scaled by 2, the
    // local scale ends at 2.
    mScale.y = length * Clamp01(mTimer / (kReachesGround * mFlashDuration)) / mCloud->transform()->localScale().y;
    transform()->setLocalScale(mScale);
}

static constexpr float kBrightness = 0.45f;             // a whole white screen hurts

// While the environment changes, the whole picture is white already and hides what happens behind it.
Routine Thunder::CameraFlash(float delay)
{
    co_await Seconds(delay);
    // Looked up after the wait, so an environment change that began in the meantime still
    // suppresses the flash. Without a state handler it flashes.
    const StateHandler* state = GlobalGameObjects::StateHandler();
    const Camera* camera = GlobalGameObjects::UICamera();
    auto* effect = camera ? camera->Get<CameraEffect>() : nullptr;
    if (effect && !(state && state->GetState() == StateHandler::State::EnvironmentChange))
        effect->Flash(Color::white().WithAlpha(kBrightness), 0.1f, 0.01f, 0.1f, 1, true, false);        // it also ends behind a dialog
}
}
