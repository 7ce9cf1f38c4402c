/*
 * Makes the book grow below the title and fly to its place at the edge. Initialize hides the
 * button and sets the title, the base class runs the animation through the methods overridden
 * here, and OnMessageFinished shows the button once the flight is over and starts the tutorial.
 */
#include "Scripts/MessageSystem/MessageTypes/AdventureBookIntroMessage.h"

#include "Engine/Animation/Animator.h"
#include "Engine/Core/ComponentClass.h"
#include "Engine/Graphics/SpriteRenderer.h"
#include "Engine/Sound/Sound.h"
#include "Scripts/Adventures/AdventureDisplay.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/Tutorial/TutorialSystem.h"

class AdventureBookIntroduction;

static constexpr float kScaleOnEdge = 0.2f;                 // of the book, where it stays

const ComponentClass<AdventureBookIntroMessage> AdventureBookIntroMessage::registered =
    ComponentClass<AdventureBookIntroMessage>("AdventureBookIntroMessage").Base<ItemUnlockMessage>();

void AdventureBookIntroMessage::Initialize()
{
    // Set before the base Initialize, which makes the title from it.
    mDescription = "T_ADVENTURE_BOOK_NEW";
    SetBookVisible(false);
    if (AdventureDisplay* display = GlobalGameObjects::AdventureDisplay())
        display->ShowBook();
    Sound::Play("AdventureJingle");
    ItemUnlockMessage::Initialize();
}

// The book's button at the edge of the screen stays unseen until the flying book has reached it.
void AdventureBookIntroMessage::SetBookVisible(bool visible)
{
    const AdventureDisplay* display = GlobalGameObjects::AdventureDisplay();
    if (display && display->GetBook() && display->GetBook()->childCount() > 0)
        display->GetBook()->Child(0)->setActive(visible);
}

void AdventureBookIntroMessage::PlaceElements(SceneObject& text, SceneObject& glow, SceneObject& icon, float padding)
{
    text.transform()->setLocalPosition({ 0, 0, -0.1f });
    // Leaves half the padding between title and glow: heights of 0.2 and 0.8 with a padding of
    // 0.05 give -0.525.
    const float y = -(mTitleSize.y + glow.Get<SpriteRenderer>()->bounds().size().y + padding) / 2;
    glow.transform()->setLocalPosition({ 0, y, -0.05f });
    icon.transform()->setLocalPosition({ 0, y, -0.1f });
}

Vector3 AdventureBookIntroMessage::GetIconTargetPosition() const
{
    const AdventureDisplay* display = GlobalGameObjects::AdventureDisplay();
    // Without a book the flight ends at the message itself.
    return display && display->GetBook() ? display->GetPositionVisible() : transform()->position();
}

Vector3 AdventureBookIntroMessage::UpdateScale(Vector3 defaultScale, float factor) const { return defaultScale * factor + Vector3::one() * (kScaleOnEdge * (1 - factor)); }

void AdventureBookIntroMessage::UpdateIcon(SceneObject& icon)
{
    // Comes first, as it makes the icon active before the trigger is set.
    ItemUnlockMessage::UpdateIcon(icon);
    if (auto* animator = icon.Get<Animator>())
        animator->SetTrigger("Tongue");
}

void AdventureBookIntroMessage::OnMessageFinished()
{
    SetBookVisible(true);
    TutorialSystem::ShowTutorial<AdventureBookIntroduction>();
}
