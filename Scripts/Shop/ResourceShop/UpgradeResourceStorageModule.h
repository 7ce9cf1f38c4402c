// UpgradeResourceStorageModule.h
// Sells the next size of the shop's storage: it shows how much fits in now and then. The largest one is grey and has
// no price.
#pragma once

#include "Scripts/Shop/ResourceShop/ResourceShopModule.h"

class UpgradeResourceStorageModule : public ResourceShopModule
{
public:
    void UpdateModule() override;

protected:
    void InitModule() override;

private:
    static const ComponentClass<UpgradeResourceStorageModule> registered;

    void OnClicked();
    void AddTitle(SceneObject& root, Vector2 boxSize, bool isMaxed) const;
    void AddBar(SceneObject& root, float height, bool isMaxed) const;
    Routine Settle();
    Routine Pulse();

    float borderSize = 0.5f;                            // set in the template, like the next ones
    Color backgroundColor;
    float textHeightOffset = 0;                         // of the title, from the top of the box
    Ref<Sprite> barStretchBox;
    Vector2 barSize = { 1.6f, 0.3f };
    float barHeightOffset = 0;                          // from the middle of the box
    float iconSize = 0.4f;
    Ref<Sprite> arrow;
    float arrowHeight = 0.25f;

    float mPulseTime = 0;                               // seconds since it came, or changed
};
