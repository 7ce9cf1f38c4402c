/*
 * Runs the activator over a small tree of objects: SetState switches them, and RevertState puts
 * each one back into the state it had before the first SetState. A second SetState before the
 * revert changes nothing, and after the revert a new round can begin.
 */
#include "Scripts/General/GameObjectActivator.h"

#include "Tests/Engine/Core/TestScene.h"

namespace
{
class ActivatorTest : public EngineTest
{
};
}

TEST_F(ActivatorTest, PutsEveryObjectBackAsItWas)
{
    SceneObject* root = SceneObject::Create("Prop");
    SceneObject* shown = SceneObject::Create("Shown", root);
    SceneObject* hidden = SceneObject::Create("Hidden", root);
    const Ref<SceneObject> ended = SceneObject::Create("Ended", hidden);
    hidden->setActive(false);

    GameObjectActivator activator(root);
    activator.RevertState();                    // only a warning
    activator.SetState(true);
    EXPECT_TRUE(hidden->active());
    activator.SetState(false);                  // refused: the first one counts
    EXPECT_TRUE(root->active());
    // Gone before the revert, which has to get past a destroyed member of the tree and still
    // restore the others.
    DestroyNow(ended);
    activator.RevertState();
    EXPECT_TRUE(root->active());
    EXPECT_TRUE(shown->active());
    EXPECT_FALSE(hidden->active());

    activator.SetState(false);
    EXPECT_FALSE(shown->active());
    activator.RevertState();
    EXPECT_TRUE(shown->activeInTree());
}
