/*
 * Shows and hides a bubble through triggers on its animator, and sets its picture. Init fetches
 * that animator and so comes first; without one, Show and Hide only keep the visible flag. A flip
 * is just stored, and AfterUpdate applies it.
 */
#include "Scripts/Sheep/ThoughtBubble.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/SpriteRenderer.h"

#include <cmath>
#include <utility>

const ComponentClass<ThoughtBubble> ThoughtBubble::registered =
    ComponentClass<ThoughtBubble>("ThoughtBubble").Field("thoughtObject", &ThoughtBubble::thoughtObject);

void ThoughtBubble::Init(Sprite* sprite)
{
    mAnimator = Get<Animator>();
    if (auto* renderer = thoughtObject ? thoughtObject->Get<SpriteRenderer>() : nullptr)
        renderer->setSprite(sprite);
}

void ThoughtBubble::SetPosition(Vector3 target)
{
    transform()->setPosition(target);
}

void ThoughtBubble::SetAlarm(bool alarm)
{
    if (mAnimator)
        mAnimator->SetBool("Alarm", alarm);
}

void ThoughtBubble::Show()
{
    // Only a change fires the trigger, so repeated calls don't start the animation again.
    if (std::exchange(mVisible, true) || !mAnimator)
        return;
    mAnimator->SetTrigger("Appear");
}

void ThoughtBubble::Hide()
{
    if (!std::exchange(mVisible, false) || !mAnimator)
        return;
    mAnimator->SetTrigger("Disappear");
}

// The picture hangs below the bubble: mirrored twice, it reads as before.
void ThoughtBubble::AfterUpdate()
{
    for (SceneObject* mirrored : { object(), thoughtObject.get() })
    {
        if (!mirrored)
            continue;
        Vector3 scale = mirrored->transform()->localScale();
        // Set from the absolute value, since this runs each frame: merely negating it would turn
        // the bubble back every second time.
        scale.x = mFlipped ? -std::abs(scale.x) : std::abs(scale.x);
        mirrored->transform()->setLocalScale(scale);
    }
}
