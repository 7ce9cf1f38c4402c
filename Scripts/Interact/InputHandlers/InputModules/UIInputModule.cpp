/*
 * Animates a scale, borrows a pad from its holder and filters highlight answers for the derived
 * modules. TakePad stores the former holder in mClaimee, and GiveBackPad returns the inputs to it,
 * so the first has to run before the second can do anything.
 */
#include "Scripts/Interact/InputHandlers/InputModules/UIInputModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"

#include <cmath>
#include <numbers>

const ComponentClass<UIInputModule> UIInputModule::registered = ComponentClass<UIInputModule>("UIInputModule").Base<IInputModule>();

Routine UIInputModule::Scale(std::function<void(Vector3)> setScale, Vector3 from, Vector3 to)
{
    constexpr float duration = 0.1f;
    for (float time = 0; time < duration; co_await NextFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        // A quarter of a sine starts fast and slows down: after half the time about 0.71 of the
        // way is done. Without the min a long frame would run past the peak and swing back.
        setScale(from + (to - from) * std::sin(std::min(time / duration, 1.f) * std::numbers::pi_v<float> / 2));
    }
    setScale(to);
}

void UIInputModule::TakePad(int number)
{
    const GamePadDevice* pad = GamePadController::GetGamePad(number);
    // The holder is read before the inputs change hands. It is null if there is no such pad or
    // nobody holds it.
    mClaimee = pad ? pad->GetClaimee() : nullptr;
    if (mClaimee)
        mClaimee->GiveInputsToHandler(*Get<ModularInputHandler>());
}

void UIInputModule::GiveBackPad()
{
    if (mClaimee)
        Get<ModularInputHandler>()->GiveInputsToHandler(*mClaimee);
}

std::function<Vector3()> UIInputModule::WhileHeld(std::function<Vector3()> answer) const
{
    const auto* handler = Get<ModularInputHandler>();
    return handler && handler->HasUserInput() ? std::move(answer) : nullptr;
}
