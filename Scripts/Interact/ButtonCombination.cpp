/*
 * Gathers declaration functions in one shared list; AllOf tries each of them on a handler and its
 * modules and sorts the combinations that come back.
 */
#include "Scripts/Interact/ButtonCombination.h"

#include "Scripts/Interact/InputHandlers/InputModules/IInputModule.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include <algorithm>

static std::vector<ButtonCombination::Declaration>& Declarations()
{
    // Created at the first call, so Declare also works from static initialisers of other files,
    // whatever their order.
    static std::vector<ButtonCombination::Declaration> all;
    return all;
}

void ButtonCombination::Declare(Declaration declaration) { Declarations().push_back(std::move(declaration)); }

std::vector<ButtonCombination> ButtonCombination::AllOf(const InputHandler& handler)
{
    std::vector<ButtonCombination> found;
    const auto collect = [&](const Behaviour& behaviour) {
        for (const Declaration& declaration : Declarations())
            if (auto combination = declaration(behaviour))
                found.push_back(std::move(*combination));
    };
    collect(handler);
    if (const auto* dispatcher = dynamic_cast<const IInputModuleDispatcher*>(&handler))
        for (const IInputModule* module : dispatcher->GetModules())
            if (module)
                collect(*module);
    // Stable, so with equal Order the handler's combinations stay before those of its modules.
    std::ranges::stable_sort(found, {}, &ButtonCombination::Order);
    return found;
}
