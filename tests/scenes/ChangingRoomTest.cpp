// Whoever changes is seen beside the window with the clothes, wherever they stand in the room.
#include "Town.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/ChangeClothTrigger.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "npc/actions/Steps.h"
#include "npc/school/OwnClothes.h"

namespace {

class ChangingRoomTest : public TownTest {
protected:
    // Of head and knees: in front of the window, and nothing between.
    bool IsSeen() {
        // The clothes cover what lies to the right of this, so only x from 0 to 800 counts as
        // visible, over the full height of 720.
        constexpr float kWindow = 800; // units
        const Camera& camera = *game.visibility.Main();
        const Object& player = *System().m_Character;
        const float head = player.Get<CharacterStatus>()->Headtrm->Position().y;
        for (const float height : {head, player.Position().y + 0.5f}) {
            Vec3 part = player.Position();
            part.y = height;
            const Vec3 at = camera.ScreenPoint(part);
            // Behind the camera, at z of 0 or less, x and y would tell nothing. The player is left
            // out of the line test, or their own body could block the view.
            if (at.z <= 0 || at.x < 0 || at.x > kWindow || at.y < 0 || at.y > 720 ||
                game.physics.Linecast(camera.object->Position(), part,
                                      {.mask = Layer::kGround, .ignore = &player}))
                return false;
        }
        return true;
    }
};

TEST_F(ChangingRoomTest, TheWindowHidesNobody) {
    const Object& player = *System().m_Character;
    for (ChangeClothTrigger* room : game.world.FindAll<ChangeClothTrigger>()) {
        if (room->Offer) continue;
        const Bounds space = room->object->Get<Collider>()->Bounds();
        int spots = 0;
        // A grid of steps of 1.1 that begins 0.3 inside the wall: in a room from 0 to 3 it tries
        // 0.3, 1.4 and 2.5.
        for (float x = space.lo.x + 0.3f; x < space.hi.x; x += 1.1f)
            for (float z = space.lo.z + 0.3f; z < space.hi.z; z += 1.1f) {
                const Vec3 spot{x, space.lo.y + 0.1f, z};
                const Vec3 middle = spot + Vec3{0, 0.9f, 0};
                // Leaves out spots where a body would be stuck in furniture or walls.
                if (!game.physics.OverlapSphere(middle, 0.3f, {.mask = Layer::kGround}).empty())
                    continue;
                // Turns the player 70 degrees further at each spot, to 70, 140, 210 and so on, so
                // the view is tried from many sides.
                Put(spot, float(++spots) * 70);
                ChangeClothCanvasManager::Instance()->Show(*player.Get<CharacterStatus>());
                Frames(30);
                EXPECT_TRUE(IsSeen()) << room->object->name << " " << x << " " << z;
                game.layers.Push(ui::Key::Back, ui::Device::Gamepad);
                Frames(3);
            }
        // Without this a room whose spots were all left out would pass unseen.
        EXPECT_GT(spots, 5) << room->object->name;
    }
}

TEST_F(ChangingRoomTest, GuestsOfTheBathPutOnItsYukataAndItsKeeperHasHerOwn) {
    const Object& room = *game.world.Find("Volumes")->Child("ChangeCloth_Sento");
    const Vec3 middle = room.Get<Collider>()->Bounds().Center();
    const Vec3 inside{middle.x, room.Get<Collider>()->Bounds().lo.y + 0.1f, middle.z};
    Put(inside + Vec3{0, 0, -6}, 0);
    // Both walk into the same room, and only the second may come out in the clothes of the place.
    for (const auto& [name, changes] :
         {std::pair{"MobGirl_Sento_140", false}, {"MobMan_Pan_147", true}}) {
        Object& who = *game.world.Find(name, Among::All);
        who.SetActive(true);
        who.Get<CharacterAI>()->MoveWithNavMesh(inside);
        Frames(10);
        EXPECT_EQ(who.Get<CharacterAI>()->isClothOfPlace, changes) << name;
    }
}

TEST_F(ChangingRoomTest, WhoeverHasBeenInTheBathWearsAgainWhatThePlayerPickedForThem) {
    Object& guest = *game.world.Find("MobGirl_20", Among::All);
    auto& mind = *guest.Get<CharacterAI>();
    const auto middleOf = [this](const char* volume) {
        return game.world.Find("Volumes")->Child(volume)->Get<Collider>()->Bounds().Center();
    };
    const Vec3 room = middleOf("ChangeCloth_Sento"), door = middleOf("ResetCloth_Sento");
    guest.SetActive(true);
    mind.ChangeCloth(Cloth::MadoshiMajo, false);
    // The order is the point. The first pass through the door must leave the costume alone, the
    // room then gives the yukata, and the second pass through the door brings the costume back
    // rather than the guest's own clothes.
    for (const auto& [place, cloth] :
         {std::pair{door, Cloth::MadoshiMajo}, {room, Cloth::Yukata}, {door, Cloth::MadoshiMajo}}) {
        Put({place.x, 0.4f, place.z + 3}, 180);
        mind.MoveWithNavMesh({place.x, 0.4f, place.z});
        Frames(10);
        // Worn names the clothes now on the body, whoever chose them.
        EXPECT_EQ(mind.Worn(), cloth);
    }
}

TEST_F(ChangingRoomTest, SportsEndWhatThePlayerPickedForAPupil) {
    constexpr Vec3 kTrack{120, 0.1f, 112}, kStreet{82, 0.1f, -60};
    Object& pupil = *game.world.Find("MobGirl_20", Among::All);
    auto& mind = *pupil.Get<CharacterAI>();
    pupil.SetActive(true);
    mind.ChangeCloth(Cloth::MadoshiMajo, false);
    mind.MoveWithNavMesh(kTrack);
    ChangeInto(mind, Cloth::Gym);
    EXPECT_EQ(mind.Worn(), Cloth::Gym);
    // Away from the track the gym clothes come off. What follows them is the usual dress, so the
    // costume picked before sports is forgotten, unlike after the bath.
    mind.MoveWithNavMesh(kStreet);
    LeaveClothesThere(mind);
    EXPECT_EQ(mind.Worn(), UsualClothes(mind));
}

} // namespace
