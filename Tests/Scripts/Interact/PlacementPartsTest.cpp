/*
 * Drags a consumable shop item over a small touch scene and checks whom it reaches, then switches
 * a prop between its looks. Creating the icon, pressing, moving and lifting each get a frame of
 * their own, so that the scripted finger is seen in every stage. The outcome comes back twice, as
 * text from the icon's callbacks and as the list of targets the item was activated on.
 */
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceableConsumableInputHandler.h"
#include "Scripts/Items/RandomizableObject.h"
#include "Scripts/Shop/ShopItem.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
struct Medicine : ShopItem
{
    Medicine() { itemType = ShopItemType::kTypeConsumableItem; }
    void ActivateItem(InputHandler* target, bool) override { patients.push_back(target); }
    int GetHighlightBitMask() const override { return 0; }
    std::vector<InputHandler*> patients;
};

class PlacementPartsTest : public TouchTest
{
protected:
    // Drags the item there and lets go. What was told: "used" or "aborted".
    std::string Drop(Medicine& item, Vector2 place)
    {
        std::string told;
        auto* icon = PlaceableConsumableInputHandler::CreateObject(&item, Vector2(640, 10));
        icon->onConsumableUsed = [&] { told += "used"; };
        icon->onConsumableAborted = [&] { told += "aborted"; };
        Steps(1);
        // Held as a Ref, because the icon has to be gone once the finger is up; the check below
        // then finds the Ref empty.
        const Ref<SceneObject> object = icon->object();
        Press(3, { 640, 10 });
        ScriptedInput::MoveFinger(3, place);
        Steps(1);
        Lift(3);
        Steps(1);
        EXPECT_FALSE(object);
        return told;
    }
};
}

TEST_F(PlacementPartsTest, AnItemHelpsTheBestTargetBelowIt)
{
    auto* item = SceneObject::Create("Medicine")->Add<Medicine>();
    ModularInputHandler* sheep = Box({ 2, 0, 1 }, "CollideWithSheep");
    // Lies a unit nearer the camera on almost the same line of sight, yet the farther box without
    // the 10 has to win.
    Box({ 2, 0, 0 }, "CollideWithSheep")->SetPriority(10);
    EXPECT_EQ(Drop(*item, OnScreen(sheep)), "used");
    EXPECT_EQ(item->patients, std::vector<InputHandler*>{ sheep });
    EXPECT_EQ(Drop(*item, { 100, 600 }), "aborted");
    EXPECT_EQ(item->patients.size(), 1);
    item->itemType = ShopItem::ShopItemType::kTypePlaceableItem;
    EXPECT_FALSE(PlaceableConsumableInputHandler::CreateObject(item));
}

TEST_F(PlacementPartsTest, LooksTakeTurns)
{
    SceneObject* prop = SceneObject::Create("Sculpture");
    auto* looks = prop->Add<RandomizableObject>();
    SetField(looks, "objects", std::vector<Ref<SceneObject>>{ SceneObject::Create("A", prop), SceneObject::Create("B", prop), SceneObject::Create("C", prop) });
    // Joins the names of the active children, so two looks shown at once would read "AC" and fail.
    const auto seen = [&] {
        std::string names;
        for (int i = 0; i < prop->childCount(); ++i)
            names += prop->Child(i)->active() ? prop->Child(i)->name() : "";
        return names;
    };
    looks->ActivateObjectByIndex(2);
    EXPECT_EQ(seen(), "C");
    // After index 2 of three looks it wraps round to 0.
    looks->ActivateNextObject();
    EXPECT_EQ(seen(), "A");
    // One past the last index: the look stays as it was.
    looks->ActivateObjectByIndex(3);
    EXPECT_EQ(seen(), "A");
}
