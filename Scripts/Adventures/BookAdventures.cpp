// The beginning of the story: the chest sends the player to three houses in the snow, and the water mill sells a book.
#include "Engine/Animation/Animator.h"
#include "Scripts/Adventures/Adventure.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/Adventures/GlitterEffect.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/MessageSystem/MessageTypes/AdventureBookIntroMessage.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialAnimator.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

// Declared ahead so that a step can name its successor, a challenge or a popup as a template
// argument before its definition.
class AdventureBookPurchaseFailed;
class AdventureBookPurchaseSuccess;
class AdventureFindPirates;
class AdventureHouseCorrect;
class AdventureHouseWrong1;
class AdventureHouseWrong2;
class ChallengeAdventureFindBook;
class PopupYesNoPriceText;

// ---------------------------------------------------------------- the chest

class AdventureChestStart : public Adventure
{
    int GetMinLevel() const override { return 5; }
    SceneObject* FindTarget() override
    {
        // Without a shop there is no target.
        const ShopHud* shop = GlobalGameObjects::ShopHud();
        return shop ? shop->GetChest() : nullptr;
    }
    // Not while a sheep is in distress.
    bool OnStart() override
    {
        // Empty references and sheep without an attention value don't hold the story up; a single
        // sheep that is losing health does.
        for (const Ref<FlockSheep>& sheep : GlobalGameObjects::FlockManager()->mSheeps)
            if (sheep && sheep->attentionValue && sheep->attentionValue->healthChange < 0)
                return false;
        return Adventure::OnStart();
    }
    void Show() override
    {
        GlobalGameObjects::ShopHud()->CloseShop();
        Arrow({}, { .direction = Direction::kDownLeft, .height = 0.2f, .hideIfOutOfScreen = true });
        ShopBubble("T_ADVENTURE_CHEST_START_01");
        ShopBubble("T_ADVENTURE_CHEST_START_02");
        ShopBubble("T_ADVENTURE_CHEST_START_03");
        // The first house follows from the challenge's element, not from Next. The challenge
        // itself gets its progress much later, when AdventureBookPurchaseSuccess ends.
        Challenge(ClassInfo::OfDeclared<ChallengeAdventureFindBook>()).Then([] { TutorialSystem::ShowTutorial<AdventureHouseWrong1>(); });
    }
};
TUTORIAL(AdventureChestStart)

// ---------------------------------------------------------------- the houses

class AdventureHouseWrong1 : public Adventure
{
    SceneObject* FindTarget() override { return Named("Winter_House3"); }
    void Show() override
    {
        PointAtTarget();
        Bubble("T_ADVENTURE_HOUSE_01");
        Bubble("T_ADVENTURE_HOUSE_02");
        // The step is solved when its last bubble is done; Next then leads to the second house.
        mSolveOnQueueEnd = true;
        ActivateBounceOnTap();
        if (auto* glitter = mTarget->Get<GlitterEffect>())
            glitter->AddGlitterEffect();
    }
    void Next() override
    {
        TutorialSystem::ShowTutorial<AdventureHouseWrong2>();
        // The house may be gone by now, so the target is checked again before the glitter from
        // Show is taken away.
        if (auto* glitter = mTarget ? mTarget->Get<GlitterEffect>() : nullptr)
            glitter->RemoveGlitterEffect();
        DeactivateBounceOnTap();
    }
};
TUTORIAL(AdventureHouseWrong1)

class AdventureHouseWrong2 : public Adventure
{
    SceneObject* FindTarget() override { return Named("Winter_House2"); }
    void Show() override
    {
        PointAtTarget();
        Bubble("T_ADVENTURE_HOUSE_03");
        Bubble("T_ADVENTURE_HOUSE_04");
        mSolveOnQueueEnd = true;
        ActivateBounceOnTap();
    }
    void Next() override
    {
        TutorialSystem::ShowTutorial<AdventureHouseCorrect>();
        // Ends the bouncing that Show began, or the house would go on inviting taps after its
        // step.
        DeactivateBounceOnTap();
    }
};
TUTORIAL(AdventureHouseWrong2)

// ---------------------------------------------------------------- the mill

class AdventurePurchaseBook : public Adventure
{
protected:
    using Prices = std::vector<CurrencyPrices>;

    // The steps derived from this class share the mill as their target, and with it the offer, the
    // price and the payment.
    SceneObject* FindTarget() override { return Named("Winter_House"); }

    // Yes leads to the payment, no to OnFailed, which a derived step can replace. The callbacks
    // keep a bare pointer to this step, so it has to outlive the dialog.
    void ShowWoodPopup()
    {
        auto dialog = std::make_shared<PopupQueue::PopupYesNoPriceTextParameters>();
        dialog->Title = "T_ADVENTURE_BOOK";
        dialog->Text = "T_ADVENTURE_WATERMILL_03";
        dialog->Prices = price;
        dialog->CallbackConfirm = [this] { OnPopupAccepted(); };
        dialog->CallbackCancel = [this] { OnFailed(); };
        dialog->ResourceDisplayVisibility = PopupQueue::Visibility::kOpen;
        dialog->AddBackgroundPlane = true;
        PopupQueue::CreatePopup<PopupYesNoPriceText>(dialog);
    }
    virtual void OnSuccess()
    {
        // Finishes whichever derived step made the sale, since both the first offer and the later
        // one end here. Only then does the next step begin.
        TutorialSystem::FinishTutorial(classInfo());
        TutorialSystem::ShowTutorial<AdventureBookPurchaseSuccess>();
    }
    virtual void OnFailed() { TutorialSystem::ShowTutorial<AdventureBookPurchaseFailed>(); }

private:
    void OnPopupAccepted()
    {
        // Pay runs only once this popup reports success; turning it down counts as refusing the
        // book.
        ResourceManager::CreatePayWithGemsPopup([this] { Pay(); }, [this] { OnFailed(); }, price, true);
    }
    void Pay()
    {
        // Without a storage nothing is taken and the step doesn't go on to its success.
        ResourceManager* storage = GlobalGameObjects::ResourceManager();
        if (!storage)
            return;
        // Takes no more than is there: with 3 wood and a price of 5 it uses 3, with 8 it uses 5.
        for (const CurrencyPrices& part : price)
            storage->UseResource(part.resource, std::min(part.amount, storage->ResourceAmounts().at(part.resource)), true);      // gems were paid for the rest
        OnSuccess();
    }

