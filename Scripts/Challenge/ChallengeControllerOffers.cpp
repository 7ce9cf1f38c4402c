// Offers and what becomes of them: the dialog, the balloon, the message, the reward.

#include "Engine/Core/Log.h"
#include "Engine/Core/Transform.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Challenge/Challenge.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/ChallengeBalloon.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/TutorialBalloon.h"
#include "Scripts/Menu/Popups/PopupChallengeBase.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/QuestSolvedMessage.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Sheep/States/SheepStateMachine.h"
#include "Scripts/Shop/NoItem.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Social/SocialQuestManager.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>

using Type = Challenge::ChallengeType;

// Carries a challenge from its dialog to its reward. ShowChallengePopup builds the accept and
// refuse callbacks and puts the dialog in the popup queue; accepting activates the challenge and
// usually hangs a balloon, while refusing goes through RemoveCurrentChallenge. That method empties
// the slot of the challenge and, except for adventures, passes it to End, which on success enters
// it in mOwed. Whoever takes it out of there with TakeOwed pays, so a reward is paid once even
// though a message, a later balloon and loading can all ask for it. Balloons are found by name in
// mBalloons, which has to match what the pool has handed out.
class PopupChallenge;
class PopupGemChallenge;

// ---------------------------------------------------------------- The dialog

void ChallengeController::ShowChallengePopup(const ChallengePointer& challenge, SceneObject* sheep, bool newChallenge)
{
    const Type family = challenge->GetChallengeType();
    // Both callbacks are made before the family is looked at, since every kind of dialog needs at
    // least the first. An empty 'refused' means that the challenge can't be turned down.
    const Action accepted = GetChallengeAcceptedCallback(challenge, sheep, newChallenge);
    const Action refused = GetChallengeRefusedCallback(challenge, sheep);
    if (family == Type::Adventure)
    {
        // Adventures use the book and never enter mOffers. Without a book the challenge is
        // accepted in the next frame, so it starts even though nothing was shown.
        if (AdventureDisplay* book = GlobalGameObjects::AdventureDisplay())
            return book->ShowPopup(accepted, PopupAdventure::ShowType::kShowOnlyCurrentAdventure, -1);
        return Helper::CallInNextFrame(accepted, *this);
    }

    // The fields common to both dialogs are filled through this base pointer further down. Only
    // the ordinary dialog has a callback for removing, so that one is set while the derived type
    // is still at hand.
    std::shared_ptr<PopupQueue::PopupGemChallengeParametersCommon> dialog;
    if (family == Type::GemQuest)
    {
        dialog = std::make_shared<PopupQueue::PopupGemChallengeParameters>();
        dialog->Headline = "T_GEM_POPUP_HEADLINE";
        dialog->secondsLeft = GetRemainingDurationGemChallenge();
        dialog->secondsTotal = GetGemChallengeDuration();
    }
    else
    {
        auto refusable = std::make_shared<PopupQueue::PopupChallengeParameters>();
        refusable->CallbackRemove = refused;
        dialog = refusable;
        dialog->Headline = newChallenge ? "T_CHALLENGE_HEADLINE_NEW" : "T_CHALLENGE_HEADLINE";
        dialog->secondsLeft = challenge->GetSecondsLeft();
        dialog->secondsTotal = challenge->GetDuration();
    }
    const ChallengeIcon icon = challenge->GetChallengeIcon();
    dialog->Description = challenge->GetChallengeDescription();
    dialog->TargetIcon = icon.Icon;
    dialog->OverlayIcon = icon.OverlayIcon;
    dialog->OverlayColor = icon.OverlayColor;
    dialog->TargetAmount = challenge->targetAmount;
    dialog->SolvedResourceAmount = challenge->rewardAmount;
    dialog->SolvedExpAmount = challenge->experience;
    dialog->CallbackConfirm = accepted;
    dialog->ShopVisibility = dialog->ResourceDisplayVisibility = PopupQueue::Visibility::kHide;
    dialog->AddBackgroundPlane = true;
    // Item quests show the picture of the shop item they give; the others show the resource that
    // GetRewardType names. If the shop doesn't know the item, the dialog has no reward icon.
    if (family != Type::Item)
        dialog->rewardIcon = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(GetRewardType(*challenge)).IconWithshadow;
    else if (const ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(currentItemQuestReward))
    {
        dialog->rewardIcon = item->icon;
        dialog->rewardOverlayIcon = item->overlayImage;
        dialog->rewardOverlayColor = item->overlayColor;
    }

    // The offer is entered before the popup is created, because the listener for opened popups
    // finds it by these parameters. A dialog about a challenge that already runs isn't entered, so
    // closing that one changes nothing.
    if (newChallenge)
        mOffers.push_back({ challenge, dialog, {}, refused ? refused : accepted });
    family == Type::GemQuest ? PopupQueue::CreatePopup<PopupGemChallenge>(dialog) : PopupQueue::CreatePopup<PopupChallenge>(dialog);
}

