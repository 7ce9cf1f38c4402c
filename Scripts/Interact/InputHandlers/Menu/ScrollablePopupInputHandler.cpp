/*
 * Lets the base move the highlight and then has the scroll area bring a newly framed button into
 * view, with the four paddings kept around it.
 */
#include "Scripts/Interact/InputHandlers/Menu/ScrollablePopupInputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"

const ComponentClass<ScrollablePopupInputHandler> ScrollablePopupInputHandler::registered =
    ComponentClass<ScrollablePopupInputHandler>("ScrollablePopupInputHandler").Base<PopupInputhandler>().AfterOrder(AfterUpdateStep::kGroundMeshes);

void ScrollablePopupInputHandler::OnDirectionalInput(float x, float y)
{
    // Has to be read before the base call, which may move the highlight. If it stays where it was,
    // nothing scrolls; the same goes for a button without a scroll area.
    const InputHandler* before = GetHighlightedInputHandler();
    PopupInputhandler::OnDirectionalInput(x, y);
    InputHandler* now = GetHighlightedInputHandler();
    const auto* button = now && now != before ? now->Get<ScrollableButton>() : nullptr;
    if (button && button->scrollArea)
        button->scrollArea->MoveOnScreen(*now, paddingTop, paddingBottom, paddingLeft, paddingRight);
}
