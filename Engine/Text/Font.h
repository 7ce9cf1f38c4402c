// Font.h
// The letters of a typeface: how wide they are, and a picture of each as distances to its outline,
// made when it is first drawn. Letters that the typeface lacks come from one with wide coverage,
// if the device has such a one.
//
// As a resource it is a small file, "latin_small.font": {"file": "Fonts/Name.ttf", "capitals": 0.62}.
// Asked for as a Texture, the same file gives the distance map.
#pragma once

#include "Engine/Assets/Asset.h"
#include "Engine/Maths/Geometry.h"

#include <memory>

class Texture;
class Typeface;

class Font final : public DataAsset
{
public:
    Font();
    ~Font() override;
    // 'file' lies below the assets folder. 'capitals' is the height of a capital letter in lines.
    static Font* FromFile(const std::string& file, float capitals = 0.62f);
    // What texts without a font of their own use.
    static Font* Default();

    // All lengths are in lines: 1 is the height of one line of text. Letters of one text share a baseline,
    // and its capitals stand in the middle of the line.
    float Advance(char32_t letter) const;
    float Kerning(char32_t left, char32_t right) const;
    float baseline() const;                     // above the line's lower edge

    struct Letter
    {
        Rect box;                               // around the pen's place on the baseline
        Rect uv;
        Texture* map = nullptr;                 // none for blanks
    };
    Letter Draw(char32_t letter) const;         // puts it into the map when it isn't there yet

    // Every channel holds the distance to the outline: 0.5 on it, more inside, less outside.
    Texture* distanceMap() const;

    void FieldsSet() override;

private:
    static const AssetClass<Font> registered;

    std::string mFile;
    float mCapitals = 0.62f;
    std::shared_ptr<Typeface> mTypeface;        // shared by all fonts made from the same file
};
