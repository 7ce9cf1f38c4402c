/*
 * Sells a larger storage for the shop's resource and shows the current and the next size.
 * InitModule builds the whole view under mRoot from what the ResourceManager says at that moment.
 * A click pays, raises the limit and has the parent update its modules; UpdateModule then replaces
 * mRoot with a new view instead of changing the old one. Settle and Pulse both work on the scale
 * of mRoot, and the time counted by Pulse also tells OnClicked how long the offer has been
 * visible.
 */
#include "Scripts/Shop/ResourceShop/UpgradeResourceStorageModule.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/EnumNames.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Shop/ResourceShop/UpgradeStorageSpaceLayout.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <cmath>
#include <numbers>

const ComponentClass<UpgradeResourceStorageModule> UpgradeResourceStorageModule::registered =
    ComponentClass<UpgradeResourceStorageModule>("UpgradeResourceStorageModule")
        .Base<ResourceShopModule>()
        .Field("borderSize", &UpgradeResourceStorageModule::borderSize)
        .Field("backgroundColor", &UpgradeResourceStorageModule::backgroundColor)
        .Field("textHeightOffset", &UpgradeResourceStorageModule::textHeightOffset)
        .Field("barStretchBox", &UpgradeResourceStorageModule::barStretchBox)
        .Field("barSize", &UpgradeResourceStorageModule::barSize)
        .Field("barHeightOffset", &UpgradeResourceStorageModule::barHeightOffset)
        .Field("iconSize", &UpgradeResourceStorageModule::iconSize)
        .Field("arrow", &UpgradeResourceStorageModule::arrow)
        .Field("arrowHeight", &UpgradeResourceStorageModule::arrowHeight);

static Color Shade(Color color, bool isGrey) { return isGrey ? Extensions::Grayscale(color) : color; }

// ---------------------------------------------------------------- What it shows

void UpgradeResourceStorageModule::InitModule()
{
    const ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const Resource resource = GetResourceType();
    const bool isMaxed = purse.IsResourceStorageMaxed(resource);
    // Without a price the box needs less room: a height of 0.9 becomes 0.72.
    const Vector2 boxSize = { size.x, size.y * (isMaxed ? 0.8f : 1) };

    CreateRoot();
    // The touch area is a little higher than the box and moved down. For a box of height 1 it
    // reaches 0.075 below the lower edge and 0.025 above the upper one, because the price sits at
    // the lower edge and can hang over it.
    AddButtonComponents(*mRoot, { boxSize.x, 1.1f * boxSize.y }, { 0, heightOffset - 0.025f * boxSize.y }, [this] { OnClicked(); });
    AddBox(*mRoot, boxSize, borderSize, { 0, heightOffset, 0 }, Shade(backgroundColor, isMaxed));
    AddTitle(*mRoot, boxSize, isMaxed);
    AddBar(*mRoot, heightOffset + barHeightOffset - (isMaxed ? 0.15f : 0), isMaxed);
    if (!isMaxed)
        AddPriceBox(*mRoot, { 0, heightOffset - boxSize.y / 2 + buttonHeightOffset }, purse.GetRelatedResource(resource), purse.GetPriceForStorageUpgrade(resource));

    // InitModule runs again on each update. Without the stop, a second Pulse would join the first,
    // and both would advance mPulseTime.
    StopRoutine("Pulse");
    if (As<UpgradeStorageSpaceLayout>(mParent.get()))
        StartRoutine("Pulse", Pulse());
}

void UpgradeResourceStorageModule::AddTitle(SceneObject& root, Vector2 boxSize, bool isMaxed) const
{
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(GetResourceType());
    std::string title = kzutil::Language::Get(look.storageTitle);
    if (!isMaxed)
        title = kzutil::Language::GetStringWithParams("T_STORAGE_UPGRADE", { { "type", title } });
    else                                                // it's written as it stands in the sentence
        title = kzutil::Language::Capitalized(title);
    TextBox* text = AddText(root, "Title", title, mParent->TitleMaterial, { boxSize.x - 2 * margin, 0.19f },
        { 0, heightOffset + boxSize.y / 2 + textHeightOffset, -0.25f });
    mParent->AddBehindTitle(*text);
}

