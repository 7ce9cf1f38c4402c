/*
 * Builds the loading screen in code and animates it. Start creates title, progress bar, hint,
 * clouds and background behind an opaque overlay, with the first three shrunk to nothing. From
 * then on calls from outside lead: StartFadeIn clears the overlay, StartAnimation pops the parts
 * up, SetProgress moves the bar and lets the hint change, FadeOutScreen takes it all away, and
 * Remove frees it. The routines run on real time, and mFadeOutStarted keeps the hint from being
 * rebuilt once the end has begun.
 */
#include "Scripts/General/LoadingScreen.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Assets/Assets.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Graphics/SpriteSheets.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/Extensions.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/General/ShaderID.h"
#include "Scripts/Localization/BitmapManager.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Localization/Strings.h"
#include "Scripts/Menu/Popups/Popup.h"
#include "Scripts/SaveGame/SaveGameManager.h"
#include "Scripts/World/CustomMeshGeneration/ProgressBar.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/Environments/EnvironmentsManager.h"

static const RecordClass<LoadingScreen::ResourceData> resourceData = RecordClass<LoadingScreen::ResourceData>("LoadingScreen.ResourceData")
    .Field("resourceName", &LoadingScreen::ResourceData::resourceName)
    .Field("position", &LoadingScreen::ResourceData::position)
    .Field("environment", &LoadingScreen::ResourceData::environment)
    .Field("cloudColor", &LoadingScreen::ResourceData::cloudColor);

const ComponentClass<LoadingScreen> LoadingScreen::registered = ComponentClass<LoadingScreen>("LoadingScreen")
    .Field("loadingCamera", &LoadingScreen::loadingCamera)
    .Field("root", &LoadingScreen::root)
    .Field("overlay", &LoadingScreen::overlay)
    .Field("clouds", &LoadingScreen::clouds)
    .Field("loadingGraphics", &LoadingScreen::loadingGraphics)
    .Field("loadingTextMaterial", &LoadingScreen::loadingTextMaterial)
    .Field("hintTextMaterial", &LoadingScreen::hintTextMaterial)
    .Field("progressBarMaterial", &LoadingScreen::progressBarMaterial)
    .Field("progressbarFrontA", &LoadingScreen::progressbarFrontA)
    .Field("progressbarFrontB", &LoadingScreen::progressbarFrontB)
    .Field("progressbarBack", &LoadingScreen::progressbarBack)
    .Field("hintBackground", &LoadingScreen::hintBackground);

static constexpr float kHintInterval = 6;       // seconds
static constexpr float kPopDuration = 0.33f;

void LoadingScreen::Start()
{
    kzutil::Language::Load("Localization");     // whether or not the services have done so already
    // Both are replaced by copies of their own, so that setting the texture leaves the shared
    // materials as they were.
    for (Ref<Material>* material : { &loadingTextMaterial, &hintTextMaterial })
    {
        *material = OwnCopy(*material);
        (*material)->setMainTexture(BitmapManager::bigTextDistanceMap());
    }
    setOverlayAlpha(1);

    mTitle = CreateTitle(0.225f);
    mTitle->transform()->setPosition(ScreenPoint(0.5f, 0.9f));
    mProgressbar = CreateProgressbar(0.11f);
    mProgressbar->transform()->setPosition(mTitle->transform()->position() - Vector3(0, 0.2875f));
    mHintKey = ChooseHint();
    mHint = CreateHint();
    // Set into the future, since the hint pops up late: the first change comes 7.5 seconds after
    // this at the earliest, not 6.
    mLastHintTime = Time::RealNow() + 1.5f;
    for (const SceneObject* popping : { mTitle.get(), mProgressbar->object(), mHint.get() })
        popping->transform()->setLocalScale(Vector3::zero());

    // Before the background, which gives the clouds its colour.
    mClouds = CreateGraphic(clouds);
    mActiveBackground = CreateBackground();
    GoogleAnalyticsHandler::LogView("LOADING_SCENE");
}

// The copies made by OwnCopy belong to this component and are freed with it, not with the texts
// that use them.
void LoadingScreen::Destroyed()
{
    for (const Ref<Material>& material : mMaterials)
        Destroy(material);
}

