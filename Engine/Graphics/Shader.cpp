/*
 * Holds the table of shader kinds, a list of Shader objects made from it, the numbers of property
 * names and the global values set under those numbers. A shader's number is its index in the
 * table, so both lists keep the same order. Everything is made on first use, so it's ready even
 * when other files ask during their own initialisation.
 */
#include "Engine/Graphics/Shader.h"

#include "Engine/Graphics/ShaderTable.h"

#include <unordered_map>

const std::vector<ShaderKind>& ShaderTable::Kinds()
{
    using K = ShaderKind;
    // Within one sorting layer and order, smaller queues are drawn first: sky at 1000, ground at
    // 2000, glow at 2005, draped at 2015, then all the rest at 3000. Entries that end early take
    // the defaults of ShaderKind.
    static const std::vector<ShaderKind> kinds = {
        { "Sprites/Default", 3000, "SPRITE", K::kTest, K::kUnlit },
        { "Custom/Unlit", 3000, "SPRITE", K::kTest, K::kUnlit },
        { "Diffuse", 3000, "SPRITE", K::kTest, K::kUnlit },
        { "Custom/Desaturate", 3000, "DESATURATE" },
        { "Custom/ClippingMatrixSprite", 3000, "CLIP ALPHA_GREYS", K::kTest, K::kClipping },
        { "Custom/TextGradient", 3000, "TEXT" },
        { "Custom/ClippingMatrixTextShader", 3000, "TEXT CLIP ALPHA_GREYS", K::kTest, K::kClipping },
        { "World/Lit", 3000, "SPRITE", K::kTest, K::kLit },
        { "World/Ground", 2000, "WORLD GROUND", K::kWrite },
        { "World/Sky", 1000, "SKY" },
        { "World/Draped", 2015, "WORLD DRAPED", K::kTestInFront },
        { "World/Glow", 2005, "GLOW", K::kTestInFront },
        { "World/Water", 3000, "WORLD WATER" },
        { "World/Band", 3000, "WORLD BAND", K::kTest, K::kBand },
    };
    return kinds;
}

const std::vector<Shader>& ShaderTable::Shaders()
{
    // Never changes once made, so the pointers that Find gives out stay valid.
    static const std::vector<Shader> shaders = [] {
        std::vector<Shader> made(Kinds().size());
        for (size_t i = 0; i < made.size(); ++i)
        {
            made[i].mName = Kinds()[i].name;
            made[i].mRenderQueue = Kinds()[i].renderQueue;
            made[i].mNumber = static_cast<int>(i);
        }
        return made;
    }();
    return shaders;
}

const Shader* Shader::Find(const std::string& name)
{
    // The name has to match exactly, with its case; an unknown one gives null.
    for (const Shader& shader : ShaderTable::Shaders())
        if (shader.mName == name)
            return &shader;
    return nullptr;
}

int Shader::Property(const std::string& name)
{
    static auto* numbers = new std::unordered_map<std::string, int>;        // asked while the program's files are initialised
    // The first name gets 1, the second 2, and a known name keeps its number, as try_emplace
    // leaves it alone. 0 is never given out.
    return numbers->try_emplace(name, static_cast<int>(numbers->size()) + 1).first->second;
}

static std::unordered_map<int, float>& Globals()
{
    static auto* globals = new std::unordered_map<int, float>;
    return *globals;
}

void Shader::SetGlobal(int property, float value) { Globals()[property] = value; }

float Shader::GetGlobal(int property)
{
    // Looks without adding, so asking for a value nobody set gives 0 and leaves no entry behind.
    const auto found = Globals().find(property);
    return found == Globals().end() ? 0 : found->second;
}
