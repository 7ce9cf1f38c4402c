// PopupPastureTooSmall.h
// Offers the next piece of land while the game goes on, beside the thing that has no room. It follows that thing, and
// closes when it is gone.
#pragma once

#include "Scripts/Menu/Popups/PopupIncreasePasture.h"

class PopupPastureTooSmall : public PopupIncreasePasture
{
public:
    static Popup* Create(const PopupQueue::PopupPastureTooSmallParameters& parameters);

protected:
    void Start() override;
    Vector3 GetPositionForRootObject() override { return PlaceBeside(); }

private:
    static const ComponentClass<PopupPastureTooSmall> registered;

    bool IsThere() const;
    Vector3 PlaceBeside() const;                        // on the side where the screen has more room
    Routine FollowTransform();

    Ref<SceneObject> mFollowed;
};
