// PhoneService.h
// A service of the phone, as the game's framework calls it: it makes modules, and answers later through
// PhoneMessages. As it stands here it's a service that the device doesn't have.
#pragma once

#include "Host/PhoneMessages.h"

#include <map>
#include <utility>

class PhoneService
{
public:
    using BackendData = std::map<std::string, std::string>;

    virtual ~PhoneService() = default;
    virtual void configure(int receiver) { mReceiver = receiver; }          // who gets the answers of all modules
    virtual bool create(const std::string&, const std::string&, const BackendData&) { return false; }     // module, its class, its settings
    virtual void init(const std::string&) {}
    virtual void dispose(const std::string&) {}

    // The one that does the work on this device.
    template <class Service> static Service& Get()
    {
        static Service missing;
        return sProvided<Service> ? *sProvided<Service> : missing;
    }
    // Puts one in, for as long as it exists itself.
    template <class Service> class Provider
    {
    public:
        explicit Provider(Service& service) : mBefore(std::exchange(sProvided<Service>, &service)) {}
        ~Provider() { sProvided<Service> = mBefore; }
        Provider(const Provider&) = delete;
        Provider& operator=(const Provider&) = delete;

    private:
        Service* mBefore;
    };

protected:
    void Answer(const std::string& module, int number, const MessageArguments& arguments = {}, const Bytes& data = {}) const
    {
        PhoneMessages::Answer(mReceiver, number, module, arguments, data);
    }

private:
    template <class Service> inline static Service* sProvided = nullptr;

    int mReceiver = 0;
};
