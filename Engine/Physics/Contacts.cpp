#include "Engine/Physics/Contacts.h"

#include "Engine/Core/Behaviour.h"
#include "Engine/Core/Engine.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Physics/ColliderGrid.h"
#include "Engine/Physics/Layers.h"

#include <algorithm>
#include <utility>

static const FrameHook hook(Engine::Part::kContacts, 0, &Contacts::Step);

struct Contacts::Contact
{
    enum class State
    {
        kFound,             // nobody knows of it yet
        kBeginning,         // being told
        kTold,
        kOver,
    };

    Collider* older;
    Collider* younger;
    Ref<SceneObject> olderBody;             // as they were when it began: the same objects hear of its end
    Ref<SceneObject> youngerBody;
    State state = State::kFound;

    std::pair<int, int> key() const { return { older->id(), younger->id() }; }
    bool IsOf(const Collider& collider) const { return older == &collider || younger == &collider; }
    bool IsSame(const Contact& other) const
    {
        return key() == other.key() && olderBody == other.olderBody && youngerBody == other.youngerBody;
    }
};

Contacts::List Contacts::sContacts;

// Whether it is a part of the thing that the body holds together.
static bool IsPartOf(const Collider& collider, const SceneObject* body) { return body && collider.object()->IsBelow(body); }

// What is only there for rays meets its like, and zones.
static bool CanMeet(const Collider& one, const Collider& other)
{
    static const int rays = Layers::Number("RaycastOnly");
    static const int zones = Layers::Number("ColorZone");
    const int a = one.object()->layer();
    const int b = other.object()->layer();
    return (a == rays) == (b == rays) || a == zones || b == zones;
}

// None when the two don't touch, or don't matter to each other.
std::optional<Contacts::Contact> Contacts::Between(const ColliderGrid::Part& one, const ColliderGrid::Part& other)
{
    if (!one.collider->trigger() && !other.collider->trigger())
        return std::nullopt;
    if (!CanMeet(*one.collider, *other.collider) || IsPartOf(*other.collider, one.body) || IsPartOf(*one.collider, other.body))
        return std::nullopt;
    const bool isOlder = one.collider->id() < other.collider->id();
    const ColliderGrid::Part& older = isOlder ? one : other;
    const ColliderGrid::Part& younger = isOlder ? other : one;
    const bool isOldersTouch = older.body != nullptr;
    if (!(isOldersTouch ? older : younger).collider->Touches(*(isOldersTouch ? younger : older).collider))
        return std::nullopt;
    return Contact{ older.collider, younger.collider, older.body, younger.body };
}

// Where neither side has moved, things are as they were.
const std::vector<Contacts::Contact>& Contacts::Find()
{
    static std::vector<Contact> found;          // keeps its memory from frame to frame
    static std::vector<ColliderGrid::Part> near;
    found.clear();
    for (const ColliderGrid::Part& moved : ColliderGrid::TakeMoved())
    {
        ColliderGrid::Partners(moved, near);
        for (const ColliderGrid::Part& other : near)
            if (const std::optional<Contact> contact = Between(moved, other))
                found.push_back(*contact);
    }
    for (const auto& contact : sContacts)
        if (!ColliderGrid::HasMoved(*contact->older) && !ColliderGrid::HasMoved(*contact->younger))
            found.push_back(*contact);
    std::sort(found.begin(), found.end(), [](const Contact& a, const Contact& b) { return a.key() < b.key(); });
    return found;
}

void Contacts::Step()
{
    List now;
    List over;
    List begun;
    List lasting;
    // Both lists are sorted: whatever one of them lacks has begun or ended.
    auto before = sContacts.begin();
    for (const Contact& found : Find())
    {
        while (before != sContacts.end() && (*before)->key() < found.key())
            over.push_back(*before++);
        const bool isKnown = before != sContacts.end() && (*before)->IsSame(found);
        now.push_back(isKnown ? *before++ : std::make_shared<Contact>(found));
        (isKnown ? lasting : begun).push_back(now.back());
    }
    over.insert(over.end(), before, sContacts.end());
    sContacts = std::move(now);

    // The hooks may switch off, end or move anything: each contact is asked for its state again.
    for (const auto& contact : over)
        End(*contact);
    for (const auto& contact : begun)
        Begin(*contact);
    if (Time::DeltaTime() <= 0)
        return;
    for (const auto& contact : lasting)
        if (contact->state == Contact::State::kTold)
            TellItStays(*contact);
}

void Contacts::Leave(Collider& collider)
{
    List left;
    for (const auto& contact : sContacts)
        if (contact->IsOf(collider))
            left.push_back(contact);
    if (left.empty())
        return;
    std::erase_if(sContacts, [&](const auto& contact) { return contact->IsOf(collider); });
    for (const auto& contact : left)
        End(*contact);
}

void Contacts::Begin(Contact& contact)
{
    if (contact.state != Contact::State::kFound)
        return;
    contact.state = Contact::State::kBeginning;
    Tell(contact, &Behaviour::ContactBegan);
    if (std::exchange(contact.state, Contact::State::kTold) == Contact::State::kOver)
        End(contact);
}

// Only those who heard of the beginning hear of the end, and never in the middle of the beginning.
void Contacts::End(Contact& contact)
{
    if (std::exchange(contact.state, Contact::State::kOver) == Contact::State::kTold)
        Tell(contact, &Behaviour::ContactEnded);
}

void Contacts::Tell(const Contact& contact, Hook hook)
{
    EachListener(contact, [hook](SceneObject& listener, Collider& other) {
        const std::vector<Component*> components = listener.components();
        const std::vector<Ref<Component>> present(components.begin(), components.end());
        for (const Ref<Component>& component : present)
            if (auto* behaviour = As<Behaviour>(component.get()); behaviour && behaviour->mCreated)
                EventBase::Guard([&] { (behaviour->*hook)(other); });
    });
}

// In every frame, so without a list: when a hook takes a component away, the next one may miss this frame.
void Contacts::TellItStays(const Contact& contact)
{
    EachListener(contact, [](SceneObject& listener, Collider& other) {
        if (!listener.mHearsContacts)
            return;
        const Ref<SceneObject> present = &listener;
        for (size_t i = 0; present && i < listener.components().size(); ++i)
            if (auto* behaviour = As<Behaviour>(listener.components()[i]); behaviour && behaviour->mCreated)
                EventBase::Guard([&] { behaviour->ContactStays(other); });
    });
}

template <class Call> void Contacts::EachListener(const Contact& contact, Call call)
{
    Collider& older = *contact.older;
    Collider& younger = *contact.younger;
    const Ref<SceneObject> listeners[] = { older.object(), contact.olderBody, younger.object(), contact.youngerBody };
    for (int i = 0; i < 4; ++i)
        if (const bool isBodyToo = i % 2 == 1 && listeners[i] == listeners[i - 1]; listeners[i] && !isBodyToo)
            call(*listeners[i], i < 2 ? younger : older);
}
