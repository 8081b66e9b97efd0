/*
 * Plays the town at random, one whim after another, for tests that look for faults afterwards.
 * DoSomething draws a whim by its weight from the list the test was made with, runs it, waits for
 * fades, returns to the town if a menu has led out of it, draws a picture and notes the outcome in
 * a short history that Past prints on failure. Whims set the player up directly, by moving it or
 * its mount, and then mostly act through buttons and widgets. CloseAll and GetsOffAndWalks bring
 * the game back to a state in which the player is free to walk.
 */
#include "scenes/monkey/Whims.h"

#include "actions/Carry.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/Cloth.h"
#include "conversation/TalkManager.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/menus/Destinations.h"
#include "core/menus/Menus.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/Posing.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "npc/fights/Fighting.h"
#include "npc/following/Following.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/settings/SettingManager.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"
#include "props/items/UseItem.h"
#include "vehicles/CarHealth.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/flight/Fly.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/segway/SegwayController.h"
#include "world/rides/Boarding.h"

namespace {

constexpr Vec3 kSpots[] = {{82, 0, -60},    {146, 10.7f, 95.6f}, {0, 0, -300},    {82, 0, 20},
                           {-334, 28, 519}, {196, 0, 36},        {20, -2, -266},  {-140, 8, -118},
                           {-8, 0, -54},    {290, 6, -160},      {94, 0.1f, -138}};

// Not free to walk: in some situation, dead, or limp as a ragdoll. Health and RagdollGenerater
// must exist, as both are used without asking.
bool IsBusy(const Object& who) {
    return !SituationsOf(who).empty() || !who.Get<Health>()->IsAlive() ||
           who.Get<RagdollGenerater>()->isRagDoll;
}

} // namespace

// The numbers are weights, not percentages. They add up to 93 here, so "get on" comes about 15
// times in 100, and "load" about once, as it throws away what came before.
WhimsTest::Whims WhimsTest::OnTheRoad() {
    return {{"get on", &WhimsTest::GetOn, 14},
            {"steer", &WhimsTest::Steer, 14},
            {"race", &WhimsTest::Race, 8},
            {"press", &WhimsTest::PressSomething, 14},
            {"put it", &WhimsTest::PutMount, 6},
            {"friends", &WhimsTest::BringFriends, 5},
            {"travel", &WhimsTest::Travel, 3},
            {"save", &WhimsTest::Save, 2},
            {"load", &WhimsTest::Load, 1},
            {"skip time", &WhimsTest::SkipTime, 1},
            {"change character", &WhimsTest::ChangeCharacter, 3},
            {"clothes", &WhimsTest::ChangeClothes, 3},
            {"window", &WhimsTest::OpenWindow, 4},
            {"studio", &WhimsTest::Studio, 3},
            {"hit", &WhimsTest::Hit, 2},
            {"topple", &WhimsTest::Topple, 2},
            {"fight", &WhimsTest::Fight, 2},
            {"wreck", &WhimsTest::Wreck, 2},
            {"send for cars", &WhimsTest::SendForCars, 1},
            {"wait", &WhimsTest::Wait, 3}};
}

// For a player on foot, mostly: several of these do nothing for somebody who already sits, rides
// or has no free hands.
WhimsTest::Whims WhimsTest::AtItsLeisure() {
    return {{"sit down", &WhimsTest::SitDown, 8},
            {"lie down", &WhimsTest::LieDown, 6},
            {"take a ride", &WhimsTest::TakeRide, 6},
            {"put down the bag", &WhimsTest::PutBagDown, 6},
            {"use", &WhimsTest::UseThing, 6},
            {"pose", &WhimsTest::Pose, 4},
            {"carry", &WhimsTest::Carry, 4},
            {"hold hands", &WhimsTest::HoldHands, 4},
            {"meet", &WhimsTest::Meet, 3}};
}

