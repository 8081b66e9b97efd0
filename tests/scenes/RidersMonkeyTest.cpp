// Somebody who gets onto everything that rolls, trots or flies, drives it into whatever is there,
// and meanwhile does all that can be done in the town. For more of it:
//   MONKEY_SEED=7 MONKEY_STEPS=2000 build/release/tests/test-scenes
//   --gtest_filter=RidersMonkeySlow.*
#include "Town.h"
#include "actions/Aboard.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/Cloth.h"
#include "core/controls/Controls.h"
#include "core/menus/Destinations.h"
#include "core/menus/Menus.h"
#include "core/start/LoadGameManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Picture.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleAudio.h"
#include "kit/vehicles/VehicleCameraController.h"
#include "kit/vehicles/VehicleController.h"
#include "kit/vehicles/VehicleInput.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/fights/Fighting.h"
#include "npc/following/Following.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/monkey/Monkey.h"
#include "scenes/monkey/Order.h"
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

#include <deque>

namespace {

constexpr float kSeaBed = -21, kSky = 250; // metres
constexpr Vec3 kSpots[] = {{82, 0, -60},    {146, 10.7f, 95.6f}, {0, 0, -300},    {82, 0, 20},
                           {-334, 28, 519}, {196, 0, 36},        {20, -2, -266},  {-140, 8, -118},
                           {-8, 0, -54},    {290, 6, -160},      {94, 0.1f, -138}};

class RidersMonkeySlow : public TownTest {
protected:
    static Object& Player() { return *System().m_Character; }
    static bool IsDriven(const Object& car) { // by anybody
        return std::ranges::any_of(car.GetAllBelow<DriveVehicle>(Among::All),
                                   [](const DriveVehicle* each) { return each->m_Active; });
    }
    template <class T> static T* Active() {
        auto* ability = Player().Get<T>();
        return ability && ability->m_Active ? ability : nullptr;
    }

    template <class T> std::vector<Ref<Object>> All() const {
        std::vector<Ref<Object>> all;
        for (const T* each : game.world.FindAll<T>()) all.emplace_back(each->object);
        return all;
    }