// An offer that is closed by something else, such as a more important dialog, is refused; one that can't be
// refused counts as accepted.
void ChallengeController::ListenToOffers()
{
    // A dialog may wait in the queue for a while. The offer learns which popup is its own only
    // when the parameters of the open popup are the ones it was made with.
    PopupQueue::OnPopupOpened().Add(this, [this](Popup* popup) {
        for (Offer& offer : mOffers)
            if (offer.parameters == PopupQueue::currentlyOpenPopupParameters())
                offer.dialog = popup;
    });
    // The callbacks of the buttons remove the offer through ForgetOffer, so a popup that closes
    // after an answer finds none here. A dialog that closes only to ask once more keeps its offer
    // open.
    PopupQueue::OnPopupClosed().Add(this, [this](Popup* popup) {
        const auto offer = std::ranges::find_if(mOffers, [&](const Offer& one) { return one.dialog == popup; });
        const auto* dialog = dynamic_cast<const PopupChallengeBase*>(popup);
        // The function is copied before the call: it runs ForgetOffer, which erases the offer and
        // with it the stored function that would still be running.
        if (offer != mOffers.end() && !(dialog && dialog->IsAskingOnceMore()))
            Action(offer->noAnswer)();
    });
}

void ChallengeController::ForgetOffer(const Challenge& challenge)
{
    std::erase_if(mOffers, [&](const Offer& offer) { return offer.challenge.get() == &challenge; });
}

bool ChallengeController::IsOffered(const Challenge& challenge) const
{
    return std::ranges::any_of(mOffers, [&](const Offer& offer) { return offer.challenge.get() == &challenge; });
}

bool ChallengeController::IsRunning(const ChallengePointer& challenge) const
{
    // Compares the objects, not their classes, so an old dialog can't act on a later challenge of
    // the same kind. Pass a real challenge: a null one would equal an empty slot.
    return challenge == currentGemQuest || challenge == currentAdventure || challenge == currentItemQuest ||
        std::ranges::find(mCurrentChallenges, challenge) != mCurrentChallenges.end();
}

ChallengeController::Action ChallengeController::GetChallengeAcceptedCallback(const ChallengePointer& challenge, SceneObject* sheep, bool newChallenge)
{
    // The shared pointer keeps the challenge alive as long as the dialog holds this callback, even
    // if it has been removed from the controller meanwhile.
    return [this, challenge, sheep = Ref(sheep), newChallenge] {
        ForgetOffer(*challenge);
        EndStateLater(sheep);
        // The challenge may have ended while the dialog was open. Then the offer is still
        // forgotten and the sheep let go, but nothing starts.
        if (!IsRunning(challenge))
            return;
        if (newChallenge)
            challenge->ActivateChallenge();
        if (challenge->tutorialElement)
            challenge->tutorialElement();
        // A challenge whose tutorial is already finished gets neither a balloon nor
        // OnChallengeStarted here. CreateBalloons leaves out the same ones after loading.
        if (newChallenge && (!challenge->tutorialType || !TutorialSystem::IsTutorialFinished(challenge->tutorialType)))
            OnChallengeInitiated(sheep, challenge, true);
    };
}

