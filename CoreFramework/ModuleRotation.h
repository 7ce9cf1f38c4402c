// ModuleRotation.h
// For a module that leaves its work to others of its service: which ones, and how often each gets its turn. Its
// settings name them ("backend.0", "backend.1", ...) and say how much each weighs ("AdmobInterstitials.weight", or the
// name alone).
#pragma once

#include <string>
#include <vector>

namespace kzinternal
{
class ServiceManager;

struct ModuleRotation
{
    ModuleRotation() = default;
    ModuleRotation(const ServiceManager& manager, const std::string& moduleIdentifier);

    // The listener hears all of them from now on. Who has the first turn; empty when nobody has one.
    template <class Manager, class Listener> std::string Begin(Manager& manager, Listener* listener) const
    {
        if (turns.empty())
            return "";
        for (const std::string& name : names)
            manager.AddDelegate(listener, name);
        return turns.front();
    }

    std::vector<std::string> names;             // all of them, in their order
    std::vector<std::string> turns;             // in any order; each one as often as it weighs. Those that do nothing have none
    int attempts = 0;                           // how many are asked for one request
};
}
