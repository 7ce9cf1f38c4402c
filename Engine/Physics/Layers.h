// Layers.h
// The layers that scene objects lie on. Cameras and physics queries choose by masks of them.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

class Layers
{
public:
    static constexpr uint32_t kAll = ~0u;

    static int Number(std::string_view name);                           // 0 to 31; -1 for an unknown name
    static const char* Name(int number);                                // "" when it has none
    static uint32_t Mask(std::initializer_list<std::string_view> names);        // unknown names are left out
    static constexpr uint32_t MaskOf(int number) { return number < 0 || number > 31 ? 0 : 1u << number; }
};
