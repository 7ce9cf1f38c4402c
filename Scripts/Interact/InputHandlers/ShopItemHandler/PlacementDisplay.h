// PlacementDisplay.h
// What is seen while the player places a prop: buttons above it, its footprint on the ground, and everything around it
// a little darker. Where it can't stand, its icon from the shop takes its place.
//
// All of it is on the interface but the footprint, and ends with this.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Vector.h"

#include <functional>
#include <vector>

class InputHandler;
class PlaceableObjectData;
class SceneObject;
class ShopItem;
class ShopItemHolder;
class Sprite;
class SpriteRenderer;

class PlacementDisplay
{
public:
    using Action = std::function<void()>;

    PlacementDisplay(SceneObject& prop, InputHandler& handler, const PlaceableObjectData& data, const ShopItem& item);
    ~PlacementDisplay();
    PlacementDisplay(const PlacementDisplay&) = delete;
    PlacementDisplay& operator=(const PlacementDisplay&) = delete;

    void AddButtons(Action accept, Action cancel);
    void AddDustBin(Action action);                     // between the two, as the next one
    void AddRandomizer(Action action);
    void LeaveRoomForDecayBar() { mHasDecayBar = true; }

    void SetFits(bool fits);                            // else the icon is shown
    void SetAcceptable(bool acceptable) { mIsAcceptable = acceptable; }
    bool IsIconShown() const { return mIsIconShown; }
    void PulseIcon() { mIconPulse = 0; }                // "not here"

    void Update();                                      // each frame, when the prop has moved
    Vector3 PositionAboveIcon() const;                  // on the interface

private:
    // A button may turn grey.
    struct Button
    {
        Ref<SceneObject> object;
        float saturation = 1;
    };
    Button CreateButton(const char* name, Ref<Sprite> ShopItemHolder::*icon, Action action) const;
    void CreateIcon(const ShopItem& item, InputHandler& handler);
    void CreateFootprint();
    void CreateOverlay(Vector3 size);
    void HideProp();
    void ShowProp();
    static void Fade(Button& button, bool colourful);
    void AnimateIcon();
    void PlaceButtons();
    void PlaceOverlay();

    Ref<SceneObject> mProp;
    Vector2 mFootprintSize;
    Vector3 mFootprintOffset;
    float mButtonOffset = 0;
    float mTop = 0.5f;                                  // of the prop, above its foot
    float mMiddle = 0;

    Ref<SceneObject> mRoot;                             // of all that is on the interface
    Ref<SceneObject> mFootprint;
    Ref<SceneObject> mOverlay;
    Button mAccept;
    Button mCancel;
    Button mCenter;
    bool mIsRandomizer = false;                         // the one in the centre
    bool mHasDecayBar = false;
    bool mIsAcceptable = true;

    Ref<SceneObject> mIcon;
    std::vector<SpriteRenderer*> mIconRenderer;         // live as long as the icon
    Ref<SpriteRenderer> mLargestIconRenderer;
    float mIconScale = 1;
    float mIconPulse = 1;                               // 0..1
    bool mIsIconShown = false;
    std::vector<Ref<SceneObject>> mHiddenParts;         // of the prop, in place of which the icon is shown
    float mTime = 0;
};
