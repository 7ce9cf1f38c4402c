// Services: their modules, who hears them, and what stands in when there is no service.

#include "AdManager/AdManager.h"
#include "AnalyticsManager/AnalyticsConnectorJava.h"
#include "CoreFramework/Utility.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/ScriptedInput.h"
#include "ExpansionFileManager/ExpansionFileManager.h"
#include "Host/FrameworkWrapper.h"
#include "Host/MoreGamesService.h"
#include "MoreGamesManager/MoreGamesManager.h"
#include "Scripts/General/LibraryDelegate.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Services/Listener.h"
#include "Tests/Services/TestModule.h"

using namespace kzutil;

namespace
{
// Each test runs in silence and with the plugins registered, so that a manager can make a module
// from a type name such as "moregames". Startup() runs again for every test built on this class,
// in the same process, and must therefore bear repetition.
class ServicesTest : public EngineTest
{
protected:
    ServicesTest()
    {
        Logging::SetQuiet(true);
        PluginRegistry::Startup();
    }
    // Quiet is a setting of the whole process. Left on, it would silence the tests that follow.
    ~ServicesTest() override { Logging::SetQuiet(false); }
};

// A page with other games that writes down what it's asked.
class TestPage : public MoreGamesService
{
public:
    // The base still gets the receiver's number; without it, Answer() would have no known place to
    // send to.
    void configure(int receiver) override
    {
        MoreGamesService::configure(receiver);
        calls.push_back("configure");
    }
    // Writes down the module, the last part of the class name and the value of "key", or "-" where
    // there is none. A class name without a dot is kept whole, since npos + 1 is 0. Only "Broken"
    // is refused, which makes the manager fall back on a dummy.
    bool create(const std::string& module, const std::string& moduleClass, const BackendData& data) override
    {
        calls.push_back("create " + module + " " + moduleClass.substr(moduleClass.rfind('.') + 1) + " " + (data.contains("key") ? data.at("key") : "-"));
        return module != "Broken";
    }
    void init(const std::string& module) override { calls.push_back("init " + module); }
    void dispose(const std::string& module) override { calls.push_back("dispose " + module); }
    void displayMoreGames(const std::string& module) override { Answer(module, 0); }

    Lines calls;
};

// Collects the modules whose play button was clicked, in the order in which it hears of them.
class Player : public Behaviour, public MoreGamesManager::Delegate
{
public:
    void OnPlayButtonClicked(const std::string& moduleIdentifier) override { heard.push_back(moduleIdentifier); }
    Lines heard;
};
}

// The same life of a manager is played twice, from its modules to its end. The second round has to
// write down exactly what the first did, so nothing may be left over, whichever way the first
// manager was ended.
TEST_F(ServicesTest, ModulesAreBuiltOnThePhone)
{
    TestPage page;
    // The page is declared before its provider and so outlives it: locals are destroyed in reverse
    // order.
    const PhoneService::Provider<MoreGamesService> provider(page);
    for (int run = 0; run < 2; ++run)
    {
        MoreGamesManager* manager = MoreGamesManager::Instance();
        for (const char* module : { "One", "Two", "Broken" })
            manager->CreateModule(module, "moregames");
        // "Two" exists already. Neither an unknown type nor a second request changes it, so the
        // page is asked to create it just once.
        manager->CreateModule("Two", "unknown");
        manager->CreateModule("Two", "moregames");
        // A module for another platform isn't made here. It has no type and is missing from the
        // list below.
        manager->CreateModule("Elsewhere", "moregames", Platform::IOS);
        // Three values for one key: the one for this platform replaces the earlier one, and the
        // one for iOS has no effect. The module is created with "value".
        manager->SetBackendData("One", "key", "old");
        manager->SetBackendData("One", "key", "value", Platform::ANDROID);
        manager->SetBackendData("One", "key", "ios", Platform::IOS);
        manager->DisplayMoreGames("One");               // not yet
        manager->Init();
        // A second Init() changes nothing: the page hears one "configure" and one "create" for
        // each module.
        manager->Init();
        // Settings are fixed once Init() has run, so this comes too late and "value" stays.
        manager->SetBackendData("One", "key", "late");
        EXPECT_EQ(manager->GetBackendData("One").at("key"), "value");
        // The list runs backwards: made as One, Two, Broken, the modules are listed as Broken,
        // Two, One. They are created, started and disposed of in that order too.
        EXPECT_EQ(manager->GetModules(), (Lines{ "Broken", "Two", "One" }));
        // The page refused to create it, so a dummy has taken its place under the same name. It
        // stays in the list, but the page hears no "init" for it.
        EXPECT_EQ(manager->GetModuleType("Broken"), "dummy");
        EXPECT_EQ(manager->GetModuleType("One"), "moregames");
        EXPECT_EQ(manager->GetModuleType("Elsewhere"), "");
        // Without a name there is no telling which of the three is meant.
        EXPECT_THROW(manager->GetModule(), std::invalid_argument);
        const std::string page1 = "MoreGamesBackendRichMoreGames ";
        // Every module is created before the first one is started, and the refused one is disposed
        // of straight after its attempt. Taking the list with exchange leaves it empty, so that
        // the next check sees only what the manager's end adds.
        EXPECT_EQ(std::exchange(page.calls, {}),
            (Lines{ "configure", "create Broken " + page1 + "-", "dispose Broken", "create Two " + page1 + "-", "create One " + page1 + "value", "init Two", "init One" }));
        // The second manager tells the phone anew where it listens, however the first one ended.
        if (run == 0)
            MoreGamesManager::DestroyInstance();
        else
            DestroyNow(manager->object());
        // "Broken" isn't among them, as it was disposed of when its creation failed.
        EXPECT_EQ(std::exchange(page.calls, {}), (Lines{ "dispose Two", "dispose One" }));
        EXPECT_NE(MoreGamesManager::Instance(), manager);
        // The manager made here is the one the second round gets from Instance(), so it has to be
        // unused.
        EXPECT_FALSE(MoreGamesManager::Instance()->IsInitialized());
    }
}

