// SheepNameDisplay.h
// Knows a sheep's name, and will show it above the sheep when the player touches it.
#pragma once

#include "Engine/Core/Behaviour.h"

class SheepNameDisplay : public Behaviour
{
public:
    const std::string& Name() const { return _name; }   // its key in the texts: "T_NAME_FEMALE_07"
    void SetName(const std::string& name);

private:
    static const ComponentClass<SheepNameDisplay> registered;

    std::string _name;
};