ChallengeController::Action ChallengeController::GetChallengeRefusedCallback(const ChallengePointer& challenge, SceneObject* sheep)
{
    // ShowChallengePopup takes the empty action as a sign to use the accepting one when the dialog
    // closes without an answer.
    if (challenge->tutorialType || challenge->tutorialElement || challenge->GetChallengeType() == Type::GemQuest)
        return {};
    return [this, challenge, sheep = Ref(sheep)] {
        ForgetOffer(*challenge);
        EndStateLater(sheep);
        // RemoveCurrentChallenge searches by class, so this makes sure first that it is this very
        // challenge that still runs.
        if (IsRunning(challenge))
            RemoveCurrentChallenge(challenge->GetTypeOfChallenge(), false);
    };
}

// The sheep has waited for the answer.
void ChallengeController::EndStateLater(SceneObject* sheep)
{
    // Does nothing without a sheep, as with gem quests. The sheep is looked at again when the
    // delay is over, as it may have gone or have no state machine.
    if (sheep)
        CallLater("EndState", 0.05f, [sheep = Ref(sheep)] {
            if (auto* states = sheep ? sheep->Get<SheepStateMachine>() : nullptr)
                states->EndState();
        });
}

void ChallengeController::OnChallengeInitiated(SceneObject* sheep, const ChallengePointer& challenge, bool playSound)
{
    if (challenge->GetChallengeType() != Type::Adventure)
    {
        const Camera* camera = Camera::Game();              // no sheep asks for gem quests: their balloon rises where the player looks
        // With the camera at x = 12 the balloon hangs at (12, 3, 0); without a camera x is 0. A
        // sheep at (4, 0, 1) gets it at (4, 2, 1).
        const Vector3 inView(camera ? camera->transform()->position().x : 0, 3, 0);
        CreateChallengeBalloon(challenge, sheep ? sheep->transform()->position() + Vector3(0, 2, 0) : inView, playSound);
    }
    challenge->OnChallengeStarted();
    // Comes last, so that the balloon exists and shows whatever progress the challenge has after
    // its start.
    ShowProgress(*challenge);
}

// ---------------------------------------------------------------- The end

void ChallengeController::RemoveCurrentChallenge(ClassInfo type, bool success)
{
    // Empties the slot before handing the challenge on. Whatever End or Solved sets off then no
    // longer sees it as running, and the local pointer keeps it alive until the branch is done.
    const auto takeIf = [&](ChallengePointer& current) { return current && current->GetTypeOfChallenge() == type ? std::exchange(current, nullptr) : nullptr; };
    const auto running = std::ranges::find_if(mCurrentChallenges, [&](const ChallengePointer& one) { return one->GetTypeOfChallenge() == type; });
    if (const ChallengePointer gemQuest = takeIf(currentGemQuest))
    {
        End(gemQuest, success);
        if (success)
        {
            // The first pair of times belongs to the quest just solved. Setting both to the
            // earliest date marks them as none before the timings are gone through again; a quest
            // that failed leaves them as they are.
            gemQuestStartTimes[0] = gemQuestEndTimes[0] = Date::Min();
            HandleGemQuestTimings();
        }
    }
    else if (running != mCurrentChallenges.end())
    {
        // Copied before the erase, which would otherwise drop the pointer and make the iterator
        // invalid while End still needs the challenge.
        const ChallengePointer challenge = *running;
        mCurrentChallenges.erase(running);
        End(challenge, success);
        ResetTimeToNextChallenge();
    }
    else if (const ChallengePointer adventure = takeIf(currentAdventure))
    {
        // Adventures bypass End: no debt, no message and no balloon. The item is charged directly,
        // so an itemCount of 3 adds 3 uses, and 0 adds none without asking the shop.
        const ChallengeRewardType* reward = GetChallengeRewardType(*adventure);
        if (ShopItem* item = reward && reward->itemCount > 0 ? GlobalGameObjects::ShopItemHolder()->GetItem(reward->itemType) : nullptr)
            item->AddCharges(reward->itemCount, true);
        adventure->Solved();
    }
    else if (const ChallengePointer itemQuest = takeIf(currentItemQuest))
    {
        End(itemQuest, success);
        // Kept after a success, because Grant reads it when the debt is paid, which may be well
        // after this call.
        if (!success)
            currentItemQuestReward = NO_ITEM;
    }
}

