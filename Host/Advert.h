// Advert.h
// Nobody sells adverts here: a still picture stands for each film. It has the screen, all input and the game's time for
// itself until it ends or the player leaves it. Settings: "host.videos" is "simulate" or "fail"; "host.videos.loading" and
// "host.videos.length" say how many seconds they take.
#pragma once

#include <functional>

class Advert
{
public:
    static constexpr int LONGEST = 150;                         // seconds; the game gives a film up after 180

    static bool AreThereAny();
    static double LoadingSeconds();
    static void Show(std::function<void(bool isLeft)> ended);        // the player has seen enough
};
