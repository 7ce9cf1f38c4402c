/*
 * Takes the presses that reach it and fires fallbackAction for those beside the dialog. Mouse and
 * touch meet in PressAt, which first asks whether the dialog takes input, then gets the inner area
 * from Inside and compares in screen coordinates.
 */
#include "Scripts/Menu/Popups/InputPreventer.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Menu/Popups/Popup.h"

#include <algorithm>

const ComponentClass<InputPreventer> InputPreventer::registered = ComponentClass<InputPreventer>("InputPreventer").Base<InputHandler>();

InputPreventer* InputPreventer::Create(Popup& popup, Renderer* customRenderer)
{
    SceneObject* object = SceneObject::Create("InputPreventer");
    object->setLayer(LayerID::UI);
    object->transform()->setPosition(GlobalGameObjects::UICamera()->ViewportToWorld({ 0.5f, 0.5f, 0 }));
    // Twice the screen each way around its middle, so it reaches half a screen beyond every edge.
    object->Add<BoxCollider>()->setSize({ 2 * Popup::GetScreenWorldWidth(), 2 * Popup::GetScreenWorldHeight(), 0.25f });
    auto* preventer = object->Add<InputPreventer>();
    // One below the dialogs' own priority, so their buttons come first.
    preventer->SetPriority(PRIORITY_HUD_POPUPS - 1);
    preventer->mPopup = &popup;
    preventer->mCustomRenderer = customRenderer;
    return preventer;
}

void InputPreventer::MouseBegin(int) { PressAt(Input::MousePosition()); }

void InputPreventer::TouchBegin(int fingerId)
{
    // The finger may be gone already; then there is no position to judge.
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
        PressAt(touch.position);
}

// Without a custom renderer the greatest width times height wins, inactive children included: 3 by
// 2 beats 5 by 1. Null if the dialog has no renderer, and then every press counts as outside.
const Renderer* InputPreventer::Inside() const
{
    if (mCustomRenderer)
        return mCustomRenderer;
    const auto area = [](const Renderer* renderer) {
        const Vector3 size = renderer->bounds().size();
        return size.x * size.y;
    };
    const std::vector<Renderer*> all = mPopup->object()->AllInChildren<Renderer>(Inactive::Include);
    const auto largest = std::ranges::max_element(all, {}, area);
    return largest == all.end() ? nullptr : *largest;
}

void InputPreventer::PressAt(Vector2 screenPosition)
{
    if (!mPopup || !mPopup->CanProcessInputs())
        return;
    if (const Renderer* inside = Inside())
    {
        const Camera& camera = *GlobalGameObjects::UICamera();
        const Vector2 from = camera.WorldToScreen(inside->bounds().min());
        const Vector2 to = camera.WorldToScreen(inside->bounds().max());
        // The edge itself counts as outside.
        if (screenPosition.x > from.x && screenPosition.x < to.x && screenPosition.y > from.y && screenPosition.y < to.y)
            return;
    }
    fallbackAction();
}
