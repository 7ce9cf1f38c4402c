// PhonePage.h
// A page of the phone's services: a title, and lines with what has been reached. It speaks the player's language, which
// whoever knows the texts has to lend it.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

class Font;

class PhonePage
{
public:
    struct Line
    {
        std::string text;
        int64_t reached = 0;
        int64_t needed = 0;                                     // 0: nothing is counted
    };
    // Takes the place of one that is still open. Without a window it closes at once.
    static void Show(const std::string& title, const std::vector<Line>& lines, std::function<void()> closed = [] {});

    struct Speaker
    {
        std::string (*text)(const std::string& key);
        Font* (*letters)();
    };
    static void SetSpeaker(const Speaker& speaker);
    static std::string Text(const std::string& key);            // the key itself when nobody knows it
};
