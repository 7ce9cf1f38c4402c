// PopupGoogleGiftOverview.h
// Gifts and wishes of friends, two in a row. A gift is taken, a wish is paid; what the player is short of he may pay with
// gems first. While the service is asked, a spinner turns on the button that was pressed.
#pragma once

#include "Scripts/Menu/Popups/PopupAttributes.h"
#include "Scripts/Menu/Popups/PopupScrolledPage.h"
#include "Scripts/Social/RequestDisplay.h"

class SpriteRenderer;

class PopupGoogleGiftOverview : public PopupScrolledPage, public PopupSupportsResourceBarAttribute
{
public:
    static Popup* Create(const PopupQueue::PopupGoogleGiftOverviewParameters& parameters);

    void ClosePopup() override { RemovePopup(object()); }

protected:
    void Update() override;
    void Destroyed() override;

private:
    static const ComponentClass<PopupGoogleGiftOverview> registered;

    struct Answer                                       // a button
    {
        Ref<SceneObject> button;
        Ref<SpriteRenderer> spinner;
        Ref<SpriteRenderer> success;
    };
    struct Entry
    {
        RequestManager::SocialRequest request;
        Answer accept;
        Answer dismiss;
    };

    void Subscribe();
    void CreateEntry(SceneObject& content, const RequestHandlerQueueItem& item, Vector2 corner);
    void CreateAvatar(SceneObject& entry, const RequestManager::Gaming::Player& sender);
    void CreateResources(SceneObject& entry, const Request& content);
    Answer CreateButton(SceneObject& entry, const char* name, const char* textKey, Color color, float x, std::function<void()> pressed);
    TextBox* CreateLine(SceneObject& entry, const char* name, const std::string& text, Vector2 place, Vector2 size);

    void Accept(size_t index);
    void PayWithGems(const RequestManager::SocialRequest& request, const std::vector<CurrencyPrices>& price);
    void Dismiss(size_t index);
    void Wait(Entry& entry, Answer& pressed);
    InputHandler* FindNextToAccept() const;
    void OnAnswered(const RequestManager::SocialRequest& request, bool success);
    void Reopen();

    std::vector<Entry> mEntries;
    Ref<Material> mClipped;                             // of all pictures on the list
};
