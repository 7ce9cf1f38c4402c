// PopupQueue.h
// Every dialog is asked for here: whoever wants one fills its parameters, and the queue shows one after the other.
//
//     auto question = std::make_shared<PopupQueue::PopupYesNoTextParameters>();
//     question->Title = "T_LEAVE_GAME_POPUP_TITLE";
//     question->CallbackConfirm = [] { Engine::Quit(); };
//     PopupQueue::CreatePopup<PopupYesNoText>(question);
//
// The dialog's class signs in from its own source file with a PopupClass; nobody else needs to know its header.
// One that nobody has signed in is an error.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Vector.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/Popups/AdventureShowType.h"
#include "Scripts/Shop/CurrencyPrices.h"

#include <functional>
#include <map>
#include <memory>
#include <queue>
#include <string>
#include <vector>

class InputHandler;
class Popup;
class PopupProvider;
class ResourceInputHandler;
class SceneObject;
class Sprite;
class Texture;
struct RequestHandlerQueueItem;

// The dialogs that the rest of the game asks for.
class PopupEnvironmentSelection;
class PopupGems;
class PopupHelpBoard;
class PopupInfo;
class PopupMissingResources;
class PopupNotifications;
class PopupOKText;
class PopupResourceShop;
class PopupSettings;
class PopupStatistics;
class PopupStorageIncrease;
class PopupYesNoText;

class PopupQueue
{
public:
    using Action = std::function<void()>;

    // What a dialog does to a counter or panel around it.
    enum class Visibility
    {
        kShow = 0,
        kOpen = 1,
        kHide = 2,
        kKeepState = 3,
    };

    // A more important one closes the open dialog.
    enum class PopupPriorities
    {
        kLow = -1,
        kDefault = 0,
        kHigh = 1,
    };

    struct PopupParameters;
    // What the queue knows of a dialog's class.
    struct DialogClass
    {
        std::function<Popup*(const PopupParameters&)> Create;           // empty: nobody has signed in
        std::function<std::string()> Name;
        bool supportsResourceBar = false;
    };
    template <class T> static DialogClass* ClassOf()
    {
        static DialogClass dialogClass;
        return &dialogClass;
    }

    // ---- what dialogs are told. Titles, headlines and descriptions are text keys or texts; 'Text' is shown as it is
    struct PopupParameters
    {
        virtual ~PopupParameters() = default;
        virtual bool Compare(const PopupParameters& other) const { return PopupType == other.PopupType; }     // asks for the same

        Ref<PopupProvider> Provider;                    // this one and the next are set by the queue
        const DialogClass* PopupType = nullptr;
        Action Callback;
        Action OnTurn;                                  // its turn has come: the player is about to see it
        bool AddBackgroundPlane = false;                // darkens what lies behind
        Visibility ShopVisibility = Visibility::kKeepState;
        Visibility ResourceDisplayVisibility = Visibility::kKeepState;
        bool ShouldPause = true;
        Visibility XpBarVisibility = Visibility::kHide;
        Visibility FlockSizeVisibility = Visibility::kHide;
        Visibility BookVisibility = Visibility::kHide;
        PopupPriorities PopupPriority = PopupPriorities::kDefault;
    };

