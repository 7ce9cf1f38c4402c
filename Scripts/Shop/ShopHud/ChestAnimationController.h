// ChestAnimationController.h
// The life of the shop's chest: it opens and closes, blinks, shows that there is something new, and plays when the
// open shop is left alone.
#pragma once

#include "Engine/Core/Behaviour.h"

#include <string>

class ChestAnimationController : public Behaviour
{
public:
    static constexpr const char* CHEST_OPEN_SCROLLING = "chest_open_scrolling";

    void PlayAnimation(const std::string& name);
    void SetNewItemAvailable();
    void ResetNewItem();

private:
    static const ComponentClass<ChestAnimationController> registered;
};
