/*
 * Shows a page of the phone over the game, with a title and either sentences or a list with
 * progress. PhonePage::Show logs the page and hands it to Page, which copies the prefab's line
 * object for each line and shrinks the words until they fit. Texts and font come from the speaker,
 * and the function passed as closed runs when the page ends.
 */
#include "Host/PhonePage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Platform/Window.h"
#include "Engine/Text/TextBox.h"
#include "Host/ScreenOwner.h"

#include <algorithm>

namespace
{
// Until SetSpeaker is called, keys stand for their own texts and the boxes keep their font.
PhonePage::Speaker sSpeaker{ [](const std::string& key) { return key; }, [] { return static_cast<Font*>(nullptr); } };

class Page final : public ScreenOwner
{
public:
    static void Show(const std::string& title, const std::vector<PhonePage::Line>& lines, const std::function<void()>& closed)
    {
        // There's one page at a time, so an open one is ended before the next is made.
        if (sOpen)
            sOpen->End(true);
        sOpen = Picture("Prefabs/PhonePage")->Add<Page>();
        sOpen->Write("Title", title, 1.7f * sOpen->Side(), kTitle);
        if (SceneObject* line = sOpen->object()->FindNamed("Line"))
            sOpen->Fill(*line, lines);
        sOpen->Begin([closed](bool) { closed(); });
    }

private:
    static const ComponentClass<Page> registered;
    static constexpr float kTitle = 0.16f;
    static constexpr float kText = 0.058f;
    static constexpr float kSentence = 0.11f;
    static constexpr int kRows = 9;
    static constexpr float kTop = 0.62f;
    static constexpr float kRow = 0.178f;
    static constexpr float kMark = 0.1f;                        // the round picture before a line

    void Write(const char* name, const std::string& text, float width, float largest) { Write(*object()->FindNamed(name), text, width, largest); }

    // Smaller when the words need it.
    static void Write(SceneObject& place, const std::string& text, float width, float largest, int mostLines = 1)
    {
        TextBox* box = place.Get<TextBox>();
        if (Font* letters = sSpeaker.letters())
            box->setFont(letters);
        box->setText(text);
        // Each try is 5% smaller, down to a third of the largest size, which makes 22 tries at
        // most. If none fits, the last one stays.
        for (float size = largest; size > largest / 3; size *= 0.95f)
        {
            place.transform()->setLocalScale({ size, size, 1 });
            // The box is scaled with its letters, so its own width is divided by the size: 1.5 at
            // a scale of 0.1 gives 15.
            box->setWidth(width / size);
            if (box->lineCount() <= mostLines && box->meshBounds().size().x <= box->width() * 1.001f)
                return;
        }
    }

    void Fill(SceneObject& pattern, const std::vector<PhonePage::Line>& lines)
    {
        const auto count = static_cast<int>(lines.size());
        // Rounded up: 9 lines need one column, 10 need two. An empty list still counts as one, or
        // the width below would be divided by 0.
        const int columns = std::max((count + kRows - 1) / kRows, 1);
        const float width = (2 * Side() - 0.2f) / static_cast<float>(columns);
        for (int i = 0; i < count; ++i)
        {
            const PhonePage::Line& line = lines[static_cast<size_t>(i)];
            SceneObject* place = Copy(&pattern, object());
            place->setActive(true);
            // Columns fill from top to bottom: the tenth line, i = 9, starts the second column in
            // row 0.
            place->transform()->setLocalPosition({ 0.1f - Side() + width * static_cast<float>(i / kRows), kTop - kRow * static_cast<float>(i % kRows), 0 });
            if (line.needed == 0)                               // a sentence, not a list
            {
                place->transform()->setLocalPosition({ 0, 0.1f - 2 * kRow * static_cast<float>(i), 0 });
                SceneObject* text = place->FindNamed("Text");
                text->transform()->setLocalPosition({});
                text->Get<TextBox>()->setAlignment(TextBox::Alignment::kCenter);
                text->Get<TextBox>()->setAnchorX(TextBox::AnchorX::kCenter);
                Write(*text, line.text, 1.5f * Side(), kSentence, 2);
                continue;
            }
            place->FindNamed("Done")->setActive(line.reached >= line.needed);
            place->FindNamed("Open")->setActive(line.reached < line.needed);
            // The count is shown only while it tells something: 3 of 5 adds "3/5", but a finished
            // line or one with a single step shows its mark alone.
            const bool isCounted = line.needed > 1 && line.reached < line.needed;
            Write(*place->FindNamed("Text"), line.text + (isCounted ? Format("  {0}/{1}", line.reached, line.needed) : ""), width - kMark - 0.12f, kText, 2);
        }
    }

    inline static Ref<Page> sOpen;
};

const ComponentClass<Page> Page::registered = ComponentClass<Page>("Page");
}

void PhonePage::SetSpeaker(const Speaker& speaker) { sSpeaker = speaker; }
std::string PhonePage::Text(const std::string& key) { return sSpeaker.text(key); }

void PhonePage::Show(const std::string& title, const std::vector<Line>& lines, std::function<void()> closed)
{
    const auto reached = std::ranges::count_if(lines, [](const Line& line) { return line.reached >= line.needed; });
    LogInfo(Format("Page of the phone: {0}: {1}", title, lines.size() == 1 ? lines[0].text : Format("{0} of {1}", reached, lines.size())));
    // Without a window nobody could close the page, so it counts as closed at once and the caller
    // still gets its answer.
    Window::IsOpen() ? Page::Show(title, lines, closed) : closed();
}