    // What it does.
    void GetOn() {
        const int kind = chance.Range(0, 5);
        const auto all = kind == 0   ? All<SegwayController>()
                         : kind == 1 ? All<RideableObject>()
                         : kind == 2 ? All<BikeControl>()
                                     : All<CarHealth>();
        if (all.empty() || !SituationsOf(Player()).empty()) return;
        Object& mount = *chance.OneOf(all);
        doing += " " + mount.name;
        const float side = (chance.Chance(0.5f) ? 1 : -1) * (kind == 0 ? 0.6f : 1.2f);
        auto& controller = *Player().Get<CharacterController>();
        controller.SetPosition(mount.ToWorld({side, 0, 0}));
        controller.SetRotation(Turned({0, mount.Angles().y + (side > 0 ? -90 : 90), 0}));
        Frames(10);
        Press("Action");
        Frames(chance.Range(0, 60));
    }
    void Steer() {
        for (const char* axis : {"Horizontal", "Vertical", "Steer", "Mouse X"})
            game.input.SetAxis(axis, chance.Range(-1.f, 1.f));
        for (const char* axis : {"Gas", "Brake"})
            game.input.SetAxis(axis, chance.Chance(0.5f) ? 1 : 0);
        for (const char* button : {"Boost", "Nitro", "Handbrake", "Crouch", "Jump"})
            if (chance.Chance(0.2f)) game.input.Press(button);
        Frames(chance.Range(5, 120));
        game.input.ReleaseAll();
    }
    void Race() {
        game.input.SetAxis("Gas", 1), game.input.SetAxis("Vertical", 1);
        game.input.Press("Boost"), game.input.Press("Nitro");
        Frames(chance.Range(30, 150));
        game.input.ReleaseAll();
    }
    void PressSomething() {
        constexpr const char* kButtons[] = {"Action",
                                            "JetPack",
                                            "Talk",
                                            "Fire",
                                            "Weapon",
                                            "Zoom",
                                            "Item",
                                            "Put",
                                            "Buy",
                                            "Jump",
                                            "ChangeCharacter",
                                            "Siren",
                                            "CarLight",
                                            "Crouch",
                                            "CarCameraChange",
                                            "AttackCar",
                                            "WaterJet",
                                            "Repairshop",
                                            "Camera",
                                            "TimePlus",
                                            "Dive",
                                            "PoseMode",
                                            "Big",
                                            "Small"};
        for (int i = chance.Range(1, 4); i > 0; --i) {
            const char* button = chance.OneOf(kButtons);
            doing += std::string(" ") + button;
            game.input.Press(button);
            if (chance.Chance(0.7f)) Frames(chance.Range(1, 4));
            game.input.Release(button);
        }
    }
    void PutMount() {
        const Vec3 place = chance.OneOf(kSpots);
        const auto at = game.navigation.RandomAround(place, 30, chance).value_or(place);
        Object* vehicle = VehicleOf(Player());
        if (vehicle)
            PutVehicle(*vehicle, chance.Chance(0.5f) ? place : at, chance.Range(0.f, 360.f));
        else if (auto* ride = Active<Ride>(); ride && ride->m_RideableObject)
            ride->m_RideableObject->object->Get<CharacterController>()->SetPosition(at);
    }
    void BringFriends() {
        for (const size_t i : {0u, 1u, 2u, 3u}) {
            const Ref<Object>& mate = System().ChangeCharacter[i];
            if (!mate || mate == &Player() || chance.Chance(0.4f)) continue;
            mate->SetActive(true);
            mate->Get<CharacterController>()->SetPosition(
                Player().ToWorld({chance.Range(-2.f, 2.f), 0, -1.5f}));
            DefendStart(*mate->Get<CharacterAI>(), Player(), true);
        }
    }
    void Travel() {
        if (chance.Chance(0.3f)) return System().menus->WarpHome();
        const auto places = Destinations();
        const Object* point = places[size_t(chance.Range(0, int(places.size())))].Point();
        if (point) System().menus->WarpTo(*point);
    }
    void Save() { SaveGameManager::Instance()->Save(chance.Range(0, 3), true); }
    void Load() {
        const int slot = chance.Range(0, 3);
        SettingManager::Instance()->Slot = slot;
        Reenter(true);
    }
    void Reenter(bool loads) {
        game.input.ReleaseAll();
        const LoadGameManager* wayIn = LoadGameManager::Instance();
        if (wayIn) LoadGameManager::Instance()->LoadFlag = loads;
        game.scenes.Load("velmaren");
        Frames(5);
    }
    void SkipTime() { System().menus->NextTime(); }
    void ChangeCharacter() { System().menus->ChangeCharacter(chance.Range(0, 5)); }
    void ChangeClothes() {
        constexpr Cloth kClothes[] = {Cloth::MadoshiMajo, Cloth::Swim,   Cloth::Mechanic,
                                      Cloth::Gym,         Cloth::Keikan, Cloth::SeihukuA};
        Player().Get<CharacterAI>()->ChangeCloth(chance.OneOf(kClothes), false);
    }
    void OpenWindow() {
        constexpr const char* kWindows[] = {"Setting", "Radar", "Trophy", "Help", "Save", "Item"};
        Press(chance.OneOf(kWindows));
        for (int i = chance.Range(0, 5); i > 0; --i) PressAnyWidget(), Frames(chance.Range(1, 5));
    }
    void PressAnyWidget() {
        std::vector<ui::Widget*> reachable;
        if (ui::Canvas* front = game.layers.Front())
            front->ForEach([&](ui::Widget& w) {
                if (w.TakesInput() && w.IsReachable()) reachable.push_back(&w);
            });
        if (reachable.empty()) return;
        ui::Widget& widget = *chance.OneOf(reachable);
        doing += " [" + widget.name + "]";
        widget.Press();
    }
    void Studio() {
        auto& studio = *CanvasCharaEditManager::Instance();
        System().menus->ShowEditor();
        Frames(chance.Range(1, 10));
        if (chance.Chance(0.7f)) studio.Freeze(true);
        if (chance.Chance(0.5f)) Steer();
        if (chance.Chance(0.5f)) PressSomething();
        if (chance.Chance(0.3f)) ChangeClothes();
        Frames(chance.Range(1, 30));
        if (studio.IsOpen()) studio.Hide();
    }
    void Hit() {
        Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
        const float amount = chance.Chance(0.4f) ? 1e5f : 10;
        Player().Get<Health>()->Damage(
            {.amount = amount, .position = Player().Position(), .attacker = &other});
    }
    void Topple() { Player().Get<RagdollGenerater>()->RagdollON(3); }
    void Fight() {
        Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
        if (other.IsActive()) AttackStart(*other.Get<CharacterAI>(), Player());
    }
    void Wreck() {
        if (Object* vehicle = VehicleOf(Player()))
            vehicle->Get<CarHealth>()->Damage(
                {.amount = chance.Chance(0.5f) ? 1e6f : 100, .position = vehicle->Position()});
    }
    void SendForCars() { CarManager::Instance()->ResetMyCars(); }
    void Wait() { Frames(chance.Range(10, 200)); }

