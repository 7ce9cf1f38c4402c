// Scenes.h
// The loaded scenes: loading them, and searching them. Searches find active objects only, but
// disabled components too; templates never.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Core/Operation.h"
#include "Engine/Core/SceneObject.h"

class Scenes
{
public:
    enum class Mode { Replace, Add };

    // Put in at the beginning of the next frame. A load that replaces destroys every object that isn't kept,
    // all at once, then creates the new ones. An unknown scene is logged, and its operation has an error.
    static void Load(const std::string& name, Mode mode = Mode::Replace);
    static Operation LoadAsync(const std::string& name, Mode mode = Mode::Replace);
    static std::string Active();                            // new objects belong to it
    static bool IsLoading();                                // true while objects are torn down and created
    static Event<const std::string&, Mode>& OnLoaded();

    // Single searches prefer what is not marked for destruction; lists leave marked things out.
    template <class T> static T* First()
    {
        SceneObject::First<T> first;
        VisitActive(&first, &SceneObject::First<T>::Take);
        return first.result();
    }
    template <class T> static std::vector<T*> All()
    {
        std::vector<T*> result;
        VisitActive(&result, [](void* context, Component* component) {
            if (T* found = As<T>(component); found && !IsMarked(component))
                static_cast<std::vector<T*>*>(context)->push_back(found);
            return true;
        });
        return result;
    }
    template <class T> static T* FindExact() { return static_cast<T*>(FirstOfClass(ClassInfo::Of<T>())); }  // not a derived class
    static Component* FirstOfClass(ClassInfo exact);        // by the class' number: no need to know its header
    static SceneObject* Named(const std::string& name);     // none when missing
    static SceneObject* Tagged(const std::string& tag);
    static std::vector<SceneObject*> Roots();
    static int ObjectCount();                               // living scene objects, for leak tests

    // Where scenes come from: the assets' reader registers itself here. It builds the objects under
    // 'builder' without running any hook and answers false with an error for an unknown or broken scene.
    using Source = bool (*)(const std::string& name, std::vector<SceneObject*>& roots, std::string& error);
    static void SetSource(Source source);

private:
    friend class SceneList;
    static void PutIn();
    static void EndPresentScenes(const std::string& next);
    static void EndRoots(bool keptToo);
    using Visit = bool (*)(void* context, Component* component);
    static void VisitActive(void* context, Visit visit);
};
