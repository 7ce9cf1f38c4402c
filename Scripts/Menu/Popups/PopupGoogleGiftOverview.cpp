/*
 * Builds a scrolling list of cards, one for each request that came in, and carries the player's
 * answers to RequestManager. Create fills the list, picks where a pad begins and subscribes last.
 * A press leads to Accept or Dismiss; Wait then swaps the card's buttons for a spinner, and the
 * answer comes back as an event to OnAnswered, which finds its card by the request's identifier.
 * Buttons know their card by its index in mEntries, so entries must keep their places. If
 * resources for a wish are short, PayWithGems closes the list and opens a new one from the queue
 * of RequestDisplay.
 */
#include "Scripts/Menu/Popups/PopupGoogleGiftOverview.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Config.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/GamepadUIBaseInputHandler.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollAreaModule.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ScrollableButton.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <algorithm>

using Look = PopupConfiguration;
using kzutil::Language;

const ComponentClass<PopupGoogleGiftOverview> PopupGoogleGiftOverview::registered =
    ComponentClass<PopupGoogleGiftOverview>("PopupGoogleGiftOverview").Base<PopupScrolledPage>();
static const PopupClass<PopupGoogleGiftOverview> dialog(&PopupGoogleGiftOverview::Create);

static constexpr Rect kBox = { 0.26f, 0.26f, 2.08f, 1.3f };     // that of the statistics, whose texts these are
static constexpr float kGap = 0.04f;
// Two cards and the gap take 2 * 0.95 + 0.04 = 1.94 of the 2.08 that the box is wide. A wider card
// would be cut off on the right.
static constexpr Vector2 kEntry = { 0.95f, 0.6f };

static bool IsWish(const RequestManager::SocialRequest& request) { return request->Type == RequestManager::Gaming::RequestType::WISH; }

// ---------------------------------------------------------------- Building it

Popup* PopupGoogleGiftOverview::Create(const PopupQueue::PopupGoogleGiftOverviewParameters& parameters)
{
    const Frame frame = { { 2.6f, 2 }, Look::StatisticsHeadlineSize(), Look::RequestIcon(), Look::CloseButton(), Color(174 / 255.f, 218 / 255.f, 1) };
    auto* popup = NewPage<PopupGoogleGiftOverview>("Popup_Overview", frame, "T_GIFTS_OVERVIEW_HEADLINE", nullptr);
    // Pictures get a material of their own, made for this popup and destroyed with it. It starts
    // with the clipping values of the text material, so that pictures and texts are cut off alike.
    popup->mClipped = new Material(ShaderID::ClippingMatrixSprite());
    for (const int property : { ShaderID::ClippingWidth, ShaderID::ClippingHeight, ShaderID::ClippingOffsetX, ShaderID::ClippingOffsetY })
        popup->mClipped->Set(property, Look::StatisticsTextDark()->GetFloat(property));
    // Texts and pictures are drawn with different materials, so both have to be handed over.
    popup->CutOff(popup->mClipped);
    popup->CutOff(BitmapManager::GetMaterial(Look::StatisticsTextDark()));

    SceneObject* content = SceneObject::Create("ElementRoot");
    int count = 0;
    // The loop empties a copy; the queue in the parameters stays as it is. Outgoing requests are
    // passed over before the count goes up, so they leave no hole in the grid.
    for (auto queue = parameters.Queue; !queue.empty(); queue.pop())
    {
        if (RequestManager::IsOutgoingRequest(*queue.front()->socialRequest))
            continue;
        // Column and row from the running number. The fourth card has count 3, which gives column
        // 1 and row 1, and its corner lies at (0.99, -0.64). Rows grow downwards, hence the minus.
        const Vector2 cell = { static_cast<float>(count % 2), static_cast<float>(count / 2) };
        popup->CreateEntry(*content, *queue.front(), { cell.x * (kEntry.x + kGap), -cell.y * (kEntry.y + kGap) });
        ++count;
    }
    // Rounded up to whole rows: five cards need (5 + 1) / 2 = 3 rows, a height of 1.92. Without
    // any card the height is 0.
    popup->CreateTextBox(kBox, *content, static_cast<float>((count + 1) / 2) * (kEntry.y + kGap));
    // Only buttons that are already below content are found here, so this has to follow the
    // creation of all cards.
    for (ScrollableButton* button : content->AllInChildren<ScrollableButton>())
        button->scrollArea = popup->InChildren<ScrollAreaModule>();
    popup->defaultInputHandler = popup->FindNextToAccept();
    // The shift below is relative to where the popup stands, so it comes after the centring.
    popup->PlaceInMiddle();
    // Beside the counters, which tell what there is to give.
    popup->transform()->Translate({ -GlobalGameObjects::ResourceDisplay()->GetResourceDisplayWidth() / 2, 0, 0 });
    popup->Subscribe();
    return popup;
}

