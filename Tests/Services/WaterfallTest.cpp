// Modules that leave their work to others of their service.

#include "DialogManager/DialogBackendMetaconfig.h"
#include "Engine/Core/Log.h"
#include "InterstitialManager/InterstitialBackendMetaConfig.h"
#include "Tests/Engine/Core/TestScene.h"
#include "Tests/Services/Listener.h"
#include "Tests/Services/TestModule.h"

using namespace kzinternal;
using Films = kzutil::InterstitialManager;
using Dialogs = kzutil::DialogManager;

namespace
{
// Shared by the modules of both services, since the tests never hold a pointer to the modules they
// configure. It outlives a test, so the fixture empties it at the start.
Lines asked;

// A module of a test that starts.
template <class Connector> class Working : public Connector
{
public:
    using Connector::Connector;
    bool Create() override { return true; }
    void Init() override {}
    void Dispose() override {}
};

// It notes each request and gives no answer of its own; a test plays the answer afterwards with
// Say, addressed to the identifier found here.
class Network : public Working<InterstitialConnector>
{
public:
    using Working::Working;
    void RequestInterstitial() override { asked.push_back(ModuleIdentifier); }
    bool IsInterstitialReady() override { return true; }
    void ShowInterstitial() override { asked.push_back("show " + ModuleIdentifier); }
};

class Question : public Working<DialogConnector>
{
public:
    using Working::Working;
    bool CheckShowDialog(RequestType) override
    {
        // Noted before the comparison, so that refusals show up in the list too.
        asked.push_back(ModuleIdentifier);
        return ModuleIdentifier == sWilling;
    }
    bool RequestDialog(RequestType) override { return true; }
    inline static std::string sWilling;
};

// Turns each callback into a line of text, so one comparison checks the order, the module and the
// arguments together. The expected lines name "All", even when the message came from a module
// beneath it.
class Viewer : public Films::Delegate, public Dialogs::Delegate
{
public:
    void OnInterstitialReceived(const std::string& m) override { heard.push_back("received " + m); }
    void OnRewardedInterstitialReceived(const std::string& m, int32_t reward) override { heard.push_back(Format("reward {0} {1}", m, reward)); }
    void OnRewardedInterstitialFinished(const std::string& m, int32_t reward) override { heard.push_back(Format("finished {0} {1}", m, reward)); }
    void OnFailedToReceiveInterstitial(const std::string& m, kzutil::InterstitialError error) override { heard.push_back(Format("failed {0} {1}", m, static_cast<int>(error))); }
    void OnPresentInterstitial(const std::string& m) override { heard.push_back("present " + m); }
    void OnInterstitialDismissed(const std::string& m) override { heard.push_back("dismissed " + m); }
    void OnLeaveApplication(const std::string& m) override { heard.push_back("left " + m); }
    void OnDialogButtonPressed(const std::string& m, int button) override { heard.push_back(Format("button {0} {1}", m, button)); }
    // Leaves the list empty, so each comparison covers only what was heard since the last one.
    Lines Take() { return std::exchange(heard, {}); }
    Lines heard;
};

class Waterfall : public EngineTest
{
protected:
    Waterfall()
    {
        Logging::SetQuiet(true);
        kzutil::PluginRegistry::Startup();
        asked.clear();
    }
    ~Waterfall() override { Logging::SetQuiet(false); }

    // Modules of the test under "All", with their weights.
    template <class Manager, class Module> Manager& Configure(const std::vector<std::pair<std::string, std::string>>& modules)
    {
        Manager& manager = *Manager::Instance();
        int index = 0;
        for (const auto& [name, weight] : modules)
        {
            // "Missing" still gets its backend entry and weight but no module, so the data names a
            // backend that can't be found.
            if (name != "Missing")
                ConfigureModule<Module, Manager>(name);
            // Entries are numbered in the order given: A and B with weight 3 become backend.0 = A,
            // A.weight = 3, backend.1 = B, B.weight = 3.
            manager.SetBackendData("All", "backend." + std::to_string(index++), name);
            manager.SetBackendData("All", name + ".weight", weight);
        }
        // The group comes after its data and the modules it names, and Init runs last, with the
        // viewer already listening.
        manager.CreateModule("All", "metaconfig");
        manager.AddDelegate(&viewer);
        manager.Init();
        return manager;
    }
    // Plays the native side of one module. The steps run before it returns, so the caller can look
    // at once at what the message set off.
    template <class Manager> void Say(const std::string& module, int number, const char* argument = "0")
    {
        NativeMessageHandler::FireNativeCallback(Manager::Instance()->GetReceiverId(), number, module, { argument });
        Steps(2);
    }
    Lines Asked() { return std::exchange(asked, {}); }

