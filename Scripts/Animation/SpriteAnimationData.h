// SpriteAnimationData.h
// A picture of a rig that game code changes.
#pragma once

#include "Engine/Core/Ref.h"

class Material;
class SceneObject;
class SpriteRenderer;
class Transform;

class SpriteAnimationData
{
public:
    void Init(SceneObject& object, Material* sharedMaterial);
    void SetActive(bool active);
    void SetMaterial(Material* material);           // its own

    SceneObject* gameObject() const { return mObject; }
    SpriteRenderer* renderer() const { return mRenderer; }
    Transform* parent() const;

private:
    Ref<SceneObject> mObject;
    Ref<SpriteRenderer> mRenderer;
};
