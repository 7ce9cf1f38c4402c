// Advert.h
// Nobody sells adverts here: a still picture stands for each film. Settings: "host.videos" is "simulate" or "fail";
// "host.videos.loading" and "host.videos.length" say how many seconds they take.
#pragma once

#include <functional>

class Advert
{
public:
    static bool AreThereAny();
    static double LoadingSeconds();
    static void Show(std::function<void()> ended);              // covers the screen for a while
};