void LoadingScreen::Remove()
{
    root->setActive(false);
    // The root has just been switched off, so inactive children must be included. The pictures are
    // forgotten while the renderers that name them still exist, before the root is destroyed.
    for (const SpriteRenderer* picture : root->AllInChildren<SpriteRenderer>(Inactive::Include))
        if (picture->sprite())
            SpriteSheets::Forget(*picture->sprite());
    Destroy(root);
    Destroy(loadingCamera->object());
    Destroy(this);
    Assets::UnloadUnused();
}

// ---------------------------------------------------------------- Its parts

SceneObject* LoadingScreen::CreateTitle(float height)
{
    // The empty root takes the scale of the animations, while the text keeps the one that gives it
    // its height: a mesh 1.5 high that should be 0.225 gets 0.15.
    SceneObject* titleRoot = SceneObject::Create("LoadingTextRoot", root);
    TextBox* text = CreateText(*SceneObject::Create("LoadingText", titleRoot), Strings::T_LOADING, loadingTextMaterial);
    text->transform()->setLocalScale(Vector3::one() * (height / text->meshBounds().size().y));
    // Shadows are copied from the text after it has been scaled, or they would come out at another
    // size.
    CreateTextShadow(*text, { 0, -0.01f }, Color(20 / 255.f, 32 / 255.f, 80 / 255.f));
    CreateTextShadow(*text, { 0, -0.03f }, Color::black().WithAlpha(0.15f));
    return titleRoot;
}

ProgressBar* LoadingScreen::CreateProgressbar(float height)
{
    const Vector2 picture = progressbarBack->size();
    // The bar keeps the proportions of its picture: 400 by 50 at height 0.11 gives a width of
    // 0.88.
    const Vector3 size(height * picture.x / picture.y, height, 0.1f);
    ProgressBar* bar = ProgressBar::Create(
        {}, size, progressbarBack, progressbarFrontA, progressbarFrontB, 0, 1, 0, progressBarMaterial, false, false);
    bar->object()->SetParent(root);
    return bar;
}

SceneObject* LoadingScreen::CreateHint()
{
    const float visibleWidth = 2 * loadingCamera->size() * loadingCamera->aspect();
    // Remembered for UpdateHintText, which rebuilds the hint when the aspect no longer matches.
    mHintAspect = loadingCamera->aspect();
    SceneObject* hintRoot = SceneObject::Create("HintRoot", root);
    TextBox* text = CreateText(*SceneObject::Create("HintText", hintRoot), mHintKey, hintTextMaterial);
    Popup::FitTextBoxInSpace(*text, 0.9f * visibleWidth, 0.2f, 0.11f);

    StretchBox* box = StretchBox::Create(visibleWidth, text->renderedHeight() + 0.1f, 0.2f, hintBackground, progressBarMaterial, true);
    box->object()->SetParent(hintRoot);
    box->transform()->setLocalPosition({ -box->width() / 2, -box->height() / 2 });
    text->transform()->setLocalPosition({ 0, 0.015f, -0.1f });
    CreateTextShadow(*text, { 0, -0.01f }, Color::black().WithAlpha(0.15f));
    hintRoot->transform()->setPosition(ScreenPoint(0.5f, 0.12f));
    return hintRoot;
}

std::string LoadingScreen::ChooseHint()
{
    // Decided once for each screen, so later hints are of the same kind: fun ones in a quarter of
    // the cases and whenever no saved game was loaded.
    if (mHintType == HintType::None)
        mHintType = Random::Chance(0.25f) || !SaveGameManager::loadedFromSavegame() ? HintType::Fun : HintType::Hint;
    if (mHintType == HintType::Fun)
        return Format("T_FIRST_LOADING_HINT_{0:00}", Random::Int(1, 10));
    return Format("T_LOADING_HINT_{0:00}", Random::Int(1, 14));
}

// The bundle with the text materials may not be loaded yet: material and font are set by hand.
TextBox* LoadingScreen::CreateText(SceneObject& object, const std::string& key, Material* material) const
{
    TextBox* text = Helper::CreateText(object, nullptr, kzutil::Language::Get(key));
    text->setSharedMaterial(material);
    text->setFont(BitmapManager::bigTextFont());
    return text;
}

// Copies the text beside itself, a little farther from the camera, with a material of its own;
// without that copy the colours would change the text, too. Main and outline colour are alike, so
// the shadow is a plain silhouette.
void LoadingScreen::CreateTextShadow(TextBox& text, Vector2 offset, Color color)
{
    SceneObject* shadow = Copy(text.object(), text.object()->parent());
    shadow->setName(text.name() + "_Shadow");
    shadow->transform()->setPosition(text.transform()->position() + Vector3(offset, 0.02f));
    Material* material = OwnCopy(text.sharedMaterial());
    material->Set(ShaderID::MainColor, color);
    material->Set(ShaderID::OutlineColor, color);
    shadow->Get<TextBox>()->setSharedMaterial(material);
}

