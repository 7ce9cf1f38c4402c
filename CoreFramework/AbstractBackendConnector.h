// AbstractBackendConnector.h
// A module of a service: one way of doing what the service does.
#pragma once

#include <string>

namespace kzinternal
{
class AbstractBackendConnector
{
public:
    AbstractBackendConnector(std::string moduleIdentifier, std::string moduleType, std::string moduleClass)
        : ModuleIdentifier(std::move(moduleIdentifier)), ModuleType(std::move(moduleType)), ModuleClass(std::move(moduleClass))
    {
    }
    virtual ~AbstractBackendConnector() = default;

    const std::string ModuleIdentifier;         // its name within the service: "DefaultModule"
    const std::string ModuleType;               // "googleplay"; "dummy" does nothing
    const std::string ModuleClass;              // of the phone's side; empty when it needs none

    virtual bool Create() = 0;                  // false: it can't do its work here
    virtual void Init() = 0;
    virtual void Dispose() = 0;
};

// The module of a service that nobody does: it exists and answers nothing. Each service adds its operations.
template <class Connector> class BackendDummy : public Connector
{
public:
    explicit BackendDummy(const std::string& moduleIdentifier) : Connector(moduleIdentifier, "dummy", "") {}
    bool Create() override { return true; }
    void Init() override {}
    void Dispose() override {}
};
}
