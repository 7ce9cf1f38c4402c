/*
 * Shows a column of resource counters at the upper right of the screen and slides them in and out.
 * A change in ResourceManager reaches ShowResource, which restarts the counter's timer, marks it
 * as wanting a row and, if needed, starts the routine UpdateResourceDisplayPosition. That routine
 * moves one counter frame by frame until it is outside again, while DefineResourceDisplaySlot
 * shares out the rows. The state they share lies in mEntries: slot is the row or -1, and numForces
 * counts those who want the counter to stay. Whoever shows a counter forever has to release it
 * once.
 */
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Text/Font.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ScreenData.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Sheep/Flock/FlockSizeDisplay.h"
#include "Scripts/Shop/ShopHud/ShopHud.h"
#include "Scripts/Tutorial/TutorialSystem.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

class TutorialIncreaseStorage;

using Graphics = ResourceDisplay::ResourceGraphics;
static const RecordClass<Graphics> graphicsRecord = RecordClass<Graphics>("ResourceGraphics")
    .Field("type", &Graphics::type)
    .Field("barFront", &Graphics::barFront)
    .Field("barBack", &Graphics::barBack)
    .Field("plus", &Graphics::plus)
    .Field("simpleIcon", &Graphics::simpleIcon)
    .Field("IconWithshadow", &Graphics::IconWithshadow)
    .Field("decoIcon", &Graphics::decoIcon)
    .Field("close", &Graphics::close)
    .Field("iconOffset", &Graphics::iconOffset)
    .Field("textColor", &Graphics::textColor)
    .Field("outlineColor", &Graphics::outlineColor)
    .Field("popupColor", &Graphics::popupColor)
    .Field("buttonColor", &Graphics::buttonColor)
    .Field("decoColor", &Graphics::decoColor)
    .Field("backgroundColor", &Graphics::backgroundColor)
    .Field("popupTitle", &Graphics::popupTitle)
    .Field("storageTitle", &Graphics::storageTitle)
    .Field("displayTemplate", &Graphics::displayTemplate)
    .Field("textMaterial", &Graphics::textMaterial)
    .Field("textMaterialBig", &Graphics::textMaterialBig)
    .Field("amountMaterial", &Graphics::amountMaterial)
    .Field("displayMaterial", &Graphics::displayMaterial)
    .Field("displayShadowMaterial", &Graphics::displayShadowMaterial)
    .Field("priceMaterial", &Graphics::priceMaterial)
    .Field("priceFont", &Graphics::priceFont);

const ComponentClass<ResourceDisplay> ResourceDisplay::registered = ComponentClass<ResourceDisplay>("ResourceDisplay")
    .Field("resourceGraphics", &ResourceDisplay::resourceGraphics)
    .Field("barTrack", &ResourceDisplay::barTrack)
    .Field("progressbarMaterial", &ResourceDisplay::mProgressbarMaterial)
    .Field("resourceDisplayCarrier", &ResourceDisplay::mResourceDisplayCarrier)
    .Field("backgroundMaterial", &ResourceDisplay::backgroundMaterial)
    .Field("materialGrayscaleSprites", &ResourceDisplay::materialGrayscaleSprites)
    .Field("materialGrayscaleText", &ResourceDisplay::materialGrayscaleText)
    .Field("materialButtonTitle", &ResourceDisplay::materialButtonTitle);

namespace
{
// Has to lie above the rows in use, 0 to 4 for five resources: the sliding routine finds its real
// row because the number changes.
constexpr int kNotNumberedYet = 10;                     // the slot of a counter that was just asked for
constexpr float kSpeed = 2;                             // units of the interface per second
constexpr float kTextHeight = 0.11f;                    // of amounts; long ones are smaller
constexpr float kTextWidth = 0.24f;

bool IsGameIn(StateHandler::State state)
{
    const StateHandler* game = GlobalGameObjects::StateHandler();
    return game && game->GetState() == state;
}
}

