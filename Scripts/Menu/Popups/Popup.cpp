#include "Scripts/Menu/Popups/Popup.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Transform.h"
#include "Engine/Text/TextBox.h"

const ComponentClass<Popup> Popup::registered = ComponentClass<Popup>("Popup");

void Popup::FitTextBoxInSpace(TextBox& textBox, float width, float height, float maximumScale)
{
    float scale = maximumScale;
    const auto Apply = [&] {
        textBox.transform()->setLocalScale(Vector3::one() * scale);
        textBox.setWidth(width / scale);
    };
    textBox.transform()->setLocalScale(Vector3::one() * scale);
    textBox.setWidth(width);

    // Other line breaks make the height jump, so the search narrows down more slowly then.
    float step = maximumScale;
    for (int pass = 0; pass < 50; ++pass)
    {
        const float tooHigh = textBox.renderedHeight() - height;
        if (std::abs(tooHigh) <= 0.00005f)
            break;
        const int lines = textBox.lineCount();
        scale = Clamp(scale + (tooHigh > 0 ? -step : step) / 2, 0.0001f, maximumScale);
        Apply();
        step *= textBox.lineCount() == lines ? 0.5f : 0.9f;
    }
    for (const auto& [measured, space] : { std::pair(&TextBox::renderedWidth, width), std::pair(&TextBox::renderedHeight, height) })
        if (const float size = (textBox.*measured)(); size > space)
        {
            scale *= space / size;
            Apply();
        }
}