void WhimsTest::GetOn() {
    // Draws 0 to 4. Both 3 and 4 stand for cars, which therefore come twice as often as each of
    // the other kinds.
    const int kind = chance.Range(0, 5);
    const auto all = kind == 0   ? All<SegwayController>()
                     : kind == 1 ? All<RideableObject>()
                     : kind == 2 ? All<BikeControl>()
                                 : All<CarHealth>();
    if (all.empty() || !SituationsOf(Player()).empty()) return;
    Object& mount = *chance.OneOf(all);
    doing_ += " " + mount.name;
    // Places the player to the right or left of the mount, nearer for the first kind, and the
    // rotation below turns them towards it: at the right side it is 90 degrees less than that of
    // the mount, at the left 90 more.
    const float side = (chance.Chance(0.5f) ? 1 : -1) * (kind == 0 ? 0.6f : 1.2f);
    auto& controller = *Player().Get<CharacterController>();
    controller.SetPosition(mount.ToWorld({side, 0, 0}));
    controller.SetRotation(Turned({0, mount.Angles().y + (side > 0 ? -90 : 90), 0}));
    Frames(10);
    Press("Action");
    Frames(chance.Range(0, 60));
}

void WhimsTest::Steer() {
    for (const char* axis : {"Horizontal", "Vertical", "Steer", "Mouse X"})
        game.input.SetAxis(axis, chance.Range(-1.f, 1.f));
    // Pedals are either down or not, while the axes above take any value between full left and
    // full right.
    for (const char* axis : {"Gas", "Brake"}) game.input.SetAxis(axis, chance.Chance(0.5f) ? 1 : 0);
    for (const char* button : {"Boost", "Nitro", "Handbrake", "Crouch", "Jump"})
        if (chance.Chance(0.2f)) game.input.Press(button);
    Frames(chance.Range(5, 120));
    // Nothing may stay pressed, or the next whim would begin with these keys held.
    game.input.ReleaseAll();
}

void WhimsTest::Race() {
    game.input.SetAxis("Gas", 1), game.input.SetAxis("Vertical", 1);
    game.input.Press("Boost"), game.input.Press("Nitro");
    Frames(chance.Range(30, 150));
    game.input.ReleaseAll();
}

void WhimsTest::PressSomething() {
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
    // One to three buttons. In about three cases of ten no frame passes between press and release,
    // so very short taps are tried as well.
    for (int i = chance.Range(1, 4); i > 0; --i) {
        const char* button = chance.OneOf(kButtons);
        doing_ += std::string(" ") + button;
        game.input.Press(button);
        if (chance.Chance(0.7f)) Frames(chance.Range(1, 4));
        game.input.Release(button);
    }
}

void WhimsTest::PutMount() {
    const Vec3 place = chance.OneOf(kSpots);
    // Falls back to the spot itself if no walkable point is found around it.
    const auto at = game.navigation.RandomAround(place, 30, chance).value_or(place);
    Object* vehicle = VehicleOf(Player());
    if (vehicle)
        PutVehicle(*vehicle, chance.Chance(0.5f) ? place : at, chance.Range(0.f, 360.f));
    else if (auto* ride = Active<Ride>(); ride && ride->m_RideableObject)
        ride->m_RideableObject->object->Get<CharacterController>()->SetPosition(at);
}

void WhimsTest::BringFriends() {
    for (const size_t i : {0u, 1u, 2u, 3u}) {
        const Ref<Object>& mate = System().ChangeCharacter[i];
        // Empty places and the player are passed over, and each of the others stays away four
        // times in ten, so the size of the company varies.
        if (!mate || mate == &Player() || chance.Chance(0.4f)) continue;
        mate->SetActive(true);
        mate->Get<CharacterController>()->SetPosition(
            Player().ToWorld({chance.Range(-2.f, 2.f), 0, -1.5f}));
        DefendStart(*mate->Get<CharacterAI>(), Player(), true);
    }
}

void WhimsTest::Travel() {
    if (chance.Chance(0.3f)) return System().menus->WarpHome();
    const auto places = Destinations();
    const Object* point = places[size_t(chance.Range(0, int(places.size())))].Point();
    // A destination may have no point at present; then the journey is left out.
    if (point) System().menus->WarpTo(*point);
}

void WhimsTest::Save() { SaveGameManager::Instance()->Save(chance.Range(0, 3), true); }

// Does not ask whether this slot was ever saved to, so loading from an empty one is tried too. The
// slot must be set before the town is entered again.
void WhimsTest::Load() {
    const int slot = chance.Range(0, 3);
    SettingManager::Instance()->Slot = slot;
    Reenter(true);
}

