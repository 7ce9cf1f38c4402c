/*
 * Shows a sheep's name in a text object of its own and hides it again after a while. A touch lands
 * in SetVisible, which notes the time and starts the Display routine unless one is running.
 * Display makes sure there is a name, lets Fade bring it in, keeps it at its place until the times
 * in setVisible have run out, then fades it out and switches the object off. Both fades are the
 * same routine: _isVisible decides the direction, so it must be set before Fade starts.
 */
#include "Scripts/Sheep/SheepNameDisplay.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Core/Time.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/Challenge/SheepChallengeHandler.h"
#include "Scripts/Clouds/CloudMaster.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/Helper.h"
#include "Scripts/General/LayerID.h"
#include "Scripts/Localization/Language.h"
#include "Scripts/Sheep/Flock/FlockManager.h"
#include "Scripts/Sheep/Needs/SheepNeedHandler.h"
#include "Scripts/Sheep/SheepEventController.h"
#include "Scripts/Sheep/SheepParts/SheepParts.h"
#include "Scripts/World/WorldGenerator.h"

#include <algorithm>

const ComponentClass<SheepNameDisplay> SheepNameDisplay::registered =
    ComponentClass<SheepNameDisplay>("SheepNameDisplay").Field("fadeSpeed", &SheepNameDisplay::fadeSpeed);

void SheepNameDisplay::Start()
{
    mFlockSheep = Get<FlockSheep>();
    // Inactive parts count too, so the anchor is found even while the body is switched off.
    // Without a body the name is never moved.
    if (const auto* body = object()->InChildren<SheepPartBody>(Inactive::Include))
        mHead = body->object();

    nameGameObject = SceneObject::Create("SheepName");
    nameGameObject->setLayer(LayerID::ExcludeFromScreenshot);
    nameGameObject->transform()->setLocalScale(Vector3(0.33f, 0.33f, 0.33f));
    nameGameObject->transform()->setRotation(Quaternion::Euler(12, 0, 0));
    SetDisplayPosition();
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    Material* material = flock && mFlockSheep ? flock->GetNameMaterial(mFlockSheep->gender()) : nullptr;
    // SetName may have run before there was a text box, so the text is taken from _name here.
    nameTextBox = Helper::CreateText(*nameGameObject, material, kzutil::Language::Get(_name));
    nameTextBox->setSortingLayer(Cloud::CloudMaster::SORTING_LAYER_CLOUD_NAME);
    nameTextBox->setSortingOrder(Cloud::CloudMaster::SORTING_LAYER_CLOUD_ORDER + 2);
    SetNameOpacity(mNameOpacity);
    nameGameObject->setActive(false);

    if (mFlockSheep)
        mFlockSheep->OnGenderChanged.Add(this, &SheepNameDisplay::OnGenderChanged);
    if (auto* events = Get<SheepEventController>())
        for (Event<>* touch : { &events->OnSheepTapped, &events->OnSheepInputUpdate, &events->OnGamePadHighlighted, &events->OnGamePadSelected })
            touch->Add(this, &SheepNameDisplay::SetVisible);
}

void SheepNameDisplay::OnGenderChanged()
{
    if (const FlockManager* flock = GlobalGameObjects::FlockManager(); flock && nameTextBox)
        nameTextBox->setSharedMaterial(flock->GetNameMaterial(mFlockSheep->gender()));
}

void SheepNameDisplay::SetName(const std::string& name)
{
    _name = name;
    const std::string shown = kzutil::Language::Get(name);
    const std::string& present = object()->name();
    // Only what precedes the first "---" is kept, so renaming replaces the old name instead of
    // adding to it: "Sheep---Ann" becomes "Sheep---Bea". Without the mark the whole object name
    // stays in front.
    object()->setName(present.substr(0, present.find("---")) + "---" + shown);
    if (nameTextBox)
        nameTextBox->setText(shown);
}

// ---------------------------------------------------------------- Showing and hiding

void SheepNameDisplay::setVisible(bool visible)
{
    visibleSince = Time::RealNow();
    // Only the change from hidden to visible starts the minimum time; further touches renew
    // visibleSince alone.
    if (visible && !_isVisible)
        lastFalse = visibleSince;
    _isVisible = visible;
}

void SheepNameDisplay::SetVisible()
{
    const auto* challenge = Get<SheepChallengeHandler>();
    if (!nameGameObject || (challenge && (challenge->hasTutorial() || challenge->hasExclamationMark())))
        return;
    // Must be read before setVisible(true), or a fade-out could no longer be told from a fade-in.
    const bool wasVisible = _isVisible;
    setVisible(true);
    // Display is stopped along with the fade, since it would go on to switch the object off. The
    // new run starts from the opacity reached so far.
    if (!wasVisible && mFadeAction)
        StopRoutines();                                 // it was fading out
    if (mDisplayAction)
        return;
    nameGameObject->setActive(true);
    mDisplayAction = StartRoutine(Display());
}

