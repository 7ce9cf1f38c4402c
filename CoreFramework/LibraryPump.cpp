#include "CoreFramework/LibraryPump.h"

#include "CoreFramework/LambdaReceiver.h"
#include "CoreFramework/Platform.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Core/SceneObject.h"

using namespace kzinternal;

template <class Framework> void LibraryPump<Framework>::Start(const std::string& objectName)
{
    if (sObject)
        return;
    Platform::Initialize();
    MessageHandler<Framework>::Initialize();
    AnswerReceiver<Framework>::Instance().Initialize();
    sObject = SceneObject::Create(objectName);
    sObject->Add<LibraryPump>();
    sObject->KeepAcrossScenes();
}

template <class Framework> void LibraryPump<Framework>::Update()
{
    Platform::UpdateFramework();
    MessageHandler<Framework>::ProcessMessages();
}

template <> const ComponentClass<LibraryPump<OlderFramework>> LibraryPump<OlderFramework>::registered
    = ComponentClass<LibraryPump<OlderFramework>>("kzutil.Framework.FrameworkObject").Order(UpdateStep::kServiceMessages);
template <> const ComponentClass<LibraryPump<NewerFramework>> LibraryPump<NewerFramework>::registered
    = ComponentClass<LibraryPump<NewerFramework>>("KZ.Framework.FrameworkObject").Order(UpdateStep::kServiceMessages);

template class kzinternal::LibraryPump<OlderFramework>;
template class kzinternal::LibraryPump<NewerFramework>;
