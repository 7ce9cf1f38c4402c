// Every text in every language, in the dialogs, boards, bubbles and banners that show it: it stays in its box, is
// large enough to be read, and has its words in one piece.
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/CloudStorage/CloudStorageDisplay.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupChallenge.h"
#include "Scripts/Menu/Popups/PopupCloudStorage.h"
#include "Scripts/Menu/Popups/PopupCloudStorageExtended.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/PopupDailyReward.h"
#include "Scripts/Menu/Popups/PopupEnvironmentSelection.h"
#include "Scripts/Menu/Popups/PopupGoogleAnalytics.h"
#include "Scripts/Menu/Popups/PopupHelpBoard.h"
#include "Scripts/Menu/Popups/PopupInfo.h"
#include "Scripts/Menu/Popups/PopupNotifications.h"
#include "Scripts/Menu/Popups/PopupOKText.h"
#include "Scripts/Menu/Popups/PopupPressToContinue.h"
#include "Scripts/Menu/Popups/PopupResourceShop.h"
#include "Scripts/Menu/Popups/PopupSettings.h"
#include "Scripts/Menu/Popups/PopupSpeechbubble.h"
#include "Scripts/Menu/Popups/PopupStatistics.h"
#include "Scripts/Menu/Popups/PopupTutorialBoard.h"
#include "Scripts/Menu/Popups/PopupUnlockedEnvironment.h"
#include "Scripts/Menu/Popups/PopupYesNoPriceText.h"
#include "Scripts/Menu/Popups/PopupYesNoText.h"
#include "Scripts/Menu/Popups/VideoOffer.h"
#include "Scripts/MessageSystem/MessageTypes/TextOnlyMessage.h"
#include "Scripts/Shop/ShopHud/ItemDescription.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/Tutorial/TutorialDisplay.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Tests/Play/Player.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <regex>

namespace
{
const char* const kLocales[] = { "en_US", "de_DE", "es_ES", "it_IT", "nl_NL", "pt_BR", "fr_FR", "tr_TR", "ru_RU", "th_TH", "ja_JP", "ko_KR", "zh_CN", "zh_TW" };
// Compared with the height of a text divided by its lines. On a screen 720 pixels high it comes to
// about 20 pixels a line.
constexpr float kSmallestLine = 0.028f;         // of the screen's height: English has such, too

// The parameter is the width of the screen; its height stays 720. Each test calls Speak for a
// language, creates a dialog in it and gives that to Measure, which checks all texts in it and
// destroys it.
class LanguagesTest : public testing::TestWithParam<int>
{
protected:
    LanguagesTest()
    {
        // Speak overwrites this variable, so the destructor needs the old value to put it back.
        if (const char* locale = std::getenv("LC_ALL"))
            mLocale = locale;
        EXPECT_TRUE(player.StartPlaying());
        Screen::SetSize(GetParam(), 720);
        // Has to follow the new size, and the frames after it let the running game settle before
        // anything is measured.
        ScreenHelper::Recalculate();
        player.Frames(3);
        std::string text;
        Files::ReadText(Files::AssetsFolder() + "Resources/Localization/en.txt", text);
        // English decides which texts there are, so one that another language lacks is still shown
        // and measured. The key is what stands between the first two quotes: a line that begins
        // with "T_INFO_TITLE" in quotes gives T_INFO_TITLE.
        for (const std::string& line : Text::Split(text, "\n"))
            if (line.starts_with("\"T_"))
                mKeys.push_back(line.substr(1, line.find('"', 1) - 1));
    }
    ~LanguagesTest() override
    {
        // A variable that wasn't set is removed again rather than left empty. The environment and
        // the screen's size belong to the whole process and would reach the tests that follow.
        mLocale.empty() ? unsetenv("LC_ALL") : setenv("LC_ALL", mLocale.c_str(), 1);
        Screen::SetSize(1280, 720);
    }

