/*
 * Builds button objects out of a picture or text, a collider to hit and the handlers that take the
 * input. Both ways of making one end in MakeTappable, which connects the callback. They differ in
 * the collider: the one for icons makes up for the parent's scale, the one for texts takes the
 * size as given.
 */
#include "Scripts/Menu/BasicButton.h"

#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"

// Without a callback the handlers are still added, but nothing is called at the end of a tap.
static void MakeTappable(SceneObject& object, BasicButton::Callback callback, float priority, bool shouldBounce)
{
    object.Add<ModularInputHandler>()->SetPriority(priority);
    auto* button = object.Add<ButtonInputHandler>();
    button->ShouldBounce(shouldBounce);
    if (callback)
        button->OnInputEnd.Add(std::move(callback));
}

SceneObject* BasicButton::CreateButton(const std::string& name, Sprite* icon, Callback callback, SceneObject* parent, float priority,
    bool shouldBounce, float margin, std::optional<Vector3> buttonSize)
{
    SceneObject* object = SceneObject::Create(name, parent);
    object->setLayer(LayerID::UI);
    // One unit each way unless a size is given; the icon's bounds replace either.
    Vector3 size = buttonSize.value_or(Vector3::one());
    if (icon)
    {
        auto* renderer = object->Add<SpriteRenderer>();
        renderer->setSprite(icon);
        size = renderer->bounds().size();
        // Tested here, before the callback is moved away below.
        if (!callback)
        {
            renderer->material()->setShader(ShaderID::Desaturate());
            renderer->material()->Set(ShaderID::Saturation, 0.f);
        }
    }
    // The collider is as large on a small parent as on a large one.
    const Vector3 scale = parent ? parent->transform()->localScale() : Vector3::one();
    // The inverse of the scale, held between 0.1 and 10, which also avoids a division by zero: 0.5
    // gives 2, 0.05 gives 10 and 20 gives 0.1. Only the direct parent's scale counts. An icon 2
    // wide with a margin of 0.3 under a parent of 0.5 gets 2 * 2 + 0.3 = 4.3.
    const auto compensate = [](float factor) { return factor < 0.1f ? 10 : 1 / std::min(factor, 10.f); };
    object->Add<BoxCollider>()->setSize({ compensate(scale.x) * size.x + margin, compensate(scale.y) * size.y + margin, compensate(scale.z) * 0.1f });
    MakeTappable(*object, std::move(callback), priority, shouldBounce);
    return object;
}

SceneObject* BasicButton::CreateTextButton(const std::string& text, Material* textMaterial, Sprite* background, Material* backgroundMaterial,
    Vector2 size, Callback callback, SceneObject* parent, float priority, bool shouldBounce)
{
    SceneObject* object = SceneObject::Create("Button", parent);
    object->setLayer(LayerID::UI);
    // Shifted by half the size: a button of 4 by 2 has its background placed at -2, -1.
    StretchBox::Create(size.x, size.y, 0.25f, background, backgroundMaterial)->PlaceOn(object, -size / 2);

    SceneObject* label = SceneObject::Create("Text", object);
    label->setLayer(LayerID::UI);
    label->transform()->setLocalPosition({ 0, 0, -0.05f });
    // Leaves a rim around the text: on a button of 4 by 2 it gets 3.2 by 1.4.
    Popup::FitTextBoxInSpace(*Helper::CreateText(*label, textMaterial, text), 0.8f * size.x, 0.7f * size.y, 0.1f);

    object->Add<BoxCollider>()->setSize({ size.x, size.y, 0.1f });
    MakeTappable(*object, std::move(callback), priority, shouldBounce);
    return object;
}
