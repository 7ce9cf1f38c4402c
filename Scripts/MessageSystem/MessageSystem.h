// MessageSystem.h
// Short banners that tell the player what is new, one after the other.
//
// There are two lanes. Normal messages wait while a dialog or the menu is open. Important ones don't, and lie above
// dialogs.
#pragma once

#include "Engine/Core/Behaviour.h"
#include "Scripts/MessageSystem/IMessageType.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/ImportantMessageGemsData.h"

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

class Challenge;
class ImportantMessage;
class ImportantMessageGems;
struct Rect;

class MessageSystem : public Behaviour
{
public:
    // ---- normal messages. Where the same is told already, none is made: the answer may be none
    template <class T> T* ShowMessage() { return Queue(NewMessage<T>("Message")); }
    // The icons belong to the message from then on.
    template <class T> T* ShowMessage(const std::vector<SceneObject*>& icons)
    {
        T* message = ShowMessage<T>();
        message->SetIcons(icons);
        return message;
    }
    template <class T> T* ShowMessage(const std::shared_ptr<Challenge>& challenge)
    {
        T* message = ShowMessage<T>();
        message->SetChallenge(challenge);
        return message;
    }
    template <class T> T* ShowMessage(const std::string& text)
    {
        if (IsTold<T>([&](const T& told) { return told.MessageText == text; }))
            return nullptr;
        T* message = ShowMessage<T>();
        message->MessageText = text;
        return message;
    }
    template <class T> T* ShowMessage(const std::string& text, Sprite* sprite)
    {
        if (IsTold<T>([&](const T& told) { return told.MessageText == text && told.sprite == sprite; }))
            return nullptr;
        T* message = ShowMessage<T>();
        message->MessageText = text;
        message->sprite = sprite;
        return message;
    }
    // This one comes next, and takes the place of those of its kind that still wait.
    template <class T> T* ShowMessage(const std::string& text, Sprite* sprite, bool /*next*/)
    {
        const T* current = As<T>(mCurrentMessage.get());
        Drop<T>();
        if (current && current->MessageText == text)
            return nullptr;
        T* message = ShowMessage<T>();
        message->MessageText = text;
        message->sprite = sprite;
        std::rotate(mMessageQueue.begin(), mMessageQueue.end() - 1, mMessageQueue.end());
        return message;
    }

    // ---- important ones
    template <class T> T* ShowImportantMessage()
    {
        T* message = NewMessage<T>("ImportantMessage");
        mImportantMessageQueue.push_back(message);
        return message;
    }
    // Without a title it tells how many gems there are; without a look it has that of a success or a failure.
    ImportantMessageGems* ShowImportantMessageGems(bool success, int amount, const std::string& text, const std::string& title = {},
        const ImportantMessageGemsData* data = nullptr);

    // ---- the normal lane stands still until every Pause has its Unpause
    void Pause();
    void Unpause();
    void Clear() {}

    // How high something on the interface may reach that wants to stand there.
    float FindTopBelowBanners(const Rect& place) const;

    // ---- set in the scene
    Ref<Material> textMaterial;
    Ref<Sprite> defaultBackground;
    Ref<Material> defaultStretchboxMaterial;
    float displayDuration = 3;                          // seconds; of each fade, too
    float fadeDuration = 0.3f;
    ImportantMessageGemsData iapSuccessMessageData;
    ImportantMessageGemsData iapFailMessageData;
    ImportantMessageGemsData screenshotSaveSucceededMessageData;
    ImportantMessageGemsData screenshotSaveFailedMessageData;

protected:
    void Update() override;

private:
    static const ComponentClass<MessageSystem> registered;

    // Asleep until its turn comes.
    template <class T> static T* NewMessage(const char* name)
    {
        SceneObject* object = SceneObject::Create(name);
        object->setActive(false);
        return object->Add<T>();
    }
    template <class T> T* Queue(T* message)
    {
        message->timeActive = displayDuration;
        mMessageQueue.push_back(message);
        return message;
    }
    template <class T, class Same> bool IsTold(const Same& same) const
    {
        const auto isSame = [&](const Ref<IMessageType>& one) {
            const T* told = As<T>(one.get());
            return told && same(*told);
        };
        return isSame(mCurrentMessage) || std::ranges::any_of(mMessageQueue, isSame);
    }
    template <class T> void Drop()
    {
        std::erase_if(mMessageQueue, [](const Ref<IMessageType>& waiting) {
            if (!As<T>(waiting.get()))
                return false;
            Destroy(waiting->object());
            return true;
        });
    }

    int mPauseCounter = 0;
    std::vector<Ref<IMessageType>> mMessageQueue;       // the first one is next
    Ref<IMessageType> mCurrentMessage;
    std::vector<Ref<ImportantMessage>> mImportantMessageQueue;
    Ref<ImportantMessage> mCurrentImportantMessage;
};
