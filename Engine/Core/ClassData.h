// ClassData.h
// What the registry knows of a class. Only the loader, the copier, the save writer and the
// builders look in here; everybody else uses ClassInfo.
#pragma once

#include "Engine/Core/ClassInfo.h"
#include "Engine/Core/SaveKind.h"

#include <functional>
#include <typeindex>

class Data;
class FieldReader;
class CopyMap;

// How values of one type are read from data and copied.
struct ValueType
{
    void (*read)(void* value, const Data& data, FieldReader& reader) = nullptr;
    void (*copy)(const void* from, void* to, const CopyMap& map) = nullptr;
};

struct FieldData
{
    std::string name;
    const ValueType* type = nullptr;
    std::function<void*(void* object)> address;         // 'object' is the declaring class' own address
    const ClassData* owner = nullptr;                   // the class that declares it

    // Where the field lies in a component or asset of that class or one below it.
    void* In(EngineObject* object) const;
    void* InRecord(void* record, const ClassData& type) const;
};

struct SavedProperty
{
    std::string name;
    SaveKind kind = SaveKind::kSaveGameValue;
    std::function<std::string(const EngineObject&)> write;
    std::function<void(EngineObject&, const std::string&)> read;    // throws when the text does not fit
};

struct ClassData
{
    std::string name;
    std::string shortName;
    std::type_index type = typeid(void);
    std::type_index base = typeid(void);
    std::vector<std::type_index> interfaces;
    int number = -1;                                    // dense, for tables
    int rank = 0;
    int updateOrder = 0;
    int afterUpdateOrder = 0;
    bool hasUpdate = true;                              // hooks of its own: nobody calls the empty ones in every frame
    bool hasAfterUpdate = true;
    bool hasContactStays = true;
    mutable int living = 0;                             // components of exactly this class, templates' included
    bool registered = false;
    bool namedInSaves = false;
    std::function<EngineObject*()> makeEngineObject;    // components and assets
    std::function<void*()> makePlain;
    std::function<void*(void*, std::type_index)> asBase;    // from an own address to one of a base class
    std::function<void*(EngineObject*)> fromEngineObject;
    std::vector<FieldData> fields;
    std::vector<SavedProperty> saved;
};

namespace Registry
{
// Made on first use: the builder fills it whenever its file is initialised.
ClassData& Of(const std::type_info& type);
void Rename(ClassData& data, const std::string& name);
void SetPointer(ClassData& data, const std::type_info& pointer);    // to objects of the class
std::vector<const ClassData*> All();
}
