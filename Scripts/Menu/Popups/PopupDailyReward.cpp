/*
 * Shows the gems of the day with a counter of days, and pays them out when the player closes the
 * dialog. Create() builds the parts one by one, hangs them under one root and may add the offer to
 * double the reward by a film. GetGemDisplay() fills two lists on the way: the glows, which
 * Update() turns, and the gems, which SendGems() replaces with flying ones. Tapping the gems or
 * the button leads to ClosePopup(), which adds the reward, starts the flights, takes the dialog
 * away and then tells the managers.
 */
#include "Scripts/Menu/Popups/PopupDailyReward.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Graphics/Camera.h"
#include "Engine/Graphics/Material.h"
#include "Engine/Graphics/Sprite.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Maths/Maths.h"
#include "Engine/Physics/BoxCollider.h"
#include "Engine/Sound/Sound.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/DailyRewardManager.h"
#include "Scripts/General/DialogSystem.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/GoogleAnalyticsHandler.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/InterstitialManagerPM2.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/General/RealTimesystem.h"
#include "Scripts/Interact/InputHandlers/InputModules/UI/ButtonInputHandler.h"
#include "Scripts/Interact/InputHandlers/ModularInputHandler.h"
#include "Scripts/Items/Collectables/FlyTowardsScreenPosition.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Menu/BasicButton.h"
#include "Scripts/Menu/Popups/PopupClass.h"
#include "Scripts/Menu/Popups/PopupConfiguration.h"
#include "Scripts/Menu/Popups/VideoOffer.h"
#include "Scripts/World/CustomMeshGeneration/StretchBox.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceManager.h"

#include <cmath>

using Look = PopupConfiguration;

const ComponentClass<PopupDailyReward> PopupDailyReward::registered = ComponentClass<PopupDailyReward>("PopupDailyReward").Base<Popup>();
// Never used by name: constructing it is what hands Create() over, before the game starts to run.
static const PopupClass<PopupDailyReward> dialog(&PopupDailyReward::Create);

// Parent first and place second, so the place counts from the parent's origin. The object is
// returned so that calls can be nested.
static SceneObject* Place(SceneObject* object, SceneObject* parent, Vector3 place)
{
    object->SetParent(parent, Keep::Local);
    object->transform()->setLocalPosition(place);
    return object;
}

// ---------------------------------------------------------------- Building it

Popup* PopupDailyReward::Create(const PopupQueue::PopupDailyRewardParameters& parameters)
{
    constexpr Vector2 kSize = DEFAULT_SIZE * 0.8f;
    SceneObject* root = SceneObject::Create("PopupRoot");
    auto* popup = root->Add<PopupDailyReward>();
    // Kept because the gems are only paid out in ClosePopup(), long after the parameters are gone.
    popup->mReward = parameters.gemAmount;
    float headline = 0;
    SceneObject* title = CreateHeadline(kSize, "T_DAILY_REWARD", headline);
    // All places follow from the headline's height. If that is 0.2, the dialog is 1.02 high, its
    // top is at 0.51, the row of gems is centred at 0 and the button at -0.28, which is 0.23 above
    // the lower edge.
    const float height = headline + 0.82f;
    const float top = height / 2;
    const float buttons = top - headline - 0.59f;
    Place(title, root, { 0, top - headline / 2 - 0.08f, -1 });
    Place(popup->GetGemDisplay(parameters.gemAmount, { 0.8f * kSize.x, 0.3f }), root, { 0, top - headline - 0.31f, -1 });
    // The counter starts at its left edge and not at its middle: from -0.425 it reaches to 0.275
    // of the width, and the button is centred at 0.375.
    Place(GetCounterObject(parameters.maxDays, parameters.consecutiveDay, { 0.7f * kSize.x, 0.1f }), root, { -0.425f * kSize.x, buttons, -1 });
    Place(popup->GetButton(0.2f), root, { 0.375f * kSize.x, buttons, -1 });
    popup->CreateBackground({ kSize.x, height }, 0.4f)->PlaceOn(root, { -kSize.x / 2, -top });
    PlaceInMidOfScreen(*root, true);
    root->SetLayer(LayerID::UI, true);
    // Comes after the dialog is centred, because the offer moves it up from there. A reward that
    // is already doubled gets no second offer.
    if (!parameters.doubledReward && InterstitialManagerPM2::HasInterstitialDoubleReward())
        popup->OfferFilm(height);
    GoogleAnalyticsHandler::LogView(GoogleAnalyticsHandler::ANALYTICS_ENTER_VIEW_DAILY_REWARD_POPUP);
    return popup;
}

