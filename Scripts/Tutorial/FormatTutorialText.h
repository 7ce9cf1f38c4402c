// FormatTutorialText.h
// Rows of pictures with texts behind them, on a blackboard: they stand in its middle, however long the texts are in the
// player's language.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <vector>

class LocalizeText;
class SpriteRenderer;

class FormatTutorialText : public Behaviour
{
public:
    std::vector<Ref<LocalizeText>> tutorialTexts;       // children of this object, as the picture
    Ref<SpriteRenderer> lowestSprite;                   // where the rows begin; none: they stay where they are

protected:
    void Start() override;

private:
    static const ComponentClass<FormatTutorialText> registered;
};
