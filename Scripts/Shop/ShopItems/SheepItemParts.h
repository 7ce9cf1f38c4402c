// SheepItemParts.h
// What the sources of the items for sheep have in common.
#pragma once

#include "Engine/Core/ComponentClass.h"
#include "Engine/Core/SceneObject.h"
#include "Scripts/Animation/Animations.h"
#include "Scripts/Challenge/ChallengeController.h"
#include "Scripts/Challenge/Checkmark.h"
#include "Scripts/Interact/InputHandlers/InputHandler.h"
#include "Scripts/Sheep/Flock/FlockSheep.h"
#include "Scripts/Sheep/ItemEffectController.h"
#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

// The body is here and not in ShopItemSheep.h, which so needs no includes for challenges. A source
// that calls it has to include this header, or the template can't be instantiated there.
template <class Challenge> void ShopItemSheep::ReportChallenge(const InputHandler& sheep)
{
    ChallengeController::OnChallengeProgress<Challenge>(sheep.transform()->position() + Checkmark::OFFSET_SHEEP);
}
