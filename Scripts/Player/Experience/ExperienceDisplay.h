// ExperienceDisplay.h
// The bar at the top of the screen: how far it is to the next level, with a bubble that shows the level at its left
// end. Experience flies there. A tap opens the overview of all levels.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class CooldownMeshGenerator;
class ExperienceDisplayAnimation;
class Material;
class ProgressBar;
class Sprite;
class TextBox;

class ExperienceDisplay : public Behaviour, public ISavegameSerializeable
{
public:
    void Init();                                        // whoever needs it earlier than it starts

    // ---- what it shows
    void OnExperienceChanged(bool levelUp);
    void TriggerLevelUpAnimation();                     // until then a new level leaves the bar full
    void UpdateLevelText();
    void SetProgressBarValue(float value);              // 0..1
    void ReleaseProgressbar() { mBlockProgressbar = false; }
    void BubbleWiggle();
    void SetXpBoost(bool active);                       // decorated, while experience counts more
    void ShowXpBoostPassed(float part);                 // how much of that time, 0..1

    // ---- where it is
    void MoveOutOfScreen(bool outOfScreen);             // each is one request, and ends with its own return
    Vector3 GetTargetPosition(bool isOutOfScreen) const;        // where it rests; what hangs below it asks, too
    Vector3 GetBubblePosition() const;
    Vector3 GetBubbleSize() const { return mBubbleSize; }
    Vector3 GetCompleteSize() const { return { ExperienceBarWidth + mBubbleSize.x, mBubbleSize.y, mBubbleSize.z }; }

    Ref<Sprite> ExperienceBubbleWithShadow;             // for dialogs that promise experience; set in the scene
    float lastSeenLevel = 0;                            // level and progress when the overview was opened last; saved

    void OnLoad(const AttributeKinds&) override {}

protected:
    void Start() override { Init(); }
    void Update() override;

private:
    static const ComponentClass<ExperienceDisplay> registered;

    void CreateProgressBar();
    void CreateLevelBubble();
    void CreateBoostRing();
    void AddInput();
    void OnClicked();
    void OnAdsVisibilityChanged();
    Routine Slide();

    // ---- set in the scene
    Ref<Sprite> ExperienceBarFrontA;
    Ref<Sprite> ExperienceBarFrontB;
    Ref<Sprite> ExperienceBarBack;
    Ref<Sprite> ExperienceBarTrack;                     // seen where the bar is empty
    Ref<Material> mMaterial;
    Ref<SceneObject> mBubbleTemplate;
    float ExperienceBarHeight = 0.1f;                   // smaller on a coarse screen
    float ExperienceBarWidth = 1;

    Ref<ProgressBar> mProgressBar;
    Ref<ExperienceDisplayAnimation> bubbleAnimation;
    Ref<TextBox> mLevelText;
    Ref<CooldownMeshGenerator> xpBoostCooldownDisplay;
    Vector3 mBubbleSize;

    float mCollectedTimer = 0;                          // seconds that the bubble still wobbles
    bool mBlockProgressbar = false;                     // full, until the new level is shown
    bool mInitialized = false;
    bool mIsOutOfScreen = false;
    int mHideCounter = 0;
    RoutineHandle mMoveAction;
};
