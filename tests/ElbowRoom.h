// Who stands closer together than chatting people do: arms would go through the neighbour. Asked
// now and then, it names those of them who have stood like that since it was last asked.
#pragma once

#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"

#include <map>
#include <string>
#include <vector>

class ElbowRoom {
public:
    struct Pair {
        const CharacterAI *one, *other;
        float apart;
    };
    std::vector<Pair> TooClose(const Game& game) {
        constexpr float kRoom = 0.85f, kStorey = 1.5f; // metres
        std::vector<const CharacterAI*> still;
        for (const CharacterAI* who : game.world.FindAll<CharacterAI>())
            if (HasStood(*who)) still.push_back(who);
        std::vector<Pair> pairs;
        for (size_t i = 0; i < still.size(); ++i)
            for (size_t j = 0; j < i; ++j) {
                const Vec3 way = still[j]->object->Position() - still[i]->object->Position();
                if (Length(Level(way)) < kRoom && std::abs(way.y) < kStorey)
                    pairs.push_back({still[i], still[j], Length(Level(way))});
            }
        return pairs;
    }

private:
    bool HasStood(const CharacterAI& who) {
        constexpr float kStill = 0.05f; // metres
        const CharacterStatus* status = who.m_CharacterStatus.Get();
        const Vec3 at = who.object->Position(), before = std::exchange(places_[&who], at);
        return Distance(at, before) < kStill && who.IsAlive() && !who.isSleepDiss && status &&
               !status->isAnimal && HasFreeHands(*who.object);
    }

    std::map<const CharacterAI*, Vec3> places_;
};
