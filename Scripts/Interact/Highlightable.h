// Highlightable.h
// For components of objects that a cursor, an item or a carried sheep can be aimed at.
#pragma once

class Highlightable
{
public:
    virtual ~Highlightable() = default;

    virtual int GetHighlightMask() const = 0;           // what it is: HighlightProperties::HIGHLIGHT_...
};
