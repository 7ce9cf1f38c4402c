/*
 * Supplies the rating dialog's texts and carries remembered state from the preferences into the
 * module's settings, both before the wrapped connector is created.
 */
#include "DialogManager/RateMeDialog.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Preferences.h"

using namespace kzinternal;

bool RateMeDialog::Create()
{
    SetText("rateme.title", "T_RATING_HEADER");
    SetText("rateme.message", "T_RATING_TEXT");
    SetText("rateme.rate.button", "T_RATING_YES");
    SetText("rateme.later.button", "T_RATING_LATER");
    MigrateOldState();
    return DialogDecorator::Create();
}

void RateMeDialog::MigrateOldState() const
{
    const std::string old = ModuleIdentifier + ".kzinternal.ratemedialog.";
    const std::string hasRated = old + "hasRated";
    const std::string nextTime = old + "nextNotificationTime";
    const std::string timeoutIndex = old + "timeoutIndex";
    // State that is already configured wins, and the old keys then stay untouched.
    if (HasSetting("rateme.has.rated") || !Preferences::HasKey(hasRated))
        return;

    const bool rated = Text::EqualsIgnoringCase(Preferences::GetText(hasRated), "True");
    const std::string next = Preferences::GetText(nextTime);           // with parts of seconds
    // Only whole seconds are kept: "1400000000.25" gives 1400000000. Without a point the whole
    // text is read, and an unreadable one counts as 0.
    const int64_t time = Numbers::ReadInt(next.substr(0, next.find('.'))).value_or(0);
    const int index = Preferences::GetInt(timeoutIndex, -1);
    // Not rated, time 0 and index -1 together say nothing, so they aren't handed on. The old keys
    // are deleted all the same, which ends the migration.
    if (rated || time != 0 || index >= 0)
    {
        Set("rateme.has.rated", rated ? "true" : "false");
        Set("rateme.next.notification.time", std::to_string(time));
        Set("rateme.timeout.index", std::to_string(index));
    }
    for (const std::string& key : { hasRated, nextTime, timeoutIndex })
        Preferences::DeleteKey(key);
}
