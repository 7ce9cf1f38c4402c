/*
 * Checks that an event stays usable while its handlers change it and while their owners are
 * destroyed. A handler is either free and removed by its token, or bound to a listener, with which
 * it goes.
 */
#include "Engine/Core/Event.h"
#include "Tests/Engine/Core/TestScene.h"

namespace
{
class Listener : public Behaviour
{
public:
    void Hear(int value) { heard += value; }
    int heard = 0;
};
class Events : public EngineTest
{
};
}

TEST_F(Events, HandlersMayChangeTheListWhileItIsWalked)
{
    Event<int> event;
    std::string calls;
    EventToken second = 0;
    // The walk covers the handlers present when Raise began: b is still called though just
    // removed, and the new one isn't. The token is captured by reference because it is known only
    // after the next line.
    event.Add([&](int) { calls += "a"; event.Remove(second); event.Add([&](int) { calls += "new"; }); });
    second = event.Add([&](int) { calls += "b"; });
    event.Raise(1);
    EXPECT_EQ(calls, "ab");
    event.Clear();
    event.Raise(1);
    EXPECT_EQ(calls, "ab");
    EXPECT_FALSE(event.Any());
}

TEST_F(Events, MemberFunctionsEndWithTheirOwner)
{
    Event<int> event;
    auto* listener = SceneObject::Create("Ear")->Add<Listener>();
    event.Add(listener, &Listener::Hear);
    event.Add(listener, &Listener::Hear);
    event.Raise(1);
    EXPECT_EQ(listener->heard, 2);
    // Takes away one of the two equal entries, so the next Raise adds 1, not 2.
    event.Remove(listener, &Listener::Hear);
    event.Raise(1);
    EXPECT_EQ(listener->heard, 3);
    DestroyNow(listener->object());
    event.Raise(1);                                     // would touch freed memory
}

TEST_F(Events, ThatOutliveTheirListenersDontGatherThem)
{
    Event<int> event;
    event.Add([](int) {});
    for (int i = 0; i < 10; ++i)
    {
        auto* listener = SceneObject::Create("Ear")->Add<Listener>();
        event.Add(listener, &Listener::Hear);
        event.Add(listener, [](int) {});
        // The free handler and two of this listener; those of earlier rounds must be gone.
        EXPECT_EQ(event.Snapshot().size(), 3);
        DestroyNow(listener->object());
    }
}
