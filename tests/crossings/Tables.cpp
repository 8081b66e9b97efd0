/*
 * Fills the three tables that Tables.h hands out: situations to bring the player into, changes
 * that befall them, and what they do next. The rows are built from small functions that act on a
 * PlayedTown, some through its buttons and menus, others straight through the game's managers, and
 * many then let frames pass until the result can show. Each situation also has a check that reads
 * the state of the town afterwards. Several helpers serve more than one table, so whoever alters
 * one alters rows elsewhere too.
 */
#include "Tables.h"
#include "PlayedTown.h"

#include "actions/Carry.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "actions/water/Dive.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/Cloth.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/menus/Destinations.h"
#include "core/menus/Menus.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/props/PlacedProps.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "events/gangs/BuildingBreakManager.h"
#include "events/invaders/UFOMissionManager.h"
#include "events/robbers/GoutouManager.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"
#include "npc/following/Following.h"
#include "persistence/settings/SettingManager.h"
#include "props/items/Present.h"
#include "vehicles/CarHealth.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/flight/Fly.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/segway/SegwayController.h"
#include "vehicles/segway/SegwayRide.h"
#include "world/weather/Weather.h"

#include <algorithm>

namespace {

// Names of objects in the town, looked up by PlayedTown::One, which throws if one is not there.
// The helpers that act on a friend and the checks such as IsFollowed both go by kFriend, so they
// have to mean the same person.
constexpr const char *kFriend = "MobGirl_20", *kBoy = "MobBoy_17", *kClerk = "MobMan_Pan_147",
                     *kGirl = "MobGirl_18", *kFoe = "MobBoy_02";
// kWheel has the same numbers as in WaysIn.cpp; if the wheel moves, both have to follow.
constexpr Vec3 kPark{82, 0, 34}, kPaddock{188, 0, 38}, kSegways{30, 0, 216},
    kAtSea{20, -1.5f, -300}, kWheel{-140, 8.04f, -118.5f};
// A liking for Meet, in place of its default of 100, for those who are to be struck.
constexpr int kStranger = 0;
// kBlow has to stay below the health of whoever is struck, because IsHurt wants them alive;
// kDeadly is meant to exceed it.
constexpr float kBlow = 10, kDeadly = 1e5f;

// Takes the first car whose name contains "SUV", in the order in which the world lists them; null
// if there is none.
const Object* Car(const PlayedTown& town) {
    for (const CarHealth* car : town.game.world.FindAll<CarHealth>())
        if (car->object->name.find("SUV") != std::string::npos) return car->object.Get();
    return nullptr;
}
// Holds the gas down for 30 frames after boarding, so that what comes next meets a car being
// driven and not one just entered.
void Drive(PlayedTown& town) {
    town.Board(Car(town), {1.6f, 0, 0});
    town.Push("Gas", 1, 30);
}
// Goes there before looking for the horse: some objects exist only while the player is near, and
// Any would give null for them.
void MountHorse(PlayedTown& town) {
    town.GoTo(kPaddock);
    town.Board(town.Any<RideableObject>(), {-1.1f, 0, 0.2f});
}
// Needs no trip beforehand, unlike the horse and the segway: it takes whichever bike the world
// finds first.
void TakeBike(PlayedTown& town) { town.Board(town.Any<BikeControl>(), {1.2f, 0, 0}); }
void TakeSegway(PlayedTown& town) {
    town.GoTo(kSegways);
    town.Board(town.Any<SegwayController>(), {0.8f, 0, 0});
}
// Board wants the object that bears the seat, which lies somewhere below the bench, and not the
// bench itself.
void SitDown(PlayedTown& town) {
    town.Board(town.One("bench.-8,33.0").GetBelow<SitObject>()->object.Get(), {0, 0, 0.8f});
}
// Lays her in through Sleep itself instead of the action button, so it does not hang on which
// action is on offer, even with somebody in her arms.
void GoToBed(PlayedTown& town) {
    SleepObject& bed = *town.One("home_b_girl.0").GetBelow<SleepObject>();
    town.GoTo(bed.object->Position() + Vec3{0, 0.2f, 0});
    town.Me().Get<Sleep>()->BeLaidIn(bed);
    town.Live(1);
}
void TakeWheel(PlayedTown& town) {
    town.GoTo(kWheel, -90);
    // A press that cannot be carried out does nothing, so pressing over and over amounts to
    // waiting until she can get on. The limit of 400 ends the loop if that moment does not come.
    for (int i = 0; i < 400 && !town.IsAboard(); ++i) town.Press("Action");
    town.Live(2);
}
void GoSwimming(PlayedTown& town) { town.GoTo(kAtSea), town.Frames(60); }
// The dive button comes after the 60 frames of GoSwimming, so she is in the sea when it is
// pressed.
void GoDiving(PlayedTown& town) { GoSwimming(town), town.Press("Dive"), town.Frames(30); }
void TakeOff(PlayedTown& town) { town.Press("JetPack"), town.Frames(60); }
void Grow(PlayedTown& town) {
    town.GoTo(kPark); // where nobody is in the way
    System().m_CharacterStatus->ChangeSizeBig(false);
    town.Frames(90);
}
void Shrink(PlayedTown& town) { System().m_CharacterStatus->ChangeSizeSmall(), town.Frames(60); }
// Goes to the last of the destinations, whichever that is, so a longer list changes where she ends
// up.
void Travel(PlayedTown& town) {
    System().menus->WarpTo(*Destinations().back().Point());
    town.Live(3);
}
// Lift shows in the player's own Carry, Lead in isHoldHands of the friend's mind; the checks below
// read them there.
void Lift(PlayedTown& town) { town.Ask(kFriend, "talk.Carry"); }
void Lead(PlayedTown& town) { town.Ask(kFriend, "talk.HoldHands"); }
void GivePresent(PlayedTown& town) { town.Give(kFriend, "FlowerPink"); }
void Pose(PlayedTown& town) { town.PoseInStudio({&town.Me()}, "banzai"); }
void Dress(PlayedTown& town) {
    town.Me().Get<CharacterAI>()->ChangeCloth(Cloth::MadoshiMajo, false);
    town.Frames(10);
}
void HoldUmbrella(PlayedTown& town) {
    PlacedProps& props = *PlacedProps::Instance();
    // The hand is set on the shared PlacedProps beforehand, since SetItemObj is told only the
    // person and the number of the item. It stays set afterwards.
    props.itemParentType = ItemParentType::WristR;
    props.SetItemObj(town.Me(), 1);
    town.Frames(10);
}
// Without a seat of her own this does nothing, and the situation "in class" then fails its check.
void SitInClass(PlayedTown& town) {
    if (const auto& seat = System().m_CharacterStatus->MySeat)
        town.Board(seat->object.Get(), {0, 0, 0.8f});
}
// Takes the buttons from the data, so a new one is pressed without a change here; rows with a
// scale are left out. Three frames give a window time to open, and closing it keeps it from
// standing in the way of the next button.
void PressAll(PlayedTown& town) {
    const Table keys = ReadTable("keys.tsv");
    for (const Table::Row& row : keys.Rows())
        if (row.Text("scale").empty())
            town.Press(row.Text("name").c_str()), town.Frames(3), town.CloseWindows();
}

// What has come about.
const CharacterAI& MindOf(const PlayedTown& town, const char* who) {
    // For a name that nobody bears One throws, so a misspelt row ends in an error instead of a
    // check that is merely false.
    return *town.One(who).Get<CharacterAI>();
}
// Asked anew each time and not kept, so a check reads what System() holds at that moment.
const CharacterStatus& Player() { return *System().m_CharacterStatus; }
bool IsFollowed(const PlayedTown& town) { return IsFollowing(MindOf(town, kFriend)); }
// Neither the unharmed nor the knocked out count: health must be below its maximum and its owner
// still alive.
bool IsHurt(const PlayedTown& town, const char* who) {
    const auto& health = *town.One(who).Get<Health>();
    return health.IsAlive() && health.m_CurrentHealth < health.m_MaxHealth;
}
// The player has to have a T, active or not, as it is read without asking whether it is there.
template <class T> bool Does(const PlayedTown& town) { return town.Me().Get<T>()->m_Active; }
// Asks of the friend only that she still follows, not that she sits, rides or swims as well.
template <class T> bool DoesWithFriend(const PlayedTown& town) {
    return Does<T>(town) && IsFollowed(town);
}

// The functions capture nothing, since Turn holds plain function pointers. Where a row joins a
// friend with something else, the friend comes first: she is gathered, led or lifted before the
// player boards, lies down or grows.
constexpr Turn kSituations[] = {
    {"with a friend", [](PlayedTown& town) { town.TakeAlong({kFriend}); }, IsFollowed},
    {"with three friends",
     [](PlayedTown& town) {
         town.TakeAlong({kFriend, kBoy, kClerk});
     },
     [](const PlayedTown& town) {
         return IsFollowed(town) && IsFollowing(MindOf(town, kBoy)) &&
                IsFollowing(MindOf(town, kClerk));
     }},
    {"with four friends and a foe",
     [](PlayedTown& town) {
         // The friends are gathered before the blow falls, so they are with her when it does. The
         // check asks only after kFriend and the foe.
         town.TakeAlong({kFriend, kGirl, kBoy, kClerk});
         town.Meet(kFoe, kStranger);
         town.StrikeDown(town.One(kFoe), kBlow);
     },
     [](const PlayedTown& town) { return IsFollowed(town) && IsHurt(town, kFoe); }},
    {"hand in hand", Lead,
     [](const PlayedTown& town) { return MindOf(town, kFriend).isHoldHands; }},
    {"carrying a friend", Lift, Does<Carry>},
    {"posing with a friend in her arms", [](PlayedTown& town) { Lift(town), Pose(town); },
     [](const PlayedTown& town) { return Does<Carry>(town) && Player().PoseMode; }},
    {"having told a friend to wait", [](PlayedTown& town) { town.Ask(kFriend, "talk.Wait"); },
     [](const PlayedTown& town) { return MindOf(town, kFriend).WaitMode; }},
    {"posing with a friend",
     [](PlayedTown& town) {
         town.Meet(kFriend);
         town.PoseInStudio({&town.Me(), &town.One(kFriend)}, "banzai");
     },
     [](const PlayedTown& town) {
         // PoseMode is kept for each character, so the player's and the friend's are read apart.
         return Player().PoseMode && MindOf(town, kFriend).m_CharacterStatus->PoseMode;
     }},
    {"having given a present", GivePresent,
     [](const PlayedTown& town) { return town.Me().Get<Present>() != nullptr; }},
    {"having struck somebody",
     [](PlayedTown& town) {
         town.Meet(kBoy, kStranger);
         town.StrikeDown(town.One(kBoy), kBlow);
     },
     [](const PlayedTown& town) { return IsHurt(town, kBoy); }},
    {"having knocked somebody out",
     [](PlayedTown& town) {
         town.Meet(kBoy, kStranger);
         town.StrikeDown(town.One(kBoy), kDeadly);
     },
     [](const PlayedTown& town) { return !MindOf(town, kBoy).IsAlive(); }},
    {"as a giant", Grow, [](const PlayedTown&) { return Player().isBig; }},
    {"as a giant with a friend in her arms", [](PlayedTown& town) { Lift(town), Grow(town); },
     [](const PlayedTown& town) { return Does<Carry>(town) && Player().isBig; }},
    {"tiny", Shrink, [](const PlayedTown&) { return Player().isSmall; }},
    {"driving with a friend", [](PlayedTown& town) { town.TakeAlong({kFriend}), Drive(town); },
     DoesWithFriend<DriveVehicle>},
    {"on a horse with a friend",
     [](PlayedTown& town) { town.TakeAlong({kFriend}), MountHorse(town); }, DoesWithFriend<Ride>},
    {"on a motorbike", TakeBike, Does<RideBike>},
    {"on a segway", TakeSegway, Does<SegwayRide>},
    {"on the big wheel", TakeWheel, Does<Sit>},
    {"on a bench with a friend",
     [](PlayedTown& town) { town.TakeAlong({kFriend}), SitDown(town), town.Live(4); },
     DoesWithFriend<Sit>},
    {"on a bench to which she led a friend", [](PlayedTown& town) { Lead(town), SitDown(town); },
     Does<Sit>},
    {"in bed, where she carried a friend", [](PlayedTown& town) { Lift(town), GoToBed(town); },
     Does<Sleep>},
    {"in bed", GoToBed, Does<Sleep>},
    {"in class", SitInClass, Does<Sit>},
    {"swimming with a friend",
     [](PlayedTown& town) { town.TakeAlong({kFriend}), GoSwimming(town); }, DoesWithFriend<Swim>},
    {"under water", GoDiving, Does<Dive>},
    {"flying", TakeOff, Does<Fly>},
    {"under an umbrella", HoldUmbrella,
     [](const PlayedTown& town) { return bool(town.Me().GetBelow<ItemEquipPosemode>()); }},
    {"in a witch's clothes", Dress,
     [](const PlayedTown& town) {
         return town.Me().Get<CharacterAI>()->isClothType == Cloth::MadoshiMajo;
     }},
    {"wanted by the police",
     [](PlayedTown& town) { PoliceManager::Instance()->PoliceDie(&town.Me()), town.Live(3); },
     [](const PlayedTown& town) {
         // Anybody whose attacker is the player will do; the check does not ask whether it is an
         // officer.
         return std::ranges::any_of(
             town.game.world.FindAll<CharacterAI>(),
             [&](const CharacterAI* who) { return who->GetAttacker() == &town.Me(); });
     }},
};

// These may find her driving, asleep, posing or with somebody in her arms, and have to cope with
// each. They leave isSo null, so nothing here says whether a change has come about.
constexpr Turn kChanges[] = {
    {"the bell rings",
     [](PlayedTown& town) {
         // Read once before the clock is moved, so the goal stays put while the loop nears it. The
         // loop stops with at most 60 left to go, and the rest is left to Live.
         const double bell = System().clock->AfterSkipping();
         while (System().clock->GameTime() < bell - 60) System().clock->TimePlus(), town.Frames(1);
         town.Live(8);
     }},
    {"hours are skipped",
     [](PlayedTown& town) {
         for (int i = 0; i < 4; ++i) System().menus->NextTime(), town.Live(0.5f);
     }},
    {"midnight passes",
     [](PlayedTown& town) {
         town.SkipTo(At(23));
         while (System().clock->GameTime() > At(12)) System().clock->TimePlus(), town.Frames(1);
         town.Live(5);
     }},
    {"somebody else is played", [](PlayedTown& town) { town.Play(0), town.Live(2); }},
    {"somebody else is played for a while",
     [](PlayedTown& town) { town.Play(3), town.Live(5), town.Play(1); }},
    {"the game is saved and loaded", [](PlayedTown& town) { town.SaveAndLoad(); }},
    {"she travels", Travel},
    {"it rains", [](PlayedTown& town) { Weather::Instance()->SetRain(4), town.Live(3); }},
    {"a saucer attacks",
     [](PlayedTown& town) { UFOMissionManager::Instance()->EventStart(1), town.Live(4); }},
    {"shops are robbed",
     [](PlayedTown& town) { GoutouManager::Instance()->EventStart(1), town.Live(4); }},
    {"a lesson begins",
     [](PlayedTown& town) {
         // Skips first, so that the seat is looked up in the new hour.
         System().menus->NextTime();
         SitInClass(town);
         town.Live(5);
     }},
    {"she is knocked out",
     [](PlayedTown& town) { town.StrikeDown(town.Me(), kDeadly), town.Live(5); }},
};

// Many of these also serve as situations, so the crossing has her do things twice: Drive while she
// drives, or Lift with the friend already in her arms.
constexpr Turn kDoings[] = {
    {"says goodbye", [](PlayedTown& town) { town.Ask(kFriend, "talk.ByeBye"); }},
    {"takes a friend along", [](PlayedTown& town) { town.TakeAlong({kFriend}); }},
    {"carries a friend", Lift},
    {"leads a friend to a bench", [](PlayedTown& town) { Lead(town), SitDown(town); }},
    {"hugs a friend", [](PlayedTown& town) { town.Ask(kFriend, "talk.Hug"); }},
    {"gives a present", GivePresent},
    {"gets into a car", Drive},
    {"mounts a horse", MountHorse},
    {"strikes",
     [](PlayedTown& town) {
         // The 15 frames keep the four presses apart, so that they can become separate blows.
         for (int i = 0; i < 4; ++i) town.Press("Fire"), town.Frames(15);
     }},
    {"grows", Grow},
    {"shrinks", Shrink},
    {"swims", GoSwimming},
    {"travels", Travel},
    {"goes to bed", GoToBed},
    {"poses", Pose},
    {"changes clothes", Dress},
    {"flies", TakeOff},
    {"becomes somebody else", [](PlayedTown& town) { town.Play(2); }},
    {"presses every button", PressAll},
};

} // namespace

// The spans view tables that last as long as the program, so callers may keep them; their length
// follows the rows.
std::span<const Turn> Situations() { return kSituations; }
std::span<const Turn> Changes() { return kChanges; }
std::span<const Turn> Doings() { return kDoings; }
