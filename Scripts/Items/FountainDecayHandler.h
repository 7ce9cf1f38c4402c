// FountainDecayHandler.h
// The wear of the fountain. It splashes as long as it works.
#pragma once

#include "Engine/Sound/Sound.h"
#include "Scripts/Items/DefaultDecayHandler.h"

class FountainDecayHandler : public DefaultDecayHandler
{
public:
    void OnActivated() override;
    void OnDeactivated() override;

protected:
    std::string GetPopupDescription() const override { return "T_POPUP_REBUILD_FOUNTAIN"; }
    void OnDecayed() override;
    void OnRebuild() override;

private:
    static const ComponentClass<FountainDecayHandler> registered;
    void PlaySound();

    SoundHandle mSoundResult;
};
