// Somebody who gets onto everything that rolls, trots or flies, drives it into whatever is there,
// and meanwhile does all that can be done in the town. For more of it:
//   MONKEY_SEED=7 MONKEY_STEPS=2000 build/release/tests/test-scenes
//   --gtest_filter=RidersMonkeySlow.*
#include "actions/Aboard.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "core/controls/Controls.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleInput.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/monkey/Order.h"
#include "scenes/monkey/Whims.h"
#include "vehicles/CarHealth.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/BikeSounds.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/flight/Fly.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/segway/SegwayController.h"
#include "vehicles/segway/SegwayRide.h"

namespace {

// Bounds for the height of things, handed to FaultsIn.
constexpr float kSeaBed = -21, kSky = 250; // metres

// Does random things and then compares what the game's parts say about the same ride: buttons,
// view, sounds, the vehicle's own flags and the abilities of those who sit on it. Wrong() changes
// nothing and fails nothing; the test decides which findings count.
class RidersMonkeySlow : public WhimsTest {
protected:
    RidersMonkeySlow() : WhimsTest(OnTheRoad()) {}

    // Looks for drivers below the car in the object tree, so it holds as long as drivers hang
    // there.
    static bool IsDriven(const Object& car) { // by anybody
        return std::ranges::any_of(car.GetAllBelow<DriveVehicle>(Among::All),
                                   [](const DriveVehicle* each) { return each->m_Active; });
    }
    // What is wrong with the player, in a moment without windows.
    std::vector<std::string> Wrong() {
        std::vector<std::string> wrong = FaultsIn(game, kSeaBed, kSky);
        // Notes a finding instead of failing, since the test looks a second time before it
        // believes one.
        const auto expect = [&](bool isSo, const std::string& what) {
            if (!isSo) wrong.push_back(what);
        };
        Object& player = Player();
        const auto* drive = Active<DriveVehicle>();
        const auto* bike = Active<RideBike>();
        const auto* segway = Active<SegwayRide>();
        // Cars and bikes share their buttons, their dial and their view. A segway or a horse
        // leaves the walker's view on, so it does not count here.
        const bool drives = drive || bike;
        const Object* vehicle = VehicleOf(player);
        expect(!drives || vehicle, "drives nothing");
        const Controls& controls = *System().controls;
        expect(game.time.Scale == 1, "time stands still");
        expect(controls.AreGiven(), "no controls");
        // For the dead the clock, the controls and the general faults are enough; the rest holds
        // for the living.
        if (!player.Get<Health>()->IsAlive()) return wrong;

        // Buttons and displays.
        using enum Layout;
        const Layout layout = controls.CurrentLayout();
        // Compared both ways: the car's buttons without a car are as wrong as a car without them.
        expect(drives == (layout == Car), "wrong buttons for a car");
        expect(bool(segway) == (layout == Segway), "wrong buttons for a segway");
        // The dial may not exist yet, which is fine. If it does, it shows exactly while one
        // drives, unless the player has hidden the displays.
        const ui::Widget* dial = game.layers.Find("speed");
        expect(!dial || dial->active == (drives && !SettingManager::Chosen().HideUIFlag),
               "speedometer");

        // View.
        Object& eye = *System().cameras->m_CameraController->object;
        // Both controllers sit on the one camera object and would fight over it, so just one may
        // be enabled: this one when driving, the walker's otherwise.
        const auto* view = eye.Get<VehicleCameraController>();
        expect(view->IsEnabled() == drives, "view of a vehicle: " + std::to_string(drives));
        expect(System().cameras->m_CameraController->IsEnabled() == !drives, "view of a walker");
        expect(!drives || view->target == vehicle, "looks at another vehicle");
        const float away = Distance(eye.Position(), player.Position());
        // Vehicles are large and fast, so their view may hang back as far as 60 m; a walker's may
        // not reach 15.
        expect(away < (drives ? 60 : 15), "view is " + TextOf(away) + " m away");
        const auto& mind = *player.Get<CharacterAI>();
        expect(player.IsActive() && mind.Mesh->IsActive(), "is invisible");
        expect(drives || mind.m_IsRendered->_isRendered, "is out of view");

        // Who drives what.
        for (const VehicleInput* each : game.world.FindAll<VehicleInput>())
            expect(each->IsEnabled() == (drive && each->object == vehicle),
                   each->object->name + " is steered wrongly");
        // Unlike steering, which is the player's alone, the engine may be heard under other
        // drivers too.
        for (const VehicleAudio* each : game.world.FindAll<VehicleAudio>())
            expect(each->IsEnabled() == IsDriven(*each->object),
                   each->object->name + " sounds wrongly");
        // The bike's own flag has to agree with the ability: set on the one the player rides, off
        // on those standing about.
        for (const BikeControl* each : game.world.FindAll<BikeControl>())
            expect(each->activeControl == (bike && each->object == vehicle),
                   each->object->name + " is ridden wrongly");
        for (const BikeSounds* each : game.world.FindAll<BikeSounds>())
            expect(each->IdleEngine->IsPlaying() == (bike && each->object == vehicle),
                   each->object->name + " sounds wrongly");
        for (const SegwayController* each : game.world.FindAll<SegwayController>()) {
            // Without a rider this is null, and the two checks that follow pass.
            const auto* rider =
                each->RidingCharacter ? each->RidingCharacter->Get<SegwayRide>() : nullptr;
            expect(!each->RidingCharacter || (rider && rider->m_Active), "segway without rider");
            expect(!each->RidingCharacter || each->RidingCharacter == &player, "segway of another");
            expect(each->object->Get<AudioSource>()->IsPlaying() == bool(each->RidingCharacter),
                   "segway hums wrongly");
        }
        // Horse and rider each remember the ride. If just one side forgets, the horse counts as
        // taken for good or can be mounted twice.
        for (const RideableObject* each : game.world.FindAll<RideableObject>()) {
            bool hasRider = false;
            for (const Ride* ride : game.world.FindAll<Ride>(Among::All))
                hasRider |= ride->m_Active && ride->m_RideableObject == each;
            expect(each->isRiding == hasRider, each->object->name + " waits for nobody");
        }
        for (const Sit* sit : game.world.FindAll<Sit>()) {
            if (!sit->m_Active || !sit->m_SitObject) continue;
            // The furniture tells better what one sits in; a seat without any stands for itself.
            const Object* seat = sit->m_SitObject->Furniture ? sit->m_SitObject->Furniture.Get()
                                                             : sit->m_SitObject->object.Get();
            const bool isVehicle = seat->GetAbove<CarHealth>() || seat->GetAbove<RideableObject>();
            // Companions may sit in a vehicle while the player's has seats for them. Otherwise a
            // sitter there has been left behind.
            if (isVehicle && !SeatsForCompanions(player))
                wrong.push_back(sit->object->name + " is stuck in " + seat->name);
        }
        const bool isOnFoot = SituationsOf(player).empty();
        // A limp body may lie half in a wall, so it is let off until it has got up.
        if (isOnFoot && !player.Get<RagdollGenerater>()->isRagDoll) {
            const Query solid{.mask = Layer::kGround, .ignore = &player};
            const Vec3 at = player.Position();
            const float size = player.WorldScale().y;
            // The box has a fixed height of about a metre above the feet, which fits a body of
            // normal size. For the shrunk and the grown it would meet the wrong things.
            if (size > 0.8f && size < 1.2f)
                for (const Collider* wall :
                     game.physics.OverlapBox(at + Vec3{0, 1, 0}, {0.1f, 0.5f, 0.1f}, {}, solid))
                    wrong.push_back("stands in " + wall->object->name);
            // Starts half a metre up, so that ground level with the feet is not missed. 300 m
            // reach the sea bed from the highest place allowed: from 250 down to -21 are 271.
            expect(game.physics.Raycast(at + Vec3{0, 0.5f, 0}, {0, -1, 0}, 300, solid).has_value(),
                   "has no ground");
            // Whoever hangs on a vehicle in the object tree is dragged along when it drives off.
            expect(!player.GetAbove<CarHealth>() && !player.GetAbove<RideableObject>(),
                   "hangs on a vehicle");
        }
        return wrong;
    }
};

TEST_F(RidersMonkeySlow, NeverLosesTheGame) {
    const int steps = MonkeySetting("MONKEY_STEPS", 120);
    for (int step = 0; step < steps && !HasFailure(); ++step) {
        DoSomething();
        // Half of the steps go unchecked, so that one whim runs into the next before windows are
        // closed and things may settle.
        if (chance.Chance(0.5f)) continue;
        CloseAll();
        Frames(15);
        if (game.layers.IsWindowOpen()) continue; // knocked out just now
        std::vector<std::string> wrong = Wrong();
        if (!wrong.empty()) { // what puts itself right is none
            // Changes such as getting off take time. What was wrong is looked for afresh after 100
            // more frames, with windows closed again, as one may have opened meanwhile.
            Frames(100);
            while (System().controls->isTakingPhoto) Frames(1); // nobody draws it
            CloseAll();
            wrong = Wrong();
        }
        // Compared with an empty list instead of asking for empty(), so that a failure prints the
        // findings.
        EXPECT_EQ(wrong, std::vector<std::string>{}) << "step " << step << Past();
        EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0) << "step " << step << Past();
        // Getting off is tried on steps 9, 19 and so on, unless one of the checks above has
        // skipped the step. For the others the condition is true without calling it.
        EXPECT_TRUE(step % 10 != 9 || GetsOffAndWalks()) << "step " << step << Past();
    }
}

} // namespace
