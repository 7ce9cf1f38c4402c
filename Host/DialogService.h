// DialogService.h
// The phone knows when it's time to ask the player for something: a rating, a "like". The module comes first.
// It may ask with a dialog of its own, or hears which button of the game's dialog was pressed.
#pragma once

#include "Host/PhoneService.h"

class DialogService : public PhoneService
{
public:
    enum AnswerNumber
    {
        kButtonPressed = 0,             // which one, in the service's own dialog
    };
    enum Button
    {
        kYes = 0,                       // opens the page that the dialog is about
        kLater = 1,
    };
    enum RequestType
    {
        kDefault = 0,
        kCustom = 1,
        kForced = 2,                    // also before its time
    };

    virtual bool requestDialog(const std::string&, int) { return false; }       // false: it isn't shown
    virtual bool checkShowDialog(const std::string&, int) { return false; }     // is it time?
    virtual void sendDialogButtonPressed(const std::string&, int) {}
};
