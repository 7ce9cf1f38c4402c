// Renderer.h
// The base of everything that is drawn: sprites, meshes, texts, particles. All of them share one
// list, ordered by sorting layer, order in the layer, render queue, distance and age.
#pragma once

#include "Engine/Core/Component.h"
#include "Engine/Core/Event.h"
#include "Engine/Maths/Geometry.h"

class Camera;
class Material;
class Texture;
struct DrawList;                                // where a renderer puts its triangles

class Renderer : public Component
{
public:
    Bounds bounds() const;                      // axis-aligned, in the world, for this moment
    virtual Bounds localBounds() const = 0;
    bool visible() const;                       // seen by any camera in the last frame

    const std::string& sortingLayer() const;
    void setSortingLayer(const std::string& name);
    int sortingOrder() const { return mSortingOrder; }
    void setSortingOrder(int order) { mSortingOrder = order; }

    Material* sharedMaterial() const;           // changing it changes every user
    void setSharedMaterial(Material* material);
    Material* material();                       // an own copy, made on first use
    void setMaterial(Material* material);       // taken as it is, as an own one

    Event<> OnWillDraw;                         // about to be drawn by a camera

    ~Renderer() override;

protected:
    Renderer() = default;
    void SwitchedOn() override;
    void SwitchedOff() override;
    void FieldsSet() override;
    // Adds what is to be drawn. Called when the renderer is in the camera's view.
    virtual void Draw(DrawList& list, const Camera& camera) = 0;
    virtual Material* defaultMaterial() const;

private:
    friend class RenderQueue;
    static const ComponentClass<Renderer> registered;
    void MakeOwn(const Material* like);

    Ref<Material> mMaterial;
    bool mOwnMaterial = false;
    Ref<Material> mCopy;                        // made here, and ends with it
    std::string mSortingLayerName;              // as data gives it
    int mSortingLayer = 0;
    int mSortingOrder = 0;
    int mLastSeenFrame = -2;
    int mPlace = -1;                            // among those that are switched on
};
