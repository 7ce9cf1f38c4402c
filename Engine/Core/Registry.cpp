// What the program knows of its classes (Registry, ClassInfo, fields and saved properties) and of its enumerations.
#include "Engine/Core/ClassData.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cxxabi.h>
#include <memory>
#include <stdexcept>
#include <unordered_map>

namespace
{
struct Classes
{
    // The other tables, and the ClassInfo values made from them, hold plain pointers to these
    // entries. The unique_ptr keeps an entry at one address however the map grows.
    std::unordered_map<std::type_index, std::unique_ptr<ClassData>> byType;
    std::unordered_multimap<std::string, ClassData*> byName;                // full and short names
    std::unordered_map<std::string, const ClassData*> byPointer;            // by the name of the pointer's type
    std::vector<const ClassData*> all;
};
Classes& TheClasses()
{
    // Never deleted, so lookups still work while other statics are destroyed at exit.
    static Classes* classes = new Classes;              // classes register before main, in any order
    return *classes;
}

std::string NameOfType(const std::type_info& type)
{
    int status = 0;
    // The demangled text is malloc memory, hence std::free. If demangling fails, the raw name
    // stands in.
    const std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
    return status == 0 ? text.get() : type.name();
}

// Game::Door becomes "Game.Door" with the short name "Door". Without a dot rfind gives npos, and
// npos + 1 wraps to 0, so the short name is the whole name.
void SetName(ClassData& data, const std::string& name)
{
    data.name = Text::Replace(name, "::", ".");
    data.shortName = data.name.substr(data.name.rfind('.') + 1);
}

// Compilers mark the types of pointers to classes that are only declared with a star.
std::string NameOfPointer(const std::type_info& pointer)
{
    const char* name = pointer.name();
    return name[0] == '*' ? name + 1 : name;
}

// Looks up without entering anything, unlike Registry::Of. The walks up the base classes rely on
// the null for an unknown type: it's where they end.
const ClassData* DataOf(std::type_index type)
{
    const auto found = TheClasses().byType.find(type);
    return found == TheClasses().byType.end() ? nullptr : found->second.get();
}
}

// Finds the entry of a type or makes a bare one, so a class can be referred to before it is
// registered. Until Rename, a bare entry can't be found by name and isn't listed.
ClassData& Registry::Of(const std::type_info& type)
{
    std::unique_ptr<ClassData>& data = TheClasses().byType[type];
    if (!data)
    {
        data = std::make_unique<ClassData>();
        data->type = type;
        // The number is the entry's index in all, which holds because it is taken just before the
        // push_back.
        data->number = static_cast<int>(TheClasses().all.size());
        SetName(*data, NameOfType(type));
        TheClasses().all.push_back(data.get());
    }
    return *data;
}

// Two classes may share a short name, since byName keeps several entries for one key. A name
// without a dot is entered once, as full and short are the same then. A second Rename leaves the
// earlier names findable.
void Registry::Rename(ClassData& data, const std::string& name)
{
    SetName(data, name);
    data.registered = true;
    TheClasses().byName.emplace(data.name, &data);
    if (data.shortName != data.name)
        TheClasses().byName.emplace(data.shortName, &data);
}

// The key is the name without its star, so a pointer type seen where the class was only declared
// still meets this entry.
void Registry::SetPointer(ClassData& data, const std::type_info& pointer) { TheClasses().byPointer[NameOfPointer(pointer)] = &data; }

std::vector<const ClassData*> Registry::All() { return TheClasses().all; }

void* FieldData::In(EngineObject* object) const { return address(owner->fromEngineObject(object)); }

// The record starts out as a type; each asBase step turns the pointer into one to the next base,
// until it points to the class that declares the field. So type must be the owner or derive from
// it.
void* FieldData::InRecord(void* record, const ClassData& type) const
{
    const ClassData* data = &type;
    while (data != owner)
    {
        record = data->asBase(record, data->base);
        data = DataOf(data->base);
    }
    return address(record);
}

