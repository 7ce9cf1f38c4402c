// TutorialDisplay.h
// Puts on the screen what tutorials show: arrows that follow what they point at, speech bubbles, and boards with a
// moving picture.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Tutorial/TutorialElementArrow.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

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
    float FindFreeHeight(const TutorialHighlight& highlight) const;     // for its words, above other arrows and the words before it

    void ShowSpeechBubble(SceneObject* target, const std::string& text, bool faceLeft, Action confirmCallback, Action cancelCallback);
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
