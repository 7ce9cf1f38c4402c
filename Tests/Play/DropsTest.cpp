// What is dropped on the pasture is for whom the player sees there.

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Interact/IHighlightRequester.h"
#include "Scripts/Interact/ObjectHighlightHandler.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/World/Environments/Environments.h"
#include "Tests/ItemNames.h"
#include "Tests/Play/ShopInHand.h"

#include <tuple>

namespace
{
// The pictures of the pasture as they're painted over each other.
class Painting
{
public:
    // The order and the pointers are kept as they are now, so a Painting is out of date as soon as
    // the game runs on.
    Painting()
    {
        const Vector3 away = Camera::Game()->transform()->rotation() * Vector3::forward();
        for (const SpriteRenderer* part : Scenes::All<SpriteRenderer>())
            if (part->visible() && part->object()->layer() != LayerID::UI)
                mParts.push_back({ { part->sortingLayer() == "Default", -part->sortingOrder(), -part->sharedMaterial()->renderQueue(), Dot(away, part->bounds().center) }, part });
        // Smaller keys lie in front: other layers than Default come first, then high sorting
        // orders and late render queues (both negated, so order 5 sorts as -5 before 2 as -2),
        // then what is nearer along the camera's view.
        std::ranges::sort(mParts);
    }
    // None: the ground, or something that can't be touched.
    InputHandler* SeenAt(Vector2 place) const
    {
        const Ray ray = Camera::Game()->ScreenRay(place);
        const auto seen = std::ranges::find_if(mParts, [&](const auto& part) { return part.second->IsHit(ray); });
        // The first hit decides alone. If it has no InputHandler above it, the answer is null,
        // even when a sheep is painted behind it.
        return seen == mParts.end() ? nullptr : seen->second->InParents<InputHandler>();
    }

private:
    std::vector<std::pair<std::tuple<bool, int, int, float>, const SpriteRenderer*>> mParts;
};

struct Dropped : Behaviour, IHighlightRequester
{
    // Built anew at each call from the two fields, so a test sets kinds and place and then asks.
    HighlightProperties GetHighlightProperties() override { return { object(), kinds, place, true }; }
    int kinds = 0;
    Vector2 place;
};

class DropsTest : public LivingPastureTest
{
protected:
    // Asks the game itself who would take the thing at this place. Set kinds before; the place
    // must be set before the request is added, and the request is taken back so that none is left
    // for the next place.
    const InputHandler* TakerAt(Vector2 place)
    {
        ObjectHighlightHandler& highlights = *GlobalGameObjects::ObjectHighlightHandler();
        dropped->place = place;
        highlights.AddHighlightRequester(dropped);
        const InputHandler* taker = highlights.GetHighlightedObject(dropped);
        highlights.RemoveHighlightRequester(dropped);
        return taker;
    }

    Dropped* dropped = SceneObject::Create("Item")->Add<Dropped>();
};
}

TEST_F(DropsTest, GoToWhomOneSeesThere)
{
    using enum ObjectPool::ObjectType;
    const struct { Environments land; ObjectPool::ObjectType thing; ItemEnum item; } cases[] = {
        { Environments::kFarm, kPropScarecrow, "ItemColorPink"_item },
        { Environments::kPirate, kPropParrot, "ItemBlackberry"_item },
    };
    for (const auto& [land, thing, item] : cases)
    {
        ASSERT_TRUE(land == Environments::kFarm || player.TravelTo(land));
        const auto anywhere = [] { return Vector3(Random::Float(-4, 4), 0, Random::Float(1.5f, 7)); };
        for (int i = 0; i < 4; ++i)
            ObjectPool::Spawn(thing, anywhere());
        // Every fourth is a lamb: 3 lambs among 9 sheep.
        for (int i = 0; i < 12; ++i)
            i % 4 == 0 ? NewLamb(anywhere()) : NewSheep(anywhere());
        player.Wait(3);

        // No time passes from here to the end of the loop, so the painted order holds for all 5000
        // places.
        const Painting painting;
        dropped->kinds = ShopInHand::Item(item).GetHighlightBitMask();
        const auto wantsIt = [&](const Highlightable* one) { return (one->GetHighlightMask() & dropped->kinds) != 0; };
        int all = 0;
        int astray = 0;
        for (int i = 0; i < 5000; ++i)
        {
            const Vector2 place = { Random::Float(0, 1280), Random::Float(0, 450) };
            const InputHandler* seen = painting.SeenAt(place);
            // Only places count where the thing in front has a part that shares a bit with the
            // item's kinds. Ground and things that don't want it tell nothing.
            if (!seen || std::ranges::none_of(seen->object()->AllInChildren<Highlightable>(), wantsIt))
                continue;
            ++all;
            astray += TakerAt(place) != seen;
        }
        EXPECT_GT(all, 200);
        // Fewer than two in a hundred may go astray: of 300 places 5 pass (500 < 600), but 6
        // don't.
        EXPECT_LT(100 * astray, 2 * all) << astray << " of " << all << " " << NameOf(item);
    }
}

// Not for whom the bubble hides.
TEST_F(DropsTest, IntoAThoughtAreForWhoThinksIt)
{
    FlockSheep& hungry = NewSheep({ 0, 0, 2.5f });
    for (const float x : { -0.9f, 0.f, 0.9f })
        MindOf(NewSheep({ x, 0, 6 })).setEnabled(false);
    MindOf(hungry).setEnabled(false);
    dropped->kinds = ShopInHand::Item("ItemBlackberry"_item).GetHighlightBitMask();
    // The round without a wish comes first, as it lowers the food; the second asks for the bubble
    // directly.
    for (const bool isWish : { false, true })
    {
        isWish ? hungry.Get<SheepNeedHandler>()->DisplayMostUrgentNeed() : hungry.food.setValue(-60);
        ASSERT_TRUE(player.WaitUntil([&] { return hungry.thought(); }, 20));
        player.Wait(1);
        // The middle of the bubble's picture, not of the sheep, is where the item is held.
        const Vector2 place = Camera::Game()->WorldToScreen(hungry.thought()->InChildren<SpriteRenderer>()->bounds().center);
        EXPECT_EQ(TakerAt(place), hungry.GetInputHandler()) << isWish;
    }
}