// Enters the town anew, with the saved game or without it. The flag has to be set before the scene
// is loaded. Where there is no LoadGameManager, the town is loaded with no flag set.
void WhimsTest::Reenter(bool loads) {
    game.input.ReleaseAll();
    const LoadGameManager* wayIn = LoadGameManager::Instance();
    if (wayIn) LoadGameManager::Instance()->LoadFlag = loads;
    game.scenes.Load("velmaren");
    Frames(5);
}

void WhimsTest::SkipTime() { System().menus->NextTime(); }

void WhimsTest::ChangeCharacter() { System().menus->ChangeCharacter(chance.Range(0, 5)); }

void WhimsTest::ChangeClothes() {
    constexpr Cloth kClothes[] = {Cloth::MadoshiMajo, Cloth::Swim,   Cloth::Mechanic,
                                  Cloth::Gym,         Cloth::Keikan, Cloth::SeihukuA};
    Player().Get<CharacterAI>()->ChangeCloth(chance.OneOf(kClothes), false);
}

void WhimsTest::OpenWindow() {
    constexpr const char* kWindows[] = {"Setting", "Radar", "Trophy", "Help", "Save", "Item"};
    Press(chance.OneOf(kWindows));
    // Up to four widgets, each drawn from what is in front at that moment, as a press may have
    // opened or closed something.
    for (int i = chance.Range(0, 5); i > 0; --i) PressAnyWidget(), Frames(chance.Range(1, 5));
}

// Only the front canvas counts, and there only what takes input and can be reached. The widgets
// are gathered first and one is pressed after the walk, since a press may change the very canvas
// being walked through.
void WhimsTest::PressAnyWidget() {
    std::vector<ui::Widget*> reachable;
    if (ui::Canvas* front = game.layers.Front())
        front->ForEach([&](ui::Widget& w) {
            if (w.TakesInput() && w.IsReachable()) reachable.push_back(&w);
        });
    if (reachable.empty()) return;
    ui::Widget& widget = *chance.OneOf(reachable);
    doing_ += " [" + widget.name + "]";
    widget.Press();
}

void WhimsTest::Studio() {
    auto& studio = *CanvasCharaEditManager::Instance();
    System().menus->ShowEditor();
    Frames(chance.Range(1, 10));
    // Whether the studio is open is asked anew here and at the end: it may not have opened, and
    // the buttons pressed in between may have closed it.
    if (chance.Chance(0.7f) && studio.IsOpen()) studio.Freeze(true); // not for who lies there
    if (chance.Chance(0.5f)) Steer();
    if (chance.Chance(0.5f)) PressSomething();
    if (chance.Chance(0.3f)) ChangeClothes();
    Frames(chance.Range(1, 30));
    if (studio.IsOpen()) studio.Hide();
}

void WhimsTest::Hit() {
    // The comparison serves as an index: character 0 is attacked by number 1, everybody else by
    // number 0, so nobody is their own attacker.
    Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
    // Either a small knock or far more than a usual blow, so that the player's death is tried too.
    const float amount = chance.Chance(0.4f) ? 1e5f : 10;
    Player().Get<Health>()->Damage(
        {.amount = amount, .position = Player().Position(), .attacker = &other});
}

void WhimsTest::Topple() { Player().Get<RagdollGenerater>()->RagdollON(3); }

void WhimsTest::Fight() {
    Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
    // Only somebody who is present can fight; nobody is called in for it.
    if (other.IsActive()) AttackStart(*other.Get<CharacterAI>(), Player());
}

void WhimsTest::Wreck() {
    // Does nothing for a player without a vehicle, such as one on foot.
    if (Object* vehicle = VehicleOf(Player()))
        vehicle->Get<CarHealth>()->Damage(
            {.amount = chance.Chance(0.5f) ? 1e6f : 100, .position = vehicle->Position()});
}

void WhimsTest::SendForCars() { CarManager::Instance()->ResetMyCars(); }

void WhimsTest::Wait() { Frames(chance.Range(10, 200)); }

