/*
 * Sets a material's properties from the members of a record, in the order they are written. Read
 * passes each member with its place to ReadMember, and those under "values" go on to ReadValue,
 * which chooses the type by the form of the data. Unknown names are reported and the rest is still
 * read.
 */
#include "Engine/Assets/MaterialReader.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Texture.h"

using AssetProblems::Report;

void MaterialReader::Read(const PlacedData& record)
{
    for (const auto& [name, value] : record->members())
        ReadMember(name, record.At(&value, name));
}

void MaterialReader::ReadMember(const std::string& name, const PlacedData& value)
{
    if (name == "shader")
    {
        if (const Shader* shader = Shader::Find(value->text()))
            mMaterial.setShader(shader);
        else
            Report(value.place, "there is no shader '" + value->text() + "'");
    }
    else if (name == "color")
    {
        Color color;
        // The base has to be named: this class's own Read hides the template.
        DataReader::Read(color, value);
        mMaterial.setColor(color);
    }
    else if (name == "texture")
        mMaterial.setMainTexture(ReadTexture(value));
    else if (name == "renderQueue")
    {
        // Starts from the present value, so a read that sets nothing changes nothing.
        int queue = mMaterial.renderQueue();
        DataReader::Read(queue, value);
        mMaterial.setRenderQueue(queue);
    }
    else if (name == "values")
        for (const auto& [property, number] : value->members())
            ReadValue(Shader::Property(property), value.At(&number, property));
    else
        Report(value.place, "a material has no such value");
}

void MaterialReader::ReadValue(int property, const PlacedData& value)
{
    // 0.5 becomes a float, a list a Vector4, a text like "#ff8000" a color, and any other text
    // names a texture. Number and list are ruled out before the text is asked for.
    if (value->isNumber())
        mMaterial.Set(property, static_cast<float>(value->number()));
    else if (value->isList())
    {
        Vector4 numbers;
        DataReader::Read(numbers, value);
        mMaterial.Set(property, numbers);
    }
    else if (value->text().starts_with('#'))
    {
        Color color;
        DataReader::Read(color, value);
        mMaterial.Set(property, color);
    }
    else
        mMaterial.Set(property, ReadTexture(value));
}

Texture* MaterialReader::ReadTexture(const PlacedData& value)
{
    // Starts empty: if nothing is read into it, the result is null.
    Ref<Texture> texture;
    DataReader::Read(texture, value);
    return texture;
}
