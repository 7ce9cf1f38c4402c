// FieldTypes.h
// How the types of designer fields are read from data and copied. Numbers, texts, vectors, colours,
// curves, enumerations, references, lists of all these and records (see RecordClass).
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Core/ClassData.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Ref.h"
#include "Engine/Files/Data.h"
#include "Engine/Maths/Curve.h"
#include "Engine/Maths/Geometry.h"
#include "Engine/Maths/Quaternion.h"

#include <array>
#include <map>
#include <optional>

class SceneObject;
class Component;

// The side of the loader that fields see. It knows the file and where in it the field stands.
class FieldReader
{
public:
    virtual ~FieldReader() = default;
    // A problem with the value just read: logged with the file and the path inside it.
    virtual void Fail(const std::string& problem) = 0;
    virtual void Enter(const std::string& step) = 0;
    virtual void Leave() = 0;
    // What a reference's text names: the first thing there that fits. None, and a failure, when there is nothing.
    struct Wanted
    {
        ClassInfo kind;
        bool asset;                             // else an object, a component or an interface
        bool (*fits)(EngineObject*);
    };
    virtual EngineObject* Resolve(const std::string& text, const Wanted& wanted) = 0;
};

// From the things of a copied tree to their copies.
class CopyMap
{
public:
    virtual ~CopyMap() = default;
    virtual EngineObject* Copied(EngineObject* original) const = 0;     // the original itself when it lies outside the tree
};