// Each setting is a text. One that can't be read as the wanted type gives the default, just like
// one that is missing, and nothing is thrown.
TEST(ModuleSettings, WhatDoesNotFitHasTheDefault)
{
    const Utility::Properties data = { { "number", "12" }, { "word", "abc" }, { "large", "4294967296" }, { "part", "0.5" }, { "flag", "TRUE" } };
    EXPECT_EQ(Utility::GetIntegerProperty("number", data, 7), 12);
    // None of these is a whole number that fits: "abc" is no number, 4294967296 is 2^32 and too
    // large for 32 bits, 0.5 isn't whole, and the last has no entry.
    for (const char* name : { "word", "large", "part", "missing" })
        EXPECT_EQ(Utility::GetIntegerProperty(name, data, 7), 7) << name;
    // Exact comparison is fine here, because 0.5 has an exact binary form.
    EXPECT_EQ(Utility::GetFloatProperty("part", data, 7), 0.5f);
    EXPECT_EQ(Utility::GetFloatProperty("word", data, 7), 7);
    // The default is false, so the result can only come from the text: capitals don't matter.
    EXPECT_TRUE(Utility::GetBooleanProperty("flag", data, false));
    EXPECT_TRUE(Utility::GetBooleanProperty("number", data, true));
    EXPECT_EQ(Utility::GetStringProperty("missing", data, "x"), "x");
}

// A listener can be added for one module or without a module's name. The second kind hears of
// modules that have no listeners of their own: of "B" here, but not of "A".
TEST_F(ServicesTest, ListenersHearTheirModules)
{
    MoreGamesManager* manager = MoreGamesManager::Instance();
    for (const char* module : { "A", "B" })
        manager->CreateModule(module, "moregames");         // the phone has no such page: both do nothing but answer
    Player* ofA = SceneObject::Create("Player")->Add<Player>();
    Player* ofOthers = SceneObject::Create("Player")->Add<Player>();
    manager->AddDelegate(ofA, "A");
    // Adding the same listener twice still gives one call for each answer.
    manager->AddDelegate(ofA, "A");
    manager->AddDelegate(ofOthers);
    // Neither an empty listener for "B" nor the removal of one that was never there takes "B" away
    // from the general listener.
    manager->AddDelegate(nullptr, "B");
    manager->RemoveDelegate(ofA, "B");
    manager->Init();
    // Answers wait for the next step, so both lists have to be empty until then. "C" doesn't
    // exist, and asking for it leads to no answer.
    const auto show = [&] {
        for (const char* module : { "A", "B", "C" })
            manager->DisplayMoreGames(module);
        EXPECT_TRUE(ofA->heard.empty() && ofOthers->heard.empty());
        Steps(1);
    };
    show();
    EXPECT_EQ(std::exchange(ofA->heard, {}), Lines{ "A" });
    EXPECT_EQ(std::exchange(ofOthers->heard, {}), Lines{ "B" });
    // With its own listeners gone, "A" is heard by nobody. It doesn't pass to the general
    // listener, who still gets only "B".
    manager->RemoveDelegates("A");
    show();
    EXPECT_EQ(ofA->heard, Lines());
    EXPECT_EQ(std::exchange(ofOthers->heard, {}), Lines{ "B" });
    manager->AddDelegate(ofA, "A");
    // The listener is destroyed without being removed first. The manager must not call it when the
    // answer for "B" arrives.
    DestroyNow(ofOthers);
    manager->DisplayMoreGames("B");                         // heard by nobody
    Steps(1);
}

