#include "Scripts/SaveGame/SavedObject.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Files/Xml.h"

static constexpr std::string_view kObjectEnding = "_GameObject";
static constexpr std::string_view kComponentEnding = "_Component";

namespace
{
// Goes through the text and collects what is complete. A value counts only when its element has ended.
class ObjectParser
{
public:
    std::vector<SavedObject> objects;
    std::string error;

    void Parse(std::string_view text)
    {
        try
        {
            XmlReader reader(ToBytes(text));
            while (reader.Read())
                Take(reader);
        }
        catch (const XmlError& problem)
        {
            error = problem.what();
        }
    }

private:
    void Take(const XmlReader& reader)
    {
        if (reader.node() == XmlReader::Node::kElement)
            Begin(reader.name());
        else if (reader.node() == XmlReader::Node::kEndElement)
            End();
        else if (reader.node() == XmlReader::Node::kText)
            mText += reader.value();
    }

    // Depth 1 is the object's element, 2 its identity and its components, 3 their properties.
    void Begin(const std::string& name)
    {
        mText.clear();
        mName = name;
        if (mDepth > 0 || name.ends_with(kObjectEnding))
            ++mDepth;
        if (mDepth == 1)
            objects.push_back({ name, {}, {}, {} });
        if (mDepth == 2)
            mInComponent = name.ends_with(kComponentEnding);
        if (mDepth == 2 && mInComponent)
            objects.back().components.push_back({ name.substr(0, name.size() - kComponentEnding.size()), {} });
    }

    void End()
    {
        if (mDepth == 2 && !mInComponent)
            objects.back().identity.emplace_back(mName, mText);
        if (mDepth == 3 && mInComponent)
            objects.back().components.back().properties.emplace_back(mName, mText);
        if (mDepth > 0)
            --mDepth;
    }

    int mDepth = 0;
    bool mInComponent = false;
    std::string mName;
    std::string mText;
};

// Where the element of an object begins: at the "<" of "<Cloud_GameObject>".
size_t FindObject(std::string_view text, size_t from)
{
    constexpr std::string_view kTagEnding = "_GameObject>";
    for (size_t at = text.find(kTagEnding, from); at != std::string_view::npos; at = text.find(kTagEnding, at + 1))
    {
        const size_t begin = text.find_last_of("<>/ \n", at);
        if (begin != std::string_view::npos && begin >= from && text[begin] == '<')
            return begin;
    }
    return text.size();
}

// The element alone, without what follows it; up to the next object when its end is missing.
std::string_view CutElement(std::string_view text)
{
    const std::string_view name = text.substr(1, text.find(kObjectEnding) + kObjectEnding.size() - 1);
    const std::string end = "</" + std::string(name) + ">";
    const size_t at = text.find(end);
    return at == std::string_view::npos ? text : text.substr(0, at + end.size());
}

SavedObject ReadElement(std::string_view element)
{
    ObjectParser parser;
    parser.Parse(element);
    SavedObject object = parser.objects.empty() ? SavedObject() : std::move(parser.objects.front());
    object.damage = parser.error;
    return object;
}
}

std::string SavedObject::Name() const { return elementName.substr(0, elementName.size() - kObjectEnding.size()); }

std::string SavedObject::Identity(const std::string& name) const
{
    for (const auto& [key, value] : identity)
        if (key == name)
            return value;
    return "";
}

bool SavedObject::IsSave(const std::string& text)
{
    return text.find("<pellmoor2>") != std::string::npos || FindObject(text, 0) < text.size();
}

std::vector<SavedObject> SavedObject::ReadAll(const std::string& text, std::string& problem)
{
    ObjectParser whole;
    whole.Parse(text);
    if (whole.error.empty())
        return std::move(whole.objects);

    // Read on its own, each object is spared the damage of the others.
    problem = whole.error;
    std::vector<SavedObject> objects;
    const std::string_view view = text;
    for (size_t at = FindObject(view, 0); at < view.size();)
    {
        const size_t next = FindObject(view, at + 1);
        objects.push_back(ReadElement(CutElement(view.substr(at, next - at))));
        at = next;
    }
    return objects;
}
