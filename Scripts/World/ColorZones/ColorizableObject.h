// ColorizableObject.h
// Gives the pictures of a thing the light in which it stands: darker below a cloud, lit beside a fire. Grass and
// stones also take the colours of the environment.
//
// Each picture keeps a colour of its own, which is tinted. The opacity of what is drawn on the pasture tells the
// light that falls on it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/IPoolable.h"

#include <vector>

class SpriteRenderer;

class ColorizableObject : public Behaviour, public IPoolable
{
public:
    enum class ColorizeType
    {
        kColorizeUndefined = 0,
        kColorizeDefault = 1,
        kColorizeGrass = 2,
        kColorizeStone = 3,
    };
    bool receiveShadows = true;
    bool receiveLight = true;

    virtual void Init();                                    // once
    void UpdateColorTypes(bool forceUpdate);                // the environment has changed; forced: also the pictures

    // By whatever darkens or lights it: an object with its colour. It ends with a shadow's intensity of 0, a light's of 1.
    void SetShadow(SceneObject* source, Color color, float intensity);
    void SetLight(SceneObject* source, Color color, float intensity);
    virtual void UpdateHeat(float) {}                       // each frame, from every zone around it; per second
    virtual void UpdateColor(bool forceUpdate);             // shows all that

    bool RequiresUpdate();                                  // it has moved, or somebody asked for an update
    void SetRequiresUpdate() { mForceUpdate = true; }

    // The own colour of a picture.
    void UpdateDefaultColorForRenderer(SpriteRenderer* renderer, Color color);
    void SetRendererToDefaultColor();                       // of all of them, without any light

    void OnActivated() override;
    void OnDeactivated() override;
    void OnCreated() override { Init(); }
    int GetPoolPriority() const override { return 1; }

protected:
    void Start() override { Init(); }
    void Enabled() override { UpdateColorTypes(false); }

    Color Tinted(Color color) const;                        // what something of that colour looks like; alpha: the light
    Color Tint() const { return Tinted(mDefaultColor); }

    static const ComponentClass<ColorizableObject> registered;

    struct Part
    {
        Ref<SpriteRenderer> renderer;
        Color color;
        ColorizeType type = ColorizeType::kColorizeUndefined;
    };
    Ref<SceneObject> root;                                  // whose pictures; none: the own object's
    std::vector<Part> mRenderer;
    Color mDefaultColor;

private:
    struct ColorSource
    {
        Ref<SceneObject> gameObject;
        Color color;
        float intensity = 0;
    };
    template <class Take> void Update(std::vector<ColorSource>& sources, const ColorSource& source, bool keep, Take take) const;
    void CollectRenderers();

    Color mShadowColor;
    Color mLightColor = Color::black();
    float mLightIntensity = 1;
    std::vector<ColorSource> mShadowSources;
    std::vector<ColorSource> mLightSources;
    Vector3 mLastPosition;
    bool mRequiresUpdate = true;
    bool mForceUpdate = true;
    int mLastUpdateCheck = -1;                              // frames
    int mLastShadow = -1;
    bool mCollected = false;
    bool mInitialized = false;
};
