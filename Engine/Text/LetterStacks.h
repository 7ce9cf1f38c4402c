// LetterStacks.h
// Thai writes vowels and tones over and under its letters, and each gives way to the others. Such a
// stack is laid out and drawn as one letter, which gets a number behind those of all real letters.
#pragma once

#include <string>

namespace LetterStacks
{
std::u32string Join(const std::u32string& text);
// The letters of a stack, from below; none for a plain letter.
std::u32string_view Parts(char32_t letter);
}
