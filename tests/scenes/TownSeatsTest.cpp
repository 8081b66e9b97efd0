#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "kit/characters/CharacterController.h"

namespace {

using TownSeatsSlow = TownTest;

TEST_F(TownSeatsSlow, FromEverySeatOneGetsUpOntoTheFloor) {
    Object& player = *System().m_Character;
    auto& body = *player.Get<CharacterController>();
    Sit& sit = *player.Get<Sit>();
    int tried = 0;
    for (const auto& place : game.world.Find("Seats")->Children()) {
        const Vec3 floor = place->Position();
        body.SetPosition(floor);
        sit.SetSitObject(place->GetBelow<SitObject>());
        if (!body.TryStartAbility(sit)) continue; // a guest sits there
        ++tried;
        for (int i = 0; i < 50 && !sit.SatOnFlag; ++i) Live(0.1f, 0.1f);
        ASSERT_TRUE(sit.SatOnFlag) << place->name;
        sit.StopAbility();
        Live(0.3f, 0.1f);
        EXPECT_LT(player.Position().y, floor.y + 0.25f)
            << place->name << " at " << player.Position().x << ' ' << player.Position().z;
    }
    EXPECT_GT(tried, 1000);
}

} // namespace
