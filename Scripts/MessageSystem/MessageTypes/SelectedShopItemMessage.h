// SelectedShopItemMessage.h
// Which item of the shop the player is about to use. It stays as long as that item is selected; a tap lets go of it.
#pragma once

#include "Scripts/MessageSystem/MessageTypes/TextWithIconMessage.h"

class SelectedShopItemMessage : public TextWithIconMessage
{
protected:
    void Update() override;
    void OnTapped() override;
    SceneObject* CreateIcon() override;

private:
    static const ComponentClass<SelectedShopItemMessage> registered;
};
