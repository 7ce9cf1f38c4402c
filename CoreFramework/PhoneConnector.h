// PhoneConnector.h
// A module whose work is done by a service of the phone. Each service adds its operations.
#pragma once

#include "Host/PhoneService.h"

namespace kzinternal
{
template <class ManagerType, class Service> class PhoneConnector : public ManagerType::Connector
{
public:
    PhoneConnector(const std::string& moduleIdentifier, const std::string& moduleType, const std::string& moduleClass)
        : ManagerType::Connector(moduleIdentifier, moduleType, moduleClass)
    {
        // The phone answers all modules of a service at one place.
        if (sConnectorCount++ == 0)
            service().configure(ManagerType::Instance()->GetReceiverId());
    }
    bool Create() override { return service().create(this->ModuleIdentifier, this->ModuleClass, ManagerType::Instance()->GetBackendData(this->ModuleIdentifier)); }
    void Init() override { service().init(this->ModuleIdentifier); }
    void Dispose() override
    {
        service().dispose(this->ModuleIdentifier);
        --sConnectorCount;
    }

protected:
    static Service& service() { return PhoneService::Get<Service>(); }

private:
    inline static int sConnectorCount = 0;
};
}
