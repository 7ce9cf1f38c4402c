// Text boxes get the game's materials and fonts, and their translation.

#include "Engine/Graphics/Material.h"
#include "Engine/Text/Font.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/AsyncLoadOperation.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Localization/LocalizeText.h"
#include "Scripts/Localization/LocalizedCCText.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Tests/Engine/Core/TestScene.h"

// The boxes are built in code and not read from a scene, so each test decides which components and
// which material they get. Tests that compare fonts call LoadFonts first; the others work with the
// font that a new box has.
class TextBoxesTest : public EngineTest
{
protected:
    // The order matters: the bundle manager is set up and given two frames before "data" is asked
    // for, and the bitmap data of the bundle is read once the waiting is over. The wait ends after
    // 50 frames at the latest, so a load that hangs can't stop the test run.
    static void LoadFonts()
    {
        BitmapManager::LoadResourceData();
        AssetBundleManager* bundles = AssetBundleManager::instance();
        bundles->Initialze();
        Steps(2);
        const auto loading = bundles->LoadBundle("data");
        for (int frame = 0; !loading->isDone() && frame < 50; ++frame)
            Steps(1);
        BitmapManager::LoadAssetBundleData();
    }

    static TextBox* Box(const std::string& text = "Sheep")
    {
        auto* box = SceneObject::Create("Text")->Add<TextBox>();
        box->setText(text);
        return box;
    }
};

TEST_F(TextBoxesTest, GetTheMappedMaterialAndItsFont)
{
    LoadFonts();
    // Just its name changes from case to case, so the name alone decides which material and font
    // are found.
    Material fromScene;
    const std::pair<const char*, Font*> cases[] = {
        { "textBig", BitmapManager::bigTextFont() },
        { "textSmall", BitmapManager::smallTextFont() },
        { "numberBig", BitmapManager::bigNumberFont() },
        { "numberSmall", BitmapManager::smallNumberFont() },
    };
    for (const auto& [name, font] : cases)
    {
        ASSERT_TRUE(font) << name;
        fromScene.setName(name);
        TextBox* box = Box();
        // With false the box shares the mapped material; with true, further down, it ends up with
        // a different one.
        BitmapManager::SetupMaterial(box, &fromScene, false);
        EXPECT_EQ(box->font(), font) << name;
        EXPECT_EQ(box->sharedMaterial(), BitmapManager::GetMaterial(&fromScene)) << name;
        EXPECT_NE(box->sharedMaterial(), &fromScene);

        // The same through the component: it finds the scene's material on the box and has set the
        // font after one frame.
        TextBox* own = Box();
        own->setSharedMaterial(&fromScene);
        own->object()->Add<LocalizedCCText>();
        Steps(1);
        EXPECT_EQ(own->font(), font) << name;
        BitmapManager::SetupMaterial(own, &fromScene, true);
        EXPECT_NE(own->sharedMaterial(), BitmapManager::GetMaterial(&fromScene)) << name;
    }

    // A name without a mapping gives no material and leaves the font of the box alone.
    fromScene.setName("unknown");
    TextBox* box = Box();
    const Font* before = box->font();
    BitmapManager::SetupMaterial(box, &fromScene, false);
    EXPECT_EQ(box->font(), before);
    EXPECT_FALSE(BitmapManager::GetMaterial(&fromScene));
}

TEST_F(TextBoxesTest, TranslationsThatAreTooWideShrink)
{
    kzutil::Language::Load("Localization", kzutil::Locale::ENGLISH);
    // The share of the width of "Loading" that the box gets: too narrow at 0.8, with room to spare
    // at 1.5.
    for (const float room : { 0.8f, 1.5f })
    {
        TextBox* box = Box("T_LOADING");
        // With wrapping on, a long text could go to a second line and wouldn't have to shrink.
        box->setWordWrap(false);
        TextBox* measure = Box("Loading");
        box->setWidth(measure->meshBounds().size().x * room);
        auto* localize = box->object()->Add<LocalizeText>();
        localize->Localize();
        Steps(1);                                   // it starts, and doesn't translate again
        EXPECT_EQ(localize->ccText()->text(), "Loading");
        // At 0.8 the scale becomes 0.8, at 1.5 it stays 1: a text isn't enlarged to fill its box.
        EXPECT_NEAR(box->transform()->localScale().x, std::min(room, 1.f), 0.001f);
    }
}

TEST_F(TextBoxesTest, FitTheirSpace)
{
    // Grows with each pass, from one word to three sentences, so that the same space gets tighter.
    std::string text = "Baa!";
    for (const char* more : { "", " The whole flock is here.", " And nobody knows who left the gate open this time, but it was surely not the sheep with the hat." })
    {
        text += more;
        TextBox* box = Box(text);
        box->setAlignment(TextBox::Alignment::kCenter);
        // A width of 3, a height of 0.2 and a scale of 0.11 at most.
        Popup::FitTextBoxInSpace(*box, 3, 0.2f, 0.11f);
        EXPECT_LE(box->renderedWidth(), 3.0001f) << text;
        EXPECT_LE(box->renderedHeight(), 0.2001f) << text;
        // Without a lower limit, a text shrunk to nothing would pass as well.
        EXPECT_GT(box->renderedHeight(), 0.08f) << text;
        EXPECT_LE(box->transform()->localScale().x, 0.11f) << text;

        SceneObject* dialog = SceneObject::Create("Dialog");        // it has just begun to grow
        dialog->transform()->setLocalScale(Vector3::one() * 0.001f);
        const float scale = box->transform()->localScale().x;
        // Keep::Local leaves the local scale as it is, though the box is now a thousandth of its
        // size in the world. Fitting again has to give the same scale; measured in the world, the
        // text would seem tiny and get the largest scale.
        box->object()->SetParent(dialog, Keep::Local);
        Popup::FitTextBoxInSpace(*box, 3, 0.2f, 0.11f);
        EXPECT_FLOAT_EQ(box->transform()->localScale().x, scale) << text;
    }
}
