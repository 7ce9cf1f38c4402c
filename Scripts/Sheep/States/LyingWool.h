// LyingWool.h
// The wool of a grown sheep that lies: one flat picture, without the tufts before and behind it. Lambs keep theirs.
#pragma once

#include "Engine/Core/Ref.h"
#include "Scripts/Sheep/WoolSizeController.h"

class SceneObject;
class SpriteRenderer;

class LyingWool
{
public:
    void Init(SceneObject& sheep);
    bool isInitialized() const { return mWoolSizeController.get() != nullptr; }

    bool HasWool() const;
    bool TakeSizeChange();                              // grown or shorn since this was last asked

    void ShowLying();                                   // in every frame of lying
    void ShowStanding();
    void ShowOverlays(bool active) const;

private:
    Ref<WoolSizeController> mWoolSizeController;
    Ref<SceneObject> mBody;                             // these three: none for a lamb
    Ref<SpriteRenderer> mWoolRenderer;                  // of the main part
    std::vector<Ref<SceneObject>> mOverlays;
    WoolSizeController::WoolSize mWoolSize = WoolSizeController::WoolSize::kSizeNone;
    bool mShowsLying = false;
};
