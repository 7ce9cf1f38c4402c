/*
 * Builds the parts that bar messages share under one root object: the bar, a title on it, a tap
 * area, and the scale and place on the screen. Sizes are given in the root's own units. Place
 * scales the root by the same factor that Width divides by, so the two cancel out and the bar
 * spans the screen.
 */
#include "Scripts/MessageSystem/MessageBar.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

static float Available() { return Config::GetAvailableScreenHeight(true); }

static float Scale() { return ScreenData::densityScale() * Available(); }

float MessageBar::Width()
{
    // Twice the camera's size is the height it sees. With a size of 5 on 2000 by 1000 pixels it
    // sees 20 across, and at a scale of 0.5 the bar has to be 40 wide.
    const float ratio = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    return ratio * 2 * GlobalGameObjects::UICamera()->size() / Scale();
}

SceneObject* MessageBar::Create(SceneObject& root, float height)
{
    SceneObject* bar = SceneObject::Create("Background", &root);
    StretchBox* box = StretchBox::Create(Width(), height, 0.2f, PopupConfiguration::RewardBackground(), PopupConfiguration::PopupBackgroundMaterial());
    box->PlaceOn(bar, {});
    auto* collider = bar->Add<BoxCollider>();           // takes no taps; arrows keep off it
    const auto fillScreen = [=] {
        box->SetSize(Width(), height);
        // The shift by half of each size keeps the bar's origin in its middle. Width is asked anew
        // on each layout change, while the height stays as it was passed.
        box->transform()->setLocalPosition({ -Width() / 2, -height / 2 });
        collider->setSize({ Width(), height, 0 });
    };
    fillScreen();
    Config::OnLayoutChanged.Add(box, fillScreen);
    return bar;
}

TextBox* MessageBar::CreateTitle(SceneObject& bar, Material* material, const std::string& text)
{
    SceneObject* main = SceneObject::Create("Main", SceneObject::Create("Text", &bar));
    main->transform()->setLocalPosition({ 0, 0, -0.05f });
    return Helper::CreateText(*main, material, text);
}

void MessageBar::Place(SceneObject& message, SceneObject& root, float height)
{
    constexpr float kDepth = 0.75f;                     // behind the counters and the shop, which stay readable
    root.transform()->setLocalScale(Vector3::one() * Scale());
    const float free = static_cast<float>(Screen::Height()) - Config::GetAdHeight(true);
    // The less height is available, the lower the bar. With 2000 pixels, an ad of 200, a height of
    // 0.75 and 0.9 available, its middle is at 1800 * 0.74 = 1332 pixels.
    message.transform()->setPosition(GlobalGameObjects::UICamera()->ScreenToWorld(
        { static_cast<float>(Screen::Width()) / 2, free * (height - 0.1f * (1 - Available())), kDepth }));
    root.SetLayer(LayerID::UI, true);
}

void MessageBar::AddTap(SceneObject& root, Vector3 size, Vector3 center, std::function<void()> tapped)
{
    auto* collider = root.Add<BoxCollider>();
    collider->setSize(size);
    collider->setCenter(center);
    root.Add<ModularInputHandler>();
    auto* button = root.Add<ButtonInputHandler>();
    button->ShouldBounce(false);
    button->UseHitAction(true);
    button->OnInputEnd.Add(std::move(tapped));
}