    // Call it before creating what's to be measured: headlines and names are looked up in the
    // language that is loaded at that moment.
    void Speak(const char* locale)
    {
        mSpoken = locale;
        setenv("LC_ALL", locale, 1);
        kzutil::Language::Load("Localization", kzutil::Locale(locale));
        BitmapManager::LoadResourceData();
        BitmapManager::LoadAssetBundleData();
    }

    // As long as it gets when the game puts something in.
    static std::string Filled(const std::string& key)
    {
        // Looked up on each call, so that the name is in the same language as the sentence around
        // it.
        const std::string name = kzutil::Language::Get("T_ITEM_NAME_SINGING_SANTA");
        return kzutil::Language::GetStringWithParams(key, { { "number", "100" }, { "max", "100" }, { "name", name }, { "distance", "100" }, { "type", name } });
    }

    // Takes the object over and destroys it at the end, so callers mustn't use it afterwards. Each
    // text is checked for size and torn words; whether it stays inside is checked only when
    // BoxAround finds a box for it.
    void Measure(SceneObject* shown, const std::string& what)
    {
        ASSERT_TRUE(shown) << what;
        const float screen = Popup::GetScreenWorldHeight();
        for (const TextBox* text : shown->AllInChildren<TextBox>())
        {
            if (Text::Trim(text->text()).empty())
                continue;
            // Put together only when a check fails. It names the language, the dialog and the
            // text, as thousands of texts come through here.
            const auto about = [&] { return mSpoken + ' ' + what + ": " + text->text(); };
            EXPECT_GE(text->renderedHeight() / static_cast<float>(text->lineCount()), kSmallestLine * screen) << about();
            EXPECT_EQ(text->tornWords(), 0) << about();
            const Bounds letters = text->bounds();
            const float line = letters.size().y / static_cast<float>(text->lineCount());
            const StretchBox* box = BoxAround(*shown, letters.center, line);
            if (!box)
                continue;
            const Bounds room = box->Get<Renderer>()->bounds();
            // Sideways a text may touch the edge, with 0.2 percent of the screen's height for
            // rounding: about 1.4 pixels of 720.
            const float slack = 0.002f * screen;
            EXPECT_GT(letters.min().x, room.min().x - slack) << about();
            EXPECT_LT(letters.max().x, room.max().x + slack) << about();
            const float blank = 0.2f * line;            // above and below the letters
            EXPECT_GT(letters.min().y + blank, room.min().y) << about();
            EXPECT_LT(letters.max().y - blank, room.max().y) << about();
        }
        // At once and not with the next frame, because many dialogs are made in a row without a
        // frame between them.
        DestroyNow(shown);
    }
    // Boxes much lower than a line of text are only ornaments.
    static const StretchBox* BoxAround(const SceneObject& shown, Vector3 place, float line)
    {
        // Boxes lie within boxes, and the smallest one around the text's centre is the one it has
        // to fit. A button of 2 by 0.5 has an area of 1 and wins over the board of 6 by 4 behind
        // it, with 24. Null when no box fits.
        const StretchBox* smallest = nullptr;
        float least = Maths::kInfinity;
        for (const StretchBox* box : shown.AllInChildren<StretchBox>())
        {
            const Bounds bounds = box->Get<Renderer>()->bounds();
            const float area = bounds.size().x * bounds.size().y;
            if (area < least && bounds.size().y > 0.6f * line && std::abs(place.x - bounds.center.x) < bounds.size().x / 2 && std::abs(place.y - bounds.center.y) < bounds.size().y / 2)
            {
                smallest = box;
                least = area;
            }
        }
        return smallest;
    }

    using Show = std::function<SceneObject*(const std::string&)>;
    // The pattern may match anywhere in a key, so callers begin it with ^ to mean the start. One
    // that fits no key measures nothing, and nothing fails: look here when keys get new names.
    void MeasureAll(const char* keys, const Show& show)
    {
        const std::regex pattern(keys);
        for (const std::string& key : mKeys)
            if (std::regex_search(key, pattern))
                Measure(show(key), key);
    }