    struct Whim {
        const char* name;
        void (RidersMonkeySlow::*act)();
        int often;
    };
    static constexpr Whim kWhims[] = {{"get on", &RidersMonkeySlow::GetOn, 14},
                                      {"steer", &RidersMonkeySlow::Steer, 14},
                                      {"race", &RidersMonkeySlow::Race, 8},
                                      {"press", &RidersMonkeySlow::PressSomething, 14},
                                      {"put it", &RidersMonkeySlow::PutMount, 6},
                                      {"friends", &RidersMonkeySlow::BringFriends, 5},
                                      {"travel", &RidersMonkeySlow::Travel, 3},
                                      {"save", &RidersMonkeySlow::Save, 2},
                                      {"load", &RidersMonkeySlow::Load, 1},
                                      {"skip time", &RidersMonkeySlow::SkipTime, 1},
                                      {"change character", &RidersMonkeySlow::ChangeCharacter, 3},
                                      {"clothes", &RidersMonkeySlow::ChangeClothes, 3},
                                      {"window", &RidersMonkeySlow::OpenWindow, 4},
                                      {"studio", &RidersMonkeySlow::Studio, 3},
                                      {"hit", &RidersMonkeySlow::Hit, 2},
                                      {"topple", &RidersMonkeySlow::Topple, 2},
                                      {"fight", &RidersMonkeySlow::Fight, 2},
                                      {"wreck", &RidersMonkeySlow::Wreck, 2},
                                      {"send for cars", &RidersMonkeySlow::SendForCars, 1},
                                      {"wait", &RidersMonkeySlow::Wait, 3}};
    void DoSomething() {
        int sum = 0;
        for (const Whim& whim : kWhims) sum += whim.often;
        int left = chance.Range(0, sum);
        const Whim* whim = kWhims;
        while (left >= whim->often) left -= (whim++)->often;
        doing = whim->name;
        (this->*whim->act)();
        picture.Draw(game); // what cannot be drawn ends the game
        history.push_back(doing + " -> " + Now());
        if (history.size() > 14) history.pop_front();
    }
    static std::string Now() {
        const Vec3 at = Player().Position();
        std::string text = Player().name + " " + std::string(Player().Get<Animator>()->State()) +
                           " " + TextOf(std::round(at.x)) + "," +
                           TextOf(std::round(at.y * 10) / 10) + "," + TextOf(std::round(at.z));
        for (const Ability* each : Player().GetAll<Ability>())
            if (each->m_Active) text += std::string(" +") + typeid(*each).name();
        return text;
    }
    std::string Past() const {
        std::string text;
        for (const std::string& each : history) text += "\n   " + each;
        return text;
    }

