// Pictures, materials, and the values that designers write for them.

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Tests/Engine/Assets/TestAssets.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

class LooksTest : public AssetsTest
{
protected:
    // Two pictures on one sheet: grass states its size, pivot and units itself, while herb has
    // nothing but a viewBox and so shows what is assumed when those are left out. Callers write
    // them before they open the bundle.
    static void WriteSheet()
    {
        // The size in units is the size in pixels divided by data-units: 40 / 10 = 4 by 30 / 10 =
        // 3. The pivot is written from the top, as SVG counts, but kept from the bottom, so 28
        // becomes 30 - 28 = 2.
        WriteBundle("spritesheets/plants/grass.svg",
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30" data-pivot="10 28" data-units="10" data-name="grass.png"><rect width="40" height="30"/></svg>)");
        // Without width and height the viewBox gives the size. Without data-units 100 pixels make
        // one unit, so 20 pixels are 0.2, and without data-pivot the pivot is the middle, 10 and
        // 10.
        WriteBundle("spritesheets/plants/herb.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20"><rect width="20" height="20"/></svg>)");
    }
};

TEST_F(LooksTest, PicturesSayWhereTheyStandAndHowLargeTheyAre)
{
    WriteSheet();
    WriteBundle("spritesheets/plants/high/tree.svg", "<svg width='10' height='10'/>");     // a sheet of its own
    Bundle* sheets = Open("spritesheets");
    const Sprite* grass = sheets->Load<Sprite>("plants/grass");
    ASSERT_TRUE(grass);
    EXPECT_EQ(grass->name(), "grass.png");
    EXPECT_EQ(grass->size(), Vector2(4, 3));
    EXPECT_EQ(grass->pivot(), Vector2(10, 2));

    const Sprite* herb = sheets->Load<Sprite>("plants/herb");
    EXPECT_EQ(herb->size(), Vector2(0.2f, 0.2f));
    EXPECT_EQ(herb->pivot(), Vector2(10, 10));
    // The pictures differ in size (40 by 30 and 20 by 20), so equal values mean that this is the
    // size of the sheet they share, not their own.
    EXPECT_EQ(grass->textureSize(), herb->textureSize());

    EXPECT_TRUE(sheets->Load<Texture>("plants"));
    // The folder's name gives the texture of the whole sheet. The path of a picture gives a
    // texture with that picture alone, hence 40 wide.
    EXPECT_EQ(sheets->Load<Texture>("plants/grass")->width(), 40);
    // Pictures are listed and loaded by their path without extension. The data-name only changes
    // what name() returns.
    EXPECT_THAT(sheets->Names(ClassInfo::Of<Sprite>()), ElementsAre("plants/grass", "plants/herb", "plants/high/tree"));
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());
}

TEST_F(LooksTest, ABrokenPictureLeavesTheRestOfItsSheet)
{
    WriteSheet();
    // Three ways to fail before anything can be drawn: a tag that never closes, a height of 0, and
    // a PNG that isn't one.
    WriteBundle("spritesheets/plants/broken.svg", "<svg width='10'");
    WriteBundle("spritesheets/plants/flat.svg", "<svg width='10' height='0'/>");
    WriteBundle("spritesheets/plants/photo.png", "no picture");
    Bundle* sheets = Open("spritesheets");
    EXPECT_TRUE(sheets->Load<Sprite>("plants/grass"));
    EXPECT_FALSE(sheets->Load<Sprite>("plants/broken"));
    // Only broken was asked for by name, yet flat and photo are reported as well: the pictures of
    // a sheet are checked together, and each bad one gives one problem.
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre(HasSubstr("plants/broken.svg"), HasSubstr("plants/flat.svg"), HasSubstr("plants/photo.png")));
}

TEST_F(LooksTest, WhatIsBrokenFurtherDownShowsWhenItIsDrawn)
{
    // The opening tag is whole, so the size is known and the sprite loads. The text ends inside
    // the second rect, after a first one that already fills the picture.
    WriteBundle("spritesheets/plants/cut.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><rect width="4" height="4"/><rect wid)");
    // A real PNG cut in half keeps its beginning, where the size stands, but loses the rest.
    const std::string photo = ToText(Image(4, 4).ToPng());
    WriteBundle("spritesheets/plants/photo.png", photo.substr(0, photo.size() / 2));
    Bundle* sheets = Open("spritesheets");
    EXPECT_GT(sheets->Load<Sprite>("plants/cut")->Pixels().GetPixel(1, 1).a, 0);           // what could be read is shown
    // Unlike the SVG, a PNG that can't be read to its end shows nothing at all.
    EXPECT_EQ(sheets->Load<Sprite>("plants/photo")->Pixels().GetPixel(1, 1), Color::clear());
    // Taken after both calls of Pixels(), so that what comes up while drawing is included.
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre(HasSubstr("plants/cut.svg"), HasSubstr("plants/photo.png")));
}

