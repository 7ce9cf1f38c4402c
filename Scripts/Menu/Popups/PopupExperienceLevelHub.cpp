/*
 * Builds one level of the way: its bubble and number, and around them the unlocked items,
 * adventure pictures and some decoration. Each part hands its old and new look to Change, which
 * animates the swap only if the level is reached but not yet seen. Shrinking goes straight into
 * the popup's list, while growing is collected in mNewScaleAnimations and appended at the end of
 * the constructor, so all old looks of a level start to go before the new ones come. Items and
 * pictures use up directions from a shared stock, and the decoration, which comes last, takes what
 * is left.
 */
#include "Scripts/Menu/Popups/PopupExperienceLevelHub.h"

#include "Engine/Core/EnumNames.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Player/PlayerStats.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Shop/ShopItem.h"

#include <algorithm>
#include <array>
#include <cmath>

using Look = PopupConfiguration;

static constexpr Color Rgb(int r, int g, int b) { return { static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255 }; }
static constexpr Color kLocked = Rgb(63, 122, 169);
static constexpr std::array kLight = { Rgb(216, 239, 255), Rgb(228, 246, 255), Rgb(179, 218, 251) };

// The angle is in degrees, counted from the positive x axis towards positive y: 90 gives (0,
// distance).
static Vector3 Towards(float angle, float distance, float depth)
{
    const float radians = angle * Maths::kDegreesToRadians;
    return { distance * std::cos(radians), distance * std::sin(radians), depth };
}

PopupExperience::LevelHub::LevelHub(PopupExperience& popup, SceneObject& content, int level, float slope, const Items& items, ScrollAreaModule& scroll)
    : gameObject(SceneObject::Create("Level_" + std::to_string(level) + "_Root", &content)), mPopup(popup), mScroll(scroll), mLevelNumber(level), mSlope(slope)
{
    constexpr float kFewLevels = 2;                     // more would be too loud
    const auto reached = static_cast<float>(GlobalGameObjects::PlayerStats()->Level());
    mIsLocked = reached < static_cast<float>(level);
    // lastSeenLevel may have a fraction: at 4.6, level 5 has not been seen. If the player is at 7
    // by now, the difference of 2.4 exceeds kFewLevels and the hubs stay silent.
    mLevelNotSeen = popup.lastSeenLevel < static_cast<float>(level);
    mPlaySound = reached - popup.lastSeenLevel <= kFewLevels;

    // Turns everything in the hub along with the way, so that 0 and 180 degrees point along it.
    // Number, icons and pictures turn back by themselves.
    gameObject->transform()->setLocalRotation(Quaternion::Euler(0, 0, slope));
    // The pattern of all parts with two looks: a level not seen gets the old one, a level reached
    // gets the new one. If both apply, both exist and Change swaps them; a locked level keeps only
    // the old one.
    Change(mLevelNotSeen ? CreateBubble(*gameObject, "LockedLevelBubble", 50, kLocked, {}) : nullptr,
        mIsLocked ? nullptr : CreateBubble(*gameObject, "LevelBubble", 110, Rgb(217, 238, 255), {}), 0);
    CreateNumber();
    for (const ShopItem* item : items)
        CreateItem(*item);
    if (const AdventureDisplay* book = GlobalGameObjects::AdventureDisplay())
        for (const int picture : book->GetAdventurePicturesForLevel(level))
            CreateAdventurePicture(picture);
    CreateDecoration();
    // Must come after all parts are created, as each may add to the list.
    popup.mScaleAnimations.insert(popup.mScaleAnimations.end(), mNewScaleAnimations.begin(), mNewScaleAnimations.end());

    gameObject->Add<BoxCollider>()->setSize({ 0.9f, 0.9f, 0.1f });
    // CreateSelection fetches this handler from gameObject as the spot to scroll to, so it has to
    // exist when the constructor ends.
    gameObject->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS - 10);
    gameObject->Add<ScrollableButton>()->scrollArea = &scroll;
}

// Both objects must have their final scale and place already, since the animations start from or
// lead to what they find. The old look may be null, as with some of the decoration; then the new
// one just grows.
void PopupExperience::LevelHub::Change(SceneObject* before, SceneObject* after, float pitch)
{
    constexpr float kTime = 0.25f;
    // Nothing to swap: the look that was created stays as it is.
    if (!after || mIsLocked || !mLevelNotSeen)
        return;
    const float heard = mPlaySound ? pitch : 0;
    // A little quicker and lower than the growth: 0.1875 instead of 0.25, and a pitch of 1 becomes
    // 0.4. With a pitch of 0 both are silent.
    if (before)
        mPopup.Shrink(before, 0.75f * kTime, 0.75f * kTime, 0.4f * heard);
    mNewScaleAnimations.push_back({ after, {}, after->transform()->localScale(), kTime, kTime, heard, {} });
}

