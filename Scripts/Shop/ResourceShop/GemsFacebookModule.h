// GemsFacebookModule.h
// Gems for who likes the maker's page. They come when the player is back from it, and only once.
#pragma once

#include "Scripts/Shop/ResourceShop/GemsModul.h"

class GemsFacebookModule : public GemsModul
{
public:
    static bool IsOffered();

protected:
    void InitModule() override;
    void OnClicked() override;

private:
    static const ComponentClass<GemsFacebookModule> registered;

    void ShowUsedLook();

    Ref<Sprite> backgroundClicked;                      // in place of everything else, for who likes it; set in the template
};
