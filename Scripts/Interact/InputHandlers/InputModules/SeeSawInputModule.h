// SeeSawInputModule.h
// Taps on the seesaw tip it over.
#pragma once

#include "Scripts/Interact/InputHandlers/InputModules/ToyInputModule.h"

class SeeSawInputModule : public ToyInputModule
{
public:
    void OnTapped(Vector2 screenPosition) override;

private:
    static const ComponentClass<SeeSawInputModule> registered;
};
