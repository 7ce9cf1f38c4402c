/*
 * Turns the text of a save into values in the live scene. A file is decrypted and parsed into
 * SavedObjects, and each is matched with a scene object: one from the pool, a child of the manager
 * or the shop holder, or one found by name. Its components then read their properties and get
 * OnLoad. Problems are collected as text instead of stopping the load, so an empty text means a
 * whole file. What was reached is remembered until the next load; LoadDefaults goes by it and has
 * to come after the load that it completes.
 */
#include "Scripts/SaveGame/SaveGameDeserializer.h"

#include "Engine/Core/ClassData.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/Scenes.h"
#include "Engine/Files/Formats.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GlobalManager.h"
#include "Scripts/SaveGame/ISavegameSerializeable.h"
#include "Scripts/SaveGame/SaveGameFiles.h"
#include "Scripts/SaveGame/SaveGameObjectPool.h"
#include "Scripts/SaveGame/SaveGameRescue.h"
#include "Scripts/Shop/ShopItemHolder.h"
#include "Scripts/World/Pasture/PastureLimitCheck.h"

namespace
{
std::string Where(const std::string& fileName)
{
    const bool isWellFormedUri = fileName.find_first_of(" \"<>\\^`{|}") == std::string::npos;
    return fileName + ", isWellFormedUri " + (isWellFormedUri ? "True" : "False") + "\n";
}

// Saves are encrypted, or plain where somebody switched that off. Of a damaged one the rest still counts.
std::string Decrypt(const Bytes& bytes, const std::string& fileName)
{
    // Stands when decrypting throws nothing but yields no save; a FormatError puts its own text
    // here.
    std::string problem = "it is plain";
    try
    {
        if (std::string text = ToText(SaveGameFiles::GetDecryptionKey()(bytes)); SavedObject::IsSave(text))
            return text;
    }
    catch (const FormatError& error)
    {
        problem = error.what();
    }
    LogWarning("Couldn't load encrypted savegame at path: " + Where(fileName) + problem);
    // Plain text is tried before the repair, which would run the cipher over readable text. What
    // the repair gives is returned untested: Parse looks at it.
    std::string plain = ToText(bytes);
    return SavedObject::IsSave(plain) ? plain : ToText(SaveGameFiles::DecryptDamaged(bytes));
}

// The caller passes problem in empty. If it's still empty afterwards, the file was there and
// whole; LoadGame and IsWhole go by that. Objects that could be read are returned even when there
// is a problem.
std::vector<SavedObject> Parse(const std::string& fileName, std::string& problem)
{
    if (!Files::Exists(fileName))
    {
        problem = "Savegame file \"" + fileName + "\" does not exist.";
        LogWarning(problem);
        return {};
    }
    Bytes bytes;
    SaveGameFiles::Read(fileName, bytes);
    const std::string text = Decrypt(bytes, fileName);
    if (!SavedObject::IsSave(text))
        problem = "it holds no save";
    std::vector<SavedObject> objects = SavedObject::ReadAll(text, problem);
    if (!problem.empty())
        LogError("Error loading game at path: " + Where(fileName) + problem);
    return objects;
}

SceneObject* ChildNamed(const Component* parent, const std::string& name)
{
    // A missing parent ends the loop at once and gives null. Of several children with the same
    // name the first counts.
    for (int i = 0; parent && i < parent->object()->childCount(); ++i)
        if (SceneObject* child = parent->object()->Child(i); child->name() == name)
            return child;
    return nullptr;
}

SceneObject* TakeFromPool(const std::string& identifier, int64_t uniqueId, const std::string& name)
{
    // The type comes first, then the variation; further parts are ignored. A negative variation is
    // raised to 0, so "-1" asks for 0.
    const std::vector<std::string> parts = Text::Split(identifier, ";");
    if (parts.size() < 2)
        throw SavedTextError("no type and variation: '" + identifier + "'");
    const auto type = SavedText<ObjectPool::ObjectType>::Read(parts[0]);
    // Without a position: the object must come from outside the pasture, or it wouldn't enter it when its own is set.
    SceneObject* object = ObjectPool::GetInstance().GetObject(type, std::max(SavedText<int>::Read(parts[1]), 0));
    // When the pool gives none, null goes up to LoadGameObject, which then has nothing to place.
    if (object)
    {
        object->Get<SaveGameObjectPool>()->uniqueId = uniqueId;
        object->setName(name);                  // as it was called, not as the one that was parked here before
    }
    return object;
}

// The topmost class above it that saves values: all below that have them in common.
ClassInfo KinOf(ClassInfo type)
{
    // Going up, the last class with saved properties wins. If A saves values, B derives from A
    // without any and C derives from B with some, then A is the kin of all three. Where nothing is
    // saved, each class is its own kin.
    ClassInfo kin = type;
    for (; type; type = type.base())
        if (!type.data()->saved.empty())
            kin = type;
    return kin;
}

// Of that class or, since templates change, of its kin.
Component* FindComponent(const SceneObject& object, const std::string& className)
{
    const ClassInfo kin = KinOf(ClassInfo::Find<Component>(className));
    Component* found = nullptr;
    for (Component* component : object.components())
    {
        if (IsMarked(component))
            continue;
        // The exact class ends the search even when a relative came earlier. Among relatives the
        // first is kept.
        if (component->classInfo().shortName() == className)
            return component;
        if (!found && kin && KinOf(component->classInfo()) == kin)
            found = component;
    }
    return found;
}

// A value that doesn't fit leaves the property as it is.
void ReadProperty(Component& component, const SavedProperty& property, const std::string& text)
{
    try
    {
        // The catch surrounds a single property, so the others of the component are still read.
        property.read(component, text);
    }
    catch (const std::exception& problem)
    {
        LogWarning(ClassInfo::OfType(typeid(problem)).name() + " propertyName: " + property.name + " " + problem.what() + " propertyValue: " + text);
    }
}
}

