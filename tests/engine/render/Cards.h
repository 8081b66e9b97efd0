// Graphics cards that exist only on paper, and an hour of play on each.
#pragma once

#include "engine/render/QualityFinder.h"

#include <cmath>
#include <string>
#include <vector>

struct Card {
    const char* name;
    float finest; // milliseconds for a quiet street in the best quality

    float Cost(const PictureQuality& q) const { // seconds
        const float pixels = q.resolution * q.resolution;
        const float share = 0.15f +
                            pixels * (0.2f + 0.2f * q.hasOcclusion + 0.05f * q.hasBloom +
                                      0.1f * (q.samples > 0) + 0.15f * (q.samples > 1)) +
                            (q.hasShadows ? 0.15f * float(q.shadowPixels) / 2048 : 0);
        return finest * share / 1000;
    }
};

inline std::string NameOf(const PictureQuality& q) {
    return q.samples > 1       ? "finest"
           : q.hasOcclusion    ? "fine"
           : q.resolution == 1 ? "plain"
           : q.hasShadows      ? "coarse"
           : q.samples         ? "simple"
                               : "coarsest";
}

struct Hour {
    std::vector<std::string> found; // after each minute
    int falls = 0, rises = 0;
};

// Each five minutes the player is somewhere else, and each minute something else keeps the computer
// busy for a second.
inline Hour PlayAnHour(const Card& card, float allowed = 1 / 30.f) {
    constexpr float kPlaces[] = {1, 1.4f, 1.1f, 1.6f, 1.2f};
    QualityFinder finder;
    Hour hour;
    for (float now = 0; now < 3600;) {
        const float usual = card.Cost(finder.Quality());
        const float busy = std::fmod(now, 60) > 50 && std::fmod(now, 60) < 51 ? 0.2f : 0;
        const float cost = usual * kPlaces[int(now / 300) % 5] * (1 + 0.1f * std::sin(now * 7));
        if (finder.Note(cost + busy, allowed))
            ++(card.Cost(finder.Quality()) < usual ? hour.falls : hour.rises);
        now += std::max(cost + busy, 0.5f);
        if (float(hour.found.size() + 1) * 60 <= now)
            hour.found.push_back(NameOf(finder.Quality()));
    }
    return hour;
}