    // Back to the game from whatever is open.
    void CloseAll() {
        game.input.ReleaseAll();
        for (int i = 0; i < 200 && (game.layers.IsWindowOpen() || !IsInTown()); ++i) {
            if (!IsInTown()) {
                Reenter(false);
            } else if (CanClick("down.wake")) {
                game.layers.Find("down.wake")->Press();
            } else if (i % 3 == 2) {
                PressAnyWidget();
            } else {
                game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            }
            Frames(4);
        }
        if (auto* studio = CanvasCharaEditManager::Instance(); studio->IsOpen()) studio->Hide();
        Frames(3);
    }
    bool IsInTown() const { return game.world.ActiveScene().name == "velmaren"; }

    // What is wrong with the player, in a moment without windows.
    std::vector<std::string> Wrong() {
        std::vector<std::string> wrong = FaultsIn(game, kSeaBed, kSky);
        const auto expect = [&](bool isSo, const std::string& what) {
            if (!isSo) wrong.push_back(what);
        };
        Object& player = Player();
        const auto* drive = Active<DriveVehicle>();
        const auto* bike = Active<RideBike>();
        const auto* segway = Active<SegwayRide>();
        const bool drives = drive || bike;
        const Object* vehicle = VehicleOf(player);
        expect(!drives || vehicle, "drives nothing");
        const Controls& controls = *System().controls;
        expect(game.time.Scale == 1, "time stands still");
        expect(controls.AreGiven(), "no controls");
        if (!player.Get<Health>()->IsAlive()) return wrong;

        // Buttons and displays.
        using enum Layout;
        const Layout layout = controls.CurrentLayout();
        expect(drives == (layout == Car), "wrong buttons for a car");
        expect(bool(segway) == (layout == Segway), "wrong buttons for a segway");
        const ui::Widget* dial = game.layers.Find("speed");
        expect(!dial || dial->active == (drives && !SettingManager::Chosen().HideUIFlag),
               "speedometer");

        // View.
        Object& eye = *System().cameras->m_CameraController->object;
        const auto* view = eye.Get<VehicleCameraController>();
        expect(view->IsEnabled() == drives, "view of a vehicle: " + std::to_string(drives));
        expect(System().cameras->m_CameraController->IsEnabled() == !drives, "view of a walker");
        expect(!drives || view->target == vehicle, "looks at another vehicle");
        const float away = Distance(eye.Position(), player.Position());
        expect(away < (drives ? 60 : 15), "view is " + TextOf(away) + " m away");
        const auto& mind = *player.Get<CharacterAI>();
        expect(player.IsActive() && mind.Mesh->IsActive(), "is invisible");
        expect(drives || mind.m_IsRendered->_isRendered, "is out of view");

        // Who drives what.
        for (const VehicleInput* each : game.world.FindAll<VehicleInput>())
            expect(each->IsEnabled() == (drive && each->object == vehicle),
                   each->object->name + " is steered wrongly");
        for (const VehicleAudio* each : game.world.FindAll<VehicleAudio>())
            expect(each->IsEnabled() == IsDriven(*each->object),
                   each->object->name + " sounds wrongly");
        for (const BikeControl* each : game.world.FindAll<BikeControl>())
            expect(each->activeControl == (bike && each->object == vehicle),
                   each->object->name + " is ridden wrongly");
        for (const BikeSounds* each : game.world.FindAll<BikeSounds>())
            expect(each->IdleEngine->IsPlaying() == (bike && each->object == vehicle),
                   each->object->name + " sounds wrongly");
        for (const SegwayController* each : game.world.FindAll<SegwayController>()) {
            const auto* rider =
                each->RidingCharacter ? each->RidingCharacter->Get<SegwayRide>() : nullptr;
            expect(!each->RidingCharacter || (rider && rider->m_Active), "segway without rider");
            expect(!each->RidingCharacter || each->RidingCharacter == &player, "segway of another");
            expect(each->object->Get<AudioSource>()->IsPlaying() == bool(each->RidingCharacter),
                   "segway hums wrongly");
        }
        for (const RideableObject* each : game.world.FindAll<RideableObject>()) {
            bool hasRider = false;
            for (const Ride* ride : game.world.FindAll<Ride>(Among::All))
                hasRider |= ride->m_Active && ride->m_RideableObject == each;
            expect(each->isRiding == hasRider, each->object->name + " waits for nobody");
        }
        for (const Sit* sit : game.world.FindAll<Sit>()) {
            if (!sit->m_Active || !sit->m_SitObject) continue;
            const Object* seat = sit->m_SitObject->Furniture ? sit->m_SitObject->Furniture.Get()
                                                             : sit->m_SitObject->object.Get();
            const bool isVehicle = seat->GetAbove<CarHealth>() || seat->GetAbove<RideableObject>();
            if (isVehicle && !SeatsForCompanions(player))
                wrong.push_back(sit->object->name + " is stuck in " + seat->name);
        }
        const bool isOnFoot = SituationsOf(player).empty();
        if (isOnFoot && !player.Get<RagdollGenerater>()->isRagDoll) {
            const Query solid{.mask = Layer::kGround, .ignore = &player};
            const Vec3 at = player.Position();
            const float size = player.WorldScale().y;
            if (size > 0.8f && size < 1.2f)
                for (const Collider* wall :
                     game.physics.OverlapBox(at + Vec3{0, 1, 0}, {0.1f, 0.5f, 0.1f}, {}, solid))
                    wrong.push_back("stands in " + wall->object->name);
            expect(game.physics.Raycast(at + Vec3{0, 0.5f, 0}, {0, -1, 0}, 300, solid).has_value(),
                   "has no ground");
            expect(!player.GetAbove<CarHealth>() && !player.GetAbove<RideableObject>(),
                   "hangs on a vehicle");
        }
        return wrong;
    }
    bool GetsOffAndWalks() {
        for (int i = 0; i < 60 && IsBusy(); ++i) {
            if (!SituationsOf(Player()).empty()) Press(Active<Fly>() ? "JetPack" : "Action");
            Frames(30);
            CloseAll();
        }
        constexpr Vec2 kWays[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
        const Vec3 from = Player().Position();
        for (int i = 0; i < 16 && Distance(Player().Position(), from) < 0.5f; ++i) {
            game.input.SetAxis("Horizontal", kWays[i % 4].x);
            game.input.SetAxis("Vertical", kWays[i % 4].y);
            if (i > 3) game.input.Press("Jump");
            Frames(25);
            CloseAll();
        }
        return Distance(Player().Position(), from) > 0.5f;
    }
    static bool IsBusy() {
        return !SituationsOf(Player()).empty() || !Player().Get<Health>()->IsAlive() ||
               Player().Get<RagdollGenerater>()->isRagDoll;
    }

    Picture picture{{.width = 64, .height = 64, .isBlind = true}};
    Random chance{uint64_t(MonkeySetting("MONKEY_SEED", 1))};
    std::string doing;
    std::deque<std::string> history;
};

TEST_F(RidersMonkeySlow, NeverLosesTheGame) {
    const int steps = MonkeySetting("MONKEY_STEPS", 120);
    for (int step = 0; step < steps && !HasFailure(); ++step) {
        DoSomething();
        if (chance.Chance(0.5f)) continue;
        CloseAll();
        Frames(15);
        if (game.layers.IsWindowOpen()) continue; // knocked out just now
        std::vector<std::string> wrong = Wrong();
        if (!wrong.empty()) { // what puts itself right is none
            Frames(100);
            CloseAll();
            wrong = Wrong();
        }
        EXPECT_EQ(wrong, std::vector<std::string>{}) << "step " << step << Past();
        EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0) << "step " << step << Past();
        EXPECT_TRUE(step % 10 != 9 || GetsOffAndWalks()) << "step " << step << Past();
    }
}

} // namespace
