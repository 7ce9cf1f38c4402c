// DiscountManager.h
// Sometimes an item of the shop costs less for a while. Nothing does yet.
#pragma once

class DiscountManager
{
public:
    void UpdateDiscountTimer(bool /*shouldUpdate*/) {}          // each stop ends with its own start
};
