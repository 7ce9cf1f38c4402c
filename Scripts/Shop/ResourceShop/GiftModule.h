// GiftModule.h
// Who doesn't want to pay for a resource may ask friends for it: a present, and a button for each thing to do.
#pragma once

#include "Scripts/Shop/ResourceShop/ResourceShopModule.h"

class GiftModule : public ResourceShopModule
{
public:
    struct ModuleButton
    {
        std::string localeId;                           // a key
        Color backgroundColor;
        Ref<Material> material;                         // of the text
        std::string function;                           // what it does: "OnAskFriendClicked" or "OnGiveFriendClicked"

        static const RecordClass<ModuleButton> record;
    };

protected:
    void InitModule() override;

private:
    static const ComponentClass<GiftModule> registered;
    void AddButton(SceneObject& root, const ModuleButton& button, Vector2 area, Vector2 middle);
    void Press(const std::string& function);
    void OnAskFriendClicked();
    void OnGiveFriendClicked();

    float iconSize = 0.4f;                              // of the present; set in the template, like the next ones
    Ref<Sprite> present;
    Ref<Sprite> presentOutline;
    float gamePadSize = 0.2f;
    Vector2 gamePadOffset;                              // from the lower left corner
    Ref<Sprite> gamePadIcon;
    std::vector<ModuleButton> buttons;                  // from top to bottom
};
