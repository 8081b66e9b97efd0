// What comes and goes with the camera in the town.
#include "characters/CharacterStatus.h"
#include "core/places/Places.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/InTown.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "scenes/TownCamera.h"
#include "world/areas/EnterTriggerObjWarp.h"
#include "world/areas/EnterTriggerResources.h"

namespace {

// Moves the camera or the player about the town and checks what is there while a place is looked
// at and what is gone or hidden once the view leaves. Visit looks from a named volume, the test
// then examines the rooms, groups or animals belonging to it, and a look from this point at sea
// serves as being away. ExpectWellPlaced is the shared test of how furnishings stand. Separate
// tests follow an armour that moves while unseen and a pile of cartons that is walked into, and
// the last one compares NowPlace with the names in the town's plan.
constexpr Vec3 kAtSea{0, 50, -600};

class TownAreas : public TownCameraTest {
protected:
    // The name has to be that of a child of Volumes, as both lookups are dereferenced at once.
    Object& Volume(std::string_view name) { return *game.world.Find("Volumes")->Child(name); }
    void Visit(std::string_view volume) { LookFrom(Volume(volume).Position()); }

    // On a floor or a table, and neither in other furniture nor on a named point.
    void ExpectWellPlaced(const Object& group) {
        // The group is left out of the query so that a thing cannot count as its own floor or
        // collide with itself. It also means that a thing has to rest on the town and not on
        // another member of its group.
        const Query town{.mask = Layer::kGround, .ignore = &group};
        for (const auto& thing : group.Children()) {
            const Vec3 at = thing->Position();
            SCOPED_TRACE(testing::Message()
                         << thing->name << " " << at.x << " " << at.y << " " << at.z);
            EXPECT_FALSE(game.physics.OverlapSphere(at, 0.1f, town).empty()) << "it floats";
            const auto parts = thing->GetAllBelow<Collider>();
            // Takes the first collider that is not a trigger. A thing that has none, or whose
            // solid collider is switched off, takes up no room, so only the floating check applies
            // to it.
            const auto solid = std::ranges::find(parts, false, &Collider::IsTrigger);
            if (solid == parts.end() || !(*solid)->IsEnabled()) continue;
            const Bounds box = (*solid)->Bounds();
            // Shrunk to 0.8 so that merely touching the floor or a wall is no overlap: a side of 1
            // is tested as 0.8, which leaves 0.1 free at either end. For the named points below,
            // the box is instead grown by 0.3 on each side to keep some distance.
            EXPECT_TRUE(game.physics.OverlapBox(box.Center(), box.Size() * 0.8f, {}, town).empty());
            for (const auto& point : game.world.Find("Points")->Children())
                EXPECT_FALSE((Bounds{box.lo - 0.3f, box.hi + 0.3f}.Has(point->Position())))
                    << point->name;
        }
    }
};

TEST_F(TownAreas, TheGangsHouseAndTheCastleAreFurnishedForWhoComes) {
    ResoucesManager& manager = *ResoucesManager::Instance();
    // The lists are reached through pointers, so what is read after Visit is their content at that
    // moment and not a copy made beforehand.
    for (const auto& [name, rooms] :
         {std::pair{"YakuzaNaka", &manager.YakuzaObjs}, {"ShiroNaka", &manager.ShiroObjs}}) {
        Visit(name);
        ASSERT_EQ(rooms->size(), 4) << name;
        for (const Ref<Object>& room : *rooms) ExpectWellPlaced(*room->Child("Furnishings"));
        LookFrom(kAtSea);
        // A Ref turns false when its object is destroyed, so the rooms must really be gone, not
        // just hidden.
        for (const Ref<Object>& room : *rooms) EXPECT_FALSE(room);
    }
}

TEST_F(TownAreas, EachAreaShowsItsThingsWhileTheCameraIsInside) {
    // The key of an area is also the name of its volume, which is why it can be passed to Visit.
    for (const auto& [name, area] : System().places->Areas) {
        if (area.shown.empty()) continue;
        SCOPED_TRACE(name);
        Visit(name);
        for (const Ref<Object>& group : area.shown) {
            EXPECT_TRUE(group->IsActive());
            ExpectWellPlaced(*group);
        }
        LookFrom(kAtSea, 0, 3);
        // Unlike the rooms of the gang's house and the castle, these groups stay in the world and
        // are only switched off.
        for (const Ref<Object>& group : area.shown) EXPECT_FALSE(group->IsActive());
    }
    for (const EnterTriggerObjWarp* table : game.world.FindAll<EnterTriggerObjWarp>()) {
        LookFrom(table->object->Position());
        EXPECT_LT(Distance(table->Obj[0]->Position(), table->object->Position()), 0.01f);
        ExpectWellPlaced(*table->Obj[0]);
    }
}

TEST_F(TownAreas, AnimalsStrollOnTheirGroundWhileSomebodyIsNear) {
    for (const char* herd : {"Pasture", "Paddock", "CatPark"}) {
        SCOPED_TRACE(herd);
        Visit(herd);
        const auto& area = *Volume(herd).Get<EnterTriggerResources>();
        Live(20);
        // With an empty list the loops below would pass without checking a single animal.
        ASSERT_FALSE(area.objs.empty());
        float strolled = 0;
        for (size_t i = 0; i < area.objs.size(); ++i) {
            // The position comes from the object that carries CharacterStatus somewhere below the
            // animal's root, since that is the part expected to walk.
            const Vec3 at = area.objs[i]->GetBelow<CharacterStatus>()->object->Position();
            EXPECT_NEAR(at.y, area.Pos[i].y, 0.7f) << area.objs[i]->name;
            // objs and Pos run in parallel, so Pos[i] is the reference place for animal i. Height
            // is checked for each one, but the distance is summed over the herd: with 0, 0.5, 1
            // and 1 the sum of 2.5 passes although one animal stood still.
            strolled += Distance(at, area.Pos[i]);
        }
        EXPECT_GT(strolled, 2);
        LookFrom(kAtSea);
        for (const Ref<Object>& animal : area.objs) EXPECT_FALSE(animal);
    }
}

TEST_F(TownAreas, TheArmourInTheKeepChangesItsPlaceBehindOnesBack) {
    const Vec3 eye{-370, 45.5f, 535.5f};
    LookFrom(eye, 135);
    const Object& armour = *game.world.Find("KeepGhost(Clone)")->Below("Scene/ArmourRed");
    LookFrom(eye, 45);
    // Read while the camera is turned 90 degrees away, from 135 to 45. After turning back the
    // armour must be more than 5 away from here, yet still at the height of its floor.
    const Vec3 before = armour.Position();
    LookFrom(eye, 135);
    EXPECT_GT(Distance(armour.Position(), before), 5);
    EXPECT_NEAR(armour.Position().y, 43.9f, 0.02f);
}

TEST_F(TownAreas, CartonsInTheStoreFallOverWhenOneWalksIntoThem) {
    const auto& goods = System().places->Areas.at("ConvenienceSyohinCollHit2").goods;
    auto& player = *System().m_Character->Get<CharacterController>();
    // Yaw 180 faces the player towards negative z, and the wait gives the scene time to settle
    // before anything is measured.
    const auto stand = [&](Vec3 at) {
        player.SetPosition(at);
        player.SetRotation(Turned({0, 180, 0}));
        System().cameras->m_CameraController->ImmediatePosition();
        Live(2);
    };
    // A copy of the last carton's place, needed because the carton itself is about to move. The
    // first check shows that it does not sink or slide before being touched, so the later drop
    // must come from the walk.
    const Vec3 top = goods.back()->Position();
    stand({-14.8f, 0.15f, -22});
    EXPECT_LT(Distance(goods.back()->Position(), top), 0.05f) << "the pile stands by itself";
    game.input.SetAxis("Vertical", 1);
    Live(1.5f);
    game.input.SetAxis("Vertical", 0);
    // The player steps away and the cartons get time to come to rest. By then the last one must
    // lie more than 0.3 lower, none may have sunk into the floor, and none may still have a
    // RigidBody.
    stand({-5, 0.1f, -21});
    Live(3);
    EXPECT_LT(goods.back()->Position().y, top.y - 0.3f);
    for (const Ref<Object>& carton : goods) {
        EXPECT_GT(carton->Position().y, 0.05f);
        EXPECT_FALSE(carton->Get<RigidBody>());
    }
}

// The plan says in which district, room or house a point lies.
TEST_F(InTownTest, PointsAndVolumesLieInThePlacesOfTheirNames) {
    using enum PlaceID;
    // Rows are tried from the top and the first prefix that fits decides, so a longer name must
    // stand before a shorter one it begins with: SchlTukueIsuSetLOD1 would otherwise be taken for
    // SchlTukueIsuSet and expected in SchoolIn. Where a row lists several places, any one of them
    // will do.
    const std::pair<std::string_view, std::vector<PlaceID>> expected[] = {
        {"class_", {SchoolIn}},
        {"rika", {SchoolIn}},
        {"bijutsu", {SchoolIn}},
        {"hall2", {SchoolIn}},
        {"gym_", {SchoolGym}},
        {"campus", {SchoolOut, SchoolGround, SchoolBaseBall}},
        {"housing", {Jutaku}},
        {"sushi_", {Jutaku}},
        {"shop_", {Jutaku}},
        {"cafe_", {Jutaku}},
        {"kouban_", {Jutaku}},
        {"hosp_", {Jutaku}},
        {"shrine_", {Jutaku}},
        {"park", {Jutaku}},
        {"konbini_", {Convenience}},
        {"yuhodo", {Yuhodo}},
        {"canal", {Yuhodo}},
        {"grill_", {Yuhodo}},
        {"yuenchi", {Yuenchi}},
        {"swan_pond", {Yuenchi}},
        {"obake_", {Yuenchi}},
        {"teddy_", {Yuenchi}},
        {"castle", {Shiro}},
        {"palace", {Palace}},
        {"lake", {Mizuumi}},
        {"hotel_", {Mizuumi}},
        {"eel_", {Mizuumi}},
        {"farmland", {Mizuumi}},
        {"yak_", {None}},
        {"tower_", {None}},
        // Volumes, by their middles.
        {"SchlTukueIsuSetLOD1", {SchoolOut}},
        {"SchlTukueIsuSet", {SchoolIn}},
        {"SchlPool", {SchoolOut}},
        {"Pool", {SchoolOut}},
        {"GymDoor", {SchoolGym}},
        {"TrophyTrigger.ballet", {SchoolGym}},
        {"TrophyTrigger.marathon", {SchoolGround}},
        {"Soccer", {SchoolGround}},
        {"Oodama", {SchoolGround}},
        {"Segway", {SchoolGround}},
        {"Home", {Jutaku}},
        {"Susiya", {Jutaku}},
        {"Saisen", {Jutaku}},
        {"Police", {Jutaku}},
        {"EnterAreaConvenience", {Convenience}},
        {"Suiro", {Yuhodo}},
        {"Yuenchi", {Yuenchi}},
        {"BGM_Trigger_Yuenchi", {Yuenchi}},
        {"Event_Teddy", {Yuenchi}},
        {"Shiro", {Shiro}},
        {"Yakuza", {None}}};
    int checked = 0;
    const auto check = [&](const std::string& name, const std::string& where, Vec3 at) {
        const auto row =
            std::ranges::find_if(expected, [&](auto& r) { return where.starts_with(r.first); });
        // Names without a row are passed over silently and not counted.
        if (row == std::end(expected)) return;
        ++checked;
        EXPECT_TRUE(std::ranges::count(row->second, NowPlace(at, true)))
            << name << " in " << where << ": place " << int(NowPlace(at, true));
    };
    for (const auto& point : plan.points) check(point.id, point.in, point.at);
    for (const auto& volume : plan.volumes)
        if (volume.use == art::town::Volume::Area)
            check(volume.id, volume.id, Level(volume.lo + volume.hi) / 2);
    // Guards against an empty success: if the names in the plan changed, hardly any row would
    // match and the checks above would simply not run.
    EXPECT_GT(checked, 350);
}

} // namespace
