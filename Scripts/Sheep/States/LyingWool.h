// LyingWool.h
// The wool of a grown sheep that lies: one flat picture, without the tufts before and behind it. Lambs have none of this.
#pragma once

#include "Engine/Core/Ref.h"

class SceneObject;
class SpriteRenderer;
class WoolSizeController;

class LyingWool
{
public:
    void Init(SceneObject& sheep);
    explicit operator bool() const { return mWoolSizeController.get() != nullptr; }

    bool HasWool() const;
    bool TakeSizeChange();                              // grown or shorn since this was last asked

    void ShowLying();                                   // in every frame of lying
    void ShowStanding();
    void ShowOverlays(bool active) const;

private:
    Ref<SceneObject> mSheep;
    Ref<WoolSizeController> mWoolSizeController;
    Ref<SpriteRenderer> mWoolRenderer;                  // of the main part
    int mWoolSize = 0;
    bool mIsShown = false;                              // the lying picture
};
