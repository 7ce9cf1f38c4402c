// VersionControl.h
// Which state of the sources this program was built from.
#pragma once

#include <string>

namespace KZ::ContentManagement
{
class IVersionControlInfo
{
public:
    virtual ~IVersionControlInfo() = default;
    virtual std::string Revision() const = 0;
    virtual std::string Node() const = 0;               // 12 digits, hexadecimal
    virtual std::string Branch() const = 0;
    virtual std::string User() const = 0;
    virtual std::string Date() const = 0;               // "Tue Jul 30 11:55:24 2024 +0200"
    virtual std::string BuildUser() const = 0;
};

class VersionControl
{
public:
    static const IVersionControlInfo& GetVersionControlInfo();
};
}
