// SaveFileSet.h
// The files of one save. They belong together: whenever the program is killed, either all of them are
// new afterwards or none is.
//
// Each file is first written beside the old one. A list of them then says that the new ones hold, and
// they take their places; whoever finds such a list finishes the work.
//
// The files that they replace stay beside them until the next save: "plm2_Manager.xml.last". That's the set to go back
// to when the newest one can't be read.
#pragma once

#include "Engine/Files/Files.h"

class SaveFileSet
{
public:
    SaveFileSet() { FinishInterrupted(); }

    bool Add(const std::string& path, const Bytes& bytes);      // below the internal folder. False when it couldn't be written
    void Remove(const std::string& path);                       // with the others
    bool Replace();                                             // all or, when one couldn't be written, none: false

    static void FinishInterrupted();

    // ---- the set before
    static std::string ReplacedPath(const std::string& path);           // the file that the one of this path replaced
    static std::string PathInLastSet(const std::string& path);          // the same for files of the newest set; others haven't changed since
    static bool RestoreLast();                                          // all of it or, when it can't be written, nothing: false

private:
    std::vector<std::string> mNames;
    std::vector<std::string> mWritten;                          // where they wait
    bool mIsComplete = true;                                    // all of them could be written
};
