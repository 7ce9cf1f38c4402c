/*
 * Lets the native library check the expansion files and tells one waiting handler when the check
 * has ended. Init registers this object as a receiver and hands its number to the library; the end
 * of a check comes back through OnNativeMessageReceived. The stored handler doubles as the sign
 * that a check is running.
 */
#include "KZ.CoreFramework/Android/ExpansionFileManager.h"

#include "Engine/Core/Log.h"
#include "Host/NativeLibrary.h"
#include "KZ.ContentManagement/RuntimeSettingsAndroid.h"
#include "KZ.CoreFramework/RuntimeUtil.h"

using namespace KZ::Android;

namespace
{
NativeFunction<void(int, int, int, bool, const char*)> initLibrary("ExpansionFileManager_init");
NativeFunction<void()> checkExpansionFiles("ExpansionFileManager_checkExpansionFiles");

constexpr int CALLBACK_FIRE_ON_CHECK_EXPANSION_FILES_FINISHED = 0;
}

ExpansionFileManager& ExpansionFileManager::Instance() { return RuntimeUtil::Single<ExpansionFileManager>(); }

void ExpansionFileManager::Init()
{
    using Set = ContentManagement::Platforms::Android::RuntimeSettingsAndroid;
    const char* publicKey = "";                         // of a store; this game has no expansion files to check with it
    Init(Set::MainObbFileVersion(), Set::PatchObbFileVersion(), Set::UseGooglePlayServices(), publicKey);
}

void ExpansionFileManager::Init(int mainObbVersion, int patchObbVersion, bool usePlayServices, const std::string& publicKey)
{
    // A second call changes nothing: the receiver keeps its number and the new versions are
    // ignored.
    if (initialized)
        return;
    receiverIdentifier = NativeMessageHandler::RegisterMessageReceiver(this);
    initLibrary(receiverIdentifier, mainObbVersion, patchObbVersion, usePlayServices, publicKey.c_str());
    initialized = true;
}

void ExpansionFileManager::CheckExpansionFiles(CheckExpansionFilesFinishedHandler handler)
{
    if (currentHandler)
        return LogWarning("Check already running!");
    // Stored before the library is called, so that even an answer given during that call finds it.
    currentHandler = std::move(handler);
    checkExpansionFiles();
}

Routine ExpansionFileManager::CheckExpansionFiles()
{
    // The empty lambda still counts as a handler, so the loop below has something to wait for. If
    // a check was running already, its handler stays and the loop waits for that one.
    CheckExpansionFiles([] {});                         // the end of one that is running will do, too
    while (currentHandler)
        co_await NextFrame();
}

void ExpansionFileManager::OnNativeMessageReceived(int callbackMethod, const std::string&, const MessageArguments&, const Bytes&)
{
    if (callbackMethod != CALLBACK_FIRE_ON_CHECK_EXPANSION_FILES_FINISHED)
        return;
    // Emptied before the call, so the handler may start another check at once.
    if (const auto handler = std::exchange(currentHandler, nullptr))
        handler();
    else
        LogError("A check of the expansion files has ended, but nobody waited for it");
}
