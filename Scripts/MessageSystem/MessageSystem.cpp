/*
 * Runs two queues side by side. The Show methods make sleeping messages and queue them, and Update
 * wakes the front one of a lane as soon as that lane has no current message. No message reports
 * its end here: its Ref turns empty once its object is gone, and that alone frees the lane.
 */
#include "Scripts/MessageSystem/MessageSystem.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Physics/Collider.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessageGems.h"

static const RecordClass<ImportantMessageGemsData> look = RecordClass<ImportantMessageGemsData>("ImportantMessageGemsData")
    .Field("backgroundBack", &ImportantMessageGemsData::backgroundBack)
    .Field("backgroundFront", &ImportantMessageGemsData::backgroundFront)
    .Field("backgroundColor", &ImportantMessageGemsData::backgroundColor)
    .Field("gemsTextMaterial", &ImportantMessageGemsData::gemsTextMaterial)
    .Field("stateTextMaterial", &ImportantMessageGemsData::stateTextMaterial)
    .Field("icon", &ImportantMessageGemsData::icon);

const ComponentClass<MessageSystem> MessageSystem::registered = ComponentClass<MessageSystem>("MessageSystem")
    .Field("textMaterial", &MessageSystem::textMaterial)
    .Field("defaultBackground", &MessageSystem::defaultBackground)
    .Field("defaultStretchboxMaterial", &MessageSystem::defaultStretchboxMaterial)
    .Field("displayDuration", &MessageSystem::displayDuration)
    .Field("fadeDuration", &MessageSystem::fadeDuration)
    .Field("iapSuccessMessageData", &MessageSystem::iapSuccessMessageData)
    .Field("iapFailMessageData", &MessageSystem::iapFailMessageData)
    .Field("screenshotSaveSucceededMessageData", &MessageSystem::screenshotSaveSucceededMessageData)
    .Field("screenshotSaveFailedMessageData", &MessageSystem::screenshotSaveFailedMessageData);

// The next one starts, unless one is there still.
template <class T, class Begin> static void Advance(std::vector<Ref<T>>& waiting, Ref<T>& current, const Begin& begin)
{
    if (waiting.empty() || current)
        return;
    current = waiting.front();
    waiting.erase(waiting.begin());
    // A message that was destroyed while it waited leaves an empty entry. It is dropped here, and
    // the one behind it gets its turn in the next Update.
    if (!current)
        return;
    current->object()->setActive(true);
    begin(*current);
}

void MessageSystem::Update()
{
    if (mPauseCounter == 0)
        Advance(mMessageQueue, mCurrentMessage, [](IMessageType& message) { message.Initialize(); });
    Advance(mImportantMessageQueue, mCurrentImportantMessage, [this](ImportantMessage& message) { message.Initialize(*this); });
}

void MessageSystem::Pause()
{
    // Only the first of several nested pauses reaches the message. After Pause, Pause, Unpause the
    // count is 1 and the banner still rests; the second Unpause lets it go on.
    if (++mPauseCounter == 1 && mCurrentMessage)
        mCurrentMessage->PauseMessage();
}

void MessageSystem::Unpause()
{
    // Below 0 the count would make a later Pause miss the step to 1. An Unpause too many still
    // reaches the current message, which has to bear that.
    mPauseCounter = std::max(mPauseCounter - 1, 0);
    if (mPauseCounter == 0 && mCurrentMessage)
        mCurrentMessage->UnpauseMessage();
}

float MessageSystem::FindTopBelowBanners(const Rect& place) const
{
    // Stays at the upper edge of the place when no banner is in the way. For a place from 0 to 10
    // and a banner from 7 to 9 the answer is 7; a banner from -1 to 2 gives -1, which is below the
    // place itself.
    float top = place.yMax();
    for (const Behaviour* banner : std::initializer_list<const Behaviour*>{ mCurrentMessage, mCurrentImportantMessage })
        for (const Collider* part : banner ? banner->object()->AllInChildren<Collider>() : std::vector<Collider*>())
            if (const Bounds taken = part->bounds(); taken.min().x < place.xMax() && taken.max().x > place.x && taken.max().y > place.y)
                top = std::min(top, taken.min().y);
    return top;
}

ImportantMessageGems* MessageSystem::ShowImportantMessageGems(bool success, int amount, const std::string& text, const std::string& title,
    const ImportantMessageGemsData* data)
{
    using kzutil::Language;
    // Already queued before its fields are set, which works because Initialize isn't called before
    // a later Update.
    auto* message = ShowImportantMessage<ImportantMessageGems>();
    message->text = text;
    message->title = title;
    // The amount matters only here: 1 has a text of its own, and every other number, 0 included,
    // is put into the other one.
    if (title.empty())
        message->title = amount == 1 ? Language::Get("T_MESSAGE_GEM") : Language::GetStringWithParams({ "T_MESSAGE_GEMS", "number", std::to_string(amount) });
    // A look that is passed in goes before success. It is copied, so the caller needn't keep it.
    message->data = data ? *data : success ? iapSuccessMessageData : iapFailMessageData;
    return message;
}
