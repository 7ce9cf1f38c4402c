// SaveFileSet.h
// The files of one save. They belong together: whenever the program is killed, either all of them are
// new afterwards or none is.
//
// Each file is first written beside the old one. A list of them then says that the new ones hold, and
// they take their places; whoever finds such a list finishes the work.
//
// The files that they replace stay beside them until the next save: "plm2_Manager.xml.last". That's the set to go back
// to when the newest one can't be read. Going back only renames files: there's room for that on a full disk, too.
#pragma once

#include "Engine/Files/Files.h"

class SaveFileSet
{
public:
    SaveFileSet() : mIsComplete(FinishInterrupted()) {}

    bool Add(const std::string& path, const Bytes& bytes);      // below the internal folder. False when it couldn't be written
    void Remove(const std::string& path);                       // with the others
    bool Replace();                                             // all or, when the disk refuses one, none: false

    // False when the disk refuses: no other set can be saved until it succeeds.
    static bool FinishInterrupted();
    static std::string PathToRead(const std::string& path);     // where that file lies as long as the work isn't finished

    // ---- the set before
    static std::string ReplacedPath(const std::string& path);           // the file that the one of this path replaced
    static std::string PathInLastSet(const std::string& path);          // the same for files of the newest set; others haven't changed since
    static bool IsRemoved(const std::string& path);                     // by the newest set
    static void GoBack();                                               // to all of it

private:
    static bool PutBack(const std::string& list);

    std::vector<std::string> mNames;
    std::vector<std::string> mWritten;                          // where they wait
    bool mIsComplete;                                           // all of them could be written
};
