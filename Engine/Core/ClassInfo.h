// ClassInfo.h
// A class of the game as a value: a map key, an argument, a name in data and saves. Classes
// register themselves in their own source file with the builders of ComponentClass.h.
#pragma once

#include <compare>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

class EngineObject;
struct ClassData;
struct FieldData;
struct SavedProperty;
template <class T> class ComponentClass;
template <class T> class AssetClass;
template <class T> class PlainClass;
template <class T> class RecordClass;

class ClassInfo
{
public:
    ClassInfo() = default;                              // none
    explicit ClassInfo(const ClassData* data) : mData(data) {}

    template <class T> static ClassInfo Of() { return OfType(typeid(T)); }
    static ClassInfo OfType(const std::type_info& type);
    // For classes that are only declared where they are named; none when nobody has registered such a class.
    template <class T> static ClassInfo OfDeclared()
    {
        static const ClassInfo info = (static_cast<void>(&sNamed<T>), OfPointer(typeid(T*)));
        return info;
    }
    // What was asked for by a declaration, anywhere in the program, and is registered nowhere: misspelt, or renamed since.
    static std::vector<std::string> Unregistered();

    // By full or short name, but only a class at or below 'base'; none when there is no such class.
    static ClassInfo Find(std::string_view name, ClassInfo base);
    template <class Base> static ClassInfo Find(std::string_view name) { return Find(name, Of<Base>()); }

    // The classes below 'base' that can be made, by rank, then by name ignoring case.
    static std::vector<ClassInfo> List(ClassInfo base);
    template <class Base> static std::vector<ClassInfo> List() { return List(Of<Base>()); }

    const std::string& name() const;                    // with namespace: "Cloud.CloudMaster"
    const std::string& shortName() const;               // "CloudMaster"
    ClassInfo base() const;
    int rank() const;
    bool canBeMade() const;

    bool Is(ClassInfo other) const;                     // this class, one below it, or a class with that interface
    template <class T> bool Is() const { return Is(Of<T>()); }

    // A new object of a plain class; the caller owns it. None for components and assets: those are made by the engine.
    template <class T> T* Make() const { return static_cast<T*>(MakePlain(Of<T>())); }

    // Own fields and saved properties first, then those of the bases.
    std::vector<const FieldData*> Fields() const;
    std::vector<const SavedProperty*> Saved() const;
    const SavedProperty* FindSaved(std::string_view property) const;

    const ClassData* data() const { return mData; }
    explicit operator bool() const { return mData != nullptr; }
    bool operator==(const ClassInfo&) const = default;
    std::strong_ordering operator<=>(const ClassInfo& other) const;     // by name

private:
    static ClassInfo OfPointer(const std::type_info& pointer);
    static bool NotePointer(const std::type_info& pointer);
    template <class T> static inline const bool sNamed = NotePointer(typeid(T*));
    void* MakePlain(ClassInfo as) const;                // an address of that base

    const ClassData* mData = nullptr;
};

template <> struct std::hash<ClassInfo>
{
    size_t operator()(ClassInfo info) const { return std::hash<const void*>()(info.data()); }
};
