// GemsFacebookModule.h
// Gems for who likes the maker's page. They come when the player is back from it.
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
};
