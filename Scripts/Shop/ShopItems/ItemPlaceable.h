// ItemPlaceable.h
// An item that the player puts onto the pasture: first a preview is moved to its spot, then it is bought.
#pragma once

#include "Scripts/Shop/ShopItem.h"

class Mesh;

class ItemPlaceable : public ShopItem
{
public:
    // The target is the preview, and where it stands now the thing comes to stand. The fail callback hears when the
    // player doesn't want to pay; a locked item calls nobody.
    virtual void ActivateItem(InputHandler* target, const Action& successCallback, const Action& failCallback);
    void ActivateItem(InputHandler* target, bool isForFree) override;
    int GetHighlightBitMask() const override { return 0; }

    // A new thing arrives with a short bounce and, if wanted, in a shower of sparks.
    static Routine Bounce(Ref<SceneObject> object, bool showHappyStars, Ref<Mesh> mesh);
    static void SpawnHappyStars(const SceneObject& object, Mesh* mesh);

protected:
    // Puts it there, and tells how many came to stand.
    virtual int Place(InputHandler& target, Vector3 position);
    static float GetRange(const InputHandler& target);      // of what works around its spot

private:
    static const ComponentClass<ItemPlaceable> registered;
};
