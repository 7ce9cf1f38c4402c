// Framework.h
// The newer framework: it hears the phone's native library, each frame.
#pragma once

#include "CoreFramework/InteropUtil.h"
#include "CoreFramework/LambdaReceiver.h"
#include "CoreFramework/LibraryPump.h"
#include "CoreFramework/Platform.h"

namespace KZ
{
using kzinternal::INativeMessageReceiver;
using kzinternal::InteropUtil;
using kzinternal::NativeMessage;
using kzinternal::Platform;
using Locale = kzutil::Locale;
using NativeMessageHandler = kzinternal::MessageHandler<kzinternal::NewerFramework>;
using LambdaReceiver = kzinternal::AnswerReceiver<kzinternal::NewerFramework>;

class Framework
{
public:
    using FrameworkObject = kzinternal::LibraryPump<kzinternal::NewerFramework>;

    static void Init() { FrameworkObject::Start("KZ::Framework"); }                 // again is harmless
    static SceneObject* GetFrameworkObject() { return FrameworkObject::HostObject(); }      // none until Init
};
}
