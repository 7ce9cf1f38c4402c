/*
 * Takes a banner from its making to its end. Initialize builds the background, sets the opacity,
 * makes the banner tappable and starts the fade in; Update counts timeActive down in real time and
 * starts the fade out when it drops below zero. That fade ends in RemoveObject, which a tap calls
 * directly, without fading. timeActive needs its value before the countdown starts, as it is 0 by
 * default.
 */
#include "Scripts/MessageSystem/IMessageType.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/Player/Experience/ExperienceDisplay.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

const ComponentClass<IMessageType> IMessageType::registered = ComponentClass<IMessageType>("IMessageType");

// Text takes its opacity from a shader value, other renderers from the alpha of the material's
// colour, whose red, green and blue stay as they are.
static void SetOpacity(Renderer& renderer, float opacity)
{
    Material& material = *renderer.material();
    if (As<TextBox>(&renderer))
        return material.Set(ShaderID::Alpha, opacity);
    Color color = material.color();
    color.a = opacity;
    material.setColor(color);
}

void IMessageType::Initialize()
{
    // This has to come first: InitializeRenderer looks for the renderers it makes, and
    // AddInputComponents measures mBackgroundRenderer.
    CreateBackground();
    InitializeRenderer();
    AddInputComponents();
    StartRoutine(InitialCoroutine());
}

Camera* IMessageType::ReferenceCamera() const { return GlobalGameObjects::UICamera(); }

StretchBox* IMessageType::CreateBackground()
{
    constexpr Vector2 kSize = { 1.2f, 0.25f };
    object()->setLayer(LayerID::UI);
    StretchBox* box = StretchBox::Create(kSize.x, kSize.y, 0.2f, GlobalGameObjects::MessageSystem()->defaultBackground,
        PopupConfiguration::PopupBackgroundMaterial())
                          ->PlaceOn(object(), -kSize / 2);
    box->object()->setName("Background");
    mBackgroundRenderer = box->Get<MeshRenderer>();
    const ExperienceDisplay* bar = GlobalGameObjects::ExperienceDisplay();
    // Without a bar the banner stays where it is. With one, its middle goes 0.125 + 0.1 = 0.225
    // below the bar's target, which leaves a gap of 0.1 above its upper edge.
    if (bar)
        transform()->setPosition(bar->GetTargetPosition(false) - Vector3(0, kSize.y / 2 + 0.1f));
    return box;
}

void IMessageType::InitializeRenderer()
{
    // Invisible with 3 or more seconds left, half visible with 2, fully visible with 1 or less.
    const float opacity = Clamp(3 - timeActive, 0.f, 2.f) / 2;
    for (Renderer* renderer : object()->AllInChildren<Renderer>(Inactive::Include))
        SetOpacity(*renderer, opacity);
}

void IMessageType::AddInputComponents()
{
    object()->Add<BoxCollider>()->setSize(mBackgroundRenderer->bounds().size());
    object()->Add<ModularInputHandler>();
    object()->Add<ButtonInputHandler>()->OnInputEnd.Add(this, &IMessageType::OnTapped);
}

void IMessageType::Update()
{
    // A pause holds the countdown, not a fade that is already running.
    if (mPaused)
        return;
    timeActive -= RealTimesystem::RealDeltaTime();
    // The exchange sets the flag and returns its old value, so the fade out starts once though the
    // time stays below zero.
    if (timeActive < 0 && !std::exchange(mIsRemoving, true))
        StartRoutine(EndingCoroutine());
}

Routine IMessageType::Fade(float from, float to)
{
    const std::vector<Renderer*> found = object()->AllInChildren<Renderer>();
    // A renderer may be destroyed between two frames of the fade, so references are kept and
    // tested before each use.
    const std::vector<Ref<Renderer>> renderers(found.begin(), found.end());
    const float duration = GlobalGameObjects::MessageSystem()->fadeDuration;
    for (float time = 0; time < duration;)
    {
        time += RealTimesystem::RealDeltaTime();
        for (const Ref<Renderer>& renderer : renderers)
            if (renderer)
                SetOpacity(*renderer, from + (to - from) * std::min(time / duration, 1.f));
        co_await EndOfFrame();
    }
}

Routine IMessageType::InitialCoroutine() { co_await Fade(0, 1); }

Routine IMessageType::EndingCoroutine()
{
    co_await Fade(1, 0);
    RemoveObject();
}

void IMessageType::RemoveObject()
{
    // A tap can come in the middle of a fade, so the routines end before the object goes.
    StopAllRoutines();
    Destroy(object());
}
