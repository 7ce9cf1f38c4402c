// Xml.h
// A forward-only reader over bytes. It reads no network, no external entities and refuses
// document types. What was read before a break in the text stays good.
#pragma once

#include "Engine/Files/Files.h"

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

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
    Node node() const;                              // an empty element, also <a/>, is followed by its end like any other
    const std::string& name() const;
    const std::string& value() const;               // text, with references decoded; blanks between elements are text too
    std::string Attribute(const std::string& name) const;   // empty when missing
    bool HasAttribute(const std::string& name) const;

private:
    struct State;
    std::unique_ptr<State> mState;
};

// The texts of the root's children, by their names, of a file that holds one flat record.
// Throws XmlError when the text is broken or its root has another name.
std::vector<std::pair<std::string, std::string>> ReadXmlRecord(Bytes bytes, const std::string& root);

// & < > as references. What XML can't carry is dropped: one such character would make a whole file unreadable.
std::string XmlEscape(std::string_view text);
