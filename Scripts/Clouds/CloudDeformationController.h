// CloudDeformationController.h
// Draws a cloud on a grid that bends: dragged, it follows the finger at once there and trails behind elsewhere.
// A thunder cloud has a dark lower part, too, and three frames for its picture.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Clouds/SizeCategory.h"
#include "Scripts/ObjectPool/IPoolable.h"
#include "Scripts/World/CustomMeshGeneration/CachedMesh.h"

#include <vector>

class CloudInputModule;
class Material;
class MeshRenderer;
class Sprite;

namespace Cloud
{
class CloudSizeController;

class CloudDeformationController : public Behaviour, public IPoolable
{
public:
    Sprite* sprite() const;
    void setSprite(Sprite* sprite);
    void UpdateRenderer();                                  // cuts the grids anew
    void SetSecondaryMeshRenderOrder(const std::string& layerName, int sortingOrder);      // of the lower part
    SizeCategory mCurrentCloudSize();

    void OnCreated() override { Init(); }
    int GetPoolPriority() const override { return 10; }

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<CloudDeformationController> registered;

    struct Grid
    {
        CachedMesh mesh{ "CloudMesh" };
        Ref<MeshRenderer> renderer;
        std::vector<Vector3> origins;                       // its vertices at rest
        Vector3 size;

        void Show(const Sprite& sprite, int quadsX, int quadsY);
        void Drag(Vector3 grabPoint, float reach, Vector3 movement, Vector3 mostBehind, float recovery);
        bool Recover(float recovery);                       // whether it is at rest again
    };

    void Init();
    void CreateRenderer(Grid& grid, const char* name, Vector3 position);
    int Frame() const;                                      // of a thunder cloud's picture: 1 to 3
    Sprite* ThunderPicture();
    void ShowLowerPart(const Sprite& picture);
    void Deform();

    // Set in the template.
    Ref<SceneObject> picture;                               // what carries the grids; none: the cloud itself
    Ref<Material> material;
    int QuadsX = 6;
    int QuadsY = 4;

    float animationSprite = 1;                              // moved by the cloud's animator
    int lastAnimFrame = 0;
    int thunderCloudType = -1;                              // the number in its picture's name; -1: not read yet
    Ref<Sprite> _sprite;
    Grid mMain;
    Grid mSecondary;
    Vector3 lastPosition;
    bool thingsAllAtOrigin = false;
    Ref<CloudSizeController> mCloudSizeController;          // there once Init has run
    Ref<CloudInputModule> mCloudInputModule;
};
}
