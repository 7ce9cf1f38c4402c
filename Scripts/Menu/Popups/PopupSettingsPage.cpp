/*
 * Builds the frame that a page of this kind stands in, puts it in the middle of the free part of
 * the screen and leads back to the settings when it closes. BuildFrame comes first: it stores the
 * size, the place the page grows out of and whether the game is in its menu state. PlaceInMiddle
 * reads the size and that state to scale and centre the finished page, and ClosePopup hands the
 * same state on to the settings.
 */
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/MeshRenderer.h"
#include "Engine/Graphics/Screen.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/MainMenuController.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupSettingsPage> PopupSettingsPage::registered = ComponentClass<PopupSettingsPage>("PopupSettingsPage").Base<Popup>();

void PopupSettingsPage::BuildFrame(const Frame& frame, const std::string& headline, SceneObject* target)
{
    constexpr Color kPaper = { 240 / 255.f, 238 / 255.f, 190 / 255.f };
    mSize = frame.size;
    isMainmenu = GlobalGameObjects::StateHandler()->GetState() == StateHandler::State::Menu;
    // The base's method is named outright, because this class's own override answers
    // screenPosition, the very value that is being set here.
    screenPosition = target ? target->transform()->position() : Popup::GetPositionForRootObject();

    Material* material = Look::PopupBackgroundMaterial();
    StretchBox* back = StretchBox::Create(mSize.x, mSize.y, 2 * BORDER, frame.back ? frame.back : Look::SettingsBackgroundBack(), material)->PlaceOn(object(), {});
    customInputPreventer = back->Get<MeshRenderer>();
    StretchBox::Create(mSize.x, mSize.y, 2 * BORDER, frame.front ? frame.front : Look::SettingsBackgroundFront(), material)
        ->PlaceOn(object(), { 0, 0, -0.02f })
        ->SetColor(kPaper);

    SceneObject* title = CreateHeadline(frame.headlineSize, headline, frame.icon, frame.color, 0.1f);
    title->SetParent(object(), Keep::Local);
    // The parts are stacked by z: wood at 0, paper at -0.02, close button at -0.05, headline at
    // -0.075. A new part needs a z of its own between these, or it shares a plane with another.
    title->transform()->setLocalPosition({ mSize.x / 2, mSize.y - frame.headlineSize.y - 0.15f * BORDER, -0.075f });

    if (!frame.closeButton)
        return;
    SceneObject* close = CreateCloseButton(frame.closeButton, [this] { ClosePopup(); }, object(), frame.color);
    close->transform()->setLocalPosition({ mSize.x - BORDER / 6, mSize.y - BORDER / 6, -0.05f });
    close->transform()->setLocalScale(Vector3::one() * BORDER);
}

// Of what an advert leaves free.
void PopupSettingsPage::PlaceInMiddle()
{
    const float scale = ScreenData::densityScale() * (isMainmenu ? 1 : Config::GetAvailableScreenHeight(true));
    const float height = static_cast<float>(Screen::Height()) - (isMainmenu ? 0 : Config::GetAdHeight(true));
    // With a screen 1000 high and an advert of 100, the middle lies at 450 instead of 500. In the
    // main menu no advert is deducted.
    const Vector3 middle = GlobalGameObjects::UICamera()->ScreenToWorld({ static_cast<float>(Screen::Width()) / 2, height / 2, 1 });
    transform()->setLocalScale(Vector3::one() * scale);
    // The origin is the lower left corner, so the page moves back by half its scaled size: 2.6
    // wide at scale 0.5 gives 0.65 to the left.
    transform()->setPosition(middle - Vector3(mSize * (scale / 2)));
    object()->SetLayer(LayerID::UI, true);
}

void PopupSettingsPage::ClosePopup()
{
    if (!CanProcessInputs())
        return;
    // Uses the state stored by BuildFrame, not the one the game is in now.
    GlobalGameObjects::MainMenuController()->OpenSettingsMenu(isMainmenu, true);
    RemovePopup(object());
}
