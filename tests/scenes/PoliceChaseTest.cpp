// What comes with a siren once an officer is down.
#include "Town.h"
#include "characters/RagdollGenerater.h"
#include "core/places/TownMap.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/school/StudentManager.h"
#include "vehicles/CarHealth.h"
#include "vehicles/Siren.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/police/AgentPolice.h"

namespace {

class PoliceChaseTest : public TownTest {
protected:
    Object& player = *System().m_Character;
    PoliceManager& police = *PoliceManager::Instance();
    Object& car = *police.PatoCars[0];

    void SendFromPoliceBox() {
        car.Get<AgentPolice>()->SendAfter(player, &PointNamed("SpawnPointKoban[0]"));
    }
    bool IsDown() const { return player.Get<RagdollGenerater>()->isRagDoll; }
    float Away() const { return Distance(car.Position(), player.Position()); }
};

using PoliceChaseSlow = PoliceChaseTest;

// Every 25 metres of the quarter's streets.
std::vector<Vec3> StreetSpots() {
    std::vector<Vec3> spots;
    for (const float z : {-16.f, -74.f, -130.f, -204.f})
        for (float x = 20; x < 238; x += 25) spots.push_back({x, 0.2f, z});
    for (const float x : {62.f, 110.f, 172.f})
        for (float z = -5; z > (x == 62 ? -220 : -125); z -= 25) spots.push_back({x, 0.2f, z});
    return spots;
}

TEST_F(PoliceChaseSlow, ACarFromThePoliceBoxReachesEveryStreetOfTheQuarter) {
    std::string failed;
    for (const Vec3 spot : StreetSpots()) {
        car.SetActive(false);
        Put(spot, 0);
        SendFromPoliceBox();
        float stuck = 0, longest = 0, seconds = 0;
        Vec3 at = car.Position();
        for (; seconds < 90 && Away() > 4 && !IsDown(); seconds += 0.1f) {
            Frames(3);
            stuck = Distance(car.Position(), at) > 2 ? 0 : stuck + 0.1f;
            if (stuck == 0) at = car.Position();
            longest = std::max(longest, stuck);
        }
        std::printf("%4.0f %4.0f: %4.1f s, stuck %4.1f s, %5.1f m away, car %.0f %.0f\n", spot.x, spot.z, seconds,
                    longest, Away(), car.Position().x, car.Position().z);
        if (seconds >= 90 || longest > 10)
            failed += " (" + std::to_string(int(spot.x)) + ", " + std::to_string(int(spot.z)) + ")";
    }
    EXPECT_EQ(failed, "");
}

} // namespace
