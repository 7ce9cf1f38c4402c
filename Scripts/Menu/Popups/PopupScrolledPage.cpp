/*
 * Puts long content into a box and links three things that move it: the scroll module, the
 * scrollbar and calls to ForceScroll. CreateTextBox has to run before AfterUpdate or ClosePopup
 * need the box and its module. Materials given to CutOff receive the box's matrix at each update.
 */
#include "Scripts/Menu/Popups/PopupScrolledPage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/Scrollbar.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

using Look = PopupConfiguration;

const ComponentClass<PopupScrolledPage> PopupScrolledPage::registered = ComponentClass<PopupScrolledPage>("PopupScrolledPage").Base<PopupSettingsPage>();

void PopupScrolledPage::CreateTextBox(Rect box, SceneObject& content, float length)
{
    constexpr float kOvershoot = 0.5f;
    constexpr float kBarWidth = 0.06f;
    StretchBox* window = StretchBox::Create(box.width, box.height, 0.1f, Look::SettingsSliderBackground(), Look::PopupBackgroundMaterial(), true)
                             ->PlaceOn(object(), { box.x, box.y, -0.05f });
    window->SetColor(CREAM);
    window->AddCollider();
    mBox = window->object();
    mBox->setName("TextBox");
    mBox->Add<ModularInputHandler>()->offerToGamepad = false;      // the stick scrolls it from anywhere
    content.SetParent(object(), Keep::Local);
    // The content's origin goes to the upper left corner of the box, inside the margin, and the
    // content extends downwards.
    content.transform()->setLocalPosition({ box.x + MARGIN, box.yMax() - MARGIN, -0.1f });

    SceneObject* bar = SceneObject::Create("Scrollbar", object());
    bar->transform()->setLocalPosition({ box.xMax() + 0.05f, box.y, -0.1f });
    auto* scrollbar = bar->Add<Scrollbar>();
    scrollbar->Init({ kBarWidth, box.height }, length + 2 * MARGIN, InputHandler::PRIORITY_HUD_POPUPS, 0.025f, Look::StatisticsScrollbarBack(), TRACK,
        Look::StatisticsScollbarFront(), Color::white(), Look::SettingsProgressbarMaterial(), [this](float value) { ForceScroll(value); });
    for (InputHandler* handler : bar->AllInChildren<InputHandler>(Inactive::Include))
        handler->offerToGamepad = false;

    // How far the content can travel. A length of 2 in a box 1.2 high gives 2 + 0.14 - 1.2 = 0.94;
    // content that fits gives 0.
    const float hidden = std::max(length + 2 * MARGIN - box.height, 0.f);
    mScrollModule = mBox->Add<ScrollAreaModule>();
    mScrollModule->Init(content, ScrollAreaModule::ScrollDirection::kScrollVertical, kOvershoot, hidden, scrollbar, true);
    mScrollModule->PauseUpdate(true);
}

void PopupScrolledPage::ForceScroll(float value)
{
    // The scrollbar gets its callback before the module is made, so a call that early does
    // nothing.
    if (mScrollModule)
        mScrollModule->ForcePosition(value);
}

void PopupScrolledPage::CutOff(Material* textMaterial) { mTextMaterials.push_back(textMaterial); }

// The page grows, shrinks and moves, and the edge with it.
void PopupScrolledPage::AfterUpdate()
{
    // The matrix takes world positions into the box's own space, so it is out of date as soon as
    // the box moves.
    for (Material* material : mTextMaterials)
        material->Set(ShaderID::Matrix, mBox->transform()->worldToLocal());
}

void PopupScrolledPage::ClosePopup()
{
    if (CanProcessInputs())
        mScrollModule->PauseUpdate(true);
    PopupSettingsPage::ClosePopup();
}
