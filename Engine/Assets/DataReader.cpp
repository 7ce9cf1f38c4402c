/*
 * Finds the field or the asset that a piece of data means, and reports failures with the place
 * where they happened. ReadField hands the value to the reader of the field's type, which gets
 * this object back for nested steps, references and problems. Resolve turns the text of a
 * reference into an object of a loaded folder.
 */
#include "Engine/Assets/DataReader.h"

#include "Engine/Assets/AssetFolder.h"
#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/SceneObject.h"

#include <algorithm>

void DataReader::Fail(const std::string& problem)
{
    std::string place = mPlace;
    // An index follows directly, a name after a dot: "color" and "[2]" after "farm.json" give
    // "farm.json.color[2]".
    for (const std::string& step : mSteps)
        place += (step.starts_with('[') ? "" : ".") + step;
    AssetProblems::Report(place, problem);
}

void DataReader::ReadField(EngineObject& target, const std::string& name, const PlacedData& stated)
{
    mPlace = stated.place;
    for (const FieldData* field : target.classInfo().Fields())
        if (field->name == name)
            return field->type->read(field->In(&target), *stated.data, *this);
    Fail(target.classInfo().name() + " has no such field");
}

namespace
{
// A template itself, or the first of its components that fits.
EngineObject* FirstThatFits(SceneObject* object, const FieldReader::Wanted& wanted)
{
    if (!object || wanted.fits(object))
        return object;
    const auto found = std::find_if(object->components().begin(), object->components().end(), wanted.fits);
    return found == object->components().end() ? nullptr : *found;
}
}

EngineObject* DataReader::Resolve(const std::string& text, const Wanted& wanted)
{
    const size_t colon = text.find(':');
    // Without a colon the kind decides: an asset is looked for in the sheets, anything else in the
    // tree around the object.
    if (colon == std::string::npos && !wanted.asset)
        return ResolveInTree(text, wanted);

    const std::string title = colon == std::string::npos ? "spritesheets" : text.substr(0, colon);
    // npos + 1 is 0, so a text without a colon is kept whole.
    const std::string name = text.substr(colon + 1);        // all of it without a colon
    AssetFolder* folder = AssetFolder::Loaded(title);
    if (!folder)
    {
        Fail("the bundle '" + title + "' is not loaded");
        return nullptr;
    }
    // A template is tried first, itself or a component on it; what isn't found that way is loaded
    // by its own kind.
    EngineObject* found = wanted.asset ? nullptr : FirstThatFits(As<SceneObject>(folder->Load(name, ClassInfo::Of<SceneObject>())), wanted);
    if (!found)
        found = folder->Load(name, wanted.kind);
    if (!found)
        Fail("there is no " + wanted.kind.name() + " '" + name + "' in '" + title + "'");
    return found;
}

EngineObject* DataReader::ResolveInTree(const std::string& path, const Wanted&)
{
    Fail("'" + path + "': an asset can't refer to an object of a scene; a template is named with its bundle");
    return nullptr;
}
