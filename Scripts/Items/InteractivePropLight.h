// InteractivePropLight.h
// A lamp: taps switch it on and off, or through its colours.
#pragma once

#include "Scripts/Items/InteractivePropBase.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"

class InteractivePropLight : public InteractivePropBase, public ISavegameSerializeable
{
public:
    void OnTapped() override;
    void OnCreated() override;
    void OnActivated() override;
    void OnLoad(const AttributeKinds&) override {}

private:
    static const ComponentClass<InteractivePropLight> registered;

    int variationIndex() const { return mIndex; }       // saved
    void setVariationIndex(int index);
    void ShowLight(float duration) const;

    int mIndex = 0;
};
