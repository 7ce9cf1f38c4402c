// ItemSetHat.h
// Puts a hat on a sheep, or takes it off.
#pragma once

#include "Scripts/Animation/AnimatedSprite.h"
#include "Scripts/Sheep/HatSpriteProvider.h"
#include "Scripts/Shop/ShopItems/ShopItemSheep.h"

class ItemSetHat : public ShopItemSheep
{
protected:
    void UseItem(InputHandler& sheep) override;
    bool CanBeUsedOn(const InputHandler& target) const override;
    bool WakesSleepers() const override { return false; }

private:
    static const ComponentClass<ItemSetHat> registered;

    HatSpriteProvider::Hat hat{};       // these are set in the template
    AnimatedSprite::HatType type = AnimatedSprite::HatType::kNone;
    std::string soundName;                                 // of the group "Hats"; may be none
};
