// PopupChallengeBase.h
// A challenge with its task and its reward. The player accepts it with the button or the back key; what may be refused
// has a dustbin, and what has a time limit shows the time that is left.
//
// The dialog's origin is the lower left corner of its body.
#pragma once

#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"

class PopupChallengeBase : public Popup
{
public:
    void ClosePopup() override;
    bool IsAskingOnceMore() const { return mIsAskingOnceMore; }         // the dustbin's question will bring the answer

protected:
    void Create(const PopupQueue::PopupGemChallengeParametersCommon& parameters, const std::string& analyticsHandler, const Action& callbackRemove);

    // The confirming button in the lower right corner, the dustbin in the lower left one. Without a negative action there is none.
    virtual SceneObject* GetButtons(Vector2 size, float scale, const Action& negativeCallback, const Action& positiveCallback, float border);

    static SceneObject* CreateTimeRing(int secondsLeft, int totalSeconds, float radius);
    static std::string TimeText(int secondsLeft);

    // ---- what they are built of
    static SceneObject* Place(SceneObject* object, SceneObject* parent, Vector3 position);
    static TextBox* AddText(SceneObject* parent, const char* name, const std::string& text, Material* material, Vector3 position);
    static SceneObject* CreatePicture(SceneObject* parent, const char* name, Sprite* sprite, float size, bool isHeight);
    static void AddOverlay(SceneObject* picture, Sprite* sprite, Color color, float depth);
    // What there is to do, in a box of that size: its picture, how often, and the text.
    static void AddTask(SceneObject* box, Vector2 size, const PopupQueue::PopupGemChallengeParametersCommon& parameters, Material* textMaterial);

    Vector2 mPopupSize{ 2, 1.1f };
    float mPopupBorder = 0.5f;
    float mHeadLineHeight = 0.15125f;
    float mOffset = 0.0825f;                                    // from the upper edge to the headline

private:
    static const ComponentClass<PopupChallengeBase> registered;
    using Parameters = PopupQueue::PopupGemChallengeParametersCommon;

    void CreateHeadline(const std::string& key);
    SceneObject* CreateDescription(Vector2 size, const Parameters& parameters) const;
    SceneObject* CreateRewards(Vector2 size, const Parameters& parameters) const;
    SceneObject* CreateButton(SceneObject& root, const char* name, Sprite* icon, float scale, Action callback);

    bool mIsAskingOnceMore = false;
};
