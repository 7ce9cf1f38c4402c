// SaveFileSet.h
// The files of one save: the whole game. Whenever the program is killed, either all of them are new afterwards or none is.
//
// Each is first written beside the old one: "plm2_Manager.xml.new". When all are on the disk, the mark "plm2_saved" appears:
// from then on the new ones hold, and take their places. Whoever finds the mark finishes the work. The files that they
// replace stay beside them: "plm2_Manager.xml.last". That's the game to go back to.
//
// A power cut may fill with zeros whatever was written within the last seconds. So only names say what belongs together, and
// a game that's replaced within seconds is none to go back to: the older one stays. Renaming needs no room either: a game
// goes back on a full disk, too.
#pragma once

#include "Engine/Files/Files.h"

class SaveFileSet
{
public:
    SaveFileSet();

    bool Add(const std::string& path, const Bytes& bytes);      // one of the game's own files. False when it couldn't be written
    bool Replace();                                             // all or, when the disk refuses one, none: false

    // False when the disk refuses: the last set holds all the same, but no other can be saved until it succeeds.
    static bool FinishInterrupted();
    static std::string PathToRead(const std::string& path);     // where that file lies as long as the work isn't finished

    // ---- the game to go back to
    static std::string LastPath(const std::string& path);       // of its file; one without a .last belongs to both games
    static void GoBack();                                       // to all of it

private:
    std::vector<std::string> mPaths;
    bool mIsComplete;                                           // all of them could be written
};