void ResourceDisplay::Start()
{
    mResourceManager = Get<ResourceManager>();
    // The entries have to exist before the callbacks below are added, since these look them up.
    CreateEntries();

    mResourceManager->OnResourceChanged.Add(this, [this](Resource resource) {
        // The menu stands alone, also over a game that was just loaded: there, whoever needs the counters shows them.
        IsGameIn(StateHandler::State::Menu) ? UpdateResourceDisplay() : ShowResource(resource);
        CheckIfStorageIsFull(resource);
    });
    if (ShopHud* shop = GlobalGameObjects::ShopHud())
        shop->shopOpenStateChangedCallback.Add(this, &ResourceDisplay::OnShopOpenStateChanged);
    CheckStorages();
    if (StateHandler* game = GlobalGameObjects::StateHandler())
        game->OnStateChanged.Add(this, [this](StateHandler::State before, StateHandler::State now) {
            // MakeWayForMenu dropped the holds of full counters; here they are taken again.
            if (now == StateHandler::State::Game)
                CheckStorages();
            else if (before == StateHandler::State::Game && now == StateHandler::State::Transition)
                MakeWayForMenu();
        });
    Config::OnAdsEnabled.Add(this, &ResourceDisplay::OnAdStateChanged);
    Config::OnAdsDisabled.Add(this, &ResourceDisplay::OnAdStateChanged);
    Config::OnLayoutChanged.Add(this, &ResourceDisplay::OnLayoutChanged);
}

// A stamp instead of a flag: each sliding routine compares it with its own copy, so one that has
// seen the change doesn't hide it from the others.
void ResourceDisplay::OnAdStateChanged() { mFrameOfLastAdChange = Time::Frame(); }

// All at once, also those that wait outside: a wider window would show them there.
void ResourceDisplay::OnLayoutChanged()
{
    OnAdStateChanged();
    DefineResourceDisplaySlot();
    if (mGamePadButtonHint)
        mGamePadButtonHint->transform()->setPosition(GetTargetPosition(-1, false));
    for (auto& [resource, entry] : mEntries)
    {
        entry.object->transform()->setPosition(GetTargetPosition(entry.slot, entry.slot >= 0));
        PlaceButtonHint(entry);
    }
}

void ResourceDisplay::OnShopOpenStateChanged()
{
    const ShopHud& shop = *GlobalGameObjects::ShopHud();
    if (shop.shopVisible)
        ShowAllResources(true);
    else if (!shop.IsShopMovedOutOfScreen())            // it let go of them when it moved out
        ReleaseAllResources();
}

ResourceDisplay::Entry* ResourceDisplay::Find(Resource resource)
{
    const auto found = mEntries.find(resource);
    return found == mEntries.end() ? nullptr : &found->second;
}

// ---------------------------------------------------------------- Showing and hiding

void ResourceDisplay::ShowResource(Resource resource, bool forever)
{
    Entry* entry = Find(resource);
    if (!entry)
        return LogWarning("ResourceDisplay for resource not found: " + NameOf(resource));
    // Holds are counted, so the shop and a full storage can keep the same counter and let go in
    // either order.
    if (forever)
        ++entry->numForces;
    entry->fadeOutTimer = DISPLAY_DURATION;
    // Also for a counter that is on the screen: the next numbering gives it its row back, and one
    // that is sliding out turns round.
    entry->slot = kNotNumberedYet;
    UpdateResourceDisplay();
    if (!entry->displayStarted)
        StartRoutine(UpdateResourceDisplayPosition(resource));
}

void ResourceDisplay::ShowAllResources(bool forever)
{
    mResourcesAreHidden = false;
    for (const Resource resource : mResources)
    {
        ShowResource(resource, forever);
        if (!mResourceManager->IsAtResourceLimit(resource))
            PlayResourceAnimation(resource, ResourceAnimation::kSmile);
    }
}

void ResourceDisplay::ShowFullResources()
{
    for (const Resource resource : mResources)
        if (mResourceManager->IsAtResourceLimit(resource))
            ShowResource(resource);
}

void ResourceDisplay::ReleaseResource(Resource resource)
{
    if (Entry* entry = Find(resource); entry && entry->numForces > 0)
        --entry->numForces;
}

void ResourceDisplay::ReleaseAllResources()
{
    for (const Resource resource : mResources)
        ReleaseResource(resource);
}

void ResourceDisplay::HideAllResources()
{
    // The flag overrules holds without dropping them, until ShowAllResources clears it. With the
    // timer at -1 the next frame's step takes it past the point where the routine sends the
    // counter out, unless allowHide is off.
    mResourcesAreHidden = true;
    for (auto& [resource, entry] : mEntries)
    {
        entry.fadeOutTimer = -1;
        // IsVisible() without a resource is false from here on, though counters may still be
        // sliding. A new ShowResource may start the routine again, which then sees that one is
        // running.
        entry.displayStarted = false;
    }
}