// Init() adds a "DummyModule" where no module was configured. Calls before that, and calls that
// name an unknown module, pass without an exception, while GetModule() throws as long as there is
// nothing to return.
TEST_F(ServicesTest, AServiceWithoutModulesDoesNothing)
{
    AnalyticsManager* analytics = AnalyticsManager::Instance();
    EXPECT_EQ(analytics->object()->name(), "kzutil::AnalyticsManager");
    EXPECT_THROW(analytics->GetModule(), std::invalid_argument);
    analytics->LogEvent("before");
    analytics->Init();
    EXPECT_EQ(analytics->GetModules(), Lines{ "DummyModule" });
    EXPECT_EQ(analytics->GetModuleType(), "dummy");
    analytics->LogEvent("after");
    analytics->EnterView("view", "unknown");
}

// Follows each kind of report from the manager through the connector to the phone's service, which
// turns every call into one line.
TEST_F(ServicesTest, ReportsReachThePhone)
{
    class Collector : public AnalyticsService
    {
    public:
        // It has to accept the module, or a dummy would take its place and no report would arrive.
        bool create(const std::string&, const std::string&, const BackendData&) override { return true; }
        void logEvent(const std::string& module, const std::string& name) override { lines.push_back(module + " event " + name); }
        void logEventWithValue(const std::string&, const std::string& name, int32_t value) override { lines.push_back(Format("event {0} {1}", name, value)); }
        void logEventWithParameters(const std::string&, const std::string& c, const std::string& a, const std::string& l) override { lines.push_back(Format("{0}/{1}/{2}", c, a, l)); }
        void logEventWithParametersAndValue(const std::string&, const std::string& c, const std::string& a, const std::string& l, int32_t v) override { lines.push_back(Format("{0}/{1}/{2} {3}", c, a, l, v)); }
        void logTimedEvent(const std::string&, const std::string& name) override { lines.push_back("begin " + name); }
        void logTimedEventWithParameters(const std::string&, const std::string& c, const std::string& a, const std::string& l) override { lines.push_back(Format("begin {0}/{1}/{2}", c, a, l)); }
        void endTimedEvent(const std::string&, const std::string& name) override { lines.push_back("end " + name); }
        void enterView(const std::string&, const std::string& view) override { lines.push_back("view " + view); }
        Lines lines;
    } collector;
    const PhoneService::Provider<AnalyticsService> provider(collector);
    ConfigureModule<kzinternal::AnalyticsConnectorJava, AnalyticsManager>("M");
    AnalyticsManager* analytics = AnalyticsManager::Instance();
    analytics->Init();
    analytics->LogEvent("a");
    analytics->LogEvent("a", 2);
    analytics->LogEventWithParameters("c", "a", "l");
    analytics->LogEventWithParameters("c", "a", "l", -1);
    // Each pair becomes an event of its own: { k: v, m: w } arrives as "e/k/v" and "e/m/w".
    analytics->LogEventWithParameters("e", { { "k", "v" }, { "m", "w" } });
    analytics->LogEventWithParameters("e", AnalyticsManager::Parameters{ { "k", "v" } }, 5);
    // With no pairs there is nothing to send, so this adds no line.
    analytics->LogEventWithParameters("e", AnalyticsManager::Parameters());
    analytics->LogTimedEvent("t");
    analytics->LogTimedEventWithParameters("t", { { "k", "v" } });
    analytics->EndTimedEvent("t");
    analytics->EnterView("v", "M");
    analytics->EnterView("v", "unknown");
    EXPECT_EQ(collector.lines, (Lines{ "M event a", "event a 2", "c/a/l", "c/a/l -1", "e/k/v", "e/m/w", "e/k/v 5", "begin t", "begin t/k/v", "end t", "view v" }));
    AnalyticsManager::DestroyInstance();                    // the collector goes
}

