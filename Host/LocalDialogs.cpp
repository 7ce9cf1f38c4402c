/*
 * Decides when a module may ask the player for a rating or a "like", asks, and remembers the
 * answer in the preferences. create() stores the module's settings and sets the time of the first
 * question. checkShowDialog() compares that time with now, and requestDialog() asks and passes the
 * button on to sendDialogButtonPressed(), which either ends the asking or sets the next time.
 */
#include "Host/LocalDialogs.h"

#include "Engine/Core/Date.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Preferences.h"
#include "Host/FrameworkWrapper.h"

static LocalDialogs sDialogs;
static const PhoneService::Provider<DialogService> provider(sDialogs);

// ---------------------------------------------------------------- What is remembered of a module

static std::string Key(const std::string& module, const char* what) { return "dialog." + module + "." + what; }
static int64_t NextTime(const std::string& module) { return Numbers::ReadInt(Preferences::GetText(Key(module, "next"))).value_or(0); }

static void Remember(const std::string& module, int question, int64_t nextTime)
{
    Preferences::SetInt(Key(module, "question"), question);
    Preferences::SetText(Key(module, "next"), std::to_string(nextTime));
}

std::string LocalDialogs::Find(const std::string& module, const std::string& keyEnding)
{
    // The keys may have any beginning; the first one with this ending counts. The [] adds an empty
    // entry for an unknown module.
    for (const auto& [key, value] : mModules[module])
        if (key.ends_with(keyEnding))
            return value;
    return "";
}

int LocalDialogs::TimeoutOf(const std::string& module, int question)
{
    // Goes back to the nearest earlier question that has a time. With settings for 0 and 1 only,
    // question 4 tries 4, 3 and 2 in vain and takes the time of 1. Without any the wait is 0.
    for (; question >= 0; --question)
        if (const auto seconds = Numbers::ReadInt(Find(module, ".timeout." + std::to_string(question))))
            return static_cast<int>(*seconds);
    return 0;
}

// What an older version has remembered comes with the settings.
bool LocalDialogs::create(const std::string& module, const std::string&, const BackendData& backendData)
{
    mModules[module] = backendData;
    // A value here replaces what the preferences hold. Otherwise the first waiting time is set
    // just once, so that a restart doesn't begin it anew.
    if (const std::string rated = Find(module, ".has.rated"); !rated.empty())
    {
        Preferences::SetInt(Key(module, "done"), rated == "true");
        Remember(module, static_cast<int>(std::max<int64_t>(Numbers::ReadInt(Find(module, ".timeout.index")).value_or(0), 0)),
            Numbers::ReadInt(Find(module, ".next.notification.time")).value_or(0));
    }
    else if (!Preferences::HasKey(Key(module, "next")))
        Remember(module, 0, Date::Now().ToUnix() + TimeoutOf(module, 0));
    return true;
}

// ---------------------------------------------------------------- Asking

bool LocalDialogs::checkShowDialog(const std::string& module, int type)
{
    if (!mModules.contains(module) || Find(module, ".url").empty())        // "yes" would lead nowhere
        return false;
    // A forced dialog passes over an earlier "yes" and the waiting time, but still needs the
    // address checked above.
    return type == kForced || (Preferences::GetInt(Key(module, "done")) == 0 && Date::Now().ToUnix() >= NextTime(module));
}

bool LocalDialogs::requestDialog(const std::string& module, int type)
{
    if (!checkShowDialog(module, type))
        return false;
    std::string yes = Find(module, ".rate.button");
    std::string later = Find(module, ".later.button");
    // Without a text for rating, this is a "like" dialog, and both buttons change together.
    if (yes.empty())
    {
        yes = Find(module, ".like.button");
        later = Find(module, ".back.button");
    }
    const int button = FrameworkWrapper::askPlayer(Find(module, ".title"), Find(module, ".message"), yes, later) == "1" ? kYes : kLater;
    // The answer is stored before the module hears of it, so a check made in response already sees
    // the new state.
    sendDialogButtonPressed(module, button);
    Answer(module, kButtonPressed, { std::to_string(button) });
    return true;
}

void LocalDialogs::sendDialogButtonPressed(const std::string& module, int button)
{
    if (button == kYes)
    {
        Preferences::SetInt(Key(module, "done"), 1);
        return FrameworkWrapper::openURL(Find(module, ".url"));
    }
    // Every button but "yes" counts as "later". After question 0 this stores 1 and waits for the
    // time of question 1.
    const int question = Preferences::GetInt(Key(module, "question")) + 1;
    Remember(module, question, Date::Now().ToUnix() + TimeoutOf(module, question));
}
