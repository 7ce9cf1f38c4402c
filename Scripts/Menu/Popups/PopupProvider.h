// PopupProvider.h
// How texts and boxes of dialogs are drawn, and how large they are; set in the scene.
#pragma once

#include "Engine/Core/Behaviour.h"

class Material;
class Sprite;

class PopupProvider : public Behaviour
{
public:
    Ref<Sprite> background;
    float heightDialogue = 0;
    float widthDialogue = 0;
    float widthDialogueWithPicture = 0;
    float borderRatio = 0;
    Ref<Material> materialText;
    Ref<Material> materialStretchbox;
    Ref<Material> materialSpeechBubble;
    Ref<Material> materialTutorialBoard;
    Ref<Material> materialChallengeTitle;               // headlines; the next two lie behind them
    Ref<Material> materialBackground;
    Ref<Material> materialShadow;
    Ref<Material> materialChallengeAmount;
    Ref<Material> materialChallengeDescription;         // what dialogs say
    Ref<Material> materialChallengeReward;
    Ref<Material> buttonMaterial;
    Ref<Material> materialUpgradePasture;

private:
    static const ComponentClass<PopupProvider> registered;
};
