/*
 * Finds a typeface for each letter and scales its measures to the height that this font gives to
 * capitals. Find asks the font's own typeface, then the substitute, then the fallbacks, and at
 * last takes '?' instead; Advance, Kerning and Draw all start from it. What it finds is kept in
 * mSources, so a change of typeface has to empty that map, as FieldsSet and setSubstitute do.
 */
#include "Engine/Text/Font.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Files/Files.h"
#include "Engine/Text/LineBreaks.h"
#include "Engine/Text/Typeface.h"

const AssetClass<Font> Font::registered = AssetClass<Font>("Font").Base<DataAsset>().Field("file", &Font::mFile).Field("capitals", &Font::mCapitals);

Font* Font::FromFile(const std::string& file, float capitals)
{
    auto* font = new Font;
    font->mFile = file;
    font->mCapitals = capitals;
    font->FieldsSet();
    return font;
}

Font* Font::Default()
{
    static Ref<Font> font;
    if (!font)
        font = FromFile("Fonts/Quicksand-Bold.ttf");
    return font;
}

void Font::FieldsSet()
{
    mTypeface = Typeface::Load(Files::AssetsFolder() + mFile);
    mSources.clear();
}

void Font::setSubstitute(Font* font)
{
    // Only the typeface of this moment is taken: if the other font gets another file later, this
    // has to be called again.
    mSubstitute = font ? font->mTypeface : nullptr;
    mSources.clear();
}

const Font::Source& Font::Find(char32_t letter) const
{
    // An empty entry goes in first and stays if nobody has the letter, so the search isn't
    // repeated. References into this map outlive later insertions, which Find('?') and Kerning
    // need.
    const auto [place, isNew] = mSources.try_emplace(letter);
    Source& source = place->second;
    if (!isNew || letter == LineBreaks::kWordEnd)
        return source;
    for (Typeface* typeface : { mTypeface, mSubstitute })
        if (typeface && TakeFrom(*typeface, letter, source))
            return source;
    for (Typeface* typeface : Typeface::Fallbacks())
        if (TakeFrom(*typeface, letter, source))
            return source;
    if (letter != '?')
        source = Find('?');
    return source;
}

bool Font::TakeFrom(Typeface& typeface, char32_t letter, Source& source) const
{
    TypefaceLetter* found = typeface.Find(letter);
    if (found)
        source = { &typeface, found, mCapitals / typeface.capitalHeight() };
    return found != nullptr;
}

float Font::Advance(char32_t letter) const
{
    const Source& source = Find(letter);
    return source.letter ? source.letter->advance * source.scale : 0;
}

float Font::Kerning(char32_t left, char32_t right) const
{
    const Source& first = Find(left);
    const Source& second = Find(right);
    // An entry without a letter has no typeface either, so equal typefaces mean that the second
    // letter is there too.
    if (!first.letter || first.typeface != second.typeface)
        return 0;
    return first.typeface->Kerning(*first.letter, *second.letter) * first.scale;
}

Font::Letter Font::Draw(char32_t letter) const
{
    const Source& source = Find(letter);
    if (!source.letter)
        return {};
    const TypefaceLetter& drawn = source.typeface->Draw(*source.letter);
    if (drawn.page < 0)
        return {};
    const float scale = source.scale;
    return { { drawn.box.x * scale, drawn.box.y * scale, drawn.box.width * scale, drawn.box.height * scale }, drawn.uv, source.typeface->Map(drawn.page) };
}

Texture* Font::picture() { return mTypeface ? mTypeface->Map(0) : nullptr; }
