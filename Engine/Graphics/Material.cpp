/*
 * Keeps a shader, a main texture and a short list of values by property number. The setters all go
 * through At, which finds or adds the entry and raises the version, so a holder of an older
 * version number can tell that something was changed. The getters fall back to a default when
 * there is no entry.
 */
#include "Engine/Graphics/Material.h"

#include "Engine/Graphics/Texture.h"

#include <algorithm>

static const int kColorProperty = Shader::Property("_Color");

Material::Material(const Shader* shader) { setShader(shader); }
Material::Material(const std::string& shaderName) : Material(Shader::Find(shaderName)) {}

void Material::setShader(const Shader* shader)
{
    // Null becomes the default shader, so mShader can be used without a check, as renderQueue
    // does. This also covers a name for which Find gives null.
    mShader = shader ? shader : Shader::Default();
    ++mVersion;
}

Color Material::color() const { return GetColor(kColorProperty); }
void Material::setColor(Color color) { Set(kColorProperty, color); }

Texture* Material::mainTexture() const { return mMainTexture; }

void Material::setMainTexture(Texture* texture)
{
    mMainTexture = texture;
    ++mVersion;
}

// Any negative number means that none was set here.
int Material::renderQueue() const { return mRenderQueue < 0 ? mShader->renderQueue() : mRenderQueue; }

void Material::setRenderQueue(int queue)
{
    mRenderQueue = queue;
    ++mVersion;
}

Material* Material::Clone() const
{
    // The copy counts its own versions, so its number can't be compared with the original's.
    // Whether it ends with a renderer isn't copied either.
    auto* clone = new Material(mShader);
    clone->setName(name());
    clone->mMainTexture = mMainTexture;
    clone->mRenderQueue = mRenderQueue;
    clone->mValues = mValues;
    return clone;
}

const Material::Value* Material::Find(int property) const
{
    // Each property has at most one entry, since At adds only what isn't found.
    const auto found = std::find_if(mValues.begin(), mValues.end(), [property](const Value& value) { return value.property == property; });
    return found == mValues.end() ? nullptr : &*found;
}

Material::Value& Material::At(int property)
{
    // Counts even if the same value is set again. The reference returned holds only until another
    // property is added, which may move the list.
    ++mVersion;
    if (const Value* known = Find(property))
        return const_cast<Value&>(*known);
    return mValues.emplace_back(Value{ .property = property });
}

void Material::Set(int property, Color value) { Set(property, Vector4{ value.r, value.g, value.b, value.a }); }

void Material::Set(int property, Vector4 value)
{
    Value& place = At(property);
    place.numbers = value;
    place.kind = Value::Kind::kColor;
}

void Material::Set(int property, float value)
{
    Value& place = At(property);
    // Fills all four, so that GetColor finds the number in each channel: 0.5 gives (0.5, 0.5, 0.5,
    // 0.5).
    place.numbers = { value, value, value, value };
    place.kind = Value::Kind::kFloat;
}

void Material::Set(int property, const Matrix4& value)
{
    Value& place = At(property);
    place.matrix = value;
    place.kind = Value::Kind::kMatrix;
}

void Material::Set(int property, Texture* value)
{
    // Numbers or a matrix set earlier under this property stay in the entry. The getters don't
    // look at the kind, so they can still be read.
    Value& place = At(property);
    place.texture = value;
    place.kind = Value::Kind::kTexture;
}

// True for a texture set to null, too: the entry counts, not what it holds.
bool Material::Has(int property) const { return Find(property) != nullptr; }

float Material::GetFloat(int property, float otherwise) const
{
    const Value* value = Find(property);
    return value ? value->numbers.x : otherwise;
}

Color Material::GetColor(int property, Color otherwise) const
{
    const Value* value = Find(property);
    return value ? Color(value->numbers.x, value->numbers.y, value->numbers.z, value->numbers.w) : otherwise;
}

Matrix4 Material::GetMatrix(int property) const
{
    const Value* value = Find(property);
    return value ? value->matrix : Matrix4();
}

Texture* Material::GetTexture(int property) const
{
    const Value* value = Find(property);
    return value ? value->texture.get() : nullptr;
}