// Puts the player 0.7 in front of a random thing of this type and turns it to face the thing.
// False means that there is none or that the player is already in some situation; nothing has been
// moved then, and callers must not press the button.
template <class T> bool WhimsTest::GoTo() {
    const auto all = All<T>();
    if (all.empty() || !SituationsOf(Player()).empty()) return false;
    const Object& thing = *chance.OneOf(all);
    doing_ += " " + thing.name;
    auto& controller = *Player().Get<CharacterController>();
    controller.SetPosition(thing.ToWorld({0, 0, 0.7f}));
    controller.SetRotation(Turned({0, thing.Angles().y + 180, 0}));
    Frames(10);
    return true;
}

// Calls one of the five to a place right in front of the player. Null, about once in five times,
// means that the draw fell on the player, so callers have to check.
Object* WhimsTest::Mate() {
    Object& mate = *System().ChangeCharacter[size_t(chance.Range(0, 5))];
    if (&mate == &Player()) return nullptr;
    mate.SetActive(true);
    mate.Get<CharacterController>()->SetPosition(Player().ToWorld({0, 0, 1}));
    Frames(10);
    return &mate;
}

void WhimsTest::SitDown() {
    if (GoTo<SitObject>()) Press("Action"), Frames(chance.Range(0, 120));
}

void WhimsTest::LieDown() {
    if (GoTo<SleepObject>()) Press("Action"), Frames(chance.Range(0, 120));
}

void WhimsTest::TakeRide() {
    if (!GoTo<Boarding>()) return;
    // Presses until the player is in some situation, but at most 60 times with ten frames between,
    // so a ride that cannot be boarded does not hold up the test.
    for (int i = 0; i < 60 && SituationsOf(Player()).empty(); ++i) Press("Action"), Frames(10);
}

// Of two of them, so that nobody can bring the other's home.
void WhimsTest::PutBagDown() {
    Press("Put");
    if (chance.Chance(0.5f)) return;
    // Draws from the first three only, and may draw the one who has just put a bag down.
    System().menus->ChangeCharacter(chance.Range(0, 2));
    Frames(10);
    Press("Put");
}

void WhimsTest::UseThing() {
    const auto& thing = chance.OneOf(ItemManager::Instance()->itemsubs);
    doing_ += " " + thing->Name;
    CharacterStatus& player = *System().m_CharacterStatus;
    // The last item is the new one only if adding it succeeded. UseItem gets a pointer of its own,
    // so the item outlives its removal from the list while it is being used.
    if (player.AddItem(thing)) UseItem(player, std::shared_ptr(player.items->back()));
    Frames(chance.Range(0, 60));
}

void WhimsTest::Pose() {
    const std::string_view pose = chance.OneOf(PoseKinds()[0].anime);
    doing_ += " " + std::string(pose);
    Posing::Of(Player()).Take(pose);
    // In half the cases somebody else is asked to take the same pose, so that two stand face to
    // face in it; a null mate leaves the player alone.
    Object* mate = chance.Chance(0.5f) ? Mate() : nullptr;
    if (mate) Posing::Of(*mate).Take(pose);
    Frames(chance.Range(0, 60));
}

void WhimsTest::Carry() {
    // The method has the same name as the ability and hides it, hence the leading colons.
    auto& carry = *Player().Get<::Carry>();
    // Mate() moves somebody, so it is called only once it is clear that the player could carry
    // them.
    Object* mate = HasFreeHands(Player()) && !carry.m_Active ? Mate() : nullptr;
    if (!mate || carry.IsTooHeavy(*mate)) return;
    // Whom to carry and in what manner must be set before the ability starts.
    carry.m_CarryObject = *mate;
    carry.AnimeNum = chance.Chance(0.5f) ? ::Carry::kInArms : ::Carry::kOverShoulder;
    carry.StartAbility();
    Frames(chance.Range(0, 60));
}

void WhimsTest::HoldHands() {
    // The same order as in carrying: free hands first, and only then is somebody moved to the
    // player.
    Object* mate = HasFreeHands(Player()) ? Mate() : nullptr;
    if (!mate) return;
    HoldHandsIKManager::Instance()->SetHoldHands(Player(), *mate);
    Frames(chance.Range(0, 60));
}

// A word, a present, a hug: whatever the window has.
void WhimsTest::Meet() {
    if (!Mate()) return;
    Press("Talk");
    for (int i = chance.Range(1, 5); i > 0; --i) PressAnyWidget(), Frames(chance.Range(1, 30));
}