    Player player;

private:
    std::string mLocale;
    std::string mSpoken;
    std::vector<std::string> mKeys;
};

// Hands over the key, not the translated text. The box and the arrow come back through the last
// two parameters and aren't needed, because Measure finds the box among the children.
SceneObject* Bubble(const std::string& key)
{
    Vector2 size = { 1.5f, 1 };
    SceneObject* box = nullptr;
    SceneObject* arrow = nullptr;
    return PopupSpeechbubble::CreateBackgroundWithText(size, key, true, box, arrow);
}

// By the shop's chest.
SceneObject* Told(const std::string& headline, const std::string& text)
{
    // A tab of its own in the shop, as the description is built from the place where its component
    // hangs.
    SceneObject* tab = SceneObject::Create("Tab", GlobalGameObjects::ShopHud()->GetItemRoot()->object());
    auto* description = SceneObject::Create("Description", tab)->Add<ItemDescription>();
    description->headline = headline;
    description->description = text;
    description->CreateItemDescription();
    // Searched for from the tab's parent, not from the tab, because the description isn't a child
    // of the object that creates it.
    SceneObject* shown = tab->parent()->Find("itemDescription");
    // Measured at full size, whatever size it starts with.
    shown->transform()->setLocalScale(Vector3::one());
    // Let go before the tab is destroyed, so it can't be destroyed along with it. From here on it
    // belongs to the caller, who passes it to Measure.
    shown->SetParent(nullptr);
    DestroyNow(tab);
    return shown;
}
}

TEST_P(LanguagesTest, TextsStayInTheirBoxes)
{
    const auto nothing = [] {};
    for (const char* locale : kLocales)
    {
        Speak(locale);
        // Tutorial texts are measured twice, here in a bubble and below on the board, since the
        // key doesn't tell which of the two will show it.
        MeasureAll("^T_(TUTORIAL|HINT|ADVENTURE)_", Bubble);
        MeasureAll("^T_TUTORIAL_", [](const std::string& key) {
            PopupQueue::PopupTutorialBoardParameters parameters;
            parameters.Description = key;
            parameters.AnimationName = "tut_throw_sheep";
            return PopupTutorialBoard::Create(parameters)->object();
        });
        MeasureAll("^T_CHALLENGE_(GEM_)?DESC_", [&](const std::string& key) {
            PopupQueue::PopupChallengeParameters parameters;
            parameters.Description = LanguagesTest::Filled(key);
            // The same 100 that Filled puts into the sentence, so the numbers beside it are as
            // wide as those within.
            parameters.SolvedResourceAmount = parameters.SolvedExpAmount = parameters.TargetAmount = 100;
            parameters.CallbackConfirm = parameters.CallbackRemove = nothing;
            return PopupChallenge::Create(parameters)->object();
        });
        MeasureAll("^T_(ANDROIDM|CLOUD|CROSS_PROMO|ENVIRONMENT|FACEBOOK|GAMECENTER|GOOGLE|LEAVE|POPUP|RATING|REWARDED|SCENARIO_POPUP|TOMBSTONE|VIDEO)_", [&](const std::string& key) {
            PopupQueue::PopupYesNoTextParameters parameters;
            // Each text is tried in both places, so even a long sentence has to fit where the
            // title goes.
            parameters.Title = parameters.Text = LanguagesTest::Filled(key);
            return PopupYesNoText::Create(parameters)->object();
        });
        // These were in the dialog above already. Here two prices, one of them with four digits,
        // share the room with the text.
        MeasureAll("^T_(POPUP|TOMBSTONE)_", [&](const std::string& key) {
            PopupQueue::PopupYesNoPriceTextParameters parameters;
            parameters.Text = LanguagesTest::Filled(key);
            parameters.Prices = { { Resource::Gem, 100 }, { Resource::Wood, 1500 } };
            return PopupYesNoPriceText::Create(parameters)->object();
        });
        MeasureAll("^T_(MESSAGE|LEVELUP|GAME_SCREENSHOT|BUY_ITEM|FREE_ITEM|CHALLENGE_SOLVED|QUESTS_HEADLINE)", [](const std::string& key) {
            auto* message = SceneObject::Create("Message")->Add<TextOnlyMessage>();
            // The text has to be there before Initialize, which builds the message from it.
            message->MessageText = LanguagesTest::Filled(key);
            message->Initialize();
            return message->object();
        });
    }
}