// The middle one is the largest. All of them together are a button, too.
SceneObject* PopupDailyReward::GetGemDisplay(int gems, Vector2 size)
{
    SceneObject* carrier = SceneObject::Create("GemDisplayCarrier");
    carrier->Add<BoxCollider>()->setSize({ size, 0.1f });
    carrier->Add<ModularInputHandler>()->SetPriority(InputHandler::PRIORITY_HUD_POPUPS);
    auto* button = carrier->Add<ButtonInputHandler>();
    button->ShouldBounce(false);
    button->OnInputEnd.Add([this] { ClosePopup(); });

    constexpr Vector2 kEdge = { 0.02f, 0.02f };
    StretchBox::Create(size.x, size.y, 0.15f, Look::EnvironmentStretchboxBack(), Look::PopupBackgroundMaterial())->PlaceOn(carrier, -size / 2);
    // Smaller by 0.02 in all, so 0.01 of the back box shows on each side as an edge.
    const Vector2 inner = size - kEdge;
    StretchBox::Create(inner.x, inner.y, 0.15f, Look::EnvironmentStretchboxFront(), Look::PopupBackgroundMaterial())
        ->PlaceOn(carrier, Vector3(-inner / 2) + Vector3(0, 0, -0.02f))
        ->SetColor({ 224 / 255.f, 242 / 255.f, 1 });
    for (int i = 0; i < 3; ++i)
    {
        SceneObject* glow = Place(SceneObject::Create("glowCarrier"), carrier, { 0, 0, -0.05f });
        glow->Add<SpriteRenderer>()->setSprite(Look::RewardGlow());
        glow->transform()->setLocalScale(Vector3::one() * (size.y / Look::RewardGlow()->size().y));
        mGlows.push_back(glow);
    }

    Sprite* sprite = Look::RewardGem();
    const bool isEven = gems % 2 == 0;
    // Up to six gems stand 0.15 of the width apart; more move closer together, ten of them to 0.1.
    // The inner max keeps zero gems from dividing by zero.
    const float step = std::min(1.f / static_cast<float>(std::max(gems, 1)), 0.15f) * size.x;
    const float fitting = std::min({ size.x / sprite->size().x, size.y / sprite->size().y, 1.f }) * 0.8f;
    for (int k = 0; k < gems; ++k)
    {
        const int pair = (k + 1) / 2;                   // how far from the middle
        // Even k go right, odd k left. Five gems stand at 0, -1, 1, -2 and 2 steps. Four would be
        // off centre, so half a step is added: 0.5, -0.5, 1.5 and -1.5.
        const float x = (k % 2 == 0 ? 1.f : -1.f) * static_cast<float>(pair) * step + (isEven ? step / 2 : 0);
        // Each place outwards takes 0.15 off the size. With an even number the two in the middle
        // are equally large, so k / 2 counts: 1, 1, 0.85, 0.85. The floor of 0.1 keeps a long row
        // from reaching zero or turning over.
        const float factor = std::max(1 - 0.15f * static_cast<float>(isEven ? k / 2 : pair), 0.1f);
        SceneObject* gem = Place(SceneObject::Create("gem " + std::to_string(k)), carrier, { x, 0, -0.3f + 0.01f * static_cast<float>(pair) });
        gem->Add<SpriteRenderer>()->setSprite(sprite);
        gem->transform()->setLocalScale(Vector3::one() * (fitting * factor));
        // A child of the gem, so it shrinks and moves with it.
        SceneObject* shadow = Place(SceneObject::Create("gemShadow"), gem, { 0, -0.1f * sprite->size().y, 0.1f });
        shadow->Add<SpriteRenderer>()->setSprite(sprite);
        shadow->Get<SpriteRenderer>()->setColor({ 0, 0, 0, 0.3f });
        Helper::AnimateSinY(*this, gem, k);
        mGems.push_back(gem);
    }
    return carrier;
}

// A number for each day; the bar is filled up to today.
SceneObject* PopupDailyReward::GetCounterObject(int maxAmount, int currentAmount, Vector2 size)
{
    SceneObject* carrier = SceneObject::Create("counter carrier");
    const float column = size.x / static_cast<float>(std::max(maxAmount, 1));
    StretchBox::Create(size.x, size.y, 0.15f, Look::ChallengeRewardBackground(), Look::PopupBackgroundMaterial())->PlaceOn(carrier, { 0, -size.y / 2 });
    // The factor 0.98 and the start at 0.01 leave the same gap at both ends: on the last day the
    // bar runs from 0.01 to 0.99 of the width. It stays inside as long as currentAmount is not
    // above maxAmount.
    StretchBox::Create(column * static_cast<float>(currentAmount) * 0.98f, size.y - 0.02f, 0.12f, Look::EnvironmentStretchboxFront(), Look::PopupBackgroundMaterial())
        ->PlaceOn(carrier, { 0.01f * size.x, -size.y / 2 + 0.01f, -0.02f })
        ->SetColor({ 115 / 255.f, 179 / 255.f, 236 / 255.f });
    for (int day = 1; day <= maxAmount; ++day)
    {
        const auto write = [&](const char* name, Material* material, float height, float depth) {
            const std::string number = std::to_string(day);
            // The middle of the day's column: with columns of 0.1, day 3 is at 0.25.
            SceneObject* text = Place(SceneObject::Create(name + number), carrier, { (static_cast<float>(day) - 0.5f) * column, 0, depth });
            FitTextBoxInSpace(*Helper::CreateText(*text, material, number), column, height * size.y, 1);
        };
        if (day < currentAmount)
        {
            write("outer outline ", Look::DailyRewardOutlineMaterialOuter(), 1.2f, -0.04f);
            write("inner outline ", Look::DailyRewardOutlineMaterialInner(), 1.2f, -0.05f);
        }
        else if (day == currentAmount)
            write("inner outline ", Look::DailyRewardHighlightedMaterial(), 1.6f, -0.06f);
        else
            write("inner outline ", Look::DailyRewardLaterMaterial(), 1, -0.05f);
    }
    return carrier;
}

