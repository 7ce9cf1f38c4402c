// SavedObject.h
// One object of a save file, as it was read.
#pragma once

#include <string>
#include <utility>
#include <vector>

struct SavedObject
{
    using Values = std::vector<std::pair<std::string, std::string>>;
    struct SavedComponent
    {
        std::string className;
        Values properties;
    };

    std::string elementName;
    Values identity;
    std::vector<SavedComponent> components;
    std::string damage;                         // what is wrong with its text; empty when nothing is

    std::string Name() const;                                   // of the scene object, as far as an element can carry it
    std::string Identity(const std::string& name) const;        // empty when missing

    // The objects of a file's text, in its order. Where the text is broken, only the objects there are damaged;
    // 'problem' tells what is wrong first, and is left alone when nothing is.
    static std::vector<SavedObject> ReadAll(const std::string& text, std::string& problem);
    static bool IsSave(const std::string& text);                // plain, not encrypted
};
