/*
 * Turns the events of SocialQuestManager into balloons and banners, but only while the game is in
 * the state of the pasture. What was missed elsewhere is made up for in OnStateChanged, which goes
 * through the manager's lists when the player comes back. The manager's events are static, so this
 * object signs up once loading is over and clears them when it is destroyed. A banner waits for
 * the quest's picture, which comes through a callback.
 */
#include "Scripts/Social/SocialQuestDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/Texture.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/Interact/InputHandlers/InputModules/Balloons/SocialQuestBalloon.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/MessageSystem/ImportantMessageTypes/NewQuestImportantMessage.h"
#include "Scripts/MessageSystem/MessageSystem.h"
#include "Scripts/ObjectPool/ObjectTypes.h"

#include <utility>

const ComponentClass<SocialQuestDisplay> SocialQuestDisplay::registered = ComponentClass<SocialQuestDisplay>("SocialQuestDisplay");

static bool IsOnPasture()
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    return states && states->GetState() == StateHandler::State::Game;
}

void SocialQuestDisplay::Created()
{
    if (!SocialQuestManager::GOOGLE_QUESTS())
        object()->setActive(false);
}

void SocialQuestDisplay::Start()
{
    GlobalGameObjects::StateHandler()->OnStateChanged.Add(this, &SocialQuestDisplay::OnStateChanged);
    Helper::RunAfterLoading(*this, [this] { Init(); });
}

// What comes while the game loads would be overwritten by what is saved.
void SocialQuestDisplay::Init()
{
    SocialQuestManager::Reload.Add(this, &SocialQuestDisplay::OnReload);
    SocialQuestManager::NewQuest.Add(this, &SocialQuestDisplay::LoadNewQuest);
    SocialQuestManager::QuestLoaded.Add(this, &SocialQuestDisplay::LoadQuest);
    SocialQuestManager::QuestCompleted.Add(this, &SocialQuestDisplay::OnQuestCompleted);
    // Must come last: the rewards held back are handed out through QuestCompleted, and without the
    // listener added above they would be taken from the list and reach nobody.
    SocialQuestManager::PayWhatIsDue();
}

void SocialQuestDisplay::Destroyed()
{
    // The events outlive this object, so listeners left in them would point to something that is
    // gone.
    if (SocialQuestManager::GOOGLE_QUESTS())
        SocialQuestManager::Reset();
}

// ---------------------------------------------------------------- Balloons

SocialQuestBalloon* SocialQuestDisplay::BalloonOf(const Quest& quest) const
{
    // The list may still hold balloons that are parked in the pool. They don't count, or a quest
    // could be left without a balloon that can be seen.
    for (const Ref<SocialQuestBalloon>& balloon : mBalloons)
        if (balloon && !balloon->object()->isParked() && balloon->quest() && balloon->quest()->QuestIdentifier == quest->QuestIdentifier)
            return balloon;
    return nullptr;
}

void SocialQuestDisplay::LoadQuest(const Quest& quest)
{
    // The same quest can come by QuestLoaded, by NewQuest and by a change of state, and still gets
    // one balloon.
    if (!IsOnPasture() || BalloonOf(quest))
        return;
    SceneObject* object = ObjectPool::Spawn(ObjectPool::ObjectType::kBalloonSocialQuest, Vector3(0, 1, 0));
    if (!object)
        return;
    auto* balloon = object->Get<SocialQuestBalloon>();
    balloon->InitData(quest);
    mBalloons.push_back(balloon);
}

void SocialQuestDisplay::OnReload()
{
    // The list is emptied before the first balloon goes, so nothing that happens meanwhile finds
    // an old one in it.
    for (SocialQuestBalloon* balloon : std::exchange(mBalloons, {}))
        if (balloon && !balloon->object()->isParked())
            balloon->DestroyBallon(false);
}

void SocialQuestDisplay::OnStateChanged(StateHandler::State, StateHandler::State current)
{
    if (current != StateHandler::State::Game)
        return;
    // Pictures asked for before this moment no longer lead to a banner, see Announce.
    ++mAnnouncements;
    // Goes through a copy, as the manager's list may change while balloons are made.
    for (const Quest& quest : std::vector(SocialQuestManager::AcceptedQuests()))
        LoadQuest(quest);
    // Only on the first visit. These quests are among the accepted ones too, so the loop above has
    // already seen to their balloons and what is added here is the banner.
    if (!std::exchange(mChecked, true))
        for (const Quest& quest : std::vector(SocialQuestManager::NewQuests()))
            LoadNewQuest(quest);
}

// ---------------------------------------------------------------- Banners

void SocialQuestDisplay::LoadNewQuest(const Quest& quest)
{
    if (!IsOnPasture())
        return;
    LoadQuest(quest);
    Announce(quest, "T_QUESTS_HEADLINE_NEW");
}

// The reward is paid in any case.
void SocialQuestDisplay::OnQuestCompleted(const Quest& quest)
{
    if (SocialQuestBalloon* balloon = BalloonOf(quest))
        balloon->DestroyBallon(true);
    else
        SocialQuestBalloon::Pay(ResourcePackage(quest->RewardData), { 0, 1, 0 });
    Announce(quest, "T_QUESTS_HEADLINE_SOLVED");
}

// When the quest's picture has come.
void SocialQuestDisplay::Announce(const Quest& quest, const char* headingKey)
{
    const std::string heading = kzutil::Language::Get(headingKey);
    // The answer may come late. If mAnnouncements was 3 at the request and is 4 now, the player
    // has come to the pasture anew and the banner is dropped, as it is without a picture.
    SocialQuestManager::RequestQuestIcon(quest, [self = Ref(this), heading, number = mAnnouncements](const Quest& about, const Ref<Texture>& icon) {
        if (!self || !icon || self->mAnnouncements != number)
            return;
        auto* message = GlobalGameObjects::MessageSystem()->ShowImportantMessage<NewQuestImportantMessage>();
        message->QuestData = { Sprite::FromTexture(icon), about->QuestName, heading };
    });
}
