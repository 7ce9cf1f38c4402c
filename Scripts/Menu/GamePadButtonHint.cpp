/*
 * Shows the picture of a pad's button at an object while a pad is active. AfterUpdate does the
 * work every time it runs: it makes the carrier of the picture when first needed, hides or shows
 * it, and then sets picture, place and size. Offset and scale are read anew each time, so they can
 * be changed at any moment.
 */
#include "Scripts/Menu/GamePadButtonHint.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/GamePadController.h"
#include "Scripts/Interact/GamePadHints.h"

const ComponentClass<GamePadButtonHint> GamePadButtonHint::registered =
    ComponentClass<GamePadButtonHint>("GamePadButtonHint").AfterOrder(AfterUpdateStep::kLooks);

GamePadButtonHint* GamePadButtonHint::AddTo(SceneObject& object, GamePadButton button, Vector3 offset, float scale)
{
    auto* hint = object.Add<GamePadButtonHint>();
    hint->button = button;
    hint->setSpriteOffset(offset);
    hint->setScale(Vector3::one() * scale);
    return hint;
}

void GamePadButtonHint::AfterUpdate()
{
    const bool isPadUsed = !GamePadController::GetActiveGamePads().empty();
    if (isPadUsed && !mSpriteCarrier)
    {
        // Made only once a pad is in use; later it is just switched on and off.
        SceneObject* carrier = SceneObject::Create("gamepad_button_hint_carrier", object());
        mSpriteCarrier = carrier->Add<SpriteRenderer>();
        if (const GamePadHints* hints = GlobalGameObjects::GamePadHints(); hints && button == GamePadButton::kNone)
            hints->CreatePlus(*carrier, 0);
        carrier->SetLayer(object()->layer(), true);
    }
    if (!mSpriteCarrier)
        return;
    mSpriteCarrier->object()->setActive(isPadUsed);
    // FindPicture takes the first active pad and must not run without one.
    if (!isPadUsed)
        return;
    FindPicture();
    const bool isHeld = (GamePadController::GetPressedButtons() & static_cast<int>(button)) != 0;
    mSpriteCarrier->transform()->setLocalPosition(_offset);
    // A scale of 0.5 becomes 0.6 while the button is held.
    mSpriteCarrier->transform()->setLocalScale(_scale * (isHeld ? 1.2f : 1.f));
}

// The player may have another pad now.
void GamePadButtonHint::FindPicture()
{
    const std::shared_ptr<Pad>& pad = GamePadController::GetActiveGamePads().front()->GetInputDevice();
    const GamePadHints* hints = GlobalGameObjects::GamePadHints();
    // The sprite is fetched only when the pad differs from the last one. Nothing is remembered at
    // first, so the first pad counts as a change.
    if (pad != mShownFor && hints)
        mSpriteCarrier->setSprite(hints->GetSpriteForButton(button));
    mShownFor = pad;
}
