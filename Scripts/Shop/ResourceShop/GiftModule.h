// GiftModule.h
// Who doesn't want to pay for a resource may ask friends for it.
#pragma once

#include "Scripts/Shop/ResourceShop/GemsModul.h"

class GiftModule : public GemsModul
{
protected:
    void OnClicked() override;

private:
    static const ComponentClass<GiftModule> registered;
};
