// LibraryPump.h
// Gives the native library its turn each frame and hands on what it has to say.
#pragma once

#include "CoreFramework/NativeMessageHandler.h"
#include "Engine/Core/Behaviour.h"

namespace kzinternal
{
template <class Framework> class LibraryPump : public Behaviour
{
public:
    static void Start(const std::string& objectName);           // the library and the object that serves it; again is harmless
    static SceneObject* HostObject() { return sObject; }

protected:
    void Update() override;

private:
    static const ComponentClass<LibraryPump> registered;
    inline static Ref<SceneObject> sObject;
};
}
