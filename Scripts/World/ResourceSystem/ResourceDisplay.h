// ResourceDisplay.h
// The counters of the five resources at the upper right of the screen. One slides in for a few seconds whenever
// its amount changes, and stays while its storage is full or somebody needs to see it.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/World/ResourceSystem/Resource.h"

#include <array>
#include <map>
#include <string>
#include <vector>

class Collider;
class Font;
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
        Ref<Sprite> barFront;
        Ref<Sprite> barBack;
        Ref<Sprite> plus;
        Ref<Sprite> simpleIcon;
        Ref<Sprite> IconWithshadow;
        Ref<Sprite> decoIcon;
        Ref<Sprite> close;
        Vector3 iconOffset;
        Color textColor;
        Color outlineColor;
        Color popupColor;
        Color buttonColor;
        Color decoColor;
        Color backgroundColor;
        std::string popupTitle;                         // text keys
        std::string storageTitle;
        Ref<SceneObject> displayTemplate;               // the icon with its faces, 0.6 high
        Ref<Material> textMaterial;
        Ref<Material> textMaterialBig;
        Ref<Material> amountMaterial;
        Ref<Material> displayMaterial;
        Ref<Material> displayShadowMaterial;
        Ref<Material> priceMaterial;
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
    void ShowResource(Resource resource) { ShowResource(resource, false); }
    void ShowResource(Resource resource, bool forever);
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
    // For what reaches up to that height: it stays clear of all five, also while some are out. Buttons that ran after
    // them would slide away below the finger.
    float GetLeftEdge(float top) const;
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
    static constexpr std::array mResources = { Resource::Gem, Resource::HappyStars, Resource::Wool, Resource::Wood, Resource::Petal };
    static constexpr Vector2 mResourceDisplaySize{ 0.52325f, 0.1495f };         // smaller on a coarse screen

    struct Entry
    {
        Ref<SceneObject> object;
        Ref<Collider> collider;
        Ref<ProgressBar> bar;
        int value = 0;                                  // that its texts show
        int maxValue = 0;                               // 0: unlimited

        int slot = -1;                                  // from the top; -1: not shown
        float fadeOutTimer = 0;                         // seconds left
        int numForces = 0;                              // how many want to see it
        bool displayStarted = false;
        bool isAnimated = false;                        // its routine runs
        bool isAtLimit = false;
        bool isHeldByLimit = false;                     // it stays for that
        bool allowHide = true;
    };
    Entry* Find(Resource resource);
    const Entry* Find(Resource resource) const { return const_cast<ResourceDisplay*>(this)->Find(resource); }

    // ResourceDisplayEntries.cpp: what they consist of.
    void CreateEntries();
    void CreateEntry(Resource resource, Entry& entry);
    SceneObject* CreatePicture(SceneObject& entry, const std::string& name, Sprite* sprite, float height, float depth) const;
    void CreateBar(const ResourceGraphics& graphics, Entry& entry) const;
    void CreateAmount(const ResourceGraphics& graphics, SceneObject& entry, float x) const;
    static void AddInput(Resource resource, Entry& entry);

    static void SetAmount(Entry& entry, int amount);
    void CheckIfStorageIsFull(Resource resource);
    void CheckStorages();
    void MakeWayForMenu();
    void OnShopOpenStateChanged();
    void OnAdStateChanged();
    void OnLayoutChanged();

    Routine UpdateResourceDisplayPosition(Resource resource);
    void DefineResourceDisplaySlot();
    void PlaceButtonHint(const Entry& entry);
    Vector3 GetTargetPosition(int slot, bool onScreen) const;
    static Vector3 GetMovement(Vector3 current, Vector3 target);

    std::vector<ResourceGraphics> resourceGraphics;     // set in the scene
    Ref<Sprite> barTrack;                               // seen where a storage is empty
    Ref<Material> mProgressbarMaterial;
    Ref<SceneObject> mResourceDisplayCarrier;           // parent of the counters; made when there is none

    std::map<Resource, Entry> mEntries;
    Ref<ResourceManager> mResourceManager;
    Ref<SceneObject> mGamePadButtonHint;                // beside the top one: the pad's way to the gems
    const Entry* mEntryWithButtonHint = nullptr;
    bool mResourcesAreHidden = false;
    int mHighestUsedSlot = -1;
    int mFrameOfLastNumbering = -1;
    int mFrameOfLastAdChange = 0;
};