// Success and failure end in the same handler and differ only in the flag. Adverts that come or go
// have the list built anew.
void PopupGoogleGiftOverview::Subscribe()
{
    RequestManager::SentRequest.Add(this, [this](const RequestManager::SocialRequest& request) { OnAnswered(request, true); });
    RequestManager::FailedToSendRequest.Add(this, [this](const RequestManager::SocialRequest& request) { OnAnswered(request, false); });
    Config::OnAdsEnabled.Add(this, &PopupGoogleGiftOverview::Reopen);
    Config::OnAdsDisabled.Add(this, &PopupGoogleGiftOverview::Reopen);
}

// Only the material made in Create is destroyed here. The one of the texts comes from
// BitmapManager and isn't this popup's own.
void PopupGoogleGiftOverview::Destroyed()
{
    PopupScrolledPage::Destroyed();
    Destroy(mClipped);
}

// The place is its upper left corner.
void PopupGoogleGiftOverview::CreateEntry(SceneObject& content, const RequestHandlerQueueItem& item, Vector2 corner)
{
    constexpr Color kPaper = { 1, 0.98f, 0.9f };
    SceneObject* entry = SceneObject::Create("Element", &content);
    entry->transform()->setLocalPosition(corner);
    // The origin of an entry is its upper left corner and everything on it has a negative y, so
    // the box is set one card height lower.
    StretchBox::Create(kEntry.x, kEntry.y, 0.1f, Look::SettingsSliderBackground(), mClipped)->PlaceOn(entry, { 0, -kEntry.y })->SetColor(kPaper);

    const RequestManager::Gaming::Player& sender = item.socialRequest->Sender;
    CreateAvatar(*entry, sender);
    // A request may have no sender; the line of the name is then left empty.
    CreateLine(*entry, "Name", sender ? sender->PlayerName : "", { 0.24f, -0.09f }, { 0.66f, 0.1f });
    const char* kind = IsWish(item.socialRequest) ? "T_GIFTS_INGOING_REQUEST" : "T_GIFT_INGOING_GIFT";
    CreateLine(*entry, "Kind", Language::Get(kind), { 0.24f, -0.18f }, { 0.66f, 0.08f });
    CreateResources(*entry, item.dataRequest);
    // The place the new entry is about to get. The buttons capture this number and not a
    // reference, because a later push_back may move the entries in memory. No entry is ever taken
    // out, so the number stays right.
    const size_t index = mEntries.size();
    mEntries.push_back({ item.socialRequest,
        CreateButton(*entry, "ButtonAccept", "T_GIFT_ACCEPT", { 0.7f, 0.9f, 0.45f }, 0.71f, [this, index] { Accept(index); }),
        CreateButton(*entry, "ButtonReject", "T_GIFT_REJECT", { 0.95f, 0.8f, 0.7f }, 0.24f, [this, index] { Dismiss(index); }) });
}

// The place is the middle of the line's left edge. Wrapping is decided before the text is fitted,
// as it changes the space the text needs.
TextBox* PopupGoogleGiftOverview::CreateLine(SceneObject& entry, const char* name, const std::string& text, Vector2 place, Vector2 size)
{
    TextBox* line = CreateText(text, Look::StatisticsTextDark());
    line->object()->setName(name);
    line->object()->SetParent(&entry, Keep::Local);
    line->setWordWrap(text.find(' ') != std::string::npos);            // words aren't torn apart
    line->setAlignment(TextBox::Alignment::kLeft);
    line->setAnchorX(TextBox::AnchorX::kLeft);
    line->setAnchorY(TextBox::AnchorY::kMiddle);
    FitTextBoxInSpace(*line, size.x, size.y, size.y);
    line->transform()->setLocalPosition({ place, -0.05f });
    return line;
}

// The picture comes later, or not at all.
void PopupGoogleGiftOverview::CreateAvatar(SceneObject& entry, const RequestManager::Gaming::Player& sender)
{
    constexpr float kSize = 0.17f;
    SceneObject* place = SceneObject::Create("player_icon", &entry);
    place->transform()->setLocalPosition({ 0.13f, -0.14f, -0.05f });
    auto* picture = place->Add<SpriteRenderer>();
    picture->setSharedMaterial(mClipped);
    // Scales by the longer side, so that a picture of any shape fits a square of 0.17. One of 0.34
    // by 0.17 is halved and becomes 0.17 by 0.085. It is used for the placeholder now and for the
    // real picture later.
    const auto show = [picture = Ref(picture)](Sprite* sprite) {
        picture->setSprite(sprite);
        picture->transform()->setLocalScale(Vector3::one() * (kSize / std::max(sprite->size().x, sprite->size().y)));
    };
    show(Look::RequestIcon());
    // The answer may come when the popup is gone. So the callback doesn't capture the popup, only
    // a reference to the renderer, and checks that before use. Without a texture the placeholder
    // stays.
    RequestManager::RequestPlayerIcon(sender, [picture = Ref(picture), show](const Ref<Texture>& texture) {
        if (picture && texture)
            show(Sprite::FromTexture(texture));
    });
}