// The resource's picture, how much fits in, an arrow, and how much will.
void UpgradeResourceStorageModule::AddBar(SceneObject& root, float height, bool isMaxed) const
{
    const ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const Resource resource = GetResourceType();
    const ResourceDisplay::ResourceGraphics& look = GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource);
    // Draws a strip that starts at the bar's left end and covers the given part of its width, less
    // a rim on each side. In a bar of 1.6 by 0.3, half of it with a rim of 0.02 is 0.76 by 0.26
    // and runs from x = -0.78 to -0.02.
    const auto addPart = [&](float rim, float part, float depth, Color color) {
        const Vector2 partSize = { barSize.x * part - 2 * rim, barSize.y - 2 * rim };
        StretchBox::Create(partSize.x, partSize.y, 0.45f, barStretchBox, defaultMaterial)
            ->PlaceOn(&root, { rim - barSize.x / 2, height - partSize.y / 2, depth })
            ->SetColor(Shade(color, isMaxed));
    };
    constexpr float kRim = 0.02f;
    // Three layers, each nearer than the last: the outline in full size, the filling inside its
    // rim, and the left half in another colour for what fits in now.
    addPart(0, 1, -0.1f, look.outlineColor);
    addPart(kRim, 1, -0.15f, look.decoColor);
    addPart(kRim, 0.5f, -0.2f, look.buttonColor);

    // Boxes turn grey through Shade, which changes their one colour. A picture has many colours,
    // so its material gets a shader that takes the saturation out.
    const auto grey = [&](SpriteRenderer* picture) {
        if (!isMaxed)
            return;
        picture->material()->setShader(ShaderID::Desaturate());
        picture->material()->Set(ShaderID::Saturation, 0.f);
    };
    grey(AddPicture(root, "ResourceIcon", look.IconWithshadow, iconSize, { -barSize.x / 2, height, -0.35f }));
    grey(AddPicture(root, "Arrow", arrow, arrowHeight, { 0, height, -0.45f }));
    const Vector2 room = { 0.3f * barSize.x, 0.6f * barSize.y };
    const std::string next = std::to_string(purse.GetNextStorageSize(resource)) + (isMaxed ? "+" : "");
    // Both numbers stand a little right of the middle of their halves, away from the icon at the
    // left end and the arrow in the centre: -0.22 and 0.27 of the width instead of -0.25 and 0.25.
    AddText(root, "CurrentMax", std::to_string(purse.ResourceMax().at(resource)), look.amountMaterial, room, { -0.22f * barSize.x, height, -0.5f });
    AddText(root, "NewMax", next, look.amountMaterial, room, { 0.27f * barSize.x, height, -0.5f });
}

// The player's finger may still be on it: the new one goes on as large as the old one was.
void UpgradeResourceStorageModule::UpdateModule()
{
    // Has to be read before the root is destroyed. InitModule puts a new object into mRoot, so the
    // scale is set again after it, and Settle starts from there.
    const Vector3 scale = mRoot->transform()->localScale();
    Destroy(mRoot);
    InitModule();
    mRoot->SetLayer(LayerID::UI, true);
    mRoot->transform()->setLocalScale(scale);
    StartRoutine("Settle", Settle());
}

// ---------------------------------------------------------------- Buying it

void UpgradeResourceStorageModule::OnClicked()
{
    constexpr float kTimeToSee = 0.8f;                  // it came unasked, maybe under a finger that goes on collecting
    // The waiting time may count only in this layout, as Pulse runs nowhere else. In other shops
    // mPulseTime stays 0, and the comparison alone would refuse each click.
    if (!CanProcessInputs() || (As<UpgradeStorageSpaceLayout>(mParent.get()) && mPulseTime < kTimeToSee))
        return;
    ResourceManager& purse = *GlobalGameObjects::ResourceManager();
    const Resource resource = GetResourceType();
    const Resource currency = purse.GetRelatedResource(resource);
    // Read before the limit is raised, since afterwards the manager may answer with the price of
    // the following size. The event below needs what was paid.
    const int price = purse.GetPriceForStorageUpgrade(resource);
    // This both checks and pays. The limit is raised only if it succeeds; otherwise the gem shop
    // opens and the storage stays as it is.
    if (!purse.UseResource(currency, price, true))
        return ShowGemShop();
    purse.IncreaseLimit(resource);
    // An upgrade that costs nothing isn't logged as spending.
    if (price > 0)
        GoogleAnalyticsHandler::LogEvent(GoogleAnalyticsHandler::ANALYTICS_EVENT_SPENT_RESOURCE + ("_" + Text::Upper(NameOf(currency))), "increase storage", price);
    mParent->TriggerModuleUpdate();
    // The update can have replaced mRoot and its input handler, so the gamepad has to search anew
    // before the new button can be highlighted. The search starts at the module's own object,
    // which outlives its root.
    if (auto* pad = object()->InParents<GamepadUIBaseInputHandler>())
    {
        pad->FindInputHandlers();
        pad->HighlightInputHandler(mRoot->InChildren<InputHandler>());
    }
}

// ---------------------------------------------------------------- How it moves

Routine UpgradeResourceStorageModule::Settle()
{
    constexpr float kDuration = 0.1f;
    const Vector3 from = mRoot->transform()->localScale();
    // Time advances before the scale is set, and the share is capped at 1, so the last pass ends
    // exactly at full size. Frames of 0.04 seconds give 0.4, 0.8 and 1 of the way.
    for (float time = 0; time < kDuration; co_await NextFrame())
    {
        time += RealTimesystem::RealDeltaTime();
        mRoot->transform()->setLocalScale(Lerp(from, Vector3::one(), std::min(time / kDuration, 1.f)));
    }
}

Routine UpgradeResourceStorageModule::Pulse()
{
    constexpr float kHalfPeriod = 0.66f;
    for (mPulseTime = 0;; mPulseTime += Time::DeltaTime())
    {
        const float wave = 0.5f + 0.5f * std::sin(std::numbers::pi_v<float> * mPulseTime / kHalfPeriod);
        mRoot->transform()->setLocalScale(Vector3::one() * (1 - 0.05f * wave));
        co_await NextFrame();
    }
}
