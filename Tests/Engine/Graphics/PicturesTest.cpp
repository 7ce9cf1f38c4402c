// Sprite sheets, off-screen pictures and picture files.
#include "Engine/Files/Files.h"
#include "Engine/Graphics/Canvas.h"
#include "Engine/Graphics/PictureOrder.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/Texture.h"
#include "Tests/Engine/Graphics/PictureTest.h"

#include <algorithm>

class Pictures : public PictureTest
{
protected:
    // One colour, with an empty edge of 2 pixels.
    static SpriteSheets::Picture Svg(const std::string& name, int width, int height, const std::string& color)
    {
        const std::string file = testing::TempDir() + name + ".svg";
        const auto number = [](int value) { return std::to_string(value); };
        // A picture of 40 x 40 gets a square of 36 x 36 that starts at (2, 2), which leaves the
        // edge empty on all sides.
        Files::WriteText(file, "<svg xmlns='http://www.w3.org/2000/svg' width='" + number(width) + "' height='" + number(height) + "'><rect x='2' y='2' width='" +
                                   number(width - 4) + "' height='" + number(height - 4) + "' fill='" + color + "'/></svg>");
        const Vector2 size(static_cast<float>(width), static_cast<float>(height));
        return { name, file, size, size / 2, static_cast<float>(height) };
    }
};

TEST_F(Pictures, OfASheetLieApartFromEachOther)
{
    std::vector<SpriteSheets::Picture> pictures;
    for (int i = 0; i < 120; ++i)
        pictures.push_back({ std::to_string(i), std::to_string(i) + ".svg", { 20.f + static_cast<float>(i * 37 % 90), 20.f + static_cast<float>(i * 53 % 130) } });
    const std::vector<Sprite*> sprites = SpriteSheets::Make("many", pictures);
    for (size_t i = 0; i < sprites.size(); ++i)
    {
        const Rect a = sprites[i]->rect();
        EXPECT_EQ(a.width, pictures[i].size.x);
        EXPECT_LE(a.yMax(), sprites[i]->textureSize().y);
        for (size_t k = 0; k < i; ++k)
        {
            const Rect b = sprites[k]->rect();
            // Two rectangles are apart if more than 2 pixels lie between them in at least one
            // direction. Each one is compared with all before it, so every pair is covered.
            EXPECT_TRUE(a.xMax() + 2 < b.x || b.xMax() + 2 < a.x || a.yMax() + 2 < b.y || b.yMax() + 2 < a.y) << i << " " << k;
        }
    }
    // Asking for the same sheet again must give the same places.
    EXPECT_EQ(SpriteSheets::Make("many", pictures)[7]->rect(), sprites[7]->rect());
}

TEST_F(Pictures, HaveCleanEdgesAtAnySize)
{
    // White on white must stay white: a trace of the black neighbour in the sheet, or of a dark
    // colour in the empty edge, would show as a darker pixel.
    camera->setBackgroundColor(Color::white());
    const std::vector<Sprite*> sprites = SpriteSheets::Make("sheet", { Svg("dark", 61, 61, "#000000"), Svg("white", 61, 61, "#ffffff") });
    auto* renderer = SceneObject::Create("Sprite")->Add<SpriteRenderer>();
    renderer->setSprite(sprites[1]);
    for (const float scale : { 1.9f, 0.9f, 0.31f, 0.1f })
    {
        renderer->transform()->setLocalScale(Vector3::one() * scale);
        Engine::Step(0.1);
        const Image picture = Graphics::ReadWindow();
        // The darkest byte of the whole window decides, so a single bad pixel is enough to fail.
        EXPECT_GE(*std::min_element(picture.pixels().begin(), picture.pixels().end()), 253) << scale;
    }
    renderer->setSprite(sprites[0]);
    renderer->transform()->setLocalScale(Vector3::one());
    ExpectColor(Shown(), Color::black(), "the other one");
    ExpectColor(sprites[0]->Pixels().GetPixel(30, 30), Color::black(), "its pixels");
}

