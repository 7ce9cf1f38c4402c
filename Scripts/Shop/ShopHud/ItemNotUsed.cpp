#include "Scripts/Shop/ShopHud/ItemNotUsed.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"

const ComponentClass<ItemNotUsed> ItemNotUsed::registered = ComponentClass<ItemNotUsed>("ItemNotUsed");

void ItemNotUsed::Start()
{
    // Away from the shop, which slides back in.
    object()->SetParent(GlobalGameObjects::UICamera()->object());
    StartRoutine(Vanish());
}

Routine ItemNotUsed::Vanish()
{
    constexpr float kDuration = 0.5f;
    const Vector3 size = transform()->localScale();
    for (float time = 0; time < kDuration; time += RealTimesystem::RealDeltaTime())
    {
        for (SpriteRenderer* picture : object()->AllInChildren<SpriteRenderer>())
            picture->setColor(Lerp(Color::white(), Color::red().WithAlpha(0), time / kDuration));
        transform()->setLocalScale(size * (1 + 2 * time / kDuration));
        co_await EndOfFrame();
    }
    Destroy(object());
}