bool SaveGameDeserializer::LoadGame(const std::string& fileName)
{
    std::string problem;
    const std::vector<SavedObject> objects = ReadFileContent(fileName, problem);
    // Comes before the look at the problem, so whatever could be read counts. A missing file gives
    // an empty list, which still clears what the file before had reached.
    LoadObjects(objects);
    if (!problem.empty())
        SaveGameRescue::KeepCopy(fileName);
    return problem.empty();
}

void SaveGameDeserializer::LoadText(const std::string& text)
{
    std::string problem;
    const std::vector<SavedObject> objects = SavedObject::ReadAll(text, problem);
    LoadObjects(objects);
}

bool SaveGameDeserializer::IsWhole(const std::string& fileName)
{
    std::string problem;
    // Only parses, so no scene object is touched, but it logs the same problems as a load.
    Parse(fileName, problem);
    return problem.empty();
}

void SaveGameDeserializer::LoadObjects(const std::vector<SavedObject>& objects)
{
    if (!mGlobalManager)
        mGlobalManager = Scenes::First<GlobalManager>();
    if (!mShopItemHolder)
        mShopItemHolder = GlobalGameObjects::ShopItemHolder();
    // Reached and FoundThings speak of one file, so whoever needs the answer must ask before the
    // next one is loaded.
    mReached.clear();
    mFoundThings = false;
    for (const SavedObject& saved : objects)
        LoadGameObject(saved);
}

void SaveGameDeserializer::LoadDefaults()
{
    // All kinds are passed though nothing was read, as in a new game. The reference is tested when
    // its turn comes, because an OnLoad before it may have removed the component.
    for (const Ref<ISavegameSerializeable> component : Scenes::All<ISavegameSerializeable>())
        if (component && !mReached.contains(component))
            EventBase::Guard([&] { component->OnLoad(AttributeKinds::All()); });
}

std::vector<SavedObject> SaveGameDeserializer::ReadFileContent(const std::string& fileName, std::string& problem)
{
    if (Files::Exists(fileName))
        LogWarning("Loading " + fileName + " ...");
    return Parse(fileName, problem);
}

std::string SaveGameDeserializer::FindValue(const std::string& fileName, const std::string& key)
{
    // The first property of that name in file order wins, whichever component holds it. The
    // problem is dropped, so damage elsewhere in the file doesn't matter.
    std::string problem;
    for (const SavedObject& object : ReadFileContent(fileName, problem))
        for (const SavedObject::SavedComponent& component : object.components)
            for (const auto& [name, text] : component.properties)
                if (name == key)
                    return text;
    return "";
}

