// Data.h
// A value read from JSON: scenes, templates, catalogues. Members keep their order.
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Data
{
public:
    enum class Kind { kNone, kFlag, kNumber, kText, kList, kRecord };
    using Member = std::pair<std::string, Data>;

    Data() = default;
    Data(bool flag) : mKind(Kind::kFlag), mNumber(flag) {}
    Data(double number) : mKind(Kind::kNumber), mNumber(number) {}
    Data(int number) : mKind(Kind::kNumber), mNumber(number) {}
    Data(std::string text) : mKind(Kind::kText), mText(std::move(text)) {}
    Data(const char* text) : mKind(Kind::kText), mText(text) {}
    static Data List() { Data d; d.mKind = Kind::kList; return d; }
    static Data Record() { Data d; d.mKind = Kind::kRecord; return d; }

    // Throws DataError with the name, the line and what is wrong. Comments are allowed.
    static Data Parse(std::string_view text, const std::string& name);
    std::string ToJson(bool indented = false) const;

    Kind kind() const { return mKind; }
    bool isNone() const { return mKind == Kind::kNone; }
    bool isText() const { return mKind == Kind::kText; }
    bool isNumber() const { return mKind == Kind::kNumber; }
    bool isList() const { return mKind == Kind::kList; }
    bool isRecord() const { return mKind == Kind::kRecord; }

    // The value, or the given one when the kind differs.
    bool flag(bool otherwise = false) const { return mKind == Kind::kFlag ? mNumber != 0 : otherwise; }
    double number(double otherwise = 0) const { return mKind == Kind::kNumber ? mNumber : otherwise; }
    const std::string& text() const { return mText; }                       // empty for other kinds

    const std::vector<Data>& items() const { return mItems; }               // of a list
    std::vector<Data>& items() { return mItems; }
    const std::vector<Member>& members() const { return mMembers; }         // of a record, in written order
    std::vector<Member>& members() { return mMembers; }
    const Data* Find(std::string_view name) const;                          // none when missing
    const Data& operator[](std::string_view name) const;                    // an empty value when missing
    Data& Set(std::string_view name, Data value);                           // of a record, which an empty value becomes: replaced or added at the end

private:
    Kind mKind = Kind::kNone;
    double mNumber = 0;
    std::string mText;
    std::vector<Data> mItems;
    std::vector<Member> mMembers;
};

class DataError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};
