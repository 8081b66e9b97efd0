#include "core/population/Population.h"

#include "../Centre.h"
#include "persistence/settings/SettingManager.h"

using PopulationTest = CentreTest;

TEST_F(PopulationTest, AnOptionHidesItsGroupAlone) {
    SettingManager& settings = game.world.Add("Settings").Add<SettingManager>();
    Population& people = *Population::Instance();
    people.MakeGroups(game.world.Add("Townspeople"));
    settings.GirlsON = false;
    Frames(1);
    EXPECT_FALSE(people.CharacterGirls->IsActive());
    EXPECT_TRUE(people.CharacterBoys->IsActive());
    settings.GirlsON = true;
    Frames(1);
    EXPECT_TRUE(people.CharacterGirls->IsActive());
}
