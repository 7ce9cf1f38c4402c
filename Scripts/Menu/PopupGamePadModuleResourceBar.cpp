/*
 * Leads from the dialog's own counter to its neighbours with the shoulder buttons and triggers.
 * FindInputHandler has to run first: it offers the active counters to the pad, keeps the two
 * neighbours and hangs up the hints. GamePadUpdate then activates a neighbour on a new press, and
 * does nothing for a side without one.
 */
#include "Scripts/Menu/PopupGamePadModuleResourceBar.h"

#include "Engine/Core/SceneObject.h"

#include "Scripts/General/Config.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ResourceBarManager.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/GamePadDevice.h"
#include "Scripts/Interact/InputHandlers/Menu/PopupInputhandler.h"
#include "Scripts/Menu/GamePadButtonHint.h"
#include "Scripts/Menu/Popups/Popup.h"

// The hints hang on the counters and not on the dialog, so they wouldn't go away with it.
PopupGamePadModuleResourceBar::~PopupGamePadModuleResourceBar()
{
    Destroy(mHintAbove);
    Destroy(mHintBelow);
}

void PopupGamePadModuleResourceBar::FindInputHandler(std::vector<Ref<InputHandler>>& handlers)
{
    std::vector<Ref<IResourceBarElement>> elements = ResourceBarManager::GetList();
    // Inactive counters go first, so that no neighbour and no hint is chosen among them.
    std::erase_if(elements, [](const Ref<IResourceBarElement>& element) { return !element->IsActive(); });
    for (const Ref<IResourceBarElement>& element : elements)
        handlers.emplace_back(element->GetInputHandler());

    const auto own = std::ranges::find_if(elements, [](const Ref<IResourceBarElement>& element) { return element->BelongsToCurrentPopup(); });
    // The counters have been added to the handlers by now, but without an own one there is nothing
    // to step from.
    if (own == elements.end())
        return;
    if (popup && popup->GetDefaultInputHandler())
        popup->Get<PopupInputhandler>()->HighlightInputHandler((*own)->GetInputHandler());
    // The ends are joined: of A, B and C with C as the own one, the next is A and the previous B.
    // A single counter is its own neighbour on both sides.
    mNextElement = own + 1 == elements.end() ? elements.front() : *(own + 1);
    mPreviousElement = own == elements.begin() ? elements.back() : *(own - 1);
    ShowHint(mHintAbove, GamePadButton::kButtonLeftShoulderUpper, *elements.front()->GetInputHandler(), 1);
    ShowHint(mHintBelow, GamePadButton::kButtonRightShoulderUpper, *elements.back()->GetInputHandler(), -1);
}

// It slides with the counter.
void PopupGamePadModuleResourceBar::ShowHint(Ref<SceneObject>& hint, GamePadButton shoulder, InputHandler& counter, float side)
{
    constexpr float kAway = 0.75f;                      // of the counter's height
    // A further FindInputHandler replaces the hint instead of adding a second.
    Destroy(hint);
    hint = SceneObject::Create("PadHint");
    hint->setLayer(LayerID::UI);
    hint->transform()->setPosition(counter.GetHighlightedPosition() + Vector3(0, side * kAway * counter.GetHighlightedSize().y));
    hint->SetParent(counter.object());
    GamePadButtonHint::AddTo(*hint, shoulder, {}, 0.24f * ScreenData::densityScale());
}

void PopupGamePadModuleResourceBar::GamePadUpdate(GamePadDevice& gamePad, Vector2)
{
    if (popup && !popup->CanProcessInputs())
        return;
    // Both are asked before either is used, so both trigger states stay up to date even when left
    // wins.
    const bool left = IsPressed(gamePad, GamePadButton::kButtonLeftShoulderUpper, GamePadAxis::kAxisShoulderLeft, mLeftTriggerWasPressed);
    const bool right = IsPressed(gamePad, GamePadButton::kButtonRightShoulderUpper, GamePadAxis::kAxisShoulderRight, mRightTriggerWasPressed);
    if (left && mPreviousElement)
        mPreviousElement->ActivateElement();
    else if (right && mNextElement)
        mNextElement->ActivateElement();
    if (popup && gamePad.GetButtonDown(GamePadButton::kButtonY))
        popup->OnBackButtonPressed();
}

// A trigger that is held down counts once.
bool PopupGamePadModuleResourceBar::IsPressed(GamePadDevice& gamePad, GamePadButton shoulder, GamePadAxis trigger, bool& wasPulled)
{
    // With a ratio of 0.5, pulls of 0.2, 0.8, 0.9 and 0.1 count once, at 0.8. The state begins as
    // pulled, so a trigger must be let go before it counts.
    const bool isPulled = std::abs(gamePad.GetAxis(trigger)) > Config::AxisPressedRatio();
    const bool isNew = isPulled && !wasPulled;
    wasPulled = isPulled;
    return isNew || gamePad.GetButtonDown(shoulder);
}