// ---------------------------------------------------------------- ClassInfo

ClassInfo ClassInfo::OfType(const std::type_info& type) { return ClassInfo(&Registry::Of(type)); }

static std::vector<const std::type_info*>& NamedPointers()
{
    static auto* pointers = new std::vector<const std::type_info*>;
    return *pointers;
}

// Only notes the pointer; Unregistered looks for its class later, when registration has had its
// turn. The constant result lets the call initialise a static.
bool ClassInfo::NotePointer(const std::type_info& pointer)
{
    NamedPointers().push_back(&pointer);
    return true;
}

// Worth asking only once the classes have registered. A pointer noted twice is listed twice.
std::vector<std::string> ClassInfo::Unregistered()
{
    std::vector<std::string> names;
    for (const std::type_info* pointer : NamedPointers())
        if (!OfPointer(*pointer))
            names.push_back(Text::Replace(NameOfType(*pointer), "*", ""));
    return names;
}

ClassInfo ClassInfo::OfPointer(const std::type_info& pointer)
{
    const auto found = TheClasses().byPointer.find(NameOfPointer(pointer));
    return found == TheClasses().byPointer.end() ? ClassInfo() : ClassInfo(found->second);
}

const std::string& ClassInfo::name() const
{
    // A reference is returned, so the empty name has to outlive the call.
    static const std::string none;
    return mData ? mData->name : none;
}

const std::string& ClassInfo::shortName() const
{
    static const std::string none;
    return mData ? mData->shortName : none;
}

ClassInfo ClassInfo::base() const { return mData ? ClassInfo(DataOf(mData->base)) : ClassInfo(); }
int ClassInfo::rank() const { return mData ? mData->rank : 0; }
bool ClassInfo::canBeMade() const { return mData && (mData->makePlain || mData->makeEngineObject); }

// True for the class itself, its bases, and the interfaces that it or a base lists. An empty info
// is nothing, and nothing is an empty info.
bool ClassInfo::Is(ClassInfo other) const
{
    if (!other)
        return false;
    for (const ClassData* data = mData; data; data = DataOf(data->base))
    {
        if (data == other.mData)
            return true;
        for (const std::type_index interface : data->interfaces)
            if (interface == other.mData->type)
                return true;
    }
    return false;
}

// The name may be full or short. Where classes share it, base decides: "Door" with a base of
// Component passes over a Door that isn't one. An empty base finds nothing, because Is is false
// for it.
ClassInfo ClassInfo::Find(std::string_view name, ClassInfo base)
{
    const auto [first, last] = TheClasses().byName.equal_range(std::string(name));
    for (auto found = first; found != last; ++found)
        if (ClassInfo(found->second).Is(base))
            return ClassInfo(found->second);
    return {};
}

std::vector<ClassInfo> ClassInfo::List(ClassInfo base)
{
    std::vector<ClassInfo> list;
    for (const ClassData* data : TheClasses().all)
        if (data->registered && ClassInfo(data).canBeMade() && ClassInfo(data).Is(base))
            list.push_back(ClassInfo(data));
    // By rank, then by name regardless of case. Those equal in both stay in the order in which
    // their entries were made.
    std::stable_sort(list.begin(), list.end(), [](ClassInfo a, ClassInfo b) {
        return a.rank() != b.rank() ? a.rank() < b.rank() : Text::Lower(a.name()) < Text::Lower(b.name());
    });
    return list;
}

// The class's own fields come first, then those of each base in turn. The pointers lead into the
// class data, so they hold only while no fields are added there.
std::vector<const FieldData*> ClassInfo::Fields() const
{
    std::vector<const FieldData*> fields;
    for (const ClassData* data = mData; data; data = DataOf(data->base))
        for (const FieldData& field : data->fields)
            fields.push_back(&field);
    return fields;
}