void PopupExperience::LevelHub::CreateNumber()
{
    const auto write = [&](const char* name, Material* material, float scale) {
        SceneObject* number = SceneObject::Create(name, gameObject);
        number->transform()->setLocalPosition({ 0, 0, -0.1f });
        number->transform()->setLocalScale(Vector3::one() * scale);
        // The root has already turned by the slope, so the number ends up at minus half of it: on
        // a slope of 7 degrees it leans 3.5 the other way.
        number->transform()->setLocalRotation(Quaternion::Euler(0, 0, -1.5f * mSlope));
        Helper::CreateText(*number, material, std::to_string(mLevelNumber));
        return number;
    };
    Change(mLevelNotSeen ? write("TextBoxLocked", Look::LevelTextMaterialLocked(), 0.18f) : nullptr,
        mIsLocked ? nullptr : write("TextBox", Look::LevelTextMaterial(), 0.25f), 0.75f);
}

// ---------------------------------------------------------------- What it unlocks

void PopupExperience::LevelHub::CreateItem(const ShopItem& item)
{
    // Drawn once for both looks, so that the new one appears where the old one vanished. When no
    // direction is left, the item is still shown, at 0 degrees on the way itself.
    const std::optional<float> angle = GetRandomAngle();
    if (!angle)
        LogWarning("No free angle for item " + NameOf(item.itemIdentifier) + " found!");
    Change(mLevelNotSeen ? CreateItemLook(item, angle.value_or(0), false) : nullptr, mIsLocked ? nullptr : CreateItemLook(item, angle.value_or(0), true), 1);
}

SceneObject* PopupExperience::LevelHub::CreateItemLook(const ShopItem& item, float angle, bool isReached)
{
    constexpr float kIcon = 0.2f;
    const std::string name = "Item Button " + NameOf(item.itemIdentifier);
    SceneObject* look = nullptr;
    // True for the old look of a reached level, which only shrinks away and needs no button. The
    // look that stays, locked or reached, takes the other branch, so an item has just one button.
    if (isReached == mIsLocked)                         // on its way out
        look = SceneObject::Create(name, gameObject);
    else
    {
        // Holds the popup and a copy of the item's type instead of the hub, which is gone long
        // before anyone can click.
        const auto open = [popup = &mPopup, type = item.itemIdentifier] {
            if (!popup->CanProcessInputs() || !Config::ShowShop())
                return;
            popup->ClosePopup();
            GlobalGameObjects::ShopHud()->OpenShopLater({ type });
        };
        look = BasicButton::CreateButton(name, nullptr, open, gameObject, InputHandler::PRIORITY_HUD_POPUPS, true, 0, Vector3(kIcon, kIcon, 1));
        look->Add<ScrollableButton>()->scrollArea = &mScroll;
    }
    // The distance depends on the level and not on the look, so old and new share one place.
    look->transform()->setLocalPosition(Towards(angle, mIsLocked ? 0.3f : 0.4f, -0.1f));

    SceneObject* icon = item.SupplyIcon(LayerID::UI);
    icon->SetParent(look, Keep::Local);
    icon->transform()->setLocalPosition({ 0, 0, -0.3f });
    // Cancels the root's rotation, so the icon stands upright.
    icon->transform()->setLocalRotation(Quaternion::Euler(0, 0, -mSlope));
    // The longer side becomes 0.2: a sprite of 2 by 1 is scaled by 0.1 to 0.2 by 0.1. Without a
    // sprite the icon keeps the scale it came with.
    if (const Sprite* sprite = item.icon)
        icon->transform()->setLocalScale(Vector3::one() * (kIcon / std::max(sprite->size().x, sprite->size().y)));
    if (!isReached)
    {
        for (SpriteRenderer* picture : icon->AllInChildren<SpriteRenderer>())
        {
            picture->setSharedMaterial(Look::LevelItemMaterialLocked());
            picture->setColor(kLocked);
        }
        return look;
    }

    CreateBubble(*look, "ItemBubble", 53, Color::white(), {});
    CreateBubble(*look, "ItemBubble", 50, Rgb(136, 195, 244), { 0, 0, -0.01f });
    const int extra = Random::Int(0, 3);
    // The small bubbles sit about the rim, which is 53/350 or 0.15 from the centre. Their angle
    // strays up to 108 degrees from the outward direction, which leaves the side facing the
    // level's number free. Each has a depth of its own, so no two lie in one plane.
    for (int i = 0; i < extra; ++i)
        CreateBubble(*look, "BonusBubble", Random::Float(10, 25), Random::Pick(kLight),
            Towards(angle + Random::Float(-108, 108), Random::Float(0.13f, 0.19f), -0.02f - 0.01f * static_cast<float>(i)));
    return look;
}

