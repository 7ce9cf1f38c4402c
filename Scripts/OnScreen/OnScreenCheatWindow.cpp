/*
 * Fills a window with cheat buttons in two columns. Most of them queue a key in Cheats when
 * pressed, the last three call a function directly. All share one list whose first half is the
 * left column; the pad's links and the drawing split it at the same index and have to agree on it.
 */
#include "Scripts/OnScreen/OnScreenCheatWindow.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Dev/DevGui.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/DebugStuff/Cheats.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/OnScreen/OnScreenWindowManager.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

const ComponentClass<OnScreenCheatWindow> OnScreenCheatWindow::registered =
    ComponentClass<OnScreenCheatWindow>("OnScreenCheatWindow").Base<OnScreenWindow>();

// Cheats is looked up at each press, not kept, so a press without one does nothing.
OnScreenCheatWindow::KeyboardCheat::KeyboardCheat(const std::string& label, KeyCode key)
    : CheatKey(label, [key] {
          if (Cheats* cheats = GlobalGameObjects::Cheats())
              cheats->CheatQueue.push_back(key);
      })
{
}

static void GiveGems()
{
    if (ResourceManager* resources = GlobalGameObjects::ResourceManager())
        resources->AddResource(Resource::Gem, 1000, false);
}

void OnScreenCheatWindow::Created()
{
    static constexpr struct
    {
        const char* label;
        // A pointer to a member: the table says which field to read, and the value comes from the
        // Cheats object in the loop below.
        KeyCode Cheats::*key;
    } kKeyboardCheats[] = {
        { "Spawn Sheep", &Cheats::keyToSpawnSheep },
        { "Kill Sheep", &Cheats::keyToKillSheep },
        { "Spawn Heart", &Cheats::keyToSpawnHeart },
        { "Spawn Happy Star", &Cheats::keyToSpawnHappyStarsFromSheep },
        { "Spawn Consumables", &Cheats::keyToSpawnEachConsumable },
        { "Remove Consumables", &Cheats::keyToRemoveAllConsumables },
        { "Spawn Thunder Cloud", &Cheats::keyToSpawnThunderCloud },
        { "Grow Fruits", &Cheats::keyToGrowFruits },
        { "Start Challenge", &Cheats::keyToStartChallenge },
        { "Add Level", &Cheats::keyToAddLevel },
        { "Unlock All Items", &Cheats::keyToUnlockAllItems },
        { "Increase Pasture", &Cheats::keyToIncreasePasture },
        { "Make Needs Appear", &Cheats::keyToMakeNeedsAppear },
        { "Toggle Hud", &Cheats::keyToHideHud },
        { "Toggle Challenges", &Cheats::keyToHideChallenges },
    };
    rect = { 20, 20, static_cast<float>(Screen::Width()) / 2.5f, static_cast<float>(Screen::Height()) * 0.67f };
    const Cheats* cheats = GlobalGameObjects::Cheats();
    for (const auto& cheat : kKeyboardCheats)
        mCheats.push_back(std::make_unique<KeyboardCheat>(cheat.label, cheats ? cheats->*cheat.key : KeyCode::kNone));
    mCheats.push_back(std::make_unique<CheatKey>("Give Gems", &GiveGems));
    mCheats.push_back(std::make_unique<CheatKey>("Toggle Ads", &Config::ToggleAds));
    mCheats.push_back(std::make_unique<CheatKey>("Toogle TV", [] { Config::UseTvLayout(!Config::IsTvLayout()); }));
    LinkButtons();
}

void OnScreenCheatWindow::LinkButtons()
{
    // With the 18 cheats of Created() half is 9: 0 is linked with 9, 1 with 10, up to 8 with 17.
    const size_t half = mCheats.size() / 2;
    for (size_t i = 0; i < half; ++i)
        OnScreenElement::Link(*mCheats[i], *mCheats[half + i]);
    for (size_t i = 1; i < mCheats.size(); ++i)
        if (i != half)                          // the first of the right column
            OnScreenElement::LinkBelow(*mCheats[i - 1], *mCheats[i]);
    firstSelected = mCheats.front().get();
}

void OnScreenCheatWindow::DrawWindow()
{
    const float row = OnScreenWindowManager::BUTTON_HEIGHT();
    const size_t half = mCheats.size() / 2;
    // For 9 rows this gives 10 button heights plus 120. half is the number of rows only while the
    // number of cheats is even; with an odd one the right column is a row longer.
    rect.height = row + (row + 12) * static_cast<float>(half) + 12;
    DevGui::BeginRow(2);
    DrawColumn(0, half);
    DrawColumn(half, mCheats.size());
    DevGui::EndRow();
}

void OnScreenCheatWindow::DrawColumn(size_t from, size_t end)
{
    DevGui::BeginColumn();
    for (size_t i = from; i < end; ++i)
        mCheats[i]->Draw();
    DevGui::EndColumn();
}
