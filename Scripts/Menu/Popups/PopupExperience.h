// PopupExperience.h
// The way through all levels, and what each of them unlocks. What is new since the player looked last pops out of its
// pale look, one after the other.
#pragma once

#include "Scripts/Menu/Popups/PopupBand.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

#include <vector>

class ScrollAreaModule;
class ShopItem;
class VideoOffer;

class PopupExperience : public PopupBand
{
public:
    static Popup* Create(const PopupQueue::PopupExperienceParameters& parameters);

    void ClosePopup() override;

protected:
    void Update() override;
    PopupInputhandler* AddPopupInputhandler() override;
    void FollowScreen() override;

private:
    static const ComponentClass<PopupExperience> registered;
    static constexpr float LAYOUT_SCALE_FACTOR = 1 / 350.f;     // in which the sizes of bubbles are given
    static constexpr float PATH_FACTOR = 0.125f;                // how far the way swings up and down

    class LevelHub;
    using Items = std::vector<const ShopItem*>;

    // Something grows or shrinks, a little after the one before it.
    struct ScaleAnimation
    {
        Ref<SceneObject> gameObject;
        Vector3 startScale;
        Vector3 endScale;
        float delay = 0.25f;                            // until the next one begins
        float length = 0.25f;
        float soundPitch = 0;                           // 0: silent
        std::string soundVariation;
    };
    void Grow(SceneObject* object, float delay, float length, float pitch, const std::string& variation = {});
    void Shrink(SceneObject* object, float delay, float length, float pitch = 0);
    void PrepareAnimations();
    void PlayAnimation(ScaleAnimation& animation, float time);

    static float GetPathY(float x);
    static SceneObject* CreateBubble(SceneObject& parent, const std::string& name, float radius, Color color, Vector3 place);
    static std::vector<Items> GetItemsForLevels(int maxLevel);
    void CreateSelection(float offsetY);
    void ShowCurrentLevel();
    void CreateProgress(SceneObject& content, int level, float fromX, float toX, float offsetY);

    void OfferFilm();                                   // that brings more experience
    void ShowInterstitial();
    void XpBoostStarted();
    void XpBoostFailed();

    Ref<VideoOffer> mOffer;
    Ref<InputHandler> currentLevelInputHandler;
    float lastSeenLevel = 0;
    std::vector<ScaleAnimation> mScaleAnimations;       // in their order
    size_t mScaleAnimationIndex = 0;
    float mScaleAnimationTimer = 0;
};