TEST_F(Pictures, MakeRoomWhenNobodySeesThemAndComeBack)
{
    const char* colors[] = { "#ff0000", "#00ff00", "#0000ff", "#ffffff" };
    std::vector<Sprite*> sprites;
    for (int i = 0; i < 18; ++i)                // eight fill the texture
        sprites.push_back(SpriteSheets::Make("sheet" + std::to_string(i), { Svg("long" + std::to_string(i), 1000, 380, colors[i % 4]) }).front());
    auto* renderer = SceneObject::Create("Sprite")->Add<SpriteRenderer>();
    const auto show = [&](size_t number) {
        renderer->setSprite(sprites[number]);
        return Shown();
    };
    for (size_t i = 0; i < 8; ++i)
        show(i);
    const size_t bytes = Graphics::LastFrame().textureBytes;
    // Only number 7 is shown during these frames, so 0 to 6 go unseen long enough to be given up.
    for (int frame = 0; frame < 120; ++frame)
        Engine::Step(0.01);
    // Seven new ones, 8 to 14, fit into the seven places given up, so the memory in use must not
    // change.
    for (size_t i = 8; i < 15; ++i)
        show(i);
    EXPECT_EQ(Graphics::LastFrame().textureBytes, bytes);
    ExpectColor(show(7), Color::white(), "seen until a moment ago");
    // Number 2 lost its place and has to be drawn again. Now nothing has been unseen for long, so
    // the texture must grow instead.
    ExpectColor(show(2), Color::blue(), "seen again");
    EXPECT_GT(Graphics::LastFrame().textureBytes, bytes) << "all others were seen just now";
    // Number 14 was there before the growth and the other three are new, so both old and new
    // content is checked.
    for (const size_t number : { 15, 16, 17, 14 })
        ExpectColor(show(number), number == 15 ? Color::white() : number == 16 ? Color::red() : number == 17 ? Color::green() : Color::blue(), "after it has grown");
}

TEST_F(Pictures, ThatAreLargeHoldNothingUpWherePlayersWait)
{
    Sprite* small = SpriteSheets::Make("small", { Svg("small", 40, 40, "#0000ff") }).front();
    const std::vector<Sprite*> large = SpriteSheets::Make("large", { Svg("large", 900, 600, "#ff0000"), Svg("larger", 1000, 600, "#00ff00") });
    auto* renderer = SceneObject::Create("Sprite")->Add<SpriteRenderer>();
    // From here on, a frame goes out without a large picture instead of waiting for it.
    PictureOrder::SetFramesWait(false);
    const auto show = [&](Sprite* sprite) {
        renderer->setSprite(sprite);
        return Shown();
    };
    ExpectColor(show(small), Color::blue(), "a small one");
    // Black is the background, which shows that the frame came without the picture.
    ExpectColor(show(large[0]), Color::black(), "not drawn yet");
    // DrawAhead is asked once per frame until it reports that the picture is ready.
    while (!SpriteSheets::DrawAhead(*large[0]))
        Engine::Step(0.01);
    ExpectColor(show(large[0]), Color::red(), "drawn meanwhile");

    renderer->setSprite(large[1]);
    auto* photo = new Texture(20, 20);
    camera->RenderTo(*photo);
    // This one was never shown or drawn ahead, yet rendering into a texture must not leave it out,
    // even with waiting switched off.
    ExpectColor(photo->Read().GetPixel(10, 10), Color::green(), "a photo has all of them");
    // The setting belongs to the whole program, so it is put back for the tests that follow.
    PictureOrder::SetFramesWait(true);
}

TEST_F(Pictures, StayInsideTheirRectangleWhenDraped)
{
    const std::vector<Sprite*> sprites = SpriteSheets::Make("draped", { Svg("red", 40, 40, "#ff0000"), Svg("blue", 40, 40, "#0000ff") });
    const SpriteSheets::Lookup lookup = SpriteSheets::MakeLookup("draped");
    Material material("World/Draped");
    material.setMainTexture(SpriteSheets::MakeTexture("draped"));
    material.Set(Shader::Property("_LookupTex"), lookup.texture);
    material.Set(Shader::Property("_PixelSizeX"), lookup.pixelSizeX);
    material.Set(Shader::Property("_LightFromAlpha"), 1.f);
    ASSERT_EQ(lookup.places[1].first, "blue");

    // Three times as wide as the picture: the neighbours would show.
    Mesh* mesh = Square(&material)->Get<MeshFilter>()->sharedMesh();
    const Rect rect = sprites[1]->rect();
    // The picture's own u from 0 to 1 becomes -1 to 2, so it fills the middle third of the square,
    // about x -0.17 to 0.17. The points at -0.35 and 0.35 lie in the outer thirds, where the
    // sheet's other content would appear.
    for (Vector2& uv : mesh->uv)
        uv = { (rect.x + (uv.x * 3 - 1) * rect.width) / sprites[1]->textureSize().x, (rect.y + uv.y * rect.height) / sprites[1]->textureSize().y };
    // All four corners carry the same place, so it stays constant across the square and names one
    // picture's rectangle.
    mesh->uv2.assign(4, lookup.places[1].second);
    Engine::Step(0.1);
    const Image picture = Graphics::ReadWindow();
    ExpectColor(At(picture, 0, 0), Color::blue(), "the picture");
    ExpectColor(At(picture, -0.35f, 0), Color::black(), "left of it");
    ExpectColor(At(picture, 0.35f, 0), Color::black(), "right of it");
}