void ResourceDisplay::SetResourceCanBeHidden(Resource resource, bool allowHide)
{
    if (Entry* entry = Find(resource))
        entry->allowHide = allowHide;
}

bool ResourceDisplay::IsResourceForced(Resource resource) const { return Find(resource) && Find(resource)->numForces > 0; }
bool ResourceDisplay::IsVisible(Resource resource) const { return Find(resource) && Find(resource)->slot >= 0; }

bool ResourceDisplay::IsVisible() const
{
    return std::any_of(mEntries.begin(), mEntries.end(), [](const auto& entry) { return entry.second.displayStarted; });
}

// Full ones come back with the game.
void ResourceDisplay::MakeWayForMenu()
{
    for (auto& [resource, entry] : mEntries)
        if (std::exchange(entry.isHeldByLimit, false))
            ReleaseResource(resource);
    HideAllResources();
}

void ResourceDisplay::CheckStorages()
{
    for (const Resource resource : mResources)
        CheckIfStorageIsFull(resource);
}

// A counter that is full stays on the screen until something is spent.
void ResourceDisplay::CheckIfStorageIsFull(Resource resource)
{
    Entry* entry = Find(resource);
    if (!entry)
        return;
    const bool isAtLimit = mResourceManager->IsAtResourceLimit(resource);
    if (std::exchange(entry->isAtLimit, isAtLimit) != isAtLimit && isAtLimit)
        PlayResourceAnimation(resource, ResourceAnimation::kFull);
    // isHeldByLimit keeps this to one hold, whatever others have: at 49, 50, 50, 40 of 50 the
    // first 50 takes it, the second does nothing and 40 gives it back.
    if (!isAtLimit && std::exchange(entry->isHeldByLimit, false))
        ReleaseResource(resource);
    // In the menu the exchange isn't reached, so the flag stays false and CheckStorages can take
    // the hold when the game begins.
    if (isAtLimit && !IsGameIn(StateHandler::State::Menu) && !std::exchange(entry->isHeldByLimit, true))
        ShowResource(resource, true);
}

// ---------------------------------------------------------------- What they show

void ResourceDisplay::UpdateResourceDisplay()
{
    for (auto& [resource, entry] : mEntries)
    {
        const int amount = mResourceManager->ResourceAmounts().at(resource);
        // 0 stands for no limit: the bar is left alone then, which also keeps GetResourceRatio
        // from dividing by zero.
        const int limit = mResourceManager->IsResourceUnlimited(resource) ? 0 : mResourceManager->ResourceMax().at(resource);
        if (amount == entry.value && limit == entry.maxValue)
            continue;
        SetAmount(entry, amount);
        entry.maxValue = limit;
        if (limit > 0)
            entry.bar->SetValue(GetResourceRatio(resource));
    }
}

void ResourceDisplay::SetAmount(Entry& entry, int amount)
{
    entry.value = amount;
    for (TextBox* text : entry.object->AllInChildren<TextBox>(Inactive::Include))
    {
        text->setText(std::to_string(amount));
        const Vector3 size = text->meshBounds().size();
        // The smaller factor wins, so that the text fits both ways: 1 high and 2 wide gives 0.11
        // out of 0.11 and 0.12, 1 high and 4 wide gives 0.06.
        text->transform()->setLocalScale(Vector3::one() * std::min(kTextHeight / size.y, kTextWidth / size.x));
    }
}

float ResourceDisplay::GetResourceRatio(Resource resource) const
{
    return static_cast<float>(mResourceManager->ResourceAmounts().at(resource)) / static_cast<float>(mResourceManager->ResourceMax().at(resource));
}

void ResourceDisplay::PlayResourceAnimation(Resource resource, ResourceAnimation animation)
{
    // Indexed by ResourceAnimation, so the names have to stay in the order of its values.
    static constexpr const char* states[] = { "big_smile", "surprise", "sad", "smile", "full" };
    const Entry* entry = Find(resource);
    if (Animator* face = entry ? entry->object->InChildren<Animator>(Inactive::Include) : nullptr)
        face->Play(states[static_cast<size_t>(animation)]);
}

void ResourceDisplay::ShowTutorial(Resource resource) { TutorialSystem::ShowTutorial<TutorialIncreaseStorage>(GetResourceDisplay(resource)); }