void SaveGameDeserializer::LoadGameObject(const SavedObject& saved)
{
    // Stays null after a failure, but the components are still read: FindPart can find a manager's
    // part without it.
    Ref<SceneObject> object;
    try
    {
        object = GetGameObject(saved);
    }
    catch (const std::exception& problem)
    {
        LogWarning("The saved object \"" + saved.elementName + "\" is left out: " + problem.what());
    }
    // An object saved without components counts as known. The |= calls LoadComponent for each of
    // them, where || would stop at the first success.
    bool isKnown = saved.components.empty();
    for (const SavedObject::SavedComponent& component : saved.components)
        isKnown |= LoadComponent(component, object);
    // Reading the components may have parked it, and then it must not be put into the pasture.
    if (!object || object->isParked())
        return;
    const bool isThing = object->Get<SaveGameObjectPool>() != nullptr;
    if (isThing && !isKnown)                            // it was saved by something else than this game
        return ObjectPool::GetInstance().TryToPoolObject(object, false);
    // Set after the return above, so a thing that went back to the pool doesn't count. While this
    // is false, ReloadSpecificObjectsForEnvironment brings the default content.
    mFoundThings |= isThing;
    if (PastureLimitCheck* limits = object->Get<PastureLimitCheck>())
        limits->CheckInsideLimits();
    else if (const SaveGameObjectPool* mark = object->Get<SaveGameObjectPool>())
        ObjectPool::GetInstance().AddObjectToObjectsInPasture(object, mark->type);
}

SceneObject* SaveGameDeserializer::GetGameObject(const SavedObject& saved) const
{
    const std::string identifier = saved.Identity("ObjectIdentifier");
    // A type that can't be read throws, and LoadGameObject leaves the object out with a warning. A
    // child that isn't found gives null without one.
    switch (SavedText<SaveGameObject::SaveType>::Read(saved.Identity("ObjectType")))
    {
    case SaveGameObject::SaveType::kPoolObject:
        // Half a sheep is worse than none. Managers are there anyway and take what is left.
        if (!saved.damage.empty())
            throw SavedTextError(saved.damage);
        return TakeFromPool(identifier, SavedText<int64_t>::Read(saved.Identity("ObjectUniqueId")), saved.Name());
    case SaveGameObject::SaveType::kManagerObject:
        return ChildNamed(mGlobalManager, identifier);
    case SaveGameObject::SaveType::kItemObject:
        return ChildNamed(mShopItemHolder, identifier);
    case SaveGameObject::SaveType::kOther:
        return Scenes::Named(identifier);
    }
    return nullptr;
}

// Each manager is there once: one that isn't on the object that the file names is on another of theirs.
Component* SaveGameDeserializer::FindPart(const std::string& className, const SceneObject* object) const
{
    // Without an object the search starts at once with the manager's children, in their order.
    Component* part = object ? FindComponent(*object, className) : nullptr;
    for (int i = 0; !part && mGlobalManager && i < mGlobalManager->object()->childCount(); ++i)
        part = FindComponent(*mGlobalManager->object()->Child(i), className);
    return part;
}

bool SaveGameDeserializer::LoadComponent(const SavedObject::SavedComponent& saved, const SceneObject* object)
{
    // Held as references, since reading a property may remove the component. That's why it's
    // tested again before each property and before OnLoad.
    const Ref<Component> component = FindPart(saved.className, object);
    const Ref<ISavegameSerializeable> serializeable = As<ISavegameSerializeable>(component.get());
    if (!serializeable)
        return false;
    AttributeKinds kinds;
    for (const auto& [name, text] : saved.properties)
    {
        const SavedProperty* property = component ? component->classInfo().FindSaved(name) : nullptr;
        if (!property)
            continue;
        // Noted before reading, so a value that doesn't fit still counts for its kind. A name that
        // the class doesn't have adds nothing.
        kinds.Add(property->kind);
        ReadProperty(*component, *property, text);
    }
    // The part was there, though it's gone by now: true keeps LoadGameObject from taking the
    // object for a foreign one.
    if (!serializeable)
        return true;
    // Comes before OnLoad, so LoadDefaults passes the component over whatever happens in there.
    mReached.insert(serializeable);
    EventBase::Guard([&] { serializeable->OnLoad(kinds); });
    return true;
}
