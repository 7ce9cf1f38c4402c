#include "Scripts/World/DekoGrass.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Core/Transform.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Maths/Maths.h"

const ComponentClass<DekoGrass> DekoGrass::registered = ComponentClass<DekoGrass>("DekoGrass");

static constexpr float kDepth = 0.3f;
static constexpr float kSpeed = 4;                      // times a second

void DekoGrass::Start() { mDefaultPosition = transform()->position(); }

void DekoGrass::Hide()
{
    if (++mCovers == 1)
        MoveTowards(-1);
}

void DekoGrass::Show()
{
    if (--mCovers == 0)
        MoveTowards(1);
}

void DekoGrass::MoveTowards(float direction)
{
    StopRoutine(mMotion);
    mMotion = StartRoutine(Move(direction));
}

// The tuft stays up for a moment, then it sinks quickly.
Routine DekoGrass::Move(float direction)
{
    ShowPictures(true);
    while (direction > 0 ? mProgress < 1 : mProgress > 0)
    {
        mProgress = Clamp01(mProgress + direction * kSpeed * Time::DeltaTime());
        const float sunk = 1 - Clamp01(mProgress * Maths::kPi / 2);
        transform()->setPosition(mDefaultPosition - Vector3(0, kDepth * sunk));
        co_await NextFrame();
    }
    ShowPictures(mProgress > 0);
}

// Under the ground it would still be seen: what stands there is drawn down to its feet.
void DekoGrass::ShowPictures(bool shown)
{
    for (Renderer* picture : object()->AllInChildren<Renderer>())
        picture->setEnabled(shown);
}
