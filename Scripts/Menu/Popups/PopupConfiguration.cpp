/*
 * Keeps one shared table of dialog looks and answers questions about it. The static registrations
 * pair names with members for the data asset; instance() fetches that asset from the "data" bundle
 * on first need, or puts an empty table in its place. Pictures and materials then go through
 * Find(), which gives null for an unknown name. The headline scale is the one value worked out
 * here: it is measured once with throwaway texts and afterwards read from the table.
 */
#include "Scripts/Menu/Popups/PopupConfiguration.h"

#include "Engine/Assets/AssetProblems.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/AssetBundleManager.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/Menu/Popups/PopupProvider.h"

using NewEnvironment = PopupUnlockedEnvironmentParams;
// Each string is the name under which the member is registered, so a renamed member keeps its
// string, and a new measure needs a line here as well as in the struct.
static const RecordClass<NewEnvironment> newEnvironment = RecordClass<NewEnvironment>("PopupUnlockedEnvironmentParams")
    .Field("popupSize", &NewEnvironment::popupSize)
    .Field("spriteOffset", &NewEnvironment::spriteOffset)
    .Field("spriteSize", &NewEnvironment::spriteSize)
    .Field("speechBubbleOffset", &NewEnvironment::speechBubbleOffset)
    .Field("speechBubbleSize", &NewEnvironment::speechBubbleSize)
    .Field("textOffset", &NewEnvironment::textOffset)
    .Field("textSize", &NewEnvironment::textSize)
    .Field("btnOkOffset", &NewEnvironment::btnOkOffset)
    .Field("btnCancelOffset", &NewEnvironment::btnCancelOffset)
    .Field("btnSize", &NewEnvironment::btnSize)
    .Field("newPriceOffsetNoDiscount", &NewEnvironment::newPriceOffsetNoDiscount)
    .Field("newPriceOffset", &NewEnvironment::newPriceOffset)
    .Field("oldPriceOffset", &NewEnvironment::oldPriceOffset)
    .Field("oldPriceStretchboxSize", &NewEnvironment::oldPriceStretchboxSize)
    .Field("oldPriceStretchboxRotation", &NewEnvironment::oldPriceStretchboxRotation)
    .Field("saleOffset", &NewEnvironment::saleOffset)
    .Field("saleSize", &NewEnvironment::saleSize);

// The headline titles and their sizes are not registered, so they keep the defaults of the header.
// headlineScale is, and what it holds before the first measuring is the upper limit.
const AssetClass<PopupConfiguration> PopupConfiguration::registered = AssetClass<PopupConfiguration>("PopupConfiguration")
    .Field("sprites", &PopupConfiguration::sprites)
    .Field("materials", &PopupConfiguration::materials)
    .Field("popupBackgroundOverlayColor", &PopupConfiguration::popupBackgroundOverlayColor)
    .Field("challengeDescriptionBackgroundOverlayColor", &PopupConfiguration::challengeDescriptionBackgroundOverlayColor)
    .Field("stretchBoxBorderSize", &PopupConfiguration::stretchBoxBorderSize)
    .Field("headlineWidthPercentage", &PopupConfiguration::headlineWidthPercentage)
    .Field("headlineScale", &PopupConfiguration::headlineScale)
    .Field("highlightFrames", &PopupConfiguration::highlightFrames)
    .Field("unlockedEnvironmentParams", &PopupConfiguration::unlockedEnvironmentParams)
    .Field("tutorialAnimationPrefab", &PopupConfiguration::tutorialAnimationPrefab)
    .Field("adventureBookEyesPrefab", &PopupConfiguration::adventureBookEyesPrefab)
    .Field("adventureBookBlobs", &PopupConfiguration::adventureBookBlobs);

