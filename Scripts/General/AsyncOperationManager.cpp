/*
 * Makes the host object for loading routines at the first request and hands out the same one after
 * that.
 */
#include "Scripts/General/AsyncOperationManager.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"

const ComponentClass<AsyncOperationManager> AsyncOperationManager::registered = ComponentClass<AsyncOperationManager>("AsyncOperationManager");
Ref<AsyncOperationManager> AsyncOperationManager::mInstance;

AsyncOperationManager* AsyncOperationManager::instance()
{
    if (!mInstance)
    {
        SceneObject* object = SceneObject::Create("AsyncManager");
        // Otherwise the object would go with its scene, and the routines it runs with it.
        object->KeepAcrossScenes();
        mInstance = object->Add<AsyncOperationManager>();
    }
    return mInstance;
}
