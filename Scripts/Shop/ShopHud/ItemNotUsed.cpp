/*
 * Show lays an item's icon in the interface over a place in the world, and the component added to
 * that icon then runs Vanish from Start, which destroys the icon when it is done.
 */
#include "Scripts/Shop/ShopHud/ItemNotUsed.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/CursorInteractModule.h"
#include "Scripts/Shop/ShopItem.h"

const ComponentClass<ItemNotUsed> ItemNotUsed::registered = ComponentClass<ItemNotUsed>("ItemNotUsed");

void ItemNotUsed::Show(const ShopItem& item, Vector3 place)
{
    constexpr float kInFront = -1;
    const Camera* interface = GlobalGameObjects::UICamera();
    const Camera* world = Camera::Game();
    if (!interface || !world)
        return;
    SceneObject* picture = CursorInteractModule::CreateIcon(item);
    // The place goes from the world to pixels and from there to the interface, as each camera has
    // its own coordinates.
    const Vector3 point = world->WorldToScreen(place);
    picture->transform()->setPosition(interface->ScreenToWorld({ point.x, point.y, kInFront }));
    picture->Add<ItemNotUsed>();
    Sound::Play("SheepSnort");
}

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
    // Counts real seconds. After 0.25 of them the picture has twice its size and is halfway to
    // transparent red; towards 0.5 it nears three times its size.
    for (float time = 0; time < kDuration; time += RealTimesystem::RealDeltaTime())
    {
        for (SpriteRenderer* picture : object()->AllInChildren<SpriteRenderer>())
            picture->setColor(Lerp(Color::white(), Color::red().WithAlpha(0), time / kDuration));
        transform()->setLocalScale(size * (1 + 2 * time / kDuration));
        co_await EndOfFrame();
    }
    Destroy(object());
}