TEST_F(Pictures, OfLandscapesWithFewerPixelsFillTheScreen)
{
    Material material;
    // The square reaches from -0.25 to 0.75 in both directions. It is off the middle, so a picture
    // stretched or shifted by a lower detail would move its edges.
    Square(&material, { 0.25f, 0.25f }, Color::red());
    camera->setUsesDepth(true);
    for (const float detail : { 1.f, 2 / 3.f, 0.5f })
    {
        Canvas::SetDetail(detail);
        for (const float edge : { -0.25f, 0.75f })
        {
            // At the left edge, -0.35 is outside and black; at the right edge, 0.65 is inside and
            // red.
            ExpectColor(Shown(edge - 0.1f, 0.25f), edge < 0 ? Color::black() : Color::red(), "left of an edge");
            // The same going up: -0.15 is inside and red, 0.85 is outside and black.
            ExpectColor(Shown(0.25f, edge + 0.1f), edge < 0 ? Color::red() : Color::black(), "above an edge");
        }
    }
}

TEST_F(Pictures, OfACameraAreTakenOffTheScreen)
{
    Material material;
    // Covers only the upper half of the view, so a picture that is upside down would be noticed.
    Square(&material, { 0, 0.5f, 0 }, Color::red());
    auto* target = new Texture(40, 20);
    camera->RenderTo(*target);
    // The texture is the target just for this one call; afterwards the camera draws to the window
    // again.
    EXPECT_EQ(camera->target(), nullptr);
    const Image picture = target->Read();
    EXPECT_EQ(picture.width(), 40);
    ExpectColor(picture.GetPixel(20, 18), Color::red(), "the top row is the last one");
    ExpectColor(picture.GetPixel(20, 2), Color::black(), "below");

    // Shown on a square, its top is up.
    Material shown;
    shown.setMainTexture(target);
    Square(&shown, { -0.5f, -0.5f, -1 });
    // The second square covers y from -1 to 0, so -0.1 is near its top and -0.9 near its bottom.
    ExpectColor(Shown(-0.5f, -0.1f), Color::red(), "shown again");
    ExpectColor(Shown(-0.5f, -0.9f), Color::black(), "shown again, below");
}

TEST_F(Pictures, CanBeWrittenAndReadAgain)
{
    // Unequal sides, and marks in opposite corners, reveal swapped axes or flipped rows. The half
    // alpha has to survive too.
    Image image(3, 2);
    image.SetPixel(0, 0, { 1, 0, 0, 0.5f });
    image.SetPixel(2, 1, Color::blue());
    const std::optional<Image> again = Image::Decode(image.ToPng());
    ASSERT_TRUE(again);
    EXPECT_EQ(again->pixels(), image.pixels());

    Image photo(16, 16);
    // Rows 0 to 7 are red and rows 8 to 15 are blue.
    for (int i = 0; i < 256; ++i)
        photo.SetPixel(i % 16, i / 16, i < 128 ? Color::red() : Color::blue());
    const std::optional<Image> jpeg = Image::Decode(photo.ToJpeg());
    ASSERT_TRUE(jpeg);
    // JPEG loses detail, so only nearly full colours are asked for, in rows well away from the
    // border between the two.
    EXPECT_GT(jpeg->GetPixel(8, 2).r, 0.9f);
    EXPECT_GT(jpeg->GetPixel(8, 13).b, 0.9f);

    Bytes broken = image.ToPng();
    broken.resize(broken.size() / 2);
    // Half a file, nothing at all, a bare signature and the start of an SVG must each give an
    // empty result.
    for (const Bytes& bytes : { broken, Bytes{}, ToBytes("GIF89a"), ToBytes("<svg") })
        EXPECT_FALSE(Image::Decode(bytes));
    EXPECT_FALSE(Image::DrawSvg(ToBytes("no picture"), 1));
}

TEST_F(Pictures, CanBeDrawnOverACamerasView)
{
    Material material("Custom/Unlit");
    // The handler refers to the local material, so no frame may run after the end of this test.
    camera->OnAfterRender.Add([&] { Graphics::DrawLine({ -1, 0 }, { 1, 0 }, 0.2f, Color::red(), material); });
    ExpectColor(Shown(0.5f, 0), Color::red(), "the line");
    ExpectColor(Shown(0.5f, 0.3f), Color::black(), "beside it");
}
