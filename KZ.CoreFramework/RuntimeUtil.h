// RuntimeUtil.h
// The facts of a project and a platform lie in classes that the framework doesn't know: it makes them by name. Another
// project brings others under the same names.
#pragma once

#include "Engine/Core/Event.h"

#include <memory>
#include <string>
#include <typeindex>

namespace KZ
{
class RuntimeUtil
{
public:
    static Event<>& Quitting();                         // the application is about to end

    // The only one of its class. The next start of the game finds a new one.
    template <class T> static T& Single()
    {
        static T single;
        static const EventToken end = Quitting().Add([] { single = T(); });
        (void)end;
        return single;
    }

    // Throws when there is none of that name and kind.
    template <class T> static std::unique_ptr<T> GetGeneratedRuntimeType(const std::string& typeName, const std::string& assemblyName)
    {
        return std::unique_ptr<T>(static_cast<T*>(Make(typeName + ", " + assemblyName, typeid(T))));
    }

    // static const RuntimeUtil::Generated<IDlcInfo, DlcInfo> generated("KZ.ContentManagement.AssetBundles.DlcInfo", "...Runtime");
    template <class T, class Class> struct Generated
    {
        Generated(const std::string& typeName, const std::string& assemblyName)
        {
            Add(typeName + ", " + assemblyName, typeid(T), []() -> void* { return static_cast<T*>(new Class); });
        }
    };

private:
    static void Add(const std::string& name, std::type_index kind, void* (*make)());
    static void* Make(const std::string& name, std::type_index kind);
};
}
