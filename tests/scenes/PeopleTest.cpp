#include "scenes/People.h"

#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

namespace {

TEST(People, AreAsStrongAndAsYoungAsTheCastSays) {
    Game game;
    Content content{game};
    Object& street = game.world.Add("Street");
    const struct {
        const char* name;
        float health;
        bool isChild, isSafe;
    } cases[] = {{"MobGirl_01", 100, false, false},
                 {"MobBoy_Child_102", 60, true, true},
                 {"KumityoMomogumi", 300, false, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        const auto who = std::ranges::find(content.cast.All(), each.name, &CastMember::objectName);
        const Object& person = AddCharacter(street, content, *who, {});
        game.Advance(0.02f);
        const auto& health = *person.Get<Health>();
        EXPECT_EQ(health.m_CurrentHealth, each.health);
        EXPECT_EQ(health.m_Muteki, each.isSafe);
        EXPECT_EQ(person.Get<CharacterStatus>()->isChild, each.isChild);
    }
}

} // namespace
