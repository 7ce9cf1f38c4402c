// The logo on a photo: pixels laid over it, or a thing that stands before the camera.
#include "Scripts/General/ScreenshotManager.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Image.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/Collider.h"

#include <algorithm>
#include <cmath>

// Without a collider to measure, the object counts as one unit long in each direction, so half of
// it is 0.5.
static Vector3 HalfSize(const SceneObject& object)
{
    const auto* collider = object.InChildren<Collider>();
    return collider ? collider->bounds().extents : Vector3::one() * 0.5f;
}

void ScreenshotManager::CreateIconGameObject()
{
    const Camera* camera = Camera::Game();
    if (!iconGameObject || !camera)
        return;
    mIconGameObject = Copy(iconGameObject, camera->object());
    mIconGameObject->transform()->setLocalRotation(Quaternion());
    mIconGameObject->transform()->setLocalScale(Vector3::one());
    // The collider is measured at local scale one, which is why the line above resets the scale
    // first. With an iconHeight of 1 and a half height of 2, the factor is 1 / 4 = 0.25. The lower
    // limit keeps a flat collider from dividing by zero.
    mIconGameObject->transform()->setLocalScale(Vector3::one() * (iconHeight / std::max(2 * HalfSize(*mIconGameObject).y, 0.001f)));
    mIconGameObject->setActive(false);
}

void ScreenshotManager::ActivateIconGameObject()
{
    const Camera* camera = Camera::Game();
    if (iconAttachment != IconAttachement::kGameObject || !mIconGameObject || !camera)
        return;
    mIconGameObject->setActive(true);
    const Vector3 half = HalfSize(*mIconGameObject);
    const Vector3 corner = { IsAtRight() ? static_cast<float>(Screen::Width()) : 0, IsAtTop() ? static_cast<float>(Screen::Height()) : 0, camera->nearPlane() + 0.5f };
    // The corner lies half a unit behind the near plane, so the object isn't clipped there. Offset
    // and half size are added after the conversion, in world units, and the half size moves the
    // centre inwards: at the right, with half.x 0.5 and offsetX -0.1, it ends 0.6 left of the
    // corner.
    mIconGameObject->transform()->setPosition(camera->ScreenToWorld(corner)
        + Vector3(offsetX + (IsAtRight() ? -half.x : half.x), offsetY + (IsAtTop() ? -half.y : half.y)));
}

Image ScreenshotManager::DrawSpriteIcon() const { return iconAttachment == IconAttachement::kTexture && iconSprite ? iconSprite->Pixels() : Image(); }

void ScreenshotManager::AddSpriteIconToTexture(Image& picture, const Image& logo) const
{
    // Counted from the left or bottom edge. At the far end the free room is added, so a negative
    // offset leads inwards: room 100 and offset -10 give 90. A logo larger than the picture has
    // negative room and starts at 0; std::clamp must not get an upper limit below the lower one.
    const auto place = [](float offset, int room, bool atEnd) {
        const int start = static_cast<int>(std::nearbyint(offset)) + (atEnd ? room : 0);
        return std::clamp(start, 0, std::max(room, 0));
    };
    const int left = place(offsetX, picture.width() - logo.width(), IsAtRight());
    const int bottom = place(offsetY, picture.height() - logo.height(), IsAtTop());
    for (int y = 0; y < std::min(logo.height(), picture.height()); ++y)
        for (int x = 0; x < std::min(logo.width(), picture.width()); ++x)
        {
            const Color ink = logo.GetPixel(x, y);
            const Color paper = picture.GetPixel(left + x, bottom + y);
            Color mixed = Lerp(paper, ink, ink.a);
            // Lerp mixes the alpha as well, so the photo's own is put back; otherwise a
            // translucent logo would change how opaque the photo is there.
            mixed.a = paper.a;
            picture.SetPixel(left + x, bottom + y, mixed);
        }
}
