// ComponentClass.h
// Registers a class: its name in data and saves, the fields that designers set, the properties
// that are saved, its place in the frame. Include it in sources only. Each class declares
//
//     static const ComponentClass<DayController> registered;
//
// in its private part, and defines it in its own source file:
//
//     const ComponentClass<DayController> DayController::registered = ComponentClass<DayController>("DayController")
//         .Field("dayDuration", &DayController::mDayDuration)
//         .Saved("timeValue", &DayController::timeValue, &DayController::setTimeValue);
#pragma once

#include "Engine/Core/ClassData.h"
#include "Engine/Core/FieldTypes.h"
#include "Engine/Core/SavedText.h"
#include "Engine/Assets/Asset.h"
#include "Engine/Core/Behaviour.h"

template <class T, class Self> class ClassBuilder
{
public:
    explicit ClassBuilder(const char* name) : mData(&Registry::Of(typeid(T)))
    {
        Registry::Rename(*mData, name);
        Registry::SetPointer(*mData, typeid(T*));
        if constexpr (std::is_base_of_v<EngineObject, T>)
            mData->fromEngineObject = [](EngineObject* object) -> void* { return dynamic_cast<T*>(object); };
        // What Base() need not say.
        if constexpr (std::is_base_of_v<Behaviour, T> && !std::is_same_v<Behaviour, T>)
            Base<Behaviour>();
        else if constexpr (std::is_base_of_v<Component, T> && !std::is_same_v<Component, T>)
            Base<Component>();
        else if constexpr (std::is_base_of_v<DataAsset, T> && !std::is_same_v<DataAsset, T>)
            Base<DataAsset>();
    }

    // The class right above it, whose fields and saved properties it has too.
    template <class B> Self& Base()
    {
        static_assert(std::is_base_of_v<B, T>);
        mData->base = typeid(B);
        mData->asBase = [](void* object, std::type_index base) -> void* {
            return base == typeid(B) ? static_cast<B*>(static_cast<T*>(object)) : nullptr;
        };
        return self();
    }
    template <class I> Self& Interface()
    {
        static_assert(std::is_base_of_v<I, T>);
        mData->interfaces.push_back(typeid(I));
        return self();
    }

    // Set by designers in scenes and templates; copied with the object.
    template <class C, class V> Self& Field(const char* name, V C::*member)
    {
        static_assert(std::is_base_of_v<C, T>);
        mData->fields.push_back({ name, TypeOf<V>(), [member](void* object) -> void* { return &(static_cast<T*>(object)->*member); }, mData });
        return self();
    }

    // Saved through a getter and a setter, so that their side effects run. The setter may be none for a value that is only written.
    template <class G, class S> Self& Saved(const char* name, G getter, S setter, SaveKind kind = SaveKind::kSaveGameValue)
    {
        using Value = std::decay_t<decltype(std::invoke(getter, std::declval<const T&>()))>;
        mData->saved.push_back({ name, kind,
            [getter](const EngineObject& object) { return SavedText<Value>::Write(std::invoke(getter, dynamic_cast<const T&>(object))); },
            [setter](EngineObject& object, const std::string& text) { std::invoke(setter, dynamic_cast<T&>(object), SavedText<Value>::Read(text)); } });
        return self();
    }
    // Class-wide values.
    template <class V> Self& SavedStatic(const char* name, V (*getter)(), void (*setter)(V), SaveKind kind = SaveKind::kSaveGameValue)
    {
        using Value = std::decay_t<V>;
        mData->saved.push_back({ name, kind, [getter](const EngineObject&) { return SavedText<Value>::Write(getter()); },
            [setter](EngineObject&, const std::string& text) { setter(SavedText<Value>::Read(text)); } });
        return self();
    }
    // A public field that is saved as it stands.
    template <class C, class V> Self& SavedField(const char* name, V C::*member, SaveKind kind = SaveKind::kSaveGameValue)
    {
        mData->saved.push_back({ name, kind,
            [member](const EngineObject& object) { return SavedText<V>::Write(dynamic_cast<const T&>(object).*member); },
            [member](EngineObject& object, const std::string& text) { dynamic_cast<T&>(object).*member = SavedText<V>::Read(text); } });
        return self();
    }

    // Saves may name this class and those below it; a saved type reference to anything else reads as none.
    Self& NamedInSaves()
    {
        mData->namedInSaves = true;
        return self();
    }

    // Lists of classes show lower ranks first.
    Self& Rank(int rank)
    {
        mData->rank = rank;
        return self();
    }

protected:
    Self& self() { return static_cast<Self&>(*this); }
    ClassData* mData;
};

// Whether a behaviour overrides a hook. What can't be looked into counts as if it did.
template <class T> struct OwnHooks : T
{
    static constexpr bool update = !requires { requires std::is_same_v<decltype(&OwnHooks::Update), void (Behaviour::*)()>; };
    static constexpr bool afterUpdate = !requires { requires std::is_same_v<decltype(&OwnHooks::AfterUpdate), void (Behaviour::*)()>; };
    static constexpr bool contactStays = !requires { requires std::is_same_v<decltype(&OwnHooks::ContactStays), void (Behaviour::*)(Collider&)>; };
};

// Components, the scripted ones (behaviours) included.
template <class T> class ComponentClass : public ClassBuilder<T, ComponentClass<T>>
{
public:
    explicit ComponentClass(const char* name) : ClassBuilder<T, ComponentClass<T>>(name)
    {
        if constexpr (std::is_base_of_v<Behaviour, T> && !std::is_final_v<T>)
        {
            this->mData->hasUpdate = OwnHooks<T>::update;
            this->mData->hasAfterUpdate = OwnHooks<T>::afterUpdate;
            this->mData->hasContactStays = OwnHooks<T>::contactStays;
        }
        if constexpr (!std::is_abstract_v<T>)
            this->mData->makeEngineObject = []() -> EngineObject* { return new T; };
    }
    // Where its Update and AfterUpdate stand among the others of a frame; 0 by default.
    ComponentClass& Order(int order)
    {
        this->mData->updateOrder = order;
        return *this;
    }
    ComponentClass& AfterOrder(int order)
    {
        this->mData->afterUpdateOrder = order;
        return *this;
    }
};

// Data assets: tables and looks that designers write and many objects share.
template <class T> class AssetClass : public ClassBuilder<T, AssetClass<T>>
{
public:
    explicit AssetClass(const char* name) : ClassBuilder<T, AssetClass<T>>(name)
    {
        if constexpr (!std::is_abstract_v<T>)
            this->mData->makeEngineObject = []() -> EngineObject* { return new T; };
    }
};

// Classes outside the engine that are made by name or listed: tutorials, challenges, plans, dialogs.
template <class T> class PlainClass : public ClassBuilder<T, PlainClass<T>>
{
public:
    explicit PlainClass(const char* name) : ClassBuilder<T, PlainClass<T>>(name)
    {
        if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
            this->mData->makePlain = []() -> void* { return new T; };
    }
};

// A record inside a field: a struct whose members designers set. Registered like a class:
//     static const RecordClass<ForegroundData> record = RecordClass<ForegroundData>("ForegroundData").Field(...);
template <class T> class RecordClass : public ClassBuilder<T, RecordClass<T>>
{
public:
    using ClassBuilder<T, RecordClass<T>>::ClassBuilder;
};