std::vector<const SavedProperty*> ClassInfo::Saved() const
{
    std::vector<const SavedProperty*> saved;
    for (const ClassData* data = mData; data; data = DataOf(data->base))
        for (const SavedProperty& property : data->saved)
            saved.push_back(&property);
    return saved;
}

// Saved lists the derived class first, so its property wins over one of the same name in a base.
const SavedProperty* ClassInfo::FindSaved(std::string_view property) const
{
    for (const SavedProperty* saved : Saved())
        if (saved->name == property)
            return saved;
    return nullptr;
}

// Ordered by name rather than by address, so that sorted infos come out alike in each run. An
// empty info counts as the empty name and sorts first.
std::strong_ordering ClassInfo::operator<=>(const ClassInfo& other) const
{
    const int order = name().compare(other.name());
    return order < 0 ? std::strong_ordering::less : order > 0 ? std::strong_ordering::greater : std::strong_ordering::equal;
}

void* ClassInfo::MakePlain(ClassInfo as) const
{
    if (!mData || !mData->makePlain)
        return nullptr;
    // The way up must be known before anything is made.
    for (const ClassData* data = mData; data != as.mData; data = DataOf(data->base))
        if (!data)
            return nullptr;
    void* object = mData->makePlain();
    // A step up may shift the address, so the result is to be used as a pointer to the class in
    // as, not to the class that was made.
    for (const ClassData* data = mData; data != as.mData; data = DataOf(data->base))
        object = data->asBase(object, data->base);
    return object;
}

// ---------------------------------------------------------------- Enumerations

namespace
{
std::unordered_map<std::type_index, std::vector<EnumRegistry::Member>>& TheEnums()
{
    static auto* enums = new std::unordered_map<std::type_index, std::vector<EnumRegistry::Member>>;
    return *enums;
}
}

// Takes the members as they'd stand in an enum. "A, B = 5, C" gives 0, 5 and 6: a written number
// replaces next, and each member leaves next one higher. A second call for the same type carries
// on after the last member.
void EnumRegistry::Add(const std::type_info& type, std::string_view members)
{
    std::vector<Member>& list = TheEnums()[type];
    int next = list.empty() ? 0 : list.back().value + 1;
    for (const std::string& written : Text::Split(members, ","))
    {
        const std::vector<std::string> parts = Text::Split(written, "=");
        const std::string name = Text::Trim(parts[0]);
        if (name.empty())
            continue;                                   // after the last comma
        if (parts.size() > 1)
        {
            const std::string number = Text::Trim(parts[1]);
            // The whole text has to be used up. For "1 << 2" reading stops behind the 1, and that
            // throws.
            if (std::from_chars(number.data(), number.data() + number.size(), next).ptr != number.data() + number.size())
                throw std::logic_error(NameOfType(type) + "::" + name + " needs a plain number");
        }
        // Names and numbers must both be unique, or Name and Value could no longer undo each
        // other.
        for (const Member& other : list)
            if (other.value == next || other.name == name)
                throw std::logic_error(NameOfType(type) + "::" + name + " and " + other.name + " have the same number or name");
        list.push_back({ next++, name });
    }
}

const std::vector<EnumRegistry::Member>& EnumRegistry::Members(const std::type_info& type)
{
    static const std::vector<Member> none;
    // With find, asking about an unknown enumeration doesn't enter it.
    const auto found = TheEnums().find(type);
    return found == TheEnums().end() ? none : found->second;
}

// Gives the empty text for a number without a name. The pointer leads into the member list, so it
// is good only until members are added to that enumeration.
const char* EnumRegistry::Name(const std::type_info& type, int value)
{
    for (const Member& member : Members(type))
        if (member.value == value)
            return member.name.c_str();
    return "";
}

// The name must match exactly, case included.
std::optional<int> EnumRegistry::Value(const std::type_info& type, std::string_view name)
{
    for (const Member& member : Members(type))
        if (member.name == name)
            return member.value;
    return std::nullopt;
}
