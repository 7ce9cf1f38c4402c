// ColorizableItemEffect.h
// An item at work on a sheep: some of its parts have a colour of their own, such as the paint on a brush.
#pragma once

#include "Scripts/World/ColorZones/ColorizableObject.h"

class ColorizableItemEffect : public ColorizableObject
{
public:
    void SetSecondaryColor(Color color, const std::vector<std::string>& parts);            // by the parts' names
    void ResetColors();
    void UpdateColor(bool forceUpdate) override;

private:
    static const ComponentClass<ColorizableItemEffect> registered;

    Color mSecondaryColor;
};