Material* LoadingScreen::OwnCopy(const Material* material) { return mMaterials.emplace_back(material->Clone()); }

SceneObject* LoadingScreen::CreateGraphic(const ResourceData& data) const
{
    auto* graphic = Assets::Resource<SceneObject>(data.resourceName);
    // A missing picture is logged and gives null, which callers must expect; CreateBackground and
    // StartAnimation check for it.
    if (!graphic)
    {
        Extensions::Log(*this, true, "There is no picture {0}", data.resourceName);
        return nullptr;
    }
    SceneObject* created = Copy(graphic, root);
    created->transform()->setLocalPosition(data.position);
    return created;
}

// Whatever the picture's place, its own background stays in the middle of the screen.
SceneObject* LoadingScreen::CreateBackground() const
{
    const ResourceData* data = GetLoadingGraphicData();
    SceneObject* picture = data ? CreateGraphic(*data) : nullptr;
    if (const SceneObject* background = picture ? picture->Find("Background") : nullptr)
    {
        // Undoes the place and scale of the picture: at x = 2 with scale 0.5 the background gets
        // -4, and -4 * 0.5 + 2 = 0.
        const Vector3 scale = picture->transform()->localScale();
        background->transform()->setLocalPosition(
            { -data->position.x / scale.x, -data->position.y / scale.y, background->transform()->localPosition().z });
    }
    if (data && mClouds)
        for (SpriteRenderer* cloud : mClouds->AllInChildren<SpriteRenderer>())
            cloud->setColor(data->cloudColor);
    return picture;
}

const LoadingScreen::ResourceData* LoadingScreen::GetLoadingGraphicData() const
{
    // Pictures of the highlighted environment come first, then those with an undefined one, and at
    // last any picture will do. The result is null only if the list is empty.
    std::vector<const ResourceData*> candidates;
    for (const Environments environment : { EnvironmentsManager::GetHighlightedEnvironment(), Environments::kUndefined })
    {
        for (const ResourceData& data : loadingGraphics)
            if (data.environment == environment)
                candidates.push_back(&data);
        if (!candidates.empty())
            return Random::Pick(candidates);
    }
    return loadingGraphics.empty() ? nullptr : &Random::Pick(loadingGraphics);
}

// x and y are fractions of the screen, 0.5 being the middle. The depth is the camera's distance
// from z = 0: a camera at z = -10 gets 10, so the parts lie in that plane.
Vector3 LoadingScreen::ScreenPoint(float x, float y) const
{
    const Vector2 pixel(x * static_cast<float>(Screen::Width()), y * static_cast<float>(Screen::Height()));
    return loadingCamera->ScreenToWorld({ pixel, -loadingCamera->transform()->position().z });
}

void LoadingScreen::setOverlayAlpha(float alpha) { overlay->Get<Renderer>()->material()->setColor(Color::white().WithAlpha(alpha)); }

// ---------------------------------------------------------------- Driven from outside

float LoadingScreen::StartFadeIn()
{
    static constexpr float kDuration = 0.75f;
    StartRoutine(FadeInScreen(kDuration));
    return kDuration;
}

// Needs what Start has created. The bar pops up last, from 1.9 to 2.23 seconds; the 2.75 returned
// leaves about half a second after it.
float LoadingScreen::StartAnimation()
{
    for (const SceneObject* animated : { mClouds.get(), mActiveBackground.get() })
        if (auto* animator = animated ? animated->Get<Animator>() : nullptr)
            animator->SetTrigger("Start");
    StartRoutine(FadeIn(mTitle, 1.2f, Axes::kBoth));
    StartRoutine(FadeIn(mHint, 1.4f, Axes::kVertical));
    StartRoutine(FadeIn(mProgressbar->object(), 1.9f, Axes::kBoth));
    return 2.75f;
}

void LoadingScreen::SetProgress(float progress)
{
    mProgressbar->SetValue(progress);
    UpdateHintText(progress);
}

float LoadingScreen::GetProgress() const { return mProgressbar->value(); }

