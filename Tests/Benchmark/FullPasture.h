// FullPasture.h
// The real game with a full pasture: so many sheep, props and clouds, spread over it.
#pragma once

#include "Tests/Play/Player.h"

class FullPasture
{
public:
    struct Things
    {
        int64_t sheep = 55;
        int64_t props = 500;
        int64_t clouds = 20;
    };
    explicit FullPasture(const Things& things, const Player::Start& start = {});
    FullPasture() : FullPasture(Things()) {}
    ~FullPasture();

    Player player;
};