const ResourceDisplay::ResourceGraphics& ResourceDisplay::GetGraphicsForResource(Resource resource) const
{
    static const ResourceGraphics plain;
    const auto found = std::find_if(resourceGraphics.begin(), resourceGraphics.end(), [&](const auto& graphics) { return graphics.type == resource; });
    return found == resourceGraphics.end() ? plain : *found;
}

// ---------------------------------------------------------------- Where they are

SceneObject* ResourceDisplay::GetResourceDisplay(Resource resource) const { return Find(resource) ? Find(resource)->object.get() : nullptr; }

Vector3 ResourceDisplay::GetResourceDisplayPosition(Resource resource) const
{
    const SceneObject* entry = GetResourceDisplay(resource);
    return entry ? entry->transform()->position() : Vector3();
}

std::vector<SceneObject*> ResourceDisplay::GetResourceDisplays() const
{
    std::vector<SceneObject*> all;
    for (const auto& [resource, entry] : mEntries)
        all.push_back(entry.object);
    return all;
}

std::map<Resource, int> ResourceDisplay::GetResourceDisplayOrder() const
{
    std::map<Resource, int> order;
    // The size before the insertion is the number: 0, 1, 2 and so on in the order of mResources.
    for (const Resource resource : mResources)
        order.emplace(resource, static_cast<int>(order.size()));
    return order;
}

float ResourceDisplay::GetResourceDisplayWidth() const { return mResourceDisplaySize.x * ScreenData::densityScale(); }
float ResourceDisplay::GetResourceDisplayHeight() const { return mResourceDisplaySize.y * ScreenData::densityScale(); }

float ResourceDisplay::GetCurrentWidth() const
{
    const Camera* camera = GlobalGameObjects::UICamera();
    // From units to pixels: the camera sees twice its size in height, so 0.5 units at size 1 and
    // 1080 pixels make 0.5 / 2 * 1080 = 270.
    return camera && IsVisible() ? GetResourceDisplayWidth() / (2 * camera->size()) * static_cast<float>(Screen::Height()) : 0;
}

float ResourceDisplay::GetLeftEdge(float top) const
{
    // Reckons with rows for all resources, shown or not. What reaches above the lower edge of the
    // last row has to stay left of the column; what lies below may go as far as the screen's right
    // corner.
    const Vector3 lowest = GetTargetPosition(static_cast<int>(mResources.size()) - 1, true);
    const bool isBeside = top > lowest.y - GetResourceDisplayHeight() / 2;
    return isBeside ? lowest.x - GetResourceDisplayWidth() / 2 : ScreenHelper::GetScreenUpperRightCorner(true, true).x;
}

Vector3 ResourceDisplay::GetTargetPosition(int slot, bool onScreen) const
{
    static constexpr float kMargin = 0.05f;
    static constexpr float kTopMargin = 0.12f;
    static constexpr float kGap = 0.025f;
    const float scale = ScreenData::densityScale();
    const float half = (mResourceDisplaySize.x * 0.5f + kMargin) * scale;
    const Vector3 inner = ScreenHelper::GetScreenUpperRightCorner(true, true);
    const Vector3 outer = ScreenHelper::GetScreenUpperRightCorner(false, true);
    // With a height of 0.2 and no padding, row 2 lies 0.12 + 0.1 + 2 * 0.225 = 0.67 below the
    // corner, before scaling. Row -1, where hidden counters wait, is one row above the first.
    const float down = Config::GetPaddingForZPosition(0) + kTopMargin + mResourceDisplaySize.y * 0.5f
        + (mResourceDisplaySize.y + kGap) * static_cast<float>(slot);
    const FlockSizeDisplay* flock = GlobalGameObjects::FlockSizeDisplay();
    return { onScreen ? inner.x - half : outer.x + half, inner.y - down * scale - (flock ? flock->GetHeight() : 0), DEPTH };
}

Vector3 ResourceDisplay::GetPositionBeneathResourceDisplays(Vector3 currentPosition, bool onScreen) const
{
    // One frame's step, so the caller has to ask again each frame with its new place. With no
    // counter shown mHighestUsedSlot is -1 and the target is the top row.
    return currentPosition + GetMovement(currentPosition, GetTargetPosition(mHighestUsedSlot + 1, onScreen));
}

// ---------------------------------------------------------------- Sliding

