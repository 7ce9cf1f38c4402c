/*
 * Plays a checkmark's animation and sound at a point of the pasture, while a routine projects that
 * point onto the interface anew each frame, so the mark stays over it when the camera moves. A new
 * call stops the running routine first, since two would fight over the same transform.
 */
#include "Scripts/Challenge/Checkmark.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/General/GlobalGameObjects.h"

const ComponentClass<Checkmark> Checkmark::registered = ComponentClass<Checkmark>("Checkmark");

void Checkmark::Created() { mAnimator = Get<Animator>(); }

void Checkmark::ShowCheckmark(Vector3 position)
{
    if (!mAnimator)
        return;
    mAnimator->SetTrigger("ShowCheckmark");
    StopRoutine(mFollowing);
    mFollowing = StartRoutine(FollowPosition(position));
    Sound::Play("Popup", { .variation = "sfx_popup_challenge_checkmark", .position = position });
}

Routine Checkmark::FollowPosition(Vector3 position)
{
    const auto place = [&] { transform()->setPosition(GetTargetPosition(position)); };
    while (!mAnimator->Current().Is("Visible"))
    {
        place();
        co_await NextFrame();
    }
    // The length is read once, when the Visible state has begun, and counted down by frame time.
    for (float left = mAnimator->Current().length; left > 0; left -= Time::DeltaTime())
    {
        place();
        co_await NextFrame();
    }
}

Vector3 Checkmark::GetTargetPosition(Vector3 position)
{
    const Camera* world = Camera::Game();
    const Camera* interface = GlobalGameObjects::UICamera();
    if (!world || !interface)
        return position;
    const Vector3 screen = world->WorldToScreen(position);
    // The depth is fixed at -3; only x and y come from the pasture.
    return interface->ScreenToWorld({ screen.x, screen.y, -3 });
}
