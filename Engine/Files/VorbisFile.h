// VorbisFile.h
// Sound packed in an .ogg file, unpacked piece by piece.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

class VorbisFile
{
public:
    VorbisFile();
    ~VorbisFile();

    // False with a reason when there is none or it can't be read.
    bool Open(const std::string& path, std::string& problem);

    int channels() const;               // 1 or 2
    int rate() const;                   // per second
    size_t frames() const;              // samples of each channel
    float length() const { return rate() > 0 ? static_cast<float>(frames()) / static_cast<float>(rate()) : 0; }

    // The next frames, their channels side by side. Fewer than asked for only at the end.
    size_t Read(int16_t* samples, size_t frames);
    void Rewind();

private:
    struct Stream;
    std::unique_ptr<Stream> mStream;
};
