// CheckmarkController.h
// Keeps a few checkmarks and shows them in turn.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Engine/Maths/Vector.h"

#include <array>

class Checkmark;

class CheckmarkController : public Behaviour
{
public:
    void ShowCheckmark(Vector3 position);                       // of the pasture

protected:
    void Created() override;

private:
    static const ComponentClass<CheckmarkController> registered;
    static constexpr size_t NUM_CHECKMARKS = 3;

    Ref<SceneObject> checkMark;                                 // the template; set in the scene
    std::array<Ref<Checkmark>, NUM_CHECKMARKS> mCheckMarks;
    size_t mCurrentCheckmarkIndex = 0;
};
