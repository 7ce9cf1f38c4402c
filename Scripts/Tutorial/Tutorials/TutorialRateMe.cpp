// A sheep asks for a rating of the game, when the dialog's module says that it's time.
#include "DialogManager/DialogManager.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DialogSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Tutorial/Tutorials/Lesson.h"

using kzutil::DialogManager;

// Starts only when DialogManager agrees that the question may be shown. A bubble then leads to a
// yes/no popup, and the answer ends the lesson: yes finishes it, cancel fails it. Both answers are
// also reported to DialogManager under the same identifier that was used to ask it.
class TutorialRateMe : public Lesson
{
    bool OnStart() override
    {
        // In a loaded game its question would be gone, and it may not be the time any more.
        saveTutorialStateHighlight = saveTutorialStateActive = false;
        canBeSolvedDuringHighlight = true;
        // Asked first, so that Lesson::OnStart isn't reached when it isn't the time.
        return DialogManager::Instance()->CheckShowDialog(DialogManager::RequestType::DIALOG_REQUEST_TYPE_DEFAULT, Config::RATE_ME_DIALOG_MODULE_IDENTIFIER)
            && Lesson::OnStart();
    }
    void Show() override
    {
        Arrow();
        Bubble("T_TUTORIAL_RATEME_01").Then(&TutorialRateMe::ShowQuestion);
    }
    void Next() override
    {
        // Thanks from the sheep: its mood is filled up, if the target is one.
        if (FlockSheep* sheep = TargetSheep())
            sheep->mood = 100;
    }
    bool GetShowCheckmark() const override { return false; }

    // Static, as are its callbacks in effect: they name the lesson by its type and hold no pointer
    // to it, so the popup may outlast the object.
    static void ShowQuestion()
    {
        using enum PopupQueue::Visibility;
        auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
        question->Title = "T_RATING_HEADER";
        question->Text = kzutil::Language::Get("T_RATING_TEXT");
        question->XpBarVisibility = question->ShopVisibility = question->ResourceDisplayVisibility = kHide;
        question->AddBackgroundPlane = true;
        // The answer is reported even if there is no DialogSystem to update.
        question->CallbackConfirm = [] {
            TutorialSystem::FinishTutorial<TutorialRateMe>();
            if (DialogSystem* dialogs = GlobalGameObjects::DialogSystem())
                dialogs->UpdatePopupTime();
            DialogManager::Instance()->SendDialogButtonPressed(DialogManager::kYes, Config::RATE_ME_DIALOG_MODULE_IDENTIFIER);
        };
        // Cancelling is reported as kLater, so it's a delay and not a no.
        question->CallbackCancel = [] {
            TutorialSystem::FailTutorial<TutorialRateMe>(true);
            DialogManager::Instance()->SendDialogButtonPressed(DialogManager::kLater, Config::RATE_ME_DIALOG_MODULE_IDENTIFIER);
        };
        PopupQueue::CreatePopup<PopupYesNoText>(question);
        GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_QUIT_GAME_POPUP);
    }
};
TUTORIAL(TutorialRateMe)
