// ResourceDisplay.h
// The counters of the five resources at the upper right of the screen. One slides in for a few seconds whenever
// its amount changes, and stays while its storage is full or somebody needs to see it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <map>
#include <string>
#include <vector>

class Font;
class GamePadButtonHint;
class Material;
class ProgressBar;
class ResourceManager;
class Sprite;
class TextBox;

class ResourceDisplay : public Behaviour
{
public:
    // How a resource looks wherever it is shown; set in the scene, one for each.
    struct ResourceGraphics
    {
        Resource type = Resource::HappyStars;
        Ref<Sprite> barFront, barBack, plus, simpleIcon, IconWithshadow, decoIcon, close;
        Vector3 iconOffset;
        Color textColor, outlineColor, popupColor, buttonColor, decoColor, backgroundColor;
        std::string popupTitle, storageTitle;           // text keys
        Ref<SceneObject> displayTemplate;               // the icon with its faces
        Ref<Material> textMaterial, textMaterialBig, amountMaterial, displayMaterial, displayShadowMaterial, priceMaterial;
        Ref<Font> priceFont;
    };
    enum class ResourceAnimation
    {
        kBigSmile = 0,
        kSurprise = 1,
        kSad = 2,
        kSmile = 3,
        kFull = 4,
    };

    static constexpr float DEPTH = -2;
    static constexpr float DISPLAY_DURATION = 3;        // seconds

    // ---- showing and hiding. Whoever shows one 'forever' releases it again
    void ShowResource(Resource resource, bool forever = false);
    void ShowAllResources(bool forever);
    void ShowFullResources();
    void ReleaseResource(Resource resource);
    void ReleaseAllResources();
    void HideAllResources();                            // also those that somebody holds
    void UnhideResources() { mResourcesAreHidden = false; }
    void SetResourceCanBeHidden(Resource resource, bool allowHide);
    bool IsResourceForced(Resource resource) const;
    bool IsVisible(Resource resource) const;
    bool IsVisible() const;                             // any

    void UpdateResourceDisplay();                       // amounts and limits
    void PlayResourceAnimation(Resource resource, ResourceAnimation animation);
    void ShowTutorial(Resource resource);

    // ---- where things are, for what flies there or lies beside
    Vector3 GetResourceDisplayPosition(Resource resource) const;
    SceneObject* GetResourceDisplay(Resource resource) const;
    std::vector<SceneObject*> GetResourceDisplays() const;
    std::map<Resource, int> GetResourceDisplayOrder() const;
    float GetCurrentWidth() const;                      // pixels; 0 when none is shown
    float GetResourceDisplayWidth() const;
    float GetResourceDisplayHeight() const;
    Vector3 GetPositionBeneathResourceDisplays(Vector3 currentPosition, bool onScreen) const;      // one frame nearer to it

    const ResourceGraphics& GetGraphicsForResource(Resource resource) const;
    float GetResourceRatio(Resource resource) const;    // how full its storage is

    Ref<Material> backgroundMaterial;                   // of the storage's upgrade; set in the scene
    Ref<Material> materialGrayscaleSprites;
    Ref<Material> materialGrayscaleText;
    Ref<Material> materialButtonTitle;

protected:
    void Start() override;

private:
    static const ComponentClass<ResourceDisplay> registered;

    struct Entry
    {
        int order = 0;                                  // for the pad's way through the counters
        Ref<SceneObject> object;
        Ref<TextBox> text;
        Ref<ProgressBar> bar;
        int value = 0;                                  // that the text shows
        int maxValue = 0;                               // 0: unlimited

        bool displayStarted = false;
        bool isAnimated = false;                        // its routine runs
        int slot = -1;                                  // from the top; -1: not shown
        float fadeOutTimer = 0;                         // seconds left
        int numForces = 0;                              // who want to see it
        bool isAtLimit = false;
        bool allowHide = true;
    };

    void CreateEntries();
    void CreateEntry(Resource resource, Entry& entry);
    void LayOut(Entry& entry, const ResourceGraphics& graphics, SceneObject& icon, SceneObject& plus);
    void AddInput(Resource resource, SceneObject& object);
    void CheckIfStorageIsFull(Resource resource);
    void OnShopOpenStateChanged();
    void OnAdStateChanged();
    void DefineResourceDisplaySlot();
    Routine UpdateResourceDisplayPosition(Resource resource);
    Vector3 GetTargetPosition(int slot, bool onScreen) const;
    static Vector3 GetMovement(Vector3 current, Vector3 target);

    std::vector<ResourceGraphics> resourceGraphics;     // set in the scene
    Ref<Material> mProgressbarMaterial;
    Ref<SceneObject> mResourceDisplayCarrier;           // parent of the counters; made when there is none

    std::map<Resource, Entry> mEntries;
    Ref<ResourceManager> mResourceManager;
    bool mResourcesAreHidden = false;
    int mHighestUsedSlot = -1;
    int mFrameOfLastAdChange = 0;
    Ref<GamePadButtonHint> mGamePadButtonHint;          // beside the uppermost one
};
