/*
 * Each frame this decides whether the button may be seen, switches its collider to match and asks
 * the counters of resources for its place. The number of incoming requests arrives through an
 * event of the RequestDisplay on the same object and is kept for the next Update. IsVisible lets
 * others read the last decision without a reference to this object.
 */
#include "Scripts/Social/RequestPositionHandler.h"

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Engine/Physics/Collider.h"
#include "Engine/Text/TextBox.h"
#include "Scripts/General/GlobalGameObjects.h"
#include "Scripts/General/ScreenHelper.h"
#include "Scripts/General/StateHandler.h"
#include "Scripts/Menu/Popups/PopupQueue.h"
#include "Scripts/Social/RequestDisplay.h"
#include "Scripts/World/ResourceSystem/ResourceDisplay.h"

const ComponentClass<RequestPositionHandler> RequestPositionHandler::registered = ComponentClass<RequestPositionHandler>("RequestPositionHandler")
    .Field("inScreenOffset", &RequestPositionHandler::mInScreenOffset)
    .Field("counter", &RequestPositionHandler::mCounter);

bool RequestPositionHandler::IsVisible()
{
    const auto* handler = RequestDisplay::instance ? RequestDisplay::instance->Get<RequestPositionHandler>() : nullptr;
    return handler && handler->mIsVisible;
}

void RequestPositionHandler::Start()
{
    mCollider = Get<Collider>();
    transform()->setPosition(ScreenHelper::GetScreenUpperRightCorner(false, true));
    Get<RequestDisplay>()->RequestCountChanged.Add(this, &RequestPositionHandler::OnRequestCountChanged);
}

void RequestPositionHandler::OnRequestCountChanged(int, int, int incoming)
{
    mRequestCount = incoming;
    if (!mCounter)
        return;
    // One request needs no number: 1 hides the badge, 2 to 9 are written out, and 12 becomes "9+".
    mCounter->setActive(incoming >= 2);
    // The badge may just have been switched off, so inactive children are searched too.
    mCounter->InChildren<TextBox>(Inactive::Include)->setText(incoming < 10 ? std::to_string(incoming) : "9+");
}

// Out of the way of every dialog but its own and the shop that opens from the counters above it.
bool RequestPositionHandler::ShouldBeVisible() const
{
    const StateHandler* states = GlobalGameObjects::StateHandler();
    const bool isFree = !PopupQueue::currentlyOpenPopupParameters() || PopupQueue::IsOpenWith<PopupQueue::PopupResourceShopParameters>()
        || PopupQueue::IsOpenWith<PopupQueue::PopupGoogleGiftOverviewParameters>();
    return mRequestCount > 0 && isFree && states && states->GetState() == StateHandler::State::Game;
}

void RequestPositionHandler::Update()
{
    mIsVisible = ShouldBeVisible();
    if (mCollider)
        mCollider->setEnabled(mIsVisible);
    // The offset is taken off before the call and put back afterwards. Left in, it would be
    // counted again in every frame.
    if (const ResourceDisplay* counters = GlobalGameObjects::ResourceDisplay())
        transform()->setPosition(counters->GetPositionBeneathResourceDisplays(transform()->position() - mInScreenOffset, mIsVisible) + mInScreenOffset);
}
