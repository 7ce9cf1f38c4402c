/*
 * Tints the picture with a quad attached to the camera's object, and writes the loading word in
 * front. Start builds both, switched off. A colour request has to get past CheckNewEffect, which
 * compares priorities, stops the running routine and places the quad; then a new routine changes
 * the material's colour frame by frame, and EndEffect makes way for the next request. The word has
 * its own routine, independent of the priorities.
 */
#include "Scripts/Camera/CameraEffect.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Mesh.h"
#include "Engine/Graphics/MeshFilter.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/Localization/Language.h"

const ComponentClass<CameraEffect> CameraEffect::registered = ComponentClass<CameraEffect>("CameraEffect")
    .Field("effectMaterial", &CameraEffect::effectMaterial)
    .Field("loadingTextMaterial", &CameraEffect::loadingTextMaterial);

static constexpr const char* kLoading = "T_LOADING";

static float Delta(bool realTime) { return realTime ? RealTimesystem::RealDeltaTime() : Time::DeltaTime(); }

// From 0 to 1, slow at both ends.
static float Ease(float progress) { return Clamp01(0.5f - 0.5f * std::cos(Maths::kPi * progress)); }

void CameraEffect::Start()
{
    // Comes first, because CreateLoadingText asks the camera for its near plane.
    mCamera = Get<Camera>();
    CreateEffectPlane();
    CreateLoadingText();
}

void CameraEffect::CreateEffectPlane()
{
    mEffectPlane = SceneObject::Create("EffectPlane", object());
    mEffectPlane->setLayer(LayerID::UI);
    mEffectPlane->Add<MeshFilter>()->setSharedMesh(Mesh::Quad());
    mEffectPlane->Add<MeshRenderer>()->setSharedMaterial(effectMaterial);
    mEffectPlane->setActive(false);
}

void CameraEffect::CreateLoadingText()
{
    SceneObject* text = SceneObject::Create("LoadingTextObject", object());
    text->setLayer(LayerID::UI);
    mLoadingText = Helper::CreateText(*text, loadingTextMaterial, kzutil::Language::Get(kLoading) + "...");
    const float width = mLoadingText->renderedWidth();
    mLoadingText->setAnchorX(TextBox::AnchorX::kLeft);                  // it stands still while the dots are counted up
    mLoadingText->setWidth(width + 0.05f);
    mLoadingText->setColor(Color(1, 1, 1, 0));
    // Anchored left and scaled to one unit, it reaches from -0.5 to 0.5; a width of 4 gives a
    // scale of 0.25. At 0.005 it lies before the quad, which hideUI puts at 0.01.
    text->transform()->setLocalPosition({ -0.5f, 0, mCamera->nearPlane() + 0.005f });
    text->transform()->setLocalScale(Vector3::one() / std::max(width, 0.001f));         // one unit wide
    text->setActive(false);
}

// ---------------------------------------------------------------- Colours

bool CameraEffect::CheckNewEffect(int priority, bool hideUI)
{
    // An equal priority isn't enough: while a 5 runs, another 5 is dropped, not queued, and a 6
    // takes over. As 0 means idle, a request needs at least 1.
    if (mCurrentEffectPriority >= priority || !mEffectPlane || !effectMaterial)
        return false;
    mCurrentEffectPriority = priority;
    StopRoutine(mEffectAction);

    const Vector3 size = ScreenHelper::GetScreenUpperRightCornerWithoutAds(false) - ScreenHelper::GetScreenLowerLeftCorner(false);
    mEffectPlane->transform()->setLocalScale({ 2 * size.x, size.y, 0.1f });             // the window may become wider meanwhile
    // Kept 0.01 inside the clip planes, or the quad would be cut away.
    const float distance = hideUI ? mCamera->nearPlane() + 0.01f : mCamera->farPlane() - 0.01f;
    mEffectPlane->transform()->setLocalPosition({ 0, 0, distance });
    mEffectPlane->setActive(true);
    return true;
}

void CameraEffect::Flash(Color color, float inDuration, float waitDuration, float outDuration, int priority, bool realTime, bool hideUI)
{
    if (CheckNewEffect(priority, hideUI))
        mEffectAction = StartRoutine(RunFlash(color, inDuration, waitDuration, outDuration, realTime));
}

