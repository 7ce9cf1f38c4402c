// FireDecayHandler.h
// A fire burns down while it burns; each time it goes out costs it, too. New wood lights it again.
#pragma once

#include "Scripts/Items/DecayHandler.h"

class FireController;

class FireDecayHandler : public DecayHandler
{
public:
    void OnActivated() override;
    void OnDeactivated() override;

protected:
    void Init() override;
    std::string GetPopupDescription() const override { return "T_POPUP_REBUILD_CAMPFIRE"; }
    void OnRebuild() override;
    void OnBuildDone() override;
    void OnDecayed() override;

private:
    static const ComponentClass<FireDecayHandler> registered;
    void OnFireActivated() { mDecayOverTime = true; }
    void OnFireDeactivated();

    Ref<FireController> mFireController;
    bool mWasRebuilt = false;                           // the first fire may go out for nothing
    bool mIsInPasture = false;
};
