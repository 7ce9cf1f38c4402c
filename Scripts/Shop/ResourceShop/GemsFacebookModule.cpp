/*
 * Adds a gem picture and an amount to the plain button, and swaps everything for one picture once
 * the offer is used up. Whether it still stands is asked from the DialogManager when needed, not
 * stored here.
 */
#include "Scripts/Shop/ResourceShop/GemsFacebookModule.h"

#include "DialogManager/DialogManager.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/DialogSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Shop/ResourceShop/FlexGridLayout.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

using kzutil::DialogManager;

const ComponentClass<GemsFacebookModule> GemsFacebookModule::registered = ComponentClass<GemsFacebookModule>("GemsFacebookModule")
    .Base<GemsModul>()
    .Field("backgroundClicked", &GemsFacebookModule::backgroundClicked);

bool GemsFacebookModule::IsOffered()
{
    return DialogManager::Instance()->CheckShowDialog(DialogManager::RequestType::DIALOG_REQUEST_TYPE_DEFAULT, Config::FACEBOOK_DIALOG_MODULE_IDENTIFIER);
}

// What the player gets stands beside the words.
void GemsFacebookModule::InitModule()
{
    // Comes first, as it creates mRoot.
    GemsModul::InitModule();
    const ResourceDisplay::ResourceGraphics& gems = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(Resource::Gem);
    AddPicture(*mRoot, "Gem", gems.simpleIcon, 0.28f, { 1.05f, 0, -0.2f });
    AddText(*mRoot, "Amount", std::to_string(DialogSystem::GEMS_FOR_FACEBOOK_LIKE), gems.priceMaterial, { 0.2f, 0.2f }, { 0.8f, 0, -0.2f });
    if (!IsOffered())
        ShowUsedLook();
}

void GemsFacebookModule::ShowUsedLook()
{
    // Hides the children but not the root, which carries the button, so clicks still arrive. The
    // new picture is added after the loop, or it would be hidden too.
    for (int i = 0; i < mRoot->childCount(); ++i)
        mRoot->Child(i)->setActive(false);
    AddPicture(*mRoot, "Clicked", backgroundClicked, 0.9f * GridHeight, {});
}

void GemsFacebookModule::OnClicked()
{
    // Asked before the press is sent, since that may change the answer. The press is passed on in
    // either case; the new look and the reward need a standing offer.
    const bool isOffered = IsOffered();
    DialogManager::Instance()->SendDialogButtonPressed(DialogManager::kYes, Config::FACEBOOK_DIALOG_MODULE_IDENTIFIER);
    if (!isOffered)
        return;
    ShowUsedLook();
    if (DialogSystem* dialogs = GlobalGameObjects::DialogSystem())
        dialogs->AddFacebookReward();
}
