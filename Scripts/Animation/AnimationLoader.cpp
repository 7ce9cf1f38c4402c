/*
 * Reads the clip lengths from the XML resources into one map, on Init or at the first lookup, and
 * answers by clip name.
 */
#include "Scripts/Animation/AnimationLoader.h"

#include "Engine/Assets/Assets.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Files/Xml.h"

#include <unordered_map>

using Durations = std::unordered_map<std::string, float>;

static Durations animationDuration;
static bool initialized = false;

static void ReadClips(const TextAsset& text, Durations& durations)
{
    XmlReader reader(ToBytes(text.text()));
    if (!reader.ReadToFollowing("AnimationData"))
        return;
    while (reader.Read())
    {
        // Skips end tags, text and the like. The tag of each element is itself the clip's name.
        if (reader.node() != XmlReader::Node::kElement)
            continue;
        const std::optional<float> duration = Numbers::ReadFloat(reader.Attribute("Duration"));
        if (!duration)
            throw XmlError("The clip \"" + reader.name() + "\" has no readable Duration");
        if (!durations.emplace(reader.name(), *duration).second)
            throw XmlError("The clip \"" + reader.name() + "\" is listed twice");
    }
}

void AnimationLoader::Init()
{
    // Filled aside and moved over at the end: if a file throws, the old map and the flag stay as
    // they were, and while the flag is false the next lookup tries again.
    Durations durations;
    for (const TextAsset* text : Assets::ResourcesIn<TextAsset>(FILE_PATH))
        ReadClips(*text, durations);
    animationDuration = std::move(durations);
    initialized = true;
}

float AnimationLoader::GetAnimationDuration(const std::string& name)
{
    if (!initialized)
        Init();
    // No clip at all is no error, unlike an unknown name.
    if (name.empty())
        return 0;
    if (const auto found = animationDuration.find(name); found != animationDuration.end())
        return found->second;
    LogError("Couldn't find animation duration for animation: \"" + name + "\".");
    return 0.000001f;                   // whoever waits for its end goes on at once
}