// One frame's step: out to the right; to another row before it comes in.
Vector3 ResourceDisplay::GetMovement(Vector3 current, Vector3 target)
{
    const float reach = kSpeed * RealTimesystem::RealDeltaTime();
    const Vector3 way = target - current;
    Vector3 step = way.normalized() * reach;
    // A step that would overshoot becomes the whole way, so that the target is reached and the
    // routine's loop can end.
    if (std::abs(step.x) > std::abs(way.x) || std::abs(step.y) > std::abs(way.y))
        step = way;
    // From x 3, y 0.5 to x 2, y 0.1 it first goes down 0.4, then left 1; the way back goes right
    // first and changes the row outside.
    if (way.x > 0)
        return { std::min(reach, way.x), 0, step.z };
    if (std::abs(way.y) > 0.001f)
        return { 0, Clamp(way.y, -reach, reach), step.z };
    return step;
}

// From the top, without gaps.
void ResourceDisplay::DefineResourceDisplaySlot()
{
    // The first routine that resumes in a frame numbers for the others too.
    if (std::exchange(mFrameOfLastNumbering, Time::Frame()) == Time::Frame())
        return;
    mHighestUsedSlot = -1;
    // Those with -1 are out and get no row: slots 0, -1, 10, 3 become 0, -1, 1, 2.
    for (const Resource resource : mResources)
        if (Entry* entry = Find(resource); entry && entry->slot != -1)
            entry->slot = ++mHighestUsedSlot;
}

// The pad's hint stands beside the first counter, and leaves together with the last one.
void ResourceDisplay::PlaceButtonHint(const Entry& entry)
{
    // This points into mEntries and stays on a counter whose slot goes from 0 to -1, so the hint
    // slides out with it unless another counter takes row 0.
    if (entry.slot == 0)
        mEntryWithButtonHint = &entry;
    if (mEntryWithButtonHint == &entry && mGamePadButtonHint)
        mGamePadButtonHint->transform()->setPosition(entry.object->transform()->position() + Vector3(-0.57f * GetResourceDisplayWidth(), 0, -0.15f));
}

Routine ResourceDisplay::UpdateResourceDisplayPosition(Resource resource)
{
    // The reference is used across frames, so the entry has to stay in mEntries while the routine
    // runs.
    Entry& entry = mEntries.at(resource);
    // One routine per counter: if one is still running, this marks the counter as shown again and
    // leaves the moving to it.
    entry.displayStarted = entry.isAnimated;            // it was just sliding out
    if (entry.isAnimated)
        co_return;
    if (IsGameIn(StateHandler::State::Transition))
    {
        entry.slot = -1;                                // the game shows them all when it begins
        co_return;
    }
    entry.isAnimated = entry.displayStarted = true;

    Transform& place = *entry.object->transform();
    int slot = entry.slot;
    int adChange = mFrameOfLastAdChange;
    Vector3 target = GetTargetPosition(slot, entry.fadeOutTimer < 0);
    do
    {
        entry.collider->setEnabled(true);
        do
        {
            co_await NextFrame();
            if (std::exchange(adChange, mFrameOfLastAdChange) != mFrameOfLastAdChange)
                target = GetTargetPosition(entry.slot, entry.slot >= 0);
            // Comes before the comparison, so that a counter sets out in the same frame in which
            // its row changes.
            DefineResourceDisplaySlot();
            if (std::exchange(slot, entry.slot) != entry.slot)
                target = GetTargetPosition(slot, true);
            place.setPosition(place.position() + GetMovement(place.position(), target));
            PlaceButtonHint(entry);

            // A held counter's timer stands still, and continue goes on to the loop's condition,
            // not past it. After the release the rest of the time runs out first.
            if (!entry.allowHide || (entry.numForces > 0 && !mResourcesAreHidden))
                continue;
            entry.fadeOutTimer -= RealTimesystem::RealDeltaTime();
            // The timer runs on to -1, so a counter stays for DISPLAY_DURATION and one second
            // more.
            if (entry.fadeOutTimer > -1)
                continue;
            // Both are set, or the comparison above would take -1 for a new row and give a target
            // on the screen.
            slot = entry.slot = -1;
            target = GetTargetPosition(slot, false);
        } while (entry.slot >= 0 || place.position() != target);
        entry.collider->setEnabled(false);
        // isAnimated is still true, so a ShowResource during this frame leaves the moving to this
        // routine and just sets a slot, which the condition below picks up.
        co_await NextFrame();
    } while (entry.slot >= 0);                          // asked for again in the last moment
    entry.displayStarted = entry.isAnimated = false;
}
