// Xml.h
// A forward-only reader over bytes. It reads no network, no external entities and refuses
// document types. What was read before a break in the text stays good.
#pragma once

#include "Engine/Files/Files.h"

#include <memory>
#include <stdexcept>
#include <string>

class XmlError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

class XmlReader
{
public:
    enum class Node { kNone, kElement, kEndElement, kText, kOther };

    explicit XmlReader(Bytes bytes);
    ~XmlReader();

    bool Read();                                    // to the next node; false at the end. Throws XmlError at a break
    bool ReadToFollowing(const std::string& name);  // to the next element of that name, at any depth; false when there is none
    Node node() const;
    const std::string& name() const;
    const std::string& value() const;               // text, with references decoded
    bool isEmptyElement() const;                    // <a/>: no end element follows
    std::string Attribute(const std::string& name) const;   // empty when missing
    bool HasAttribute(const std::string& name) const;

private:
    struct State;
    std::unique_ptr<State> mState;
};

std::string XmlEscape(std::string_view text);       // & < > ; control characters that XML can't carry are dropped
