// People who follow the player about, and those who idle near home.
#include "core/places/TownMap.h"
#include "engine/render/Camera.h"
#include "game/Centre.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/MobPeopleManager.h"
#include "npc/crowd/RandomWalk.h"

namespace {

// The places reach 50 m from their middles on each axis. The third point lies in neither: the
// housing ends at z = -50, the promenade begins at x = 250.
constexpr Vec3 kPromenade{300, 2, 100}, kHousing{60, 0, -100}, kSchool{80, 1, 95};

class CrowdTest : public CentreTest {
protected:
    CrowdTest() {
        using art::town::Volume;
        for (const auto& [name, middle] : {std::pair{"Yuhodo", kPromenade}, {"Jutaku", kHousing}})
            TownMap::Instance()->Add({name, middle - Vec3{50}, middle + Vec3{50}, Volume::Place});
        Object& asleep = game.world.Add("Templates");
        asleep.SetActive(false);
        Object& crowd = game.world.Add("Crowd");
        // Crowd and templates are inactive while the lists are filled. The crowd is woken when
        // complete; the templates stay asleep and serve as places, not as people.
        crowd.SetActive(false);
        auto& manager = crowd.Add<MobPeopleManager>();
        for (int i = 0; i < 3; ++i) {
            members.emplace_back(game.world.Add("Member", kHousing + Vec3{5.f * float(i), 0, 0}));
            members.back()->Add<CharacterAI>();
            manager.Mobs.emplace_back(members.back());
            for (auto& [at, templates] : {std::pair{kPromenade, &manager.AI_Yuhodo},
                                          std::pair{kHousing, &manager.AI_Jutaku}})
                templates->emplace_back(
                    asleep.AddChild("Place", at + Vec3{5.f * float(i), 0, 20}).Add<CharacterAI>());
        }
        crowd.SetActive(true);
    }
    void GoTo(Vec3 place) {
        player.SetPosition(place);
        Frames(60);
    }
    // Home is about 312 m from there, and the farthest template 22 m, at 10 and 20 m to the side.
    // So more than 100 means still at home and less than 30 means arrived.
    float FromPromenade(int member) {
        return Distance(members[size_t(member)]->Position(), kPromenade);
    }

    std::vector<Ref<Object>> members;
};

TEST_F(CrowdTest, ComesAlongToWhereThePlayerGoes) {
    GoTo(kPromenade);
    for (int i = 0; i < 3; ++i) EXPECT_LT(FromPromenade(i), 30);
    // No place contains this point, so the members must stay where the last one brought them.
    GoTo(kSchool);
    for (int i = 0; i < 3; ++i) EXPECT_LT(FromPromenade(i), 30) << "there is no place for it";
    GoTo(kHousing);
    for (int i = 0; i < 3; ++i) EXPECT_GT(FromPromenade(i), 100);
}

TEST_F(CrowdTest, WhoIsBusyOrBeforeThePlayersEyesComesLater) {
    Object& eye = game.world.Add("Eye", kHousing - Vec3{0, 0, 5});
    eye.Add<Camera>();
    auto& defender = *members[2]->Get<CharacterAI>();
    // Two reasons to stay behind, lifted one after the other: first the camera turns away, which
    // frees member 0 but not the defender, then the defence ends.
    defender.DefendHuman = true;
    GoTo(kPromenade);
    for (int i = 0; i < 3; ++i) EXPECT_GT(FromPromenade(i), 100) << i;
    eye.SetAngles({0, 180, 0});
    Frames(60);
    EXPECT_LT(FromPromenade(0), 30);
    EXPECT_GT(FromPromenade(2), 100);
    defender.DefendHuman = false;
    Frames(60);
    EXPECT_LT(FromPromenade(2), 30);
}

} // namespace