TEST_P(LanguagesTest, PagesHaveRoomForTheirTexts)
{
    SceneObject* target = Scenes::Named("PauseButton");
    // Fills in what the pages have in common, whatever the type of their parameters. It translates
    // the headline when it's called, so it has to be called after Speak.
    const auto page = [&](auto parameters, const char* headline) {
        parameters.Headline = kzutil::Language::Get(headline);
        parameters.Target = target;
        return parameters;
    };
    for (const char* locale : kLocales)
    {
        Speak(locale);
        Measure(PopupSettings::Create(page(PopupQueue::PopupSettingsParameters(), "T_SETTINGS_TITLE"))->object(), "settings");
        Measure(PopupNotifications::Create(page(PopupQueue::PopupNotificationsParameters(), "T_NOTIFICATION_TITLE"))->object(), "messages");
        Measure(PopupCloudStorage::Create(page(PopupQueue::PopupCloudStorageParameters(), "T_CLOUD_SETTINGS_HEADLINE"))->object(), "cloud");
        using Conflict = PopupCloudStorageExtended::ConflictType;
        // Each kind of conflict is created by itself, so the texts of all three are measured.
        for (const Conflict conflict : { Conflict::None, Conflict::Local, Conflict::Remote })
        {
            PopupCloudStorageExtendedParameters choice;
            choice.Target = target;
            choice.conflictType = conflict;
            Measure(PopupCloudStorageExtended::Create(choice)->object(), "saved games");
        }
        for (const char* offer : { "T_XP_BOOST", "T_DOUBLE_REWARD" })
        {
            SceneObject* dialog = SceneObject::Create("Dialog");
            VideoOffer* film = VideoOffer::Create(*dialog, 0, PopupConfiguration::XpBoostIcon(), kzutil::Language::Get(offer), [] {});
            film->transform()->setLocalScale(Vector3::one());
            // A long text could make room for itself with a third line or with smaller letters.
            // These two limits together rule out both.
            EXPECT_LE(film->InChildren<TextBox>()->lineCount(), 2) << locale << offer;
            EXPECT_GE(film->InChildren<TextBox>()->transform()->localScale().x, 0.075f) << locale << offer;
            Measure(dialog, offer);
        }
        Measure(PopupStatistics::Create(page(PopupQueue::PopupStatisticsParameters(), "T_STATISTICS_TITLE"))->object(), "statistics");
        Measure(PopupInfo::Create(page(PopupQueue::PopupInfoParameters(), "T_INFO_TITLE"))->object(), "about");
        Measure(PopupHelpBoard::Create({})->object(), "help");
        PopupQueue::PopupEnvironmentSelectionParameters pastures;
        // The dialog wants three pictures; the shop's background stands in for all of them, as
        // only the texts are measured.
        pastures.CategoryIcon = pastures.BackButton = pastures.ButtonBackground = GlobalGameObjects::ShopHud()->categoryBackgroundBig;
        Measure(PopupEnvironmentSelection::Create(pastures)->object(), "pastures");
        Measure(PopupPressToContinue::Create({})->object(), "break");
        // Once at the full price and once with a discount, so that both forms of the offer are
        // measured.
        for (const int discount : { 0, -25 })
        {
            PopupQueue::PopupUnlockedEnvironmentParameters offer;
            offer.environmentName = kzutil::Language::Get("T_SCENARIO_PIRATE");
            offer.percentage = discount;
            Measure(PopupUnlockedEnvironment::Create(offer)->object(), "a new pasture");
        }
        for (const Resource resource : { Resource::Gem, Resource::HappyStars, Resource::Petal, Resource::Wood, Resource::Wool })
        {
            PopupQueue::PopupResourceShopParameters parameters;
            parameters.Resource = resource;
            Measure(PopupResourceShop::Create(parameters)->object(), "resources");
        }
        // Every item of the shop with its own name and description. The item's name goes into the
        // message, so a failure tells which one it was.
        for (const ShopItem* item : ShopItemHolder::GetInstance()->GetAllShopItems())
            Measure(Told(item->GetLocalizedDisplayName(), item->GetLocalizedDescription()), item->name());
        MeasureAll("^T_ITEM_UNLOCK_", [](const std::string& key) { return Told(kzutil::Language::Get("T_ITEM_NAME_SINGING_SANTA"), LanguagesTest::Filled(key)); });
    }
}