void PopupGoogleGiftOverview::CreateResources(SceneObject& entry, const Request& content)
{
    constexpr float kTile = 0.22f;
    // Counted beforehand, because the row is centred and its start depends on its length. Two
    // resources start at 0.475 - 0.22 = 0.255 and end at 0.695. Four tiles take 0.88 of the card's
    // 0.95; a fifth would stick out.
    const auto count = std::ranges::count_if(Request::kResources, [&](Resource resource) { return content.GetAmount(resource) > 0; });
    float x = kEntry.x / 2 - kTile * static_cast<float>(count) / 2;
    for (const Resource resource : Request::kResources)
    {
        const int amount = content.GetAmount(resource);
        if (amount == 0)
            continue;
        auto* icon = SceneObject::Create("Resource", &entry)->Add<SpriteRenderer>();
        icon->setSharedMaterial(mClipped);
        icon->setSprite(GlobalGameObjects::ResourceDisplay()->GetGraphicsForResource(resource).IconWithshadow);
        // Every icon becomes 0.12 high, whatever the size of its sprite. The number starts at 0.13
        // within the tile and may be 0.09 wide, which ends just where the next tile begins.
        icon->transform()->setLocalScale(Vector3::one() * (0.12f / icon->sprite()->size().y));
        icon->transform()->setLocalPosition({ x + 0.06f, -0.3f, -0.05f });
        CreateLine(entry, "Amount", std::to_string(amount), { x + 0.13f, -0.3f }, { 0.09f, 0.08f });
        x += kTile;
    }
}

PopupGoogleGiftOverview::Answer PopupGoogleGiftOverview::CreateButton(
    SceneObject& entry, const char* name, const char* textKey, Color color, float x, std::function<void()> pressed)
{
    constexpr Vector2 kSize = { 0.44f, 0.15f };
    SceneObject* button = BasicButton::CreateTextButton(Language::Get(textKey), Look::StatisticsTextDark(), Look::SettingsSliderBackground(), mClipped, kSize,
        std::move(pressed), &entry, InputHandler::PRIORITY_HUD_POPUPS + 100, true);
    button->setName(name);
    auto* label = button->InChildren<TextBox>();
    label->setWordWrap(false);
    FitTextBoxInSpace(*label, 0.9f * kSize.x, kSize.y, 0.08f);
    button->InChildren<StretchBox>()->SetColor(color);
    button->Add<ScrollableButton>();
    // The button's middle, placed so that 0.04 stay free below it: 0.075 + 0.04 - 0.6 = -0.485.
    // With a width of 0.44 the two buttons at 0.24 and 0.71 keep 0.03 between them.
    button->transform()->setLocalPosition({ x, kSize.y / 2 + 0.04f - kEntry.y, -0.1f });
    // The marks hang on the entry and not on the button, since Wait turns the button off and its
    // children would vanish with it. They lie in front of it and are hidden until there is
    // something to tell.
    const auto addMark = [&](const char* markName, Sprite* sprite) {
        auto* mark = SceneObject::Create(markName, &entry)->Add<SpriteRenderer>();
        mark->setSharedMaterial(mClipped);
        mark->setSprite(sprite);
        mark->transform()->setLocalScale(Vector3::one() * (kSize.y / sprite->size().y));
        mark->transform()->setLocalPosition({ x, kSize.y / 2 + 0.04f - kEntry.y, -0.2f });
        mark->object()->setActive(false);
        return mark;
    };
    return { button, addMark("Spinner", Look::CloudStorageSpinner()), addMark("Success", Look::Checkmark()) };
}

// ---------------------------------------------------------------- What the player answers

void PopupGoogleGiftOverview::Accept(size_t index)
{
    if (!CanProcessInputs())
        return;
    Entry& entry = mEntries[index];
    if (!IsWish(entry.request))
    {
        // The spinner has to turn before the request goes out. OnAnswered heeds only a card whose
        // spinner is on, so an answer that came during the call would otherwise be lost.
        Wait(entry, entry.accept);
        return RequestManager::AcceptRequest(entry.request);
    }
    const Request content(entry.request->Data);
    std::vector<CurrencyPrices> price;
    RequestManager::Costs costs;
    // Fills both lists in one go, with the same amount for each resource. Resources the wish
    // doesn't ask for are in them with zero.
    for (const Resource resource : Request::kResources)
        price.push_back({ resource, costs[resource] = content.GetAmount(resource) });
    // No spinner in this case: nothing is sent until the player has agreed to pay with gems.
    if (!ResourceManager::GetMissingResources(price).empty())
        return PayWithGems(entry.request, price);
    Wait(entry, entry.accept);
    RequestManager::AcceptRequest(entry.request, costs);
}

