#include "Scripts/SaveGame/AsyncOperation_DrawPictures.h"

#include "Engine/Core/Scenes.h"
#include "Engine/Graphics/Graphics.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Physics/Layers.h"

#include <algorithm>
#include <chrono>
#include <vector>

static constexpr std::chrono::milliseconds kInAFrame(10);

// In the world also of what is still hidden, like the moon, but not of dialogs that may never open, nor of the pool's spare
// things. Large ones first: they lie closer together then.
static std::vector<Ref<Sprite>> PicturesInScene()
{
    std::vector<Ref<Sprite>> sprites;
    const int interface = Layers::Number("UI");
    for (const SceneObject* root : Scenes::Roots())
        for (const SpriteRenderer* renderer : root->AllInChildren<SpriteRenderer>(Inactive::Include))
            if (renderer->sprite() && !renderer->object()->isParked() && (renderer->object()->activeInTree() || renderer->object()->layer() != interface))
                sprites.emplace_back(renderer->sprite());
    std::ranges::stable_sort(sprites, [](const Ref<Sprite>& a, const Ref<Sprite>& b) { return a->rect().height > b->rect().height; });
    return sprites;
}

Routine AsyncOperation_DrawPictures::Update()
{
    using Clock = std::chrono::steady_clock;
    if (!Graphics::HasContext())
        co_return;
    const std::vector<Ref<Sprite>> sprites = PicturesInScene();
    Clock::time_point start = Clock::now();
    for (size_t i = 0; i < sprites.size(); ++i)
    {
        if (sprites[i])
            SpriteSheets::DrawAhead(*sprites[i]);
        if (Clock::now() < start + kInAFrame)
            continue;
        progress = static_cast<float>(i) / static_cast<float>(sprites.size());
        co_await NextFrame();
        start = Clock::now();
    }
}
