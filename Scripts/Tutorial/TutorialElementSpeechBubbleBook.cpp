/*
 * Shows a text at the book of adventures and goes on with the tutorial once the player confirms
 * it, after unblocking the book's input.
 */
#include "Scripts/Tutorial/TutorialElementSpeechBubbleBook.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Tutorial/Tutorial.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/Adventures/AdventureDisplay.h"

TutorialElementSpeechBubbleBook::TutorialElementSpeechBubbleBook(Tutorial& tutorial, std::string description)
    : TutorialElement(tutorial), mDescription(std::move(description))
{
}

static SceneObject* Book()
{
    // Looked up anew at each use; null while there is no display.
    const AdventureDisplay* display = GlobalGameObjects::AdventureDisplay();
    return display ? display->GetBook() : nullptr;
}

void TutorialElementSpeechBubbleBook::Show()
{
    const auto confirm = [self = Ref<TutorialElementSpeechBubbleBook>(this)] {
        if (self)
            self->OnConfirm();
    };
    if (TutorialDisplay* display = TutorialSystem::GetTutorialDisplay())
        display->ShowSpeechBubbleBook(Book(), mDescription, confirm, confirm);
}

void TutorialElementSpeechBubbleBook::OnConfirm()
{
    // Without a book or a handler there is nothing to unblock, and the tutorial goes on all the
    // same.
    if (auto* handler = Book() ? Book()->Get<ModularInputHandler>() : nullptr)
        handler->BlockInput(false);
    Proceed();
}
