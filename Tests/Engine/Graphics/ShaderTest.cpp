// What the shaders make of their materials, seen in the picture.
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Tests/Engine/Graphics/PictureTest.h"

using Shaders = PictureTest;

static int Id(const char* property) { return Shader::Property(property); }
// Red's share in a grey: pure red without its colour is 0.3 in each channel.
static constexpr float kGreyOfRed = 0.3f;

TEST_F(Shaders, ColourWhatTheyAreGiven)
{
    // The blue shows how much each shader lets through. Red at alpha 0.5 leaves half of it: 0.5
    // red and 0.5 * 0.4 = 0.2 blue. At alpha 0 all 0.4 stays.
    camera->setBackgroundColor({ 0, 0, 0.4f });
    struct
    {
        const char* shader;
        Color vertex;
        // Set on the material before it is drawn; an empty list tests the shader's defaults.
        std::vector<std::pair<const char*, float>> values;
        // World/Glow adds to what is there: 0.05 more red and blue turn { 0, 0, 0.4 } into { 0.05,
        // 0, 0.45 }.
        Color wanted;
    } cases[] = {
        { "Sprites/Default", { 1, 0, 0, 1 }, {}, { 1, 0, 0 } },
        { "Sprites/Default", { 1, 0, 0, 0.5f }, {}, { 0.5f, 0, 0.2f } },
        { "Custom/Unlit", { 1, 0, 0, 0 }, {}, { 0, 0, 0.4f } },
        { "Custom/Desaturate", { 1, 0, 0, 1 }, {}, { 1, 0, 0 } },
        { "Custom/ClippingMatrixSprite", { 1, 0, 0, 0.5f }, {}, { 0.5f, 0, 0.2f } },
        { "Custom/ClippingMatrixSprite", { 1, 0, 0, 0 }, { { "_DesaturateFromAlpha", 1 } }, { kGreyOfRed, kGreyOfRed, kGreyOfRed } },
        { "World/Lit", { 1, 0, 0, 0 }, {}, { 1, 0, 0 } },           // alpha is light: it must show
        { "World/Draped", { 1, 1, 1, 0 }, {}, { 0, 0, 0.4f } },     // there it is the shadow's strength
        { "World/Draped", { 1, 0, 0, 0 }, { { "_LightFromAlpha", 1 } }, { 1, 0, 0 } },
        { "World/Glow", { 1, 0, 1, 0.5f }, {}, { 0.05f, 0, 0.45f } },    // by day
    };
    for (const auto& c : cases)
    {
        Material material{ std::string(c.shader) };
        for (const auto& [property, value] : c.values)
            material.Set(Id(property), value);
        MeshRenderer* square = Square(&material, {}, c.vertex);
        ExpectColor(Shown(), c.wanted, c.shader);
        // The next case draws in the same place, and this one's material ends with the loop's
        // turn, so the square can't wait for a later frame to go.
        DestroyNow(square->object());
    }
}

TEST_F(Shaders, ShowTheWorldInTheLightOfTheDayExceptWhereALampShines)
{
    Material lit("World/Lit");
    // Two squares of one material differ only in alpha: 1 is a roof that takes the light of the
    // day, 0 is lit by a lamp.
    Square(&lit, { -0.5f, 0, 0 }, { 1, 0, 0, 1 });
    Square(&lit, { 0.5f, 0, 0 }, { 1, 0, 0, 0 });
    // A little nearer to the camera than the other two, it covers the middle. It is taken away
    // before the sides are read.
    MeshRenderer* wool = Square(&lit, { 0, 0, -0.1f });
    // The global value is the time of day here: 0 is day, 0.4 dusk and 1 night.
    Shader::SetGlobal(Id("_Saturation"), 0.4f);
    const Color woolAtDusk = Shown();
    Shader::SetGlobal(Id("_Saturation"), 1);
    const Color woolAtNight = Shown();
    DestroyNow(wool->object());
    const Color roof = Shown(-0.5f);
    const Color lamp = Shown(0.5f);
    // Day again, which the last check of this test relies on.
    Shader::SetGlobal(Id("_Saturation"), 0);
    EXPECT_GT(woolAtDusk.r, woolAtDusk.b + 0.1f) << "warm";
    EXPECT_GT(woolAtDusk.g, 0.8f);
    EXPECT_GT(woolAtNight.b, woolAtNight.r + 0.1f) << "in moonlight";
    // Night darkens the roof but must not take its hue: red stays over twice the other channels,
    // yet below 0.7.
    EXPECT_GT(roof.r, 2 * std::max(roof.g, roof.b)) << "still red";
    EXPECT_LT(roof.r, 0.7f);
    ExpectColor(lamp, Color::red(), "in the middle of a lamp");
    // A material's own saturation is another thing.
    lit.Set(Id("_Saturation"), 0.f);
    // In Custom/Desaturate a material's 0 turns the picture grey. World/Lit must stay red with it.
    ExpectColor(Shown(-0.5f), Color::red(), "by day");
}