    struct PopupOKParameters : PopupParameters
    {
        std::string Title;
        Action CallbackConfirm;
    };
    struct PopupOKTextParameters : PopupOKParameters
    {
        std::string Text;
        float TextBoxHeight = 0.3f;
        Vector2 size = { 1.8f, 1 };
        TextBox::Alignment align = TextBox::Alignment::kCenter;
        TextBox::AnchorX anchorHorizontal = TextBox::AnchorX::kLeft;
    };
    struct PopupYesNoParameters : PopupOKParameters
    {
        Action CallbackCancel;                          // also for the back key and a press outside
    };
    struct PopupYesNoTextParameters : PopupYesNoParameters
    {
        std::string Text;
    };
    struct PopupVideoBalloonParameters : PopupYesNoTextParameters
    {
        Ref<Sprite> Spinner;                            // turns on the yes button while the video loads
    };
    struct PopupGoogleAnalyticsParameters : PopupYesNoTextParameters
    {
    };
    struct PopupYesNoPriceParameters : PopupYesNoParameters
    {
        std::vector<CurrencyPrices> Prices;   // one or two
    };
    struct PopupYesNoPriceTextParameters : PopupYesNoPriceParameters
    {
        std::string Text;                               // a key
    };
    struct PopupMissingResourcesParameters : PopupYesNoPriceTextParameters
    {
        std::vector<CurrencyPrices> MissingResources;
    };
    struct PopupIncreasePastureParameters : PopupYesNoPriceParameters
    {
        int FlockSizeIncrease = 0;
    };
    struct PopupPastureTooSmallParameters : PopupIncreasePastureParameters
    {
        Ref<SceneObject> FollowedTransform;
    };

    struct PopupExperienceParameters : PopupParameters
    {
        float lastSeenLevel = 0;
    };
    struct PopupStorageIncreaseParameters : PopupParameters
    {
        ::Resource resourceType = ::Resource::Gem;
        Ref<ResourceInputHandler> resourceInputHandler; // that found no room
    };
    struct PopupResourceShopParameters : PopupParameters
    {
        bool Compare(const PopupParameters& other) const override;

        ::Resource Resource = ::Resource::Gem;          // whose page it shows
        std::map<int, Vector2> cursorScreenPositions;   // by pad
        int cursorPosX = -1;                            // the module where the pad begins; none: the first one
        int cursorPosY = -1;
    };
    struct PopupGemsParameters : PopupParameters
    {
        Action CallbackCancel;
        Action CallbackSuccess;
    };

    struct PopupSpeechbubbleParameters : PopupParameters
    {
        std::string Description;
        Ref<SceneObject> Target;
        Action CallbackCancel;
        Action CallbackConfirm;
        bool faceLeft = true;
        bool arrowDown = true;
        float offsetPercentageX = 0;                    // where the arrow is
        std::string animationTrigger;                   // for the target
    };
    struct PopupTutorialBoardParameters : PopupParameters
    {
        std::string Description;
        std::string AnimationName;
        Action CallbackConfirm;
    };
    struct PopupHelpBoardParameters : PopupParameters
    {
        bool isMainMenu = false;
        Action CallbackConfirm;
    };

    struct PopupGemChallengeParametersCommon : PopupParameters
    {
        std::string Headline = "T_CHALLENGE_HEADLINE_NEW";
        std::string Description;
        Ref<Sprite> TargetIcon;
        Ref<Sprite> OverlayIcon;
        Color OverlayColor;
        int TargetAmount = 0;
        int SolvedResourceAmount = 0;
        int SolvedExpAmount = 0;
        Action CallbackConfirm;
        Ref<Sprite> rewardIcon;
        Ref<Sprite> rewardOverlayIcon;
        Color rewardOverlayColor;
        int secondsLeft = 0;
        int secondsTotal = 0;
    };
    struct PopupGemChallengeParameters : PopupGemChallengeParametersCommon
    {
    };
    struct PopupChallengeParameters : PopupGemChallengeParametersCommon
    {
        Action CallbackRemove;                          // refuses the challenge
    };
    struct PopupAdventureParameters : PopupGemChallengeParametersCommon
    {
        AdventureShowType showType = AdventureShowType::kShowAll;
        int startIndex = -1;
    };

    struct PopupEnvironmentSelectionParameters : PopupParameters
    {
        Ref<Sprite> CategoryIcon;
        Ref<Sprite> BackButton;
        Ref<Sprite> ButtonBackground;
    };
    struct PopupUnlockedEnvironmentParameters : PopupParameters
    {
        Ref<Sprite> environmentIcon;
        std::string environmentName;
        int percentage = 0;                             // discount; 0: none
        CurrencyPrices oldPrice;
        CurrencyPrices newPrice;
        Action successHandler;
        Action failureHandler;
    };

