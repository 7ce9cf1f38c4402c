/*
 * Hides the grass tufts within range of its object and shows them again when the object moves on
 * or is disabled. mHidden holds the tufts this component has hidden; Follow and Disabled swap it
 * out before letting its tufts go.
 */
#include "Scripts/World/HandleDekoGrass.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Physics/Physics.h"
#include "Scripts/World/DekoGrass.h"

#include <utility>

const ComponentClass<HandleDekoGrass> HandleDekoGrass::registered = ComponentClass<HandleDekoGrass>("HandleDekoGrass")
    .Field("range", &HandleDekoGrass::range);

void HandleDekoGrass::Enabled() { LookBelow(); }

void HandleDekoGrass::LookBelow()
{
    // With tufts already hidden, a further look is skipped; after a move Follow has to be called.
    if (mHidden.empty())
        StartRoutine(HideGrass());
}

Routine HandleDekoGrass::HideGrass()
{
    co_await NextFrame();                               // by then both have their places
    Follow();
}

static void LetGo(const std::vector<Ref<DekoGrass>>& tufts)
{
    // A tuft may have been destroyed or switched off since it was hidden, so both are checked.
    for (const Ref<DekoGrass>& grass : tufts)
        if (grass && grass->isActiveAndEnabled())
            grass->Show();
}

void HandleDekoGrass::Follow()
{
    const std::vector<Ref<DekoGrass>> before = std::exchange(mHidden, {});
    for (const Collider* collider : Physics::Sphere(transform()->position(), range))
        if (auto* grass = collider->Get<DekoGrass>())
        {
            grass->Hide();
            mHidden.emplace_back(grass);
        }
    LetGo(before);                                      // only now: what is still below it stays down
}

void HandleDekoGrass::Disabled() { LetGo(std::exchange(mHidden, {})); }
