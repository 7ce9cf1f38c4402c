#include "Scripts/General/SocialGamingDelegate.h"

#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Interact/InputMaster.h"

void SocialGamingDelegate::OnSocialGamingUIClosed(const std::string&)
{
    if (InputMaster* input = GlobalGameObjects::InputMaster())
        input->BlockGamePadInput(false);
}
