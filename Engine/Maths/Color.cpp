/*
 * Parses all digits as one number and cuts it into four bytes, red on top.
 */
#include "Engine/Maths/Color.h"

#include <charconv>

Color Color::Hex(std::string_view text)
{
    static constexpr Color kBroken(1, 0, 1);
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#')
        return kBroken;
    uint32_t value = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data() + 1, end, value, 16);
    // Stopping early means a character that is no hex digit, as in "#12345g".
    if (error != std::errc() || stop != end)
        return kBroken;
    // Full alpha is added below: 0xfff6e0 becomes 0xfff6e0ff.
    if (text.size() == 7)
        value = value << 8 | 0xff;
    const auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
    return { channel(24), channel(16), channel(8), channel(0) };
}
