/*
 * Plays a train's sounds from its renderer's draw callback, so the whistle's waiting time runs on
 * only while the train is drawn.
 */
#include "Scripts/World/TrainController.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Renderer.h"

const ComponentClass<TrainController> TrainController::registered = ComponentClass<TrainController>("TrainController")
    .Field("mWhistleWait", &TrainController::mWhistleWait)
    .Field("mWhitlePropability", &TrainController::mWhitlePropability);

void TrainController::Start()
{
    if (auto* picture = InChildren<Renderer>())
        picture->OnWillDraw.Add(this, &TrainController::OnWillDraw);
}

void TrainController::OnWillDraw()
{
    static constexpr float kGateFrom = 17.5f;
    static constexpr float kGateTo = 18.2f;
    const float x = transform()->position().x;
    // As long as mGate holds a sound, passing from 17.5 to 18.2 starts no second one.
    if (x > kGateFrom && x < kGateTo && !mGate)
        mGate = Sound::Play("SnowTrain", { .variation = "sfx_snow_train_gate_open_or_close", .position = transform()->position() });
    if (!mWhistle && mWhistleWaitCounter >= mWhistleWait)
    {
        // Set back before the draw, so a failed try costs the full wait too: with 0.5, about half
        // of the tries whistle.
        mWhistleWaitCounter = 0;
        if (Random::Value() > 1 - mWhitlePropability)
            mWhistle = Sound::Play("SnowTrain_Whistle", { .at = object(), .follow = true });
    }
    mWhistleWaitCounter += Time::DeltaTime();
}
