/*
 * Decodes Ogg Vorbis files to 16-bit samples through libvorbisfile. Open fills a Stream with the
 * decoder and the sound's measures, and keeps it only when the sound is usable. Read then
 * continues from where the last one stopped, and Rewind goes back to the start. Without an open
 * stream the measures are 0, Read gives nothing and Rewind does nothing.
 */
#include "Engine/Files/VorbisFile.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <bit>

struct VorbisFile::Stream
{
    ~Stream() { ov_clear(&file); }      // harmless when it never opened

    OggVorbis_File file = {};
    int channels = 0;
    int rate = 0;
    size_t frames = 0;
};

VorbisFile::VorbisFile() = default;
VorbisFile::~VorbisFile() = default;

bool VorbisFile::Open(const std::string& path, std::string& problem)
{
    // Replaces the former stream first, so a file opened earlier is gone even if this one fails.
    mStream = std::make_unique<Stream>();
    if (ov_fopen(path.c_str(), &mStream->file) != 0)
        problem = "it can't be read, or isn't Ogg Vorbis";
    else
    {
        const vorbis_info* info = ov_info(&mStream->file, -1);
        // With -1 the total covers the whole file. An error is negative and falls under "no
        // sound".
        const ogg_int64_t frames = ov_pcm_total(&mStream->file, -1);
        if (frames <= 0 || info->rate <= 0)
            problem = "it holds no sound";
        else if (info->channels > 2)
            problem = "it has more than two channels";
        else
        {
            mStream->channels = info->channels;
            mStream->rate = static_cast<int>(info->rate);
            mStream->frames = static_cast<size_t>(frames);
            return true;
        }
    }
    mStream.reset();
    return false;
}

int VorbisFile::channels() const { return mStream ? mStream->channels : 0; }
int VorbisFile::rate() const { return mStream ? mStream->rate : 0; }
size_t VorbisFile::frames() const { return mStream ? mStream->frames : 0; }

size_t VorbisFile::Read(int16_t* samples, size_t frames)
{
    if (!mStream)
        return 0;
    constexpr int kBigEndian = std::endian::native == std::endian::big;
    const size_t frameSize = sizeof(int16_t) * static_cast<size_t>(mStream->channels);
    char* to = reinterpret_cast<char*>(samples);
    size_t left = frames * frameSize;
    while (left > 0)
    {
        int section = 0;
        // One call may give far less than asked for, hence the loop. The cap of 1 MB keeps the
        // size within the int that the library takes. The 1 asks for signed samples.
        const long got = ov_read(&mStream->file, to, static_cast<int>(std::min<size_t>(left, 1 << 20)), kBigEndian, sizeof(int16_t), 1, &section);
        if (got == OV_HOLE)             // a damaged spot: what follows it is still good
            continue;
        if (got <= 0)
            break;
        to += got;
        left -= static_cast<size_t>(got);
    }
    // Turns the missing bytes into frames: of 1000 stereo frames, 4000 bytes, with 1000 bytes
    // left, 750 were read.
    return frames - left / frameSize;
}

void VorbisFile::Rewind()
{
    if (mStream)
        ov_pcm_seek(&mStream->file, 0);
}
