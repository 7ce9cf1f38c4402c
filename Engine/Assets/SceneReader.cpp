/*
 * Turns a scene's JSON file into scene objects. Read parses the text, plans each entry of
 * "objects", and lets one TemplateBuilder make all objects and then fill their fields. Scenes gets
 * Read as its source through the hook at the end.
 */
#include "Engine/Assets/SceneReader.h"

#include "Engine/Assets/TemplateBuilder.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Files.h"

bool SceneReader::Read(const std::string& name, std::vector<SceneObject*>& roots, std::string& error)
{
    const std::string file = "Scenes/" + name + ".json";
    std::string text;
    Data data;
    try
    {
        if (!Files::ReadText(Files::AssetsFolder() + file, text))
        {
            error = "There is no scene '" + name + "'";
            return false;
        }
        data = Data::Parse(text, file);
    }
    catch (const DataError& problem)
    {
        error = problem.what();
        return false;
    }

    // The place ends with a space, so Member adds no dot: "Scenes/Main.json: objects". Plans point
    // into data, which therefore has to live until the fields are read.
    const PlacedData objects = PlacedData{ &data, file + ": " }.Member("objects");
    if (!objects || !objects->isList())
    {
        error = file + ": a scene has a list of \"objects\"";
        return false;
    }
    std::vector<std::unique_ptr<ObjectPlan>> plans;
    for (size_t i = 0; i < objects->items().size(); ++i)
        plans.push_back(ObjectPlanner::PlanObject(objects.Item(i)));
    // One builder takes all plans, because a path that starts with a slash is looked up among all
    // roots. The objects stay marked as building until Activation::Refresh reaches them.
    TemplateBuilder builder(std::move(plans), TemplateBuilder::Use::kScene);
    roots = builder.MakeObjects();
    builder.ReadFields();
    return true;
}

static const FrameHook start(Engine::Part::kStart, 0, [] { Scenes::SetSource(&SceneReader::Read); });
