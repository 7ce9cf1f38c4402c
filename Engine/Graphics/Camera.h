// Camera.h
// Looks along its own +z. All conversions follow a change within the same call and work without a window.
// Points on the screen are pixels from the lower left of the whole window; their z is the distance along the view axis.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Event.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Geometry.h"
#include "Engine/Maths/Matrix4.h"

#include <string>
#include <vector>

class Texture;

class Camera final : public Component
{
public:
    NAMED_ENUM(Background, kNothing, kColor);

    static Camera* Game();                      // the main camera: tagged "MainCamera"
    static std::vector<Camera*> All();          // by ascending depth

    bool orthographic() const { return mOrthographic; }
    void setOrthographic(bool value) { mOrthographic = value; }
    float size() const { return mSize; }                        // half the height it sees, when orthographic
    void setSize(float size) { mSize = size; }
    float fieldOfView() const { return mFieldOfView; }          // vertical, degrees
    void setFieldOfView(float degrees) { mFieldOfView = degrees; }
    float nearPlane() const { return mNearPlane; }
    void setNearPlane(float value) { mNearPlane = value; }
    float farPlane() const { return mFarPlane; }
    void setFarPlane(float value) { mFarPlane = value; }
    Rect viewport() const { return mViewport; }                 // parts of the screen, 0..1
    void setViewport(Rect viewport) { mViewport = viewport; }
    float depth() const { return mDepth; }                      // cameras draw in ascending order
    void setDepth(float depth) { mDepth = depth; }
    uint32_t mask() const { return mMask; }                     // of layers
    void setMask(uint32_t mask) { mMask = mask; }
    Background background() const { return mBackground; }
    void setBackground(Background background) { mBackground = background; }
    Color backgroundColor() const { return mBackgroundColor; }
    void setBackgroundColor(Color color) { mBackgroundColor = color; }
    Texture* target() const;                                    // none: the window
    bool usesDepth() const { return mUsesDepth; }               // the ground hides what lies behind it
    void setUsesDepth(bool value) { mUsesDepth = value; }

    float aspect() const;
    int pixelWidth() const;
    int pixelHeight() const;

    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const;                 // z: distance; may be negative for an orthographic camera
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Ray ScreenRay(Vector2 point) const;                         // from the near plane
    Matrix4 view() const;                                       // world -> camera, z away from the viewer
    Matrix4 projection() const;

    void RenderTo(Texture& target);                             // once, now; call it at the end of a frame

    Event<> OnAfterRender;

private:
    void SwitchedOn() override;
    void SwitchedOff() override;
    void FieldsSet() override;
    static const ComponentClass<Camera> registered;

    bool mOrthographic = false;
    float mSize = 5;
    float mFieldOfView = 60;
    float mNearPlane = 0.3f;
    float mFarPlane = 1000;
    Rect mViewport = { 0, 0, 1, 1 };
    float mDepth = 0;
    uint32_t mMask = ~0u;
    std::vector<std::string> mLayers;           // as data gives the mask: these only, or all but those
    std::vector<std::string> mHiddenLayers;
    Background mBackground = Background::kColor;
    Color mBackgroundColor = Color::black();
    Ref<Texture> mTarget;
    bool mUsesDepth = false;
};
