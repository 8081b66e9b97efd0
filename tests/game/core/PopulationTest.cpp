/*
 * Checks who disappears when the player hides groups of townspeople. An option acts on its own
 * group, while switching the crowd off also takes the main character who is not played. MakeGroups
 * has to run first, as it provides the groups that are looked at, and changes show after a frame.
 */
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

TEST_F(PopulationTest, TheOtherMainCharacterGoesWithTheCrowdAndComesBack) {
    game.world.Add("Settings").Add<SettingManager>();
    Population& people = *Population::Instance();
    people.MakeGroups(game.world.Add("Townspeople"));
    Object& boy = game.world.Add("Haruto");
    system.ChangeCharacter[0] = boy;
    // Hides the boy too, since he is in the list of main characters but not the one played.
    people.IsCrowdOff = true;
    Frames(1);
    EXPECT_FALSE(boy.IsActive());
    EXPECT_FALSE(people.Chara_MobAll->IsActive());
    // Now the roles are exchanged: the boy appears although the crowd is still off, and the former
    // player goes.
    system.ChangeSelectCharacter(0, true);
    Frames(1);
    EXPECT_TRUE(boy.IsActive()) << "but never who is played";
    EXPECT_FALSE(player.IsActive());
    people.IsCrowdOff = false;
    Frames(1);
    EXPECT_TRUE(player.IsActive() && people.Chara_MobAll->IsActive());
}
