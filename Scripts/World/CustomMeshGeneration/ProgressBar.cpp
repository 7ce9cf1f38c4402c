/*
 * Puts a background and one or two fillings on child objects, each a single quad with a mesh of
 * its own. Create makes the bar's object below a shared root and calls Init, which stores size,
 * range and offsets, adds the layers, places them in depth and sets the first value. After that
 * SetValue turns a value into a share and Fill redraws the quads of the fillings. The second
 * filling is optional, and its missing sprite or object is the sign to skip it.
 */
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"

const ComponentClass<ProgressBar> ProgressBar::registered = ComponentClass<ProgressBar>("ProgressBar");
Ref<SceneObject> ProgressBar::progressbarRoot;

ProgressBar* ProgressBar::Create(Vector3 position, Vector3 size, Sprite* backgroundSprite, Sprite* foregroundSprite, float minValue, float maxValue,
    float startValue, Material* material, bool rightToLeft, bool backToFront, Vector3 offset)
{
    // The null stands for the second filling, so that its layer never gets a sprite or an object.
    return Create(position, size, backgroundSprite, foregroundSprite, nullptr, minValue, maxValue, startValue, material, rightToLeft, backToFront, offset);
}

ProgressBar* ProgressBar::Create(Vector3 position, Vector3 size, Sprite* backgroundSprite, Sprite* foregroundSpriteA, Sprite* foregroundSpriteB,
    float minValue, float maxValue, float startValue, Material* material, bool rightToLeft, bool backToFront, Vector3 offsetA, Vector3 offsetB)
{
    // Made on first use and shared by the bars.
    if (!progressbarRoot)
        progressbarRoot = SceneObject::Create("_Progressbars");
    auto* bar = SceneObject::Create(Numbers::Guid(), progressbarRoot)->Add<ProgressBar>();
    bar->Init(position, size, backgroundSprite, foregroundSpriteA, foregroundSpriteB, minValue, maxValue, startValue, material, rightToLeft, backToFront,
        offsetA, offsetB);
    return bar;
}

void ProgressBar::Init(Vector3 position, Vector3 size, Sprite* backgroundSprite, Sprite* foregroundSpriteA, Sprite* foregroundSpriteB, float minValue,
    float maxValue, float startValue, Material* material, bool rightToLeft, bool backToFront, Vector3 offsetA, Vector3 offsetB)
{
    transform()->setPosition(position);
    mSize = size;
    mMinValue = minValue;
    mMaxValue = maxValue;
    mRightToLeft = rightToLeft;
    mForegroundA.offset = offsetA;
    // The second offset is relative to the first filling, not to the bar.
    mForegroundB.offset = offsetA + offsetB;

    // The background goes first, because the other layers are measured against its sprite.
    AddLayer(mBackground, "Background", backgroundSprite, material);
    AddLayer(mForegroundA, "Foreground", foregroundSpriteA, material);
    if (foregroundSpriteB)
        AddLayer(mForegroundB, "Foreground_02", foregroundSpriteB, material);
    // Less z is nearer. Normally the background lies at 0.05, the fillings at -0.05 and -0.075;
    // back to front swaps the signs. This has to follow AddLayer, as SetDepth passes over layers
    // without an object.
    const float side = backToFront ? -1.f : 1.f;
    SetDepth(0.05f * side, -0.05f * side, -0.075f * side);

    // The background is drawn whole, once; SetValue redraws only the fillings.
    Fill(mBackground, 1);
    SetValue(startValue);
}

// Each picture is as large, compared with the background, as it was drawn.
void ProgressBar::AddLayer(Layer& layer, const std::string& name, Sprite* sprite, Material* material)
{
    // For the background itself no sprite is stored yet, so it is compared with its own size and
    // fills the bar exactly. In a bar 2 wide, a filling drawn 180 wide on a background of 200
    // becomes 1.8 wide.
    const Vector2 full = mBackground.sprite ? mBackground.sprite->size() : sprite->size();
    layer.sprite = sprite;
    layer.size = { mSize.x * sprite->size().x / full.x, mSize.y * sprite->size().y / full.y };
    layer.object = SceneObject::Create(name);
    layer.object->SetParent(object(), Keep::Local);
    layer.object->setLayer(object()->layer());
    layer.mesh.ShowOn(*layer.object, material)->setTexture(sprite->texture());
}