void LoadingScreen::UpdateHintText(float progress)
{
    // Between 10 and 95 percent a hint is replaced after 6 seconds. A changed aspect alone
    // rebuilds the box for the new width with the same text.
    const bool isRead = progress > 0.1f && progress < 0.95f && mLastHintTime + kHintInterval < Time::RealNow();
    const bool fits = mHintAspect == loadingCamera->aspect();           // else the window has changed
    if (mFadeOutStarted || (!isRead && fits))
        return;
    if (isRead)
    {
        mHintKey = ChooseHint();
        mLastHintTime = Time::RealNow();
    }
    Destroy(mHint);
    mHint = CreateHint();
}

Routine LoadingScreen::FadeInScreen(float duration)
{
    // These waits come on top of duration. The alpha then follows a quarter of a cosine from 1 to
    // 0, slow at first: 0.71 at half time.
    co_await NextFrame();
    co_await NextFrame();
    co_await Helper::WaitForRealSeconds(0.3f);
    for (float t = 0; t < duration;)
    {
        t = std::min(t + RealTimesystem::RealDeltaTime(), duration);
        setOverlayAlpha(std::cos(t / duration * Maths::kPi / 2));
        co_await NextFrame();
    }
}

Routine LoadingScreen::FadeOutScreen(float duration)
{
    // Set before the first wait, so that SetProgress can't replace the hint while it shrinks.
    mFadeOutStarted = true;
    const float size = loadingCamera->size();
    co_await NextFrame();
    co_await NextFrame();
    StartRoutine(FadeOut(mTitle, 0, Axes::kBoth));
    StartRoutine(FadeOut(mHint, 0.15f, Axes::kVertical));
    StartRoutine(FadeOut(mProgressbar->object(), 0.5f, Axes::kBoth));
    co_await Helper::WaitForRealSeconds(0.3f);
    for (float t = 0; t < duration;)
    {
        t = std::min(t + RealTimesystem::RealDeltaTime(), duration);
        // Overlay and zoom share one curve: at half time part is 0.29, so the overlay is 29
        // percent opaque and the camera has 78 percent of its first size.
        const float part = 1 - std::cos(t / duration * Maths::kPi / 2);
        loadingCamera->setSize(Lerp(size, size / 4, part));
        setOverlayAlpha(part);
        co_await NextFrame();
    }
    co_await Helper::WaitForRealSeconds(0.25f);
}

// From 0 past 1 and back to it.
static float SizeWhilePopping(float part)
{
    // The size reaches 1.15 at four fifths of the time and comes back to 1 in the rest; both
    // branches give 1.15 where they meet, so there is no jump. Halfway up, at 0.4, it is 0.81.
    static constexpr float kOvershoot = 0.15f;
    static constexpr float kTurn = 0.8f;
    if (part < kTurn)
        return (1 + kOvershoot) * std::sin(part / kTurn * Maths::kPi / 2);
    return 1 + kOvershoot * std::cos((part - kTurn) / (1 - kTurn) * Maths::kPi / 2);
}

// The coroutine holds target as a Ref of its own and checks it in each round, because
// UpdateHintText may destroy the hint in the middle of its pop. With kVertical the width stays at
// 1.
Routine LoadingScreen::FadeIn(Ref<SceneObject> target, float delay, Axes axes)
{
    target->transform()->setLocalScale(Vector3::zero());
    co_await Helper::WaitForRealSeconds(delay);
    for (float t = 0; t < kPopDuration && target;)
    {
        t = std::min(t + RealTimesystem::RealDeltaTime(), kPopDuration);
        const float size = SizeWhilePopping(t / kPopDuration);
        target->transform()->setLocalScale({ axes == Axes::kBoth ? size : 1, size, 1 });
        co_await NextFrame();
    }
}

// Runs the curve of FadeIn backwards: from 1 up to 1.15 and then down to 0.
Routine LoadingScreen::FadeOut(Ref<SceneObject> target, float delay, Axes axes)
{
    target->transform()->setLocalScale(Vector3::one());
    co_await Helper::WaitForRealSeconds(delay);
    for (float t = 0; t < kPopDuration && target;)
    {
        t = std::min(t + RealTimesystem::RealDeltaTime(), kPopDuration);
        const float size = SizeWhilePopping(1 - t / kPopDuration);
        target->transform()->setLocalScale({ axes == Axes::kBoth ? size : 1, size, 1 });
        co_await NextFrame();
    }
    // After a vertical pop the width is still 1; here it goes to 0 as well.
    if (target)
        target->transform()->setLocalScale(Vector3::zero());
}
