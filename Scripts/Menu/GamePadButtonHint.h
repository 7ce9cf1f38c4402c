// GamePadButtonHint.h
// Shows beside a button of the screen which button of the pad does the same, while the player uses one. It grows while
// that button is held.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"
#include "Scripts/Interact/GamePadDevice.h"

class SpriteRenderer;

class GamePadButtonHint : public Behaviour
{
public:
    GamePadButton button = GamePadButton::kNone;                    // none: the plus between two to press together

    static GamePadButtonHint* AddTo(SceneObject& object, GamePadButton button, Vector3 offset, float scale);
    void setSpriteOffset(Vector3 offset) { _offset = offset; }      // from its object, in that object's own units
    void setScale(Vector3 scale) { _scale = scale; }

protected:
    void AfterUpdate() override;

private:
    static const ComponentClass<GamePadButtonHint> registered;

    void FindPicture();

    Vector3 _offset;
    Vector3 _scale = Vector3::one();
    Ref<SpriteRenderer> mSpriteCarrier;
    std::shared_ptr<Pad> mShownFor;
};
