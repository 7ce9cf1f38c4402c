/*
 * Shows a picture in place of a film and counts its time down until the callback is due. Show
 * takes the length from the settings, held between 0 and LONGEST, and hands the callback to Begin.
 * Passing then writes the remaining seconds into the clock, takes off those that went by, and ends
 * with false, "not left", once none remain.
 */
#include "Host/Advert.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Files/Preferences.h"
#include "Engine/Text/TextBox.h"
#include "Host/ScreenOwner.h"

#include <algorithm>
#include <cmath>

namespace
{
class Film final : public ScreenOwner
{
public:
    static void Show(Ended ended)
    {
        Film* film = Picture("Prefabs/Advert")->Add<Film>();
        film->mLeft = static_cast<float>(std::clamp(Settings::Int("host.videos.length", 3), 0, Advert::LONGEST));
        film->Begin(std::move(ended));
    }

protected:
    void Passing(float seconds) override
    {
        if (SceneObject* clock = object()->FindNamed("Seconds"))
        {
            clock->transform()->setLocalPosition({ CORNER - Side(), 1 - CORNER, 0 });
            // Rounded up: 2.1 seconds left read as 3, and 0 doesn't appear while time remains.
            clock->FindNamed("Number")->Get<TextBox>()->setText(std::to_string(std::lround(std::ceil(mLeft))));
        }
        if ((mLeft -= seconds) <= 0)
            End(false);
    }

private:
    static const ComponentClass<Film> registered;

    float mLeft = 0;                                            // seconds
};

const ComponentClass<Film> Film::registered = ComponentClass<Film>("Film");
}

bool Advert::AreThereAny() { return Settings::Text("host.videos", "simulate") != "fail"; }
double Advert::LoadingSeconds() { return Settings::Int("host.videos.loading", 1); }
void Advert::Show(std::function<void(bool)> ended) { Film::Show(std::move(ended)); }
