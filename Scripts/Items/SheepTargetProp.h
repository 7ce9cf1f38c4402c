// SheepTargetProp.h
// A prop that sheep use in a way of its own: toys, the fountain.
#pragma once

#include "Scripts/Items/Prop.h"

class DecayHandler;

class SheepTargetProp : public Prop
{
public:
    ClassInfo UseAction() const { return UseActionScript; }         // the state of a sheep that uses it
    virtual bool CanBeUsed(Vector3 position) const;                 // from there; never while it is broken or in the player's hand

protected:
    void Start() override;

    ClassInfo UseActionScript;                                      // set in the template
    Ref<DecayHandler> mDecayHandler;                                // none: it never breaks

private:
    static const ComponentClass<SheepTargetProp> registered;
};
