// Tween.h
// A step of an animation: it moves something, waits, calls somebody. Tweens run on real time, so that menus
// move while the game is paused. TweenComponent runs a list of them:
//
//   tweens->RunInternally({
//       std::make_shared<TweenValueMove>(transform(), from, to, 0.5f, Tween::TweenType::kTweenSineOut),
//       std::make_shared<TweenAction>([this] { Close(); }),
//   });
#pragma once

#include "Engine/Core/Routine.h"

#include <memory>
#include <vector>

class Tween : public std::enable_shared_from_this<Tween>
{
public:
    // How the way is divided: slow at the start, at the end, past the end and back, ...
    enum class TweenType
    {
        kTweenLinear = 0,
        kTweenSineIn = 1,
        kTweenSineOut = 2,
        kTweenSineInOut = 3,
        kTweenElasticOut = 4,
        kTweenElasticIn = 5,
        kTweenQuartic = 6,              // there and back
    };

    virtual ~Tween() = default;
    Tween(const Tween&) = delete;
    Tween& operator=(const Tween&) = delete;

    virtual void Skip() = 0;                        // to the end, now
    virtual Routine Run() = 0;
    virtual float GetProgress() const = 0;          // 0..1

protected:
    Tween() = default;
};

using Tweens = std::vector<std::shared_ptr<Tween>>;