// All there is of what is short goes, and gems for the rest. This dialog makes room meanwhile.
void PopupGoogleGiftOverview::PayWithGems(const RequestManager::SocialRequest& request, const std::vector<CurrencyPrices>& price)
{
    // Opens the list again without the request of the given identifier. It reads the queue when it
    // is called, not when the payment is offered. If nothing is left, or there is no
    // RequestDisplay, no list opens.
    const auto reopen = [](const std::string& without) {
        RequestDisplay::QueueType left;
        if (RequestDisplay::instance)
            for (auto queue = RequestDisplay::instance->Queue(); !queue.empty(); queue.pop())
                if (queue.front()->socialRequest->RequestIdentifier != without)
                    left.push(queue.front());
        if (!left.empty())
            RequestDisplay::ShowOverview(left);
    };
    // Copies the request and the price, as this popup is closed by the time the player confirms.
    // Stock and gems are worked out only then: of 50 wished for with 30 in stock, 30 go as costs,
    // and the gems are reckoned from the full price.
    const auto confirm = [=] {
        RequestManager::Costs costs;
        for (const auto& [resource, amount] : price)
            costs[resource] = std::min(amount, GlobalGameObjects::ResourceManager()->ResourceAmounts().at(resource));
        const int gems = ResourceManager::GetGemCostForMissingResources(price);
        // The new list leaves this request out, so it can't be answered a second time there. When
        // its result arrives, OnAnswered finds no card for it and does nothing.
        reopen(request->RequestIdentifier);
        RequestManager::AcceptRequest(request, costs, gems);
    };
    ResourceManager::CreatePayWithGemsPopup(confirm, [=] { reopen(""); }, price, true);
    ClosePopup();
}

void PopupGoogleGiftOverview::Dismiss(size_t index)
{
    if (!CanProcessInputs())
        return;
    // Gifts and wishes are turned down alike, and at no cost.
    Wait(mEntries[index], mEntries[index].dismiss);
    RequestManager::DismissRequest(mEntries[index].request);
}

// The pressed answer must belong to the entry. Both buttons go, so that a request under way can't
// be answered twice.
void PopupGoogleGiftOverview::Wait(Entry& entry, Answer& pressed)
{
    entry.accept.button->setActive(false);
    entry.dismiss.button->setActive(false);
    pressed.spinner->object()->setActive(true);
    // Has to come after the buttons were turned off, otherwise the search would find the very card
    // that was just answered.
    if (auto* pad = Get<GamepadUIBaseInputHandler>())
        pad->defaultInputHandler = FindNextToAccept();
}

// Where a pad begins, and where it goes on after each answer.
InputHandler* PopupGoogleGiftOverview::FindNextToAccept() const
{
    // Cards that wait or are done have no active button and are skipped. If none is left, the pad
    // gets no handler.
    const auto next = std::ranges::find_if(mEntries, [](const Entry& entry) { return entry.accept.button->active(); });
    return next == mEntries.end() ? nullptr : next->accept.button->Get<InputHandler>();
}

// The events tell of any request, also of those that aren't on this list. The identifier finds the
// card, and the turning spinner tells which of its two buttons was pressed. After a success the
// mark stays and the buttons don't return; after a failure both buttons are back for another try.
void PopupGoogleGiftOverview::OnAnswered(const RequestManager::SocialRequest& request, bool success)
{
    for (Entry& entry : mEntries)
        for (Answer* answer : { &entry.accept, &entry.dismiss })
            if (entry.request->RequestIdentifier == request->RequestIdentifier && answer->spinner->object()->active())
            {
                answer->spinner->object()->setActive(false);
                answer->success->object()->setActive(success);
                entry.accept.button->setActive(!success);
                entry.dismiss.button->setActive(!success);
            }
}

void PopupGoogleGiftOverview::Update()
{
    // Half a turn in a second. Hidden spinners are turned too, which spares a check.
    for (const Entry& entry : mEntries)
        for (const Answer* answer : { &entry.accept, &entry.dismiss })
            answer->spinner->transform()->Rotate(Vector3::forward(), -180 * RealTimesystem::RealDeltaTime());
}

// The screen has another size now.
void PopupGoogleGiftOverview::Reopen()
{
    // The new list is made from the queue of RequestDisplay, so without it this one stays open.
    // The cards are built afresh, and spinners and marks aren't carried over.
    if (!CanProcessInputs() || !RequestDisplay::instance)
        return;
    ClosePopup();
    RequestDisplay::ShowOverview(RequestDisplay::instance->Queue());
}
