/*
 * Makes the look of dialogs known to the component system, so that the scene can fill it in; the
 * queue then hands the provider to each dialog in its parameters.
 */
#include "Scripts/Menu/Popups/PopupProvider.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"

// Each entry ties a name to a member, and the two have to stay in step when a member is renamed.
// Sizes start at 0 and references empty, so an entry that the scene leaves out stays that way.
const ComponentClass<PopupProvider> PopupProvider::registered = ComponentClass<PopupProvider>("PopupProvider")
    .Field("background", &PopupProvider::background)
    .Field("heightDialogue", &PopupProvider::heightDialogue)
    .Field("widthDialogue", &PopupProvider::widthDialogue)
    .Field("widthDialogueWithPicture", &PopupProvider::widthDialogueWithPicture)
    .Field("borderRatio", &PopupProvider::borderRatio)
    .Field("materialText", &PopupProvider::materialText)
    .Field("materialStretchbox", &PopupProvider::materialStretchbox)
    .Field("materialSpeechBubble", &PopupProvider::materialSpeechBubble)
    .Field("materialTutorialBoard", &PopupProvider::materialTutorialBoard)
    .Field("materialChallengeTitle", &PopupProvider::materialChallengeTitle)
    .Field("materialBackground", &PopupProvider::materialBackground)
    .Field("materialShadow", &PopupProvider::materialShadow)
    .Field("materialChallengeAmount", &PopupProvider::materialChallengeAmount)
    .Field("materialChallengeDescription", &PopupProvider::materialChallengeDescription)
    .Field("materialChallengeReward", &PopupProvider::materialChallengeReward)
    .Field("buttonMaterial", &PopupProvider::buttonMaterial)
    .Field("materialUpgradePasture", &PopupProvider::materialUpgradePasture);
