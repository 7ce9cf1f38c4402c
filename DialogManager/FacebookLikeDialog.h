// FacebookLikeDialog.h
// Asks the player to like the maker's page. Its address comes with the configuration.
#pragma once

#include "DialogManager/DialogDecorator.h"

namespace kzinternal
{
class FacebookLikeDialog : public DialogDecorator
{
public:
    using DialogDecorator::DialogDecorator;
    bool Create() override;
};
}
