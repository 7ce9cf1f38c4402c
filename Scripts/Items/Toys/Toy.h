// Toy.h
// A prop that sheep ride: the seesaw, the swing, the trampoline, the sledge. The toy owns what moves and carries its
// riders; a rider runs the toy's state (StateUseToy), which shows the sheep and ends the ride.
//
// Well-timed taps make the most of a toy. Their results are counted by cycles: a landing, half a swing, a jump.
#pragma once

#include "Engine/Core/Event.h"
#include "Scripts/Interact/Highlightable.h"
#include "Scripts/Items/SheepTargetProp.h"

#include <array>

class LongPressable;

class Toy : public SheepTargetProp, public Highlightable
{
public:
    enum class TapState
    {
        kSuccess = 0,
        kFail = 1,
        kSuccessAndFail = 2,
        kNoInput = 3,
    };

    // One that can be used right now.
    static std::optional<TargetedItem<Toy>> FindClosestToy(float radius, Vector3 position, const IItemUser* itemUser);

    virtual bool HasFreeSeat() const = 0;
    bool CanBeUsed(Vector3 position) const override;
    virtual Vector3 GetPositionToPlay(Vector3 userPosition) const;      // where a user gets on
    int GetHighlightMask() const override;                  // a carried sheep sees only what it can use

    Event<> OnToyUsed;                                      // the first rider got on
    Event<> OnToyFree;                                      // the last one got off

    void SetTapState(TapState tapState);                    // a judged tap
    void CaptureAnalyticsState();                           // a cycle is over
    void LogAnalyticsEvents(const std::string& eventIdentifier, bool aborted);      // a ride is over
    static void ShowHit(bool isGood, Vector3 place, int particles = 25);            // how well the player did

protected:
    // A ridden toy isn't picked up. A press allows it again at its end, so say it in every frame.
    void AllowLongPress(bool allow) const;
    void WearOut(float fractionOfUse) const;
    Vector3 OnGround(float x, float z) const;

private:
    static const ComponentClass<Toy> registered;

    int Percentage(TapState tapState) const;

    TapState mTapState = TapState::kNoInput;                // of the present cycle
    struct AnalyticsTracking
    {
        std::array<int, 4> mAmountsPerState{};              // by TapState
        int mCount = 0;
    };
    AnalyticsTracking mAnalyticsTracking;
};
