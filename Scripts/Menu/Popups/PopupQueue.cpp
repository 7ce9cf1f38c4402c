/*
 * Lines up requests for dialogs and opens them one at a time. Enqueue marks a request with its
 * class and provider, puts it at the end of the waiting ones and starts a check; OpenNext then
 * takes from the front until a dialog has really been created, or ends the series. The state lies
 * in a single Queue, whose open parameters stay set from one dialog to the next, so that empty
 * ones mark the start of a series. A change of the game's state starts a check, too.
 */
#include "Scripts/Menu/Popups/PopupQueue.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Engine/Core/Log.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupManager.h"
#include "Scripts/Menu/Popups/PopupProvider.h"
#include "Scripts/Sheep/Flock/FlockSizeDisplay.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include <algorithm>
#include <deque>

using Hold = PopupHolds::Hold;
using State = StateHandler::State;

namespace
{
// A series is one dialog after the other without a pause between them.
struct Queue
{
    bool isInitialized = false;
    bool isChecking = false;
    std::deque<std::shared_ptr<PopupQueue::PopupParameters>> waiting;
    std::shared_ptr<PopupQueue::PopupParameters> open;
    std::shared_ptr<PopupQueue::PopupParameters> last;
    Ref<Popup> popup;
    bool reenableResourceDisplay = false;               // the counters were visible when the series began
    PopupHolds messages;                                // held for the whole series
    PopupHolds flockSize;                               // held until the next dialog decides
    Event<Popup*> opened;
    Event<Popup*> closed;
};
Queue& queue()
{
    // Made at the first call, so other static objects can use the queue while the program is still
    // starting.
    static Queue theQueue;
    return theQueue;
}
const ResetHook resetting(ResetHook::Order::kPopupQueue, &PopupQueue::Reset);

State GameState()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states ? states->GetState() : State::Loading;
}

bool IsPopupOpen()
{
    const PopupManager* manager = GlobalGameObjects::PopupManager();
    return manager && manager->IsPopupOpen();
}
}

// ---------------------------------------------------------------- Asking

void PopupQueue::Enqueue(std::shared_ptr<PopupParameters> parameters, const DialogClass* dialogClass)
{
    if (!GlobalGameObjects::PopupManager())             // small scenes have no dialogs
        return;
    const PopupParameters& asked = *parameters;
    if (!dialogClass->Create)
        return LogError(std::string("Nobody has signed in the dialog that was asked for with ") + typeid(asked).name());
    // Has to be set before MakeRoomInResourceBar, because Compare tells dialogs apart by it.
    parameters->PopupType = dialogClass;
    parameters->Provider = GlobalGameObjects::PopupProvider();
    if (dialogClass->supportsResourceBar && !MakeRoomInResourceBar(*parameters))
        return;
    queue().waiting.push_back(std::move(parameters));
    CheckCurrentPopupQueue();
}

// Only one dialog of the counters' bar is of interest: the latest. False when it is open already.
bool PopupQueue::MakeRoomInResourceBar(const PopupParameters& parameters)
{
    Queue& q = queue();
    const bool isOneOpen = q.open && q.open->PopupType->supportsResourceBar;
    if (isOneOpen && q.open->Compare(parameters))
        return false;
    // If something waits, only older requests for the bar are dropped, and the open dialog stays.
    // If nothing waits, an open one of the bar is sent back: with the wool page open, asking for
    // gems closes wool, while asking for wool again has already returned false.
    if (!q.waiting.empty())
        std::erase_if(q.waiting, [](const auto& waiting) { return waiting->PopupType->supportsResourceBar; });
    else if (isOneOpen && q.popup)
        q.popup->OnBackButtonPressed();
    return true;
}

bool PopupQueue::PopupAlreadyInQueue(const PopupParameters& parameters)
{
    // Compares the exact type of the parameters, not the dialog's class: waiting
    // PopupGoogleAnalyticsParameters don't count as PopupYesNoTextParameters, although they derive
    // from them. The open dialog isn't looked at.
    return std::ranges::any_of(queue().waiting, [&](const auto& waiting) { return typeid(*waiting) == typeid(parameters); });
}

bool PopupQueue::PopupResourceShopParameters::Compare(const PopupParameters& other) const
{
    const auto* shop = dynamic_cast<const PopupResourceShopParameters*>(&other);
    return shop && PopupParameters::Compare(other) && shop->Resource == Resource;
}

const std::shared_ptr<PopupQueue::PopupParameters>& PopupQueue::currentlyOpenPopupParameters() { return queue().open; }
const std::shared_ptr<PopupQueue::PopupParameters>& PopupQueue::GetLastPopupParameters() { return queue().last; }
std::shared_ptr<PopupQueue::PopupParameters> PopupQueue::GetNextPopupParameters() { return queue().waiting.empty() ? nullptr : queue().waiting.front(); }
Popup* PopupQueue::GetCurrentPopup() { return queue().popup; }
Event<Popup*>& PopupQueue::OnPopupOpened() { return queue().opened; }
Event<Popup*>& PopupQueue::OnPopupClosed() { return queue().closed; }
void PopupQueue::PopupClosed(Popup& popup) { queue().closed(&popup); }

void PopupQueue::CloseCurrentPopup()
{
    if (Popup* popup = queue().popup)
        popup->ClosePopup();
}

// ---------------------------------------------------------------- One after the other

void PopupQueue::CheckCurrentPopupQueue()
{
    Init();
    // Whoever asks for a dialog while another one opens or closes gets it after that.
    if (queue().isChecking)
        return;
    // Keeps OpenNext from being entered again by a callback, which would replace the open dialog's
    // parameters halfway through Open.
    queue().isChecking = true;
    EventBase::Guard([] { OpenNext(); });
    queue().isChecking = false;
}

