// ColorTarget.h
// Lets the player paint a thing with the colours that are meant for wool.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Color.h"
#include "Scripts/Animation/SheepColor.h"
#include "Scripts/Challenge/ChallengeNames.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/ObjectPool/IResetable.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/Shop/NoItem.h"

#include <vector>

class SpriteRenderer;

class ColorTarget : public Behaviour, public Highlightable, public ISavegameSerializeable, public IResetable
{
public:
    SheepColor targetColor() const { return mTargetColor; }         // what it is painted with; saved
    void setTargetColor(SheepColor color);
    void ChangeColor(ItemEnum itemIdentifier, SheepColor color);    // by the brush: it takes two seconds
    void SetColor(SheepColor color);                                // at once
    void SetColor(Color color);

    int GetHighlightMask() const override;
    void OnLoad(const AttributeKinds&) override;
    void Reset() override;

protected:
    void Start() override;

private:
    static const ComponentClass<ColorTarget> registered;

    Routine ChangeColorOverTime(SheepColor color);

    std::vector<Ref<SpriteRenderer>> targetRenderer;
    std::string trigger;                                    // of the animator, when it is painted
    ChallengeNames solvesChallenges;
    SheepColor mTargetColor = SheepColor::kBlack;
    SheepColor mDefaultColor = SheepColor::kBlack;          // before it was painted for the first time
    bool firstChange = true;
    RoutineHandle mColorAction;
};
