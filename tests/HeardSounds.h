// The names of all sounds that the game begins from now on.
//   const HeardSounds heard(game);
//   ...
//   EXPECT_TRUE(heard.Has("StrawHit"));
#pragma once

#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "kit/sounds/GameClips.h"

#include <set>

class HeardSounds {
public:
    explicit HeardSounds(Game& game) {
        game.audio.SetClips(
            {.knows = [names =
                           names_](std::string_view name) { return names->emplace(name), true; },
             .make = GameClips().make});
    }
    bool Has(std::string_view name) const { return names_->contains(name); }

private:
    using Names = std::set<std::string, std::less<>>;
    const std::shared_ptr<Names> names_ = std::make_shared<Names>();
};
