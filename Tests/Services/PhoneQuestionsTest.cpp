// The phone knows when to ask for a rating, and what an older version of the game knew.

#include "CoreFramework/PluginRegistry.h"
#include "DialogManager/DialogManager.h"
#include "Engine/Core/Date.h"
#include "Engine/Core/Log.h"
#include "Engine/Files/Preferences.h"
#include "Tests/Engine/Basics/TemporaryFolder.h"
#include "Tests/Engine/Core/TestScene.h"

using kzutil::DialogManager;

namespace
{
constexpr int64_t kNow = 1'000'000;
constexpr auto kDefault = DialogManager::RequestType::DIALOG_REQUEST_TYPE_DEFAULT;

// Each test runs the real dialog manager without window or sound and at a fixed date, so a wait of
// 100 seconds is tested by moving the date.
class PhoneQuestionsTest : public TemporaryFolder
{
protected:
    PhoneQuestionsTest()
    {
        Logging::SetQuiet(true);
        Settings::Override("services.dialogs", "true");
        Settings::Override("page.rate", "nowhere");
        Date::SetNow(Date::FromUnix(kNow));
        Engine::Start({ .window = false, .sound = false });
        kzutil::PluginRegistry::Startup();
    }
    ~PhoneQuestionsTest() override
    {
        Engine::Stop();
        Date::SetNow(Date::Min());
        Logging::SetQuiet(false);
    }
    // Gives the manager its waits before Init: 0, 100, 200 and 300 seconds for timeouts 0 to 3. It
    // works on the shared instance, so after DestroyInstance it acts as a new start of the game.
    static DialogManager& Start()
    {
        DialogManager& dialogs = *DialogManager::Instance();
        for (const int i : { 0, 1, 2, 3 })
            dialogs.SetBackendData("RateMeDialog", "rateme.timeout." + std::to_string(i), std::to_string(100 * i));
        dialogs.Init();
        return dialogs;
    }
};
}

TEST_F(PhoneQuestionsTest, WaitLongerFromTimeToTime)
{
    DialogManager* dialogs = &Start();
    int64_t now = kNow;
    // Each "later" leads to the next timeout and the last one repeats, so the question is due at
    // 1000000, 1000100, 1000300, 1000600 and 1000900.
    for (const int wait : { 0, 100, 200, 300, 300 })
    {
        if (wait > 0)
        {
            // One second too early: 1000099 for the first wait of 100. The first question is due
            // at once and has no such moment.
            Date::SetNow(Date::FromUnix(now + wait - 1));
            EXPECT_FALSE(dialogs->CheckShowDialog(kDefault, "RateMeDialog")) << wait;
        }
        Date::SetNow(Date::FromUnix(now += wait));
        EXPECT_TRUE(dialogs->CheckShowDialog(kDefault, "RateMeDialog")) << wait;
        dialogs->SendDialogButtonPressed(DialogManager::kLater, "RateMeDialog");
        if (wait == 100)                                        // also in the next game
        {
            // The new manager must go on with a wait of 200, so the count has to outlast the
            // instance. The old pointer is dead after this and must be fetched again.
            DialogManager::DestroyInstance();
            dialogs = &Start();
        }
    }
    // Far beyond the longest wait of 300, so it's the yes that keeps the question away.
    Date::SetNow(Date::FromUnix(now + 1000));
    dialogs->SendDialogButtonPressed(DialogManager::kYes, "RateMeDialog");
    EXPECT_FALSE(dialogs->CheckShowDialog(kDefault, "RateMeDialog"));
}

TEST_F(PhoneQuestionsTest, LeadSomewhere)
{
    for (const char* page : { "", "nowhere" })
    {
        // Start uses this same instance, so the page is known before Init.
        DialogManager::Instance()->SetBackendData("RateMeDialog", "rateme.url", page);
        EXPECT_EQ(Start().CheckShowDialog(kDefault, "RateMeDialog"), !std::string(page).empty()) << page;
        DialogManager::DestroyInstance();
    }
}

TEST_F(PhoneQuestionsTest, RememberWhatAnOlderVersionKnew)
{
    const std::string old = "RateMeDialog.kzinternal.ratemedialog.";
    const struct
    {
        const char* hasRated;
        const char* nextTime;
        int index;
        // Whether the manager took something over, and whether it may ask now. 1000500.75 lies 500
        // seconds after kNow and has to wait, 999999 lies one second before it and is due. A time
        // that can't be read doesn't hold the question back.
        bool isKept, isTime;
    } cases[] = {
        { "True", "0", -1, true, false },
        { "False", "1000500.75", 1, true, false },
        { "False", "999999", 1, true, true },
        { "False", "0", -1, false, true },
        { "nonsense", "nonsense", 0, true, true },
    };
    for (const auto& c : cases)
    {
        Preferences::SetText(old + "hasRated", c.hasRated);
        Preferences::SetText(old + "nextNotificationTime", c.nextTime);
        Preferences::SetInt(old + "timeoutIndex", c.index);
        const DialogManager& dialogs = Start();
        EXPECT_EQ(dialogs.GetBackendData("RateMeDialog").contains("rateme.has.rated"), c.isKept) << c.nextTime;
        EXPECT_EQ(dialogs.CheckShowDialog(kDefault, "RateMeDialog"), c.isTime) << c.hasRated << " " << c.nextTime;
        // Gone whatever they held, so no later start can take them over again.
        for (const char* key : { "hasRated", "nextNotificationTime", "timeoutIndex" })
            EXPECT_FALSE(Preferences::HasKey(old + key)) << key;
        DialogManager::DestroyInstance();
        Engine::Step(0.1);
        // Preferences outlive the manager: what this case left here would decide the next one.
        for (const char* key : { "done", "next", "question" })
            Preferences::DeleteKey(std::string("dialog.RateMeDialog.") + key);
    }
}
