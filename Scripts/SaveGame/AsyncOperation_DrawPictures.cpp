#include "Scripts/SaveGame/AsyncOperation_DrawPictures.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Physics/Layers.h"
#include "Scripts/Clouds/CloudSpriteProvider.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"

#include <algorithm>
#include <vector>

// Also of what is still hidden, like the moon, but not of the pool's spare things. The shop hides hundreds of icons, which
// are quickly drawn.
static bool IsWanted(const SpriteRenderer& renderer)
{
    static constexpr float kIcon = 128;
    const SceneObject& object = *renderer.object();
    if (!renderer.sprite() || object.isParked())
        return false;
    const Rect rect = renderer.sprite()->rect();
    return object.activeInTree() || object.layer() != Layers::Number("UI") || std::max(rect.width, rect.height) > kIcon;
}

static void AddThoseInScene(std::vector<Ref<Sprite>>& sprites)
{
    for (const SceneObject* root : Scenes::Roots())
        for (const SpriteRenderer* renderer : root->AllInChildren<SpriteRenderer>(Inactive::Include))
            if (IsWanted(*renderer))
                sprites.emplace_back(renderer->sprite());
}

// They change into each other, and none may vanish meanwhile. The large ones of thunder come later, when the graphics card
// has room for them.
static void AddClouds(std::vector<Ref<Sprite>>& sprites)
{
    const Cloud::CloudSpriteProvider* provider = GlobalGameObjects::CloudSpriteProvider();
    if (!provider)
        return;
    for (const Cloud::CloudType& type : provider->cloudTypes)
        for (const Ref<Sprite>& sprite : type.Variations)
            if (sprite && (type.Category == Cloud::SizeCategory::kThunder || type.Category == Cloud::SizeCategory::kThunderBottomPart))
                SpriteSheets::Order(*sprite);
            else if (sprite)
                sprites.push_back(sprite);
}

// Large ones first: they lie closer together then.
static std::vector<Ref<Sprite>> PicturesAhead()
{
    std::vector<Ref<Sprite>> sprites{ PopupConfiguration::TutorialBoard() };
    AddThoseInScene(sprites);
    AddClouds(sprites);
    std::ranges::stable_sort(sprites, [](const Ref<Sprite>& a, const Ref<Sprite>& b) { return a->rect().height > b->rect().height; });
    return sprites;
}

Routine AsyncOperation_DrawPictures::Update()
{
    if (!Graphics::HasContext())
        co_return;
    for (const Texture* letters : { BitmapManager::smallTextDistanceMap(), BitmapManager::bigTextDistanceMap(), BitmapManager::smallNumberDistanceMap(),
             BitmapManager::bigNumberDistanceMap() })
        if (letters)
        {
            SpriteSheets::DrawAhead(*letters);
            co_await NextFrame();
        }
    std::vector<Ref<Sprite>> missing = PicturesAhead();
    const size_t count = missing.size();
    while (std::erase_if(missing, [](const Ref<Sprite>& sprite) { return !sprite || SpriteSheets::DrawAhead(*sprite); }), !missing.empty())
    {
        progress = 1 - static_cast<float>(missing.size()) / static_cast<float>(count);
        co_await NextFrame();
    }
}