PopupConfiguration& PopupConfiguration::instance()
{
    static Ref<PopupConfiguration> configuration;
    if (!configuration)
        configuration = AssetBundleManager::instance()->GetAssetFromBundle<PopupConfiguration>("data", "PopupConfiguration");
    // The empty table is kept like a loaded one, so the bundle has to be there before the first
    // look is asked for.
    if (!configuration)                                 // nothing is loaded: everything is plain
        configuration = new PopupConfiguration;
    return *configuration;
}

namespace
{
template <class Look> Look* Find(const std::map<std::string, Ref<Look>>& looks, const char* name)
{
    // find() leaves the table as it is; operator[] would add an empty entry for each unknown name.
    const auto found = looks.find(name);
    if (found != looks.end())
        return found->second;
    // An empty table means there is no data at all, and then each look would be reported. One
    // wrong name among filled ones is worth a report.
    if (!looks.empty())
        AssetProblems::Report("PopupConfiguration", "there is no look '" + std::string(name) + "'");
    return nullptr;
}
}

Sprite* PopupConfiguration::sprite(const char* name) { return Find(instance().sprites, name); }
Material* PopupConfiguration::material(const char* name) { return Find(instance().materials, name); }

float PopupConfiguration::HeadlineScale()
{
    PopupConfiguration& table = instance();
    // The flag is raised and its former value tested in one step: the first call sees false and
    // measures, later ones return at once. A change of language afterwards does not measure again.
    if (std::exchange(table.mHeadlinesMeasured, true))
        return table.headlineScale;
    const struct
    {
        const std::string& title;
        Vector2 size;
        Sprite* icon;
    } headlines[] = {
        { table.settingsHeadline, table.settingsHeadlineSize, IconSettingsGear() },
        { table.notificationsHeadline, table.notificationsHeadlineSize, NotificationsIcon() },
        { table.cloudStorageHeadline, table.cloudStorageHeadlineSize, CloudStorageIcon() },
        { table.cloudStorageHeadline, table.cloudStorageExtendedHeadlineSize, CloudStorageIcon() },
        { table.infoHeadline, table.infoHeadlineSize, InfoIcon() },
        { table.statisticsHeadline, table.statisticsHeadlineSize, StatisticsIcon() },
    };
    // The smallest one wins. Starting from 0.19, results of 0.22 and 0.17 leave 0.19 and then
    // 0.17.
    for (const auto& headline : headlines)
        table.headlineScale = std::min(table.headlineScale, FittingHeadlineScale(headline.title, headline.size, *headline.icon));
    return table.headlineScale;
}

float PopupConfiguration::FittingHeadlineScale(const std::string& title, Vector2 size, const Sprite& icon)
{
    constexpr float kLargest = 0.22f;
    SceneObject* object = SceneObject::Create("Title");
    auto* text = object->Add<TextBox>();
    // Wide and without wrapping, so that the title stays on one line and its full width can be
    // read below.
    text->setWidth(20);
    text->setWordWrap(false);
    text->setText(kzutil::Language::Get(title));
    BitmapManager::SetupMaterial(text, GlobalGameObjects::PopupProvider()->materialChallengeTitle, false);
    text->setWidth(text->renderedWidth() + 0.25f);
    object->transform()->setLocalScale(Vector3::one() * kLargest);
    // The icon's longer side becomes the line height plus 0.1. For a height of 0.15, an icon of 2
    // by 1 is 0.25 wide and one of 1 by 2 is 0.125.
    const float iconWidth = icon.size().x * (size.y + 0.1f) / std::max(icon.size().x, icon.size().y);
    // With a width of 1.5 and a square icon, 0.25 goes to the icon and 0.05 to the gap, so up to
    // 1.2 is left for the title at scale 0.22. A longer one is fitted into 1.1875 by 0.175.
    if (size.x < iconWidth + text->width() * kLargest + 0.05f)
        Popup::FitTextBoxInSpace(*text, size.x - 1.25f * iconWidth, size.y + 0.025f, kLargest);
    // Still 0.22 if the title fitted as it was. It has to be read before the object is destroyed.
    const float scale = object->transform()->localScale().x;
    DestroyNow(object);
    return scale;
}
