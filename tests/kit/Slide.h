// Do feet slide over the ground?
#pragma once

#include "engine/Game.h"
#include "engine/objects/Object.h"

#include <algorithm>
#include <string_view>
#include <vector>

// Metres a second at which a foot moves while it is down and its owner goes straight ahead.
inline float SlideOf(std::string_view foot, Object& owner, float speed) {
    constexpr float frame = 0.005f;
    const Object& sole = *owner.Below(foot);
    std::vector<Vec3> places;
    for (int i = 0; i < 400; ++i) {
        owner.SetPosition(owner.Position() + Vec3{0, 0, speed * frame});
        Game::Instance().Advance(frame);
        if (i >= 200) places.push_back(sole.Position());
    }
    const auto byHeight = [](Vec3 a, Vec3 b) { return a.y < b.y; };
    const auto [low, high] = std::ranges::minmax_element(places, byHeight);
    const float ground = Blend(low->y, high->y, 0.03f);
    float way = 0, seconds = 0;
    for (size_t i = 1; i < places.size(); ++i)
        if (places[i].y < ground) way += places[i].z - places[i - 1].z, seconds += frame;
    return way / seconds;
}
