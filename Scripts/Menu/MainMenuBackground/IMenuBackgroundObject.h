// IMenuBackgroundObject.h
// What lives behind the main menu. It moves on real time, because the game stands still there.
#pragma once

class SceneObject;

class IMenuBackgroundObject
{
public:
    virtual ~IMenuBackgroundObject() = default;

    virtual void CreatedBackgroundObject() = 0;         // each time it is put there
    virtual void ActivateBackgroundObject() = 0;        // the menu is shown
    virtual void DeactivateBackgroundObject() = 0;      // the game is
    virtual SceneObject* GetGameObject() = 0;
};