SceneObject* PopupDailyReward::GetButton(float height)
{
    SceneObject* root = SceneObject::Create("ButtonRoot");
    SceneObject* button = BasicButton::CreateButton("ButtonYes", Look::ButtonAccept(), [this] { ClosePopup(); }, root, InputHandler::PRIORITY_HUD_POPUPS, true, 0.1f);
    // Only the button is scaled, not the root around it, so it is 0.2 high whatever the size of
    // its picture.
    button->transform()->setLocalScale(Vector3::one() * (height / Look::ButtonAccept()->size().y));
    defaultInputHandler = button->Get<InputHandler>();
    return root;
}

void PopupDailyReward::OfferFilm(float height)
{
    // Before the offer is made, since that reads the new position to find the dialog's lower edge.
    // At a height of 1.02, a dialog that stood at 0 has its edge at -0.26 now.
    transform()->Translate({ 0, 0.25f, 0 });            // makes room
    const auto play = [this] {
        if (!CanProcessInputs())
            return;
        // mOffer is read when the player taps, not when this function is made, so it is already
        // set by then.
        mOffer->SetWaiting(true);
        GlobalGameObjects::InterstitialManager()->ShowDoubleDailyInterstitial();
    };
    mOffer = VideoOffer::Create(*object(), transform()->position().y - height / 2, Look::DailyRewardDoubleIcon(), kzutil::Language::Get("T_DOUBLE_REWARD"), play);
}

void PopupDailyReward::OfferFilmAgain()
{
    // There is no offer if the reward was doubled before or no film was ready.
    if (mOffer)
        mOffer->SetWaiting(false);
}

// ---------------------------------------------------------------- Its life

void PopupDailyReward::Start()
{
    Popup::Start();
    // The gems will fly to this display when the dialog closes.
    if (ResourceDisplay* resources = GlobalGameObjects::ResourceDisplay())
        resources->ShowResource(Resource::Gem);
}

void PopupDailyReward::Update()
{
    constexpr float kDegreesPerSecond = 50;
    mTurn += RealTimesystem::RealDeltaTime() * kDegreesPerSecond;
    // A third of a turn between neighbours, so the three glows on the same spot do not cover each
    // other.
    for (size_t i = 0; i < mGlows.size(); ++i)
        mGlows[i]->transform()->setLocalRotation(Quaternion::Euler(0, 0, mTurn + 120 * static_cast<float>(i)));
}

void PopupDailyReward::ClosePopup()
{
    // The row of gems and the button both lead here, and the reward must not be added while the
    // dialog takes no input.
    if (!CanProcessInputs())
        return;
    // The gems count at once: their flight is only there to be seen, and may be cut short.
    GlobalGameObjects::ResourceManager()->AddResource(Resource::Gem, mReward, true);
    // Before the dialog is removed, because the flights start from where its gems are now.
    SendGems();
    if (mOffer)
        mOffer->Close();
    if (InterstitialManagerPM2* films = GlobalGameObjects::InterstitialManager())
        films->AbortDoubleDailyInterstitial();
    RemovePopup(object());
    if (DailyRewardManager* rewards = GlobalGameObjects::DailyRewardManager())
        rewards->UpdateConsecutiveDays();
    if (DialogSystem* dialogs = GlobalGameObjects::DialogSystem())
        dialogs->onDailyRewardEnded();
}

// Adds no gems and starts no flight, and neither the count of days nor the dialog system hears of
// it.
void PopupDailyReward::ClosePopupWithoutReward() { RemovePopup(object()); }

void PopupDailyReward::SendGems()
{
    const ResourceDisplay* display = GlobalGameObjects::ResourceDisplay();
    const Camera* camera = GlobalGameObjects::UICamera();
    for (const Ref<SceneObject>& gem : mGems)
    {
        // Without a parent, so it outlives the dialog. That is why it takes the gem's position and
        // scale in the world and not the local ones.
        SceneObject* flying = SceneObject::Create("flying gem");
        flying->setLayer(LayerID::UI);
        flying->transform()->setPosition(gem->transform()->position());
        flying->transform()->setLocalScale(Helper::GetGlobalScaleForTransform(*gem->transform()));
        flying->Add<SpriteRenderer>()->setSprite(Look::RewardGem());
        auto* flight = flying->Add<FlyTowardsScreenPosition>();
        flight->isInHud = true;
        // Captures nothing, since the dialog may be gone when the gem arrives.
        flight->arriveCallback = [] { Sound::Play("ResourceArrives"); };
        flight->Init(camera->WorldToScreen(display->GetResourceDisplayPosition(Resource::Gem)));
        Destroy(gem);
    }
    // The list would otherwise still name gems that have just been destroyed.
    mGems.clear();
}
