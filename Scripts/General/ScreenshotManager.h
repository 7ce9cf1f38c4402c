// ScreenshotManager.h
// Takes photos of the pasture: time stands, the screen flashes, and what the picture shows is told to the challenges.
// Then a dialog shows the photo, and the player may keep or share it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/NamedEnum.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/ObjectPool/ObjectPool.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

#include <functional>
#include <string>

class Camera;
class Collider;
class FlockSheep;
class Image;
class Sprite;
class Texture;

class ScreenshotManager : public Behaviour, public ISavegameSerializeable
{
public:
    // How a logo comes onto the photo.
    NAMED_ENUM(IconAttachement,
        kNone = 0,
        kTexture = 1,                                   // its pixels are laid over the picture
        kGameObject = 2,                                // it stands before the camera
    );
    NAMED_ENUM(Anchor,
        kTopLeft = 0,
        kTopRight = 1,
        kBottomLeft = 2,
        kBottomRight = 3,
    );
    // What the last photo shows. A sheep inside a snowball is one too.
    struct Findings
    {
        int sheepQuarter = 0;                           // of which more than a quarter is seen
        int sheepCameraLook = 0;
        int sheepNaked = 0;
        int sheepRolling = 0;
        int sheepFlying = 0;
        int sheepLightning = 0;
        int sheepConversation = 0;
        int decoVariations = 0;
        int snowmen = 0;
        int moai = 0;
        int bunnyBushes = 0;
        int easterBaskets = 0;
        int easterEggs = 0;
    };
    using SavedCallback = std::function<void(bool success, const std::string& path)>;

    void TakeScreenshot(int resWidth, int resHeight, Camera& camera);       // in pixels; none while a dialog is open
    const Findings& findings() const { return mFindings; }

    void SaveScreenshot(Ref<Texture> picture, SavedCallback callback);      // asks the player first, then puts it into the album
    void ShareScreenshot(const Texture* picture);

    // At once and without a dialog, as "NAME-001.png" beside the album; the number grows with each.
    void TakeScreenshotSimple(int resWidth, int resHeight, const std::string& fileName, bool showLogo);

    void EnableScreenshots();                           // the player has learned what the button is for
    bool showScreenshotButton() const { return mShowScreenshotButton; }
    void setShowScreenshotButton(bool show) { mShowScreenshotButton = show; }
    void OnLoad(const AttributeKinds& kinds) override;

protected:
    void Start() override;

private:
    static const ComponentClass<ScreenshotManager> registered;

    void UpdateButton();
    Routine TakePhoto(int resWidth, int resHeight, Ref<Camera> camera);
    Texture* CreateScreenshot(int resWidth, int resHeight, Camera& camera, const Image& logo);
    std::string GetFilename() const;

    // ---- ScreenshotManagerAnalysis.cpp: what is on it
    void AnalyzeScreenshot();
    void CountVisibleSheep();
    void CountSheep(FlockSheep& sheep);
    void CountSnowballs();
    static int CountDecoVariations();
    static int CountVisibleObjects(ObjectPool::ObjectType type);
    void ReportFindings() const;

    // ---- ScreenshotManagerLogo.cpp
    void CreateIconGameObject();
    void ActivateIconGameObject();
    Image DrawSpriteIcon() const;
    void AddSpriteIconToTexture(Image& picture, const Image& logo) const;
    bool IsAtRight() const { return anchor == Anchor::kTopRight || anchor == Anchor::kBottomRight; }
    bool IsAtTop() const { return anchor == Anchor::kTopLeft || anchor == Anchor::kTopRight; }

    // Set in the scene.
    IconAttachement iconAttachment = IconAttachement::kNone;
    Ref<Sprite> iconSprite;
    Ref<SceneObject> iconGameObject;                    // has a collider, which tells its size
    float iconHeight = 1;
    Anchor anchor = Anchor::kBottomRight;
    float offsetX = 0;                                  // from that corner: pixels of the picture, or units of the world
    float offsetY = 0;
    std::string screenshotName = "screenshot";

    bool mShowScreenshotButton = false;
    bool mHidesButton = false;
    Findings mFindings;
    Ref<SceneObject> mIconGameObject;                   // shown only while the picture is drawn
    RoutineHandle mScreenshotAction;
};
