// PopupSettings.h
// The settings, and the pause of the game: the volumes, the way to everything that can be looked up or set, and the
// way home. What opens from here takes its place, and brings it back.
#pragma once

#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Menu/Popups/PopupSettingsPage.h"

class Slider;

class PopupSettings : public PopupSettingsPage
{
public:
    static Popup* Create(const PopupQueue::PopupSettingsParameters& parameters);
    // The texts, with that many line breaks between them.
    static std::string CombineTexts(int lineBreaks, const std::vector<std::string>& keys);

    void ClosePopup() override;

protected:
    void AppFocus(bool focused) override;

private:
    enum class Side
    {
        kLeft,
        kRight,
    };
    using Pressed = void (PopupSettings::*)();
    static const ComponentClass<PopupSettings> registered;

    void CreateButtons();
    void CreateButton(const char* name, Sprite* icon, Pressed pressed, Side side, float height);
    void CreateSliders();
    Slider* CreateSlider(SceneObject& box, const char* name, Sprite* icon, float height, void (*setVolume)(float), float volume);
    void CreateServiceBar();
    void OpenServicePage(void (*show)());
    Routine GivePadBack();
    void OpenLeaderboard();
    void OpenAchievements();
    void OpenCloudStorage();

    // Two quick presses must not lead to two places: only the first one counts.
    bool Leave();
    template <class Dialog> void OpenInstead(std::shared_ptr<PopupQueue::PopupParameters> parameters);
    template <class Dialog> Pressed IfThereIs(Pressed pressed) const;
    void OpenStatisticsPopup();
    void OpenNotificationsPopup();
    void OpenInfoPopup();
    void OpenHelpPopup();
    void OpenMainMenu();
    void OpenCheats();

    bool buttonPress = false;
    bool mIsPageOpen = false;                           // of the social-gaming service
};
