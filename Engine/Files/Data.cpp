/*
 * Turns JSON text into a tree of Data and back. For reading, the nlohmann parser reports each
 * piece to Builder, which puts it straight into the tree and keeps a stack of the lists and
 * records still open; a mistake leaves as a DataError with name and line. For writing, ToLibrary
 * copies the tree into the library's ordered value, which then prints itself.
 */
#include "Engine/Files/Data.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

namespace
{
constexpr size_t kDeepest = 200;        // records in records: more is a broken file, and would exhaust the stack later

// Walks the text and remembers how far the parser has come.
struct Cursor
{
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* at;
    // The parser copies its iterators; through this pointer the copies report to the same place.
    const char** seen;

    reference operator*() const { return *at; }
    Cursor& operator++()
    {
        *seen = ++at;
        return *this;
    }
    bool operator==(const Cursor& other) const { return at == other.at; }
    bool operator!=(const Cursor& other) const { return at != other.at; }
};

class Builder : public nlohmann::json_sax<Json>
{
public:
    Builder(std::string_view text, const std::string& name) : mText(text), mName(name), mSeen(text.data()) {}

    Data Build()
    {
        // The last two arguments forbid text after the value and allow comments. The result can be
        // ignored, because Fail throws right through the parser.
        Json::sax_parse(Cursor{ mText.data(), &mSeen }, Cursor{ mText.data() + mText.size(), &mSeen }, this, Json::input_format_t::json, true, true);
        return std::move(mRoot);
    }

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(number_integer_t value) override { return Put(static_cast<double>(value)); }
    bool number_unsigned(number_unsigned_t value) override { return Put(static_cast<double>(value)); }
    bool number_float(number_float_t value, const string_t&) override { return Put(value); }
    bool string(string_t& value) override { return Put(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Open(Data::Record()); }
    bool start_array(std::size_t) override { return Open(Data::List()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }

    // Adds the member with an empty value, which the next Place fills. The parser reports a key
    // directly before its value, so back() is the right one.
    bool key(string_t& name) override
    {
        // The file's writer meant both; taking one of them in silence would lose the other.
        if (mOpen.back()->Find(name))
            Fail("'" + name + "' occurs twice");
        mOpen.back()->members().emplace_back(std::move(name), Data());
        return true;
    }

    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override
    {
        // "[...] parse error at line 3, column 5: what is wrong"
        const std::string text = error.what();
        const size_t start = text.find(": ");
        Fail(start == std::string::npos ? text : text.substr(start + 2));
    }

private:
    // The value becomes the root when nothing is open, a new item in a list, or the value of the
    // key just added to a record.
    Data& Place(Data value)
    {
        Data& place = mOpen.empty() ? mRoot : mOpen.back()->isList() ? mOpen.back()->items().emplace_back() : mOpen.back()->members().back().second;
        return place = std::move(value);
    }
    bool Put(Data value)
    {
        Place(std::move(value));
        return true;
    }
    bool Open(Data value)
    {
        if (mOpen.size() == kDeepest)
            Fail("too many levels");
        mOpen.push_back(&Place(std::move(value)));
        return true;
    }
    bool Close()
    {
        mOpen.pop_back();
        return true;
    }
    // The line is one more than the line breaks read so far: after three of them the message
    // starts with the name and ":4: ".
    [[noreturn]] void Fail(const std::string& what) const
    {
        throw DataError(mName + ":" + std::to_string(1 + std::count(mText.data(), mSeen, '\n')) + ": " + what);
    }

    std::string_view mText;
    const std::string& mName;
    const char* mSeen;
    Data mRoot;
    std::vector<Data*> mOpen;           // a list grows only while its last value is closed, so these stay valid
};

Json ToLibrary(const Data& data)
{
    switch (data.kind())
    {
    case Data::Kind::kNone: return nullptr;
    case Data::Kind::kFlag: return data.flag();
    case Data::Kind::kText: return data.text();
    case Data::Kind::kNumber:
    {
        // 2^53, up to which a double holds whole numbers exactly. So 3.0 is written as 3, while
        // 0.5 stays a fraction. NaN and infinity go on as doubles, which the library writes as
        // null.
        static constexpr double kExactWholes = 9007199254740992;
        const double number = data.number();
        if (std::trunc(number) == number && std::abs(number) <= kExactWholes)
            return static_cast<int64_t>(number);
        return number;
    }
    case Data::Kind::kList:
    {
        Json list = Json::array();
        for (const Data& item : data.items())
            list.push_back(ToLibrary(item));
        return list;
    }
    case Data::Kind::kRecord:
    {
        Json record = Json::object();
        for (const auto& [name, value] : data.members())
            record[name] = ToLibrary(value);
        return record;
    }
    }
    return nullptr;
}
}

Data Data::Parse(std::string_view text, const std::string& name)
{
    return Builder(text, name).Build();
}

std::string Data::ToJson(bool indented) const
{
    // -1 means one line. Letters beyond ASCII stay as they are, and broken UTF-8 is replaced,
    // where the library would otherwise throw.
    return ToLibrary(*this).dump(indented ? 4 : -1, ' ', false, Json::error_handler_t::replace);
}

const Data* Data::Find(std::string_view name) const
{
    for (const Member& member : mMembers)
        if (member.first == name)
            return &member.second;
    return nullptr;
}

// The shared empty value lets lookups be chained: in data["a"]["b"] a missing "a" just gives
// another empty value.
const Data& Data::operator[](std::string_view name) const
{
    static const Data nothing;
    const Data* value = Find(name);
    return value ? *value : nothing;
}

// A replaced member keeps its place in the order. The returned reference holds until the record
// gets another member, as the vector may move then.
Data& Data::Set(std::string_view name, Data value)
{
    if (isNone())
        mKind = Kind::kRecord;
    if (const Data* old = Find(name))
        return const_cast<Data&>(*old) = std::move(value);
    return mMembers.emplace_back(std::string(name), std::move(value)).second;
}