Routine SheepNameDisplay::Display()
{
    FindName();
    mFadeAction = StartRoutine(Fade());
    co_await mFadeAction;
    // Counts as a touch, so the second without touches begins when the name is fully in, not when
    // it began to appear.
    setVisible(true);

    const auto isTouched = [this] { return Time::RealNow() - visibleSince <= SHEEP_NAMEDISPLAY_AUTOHIDETIME; };
    const auto isNew = [this] { return Time::RealNow() - lastFalse <= MINIMUM_VISIBLE_TIME; };
    // Both times must be over: with the last touch at 0.5 s the name still stays until 3 s after
    // it turned visible, with one at 4 s until 5 s.
    while (_isVisible && (isTouched() || isNew()))
    {
        SetDisplayPosition();
        co_await NextFrame();
    }
    setVisible(false);
    mFadeAction = StartRoutine(Fade());
    co_await mFadeAction;
    if (nameGameObject)
        nameGameObject->setActive(false);
}

Routine SheepNameDisplay::Fade()
{
    // The local value must step past 0 or 1 to end the loop, while the stored one is clamped. A
    // start at exactly 0 or 1 therefore still enters the loop. At speed 3 a full fade takes about
    // a third of a second.
    for (float opacity = mNameOpacity; opacity >= 0 && opacity <= 1; co_await EndOfFrame())
    {
        opacity += (_isVisible ? fadeSpeed : -fadeSpeed) * Time::DeltaTime();
        SetNameOpacity(opacity);
        SetDisplayPosition();
    }
    co_await NextFrame();
}

// A sheep that nobody has named gets a name when somebody asks.
void SheepNameDisplay::FindName()
{
    const FlockManager* flock = GlobalGameObjects::FlockManager();
    // While the gender isn't set the name stays empty, and the next Display tries again.
    if (_name.empty() && flock && mFlockSheep && mFlockSheep->isGenderSet())
        SetName(flock->GetUniqueSheepName(mFlockSheep->gender()));
}

void SheepNameDisplay::SetNameOpacity(float opacity)
{
    mNameOpacity = std::clamp(opacity, 0.f, 1.f);
    if (!nameTextBox)
        return;
    Color color = nameTextBox->color();
    color.a = mNameOpacity;
    nameTextBox->setColor(color);
}

void SheepNameDisplay::SetDisplayPosition()
{
    if (!nameGameObject || !mHead)
        return;
    Vector3 offset = mFlockSheep && mFlockSheep->IsBaby() ? SHEEP_NAMEDISPLAY_POSITIONOFFSET_BABY : SHEEP_NAMEDISPLAY_POSITIONOFFSET_ADULT;
    const auto* needs = Get<SheepNeedHandler>();
    if (needs && needs->IsShowingWish())
    {
        offset.y = mFlockSheep && mFlockSheep->IsBaby() ? -0.3f : -0.75f;           // below it: the wish needs the place
        offset.z -= 0.5f;
    }
    // A sheep mirrored by a negative x scale needs the offset mirrored too: -0.15 becomes 0.15.
    if (transform()->localScale().x < 0)
        offset.x = -offset.x;
    Vector3 place = mHead->transform()->position() + offset;
    if (WorldGenerator* ground = GlobalGameObjects::WorldGenerator())
        place.y = std::max(place.y, ground->GetGroundHeight(place) + 0.2f);         // the ground would cover it
    nameGameObject->transform()->setPosition(place);
}

// ---------------------------------------------------------------- Coming and going of the sheep

void SheepNameDisplay::StopRoutines()
{
    StopRoutine(mDisplayAction);
    StopRoutine(mFadeAction);
}

void SheepNameDisplay::HideAtOnce()
{
    StopRoutines();
    setVisible(false);
    if (nameGameObject)
        nameGameObject->setActive(false);
}

void SheepNameDisplay::Disabled()
{
    HideAtOnce();
}

void SheepNameDisplay::OnDeactivated()
{
    // A pooled sheep must fade in from nothing at its next use, not from the opacity it had when
    // it left.
    SetNameOpacity(0);
    HideAtOnce();
}

void SheepNameDisplay::Destroyed()
{
    // The name object was created apart from the sheep, so it is removed here explicitly.
    if (nameGameObject)
        Destroy(nameGameObject);
}