    // The offer, the gems popup and the payment read this same list, so a change here reaches them
    // all.
    Prices price = { { Resource::Wood, 5 } };
};

// The first offer. Its dialog opens after the second bubble, and the answer decides how the story
// goes on: OnSuccess thanks the player, OnFailed hands over to the step that keeps the offer open.
class AdventureHouseCorrect : public AdventurePurchaseBook
{
    void Show() override
    {
        mStepCount = 3;
        mSolveOnQueueEnd = true;
        PointAtTarget();
        Bubble("T_ADVENTURE_WATERMILL_01");
        Bubble("T_ADVENTURE_WATERMILL_02").Then([this] { ShowWoodPopup(); });
        ActivateBounceOnTap();
    }
    // Starts no other step, unlike at the houses before: the answer to the dialog has done that or
    // will do it.
    void Next() override { DeactivateBounceOnTap(); }
};
TUTORIAL(AdventureHouseCorrect)

// The player didn't want it at first. It stays on offer.
class AdventureBookPurchaseFailed : public AdventurePurchaseBook
{
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        // No bubbles this time; the dialog follows as soon as the arrow is done.
        PointAtTarget().Then([this] { ShowWoodPopup(); });
    }
    // The inherited version would show this very step again from within itself, so it is reported
    // as failed instead.
    void OnFailed() override { TutorialSystem::FailTutorial(classInfo(), true); }
    void OnLoaded() override
    {
        // The arrow is done but its dialog didn't come back with the saved game, so nothing would
        // be left to answer. That counts as a refusal.
        if (!HasElementsLeft(true))                         // the game ended with the offer open
            OnFailed();
    }
};
TUTORIAL(AdventureBookPurchaseFailed)

class AdventureBookPurchaseSuccess : public AdventurePurchaseBook
{
    bool GetShowCheckmark() const override { return true; }
    void Show() override
    {
        // Sets the state to active directly, as this step carries on from the purchase.
        StartActive();
        mSolveOnQueueEnd = true;
        Bubble("T_ADVENTURE_WATERMILL_04");
        Bubble("T_ADVENTURE_WATERMILL_05");
        // Only a mill with a TutorialAnimator has the animator among its children switched on.
        if (auto* animator = mTarget->Get<TutorialAnimator>() ? mTarget->InChildren<Animator>() : nullptr)
            animator->setEnabled(true);
    }
    // The book flies to its place.
    void Next() override
    {
        // Comes before the check for the book, so the challenge moves on even when there is no
        // button to fly to.
        ChallengeController::OnChallengeProgress<ChallengeAdventureFindBook>();
        const AdventureDisplay* display = GlobalGameObjects::AdventureDisplay();
        if (!display || !display->GetBook())
            return;
        // The button's own first child is switched off while a fresh copy of the prefab goes to
        // the message.
        display->GetBook()->Child(0)->setActive(false);
        GlobalGameObjects::MessageSystem()->ShowMessage<AdventureBookIntroMessage>(std::vector<SceneObject*>{ Copy(display->GetDisplayPrefab()) });
    }
};
TUTORIAL(AdventureBookPurchaseSuccess)

// ---------------------------------------------------------------- the book

class AdventureBookIntroduction : public Adventure
{
    // There is no target while the book is still flying, so the arrow can't point at an empty
    // place.
    SceneObject* FindTarget() override { return VisibleBook(); }
    void Show() override
    {
        mSolveOnQueueEnd = true;
        PointAtBook();
        BookBubble("T_ADVENTURE_BOOK_01");
        BookBubble("T_ADVENTURE_BOOK_02");
        // The first picture is unlocked only after the last bubble, so its dialog doesn't cover
        // the explanation. The 1 is a count, not an index.
        BookBubble("T_ADVENTURE_BOOK_03").Then([] { UnlockPicture(1); });
    }
    void Next() override { TutorialSystem::ShowTutorial<AdventureFindPirates>(); }
};
TUTORIAL(AdventureBookIntroduction)

// What the story waited for is there at last.
class AdventureBookReminder : public Adventure
{
    SceneObject* FindTarget() override { return Book(); }
    void Show() override
    {
        canBeSolvedDuringHighlight = true;
        enqueueOnTargetRemoved = false;
        PointAtBook();
    }
    // Makes the step available again instead of leaving it solved, so the reminder can serve for
    // later waits, too.
    void Next() override { mState = TutorialState::kStateAvailable; }
};
TUTORIAL(AdventureBookReminder)