void ChallengeController::End(const ChallengePointer& challenge, bool success)
{
    ForgetOffer(*challenge);
    if (success)
    {
        // Has to come before the message or PayOwed, since PayOwed pays only what it finds in this
        // list.
        mOwed.push_back(challenge);
        SocialQuestManager::CallEvent(SocialQuestManager::SolveAQuestEvent());
        // With a message system the challenge stays owed when this call returns, unless the
        // message has it paid at once. Without one, nobody else would pay, so it's done here.
        if (MessageSystem* messages = GlobalGameObjects::MessageSystem())
            messages->ShowMessage<QuestSolvedMessage>(challenge);
        else
            PayOwed(*challenge);
        challenge->Solved();
        return;
    }
    // A gem quest that ends unsolved isn't logged as skipped, as the player has no way to refuse
    // it.
    if (challenge->GetChallengeType() != Type::GemQuest)
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_CHALLENGE_SKIPPED, challenge->ToString(), challenge->activeSeconds());
    DestroyBalloon(challenge->ToString(), false);
}

// ---------------------------------------------------------------- The reward

bool ChallengeController::TakeOwed(const Challenge& challenge)
{
    // Asking and removing are one step: the first caller gets true, and later ones get false and
    // must not pay.
    return std::erase_if(mOwed, [&](const ChallengePointer& one) { return one.get() == &challenge; }) > 0;
}

void ChallengeController::PayOwed(const Challenge& challenge)
{
    if (!TakeOwed(challenge))
        return;
    // Either the balloon pays as it pops or Grant does, never both.
    if (GetBalloon<ChallengeBalloon>(challenge.ToString()))
        DestroyBalloon(challenge.ToString(), true);
    else
        Grant(challenge);
}

void ChallengeController::GrantRewardsInstantly(const Challenge& challenge)
{
    if (!TakeOwed(challenge))
        return;
    // Popped without success, so that the balloon doesn't pay as well; Grant does it in the next
    // line.
    DestroyBalloon(challenge.ToString(), false);
    Grant(challenge);
}

void ChallengeController::Grant(const Challenge& challenge)
{
    // For an item quest rewardAmount counts uses of the item, for the others units of the
    // resource. An amount of 2 is thus two charges or, say, two stars.
    if (challenge.GetChallengeType() != Type::Item)
        GlobalGameObjects::ResourceManager()->AddResource(GetRewardType(challenge), challenge.rewardAmount, true);
    else if (ShopItem* item = GlobalGameObjects::ShopItemHolder()->GetItem(currentItemQuestReward))
        item->AddCharges(challenge.rewardAmount, true);
    // Experience comes on top of either reward: with 120 points and a challenge worth 15, 135 is
    // set.
    if (PlayerStats* player = GlobalGameObjects::PlayerStats())
        player->SetExperience(player->Experience() + challenge.experience);
}

// What was solved when the game ended is paid now, and what ran runs on.
void ChallengeController::OnLoad(const AttributeKinds&)
{
    EndGemQuestWhenOver();
    HandleGemQuestTimings();
    Helper::RunAfterLoading(*this, [this] {
        // Goes through a copy, because GrantRewardsInstantly takes each challenge out of mOwed.
        // With the entry in mBalloons erased first, its DestroyBalloon finds nothing to pop.
        for (const ChallengePointer& challenge : std::vector(mOwed))
        {
            mBalloons.erase(challenge->ToString());             // a saved one goes without a bang
            GrantRewardsInstantly(*challenge);
        }
        // Follows the paying, so that no debt of the same name is left for CreateChallengeBalloon
        // to settle.
        CreateBalloons();
    });
}

// ---------------------------------------------------------------- Balloons

// Of what was running when the game was saved.
void ChallengeController::CreateBalloons()
{
    // A copy, to which the gem and item quests are added even when null; the loop skips those. The
    // adventure is left out, as it has no balloon. One still on offer gets its balloon when it's
    // accepted.
    std::vector<ChallengePointer> all = mCurrentChallenges;
    all.insert(all.end(), { currentGemQuest, currentItemQuest });
    for (const ChallengePointer& challenge : all)
        if (challenge && !IsOffered(*challenge) && !(challenge->tutorialType && TutorialSystem::IsTutorialFinished(challenge->tutorialType)))
            CreateChallengeBalloon(challenge, challenge->balloonPosition, false);
}