namespace FieldTypes
{
void Read(bool& value, const Data& data, FieldReader& reader);
void Read(int& value, const Data& data, FieldReader& reader);
void Read(int64_t& value, const Data& data, FieldReader& reader);
void Read(float& value, const Data& data, FieldReader& reader);
void Read(double& value, const Data& data, FieldReader& reader);
void Read(std::string& value, const Data& data, FieldReader& reader);
void Read(Vector2& value, const Data& data, FieldReader& reader);       // [x, y], or one number for both
void Read(Vector3& value, const Data& data, FieldReader& reader);       // [x, y, z], [x, y], or one number for all
void Read(Vector4& value, const Data& data, FieldReader& reader);
void Read(Quaternion& value, const Data& data, FieldReader& reader);    // Euler angles
void Read(Color& value, const Data& data, FieldReader& reader);         // "#rrggbb", "#rrggbbaa" or [r, g, b, a]
void Read(Rect& value, const Data& data, FieldReader& reader);          // [x, y, width, height]
void Read(Bounds& value, const Data& data, FieldReader& reader);        // {"center": .., "size": ..}
void Read(Curve& value, const Data& data, FieldReader& reader);         // [[time, value], ...]: smooth; {"linear": [...]}; one number
void Read(Gradient& value, const Data& data, FieldReader& reader);      // [[time, "#color"], ...]
void Read(ClassInfo& value, const Data& data, FieldReader& reader);

int ReadEnum(const std::type_info& type, int otherwise, const Data& data, FieldReader& reader);     // a name, or names joined by "|"
void ReadRecord(void* record, const std::type_info& type, const Data& data, FieldReader& reader);
void CopyRecord(const void* from, void* to, const std::type_info& type, const CopyMap& map);

template <class T> struct Value
{
    static void Read(T& value, const Data& data, FieldReader& reader)
    {
        if constexpr (std::is_enum_v<T>)
            value = static_cast<T>(ReadEnum(typeid(T), static_cast<int>(value), data, reader));
        else if constexpr (requires { FieldTypes::Read(value, data, reader); })
            FieldTypes::Read(value, data, reader);
        else
        {
            static_assert(std::is_class_v<T>, "A field of this type can't be read from data");
            ReadRecord(&value, typeid(T), data, reader);
        }
    }
    static void Copy(const T& from, T& to, const CopyMap& map)
    {
        to = from;
        if constexpr (std::is_class_v<T> && !requires(T& v, const Data& d, FieldReader& r) { FieldTypes::Read(v, d, r); })
            CopyRecord(&from, &to, typeid(T), map);
    }
};

template <class T> struct Value<Ref<T>>
{
    static void Read(Ref<T>& value, const Data& data, FieldReader& reader)
    {
        if (data.isNone() || (data.isText() && data.text().empty()))
            value = nullptr;
        else if (!data.isText())
            reader.Fail("a reference is a text");
        else
            value = dynamic_cast<T*>(reader.Resolve(data.text(), { ClassInfo::Of<T>(), std::is_base_of_v<Asset, T>,
                                                                     [](EngineObject* thing) { return dynamic_cast<T*>(thing) != nullptr; } }));
    }
    static void Copy(const Ref<T>& from, Ref<T>& to, const CopyMap& map)
    {
        T* original = from.get();
        to = original ? dynamic_cast<T*>(map.Copied(dynamic_cast<EngineObject*>(original))) : nullptr;
    }
};

template <class T> struct Value<std::vector<T>>
{
    static void Read(std::vector<T>& list, const Data& data, FieldReader& reader)
    {
        if (!data.isList())
            return reader.Fail("a list is expected");
        list.clear();
        for (const Data& item : data.items())
        {
            reader.Enter("[" + std::to_string(list.size()) + "]");
            T value{};
            Value<T>::Read(value, item, reader);
            list.push_back(std::move(value));
            reader.Leave();
        }
    }
    static void Copy(const std::vector<T>& from, std::vector<T>& to, const CopyMap& map)
    {
        to.resize(from.size());
        for (size_t i = 0; i < from.size(); ++i)
        {
            T value{};
            Value<T>::Copy(from[i], value, map);
            to[i] = std::move(value);
        }
    }
};

template <class T, size_t N> struct Value<std::array<T, N>>
{
    static void Read(std::array<T, N>& list, const Data& data, FieldReader& reader)
    {
        if (!data.isList() || data.items().size() != N)
            return reader.Fail("a list of " + std::to_string(N) + " is expected");
        for (size_t i = 0; i < N; ++i)
        {
            reader.Enter("[" + std::to_string(i) + "]");
            Value<T>::Read(list[i], data.items()[i], reader);
            reader.Leave();
        }
    }
    static void Copy(const std::array<T, N>& from, std::array<T, N>& to, const CopyMap& map)
    {
        for (size_t i = 0; i < N; ++i)
            Value<T>::Copy(from[i], to[i], map);
    }
};

// A table by name.
template <class T> struct Value<std::map<std::string, T>>
{
    static void Read(std::map<std::string, T>& table, const Data& data, FieldReader& reader)
    {
        if (!data.isRecord())
            return reader.Fail("a record is expected");
        for (const auto& [name, value] : data.members())
        {
            reader.Enter(name);
            Value<T>::Read(table[name], value, reader);
            reader.Leave();
        }
    }
    static void Copy(const std::map<std::string, T>& from, std::map<std::string, T>& to, const CopyMap& map)
    {
        to.clear();
        for (const auto& [name, value] : from)
            Value<T>::Copy(value, to[name], map);
    }
};
template <class T> struct Value<std::optional<T>>
{
    static void Read(std::optional<T>& value, const Data& data, FieldReader& reader)
    {
        value.reset();
        if (!data.isNone())
            Value<T>::Read(value.emplace(), data, reader);
    }
    static void Copy(const std::optional<T>& from, std::optional<T>& to, const CopyMap& map)
    {
        to.reset();
        if (from)
            Value<T>::Copy(*from, to.emplace(), map);
    }
};
}

template <class T> const ValueType* TypeOf()
{
    static const ValueType type = {
        [](void* value, const Data& data, FieldReader& reader) { FieldTypes::Value<T>::Read(*static_cast<T*>(value), data, reader); },
        [](const void* from, void* to, const CopyMap& map) { FieldTypes::Value<T>::Copy(*static_cast<const T*>(from), *static_cast<T*>(to), map); },
    };
    return &type;
}
