/*
 * Adds an icon to the text of a banner: the text gets the left part, the icon the right.
 * Subclasses can supply another icon through CreateIcon.
 */
#include "Scripts/MessageSystem/MessageTypes/TextWithIconMessage.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Text/TextBox.h"

#include <algorithm>

const ComponentClass<TextWithIconMessage> TextWithIconMessage::registered = ComponentClass<TextWithIconMessage>("TextWithIconMessage").Base<TextOnlyMessage>();

void TextWithIconMessage::CreateContent(Vector2 banner)
{
    SceneObject* carrier = SceneObject::Create("gfx_carrier", object());
    // Anchored on the right, the text ends at 0.15 of the width and can reach left to -0.45.
    CreateText({ 0.15f * banner.x, 0 }, { 0.6f * banner.x, 0.9f * banner.y }, carrier)->setAnchorX(TextBox::AnchorX::kRight);
    SceneObject* icon = CreateIcon();
    if (!icon)
        return;
    const Vector3 size = icon->Get<SpriteRenderer>()->bounds().size();
    // On a banner of 1 by 0.2, an icon of 2 by 2 gets min(0.18 / 2, 0.26 / 2) = 0.09. It is 0.18
    // wide, and with its middle at 0.35 it ends at 0.44.
    const float scale = std::min(0.9f * banner.y / size.y, 0.26f * banner.x / size.x);
    icon->SetParent(carrier, Keep::Local);
    icon->transform()->setLocalScale(Vector3::one() * scale);
    icon->transform()->setLocalPosition({ 0.44f * banner.x - size.x * scale / 2, 0, -0.01f });
}

SceneObject* TextWithIconMessage::CreateIcon()
{
    if (!sprite)
        return nullptr;
    SceneObject* icon = SceneObject::Create("icon_carrier");
    icon->Add<SpriteRenderer>()->setSprite(sprite);
    return icon;
}
