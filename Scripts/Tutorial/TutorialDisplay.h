// TutorialDisplay.h
// Puts on the screen what tutorials show: arrows that follow what they point at, speech bubbles, and boards with a
// moving picture.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Geometry.h"
#include "Scripts/Tutorial/TutorialElementArrow.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class Collider;
class Material;
class Sprite;
class TutorialHighlight;

class TutorialDisplay : public Behaviour
{
public:
    using Action = std::function<void()>;
    using Direction = TutorialElementArrow::Direction;

    TutorialDisplay();
    ~TutorialDisplay() override;

    // The texts are keys. The answer is the highlight's number, by which it is hidden again.
    int ShowHighlight(SceneObject* target, const std::string& description, Direction direction, float height,
        bool hideIfOutOfScreen = false, Vector3 offset = {});
    void HideHighlight(int index);

    static Vector3 GetPlaceOnPasture(const SceneObject& target);                // of one on the interface: what lies behind it

    // ---- for the arrows
    static std::vector<Collider*> FindInterface(const SceneObject& target);     // what lies over the pasture, without the target
    void AddOtherArrows(const TutorialHighlight& highlight, std::vector<Rect>& taken) const;        // those shown before it
    std::vector<Rect> FindShownThings() const;          // on the pasture: what arrows point at, and who speaks

    void ShowSpeechBubble(SceneObject* target, const std::string& text, bool faceLeft, Action confirmCallback, Action cancelCallback);
    // It stands still and talks until its bubble is closed; what it does then is the callback's business.
    void LetSheepTalk(SceneObject& sheep, const std::string& text, bool smiles, const Action& closedCallback);
    void ShowSpeechBubbleShop(SceneObject* target, const std::string& text, Action confirmCallback, Action cancelCallback);
    void ShowSpeechBubbleBook(SceneObject* target, const std::string& text, Action confirmCallback, Action cancelCallback);
    void ShowBoardAnimation(const std::string& description, const std::string& animationName, Action confirmCallback);

    // ---- set in the scene
    Ref<Sprite> arrowDown;
    Ref<Sprite> arrowUp;
    Ref<Sprite> highlightBackground;
    Ref<Material> defaultMaterial;
    Ref<Material> highlightTextMaterial;

private:
    static const ComponentClass<TutorialDisplay> registered;

    std::vector<std::unique_ptr<TutorialHighlight>> mHighlights;        // used again when they are free
};
