// TextBox.h
// A text in a scene: one or more lines around an anchor. Whatever is asked about its size holds for
// the present text, font and width, in the same call and without a window.
#pragma once

#include "Engine/Core/NamedEnum.h"
#include "Engine/Graphics/Renderer.h"
#include "Engine/Maths/Color.h"

#include <string>

class Font;

class TextBox final : public Renderer
{
public:
    NAMED_ENUM(Alignment, kLeft, kCenter, kRight, kJustify);
    NAMED_ENUM(AnchorX, kLeft, kCenter, kRight);
    NAMED_ENUM(AnchorY, kTop, kMiddle, kBottom);

    TextBox();
    ~TextBox() override;

    const std::string& text() const { return mText; }
    void setText(const std::string& text);
    Font* font() const;
    void setFont(Font* font);
    Color color() const { return mColor; }
    void setColor(Color color) { mColor = color; }

    float width() const { return mWidth; }                  // lines are broken there
    void setWidth(float width);
    bool wordWrap() const { return mWordWrap; }
    void setWordWrap(bool wrap);
    float lineHeight() const { return mLineHeight; }        // a line is that high at scale 1
    void setLineHeight(float height) { mLineHeight = height; }
    Alignment alignment() const { return mAlignment; }
    void setAlignment(Alignment alignment) { mAlignment = alignment; }
    AnchorX anchorX() const { return mAnchorX; }
    void setAnchorX(AnchorX anchor) { mAnchorX = anchor; }
    AnchorY anchorY() const { return mAnchorY; }
    void setAnchorY(AnchorY anchor) { mAnchorY = anchor; }
    Vector3 offset() const { return mOffset; }
    void setOffset(Vector3 offset) { mOffset = offset; }

    int lineCount() const;
    int tornWords() const;                                  // by line breaks; only scripts without blanks have such
    Bounds meshBounds() const;                              // in the object's own units
    Bounds localBounds() const override { return meshBounds(); }
    float renderedWidth() const;                            // with the object's scale in the world; 0 at scale 0
    float renderedHeight() const;

private:
    void Draw(DrawList& list, const Camera& camera) override;
    Material* defaultMaterial() const override;
    void FieldsSet() override;
    static const ComponentClass<TextBox> registered;

    struct Layout;
    Layout& Measure() const;                                // letters and lines, up to date
    Font& usedFont() const;
    struct Placed;
    const std::vector<Placed>& PlaceLetters(const Layout& layout, const Bounds& bounds) const;
    void AddLetters(DrawList& list, const std::vector<Placed>& placed, Texture* map, float depth) const;

    std::string mText;
    Ref<Font> mFont;
    Color mColor;
    float mWidth = 10;
    bool mWordWrap = true;
    float mLineHeight = 1;
    Alignment mAlignment = Alignment::kLeft;
    AnchorX mAnchorX = AnchorX::kLeft;
    AnchorY mAnchorY = AnchorY::kTop;
    Vector3 mOffset;
    std::unique_ptr<Layout> mLayout;
};