void CameraEffect::FadeToColor(Color color, float duration, int priority, bool realTime, bool hideUI)
{
    if (CheckNewEffect(priority, hideUI))
        mEffectAction = StartRoutine(RunFade(color, duration, realTime));
}

void CameraEffect::FadeToNormal(float duration, int priority, bool realTime, bool hideUI)
{
    // Keeps the present hue and lowers just the alpha, so white doesn't darken on its way out.
    if (CheckNewEffect(priority, hideUI))
        mEffectAction = StartRoutine(RunFade(effectMaterial->color().WithAlpha(0), duration, realTime));
}

void CameraEffect::EndEffect(Color color)
{
    effectMaterial->setColor(color);
    // Freed even when a visible colour stays, so a later FadeToNormal needn't outrank the fade
    // that left it.
    mCurrentEffectPriority = 0;
    mEffectPlane->setActive(color.a > 0);
}

Routine CameraEffect::RunFlash(Color color, float inDuration, float waitDuration, float outDuration, bool realTime)
{
    static constexpr float kQuarterTurn = Maths::kPi / 2;
    // The curves meet at full strength: sin ends at 1, the wait holds 1, cos starts at 1.
    const struct
    {
        float duration;
        float (*strength)(float progress);
    } phases[] = {
        { inDuration, [](float progress) { return std::sin(progress * kQuarterTurn); } },
        { waitDuration, [](float) { return 1.f; } },
        { outDuration, [](float progress) { return std::cos(progress * kQuarterTurn); } },
    };
    const Color start = color.WithAlpha(0);
    float progress = 0;
    for (const auto& phase : phases)
    {
        while (progress < 1)
        {
            // A phase without duration is over in one step. The cap below keeps sin and cos from
            // running past their quarter turn.
            progress += phase.duration > 0 ? Delta(realTime) / phase.duration : 1;
            effectMaterial->setColor(Lerp(start, color, phase.strength(std::min(progress, 1.f))));
            co_await NextFrame();
        }
        // The excess goes into the next phase as a share of it: 1.2 starts it at 0.2. After a long
        // frame 1 or more may be left, and that phase is skipped.
        progress -= 1;
    }
    EndEffect(start);
}

Routine CameraEffect::RunFade(Color target, float duration, bool realTime)
{
    const Color start = effectMaterial->color();
    for (float time = 0; time < duration;)
    {
        // Capped, so the last step shows the target. With a duration of 0 the loop is skipped and
        // EndEffect sets it at once.
        time = std::min(time + Delta(realTime), duration);
        effectMaterial->setColor(Lerp(start, target, Ease(time / duration)));
        co_await NextFrame();
    }
    EndEffect(target);
}

// ---------------------------------------------------------------- The word on it

void CameraEffect::ShowLoadingText(float fadeDuration) { FadeLoadingText(true, fadeDuration); }
void CameraEffect::HideLoadingText(float fadeDuration) { FadeLoadingText(false, fadeDuration); }

void CameraEffect::FadeLoadingText(bool fadeIn, float fadeDuration)
{
    StopRoutine(mLoadingTextAction);
    if (mLoadingText)
        mLoadingTextAction = StartRoutine(RunLoadingText(fadeIn, fadeDuration));
}

// It stays until it is faded out. Meanwhile its dots are counted up to three, again and again.
Routine CameraEffect::RunLoadingText(bool fadeIn, float fadeDuration)
{
    const std::string word = kzutil::Language::Get(kLoading);
    const float target = fadeIn ? 1 : 0;
    float shown = mLoadingText->color().a;
    float sinceDot = 0;
    if (fadeIn)
        mLoadingText->object()->setActive(true);
    // Fading in has no end of its own: it runs until FadeLoadingText stops it.
    while (fadeIn || shown > 0)
    {
        const float delta = RealTimesystem::RealDeltaTime();
        shown = fadeDuration > 0 ? MoveTowards(shown, target, delta / fadeDuration) : target;
        mLoadingText->setColor(mLoadingText->color().WithAlpha(Ease(shown)));
        sinceDot += delta;
        if (sinceDot > 1)
        {
            const std::string& text = mLoadingText->text();
            // Lengths are compared: a word of 7 bytes grows to 10, then starts again without dots.
            mLoadingText->setText(text.size() < word.size() + 3 ? text + "." : word);
            sinceDot = 0;
        }
        co_await NextFrame();
    }
    mLoadingText->object()->setActive(false);
}
