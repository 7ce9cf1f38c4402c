/*
 * Brings mouse, touch and pad down to one call, InputUpdate with a screen position, and leaves it
 * to the derived class to place the object. Mouse and finger give the position itself, while the
 * pad gives a movement that is added to where the object is seen now. The start places on the
 * pasture go through the same call.
 */
#include "Scripts/Interact/InputHandlers/ShopItemHandler/PlaceableObjectInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ShopItem.h"
#include "Scripts/World/WorldConstraints.h"

const ComponentClass<PlaceableObjectInputHandler> PlaceableObjectInputHandler::registered =
    ComponentClass<PlaceableObjectInputHandler>("PlaceableObjectInputHandler").Base<InputHandler>();

void PlaceableObjectInputHandler::Init(ShopItem* item) { mItem = item; }

Vector2 PlaceableObjectInputHandler::ScreenPosition() const
{
    const Camera* camera = Camera::Game();
    return camera ? Vector2(camera->WorldToScreen(transform()->position())) : Vector2();
}

void PlaceableObjectInputHandler::MouseUpdate(int, Vector2) { InputUpdate(Input::MousePosition()); }
void PlaceableObjectInputHandler::TouchUpdate(int, Vector2, const Touch& touch) { InputUpdate(touch.position); }

void PlaceableObjectInputHandler::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement)
{
    InputHandler::GamePadUpdate(gamePad, movement);
    // From (400, 300) a movement of (5, 0) gives (405, 300).
    InputUpdate(ScreenPosition() + movement, movement);
}

// ---------------------------------------------------------------- Where it starts

void PlaceableObjectInputHandler::PlaceAtPastureFront()
{
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        PlaceAtDepth(world->worldMin.y + 2);
}

void PlaceableObjectInputHandler::PlaceInPastureCenter()
{
    if (const WorldConstraints* world = GlobalGameObjects::WorldConstraints())
        PlaceAtDepth((world->worldMin.y + world->worldMax.y) / 2);
}

void PlaceableObjectInputHandler::PlaceAtDepth(float z)
{
    // Only the height on the screen comes from the depth; sideways it is the middle of the screen.
    if (const Camera* camera = Camera::Game())
        InputUpdate({ static_cast<float>(Screen::Width()) / 2, camera->WorldToScreen({ 0, 0, z }).y });
}
