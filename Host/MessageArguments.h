// MessageArguments.h
// The texts that come with an answer. Numbers travel as decimal text, flags as "1" and "0".
#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <vector>

class MessageArguments
{
public:
    MessageArguments() = default;
    MessageArguments(std::initializer_list<std::string> texts) : mTexts(texts.begin(), texts.end()) {}

    int size() const { return static_cast<int>(mTexts.size()); }
    bool Has(int index) const { return index >= 0 && index < size() && mTexts[static_cast<size_t>(index)]; }

    // These throw when there's no such argument, or when it's no number. The answer then goes unheard, with a line in the log.
    const std::string& Text(int index) const;
    int Int(int index) const;
    int64_t Long(int index) const;
    bool Flag(int index) const { return Long(index) == 1; }

    void Add(std::string text) { mTexts.push_back(std::move(text)); }
    void AddMissing() { mTexts.emplace_back(); }                // its place was announced, but no text came

    bool operator==(const MessageArguments&) const = default;

private:
    std::vector<std::optional<std::string>> mTexts;
};
