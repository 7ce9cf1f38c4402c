// Typeface.h
// One font file: the measures of its letters, and pictures of them on textures, each made when it is
// first drawn. The only place that knows the font library.
#pragma once

#include "Engine/Core/Ref.h"
#include "Engine/Maths/Geometry.h"

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class Texture;

// Lengths are in ems.
struct TypefaceLetter
{
    struct Part
    {
        unsigned index = 0;                 // in the file
        Vector2 place;                      // behind the pen
    };
    std::vector<Part> parts;                // several for a letter with marks around it
    float advance = 0;
    bool drawn = false;
    int page = -1;                          // none for blanks
    Rect box;                               // around the pen's place on the baseline
    Rect uv;
};

class Typeface
{
public:
    using Letter = TypefaceLetter;

    // The same one for the same file; none, and a line in the log, when it can't be read.
    static Typeface* Load(const std::string& path);
    // Those with letters that others lack, in the order in which they are asked.
    static const std::vector<Typeface*>& Fallbacks();

    ~Typeface();

    Letter* Find(char32_t code);                // none when the file lacks it
    const Letter& Draw(Letter& letter);
    float Kerning(const Letter& left, const Letter& right) const;
    float capitalHeight() const { return mCapitalHeight; }
    Texture* Map(int page);

private:
    struct File;
    explicit Typeface(std::unique_ptr<File> file);
    Letter Read(char32_t code) const;
    Letter ReadStack(std::u32string_view letters) const;
    void PutOnPage(Letter& letter, int width, int height, const std::vector<uint8_t>& distances);

    // Kept beside the texture, which ends with the engine and may be needed again.
    struct Page
    {
        std::vector<uint8_t> distances;
        Ref<Texture> texture;
    };
    std::unique_ptr<File> mFile;
    std::unordered_map<char32_t, Letter> mLetters;
    float mCapitalHeight = 0.7f;
    std::vector<Page> mPages;
    int mPenX = 0;                              // the free place on the last page: rows from below
    int mPenY = 0;
    int mRowHeight = 0;
};
