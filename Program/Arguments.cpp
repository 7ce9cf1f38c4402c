/*
 * Turns the command line into the fields of Arguments. Read goes through the words, settles the
 * options that stand alone, and gives the others to Take with the word behind them. Take checks
 * the value and keeps it, or applies it at once to the files or settings. The first problem ends
 * the reading, and what was taken before it stays.
 */
#include "Program/Arguments.h"

#include "Engine/Files/Files.h"
#include "Engine/Files/Preferences.h"

#include <cstdio>

static constexpr char kText[] =
#include "Program/Usage.txt"
    ;
const char* const Arguments::kUsage = kText + 1;        // it begins with a line's end

std::string Arguments::Read(int count, const char* const* given)
{
    for (int i = 1; i < count; ++i)
    {
        // In "--frames 60 --help" the 60 is used up as a value, so --help comes next. An option at
        // the very end gets an empty value.
        const std::string option = given[i];
        if (option == "--help" || option == "-h")
            help = true;
        else if (option == "--development")
            engine.development = true;
        else if (const std::string problem = Take(option, i + 1 < count ? given[++i] : ""); !problem.empty())
            return problem;
    }
    return "";
}

std::string Arguments::Take(const std::string& option, const std::string& value)
{
    char rest = 0;                                      // nothing may stand behind the numbers
    if (option == "--size")
    {
        // "1280x720" fills two fields; "1280x720p" fills rest too, which makes three, and is
        // refused.
        const bool isSize = std::sscanf(value.c_str(), "%dx%d%c", &engine.width, &engine.height, &rest) == 2 && engine.width > 0 && engine.height > 0;
        return isSize ? "" : "A size is written as 1280x720, not '" + value + "'.";
    }
    if (option == "--frames")
    {
        const bool isNumber = std::sscanf(value.c_str(), "%d%c", &frames, &rest) == 1 && frames > 0;
        return isNumber ? "" : "The number of frames is a whole one from 1 on, not '" + value + "'.";
    }
    if (option == "--scene")
    {
        scene = value;
        return Files::Exists(Files::AssetsFolder() + "Scenes/" + scene + ".json") ? "" : "There's no scene '" + value + "'.";
    }
    if (option == "--set")
    {
        const size_t equals = value.find('=');
        // Only the first sign parts them: "a=b=c" sets a to "b=c", and "a=" sets it to nothing.
        if (equals == std::string::npos)
            return "A setting is written as KEY=VALUE, not '" + value + "'.";
        Settings::Override(value.substr(0, equals), value.substr(equals + 1));
        return "";
    }
    // Asked before the empty value, so that a mistyped last option is called unknown.
    if (option != "--data" && option != "--picture")
        return "There's no option '" + option + "'.";
    if (value.empty())
        return "Something has to follow '" + option + "'.";
    option == "--data" ? Files::SetDataFolder(value) : void(picture = value);
    return "";
}
