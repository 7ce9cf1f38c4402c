// No button, counter or badge is dead: somebody taps them all, on the pasture, in the menu, the shop and the dialogs
// that they lead to, and looks for an answer each time.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Core/Time.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Text/TextBox.h"
#include "Host/PhoneAccount.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ToggleInputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Tests/Play/CalmSky.h"

#include <array>
#include <map>
#include <set>

namespace
{
// Explores the interface breadth first. A Way is a replayable list of button names whose first
// entry is a home screen; Go walks it, Buttons lists what can be tapped there, and the test taps
// each one and compares Look and Moving before and after. A tap that lands on a screen name not
// met before adds a longer way to the queue. Names rather than pointers are carried between taps,
// because every tap is preceded by a fresh walk from home.
class EveryButtonTest : public CalmSkyTest
{
protected:
    using Way = std::vector<std::string>;                       // from the pasture or the menu to a screen, button by button
    using Objects = std::set<const SceneObject*>;

    static std::string Where()
    {
        // An open popup wins over the screen beneath it. These names are the test's only measure
        // of whether a screen is new, so all popups without parameters count as one.
        if (PopupQueue::GetCurrentPopup())
            return PopupQueue::currentlyOpenPopupParameters() ? PopupQueue::currentlyOpenPopupParameters()->PopupType->Name() : "a dialog that closes";
        if (GlobalGameObjects::StateHandler()->GetState() == StateHandler::State::Menu)
            return "menu";
        return GlobalGameObjects::ShopHud()->shopVisible ? "shop" : "pasture";
    }

    // What can be tapped on the interface; of the same name, each has one more '+'.
    std::map<std::string, const SceneObject*> Buttons() const
    {
        std::map<std::string, const SceneObject*> buttons;
        for (const InputHandler* handler : Scenes::All<InputHandler>())
        {
            const SceneObject* object = handler->object();
            const bool isButton = object->Get<ButtonInputHandler>() || object->Get<ToggleInputHandler>() || object->Get<ActivateOnTap>();
            if (!isButton || object->layer() != LayerID::UI || !object->activeInTree() || !handler->enabled() || !object->InChildren<Collider>())
                continue;
            // A button whose place lies beyond the screen, as in a scrolled list, can't be tapped
            // and is left out; the edges themselves still count.
            const Vector2 place = player.PlaceOf(object);
            if (place.x < 0 || place.y < 0 || place.x > static_cast<float>(Screen::Width()) || place.y > static_cast<float>(Screen::Height()))
                continue;
            std::string name = object->name();
            // Three buttons called Buy become "Buy", "Buy+" and "Buy++", in the order in which
            // Scenes::All gives them. A way that holds such a name relies on that order staying
            // the same.
            while (buttons.contains(name))
                name += '+';
            buttons[name] = object;
        }
        return buttons;
    }

    // ---- answers: other pictures and words, something that moves, or a page outside the game
    template <class T> static std::vector<T*> Seen()
    {
        std::vector<T*> seen = Scenes::All<T>();
        std::erase_if(seen, [](const T* one) { return one->object()->layer() != LayerID::UI || !one->object()->activeInTree(); });
        return seen;
    }
    static std::multiset<std::string> Look()
    {
        // A multiset ignores order but keeps count, so a second copy of a picture already shown is
        // a change. Where() goes in too, so that a change of screen counts even if the pictures
        // match.
        std::multiset<std::string> look = { Where() };
        for (const SpriteRenderer* picture : Seen<SpriteRenderer>())
            look.insert(picture->sprite() ? picture->sprite()->name() : "");
        for (const TextBox* text : Seen<TextBox>())
            look.insert(text->text());
        return look;
    }
    // Of the button itself only those pictures count that turn: it always swells under the finger.
    Objects Moving(float seconds, const SceneObject* button = nullptr)
    {
        std::map<const SceneObject*, std::array<Vector3, 3>> before;
        Objects moving;
        // Takes 20 samples per second asked for, three frames apart: 1.2 seconds give 24 samples
        // over 72 frames.
        for (int i = 0; i < static_cast<int>(seconds * 20); ++i, player.Frames(3))
            for (const SpriteRenderer* picture : Seen<SpriteRenderer>())
            {
                const Transform& place = *picture->transform();
                const bool isOwn = button && (picture->object() == button || picture->object()->IsBelow(button));
                // Rotation is compared as a turned unit vector. For the tapped button and what
                // lies below it, place and scale are held constant, so only turning can register.
                const std::array now = { place.rotation() * Vector3::right(), isOwn ? Vector3() : place.position(), isOwn ? Vector3() : place.worldScale() };
                // try_emplace keeps the first sample of each object, so slow drift adds up until
                // it passes the threshold, and a picture that appears midway is measured from its
                // own first frame.
                const std::array first = before.try_emplace(picture->object(), now).first->second;
                for (size_t part = 0; part < now.size(); ++part)
                    if (Distance(first[part], now[part]) > 0.002f)
                        moving.insert(picture->object());
            }
        return moving;
    }
    bool HasLeftTheGame(size_t logBefore) const                 // the stand-ins only log it
    {
        return std::any_of(player.log().begin() + static_cast<std::ptrdiff_t>(logBefore), player.log().end(), [](const LogLine& line) {
            return line.text.starts_with("Page of") || line.text.starts_with("Shared:") || line.text.starts_with("Not a web address");
        });
    }