// They're shown beside things, so most of the screen must stay free.
TEST_P(LanguagesTest, WordsAtArrowsLeaveRoomForTheThing)
{
    TutorialDisplay& display = *GlobalGameObjects::TutorialDisplay();
    for (const char* locale : kLocales)
    {
        Speak(locale);
        // The number it returns is needed to hide this very highlight again.
        const int shown = display.ShowHighlight(Scenes::Named("ScreenshotButton"), "T_TUTORIAL_CAMPFIRE_04", TutorialDisplay::Direction::kDown, 0);
        // Gives the highlight time to appear. A box that is still growing would be measured too
        // narrow.
        player.Wait(0.6f);
        const StretchBox* words = Scenes::Named("TutorialHighlight")->InChildren<StretchBox>();
        EXPECT_LT(words->Get<Renderer>()->bounds().size().x, 0.6f * Popup::GetScreenWorldWidth()) << locale;
        // The box has to be really there: one with no width would pass the check above.
        EXPECT_GT(words->Get<Renderer>()->bounds().size().x, 0.1f) << locale;
        display.HideHighlight(shown);
        // Lets it disappear, so that the search by name in the next language doesn't come upon
        // this one.
        player.Wait(0.6f);
    }
}

TEST_P(LanguagesTest, TheLineAboutTheCloudKeepsClearOfTheButtons)
{
    using enum CloudStorageDisplay::NotificationState;
    // The line has to stay between the chest's right edge and the camera's left edge. Both are
    // measured once for each screen width, before the languages, as neither button depends on the
    // text.
    const float chest = GlobalGameObjects::ShopHud()->GetChest()->InChildren<Renderer>()->bounds().max().x;
    const float camera = Scenes::Named("ScreenshotButton")->InChildren<Renderer>()->bounds().min().x;
    for (const char* locale : kLocales)
    {
        Speak(locale);
        for (const char* text : { "T_CLOUD_CHECK", "T_CLOUD_SUCCESS_SYNC", "T_CLOUD_ERROR_SYNC", "T_CLOUD_ERROR_UPLOAD" })
        {
            CloudStorageDisplay* line = CloudStorageDisplay::Create();
            line->ChangeNotification(Pending, text);
            // The line needs frames to take in the new text before its size means anything.
            player.Frames(2);
            // Looks at every part that is drawn, so a background or a picture beside the text
            // mustn't reach the buttons either.
            for (const Renderer* part : line->object()->AllInChildren<Renderer>())
            {
                EXPECT_GT(part->bounds().min().x, chest) << locale << text;
                EXPECT_LT(part->bounds().max().x, camera) << locale << text;
            }
            // Also destroys the line, so the next text starts with a new one.
            Measure(line->object(), text);
        }
    }
}

// With the height of 720 these are screens of 4:3, 16:9 and 20:9. Every test above runs through
// all languages once for each, and the narrowest leaves the least room sideways.
INSTANTIATE_TEST_SUITE_P(ScreenWidths, LanguagesTest, testing::Values(960, 1280, 1600));
