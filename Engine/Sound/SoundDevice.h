// SoundDevice.h
// The loudspeaker. Without one, every call does nothing and every number is 0.
#pragma once

#include "Engine/Maths/Vector.h"

#include <string>

class VorbisFile;
struct WavFile;

class SoundDevice
{
public:
    using Buffer = unsigned;            // a clip
    using Voice = unsigned;             // one playing of it

    static bool Open();
    static void Close();                // all clips and voices with it
    static bool IsConnected();          // not any more when the sound server was restarted, say
    static void SetResting(bool resting);       // plays nothing, and takes no processor time

    static Buffer Load(const WavFile& wav);
    static Buffer Load(VorbisFile& file);

    static Voice Start(Buffer buffer, bool loop, float pitch, float volume);
    static Voice StartStream(const std::string& vorbisFile, bool loop, float pitch, float volume);     // unpacked while it plays
    static void SetVolume(Voice voice, float volume);
    static void SetPosition(Voice voice, Vector3 position);     // without one it sounds the same everywhere
    static void SetPaused(Voice voice, bool paused);
    static void Stop(Voice voice);
    static void FadeOut(Voice voice);   // stops within a tenth of a second: what is cut short doesn't break off
    static void LetRing(Voice voice);   // plays its last moments and is given back then

    static void SetListener(Vector3 position, Vector3 forward, Vector3 up);
    static void Tidy();                 // once a frame
};
