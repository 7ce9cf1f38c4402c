#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Tests/Scripts/Interact/TouchTest.h"

namespace
{
class ButtonsTest : public TouchTest
{
protected:
    ButtonsTest()
    {
        handler = Panel({ 0, 0 });
        button = handler->object()->Add<ButtonInputHandler>();
        button->OnInputEnd.Add([this] { ++clicks; });
        Steps(1);
        middle = OnScreen(handler);
    }
    int Clicks() { return std::exchange(clicks, 0); }
    float Size() const { return button->transform()->localScale().x; }

    Ref<ModularInputHandler> handler;
    Ref<ButtonInputHandler> button;
    Vector2 middle;
    int clicks = 0;
};
}

TEST_F(ButtonsTest, ClickWhenTheFingerIsLiftedOnThem)
{
    constexpr float centimetre = 160 / 2.54f;
    struct
    {
        const char* what;
        std::vector<Vector2> way;
        int clicks;
    } cases[] = {
        { "a tap", {}, 1 },
        { "a short way and back", { { 0.7f, 0 }, { 0, 0 } }, 1 },
        { "a long way and back", { { 0, 0.8f }, { 0, 0 } }, 0 },
        { "lifted beside it", { { 0, 0.74f } }, 0 },
    };
    handler->Get<BoxCollider>()->setSize({ 0.2f, 0.1f, 0 });
    for (auto& c : cases)
    {
        Press(1, middle);
        for (const Vector2 step : c.way)
        {
            ScriptedInput::MoveFinger(1, middle + step * centimetre);
            Steps(1);
        }
        Lift(1);
        EXPECT_EQ(Clicks(), c.clicks) << c.what;
    }
    EXPECT_TRUE(pan->log.empty());
}

TEST_F(ButtonsTest, SwellUnderTheFingerAndNeverGrow)
{
    Press(1, middle);
    Steps(3);
    EXPECT_NEAR(Size(), 1.2f, 0.001f);
    Lift(1);
    Steps(3);
    EXPECT_NEAR(Size(), 1, 0.001f);
    for (int i = 0; i < 20; ++i)
    {
        ScriptedInput::PressFinger(1, middle);
        Steps(1, 0.03);
        ScriptedInput::LiftFinger(1);
        Steps(1, 0.03);
    }
    Steps(3);
    EXPECT_NEAR(Size(), 1, 0.001f);

    Press(1, middle);
    Steps(3);
    Clicks();
    master->BlockAllInputs(true);
    Steps(3);
    EXPECT_NEAR(Size(), 1, 0.001f) << "the press was taken away";
    EXPECT_EQ(Clicks(), 0);
}

TEST_F(ButtonsTest, MayOnlyListen)
{
    button->UseHitAction(true);
    Press(1, middle);
    EXPECT_EQ(Clicks(), 1);
    EXPECT_EQ(pan->TakeLog(), Log{ "begin 1" });
    Lift(1);
    EXPECT_EQ(Clicks(), 0);

    button->UseHitAction(false);
    button->Get<Collider>()->setEnabled(false);
    EXPECT_FALSE(button->WantsToClaim());
}

TEST_F(ButtonsTest, LieBeforeTheGameAndCanHaveFurtherParts)
{
    EXPECT_EQ(handler->GetPriority(), InputHandler::PRIORITY_HUD_DEFAULT);
    SceneObject* label = SceneObject::Create("Label");
    label->setLayer(Layers::Number("UI"));
    label->transform()->setPosition({ 0, 200.2f, 3 });
    auto* box = label->Add<BoxCollider>();
    box->setSize({ 0.1f, 0.1f, 0 });
    const Vector2 besides = GlobalGameObjects::UICamera()->WorldToScreen(label->transform()->position());
    for (int expected : { 0, 1 })
    {
        Press(1, middle + Vector2(0, 34));
        ScriptedInput::MoveFinger(1, besides);
        Lift(1);
        EXPECT_EQ(Clicks(), expected);
        button->AddObject(box);
    }
    DestroyNow(label);
    Tap(middle);
    EXPECT_EQ(Clicks(), 1);
}
