/*
 * Delivers the waiting messages of the phone's side once per frame, then passes on the escape key
 * as the phone's back key.
 */
#include "CoreFramework/CoreFrameworkObject.h"

#include "CoreFramework/NativeMessageHandler.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/FrameSteps.h"
#include "Engine/Platform/Input.h"
#include "Host/FrameworkWrapper.h"

using namespace kzutil;

const ComponentClass<CoreFrameworkObject> CoreFrameworkObject::registered =
    ComponentClass<CoreFrameworkObject>("kzutil.CoreFrameworkObject").Order(UpdateStep::kServices);

static constexpr int kBackKey = 27;             // the phone's number for it

void CoreFrameworkObject::Update()
{
    kzinternal::NativeMessageHandler::ProcessMessages();
    // Reacts to the release, so a key held down isn't reported frame after frame.
    if (Input::KeyUp(KeyCode::kEscape))
        FrameworkWrapper::onForwardKeyEvent(kBackKey);
}
