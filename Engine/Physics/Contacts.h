// Contacts.h
// Tells behaviours which colliders touch theirs. A pair counts when at least one of the two is a trigger, at least
// one belongs to a body, neither lies on or below the other one's body, and their layers can meet. Each pair of colliders counts by itself.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Physics/ColliderGrid.h"

#include <memory>
#include <optional>
#include <vector>

class Behaviour;
class SceneObject;

class Contacts
{
public:
    static void Step();                         // once a frame
    // The collider can't be touched any more: its contacts end at once, while references to it still count.
    static void Leave(Collider& collider);

private:
    struct Contact;
    using List = std::vector<std::shared_ptr<Contact>>;
    using Hook = void (Behaviour::*)(Collider&);

    static std::optional<Contact> Between(const ColliderGrid::Part& one, const ColliderGrid::Part& other);
    static const std::vector<Contact>& Find();
    static void Begin(Contact& contact);
    static void End(Contact& contact);
    static void Tell(const Contact& contact, Hook hook);
    static void TellItStays(const Contact& contact);
    template <class Call> static void EachListener(const Contact& contact, Call call);      // with the other one's collider

    static List sContacts;                      // sorted by the ages of the two
};
