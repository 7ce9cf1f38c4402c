/*
 * Shows how many frames were drawn in the last second. Start builds the text once and leaves it
 * hidden; ToggleDisplay turns it on or off and, when on, starts UpdateGUI. That routine runs once
 * a frame and ends by itself when the text is hidden. Without an interface camera there is no
 * text, and toggling does nothing.
 */
#include "Scripts/DebugStuff/DebugOutput.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"

const ComponentClass<DebugOutput> DebugOutput::registered =
    ComponentClass<DebugOutput>("DebugOutput").Field("textMaterial", &DebugOutput::textMaterial);

void DebugOutput::Start()
{
    static constexpr float kHeight = 0.08f;
    const Camera* camera = GlobalGameObjects::UICamera();
    if (!camera)
        return;
    SceneObject* display = SceneObject::Create("FPS_Display", object());
    display->setLayer(LayerID::UI);
    display->transform()->setPosition(camera->ViewportToWorld({ 0.995f, 0, camera->nearPlane() + 1 }));
    mFpsText = Helper::CreateText(*display, textMaterial, Format("{0} FPS", 0));
    // Makes the text 0.08 high whatever the font's size: a mesh 2 high is scaled by 0.04. The mesh
    // must exist before it can be measured.
    display->transform()->setLocalScale(Vector3::one() * (kHeight / mFpsText->meshBounds().size().y));
    mFpsText->setAnchorX(TextBox::AnchorX::kRight);
    mFpsText->setAnchorY(TextBox::AnchorY::kBottom);
    mFpsText->setAlignment(TextBox::Alignment::kRight);
    mFpsText->setWidth(mFpsText->meshBounds().size().x + 0.25f);
    mFpsText->setWordWrap(false);               // there may be more digits
    display->setActive(false);
}

void DebugOutput::ToggleDisplay()
{
    if (!mFpsText)
        return;
    SceneObject* display = mFpsText->object();
    display->setActive(!display->active());
    frames.clear();
    if (display->active())
        StartRoutine(UpdateGUI());
}

Routine DebugOutput::UpdateGUI()
{
    while (mFpsText && mFpsText->object()->active())
    {
        const size_t before = frames.size();
        const float now = Time::RealNow();
        frames.push_back(now);
        // At 10.0 seconds a frame of 9.0 goes and one of 9.1 stays. The current frame was just
        // added, so the count is at least 1.
        std::erase_if(frames, [now](float drawn) { return drawn <= now - 1; });
        if (frames.size() != before)
            mFpsText->setText(Format("{0} FPS", frames.size()));
        co_await NextFrame();
    }
}