    // The settings and what opens from them: they grow out of the target.
    struct PopupSettingsParameters : PopupParameters
    {
        std::string Headline;
        Ref<SceneObject> Target;
        bool isMainmenu = false;
        bool faceLeft = true;
        Action CallbackClose;
    };
    struct PopupNotificationsParameters : PopupParameters
    {
        std::string Headline;
        Ref<SceneObject> Target;
        bool faceLeft = true;
        Action CallbackClose;
    };
    struct PopupCloudStorageParameters : PopupParameters
    {
        std::string Headline;
        bool firstStart = false;
        Ref<SceneObject> Target;
        bool faceLeft = true;
        Action CallbackClose;
    };
    struct PopupStatisticsParameters : PopupParameters
    {
        std::string Headline;
        Ref<SceneObject> Target;
        bool faceLeft = true;
        Action CallbackClose;
    };
    struct PopupInfoParameters : PopupParameters
    {
        std::string Headline;
        std::string Text;
        Ref<SceneObject> Target;
        bool faceLeft = true;
        Action CallbackClose;
    };

    struct PopupDailyRewardParameters : PopupParameters
    {
        int maxDays = 0;
        int consecutiveDay = 0;
        int gemAmount = 0;
        bool doubledReward = false;
    };
    struct PopupScreenshotParameters : PopupParameters
    {
        Ref<Texture> screenShot;
    };
    struct PoupupPressToContinueParameters : PopupParameters
    {
        bool pauseSoundAndMusic = true;
    };
    struct PopupSocialRequestParameters : PopupParameters
    {
        uint8_t happyStarAmount = 0;
        uint8_t woodAmount = 0;
        uint8_t woolAmount = 0;
        uint8_t petalAmount = 0;
    };
    struct PopupGoogleGiftOverviewParameters : PopupParameters
    {
        std::queue<std::shared_ptr<RequestHandlerQueueItem>> Queue;
    };

    // ---- asking for one
    template <class T> static void CreatePopup(std::shared_ptr<PopupParameters> parameters) { Enqueue(std::move(parameters), ClassOf<T>()); }
    template <class T> static bool CanBeShown() { return ClassOf<T>()->Create != nullptr; }     // its class has signed in
    template <class T> static bool PopupCurrentlyActive()               // it is open, or the last one and fading out
    {
        return currentlyOpenPopupParameters() && currentlyOpenPopupParameters()->PopupType == ClassOf<T>();
    }
    static bool PopupAlreadyInQueue(const PopupParameters& parameters); // one of that kind

    // ---- what is open, what was and what comes
    static const std::shared_ptr<PopupParameters>& currentlyOpenPopupParameters();      // none between two series
    template <class Parameters> static bool IsOpenWith()
    {
        return dynamic_cast<const Parameters*>(currentlyOpenPopupParameters().get()) != nullptr;
    }
    static std::shared_ptr<PopupParameters> GetNextPopupParameters();
    static const std::shared_ptr<PopupParameters>& GetLastPopupParameters();            // of the dialog before, in the same series
    static Popup* GetCurrentPopup();
    static void CloseCurrentPopup();

    static Event<Popup*>& OnPopupOpened();
    static Event<Popup*>& OnPopupClosed();

    // ---- for dialogs and the game's states
    static void CheckCurrentPopupQueue();                               // opens the next one, if it may
    static void PopupClosed(Popup& popup);                              // it has faded out
    static void Clear() {}
    static void Reset();                                                // before the game scene is loaded anew

private:
    static void Enqueue(std::shared_ptr<PopupParameters> parameters, const DialogClass* dialogClass);
    static bool MakeRoomInResourceBar(const PopupParameters& parameters);
    static bool ClosePopupWithLowerPriority();
    static void OpenNext();
    static bool Open(const std::shared_ptr<PopupParameters>& parameters);
    static void EndSeries();
    static void Init();
    static void OnGameStateChanged(StateHandler::State previous, StateHandler::State current);
};
