// SaveFileSet.h
// The files of one save. They belong together: whenever the program is killed, either all of them are
// new afterwards or none is.
//
// Each file is first written beside the old one. A list of them then says that the new ones hold, and
// they take their places; whoever finds such a list finishes the work.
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

private:
    std::vector<std::string> mNames;
    bool mIsComplete = true;                                    // all of them could be written
};