TEST_F(Shaders, ClipByAMatrixWithSoftEdges)
{
    SceneObject* list = SceneObject::Create("List");
    list->transform()->setPosition({ 0.25f, 0, 3 });
    Material material("Custom/ClippingMatrixSprite");
    // The matrix takes world places into the list's space, so the list has to be in its place
    // before this is read.
    material.Set(Id("_Matrix"), list->transform()->worldToLocal());
    material.Set(Id("_ClippingWidth"), 0.5f);
    // World x minus 0.25 is the list's x. Offset 0.25 and half width 0.5 give -0.25 to 0.75 there,
    // which is 0 to 1 in the world.
    material.Set(Id("_ClippingOffsetX"), 0.25f);
    // Brightness is the distance from the edge times 4, up to 1: at 0.125 it is 0.5, and from 0.25
    // on it is full.
    material.Set(Id("_FadeModifier"), 4.f);
    // Large enough to lie under all the points read below, so black there comes from clipping and
    // not from a missing square.
    Square(&material)->transform()->setLocalScale({ 2, 2, 1 });
    Engine::Step(0.1);
    const Image picture = Graphics::ReadWindow();
    // Seen from 0 to 1, fading over a quarter at both ends.
    EXPECT_LT(At(picture, -0.05f, 0).r, 0.01f);
    EXPECT_NEAR(At(picture, 0.125f, 0).r, 0.5f, 0.1f);
    EXPECT_GT(At(picture, 0.5f, 0).r, 0.99f);
    EXPECT_GT(At(picture, 0.5f, 0.95f).r, 0.99f);                   // no height: not clipped that way

    // Upwards the edge is hard: 0.4 is only 0.1 inside the limit of 0.5, which sideways would give
    // 0.4, but full brightness is wanted.
    material.Set(Id("_ClippingHeight"), 0.5f);
    EXPECT_GT(Shown(0.5f, 0.4f).r, 0.99f);
    EXPECT_LT(Shown(0.5f, 0.75f).r, 0.01f);
}

TEST_F(Shaders, ShowWaterBetweenTwoHeights)
{
    Material material("World/Band");
    // Raises every height by 1 before it is compared, so the middle of the picture counts as 1.
    material.Set(Id("_Matrix"), Matrix4::Translate({ 0, 1, 0 }));
    MeshRenderer* square = Square(&material);
    ExpectColor(Shown(), Color::white(), "everywhere without heights");
    // Each of the four corners carries the lower and the upper height. World 0.15 becomes 1.15 and
    // lies between 1 and 1.3; 0.4 becomes 1.4, above; -0.15 becomes 0.85, below.
    square->Get<MeshFilter>()->sharedMesh()->uv2.assign(4, { 1, 1.3f });
    ExpectColor(Shown(0, 0.15f), Color::white(), "between");
    ExpectColor(Shown(0, 0.4f), Color::black(), "above");
    ExpectColor(Shown(0, -0.15f), Color::black(), "below");
}

TEST_F(Shaders, LetTheGroundHideWhatLiesBehindIt)
{
    Material ground("World/Ground");
    ground.setColor(Color::green());
    Material plain;
    // The ground fills the lower half only, so red can be read both above it and behind it. Its
    // vertex alpha of 0 doesn't make it transparent.
    Square(&ground, { 0, -0.5f, 2 }, { 1, 1, 1, 0 })->transform()->setLocalScale({ 2, 1, 1 });
    Square(&plain, { 0, 0, 5 }, Color::red());
    Square(&plain, { 0.6f, 0, 1 }, Color::blue());
    ExpectColor(Shown(0, -0.25f), Color::red(), "the interface knows no depth");
    camera->setUsesDepth(true);
    ExpectColor(Shown(0, 0.25f), Color::red(), "above the ground");
    ExpectColor(Shown(0, -0.25f), Color::green(), "behind the ground");
    ExpectColor(Shown(0.6f, -0.25f), Color::blue(), "before the ground");
    // Only 0.05 behind the ground at 2, and still shown, while red at 5 is hidden: the ground
    // yields a little depth to what stands on it.
    Square(&plain, { 0, 0, 2.05f });
    ExpectColor(Shown(0, -0.25f), Color::white(), "feet right behind a hump");
}

TEST_F(Shaders, ShowWhatLiesRightBeforeTheCamera)
{
    Material plain;
    // The nearest visible depth lies between this place and the one 0.02 further on, where only
    // the black background is left.
    MeshRenderer* curtain = Square(&plain, { 0, 0, -19.99f }, Color::red());
    ExpectColor(Shown(), Color::red(), "before everything else");
    curtain->transform()->setPosition({ 0, 0, -20.01f });
    ExpectColor(Shown(), Color::black(), "too near");
}

static Texture* TextureOf(Color color)
{
    // All four pixels are alike, so it doesn't matter where or how the texture is sampled.
    Image image(2, 2);
    for (int i = 0; i < 4; ++i)
        image.SetPixel(i % 2, i / 2, color);
    return new Texture(image);
}

TEST_F(Shaders, AMeshsOwnTextureWinsOverItsMaterials)
{
    Material material;
    material.setMainTexture(TextureOf(Color::red()));
    MeshRenderer* square = Square(&material);
    ExpectColor(Shown(), Color::red(), "the material's");
    // The material keeps its red texture; only this renderer's choice changes what is shown.
    square->setTexture(TextureOf(Color::blue()));
    ExpectColor(Shown(), Color::blue(), "its own");
}

TEST_F(Shaders, TintAPictureThatIsGrey)
{
    Material material("Custom/Desaturate");
    material.setMainTexture(TextureOf(Color::red()));
    // Grey must come before the tint: red becomes 0.3, and the tint makes 0.15, 0.3 and 0. Tinting
    // first would leave an even grey of 0.15.
    material.Set(Id("_Saturation"), 0.f);
    Square(&material, {}, { 0.5f, 1, 0 });
    ExpectColor(Shown(), { kGreyOfRed / 2, kGreyOfRed, 0 }, "grey below the tint");
}