// A picture of the book of adventures that the player finds at about that level.
void PopupExperience::LevelHub::CreateAdventurePicture(int index)
{
    constexpr float kScale = 0.25f;
    const AdventureDisplay& book = *GlobalGameObjects::AdventureDisplay();
    // Pictures count from 0 and are found in order, so the number found is also the index of the
    // first one missing.
    const bool isFound = index < book.adventurePicturesFound();
    const std::optional<float> angle = GetRandomAngle();
    if (!angle)
        LogWarning("No free angle for picture " + std::to_string(index) + " found!");
    // A missing picture leads to the first one not found yet: with 5 found, picture 8 opens page
    // 5.
    const auto open = [popup = &mPopup, page = isFound ? index : book.adventurePicturesFound()] {
        AdventureDisplay* display = GlobalGameObjects::AdventureDisplay();
        if (!popup->CanProcessInputs() || !display || !display->BookOwned())
            return;
        popup->ClosePopup();
        display->ShowPopup({}, PopupAdventure::ShowType::kShowAll, page);
    };
    SceneObject* button = BasicButton::CreateButton("ButtonBackground", isFound ? Look::LevelAdventurePictureUnLocked() : Look::LevelAdventurePictureLocked(), open,
        gameObject, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    button->Add<ScrollableButton>()->scrollArea = &mScroll;
    button->transform()->setLocalPosition(Towards(angle.value_or(0), Random::Float(0.3f, 0.4f), -0.5f));
    button->transform()->setLocalRotation(Quaternion::Euler(0, 0, -mSlope));
    button->transform()->setLocalScale(Vector3::one() * kScale);
    SceneObject* number = SceneObject::Create("Number", button);
    number->transform()->setLocalPosition({ 0, 0, -0.1f });
    // The button is scaled by kScale, so its children's scales are divided by it to keep their
    // size: 0.1 becomes 0.4 here. The discs below are treated the same way.
    number->transform()->setLocalScale(Vector3::one() * ((isFound ? 0.1f : 0.16f) / kScale));
    Helper::CreateText(*number, isFound ? Look::LevelPictureNumber() : Look::LevelTextMaterialLocked(), std::to_string(index + 1));
    for (SceneObject* disc : { CreateBubble(*button, "OuterPicBubble", 53, Rgb(136, 195, 244), { 0, 0, 0.015f }),
             CreateBubble(*button, "InnerPicBubble", 50, Color::white(), { 0, 0, 0.01f }) })
        disc->transform()->setLocalScale(disc->transform()->localScale() / kScale);
    // The picture has only one look, so the same button shrinks and grows again. This relies on
    // PrepareAnimations going backwards, which leaves it large at the start.
    Change(button, button, 1);
}

void PopupExperience::LevelHub::CreateDecoration()
{
    std::vector<float> angles = mFreeAngles;
    angles.insert(angles.end(), mSecondChoice.begin(), mSecondChoice.end());
    // The two directions of the way are never given to items or pictures drawn from the stock, but
    // decoration may lie there.
    angles.insert(angles.end(), { 0, 180 });
    for (const float free : angles)
    {
        if (!Random::Chance(0.75f))
            continue;
        const float angle = free + static_cast<float>(Random::Int(-15, 15));
        const float distance = Random::Float(0.3f, 0.33f) + (Random::Chance(0.5f) ? 0.05f : 0);
        SceneObject* before = nullptr;
        // The old bubble is either clearly small, 12.5 to 17.5, or clearly large, 37.5 to 52.5. It
        // may be missing, and on a locked level it is all there is.
        if (mLevelNotSeen && Random::Chance(0.5f))
            before = CreateBubble(*gameObject, "BonusBubble", Random::Float(25, 35) * (Random::Chance(0.5f) ? 0.5f : 1.5f), Rgb(107, 164, 212),
                Towards(angle, distance * Random::Float(0.75f, 1.1f), 0.01f));
        SceneObject* after = mIsLocked ? nullptr : CreateBubble(*gameObject, "BonusBubble", Random::Float(15, 40), Random::Pick(kLight), Towards(angle, distance, 0.01f));
        Change(before, after, 2);
    }
}

// The places beside the last one are taken only when nothing else is left.
std::optional<float> PopupExperience::LevelHub::GetRandomAngle()
{
    std::vector<float>& from = mFreeAngles.empty() ? mSecondChoice : mFreeAngles;
    if (from.empty())
        return {};
    const float angle = Random::Pick(from);
    std::erase(from, angle);
    // Taking 90 moves 45 and 135 to the second choice and leaves 225, 270 and 315 free. Taking 270
    // next empties the free list, and the remaining four come from the second choice. Six calls
    // thus succeed before the result is empty. Comparing floats is exact here, as all are whole
    // multiples of 45.
    for (const float neighbour : { angle - 45, angle + 45 })
        if (std::erase(mFreeAngles, neighbour) > 0)
            mSecondChoice.push_back(neighbour);
    return angle;
}
