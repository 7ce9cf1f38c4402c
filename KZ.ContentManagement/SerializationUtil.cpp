/*
 * Writes Data as indented YAML by recursion, with keys and single values in their JSON form, and
 * reads YAML back through ParseYaml.
 */
#include "KZ.ContentManagement/SerializationUtil.h"

#include "Engine/Files/Yaml.h"

using namespace KZ::ContentManagement;

namespace
{
// Empty records and lists count as single values: written below a key they would leave no trace.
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
        // {"a": {"b": true}} gives "---", then "a": at the margin and "b": true two spaces in.
        const std::string margin(2 * depth, ' ');
        // "class" is left out only where it already stands as the type.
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
}

std::string SerializationUtil::Serialize(const Data& data) { return "---" + Writer(false).Value(data, 0); }
std::string SerializationUtil::SerializeWithInheritance(const Data& data) { return "---" + Writer(true).Value(data, 0); }
Data SerializationUtil::Deserialize(const std::string& yaml) { return ParseYaml(yaml, "YAML"); }
