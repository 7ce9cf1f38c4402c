/*
 * Loads a WAV file through SDL and turns it into 16-bit samples of one or two channels, at the
 * file's own rate.
 */
#include "Engine/Platform/WavFile.h"

#include <SDL.h>

#include <algorithm>
#include <cstring>
#include <memory>

bool WavFile::Read(const std::string& path, std::string& problem)
{
    *this = {};
    SDL_AudioSpec format = {};
    Uint8* raw = nullptr;
    Uint32 size = 0;
    SDL_SetHint(SDL_HINT_WAVE_TRUNCATION, "strict");            // what is cut off says so
    if (!SDL_LoadWAV(path.c_str(), &format, &raw, &size))
    {
        problem = SDL_GetError();
        return false;
    }
    // Frees SDL's buffer on each way out from here.
    const std::unique_ptr<Uint8, void (*)(Uint8*)> owner(raw, SDL_FreeWAV);

    // Mono stays mono; six channels, say, are mixed down to two.
    const int wanted = std::min<int>(format.channels, 2);
    SDL_AudioCVT conversion = {};
    if (SDL_BuildAudioCVT(&conversion, format.format, format.channels, format.freq, AUDIO_S16SYS, static_cast<Uint8>(wanted), format.freq) < 0)
    {
        problem = SDL_GetError();
        return false;
    }
    // SDL converts in place, so the buffer must have room for the largest step between: 8-bit
    // samples double in size on their way to 16 bits.
    std::vector<Uint8> bytes(static_cast<size_t>(size) * static_cast<size_t>(std::max(conversion.len_mult, 1)));
    std::copy_n(raw, size, bytes.begin());
    conversion.buf = bytes.data();
    // len_cvt starts at the full size, so it's right even when nothing needs converting.
    conversion.len = conversion.len_cvt = static_cast<int>(size);
    if (conversion.needed && SDL_ConvertAudio(&conversion) < 0)
    {
        problem = SDL_GetError();
        return false;
    }

    channels = wanted;
    rate = format.freq;
    samples.resize(static_cast<size_t>(conversion.len_cvt) / sizeof(int16_t));
    std::memcpy(samples.data(), bytes.data(), samples.size() * sizeof(int16_t));
    if (samples.empty() || rate <= 0)
        problem = "it holds no sound";
    // The caller must pass problem in empty, as any text left in it counts as a failure.
    return problem.empty();
}
