#include "Scripts/Interact/InputHandlers/InputHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"

const ComponentClass<InputHandler> InputHandler::registered = ComponentClass<InputHandler>("InputHandler");

bool InputHandler::CalculateColliderBounds()
{
    if (!Helper::CalculateCombinedBoundsForColliders(object()->AllInChildren<Collider>(), transform()->position(), _minColliderDimensions,
            _maxColliderDimensions, _averageColliderCenter))
        return false;
    mScaleWhenCalculatedColliderBounds = transform()->localScale();
    return true;
}

// The box is kept as it would be without the mirroring.
void InputHandler::RecalculateColliderSize()
{
    if (!CalculateColliderBounds() || transform()->localScale().x >= 0)
        return;
    _minColliderDimensions.x = -std::exchange(_maxColliderDimensions.x, -_minColliderDimensions.x);
    _averageColliderCenter.x = -_averageColliderCenter.x;
}

bool InputHandler::ShouldRecalculateColliderBounds() const { return transform()->localScale() != mScaleWhenCalculatedColliderBounds; }

void InputHandler::UpdateBounds()
{
    if (ShouldRecalculateColliderBounds())
        RecalculateColliderSize();
}

Vector3 InputHandler::minColliderDimensions()
{
    UpdateBounds();
    return _minColliderDimensions;
}

Vector3 InputHandler::maxColliderDimensions()
{
    UpdateBounds();
    return _maxColliderDimensions;
}

Vector3 InputHandler::averageColliderCenter()
{
    UpdateBounds();
    const float mirrored = transform()->localScale().x < 0 ? -1.f : 1.f;
    return { mirrored * _averageColliderCenter.x, _averageColliderCenter.y, _averageColliderCenter.z };
}

Camera* InputHandler::GetReferenceCamera() { return object()->layer() == LayerID::UI ? GlobalGameObjects::UICamera() : Camera::Game(); }

float InputHandler::GetInputValue(Vector2) { return 1; }
InputArea* InputHandler::GetInputArea() { return nullptr; }
void InputHandler::ClaimTouch(const Touch&) {}
void InputHandler::ClaimMouseInput(int) {}
void InputHandler::ClaimControllerInput(int) {}
void InputHandler::ReleaseTouchInput(int) {}
void InputHandler::ReleaseMouseInput(int) {}
void InputHandler::ReleaseControllerInput(int) {}
void InputHandler::ReleaseAllInputs(bool) {}
void InputHandler::GiveInputsToHandler(InputHandler&) {}
bool InputHandler::HasUserInput() const { return false; }
Vector3 InputHandler::ClampInScreenBounds(Vector3 target, bool, bool) { return target; }
void InputHandler::ApplyCameraScrolling(Vector2, Vector2, bool, bool) {}
Vector3 InputHandler::GetHighlightedSize() { return {}; }
Vector3 InputHandler::GetHighlightedPosition() { return {}; }
Vector3 InputHandler::GetPositionForDecayBar() { return {}; }
void InputHandler::Start() {}
void InputHandler::AfterUpdate() {}
void InputHandler::Destroyed() {}
void InputHandler::AppPaused(bool) {}
void InputHandler::GamePadUpdate(GamePadDevice&, Vector2) {}
void InputHandler::UpdateTouches() {}
void InputHandler::UpdateMouse() {}
void InputHandler::UpdateGamePads() {}
