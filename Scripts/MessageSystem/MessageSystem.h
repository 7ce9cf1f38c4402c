// MessageSystem.h
// Banners that tell the player what is new. There are none yet: messages are dropped.
#pragma once

#include "Scripts/Shop/IIconSupplier.h"

#include <vector>

class ItemUnlockMessage;

class MessageSystem
{
public:
    void Pause() {}                             // each is one request, and ends with its own Unpause
    void Unpause() {}
    template <class T> void ShowMessage(const std::vector<SceneObject*>& /*icons*/) {}
};