// A failure of the network leads to one new request after a wait, provided that the banner is
// wanted and none has been shown yet. The requests are counted while time passes in small steps.
TEST_F(ServicesTest, TheBannerIsTriedAgainAfterANetworkFailure)
{
    // Static, since a local class can't use the ordinary variables of its function. It's set back
    // to 0 because it would otherwise keep its count if the test ran twice in one process.
    static int requests;
    requests = 0;
    class Banner : public kzinternal::BackendDummy<kzinternal::AdConnector>
    {
    public:
        Banner(const std::string& name, const std::string&, const std::string&) : BackendDummy(name) {}
        void RequestAd() override { ++requests; }
    };
    ConfigureModule<Banner, AdManager>("M");
    AdManager* manager = AdManager::Instance();
    manager->Init();
    // Speaks as the phone would: number 1 is a failure with its reason, number 0 a banner that has
    // arrived. The step lets the queued message reach the manager.
    const auto answer = [&](int number, const char* argument = "") {
        kzinternal::NativeMessageHandler::FireNativeCallback(manager->GetReceiverId(), number, "M", { argument });
        Steps(1);
    };
    // Four steps of a quarter second make one second, so wait(41) takes 164 steps.
    const auto wait = [](int seconds) { Steps(seconds * 4, 0.25); };
    answer(1, "1");                                         // nobody wants to see it
    manager->SetAdVisibility(true);
    answer(1, "2");                                         // not the network
    wait(41);
    EXPECT_EQ(requests, 0);
    answer(1, "1");
    wait(20);
    // A second failure 20 seconds into the wait neither puts the request off nor adds another.
    // There is one request 41 seconds after the first failure, and still only one 41 seconds
    // later.
    answer(1, "1");
    wait(21);
    EXPECT_EQ(requests, 1);
    wait(41);
    EXPECT_EQ(requests, 1);
    answer(1, "1");
    manager->SetAdVisibility(false);                        // no longer wanted
    wait(41);
    manager->SetAdVisibility(true);
    answer(0);
    answer(1, "1");                                         // there has been one
    wait(41);
    EXPECT_EQ(requests, 1);
}

TEST_F(ServicesTest, StartOnceForTheWholeRun)
{
    PluginRegistry::Startup();
    const Lines inOrder = { "CloudStorageManager", "DialogManager", "ExpansionFileManager", "MoreGamesManager", "SocialGamingManager", "CloudStorageBackend-GooglePlay",
        "ExternalLibrary-GooglePlayApkExpansion", "ExternalLibrary-GooglePlayServices", "MoreGamesBackend-RichMoreGames", "SocialGamingBackend-GooglePlay" };
    // The search goes on from the last place found, so plugins may be left out but not swapped or
    // repeated. A second "DialogManager", for example, would be looked for after the first and not
    // be found.
    auto place = inOrder.begin();
    for (const PluginDescriptor& plugin : PluginRegistry::GetRegisteredPlugins())
    {
        place = std::find(place, inOrder.end(), plugin.Name);
        ASSERT_NE(place, inOrder.end()) << plugin.Name;
        ++place;
        EXPECT_EQ(plugin.Version, plugin.Name == "ExternalLibrary-GooglePlayServices" ? "8.4.87" : "2.0.0");
    }
    EXPECT_GE(PluginRegistry::GetRegisteredPlugins().size(), 5u);
    // The name "moregames" is taken, and registering it again is refused rather than replacing the
    // first.
    EXPECT_THROW(PluginRegistry::RegisterModuleType({ "moregames", nullptr }, ClassInfo::Of<MoreGamesManager>()), std::invalid_argument);

    const Ref<SceneObject> first = SceneObject::Create("Services");
    first->Add<LibraryDelegate>();
    // Counted once the first delegate has made what it needs. The second one must go, with its
    // object, and leave nothing behind.
    const int objects = Scenes::ObjectCount();
    const Ref<SceneObject> second = SceneObject::Create("Services");
    second->Add<LibraryDelegate>();
    Steps(1);
    EXPECT_TRUE(first);
    EXPECT_FALSE(second);
    EXPECT_EQ(Scenes::ObjectCount(), objects);
    EXPECT_TRUE(Scenes::Named("kzutil::CoreFramework") && Scenes::Named("KZ::Framework"));
    EXPECT_TRUE(AdManager::Instance()->IsInitialized());
}

// The key is handed on when it's released, not while it's held down.
TEST_F(ServicesTest, TheBackKeyIsHandedOn)
{
    ScriptedInput::Reset();
    std::vector<int> keys;
    // The event outlives this test, while the function refers to a local list. That is why it has
    // to be removed at the end.
    const EventToken token = FrameworkWrapper::OnForwardedKey.Add([&](int key) { keys.push_back(key); });
    ScriptedInput::PressKey(KeyCode::kEscape);
    Steps(2);
    EXPECT_TRUE(keys.empty());
    ScriptedInput::ReleaseKey(KeyCode::kEscape);
    Steps(2);
    EXPECT_EQ(keys, std::vector<int>{ 27 });
    FrameworkWrapper::OnForwardedKey.Remove(token);
}