void WhimsTest::DoSomething() {
    int sum = 0;
    for (const Whim& whim : whims_) sum += whim.often;
    // Draws a number below the sum and takes off weights until it falls inside one. With 30 on the
    // road, "get on" leaves 16, "steer" leaves 2, and that is less than the 8 of "race". As the
    // number is smaller than the sum, the walk ends before the list does.
    int left = chance.Range(0, sum);
    auto whim = whims_.begin();
    while (left >= whim->often) left -= (whim++)->often;
    // Set before the whim runs, because many whims add to it the thing, button or widget they have
    // chosen.
    doing_ = whim->name;
    (this->*whim->act)();
    while (FadeManager::Instance()->IsOpen()) Frames(1); // a menu has led out of the town
    if (!IsInTown()) CloseAll();
    picture_.Draw(game); // what cannot be drawn ends the game
    history_.push_back(doing_ + " -> " + Now());
    // Keeps the last 14 whims, enough to see in a failure what led to it without printing the
    // whole run.
    if (history_.size() > 14) history_.pop_front();
}

// Height is rounded to tenths and the rest to whole numbers: 10.68 up is shown as 10.7, as small
// differences in height tell more about being stuck or sunk.
std::string WhimsTest::Now() {
    const Vec3 at = Player().Position();
    std::string text = Player().name + " " + std::string(Player().Get<Animator>()->State()) + " " +
                       TextOf(std::round(at.x)) + "," + TextOf(std::round(at.y * 10) / 10) + "," +
                       TextOf(std::round(at.z));
    // Gives the type of the ability itself, not that of its base, in the form the compiler has for
    // it.
    for (const Ability* each : Player().GetAll<Ability>())
        if (each->m_Active) text += std::string(" +") + typeid(*each).name();
    return text;
}

std::string WhimsTest::Past() const {
    std::string text;
    for (const std::string& each : history_) text += "\n   " + each;
    return text;
}

// Back to the game from whatever is open.
void WhimsTest::CloseAll() {
    game.input.ReleaseAll();
    // Goes on until no window is open and the town is there, for at most 200 rounds of four
    // frames. Whoever needs more is left as they are, so callers check the outcome themselves.
    for (int i = 0; i < 200 && (game.layers.IsWindowOpen() || !IsInTown()); ++i) {
        if (!IsInTown()) {
            // Outside the town no window matters; it is entered again without loading a saved
            // game.
            Reenter(false);
        } else if (CanClick("down.wake")) {
            game.layers.Find("down.wake")->Press();
        } else if (i % 3 == 2) {
            // Two rounds press Back and the third any widget, so a window that does not yield to
            // Back can still be left.
            PressAnyWidget();
        } else {
            game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
        }
        Frames(4);
    }
    // Hidden separately, as the loop above asks only about windows and the town.
    if (auto* studio = CanvasCharaEditManager::Instance(); studio->IsOpen()) studio->Hide();
    Frames(3);
}

// The proof that the game goes on: first the player is freed from whatever it is in, then it must
// move half a metre by the controls alone. False means that it could not.
bool WhimsTest::GetsOffAndWalks() {
    for (int i = 0; i < 60 && IsBusy(Player()); ++i) {
        // Whoever flies has to switch off the jet pack, others leave by the action button.
        // Somebody dead or limp has no button to press and is only given time.
        if (!SituationsOf(Player()).empty()) Press(Active<Fly>() ? "JetPack" : "Action");
        Frames(30);
        CloseAll();
    }
    constexpr Vec2 kWays[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    const Vec3 from = Player().Position();
    // Tries the four directions in turn, up to four times each, and from the fifth try on jumps as
    // well, in case something low is in the way. CloseAll releases the keys after each try, so the
    // next direction is not mixed with the last.
    for (int i = 0; i < 16 && Distance(Player().Position(), from) < 0.5f; ++i) {
        game.input.SetAxis("Horizontal", kWays[i % 4].x);
        game.input.SetAxis("Vertical", kWays[i % 4].y);
        if (i > 3) game.input.Press("Jump");
        Frames(25);
        CloseAll();
    }
    return Distance(Player().Position(), from) > 0.5f;
}
