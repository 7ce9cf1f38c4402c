// The half of SaveGameManager that tells the player what became of his game.
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/SaveGame/SaveGameManager.h"

class PopupOKText;

// Too important for a banner: it waits until it was read.
void SaveGameManager::TellWhatWasFound() const
{
    using enum SaveGameRescue::Result;
    auto parameters = std::make_shared<PopupQueue::PopupOKTextParameters>();
    parameters->Title = "T_SAVE_TITLE";
    parameters->Text = kzutil::Language::Get(mFoundGame == kEarlier ? "T_SAVE_EARLIER" : mFoundGame == kLocked ? "T_SAVE_LOCKED" : "T_SAVE_DAMAGED");
    parameters->AddBackgroundPlane = true;
    parameters->ShopVisibility = parameters->ResourceDisplayVisibility = parameters->XpBarVisibility = PopupQueue::Visibility::kHide;
    PopupQueue::CreatePopup<PopupOKText>(parameters);
}

// Once, when it ends, and now and then in between: hours of play may hang on it.
void SaveGameManager::TellWhetherItSaves(bool saves)
{
    const bool isOld = saves == mSaves && (saves || Time::RealNow() - mToldAt < maxSaveInterval);
    mSaves = saves;
    MessageSystem* messages = GlobalGameObjects::MessageSystem();
    if (isOld || !messages)
        return;
    mToldAt = Time::RealNow();
    std::vector<std::string> lines = Text::Split(kzutil::Language::Get(saves ? "T_SAVE_WORKS_AGAIN" : "T_SAVE_FAILED"), "\n");
    lines.resize(2);
    messages->ShowImportantMessageGems(saves, 0, lines[1], lines[0],
        saves ? &messages->screenshotSaveSucceededMessageData : &messages->screenshotSaveFailedMessageData);
}
