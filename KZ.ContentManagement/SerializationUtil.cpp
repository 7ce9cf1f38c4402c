#include "KZ.ContentManagement/SerializationUtil.h"

#include "Engine/Core/Numbers.h"

using namespace KZ::ContentManagement;

namespace
{
bool IsNested(const Data& data) { return (data.isRecord() && !data.members().empty()) || (data.isList() && !data.items().empty()); }

class Writer
{
public:
    explicit Writer(bool withTypes) : mWithTypes(withTypes) {}

    // Behind a key or a dash: on the same line when it's a single value, else below it.
    std::string Value(const Data& data, size_t depth) const
    {
        if (!IsNested(data))
            return " " + data.ToJson() + "\n";                  // which is YAML, too
        const std::string type = mWithTypes ? data["class"].text() : "";
        std::string text = type.empty() ? "\n" : " !" + type + "\n";
        const std::string margin(2 * depth, ' ');
        for (const auto& [name, member] : data.members())
            if (type.empty() || name != "class")
                text += margin + Data(name).ToJson() + ":" + Value(member, depth + 1);
        for (const Data& item : data.items())
            text += margin + "-" + Value(item, depth + 1);
        return text;
    }

private:
    bool mWithTypes;
};

class Reader
{
public:
    explicit Reader(const std::string& yaml) : mLines(Text::Split(yaml, "\n", false)) {}

    Data Below(size_t depth, std::string_view rest)
    {
        const std::string value = Text::Trim(rest);
        if (!value.empty() && value[0] != '!')
            return Data::Parse(value, Place());
        Data data;
        if (value.size() > 1)
            data.Set("class", value.substr(1));
        for (; mLine < mLines.size() && mLines[mLine].size() > 2 * depth && mLines[mLine].find_first_not_of(' ') == 2 * depth;)
        {
            const std::string line = mLines[mLine++].substr(2 * depth);
            if (line[0] == '-')
            {
                if (!data.isList())
                    data = Data::List();
                data.items().push_back(Below(depth + 1, std::string_view(line).substr(1)));
                continue;
            }
            const size_t end = EndOfName(line);
            const std::string name = Data::Parse(line.substr(0, end), Place()).text();
            data.Set(name, Below(depth + 1, std::string_view(line).substr(end + 1)));
        }
        return data;
    }

private:
    std::string Place() const { return "YAML, line " + std::to_string(mLine); }
    size_t EndOfName(const std::string& line) const
    {
        for (size_t i = 1; i + 1 < line.size(); ++i)
            if (line[i] == '\\')
                ++i;
            else if (line[i] == '"' && line[i + 1] == ':')
                return i + 1;
        throw DataError(Place() + ": there's no name");
    }

    std::vector<std::string> mLines;
    size_t mLine = 0;
};
}

std::string SerializationUtil::Serialize(const Data& data) { return "---" + Writer(false).Value(data, 0); }
std::string SerializationUtil::SerializeWithInheritance(const Data& data) { return "---" + Writer(true).Value(data, 0); }

Data SerializationUtil::Deserialize(const std::string& yaml)
{
    const size_t firstLine = yaml.find('\n');
    if (!yaml.starts_with("---") || firstLine == std::string::npos)
        throw DataError("This isn't YAML as the game writes it");
    return Reader(yaml.substr(firstLine + 1)).Below(0, std::string_view(yaml).substr(3, firstLine - 3));
}