void PopupQueue::OpenNext()
{
    if (IsPopupOpen() && !ClosePopupWithLowerPriority())
        return;
    // The requests stay in line here; the next change of state checks again.
    if (GameState() != State::Game && GameState() != State::Menu)
        return;
    std::deque<std::shared_ptr<PopupParameters>>& waiting = queue().waiting;
    while (!waiting.empty())
    {
        // A copy of the pointer, since the request leaves the line before it opens and its name is
        // still needed for the warning.
        const auto next = waiting.front();
        waiting.pop_front();
        if (Open(next))
            return;
        LogWarning("Tried to create popup \"" + next->PopupType->Name() + "\", but the popup was not returned by the create function.");
    }
    EndSeries();
}

// The closed dialog doesn't come back later. While it fades out both are open.
bool PopupQueue::ClosePopupWithLowerPriority()
{
    const Queue& q = queue();
    // Only the first in line is compared, and equal priority doesn't close anything: kHigh (1) at
    // the front closes an open kDefault (0), but has to wait while another kDefault stands before
    // it.
    const PopupPriorities priority = q.open ? q.open->PopupPriority : PopupPriorities::kDefault;
    if (q.waiting.empty() || priority >= q.waiting.front()->PopupPriority)
        return false;
    CloseCurrentPopup();
    return true;
}

// Gathers what this one dialog holds, so that all of it can be given back together. For the
// resource counters kOpen takes a hold that shows them, kHide one that takes them away, and the
// other two values take none.
static PopupHolds MakeRoom(const PopupQueue::PopupParameters& parameters)
{
    using enum PopupQueue::Visibility;
    PopupHolds holds;
    ShopHud* shop = GlobalGameObjects::ShopHud();
    if (shop && parameters.ShopVisibility == kShow)
        shop->MoveShopIntoScreen(true);
    else if (shop && parameters.ShopVisibility == kOpen && !shop->shopVisible)
        shop->OpenShop();
    else
        holds.Take(Hold::kShopAway);
    if (parameters.XpBarVisibility == kHide)
        holds.Take(Hold::kExperienceAway);
    if (parameters.BookVisibility == kHide)
        holds.Take(Hold::kBookAway);
    if (parameters.ResourceDisplayVisibility == kOpen)
        holds.Take(Hold::kResourcesShown);
    if (parameters.ResourceDisplayVisibility == kHide)
        holds.Take(Hold::kResourcesAway);
    return holds;
}

bool PopupQueue::Open(const std::shared_ptr<PopupParameters>& parameters)
{
    Queue& q = queue();
    // Until Create has succeeded, GetCurrentPopup returns null instead of the dialog before.
    q.popup = nullptr;
    // When B follows A, last becomes A and open becomes B. Without a last one a series begins, and
    // only then are the counters' state and the messages noted; later dialogs would see what the
    // series itself has changed.
    q.last = std::exchange(q.open, parameters);
    if (!q.last)
    {
        const ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay();
        q.reenableResourceDisplay = resources && resources->IsVisible();
        q.messages.Take(Hold::kMessagesWait);
    }
    PopupHolds holds = MakeRoom(*parameters);
    q.flockSize.GiveBack();
    if (parameters->FlockSizeVisibility == Visibility::kHide)
        q.flockSize.Take(Hold::kFlockSizeAway);
    else if (FlockSizeDisplay* display = GlobalGameObjects::FlockSizeDisplay(); display && parameters->FlockSizeVisibility == Visibility::kShow)
        display->EnableFlocksizeDisplay();

    // Comes before Create, so it can still change what the dialog is built from. The visibilities
    // have been read by then.
    if (parameters->OnTurn)
        parameters->OnTurn();
    Popup* popup = parameters->PopupType->Create(*parameters);
    if (!popup)
    {
        // Only this dialog's own holds go back. The parameters stay in open, so the next attempt
        // still belongs to the same series, and EndSeries gives back the rest.
        holds.GiveBack();
        return false;
    }
    q.popup = popup;
    // Whoever saw what he has goes on seeing it.
    if (const ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay(); resources && resources->IsVisible())
        holds.Take(Hold::kResourcesShown);
    GlobalGameObjects::PopupManager()->PopupOpened();
    popup->Open(std::move(holds), parameters->ShouldPause, parameters->AddBackgroundPlane);
    q.opened(popup);
    return true;
}

// Also runs when a check finds nothing waiting and nothing open. The note about the counters is
// used up only in the Game state; elsewhere it is kept.
void PopupQueue::EndSeries()
{
    Queue& q = queue();
    q.open = nullptr;
    q.messages.GiveBack();
    q.flockSize.GiveBack();
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay(); resources && GameState() == State::Game)
        std::exchange(q.reenableResourceDisplay, false) ? resources->ShowAllResources(false) : resources->ShowFullResources();
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_INGAME_SCREEN);
}

// ---------------------------------------------------------------- The game around it

void PopupQueue::Init()
{
    StateHandler* states = GlobalGameObjects::StateHandler();
    // Without a StateHandler the next check tries again. Signing in twice would start two checks
    // at each change of state.
    if (queue().isInitialized || !states)
        return;
    queue().isInitialized = true;
    states->OnStateChanged.Add([](State previous, State current) { OnGameStateChanged(previous, current); });
}

void PopupQueue::OnGameStateChanged(State, State) { CheckCurrentPopupQueue(); }

// A fresh Queue is no longer initialized, so the next check signs in with the StateHandler that
// exists then.
void PopupQueue::Reset() { queue() = {}; }
