// Material.h
// How a surface is drawn: a shader and its values. Shared by everybody who was given it; ask a
// renderer for material() to get a copy of its own.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Graphics/Shader.h"
#include "Engine/Maths/Color.h"
#include "Engine/Maths/Matrix4.h"

class Texture;

class Material final : public Asset
{
public:
    Material() = default;                       // "Sprites/Default"
    explicit Material(const Shader* shader);
    explicit Material(const std::string& shaderName);

    const Shader* shader() const { return mShader; }
    void setShader(const Shader* shader);
    Color color() const;                        // _Color, white when unset
    void setColor(Color color);
    Texture* mainTexture() const;
    void setMainTexture(Texture* texture);
    int renderQueue() const;                    // the shader's unless one was set
    void setRenderQueue(int queue);
    Material* Clone() const;                    // with the same name

    // By Shader::Property number. Unknown ones are kept and ignored.
    void Set(int property, Color value);
    void Set(int property, Vector4 value);
    void Set(int property, float value);
    void Set(int property, const Matrix4& value);
    void Set(int property, Texture* value);
    bool Has(int property) const;
    float GetFloat(int property, float otherwise = 0) const;
    Color GetColor(int property, Color otherwise = Color::white()) const;
    Matrix4 GetMatrix(int property) const;
    Texture* GetTexture(int property) const;

    struct Value
    {
        int property = 0;
        Vector4 numbers;
        Matrix4 matrix;
        Ref<Texture> texture;
        enum class Kind { kFloat, kColor, kMatrix, kTexture } kind = Kind::kFloat;
    };
    const std::vector<Value>& values() const { return mValues; }
    int version() const { return mVersion; }    // grows with every change

private:
    friend class MaterialReader;
    friend class Renderer;
    Value& At(int property);
    const Value* Find(int property) const;

    const Shader* mShader = Shader::Default();
    Ref<Texture> mMainTexture;
    int mRenderQueue = -1;                      // -1: the shader's
    std::vector<Value> mValues;
    int mVersion = 1;
    bool mEndsWithRenderer = false;             // a renderer's own copy
};