TEST_F(LooksTest, SpritesAndMaterialsComeByReference)
{
    WriteSheet();
    // The texture "plants" is the whole sheet and "plants/herb" a single picture. Entries under
    // "values" are set by the name of the shader's property, and the form of the value follows its
    // type: number, color or texture.
    WriteBundle("materials/all.json", R"({"materials": {"matGrass":
        {"shader": "Custom/Desaturate", "color": "#ff000080", "texture": "plants", "renderQueue": 2000, "values": {"_Saturation": 0.5, "_PrimaryColor": "#00ff00", "_LookupTex": "plants/herb"}}}})");
    // The sprite is stated on the object and the color on its component, and both must end up in
    // the same SpriteRenderer. A reference into another bundle is written as bundle:name.
    WriteBundle("prefabs/Grass.json", R"({"sprite": "plants/grass", "components": {"SpriteRenderer": {"color": "#0000ff", "material": "materials:matGrass"}}})");
    // The bundles that are referred to are opened before the one that refers to them, since a
    // reference into a bundle that isn't loaded is a problem.
    Bundle* sheets = Open("spritesheets");
    Bundle* materials = Open("materials");
    SceneObject* grass = Copy(Open("prefabs")->Load<SceneObject>("Grass"));
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());

    const auto* renderer = grass->Get<SpriteRenderer>();
    EXPECT_EQ(renderer->sprite(), sheets->Load<Sprite>("plants/grass"));
    EXPECT_EQ(renderer->color(), Color::blue());

    const Material* material = renderer->sharedMaterial();
    // The same pointer, not just equal values: the renderer shares the bundle's material. It is an
    // ASSERT because the lines below read through the pointer.
    ASSERT_EQ(material, materials->Load<Material>("matGrass"));
    EXPECT_EQ(material->shader()->name(), "Custom/Desaturate");
    // The last two digits are the alpha: 0x80 is 128 of 255, about 0.502, so an exact 0.5 would
    // fail.
    EXPECT_NEAR(material->color().a, 0.5f, 0.01f);
    EXPECT_EQ(material->mainTexture(), sheets->Load<Texture>("plants"));
    EXPECT_EQ(material->renderQueue(), 2000);
    EXPECT_EQ(material->GetFloat(Shader::Property("_Saturation")), 0.5f);
    EXPECT_EQ(material->GetColor(Shader::Property("_PrimaryColor")), Color::green());
    EXPECT_EQ(material->GetTexture(Shader::Property("_LookupTex")), sheets->Load<Texture>("plants/herb"));

    // Unload(true) ends the sprites too, and the renderer's reference then reads as null instead
    // of pointing at freed memory. It comes last because the checks above still load from this
    // bundle.
    sheets->Unload(true);
    EXPECT_FALSE(renderer->sprite());
}

namespace
{
// Each value is a bit of its own, so that a field can hold several at once, as in "kTap | kDrag".
NAMED_ENUM(Hold, kTap = 1, kDrag = 2, kThrow = 4);
const EnumNames<Hold> holds(HoldMembers);

// One field for each kind of value that a designer can write. The defaults of color and hold
// differ from what the test writes, so a field that was skipped would be noticed.
class Palette : public DataAsset
{
public:
    Color color = Color::clear();
    Curve curve;
    Curve straight;
    Curve constant;
    Gradient gradient;
    Rect rect;
    Bounds box;
    Quaternion turn;
    Hold hold = Hold::kThrow;
    ClassInfo kind;
    std::optional<int> some;
    std::array<float, 2> pair{};
};
// Ties the names used in JSON to the members. The string given to the constructor is what "class"
// in a file must say.
const AssetClass<Palette> palette = AssetClass<Palette>("Palette")
                                        .Field("color", &Palette::color)
                                        .Field("curve", &Palette::curve)
                                        .Field("straight", &Palette::straight)
                                        .Field("constant", &Palette::constant)
                                        .Field("gradient", &Palette::gradient)
                                        .Field("rect", &Palette::rect)
                                        .Field("box", &Palette::box)
                                        .Field("turn", &Palette::turn)
                                        .Field("hold", &Palette::hold)
                                        .Field("kind", &Palette::kind)
                                        .Field("some", &Palette::some)
                                        .Field("pair", &Palette::pair);
}

TEST_F(LooksTest, ValuesAreReadAsTheyAreDescribed)
{
    // A curve can be written in three ways: a list of points, "linear" with points, or a single
    // number for a constant. It lies under Resources, so no bundle has to be opened.
    Write("Resources/Palette.json", R"({"class": "Palette",
        "color": [1, 0, 0], "curve": [[0, 0], [1, 2], [2, 0]], "straight": {"linear": [[0, 0], [2, 4]]}, "constant": 3,
        "gradient": [[0, "#000000"], [1, "#ffffff"]], "rect": [1, 2, 3, 4], "box": {"center": [0, 1, 0], "size": 2}, "turn": [0, 0, 90],
        "hold": "kTap | kDrag", "kind": "Palette", "some": 7, "pair": [1, 2]})");
    const auto* palette = Assets::Resource<Palette>("Palette");
    ASSERT_TRUE(palette);
    EXPECT_THAT(Assets::TakeProblems(), ElementsAre());
    EXPECT_EQ(palette->color, Color::red());
    EXPECT_FLOAT_EQ(palette->curve.Evaluate(1), 2);
    // The line rises from 0 to 4 over a length of 2, so at 0.5 it has reached 1.
    EXPECT_FLOAT_EQ(palette->straight.Evaluate(0.5f), 1);
    EXPECT_FLOAT_EQ(palette->constant.Evaluate(9), 3);
    EXPECT_EQ(palette->gradient.Evaluate(0.5f), Color::gray());
    EXPECT_EQ(palette->rect, (Rect{ 1, 2, 3, 4 }));
    // A single number is the size in all three directions. Half of it is taken from the center:
    // (0, 1, 0) - (1, 1, 1) = (-1, 0, -1).
    EXPECT_EQ(palette->box.min(), Vector3(-1, 0, -1));
    // Angles are in degrees around x, y and z. A quarter turn around z takes right to up.
    EXPECT_EQ(palette->turn * Vector3::right(), Vector3::up());
    // kTap | kDrag is 1 | 2 = 3, and the default kThrow is gone.
    EXPECT_EQ(static_cast<int>(palette->hold), 3);
    EXPECT_EQ(palette->kind, ClassInfo::Of<Palette>());
    EXPECT_EQ(palette->some, 7);
    EXPECT_THAT(palette->pair, ElementsAre(1, 2));
}