    Viewer viewer;
};
}

TEST_F(Waterfall, AsksTheNextNetworkWhenOneHasNoFilm)
{
    Films& films = Configure<Films, Network>({ { "A", "3" }, { "B", "3" }, { "Missing", "5" } });
    // Either network may be asked first, so each run reads the names from the list and accepts
    // both outcomes: a second network is asked, or the viewer hears of the failure.
    for (int run = 0; run < 20; ++run)
    {
        films.RequestInterstitial("All");
        films.RequestInterstitial("All");                       // one is enough
        const Lines first = Asked();
        ASSERT_EQ(first.size(), 1u);
        Say<Films>(first[0], 3, "0");
        const Lines second = Asked();                           // none: the search doesn't go round
        if (second.empty())
        {
            EXPECT_EQ(viewer.Take(), Lines{ "failed All 0" });
            continue;
        }
        EXPECT_NE(second[0], first[0]);
        Say<Films>(second[0], 1, "7");
        EXPECT_EQ(viewer.Take(), Lines{ "reward All 7" });
        films.ShowInterstitial("All");
        EXPECT_EQ(Asked(), Lines{ "show " + second[0] });
        // The order matters for the comparison below: 4 gives present, 2 finished with the reward
        // 7, 5 dismissed and 6 left.
        for (const int answer : { 4, 2, 5, 6 })
            Say<Films>(second[0], answer, "7");
        EXPECT_EQ(viewer.Take(), (Lines{ "present All", "finished All 7", "dismissed All", "left All" }));
        Say<Films>(second[0], 3, "0");                          // too late to matter
        EXPECT_EQ(Asked(), Lines());
        // Drops whatever the late failure told the viewer, so that the next run starts with an
        // empty list.
        viewer.Take();
    }
}

TEST_F(Waterfall, WithoutNetworksThereAreNoFilms)
{
    // One module has no weight and the other backend doesn't exist, which leaves nobody to ask:
    // the group turns out a "dummy", and its failure carries 1 instead of the 0 passed on above.
    Films& films = Configure<Films, Network>({ { "A", "0" }, { "Missing", "5" } });
    EXPECT_EQ(films.GetModuleType("All"), "dummy");
    films.RequestInterstitial("All");
    Steps(2);
    EXPECT_EQ(viewer.Take(), Lines{ "failed All 1" });
    EXPECT_FALSE(films.IsInterstitialReady("All"));
}

TEST_F(Waterfall, AsksWhicheverDialogHasItsTime)
{
    Dialogs& dialogs = Configure<Dialogs, Question>({ { "A", "3" }, { "B", "1" } });
    const auto request = Dialogs::RequestType::DIALOG_REQUEST_TYPE_DEFAULT;
    for (const char* willing : { "A", "B", "" })
    {
        Question::sWilling = willing;
        EXPECT_EQ(dialogs.CheckShowDialog(request, "All"), *willing != '\0');
        Lines refused = Asked();
        // No module may be asked twice in one check: A, B passes and A, A fails. The size is
        // tested first, so a list of one entry is never read past its end.
        EXPECT_EQ(refused.size() == 2 && refused[0] == refused[1], false);
        // Each Question agrees to any request, so a false here has to come from the group itself.
        EXPECT_EQ(dialogs.RequestDialog(request, "All"), *willing != '\0');
        Asked();
    }
    Say<Dialogs>("B", 0, "1");
    EXPECT_EQ(viewer.Take(), Lines{ "button All 1" });
}
