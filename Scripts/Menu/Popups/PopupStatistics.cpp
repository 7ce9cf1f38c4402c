/*
 * Lists the saved statistics as rows of a label and a value on a page that scrolls. Create first
 * brings the record of the oldest living sheep up to date, then goes through the tokens, has
 * ValueOf make the text of each value and CreateRow set it below the row before. The summed
 * heights of the rows become the length of the list that is handed to the text box. PlaceInMiddle
 * comes last, when all parts are there.
 */
#include "Scripts/Menu/Popups/PopupStatistics.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/Interact/InputHandlers/Menu/StatisticsInputhandler.h"
#include "Scripts/Items/SnowballController.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/ObjectPool/ObjectTypes.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/SheepSaveData.h"
#include "Scripts/World/DayController.h"

#include <cmath>

using Look = PopupConfiguration;
using kzutil::Language;
using enum StatisticsManager::StatisticsTokenIdentifier;

const ComponentClass<PopupStatistics> PopupStatistics::registered = ComponentClass<PopupStatistics>("PopupStatistics").Base<PopupScrolledPage>();
static const PopupClass<PopupStatistics> dialog(&PopupStatistics::Create);

Popup* PopupStatistics::Create(const PopupQueue::PopupStatisticsParameters& parameters)
{
    constexpr Rect kBox = { 0.26f, 0.26f, 2.08f, 1.3f };
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_STATISTICS_POPUP);
    StatisticsManager& statistics = *GlobalGameObjects::StatisticsManager();
    // Must run before the rows are made, as they show what it writes into the statistics.
    FindOldestLivingSheep(statistics);

    const Frame frame = { { 2.6f, 2 }, Look::StatisticsHeadlineSize(), Look::StatisticsIcon(), Look::CloseButtonPurple(),
        Color(213 / 255.f, 142 / 255.f, 234 / 255.f) };
    auto* popup = NewPage<PopupStatistics>("Popup_Statistics", frame, parameters.Headline, parameters.Target);
    popup->backbuttonCallback = parameters.CallbackClose;

    Material* const materials[] = { Look::StatisticsTextDark(), Look::StatisticsTextLight() };
    for (const Material* material : materials)
        popup->CutOff(BitmapManager::GetMaterial(material));
    SceneObject* list = SceneObject::Create("TextCarrier");
    // Serves two ends: it is the place of the next row and, after the loop, the height of the
    // whole list.
    float length = 0;
    // Counts just the rows that are shown, so dark and light keep alternating when tokens without
    // a text are skipped.
    int row = 0;
    for (const StatisticsManager::StatisticsToken& token : statistics.savedStatistics())
        if (!token.text.empty())                        // the others are told beside the one before
            length += CreateRow(*list, length, kBox.width - 2 * MARGIN, Language::Get(token.text), ValueOf(statistics, token), materials[row++ % 2]);
    popup->CreateTextBox(kBox, *list, length);
    popup->PlaceInMiddle();
    return popup;
}

PopupInputhandler* PopupStatistics::AddPopupInputhandler() { return object()->Add<StatisticsInputhandler>(); }

// Those that are inside a ball of snow are alive, too.
void PopupStatistics::FindOldestLivingSheep(StatisticsManager& statistics)
{
    // Clears the last result, so a sheep that is gone does not stay the oldest. ValueOf recognizes
    // the "-" as the sign that there is no sheep.
    statistics.UpdateSheepAge("-", 0);
    float oldest = 0;
    const auto compare = [&](const std::string& name, float age) {
        // Of two sheep with the same age the first one found stays, and balls of snow are searched
        // before the flock. An age of 0 does not replace the "-".
        if (age <= oldest)
            return;
        oldest = age;
        statistics.UpdateSheepAge(name, age);
        statistics.UpdateSheepAge(name, -age);
    };
    // Not every ball need hold a sheep, and the flock's list can have empty places, so both are
    // checked before use.
    for (const SceneObject* ball : ObjectPool::GetInstance().GetObjectsInPasture(ObjectPool::ObjectType::kSheepSnowball))
        if (const auto* snowball = ball->Get<SnowballController>(); snowball && snowball->sheepData())
            compare(snowball->sheepData()->name, snowball->sheepData()->sheepAge);
    for (const FlockSheep* sheep : GlobalGameObjects::FlockManager()->mSheeps)
        if (sheep)
            compare(sheep->Name(), sheep->statisticsLifeTime);
}

std::string PopupStatistics::ValueOf(const StatisticsManager& statistics, const StatisticsManager::StatisticsToken& token)
{
    const std::string value = Language::Get(token.value);
    // Just the two oldest sheep get an age behind their name, and the living one only if there is
    // a name at all.
    if (token.identifier != OldestSheep && (token.identifier != OldestLivingSheep || value == "-"))
        return value;
    // The age is kept in a token of its own, apart from the one with the name.
    const auto* age = statistics.GetStatisticsTokenByIdentifier(token.identifier == OldestSheep ? OldestSheepAge : OldestLivingSheepAge);
    // Counts whole days: an age of 250 with days of 100 is 2.5 and is shown as 2. The singular is
    // used for exactly 1, so 0 takes the plural text.
    const int days = static_cast<int>(std::floor(age->number() / GlobalGameObjects::DayController()->dayDuration()));
    return value + " (" + Language::GetStringWithParams({ days == 1 ? "T_DAY" : "T_DAYS", "number", std::to_string(days) }) + ")";
}

// Answers the height of the row, which the caller adds to y for the next one. y grows downwards
// from the top of the list, so it is negated when the texts are placed.
float PopupStatistics::CreateRow(SceneObject& list, float y, float width, const std::string& label, std::string value, Material* material)
{
    constexpr float kGap = 0.025f;
    const auto place = [&](const std::string& text, float x, TextBox::AnchorX anchor, TextBox::Alignment alignment) {
        TextBox* box = CreateText(text, material);
        box->transform()->SetParent(&list, Keep::Local);
        box->transform()->setLocalScale(Vector3::one() * TEXT_SCALE);
        box->transform()->setLocalPosition({ x, -y });
        // The box is scaled by TEXT_SCALE, so its width is divided by it to come out as 'width' in
        // the list.
        box->setWidth(width / TEXT_SCALE);
        box->setAnchorX(anchor);
        box->setAlignment(alignment);
        return box;
    };
    const TextBox* left = place(label, 0, TextBox::AnchorX::kLeft, TextBox::Alignment::kLeft);
    TextBox* right = place(value, width, TextBox::AnchorX::kRight, TextBox::Alignment::kRight);
    // Label and value share the same strip, one from the left and one from the right. If they
    // would run into each other, a line break moves the value one line down.
    if (left->renderedWidth() + right->renderedWidth() > width)
        right->setText("\n" + value);
    // Read after the line break may have been added, so that the row counts it: a label of one
    // line and a value moved down make a row of two lines plus the gap.
    return static_cast<float>(std::max(left->lineCount(), right->lineCount())) * TEXT_SCALE + kGap;
}
