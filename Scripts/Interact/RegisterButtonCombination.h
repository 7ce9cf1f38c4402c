// RegisterButtonCombination.h
// Declares, in the source file of an input class, what buttons of the pad do with its objects. The game shows it while
// the pad holds one or points at it:
//
//   static const RegisterButtonCombination<CloudInputModule> lightning(
//       "T_GAMEPAD_HINT_CLOUD_LIGHTNING", 2, { GamePadButton::kButtonA }, &CloudInputModule::IsThunderCloud);
//
// A class that describes itself names a function in place of the text key.
#pragma once

#include "Scripts/Interact/ButtonCombination.h"

template <class T> class RegisterButtonCombination
{
public:
    using Allow = bool (T::*)() const;                  // none: always
    using DescriptionGetter = std::string (T::*)() const;

    RegisterButtonCombination(const std::string& description, int order, std::vector<GamePadButton> buttons, Allow allowMethod = nullptr)
    {
        Declare([description](const T&) { return description; }, order, std::move(buttons), allowMethod);
    }
    RegisterButtonCombination(DescriptionGetter descriptionGetter, int order, std::vector<GamePadButton> buttons, Allow allowMethod = nullptr)
    {
        Declare([descriptionGetter](const T& object) { return (object.*descriptionGetter)(); }, order, std::move(buttons), allowMethod);
    }

private:
    static void Declare(std::function<std::string(const T&)> describe, int order, std::vector<GamePadButton> buttons, Allow allowMethod)
    {
        ButtonCombination::Declare([=](const Behaviour& behaviour) -> std::optional<ButtonCombination> {
            const T* object = dynamic_cast<const T*>(&behaviour);
            if (!object || (allowMethod && !(object->*allowMethod)()))
                return {};
            return ButtonCombination{ describe(*object), order, buttons };
        });
    }
};
