// ReceivedRequestPanel.h
// Asks the player at once what to do with a gift or a wish, where the game has no button for them. Who leaves it
// without an answer is asked another time.
#pragma once

#include "Scripts/Menu/Popups/PopupOK.h"
#include "Scripts/Social/ResourcePackage.h"

#include <map>

struct ReceivedRequestPanelParameters : PopupQueue::PopupParameters
{
    bool Compare(const PopupParameters&) const override { return false; }       // each request is asked about

    Request request;
    bool isWish = false;
    PopupQueue::Action acceptHandler;
    PopupQueue::Action dismissHandler;
    PopupQueue::Action laterHandler;
};

class ReceivedRequestPanel : public PopupOK
{
public:
    static Popup* Create(const ReceivedRequestPanelParameters& parameters);

    void SetRequest(const Request& request, Action acceptHandler, Action dismissHandler, Action laterHandler, bool isWish);
    void Accept() { Answer(mAcceptHandler); }
    void Dismiss() { Answer(mDismissHandler); }
    void Later() { Answer(mLaterHandler); }

private:
    static const ComponentClass<ReceivedRequestPanel> registered;

    Row CreateTitle();
    Row CreateAmounts();
    Row CreateButtons();
    bool CanAccept() const;                             // a wish takes what it asks for
    void Answer(const Action& handler);

    Request mRequest;
    bool mIsWish = false;
    Action mAcceptHandler;
    Action mDismissHandler;
    Action mLaterHandler;
    Ref<TextBox> titleText;
    std::map<Resource, Ref<TextBox>> amountTexts;
    Ref<SceneObject> acceptButton;
};