    // ---- ways
    void Home(const std::string& home)
    {
        for (int i = 0; i < 12 && Where() != home; ++i)
        {
            // Only "pasture" and "menu" work as homes. The menu is left by PlayButton; towards the
            // menu the way leads through PauseButton or button_home; in all other cases, or if the
            // button isn't there, Back closes one layer.
            const char* next = Where() == "menu" ? "PlayButton" : home != "menu" ? nullptr : Where() == "pasture" ? "PauseButton" : "button_home";
            if (const SceneObject* button = next ? Scenes::Named(next) : nullptr)
                player.Tap(button);
            else
                player.Back();
            player.Wait(1.5f);
        }
        ASSERT_EQ(Where(), home);
        if (home == "pasture")
            GlobalGameObjects::ResourceDisplay()->ShowAllResources(true);
    }
    // Until it has slid into its place. None: it isn't there.
    const SceneObject* Find(const std::string& button)
    {
        if (!player.WaitUntil([&] { return Buttons().contains(button); }, 4))
            return nullptr;
        Vector2 last;
        // Settled means moved by no more than 1 between two looks a quarter second apart.
        // Buttons() is asked anew each time, since the button may vanish while sliding.
        for (int i = 0; i < 20 && Buttons().contains(button) && Distance(last, player.PlaceOf(Buttons().at(button))) > 1; ++i)
        {
            last = player.PlaceOf(Buttons().at(button));
            player.Wait(0.25f);
        }
        return Buttons().contains(button) ? Buttons().at(button) : nullptr;
    }
    bool Go(const Way& way)
    {
        Home(way.front());
        for (size_t i = 1; i < way.size(); ++i)
        {
            const SceneObject* button = Find(way[i]);
            if (!button)
                return false;
            player.Tap(button);
            player.Wait(1.2f);
        }
        return true;
    }
    // A tap may have changed what the way leads past.
    const SceneObject* Find(const Way& way, const std::string& button)
    {
        const SceneObject* found = nullptr;
        // Each attempt walks the whole way again from home, which also undoes whatever screen the
        // last tap left open.
        for (int attempt = 0; attempt < 3 && !found; ++attempt)
            found = Go(way) ? Find(button) : nullptr;
        return found;
    }
};
}

TEST_F(EveryButtonTest, GetsAnAnswer)
{
    Settings::Override("page.privacy", "privacy");              // no browser opens
    NewSheep();
    GlobalGameObjects::AdventureDisplay()->ShowBook();
    GlobalGameObjects::AdventureDisplay()->setAdventurePicturesFound(2);
    player.Wait(2);
    std::vector<Way> ways = { { "pasture" }, { "menu" } };
    std::set<std::string> known = { "pasture", "menu" };
    int taps = 0;
    for (size_t i = 0; i < ways.size(); ++i)
    {
        // A copy, because push_back below may reallocate ways and leave a reference dangling.
        const Way way = ways[i];
        if (!Go(way))
            continue;
        const std::string screen = Where();
        // What moves before any tap, such as idle animation, is no answer and is taken out of each
        // later result.
        const Objects lively = Moving(3);
        // The list is taken once, on arrival; only its names are used, and Find looks up the
        // current object for each.
        for (const auto& [name, _] : Buttons())
        {
            const SceneObject* button = Find(way, name);
            if (!button)
                continue;
            ++taps;
            const auto look = Look();
            const size_t log = player.log().size();
            const bool isSignedIn = PhoneAccount::IsSignedIn();
            player.Tap(button);
            // The sampling also gives the tap time to take effect before Look is called again.
            Objects moving = Moving(1.2f, button);
            std::erase_if(moving, [&](const SceneObject* object) { return lively.contains(object); });
            EXPECT_TRUE(Look() != look || !moving.empty() || HasLeftTheGame(log) || PhoneAccount::IsSignedIn() != isSignedIn) << name << " in " << screen;
            // The first way found to a screen is the one kept. Tapping "A" at the end of { "menu"
            // } queues { "menu", "A" }, which the outer loop reaches later because it rereads
            // ways.size().
            if (known.insert(Where()).second)
            {
                ways.push_back(way);
                ways.back().push_back(name);
            }
        }
    }
    // Ways and buttons that can't be found again are skipped silently, so these minimums, 13
    // screens and 81 taps, keep the test from passing with little tried.
    EXPECT_GT(known.size(), 12u) << testing::PrintToString(known);
    EXPECT_GT(taps, 80);
    Home("pasture");
}
