/*
 * Turns a material into the fixed set of numbers and textures that the shaders take, filling in a
 * default for what the material doesn't set. Materials set up differently can thus end up the
 * same, and Draws tells whether two of them can be drawn in the same way.
 */
#include "Engine/Graphics/Look.h"

#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/ShaderTable.h"
#include "Engine/Graphics/TextureCard.h"

#include <cstring>
#include <string_view>

// The names are turned into numbers once here, so making a look needs no search by name.
static const int kColorId = Shader::Property("_Color");
static const int kMainColorId = Shader::Property("_MainColor");
static const int kOutlineColorId = Shader::Property("_OutlineColor");
static const int kPrimaryId = Shader::Property("_PrimaryColor");
static const int kShadowColor = Shader::Property("_ShadowColor");
static const int kSecondaryId = Shader::Property("_SecondaryColor");
static const int kMainMin = Shader::Property("_MainMin");
static const int kMainMax = Shader::Property("_MainMax");
static const int kEdgeMin = Shader::Property("_EdgeMin");
static const int kEdgeMax = Shader::Property("_EdgeMax");
static const int kOutlineMin = Shader::Property("_OutlineMin");
static const int kOutlineMax = Shader::Property("_OutlineMax");
static const int kOffset = Shader::Property("_Offset");
static const int kAlpha = Shader::Property("_Alpha");
static const int kDesaturateFromAlpha = Shader::Property("_DesaturateFromAlpha");
static const int kClippingWidth = Shader::Property("_ClippingWidth");
static const int kClippingHeight = Shader::Property("_ClippingHeight");
static const int kClippingOffsetX = Shader::Property("_ClippingOffsetX");
static const int kClippingOffsetY = Shader::Property("_ClippingOffsetY");
static const int kFadeModifier = Shader::Property("_FadeModifier");
static const int kSaturation = Shader::Property("_Saturation");
static const int kPixelSizeX = Shader::Property("_PixelSizeX");
static const int kLightFromAlpha = Shader::Property("_LightFromAlpha");
static const int kMatrix = Shader::Property("_Matrix");
static const int kLookupTex = Shader::Property("_LookupTex");
static const int kSecondTex = Shader::Property("_SecondTex");
static const int kTilingId = Shader::Property("_Tiling");

static Vector4 ToVector(Color color) { return { color.r, color.g, color.b, color.a }; }

// The look copies the values as they are now; later changes to the material don't reach it.
Look::Look(const Material& material) : shader(ShaderTable::NumberOf(*material.shader())), mainTexture(material.mainTexture())
{
    const auto number = [&material](int property, float otherwise) { return material.GetFloat(property, otherwise); };
    // The interface's strip is that much higher than it says; its first tile would be cut off.
    constexpr float kHeightFactor = 1.4f;
    // Large enough that a material without a clipping size isn't cut off.
    constexpr float kUnlimited = 1e9f;

    values[kColor] = ToVector(material.GetColor(kColorId));
    values[kMainColor] = ToVector(material.GetColor(kMainColorId));
    values[kOutlineColor] = ToVector(material.GetColor(kOutlineColorId));
    // The pictures of shadows are white; no material needs both of these.
    const Color shadow(0.13f, 0.27f, 0.1f, 0.4f);
    // The defaults are nested: the primary colour wins, then the shadow colour, then the one
    // above.
    values[kPrimary] = ToVector(material.GetColor(kPrimaryId, material.GetColor(kShadowColor, shadow)));
    values[kSecondary] = ToVector(material.GetColor(kSecondaryId));
    // The edge's limits win over the main ones. With only _MainMin set to 0.3 the first two
    // numbers are 0.3 and 0.5. Equal limits, as in the default, leave no range between them.
    values[kBody] = { number(kEdgeMin, number(kMainMin, 0.5f)), number(kEdgeMax, number(kMainMax, 0.5f)), number(kOffset, 0), number(kAlpha, 1) };
    // Either limit is enough to switch the outline on, whatever its value; the third number tells
    // the shader.
    const bool hasOutline = material.Has(kOutlineMin) || material.Has(kOutlineMax);
    values[kOutline] = { number(kOutlineMin, 0.5f), number(kOutlineMax, 0.5f), hasOutline ? 1.f : 0.f, number(kDesaturateFromAlpha, 0) };
    values[kClip] = { number(kClippingWidth, kUnlimited), number(kClippingHeight, kUnlimited) * kHeightFactor, number(kClippingOffsetX, 0), number(kClippingOffsetY, 0) };
    values[kMore] = { number(kFadeModifier, 20), number(kSaturation, 1), number(kPixelSizeX, 0), number(kLightFromAlpha, 0) };
    // An unset tiling comes back as white, whose red and green of 1 mean once in each direction.
    const Color tiling = material.GetColor(kTilingId);
    values[kTiling] = { tiling.r, tiling.g, 0, 0 };
    matrix = material.GetMatrix(kMatrix);

    // There's room for one more texture only: the lookup texture wins, and the second one is used
    // when that is missing.
    Texture* texture = material.GetTexture(kLookupTex);
    if (!texture)
        texture = material.GetTexture(kSecondTex);
    if (texture)
    {
        // Prepare comes before the name is read, so that the name is that of the prepared texture.
        texture->card().Prepare();
        second = texture->card().name;
        // Tells the shader that there is a second texture; otherwise this stays 0.
        values[kTiling].z = 1;
    }
}

bool Look::Draws(const Look& other) const
{
    const std::vector<ShaderKind>& kinds = ShaderTable::Kinds();
    // Compares the text of the defines, not the shader's number: two shaders in the table with the
    // same defines count as one program.
    const auto programOf = [&kinds](const Look& look) { return std::string_view(kinds[static_cast<size_t>(look.shader)].defines); };
    // The quick test of identity comes first, the bytes of all values last. The comparison is
    // exact, so the smallest difference in a number separates two looks. The main texture is left
    // out, because a batch keeps its texture beside the look.
    return this == &other || (programOf(*this) == programOf(other) && second == other.second && std::memcmp(values, other.values, sizeof(values)) == 0);
}
