// GemsFreeModule.h
// Gems for who looks at offers. It waits until their wall is closed again.
#pragma once

#include "Scripts/Shop/ResourceShop/GemsModul.h"

class GemsFreeModule : public GemsModul
{
protected:
    void InitModule() override;
    void OnClicked() override;
    std::string GetTitle() const override;

private:
    static const ComponentClass<GemsFreeModule> registered;
    void OnOfferwallClosed() { SetWaiting(false); }

    std::string title;                                  // a key; set in the template
};
