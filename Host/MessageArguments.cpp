/*
 * Reads an answer's texts by index and turns them into numbers, each method resting on the one
 * before, so a missing text throws the same way in all of them.
 */
#include "Host/MessageArguments.h"

#include "Engine/Core/Numbers.h"

#include <climits>
#include <stdexcept>

const std::string& MessageArguments::Text(int index) const
{
    if (!Has(index))
        throw std::out_of_range(Format("argument {0} is missing", index));
    return *mTexts[static_cast<size_t>(index)];
}

int64_t MessageArguments::Long(int index) const
{
    const std::optional<int64_t> number = Numbers::ReadInt(Text(index));
    if (!number)
        throw std::invalid_argument(Format("argument {0} is no number: '{1}'", index, Text(index)));
    return *number;
}

int MessageArguments::Int(int index) const
{
    const int64_t number = Long(index);
    // Thrown rather than cut: 2147483648 passes Long but not Int.
    if (number < INT_MIN || number > INT_MAX)
        throw std::out_of_range(Format("argument {0} is too large: {1}", index, number));
    return static_cast<int>(number);
}
