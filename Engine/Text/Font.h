// Font.h
// The letters that a text box uses: how wide they are, and where each is drawn. Letters that the
// file lacks come from one with wide coverage, if the device has such a one.
//
// A ".font" file: { "file": "Fonts/Quicksand-Bold.ttf", "capitals": 0.62 }
// Asked for as a texture, it is the map of its letters.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Maths/Geometry.h"

#include <unordered_map>

class Texture;
class Typeface;
struct TypefaceLetter;

class Font final : public DataAsset
{
public:
    Font() = default;
    // 'file' lies below the assets folder.
    static Font* FromFile(const std::string& file, float capitals = 0.62f);
    static Font* Default();                     // of texts that were given none
    // Has the letters that this one lacks: those of the player's language, in a font for numbers.
    void setSubstitute(Font* font);

    // All lengths are in lines: 1 is the height of one line of text. Capitals stand in the middle of it.
    float Advance(char32_t letter) const;
    float Kerning(char32_t left, char32_t right) const;
    float baseline() const { return (1 - mCapitals) / 2; }      // above the line's lower edge

    struct Letter
    {
        Rect box;                               // around the pen's place on the baseline
        Rect uv;
        Texture* map = nullptr;                 // none for blanks
    };
    Letter Draw(char32_t letter) const;         // makes its picture when there is none yet

    // The distance map. Every channel holds the distance to the outline: 0.5 on it, more inside, less outside.
    Texture* picture() override;

private:
    static const AssetClass<Font> registered;
    void FieldsSet() override;
    struct Source
    {
        Typeface* typeface = nullptr;           // none: nobody has that letter
        TypefaceLetter* letter = nullptr;
        float scale = 0;                        // lines to an em
    };
    const Source& Find(char32_t letter) const;
    bool TakeFrom(Typeface& typeface, char32_t letter, Source& source) const;

    std::string mFile;
    float mCapitals = 0.62f;                    // the height of a capital letter
    Typeface* mTypeface = nullptr;
    Typeface* mSubstitute = nullptr;
    mutable std::unordered_map<char32_t, Source> mSources;
};
