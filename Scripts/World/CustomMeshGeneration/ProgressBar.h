// ProgressBar.h
// A bar that fills with a value. Filling uncovers its picture rather than stretching it; a second
// picture may lie on the first.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

class Material;
class Sprite;

class ProgressBar : public Behaviour
{
public:
    // On an object of its own, below the root of all bars. Back to front: the filling lies further away than the background.
    static ProgressBar* Create(Vector3 position, Vector3 size, Sprite* backgroundSprite, Sprite* foregroundSprite, float minValue, float maxValue,
        float startValue, Material* material, bool rightToLeft, bool backToFront, Vector3 offset = {});
    static ProgressBar* Create(Vector3 position, Vector3 size, Sprite* backgroundSprite, Sprite* foregroundSpriteA, Sprite* foregroundSpriteB,
        float minValue, float maxValue, float startValue, Material* material, bool rightToLeft, bool backToFront, Vector3 offsetA = {},
        Vector3 offsetB = {});
    void Init(Vector3 position, Vector3 size, Sprite* backgroundSprite, Sprite* foregroundSpriteA, Sprite* foregroundSpriteB, float minValue,
        float maxValue, float startValue, Material* material, bool rightToLeft, bool backToFront, Vector3 offsetA, Vector3 offsetB);

    float value() const { return mValue; }
    void SetValue(float newValue);                              // kept between the smallest and the largest
    void SetScale(Vector3 scale);
    void SetLayer(int layer);
    void SetDepth(float background, float foregroundA, float foregroundB);      // along z
    void AddTrack(Sprite* sprite);                              // behind everything: seen where the bar is empty
    Vector3 GetSize() const { return mSize; }

protected:
    void Destroyed() override;                                  // takes its object along

private:
    struct Layer
    {
        explicit Layer(const std::string& name) : mesh(name) {}
        Ref<Sprite> sprite;
        Ref<SceneObject> object;
        Vector2 size;
        Vector3 offset;
        CachedMesh mesh;
    };
    void AddLayer(Layer& layer, const std::string& name, Sprite* sprite, Material* material);
    void Fill(Layer& layer, float part) const;                  // 0..1 of it is seen
    static const ComponentClass<ProgressBar> registered;
    static Ref<SceneObject> progressbarRoot;

    Vector3 mSize;
    float mMinValue = 0;
    float mMaxValue = 1;
    float mValue = 0;
    bool mRightToLeft = false;
    Layer mBackground{ "ProgressBarBackground" };
    Layer mForegroundA{ "ProgressBarForegroundA" };
    Layer mForegroundB{ "ProgressBarForegroundB" };
};
