/*
 * Keeps a registry of factories by name, from which Make creates objects, and raises Quitting when
 * the engine stops.
 */
#include "KZ.CoreFramework/RuntimeUtil.h"

#include "Engine/Core/Engine.h"

#include <map>
#include <stdexcept>

using namespace KZ;

namespace
{
struct Type
{
    std::type_index kind;
    void* (*make)();
};
std::map<std::string, Type>& Types()
{
    static std::map<std::string, Type> types;           // filled before main, in any order
    return types;
}
}

Event<>& RuntimeUtil::Quitting()
{
    static Event<> quitting;
    return quitting;
}
static const FrameHook stop(Engine::Part::kStop, 0, [] { RuntimeUtil::Quitting()(); });

void RuntimeUtil::Add(const std::string& name, std::type_index kind, void* (*make)()) { Types().insert_or_assign(name, Type{ kind, make }); }

void* RuntimeUtil::Make(const std::string& name, std::type_index kind)
{
    const auto found = Types().find(name);
    // The kind has to match too: the factory returns a void*, which may only be cast back to the
    // type it was registered with.
    if (found == Types().end() || found->second.kind != kind)
        throw std::runtime_error("There is no generated type " + name);
    return found->second.make();
}
