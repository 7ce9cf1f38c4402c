// RateMeDialog.h
// Asks the player to rate the game. What an older version of the game has remembered about it is handed on, once.
#pragma once

#include "DialogManager/DialogDecorator.h"

namespace kzinternal
{
class RateMeDialog : public DialogDecorator
{
public:
    using DialogDecorator::DialogDecorator;
    bool Create() override;

private:
    void MigrateOldState() const;
};
}
