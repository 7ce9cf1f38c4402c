/*
 * Joins a module to the nearest dispatcher and folds the handler's touch, mouse and pad calls into
 * one set of press calls. Each device call builds a Press and passes it on, so a module overrides
 * only the press methods unless it treats a device in its own way. A subclass with its own Start
 * must call this one or add itself, or it gets no input.
 */
#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/GamePadDevice.h"

const ComponentClass<IInputModule> IInputModule::registered = ComponentClass<IInputModule>("IInputModule");

void IInputModule::Start()
{
    // The default comes before Init so that Init can overrule it. Joining comes last, when the
    // priority is settled.
    setPriority(kPriorityDefault);
    Init();
    AddToInputHandler();
}

void IInputModule::setPriority(int priority)
{
    _prio = priority;
    // The dispatcher keeps its modules in order of priority, so a change needs a new sort.
    if (auto* dispatcher = InParents<IInputModuleDispatcher>())
        dispatcher->SortModules();
}

void IInputModule::AddToInputHandler()
{
    if (auto* dispatcher = InParents<IInputModuleDispatcher>())
        dispatcher->AddInputModule(this);
}

void IInputModule::RemoveFromInputHandler()
{
    if (auto* dispatcher = Get<IInputModuleDispatcher>())
        dispatcher->RemoveInputModule(this);
}

// ---------------------------------------------------------------- One press for all devices

bool IInputModule::TouchBegin(int fingerId)
{
    // A finger that can't be found any more begins nothing, and the press counts as not used.
    Touch touch;
    return Helper::GetTouchByFingerId(fingerId, touch) && PressBegin(Press::OfTouch(touch));
}

void IInputModule::HitTouch(int fingerId)
{
    if (Touch touch; Helper::GetTouchByFingerId(fingerId, touch))
        HitPress(Press::OfTouch(touch));
}

bool IInputModule::TouchUpdate(int, Vector2 movement, const Touch& touch) { return PressUpdate(Press::OfTouch(touch, movement)); }
bool IInputModule::TouchEnded(int, const Touch& touch, bool justCleanUp) { return PressEnded(Press::OfTouch(touch), justCleanUp); }
// Built without looking the finger up, so it also works once the touch is gone; position and
// movement stay at their defaults.
void IInputModule::ReleaseTouchInput(int fingerId) { ReleasePress({ ActivatedByInputMethod::kTouch, fingerId }); }

bool IInputModule::MouseBegin(int mouseBtn) { return PressBegin(Press::OfMouse(mouseBtn)); }
bool IInputModule::MouseUpdate(int btnId, Vector2 movement) { return PressUpdate(Press::OfMouse(btnId, movement)); }
bool IInputModule::MouseEnded(int mouseBtn, bool justCleanUp) { return PressEnded(Press::OfMouse(mouseBtn), justCleanUp); }
void IInputModule::HitMouseInput(int buttonNumber) { HitPress(Press::OfMouse(buttonNumber)); }
void IInputModule::ReleaseMouseInput(int mouseBtn) { ReleasePress({ ActivatedByInputMethod::kMouse, mouseBtn }); }

bool IInputModule::GamePadBegin(int index) { return PressBegin(Press::OfPad(index)); }
bool IInputModule::GamePadUpdate(GamePadDevice& gamePad, Vector2 movement) { return PressUpdate(Press::OfPad(gamePad.GetIndex(), movement)); }
bool IInputModule::GamePadEnd(int index, bool justCleanUp) { return PressEnded(Press::OfPad(index), justCleanUp); }
void IInputModule::HitControllerInput(int number) { HitPress(Press::OfPad(number)); }
void IInputModule::ReleaseControllerInput(int number) { ReleasePress({ ActivatedByInputMethod::kGamePad, number }); }