void ProgressBar::SetValue(float newValue)
{
    mValue = Clamp(newValue, mMinValue, mMaxValue);
    // An empty range counts as 0 rather than dividing by zero. From 10 to 30, a value of 15 gives
    // 0.25.
    const float part = mMaxValue > mMinValue ? (mValue - mMinValue) / (mMaxValue - mMinValue) : 0;
    Fill(mForegroundA, part);
    if (!mForegroundB.sprite)
        return;
    // The shorter one on top lies in the middle of the longer one and begins and ends with it.
    const float shorter = 1 - mForegroundB.sprite->size().x / mForegroundA.sprite->size().x;
    Fill(mForegroundB, Clamp01((part - shorter / 2) / (1 - shorter) - shorter / 2));
}

void ProgressBar::Fill(Layer& layer, float part) const
{
    const Rect rect = layer.sprite->rect();
    const Vector2 texture = layer.sprite->textureSize();
    // Filling from the right moves the left edge instead: a part of 0.25 spans 0.75 to 1.
    const float left = mRightToLeft ? 1 - part : 0;
    const float right = mRightToLeft ? 1 : part;
    // These serve for both position and uv, which is why the picture is uncovered and not
    // squeezed. Order: lower left, lower right, upper left, upper right.
    const Vector2 corners[] = { { left, 0 }, { right, 0 }, { left, 1 }, { right, 1 } };

    CachedMesh& mesh = layer.mesh;
    mesh.UpdateVertexAmount(4);
    mesh.UpdateTriangleAmount(6);
    for (size_t i = 0; i < 4; ++i)
    {
        // Centred on the layer's object, with the whole picture as the measure, so the fixed edge
        // stays put while the part changes.
        mesh.vertices()[i] = { (corners[i].x - 0.5f) * layer.size.x, (corners[i].y - 0.5f) * layer.size.y };
        // The sprite may be a piece of a larger texture, hence its rect divided by the texture's
        // size.
        mesh.uv()[i] = { (rect.x + corners[i].x * rect.width) / texture.x, (rect.y + corners[i].y * rect.height) / texture.y };
        mesh.colors()[i] = Color::white();
    }
    mesh.setTriangles({ 0, 2, 3, 0, 3, 1 });
    mesh.Changed();
}

void ProgressBar::SetScale(Vector3 scale) { transform()->setLocalScale(scale); }

void ProgressBar::SetLayer(int layer)
{
    object()->setLayer(layer);
    for (const Layer* part : { &mBackground, &mForegroundA, &mForegroundB })
        if (part->object)
            part->object->setLayer(layer);
}

void ProgressBar::SetDepth(float background, float foregroundA, float foregroundB)
{
    // Replaces the whole local position, so the layer's offset has to be added again each time.
    const std::pair<const Layer*, float> depths[] = { { &mBackground, background }, { &mForegroundA, foregroundA }, { &mForegroundB, foregroundB } };
    for (const auto& [layer, depth] : depths)
        if (layer->object)
            layer->object->transform()->setLocalPosition(layer->offset + Vector3(0, 0, depth));
}

void ProgressBar::AddTrack(Sprite* sprite)
{
    if (!sprite)
        return;
    SceneObject* track = SceneObject::Create("Track", object());
    track->setLayer(object()->layer());
    // Further back than the deepest layer Init places, 0.075 in a back to front bar.
    track->transform()->setLocalPosition({ 0, 0, 0.15f });
    // Stretches the picture to the bar's size, so Init must have stored that before.
    track->transform()->setLocalScale({ mSize.x / sprite->size().x, mSize.y / sprite->size().y, 1 });
    track->Add<SpriteRenderer>()->setSprite(sprite);
}

void ProgressBar::Destroyed() { Destroy(object()); }
