// AdManager.h
// The banner at the top of the screen. Nobody fills it yet: it has a size only when somebody gives it one.
#pragma once

#include "Engine/Maths/Vector.h"

#include <string>

namespace kzutil
{
class AdManager
{
public:
    static AdManager* Instance();

    std::string GetModuleType(const std::string&) const { return ""; }         // no module fills it
    void RequestAd() {}
    void SetAdVisibility(bool visible) { mAdVisible = visible && mAdDimension.y > 0; }
    bool GetAdVisibility() const { return mAdVisible; }
    Vector2 GetAdDimension() const { return mAdDimension; }                     // pixels
    void SetAdDimension(Vector2 dimension) { mAdDimension = dimension; }

private:
    Vector2 mAdDimension;
    bool mAdVisible = false;
};
}
