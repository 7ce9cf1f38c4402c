/*
 * Turns YAML text into Data by walking the parsed tree from its root. A scalar becomes a number, a
 * boolean or text, in that order of trying; sequences become lists and maps records. YAML
 * exceptions, also the one for too deep a tree, leave as a DataError.
 */
#include "Engine/Files/Yaml.h"

#include <yaml-cpp/yaml.h>

#include <algorithm>

static Data Value(const YAML::Node& node)
{
    // yaml-cpp gives quoted scalars this tag, so "12" in quotes stays text while a plain 12
    // becomes a number.
    if (node.Tag() == "!")                                      // in quotes
        return node.Scalar();
    double number = 0;
    if (YAML::convert<double>::decode(node, number))
        return number;
    const std::string& text = node.Scalar();
    const auto isOneOf = [&](std::initializer_list<const char*> words) { return std::ranges::find(words, text) != words.end(); };
    if (isOneOf({ "true", "True", "TRUE" }))
        return true;
    if (isOneOf({ "false", "False", "FALSE" }))
        return false;
    return text;
}

static Data Read(const YAML::Node& node, int depth)
{
    constexpr int kDeepest = 200;                               // a list may hold itself
    if (depth > kDeepest)
        throw YAML::Exception(node.Mark(), "too deep");
    if (node.IsScalar())
        return Value(node);
    Data data = node.IsSequence() ? Data::List() : Data();
    if (node.IsSequence())
        for (const YAML::Node& item : node)
            data.items().push_back(Read(item, depth + 1));
    // A null node ends here too, as an empty Data.
    if (!node.IsMap())
        return data;
    data = Data::Record();
    if (const std::string& type = node.Tag(); type.size() > 1 && type[0] == '!')
        data.Set("class", type.substr(1));
    for (const auto& member : node)
        data.Set(member.first.as<std::string>(), Read(member.second, depth + 1));
    return data;
}

Data ParseYaml(const std::string& text, const std::string& name)
{
    try
    {
        return Read(YAML::Load(text), 0);
    }
    catch (const YAML::Exception& error)
    {
        throw DataError(name + ": " + error.what());
    }
}
