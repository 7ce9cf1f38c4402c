/*
 * Shows a text at the shop's chest and goes on with the tutorial once the player confirms it,
 * after unblocking the chest's input.
 */
#include "Scripts/Tutorial/TutorialElementSpeechBubbleShop.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"

TutorialElementSpeechBubbleShop::TutorialElementSpeechBubbleShop(Tutorial& tutorial, std::string description)
    : TutorialElement(tutorial), mDescription(std::move(description))
{
}

static SceneObject* Chest()
{
    // Asked for again at each use, so no pointer to the chest is kept between Show and OnConfirm.
    const ShopHud* shop = GlobalGameObjects::ShopHud();
    return shop ? shop->GetChest() : nullptr;
}

void TutorialElementSpeechBubbleShop::Show()
{
    const auto confirm = [self = Ref<TutorialElementSpeechBubbleShop>(this)] {
        if (self)
            self->OnConfirm();
    };
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay())
        display->ShowSpeechBubbleShop(Chest(), mDescription, confirm, confirm);
}

void TutorialElementSpeechBubbleShop::OnConfirm()
{
    // A missing chest or handler only skips the unblocking; Proceed is called either way.
    if (auto* handler = Chest() ? Chest()->Get<ModularInputHandler>() : nullptr)
        handler->BlockInput(false);
    Proceed();
}
