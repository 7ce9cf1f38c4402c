// WavFile.h
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct WavFile
{
    int channels = 0;                   // 1 or 2
    int rate = 0;                       // per second
    std::vector<int16_t> samples;       // the channels by turns

    float length() const { return rate > 0 ? static_cast<float>(samples.size()) / static_cast<float>(channels * rate) : 0; }

    // False with a reason when there is none or it can't be read.
    bool Read(const std::string& path, std::string& problem);
};
