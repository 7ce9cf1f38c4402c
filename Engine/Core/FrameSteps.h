// FrameSteps.h
// The order in which components get their Update and their AfterUpdate in each frame, from top to bottom. A class
// names its steps where it registers itself: .Order(UpdateStep::kStates).AfterOrder(AfterUpdateStep::kStates).
// Within a step the oldest component comes first. What happens between the two is in Engine::Step.
#pragma once

namespace UpdateStep
{
constexpr int kClock = -1000;               // the real time that the others ask for
constexpr int kServiceMessages = -901;      // what the services' libraries have to tell
constexpr int kServices = -900;             // and the device around them
constexpr int kInput = -100;                // presses: what the player does shows in the same frame
constexpr int kOthers = 0;                  // everybody who names no step
constexpr int kRides = 10;                  // what carries riders, when it has moved itself
constexpr int kPlans = 100;                 // creatures decide,
constexpr int kStates = 110;                // do it
constexpr int kMovers = 120;                // and go on
}

namespace AfterUpdateStep
{
constexpr int kOthers = 0;
constexpr int kNeeds = 100;                 // how creatures feel
constexpr int kCollisions = 110;            // what they bumped into
constexpr int kStates = 120;                // what they make of it
constexpr int kMovers = 130;                // where that leaves them
constexpr int kLooks = 140;                 // and how it looks
constexpr int kGroundMeshes = 200;          // shadows and light on the ground: now everything has its place
}