// Uses the balloon registered under this name, such as a saved one, or else takes one from the
// pool. If it already carries a challenge, nothing changes. The debts are gone through in a copy
// because PayOwed erases from the list.
void ChallengeController::CreateChallengeBalloon(const ChallengePointer& challenge, Vector3 position, bool playSound)
{
    using Kind = ObjectPool::ObjectType;
    // The last challenge of this name may still wait for its message: it is paid before the new one begins.
    for (const ChallengePointer& owed : std::vector(mOwed))
        if (owed->ToString() == challenge->ToString())
            PayOwed(*owed);
    const Type family = challenge->GetChallengeType();
    const Kind kind = family == Type::Item ? Kind::kBalloonChallengeItem : family == Type::GemQuest ? Kind::kBalloonChallengeGem : Kind::kBalloonChallenge;
    // Looked up only after the debts are paid: paying pops the old balloon of this name and
    // removes its entry, so an earlier look could return one that is on its way out.
    SceneObject* balloon = GetBalloonObject(challenge->ToString());
    if (!balloon)
        balloon = ObjectPool::Spawn(kind, position);
    auto* carrier = balloon ? balloon->Get<ChallengeBalloon>() : nullptr;
    if (!carrier || carrier->HasChallenge())
        return;
    carrier->HangAt(position);                                  // a saved one comes without its place
    carrier->InitData(challenge);
    Register(challenge->ToString(), *balloon, playSound);
}

void ChallengeController::CreateTutorialBalloon(const std::string& identifier, Vector3 position, const std::string& description,
    const std::string& animation, int xp, bool playSound)
{
    // A name that is already taken keeps its balloon, and the new description and points are
    // ignored.
    if (GetBalloonObject(identifier))
        return;
    if (SceneObject* balloon = ObjectPool::Spawn(ObjectPool::ObjectType::kBalloonTutorial, position))
    {
        balloon->Get<TutorialBalloon>()->InitData(identifier, description, animation, xp);
        Register(identifier, *balloon, playSound);
    }
}

void ChallengeController::Register(const std::string& identifier, SceneObject& balloon, bool playSound)
{
    mBalloons[identifier] = &balloon;
    if (playSound)
        Sound::Play("BalloonSpawn", { .position = balloon.transform()->position() });
}

void ChallengeController::AddBalloon(const std::string& identifier, SceneObject* balloon)
{
    if (!balloon || identifier.empty())
        return;
    // DestroyBalloon uses this module without checking for it, so nothing lacking one may get into
    // the map.
    if (!balloon->Get<BalloonModule>())
        return LogError("\"" + balloon->name() + "\" is no balloon.");
    // Adding the same balloon again gives no warning. With a different one the newcomer wins, and
    // the former can't be found by this name any more.
    if (SceneObject* other = GetBalloonObject(identifier); other && other != balloon)
        LogWarning("There is a balloon \"" + identifier + "\" already; \"" + balloon->name() + "\" takes its place.");
    mBalloons[identifier] = balloon;
}

void ChallengeController::DestroyBalloon(const std::string& identifier, bool success)
{
    SceneObject* balloon = GetBalloonObject(identifier);
    // The entry goes before the balloon pops, so anything set off by the popping finds the name
    // free. An unknown name passes through without effect.
    mBalloons.erase(identifier);
    if (balloon)
        balloon->Get<BalloonModule>()->DestroyBallon(success);
}

void ChallengeController::ForgetBalloon(const SceneObject& balloon)
{
    // Searches by object rather than name. The pool can hand the same object out again, and an
    // entry left behind would then lead to somebody else's balloon.
    std::erase_if(mBalloons, [&](const auto& entry) { return entry.second == &balloon; });
}

SceneObject* ChallengeController::GetBalloonObject(const std::string& identifier)
{
    const auto found = mBalloons.find(identifier);
    return found == mBalloons.end() ? nullptr : found->second.get();
}

std::optional<Vector3> ChallengeController::ShowProgress(const Challenge& challenge)
{
    auto* balloon = GetBalloon<ChallengeBalloon>(challenge.ToString());
    // Challenges without a balloon, such as adventures, give no position, so the caller has to be
    // ready for an empty result.
    if (!balloon)
        return {};
    balloon->OnProgress(challenge.GetProgress());
    return balloon->BodyPosition();
}
