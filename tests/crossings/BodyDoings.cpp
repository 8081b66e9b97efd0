/*
 * Keeps the table of doings, each with a way to begin it and a way to tell that it has come about.
 * To begin, a row mostly does what a player could, such as asking a partner, using a thing or
 * pressing a key of the played town. To tell, it mostly looks for an active ability on the person,
 * or else at hands, clothes, health or a manager. Nothing here waits for success or reports
 * failure; whoever runs a row has to call isSo afterwards.
 */
#include "BodyDoings.h"
#include "PlayedTown.h"

#include "actions/Carry.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "npc/CharacterAI.h"
#include "props/ItemSub.h"
#include "props/items/FullHand.h"
#include "props/items/ItemManager.h"
#include "props/items/Present.h"
#include "props/items/UseItem.h"
#include "vehicles/DriveVehicle.h"
#include "vehicles/bikes/RideBike.h"
#include "vehicles/flight/Fly.h"
#include "vehicles/horses/Ride.h"

namespace {

using Name = const std::string&;

constexpr Vec3 kAtSea{20, -1.5f, -300}, kInFront{0, 0, 0.8f};
// One blow of this has to be enough, as the row strikes only once and then expects nobody alive.
constexpr float kDeadly = 1e5f;

// Has the form of isSo, so that Does with an ability can stand in a row as it is. Somebody without
// that ability is not doing it.
template <class T> bool Does(const PlayedTown&, const Object& who) {
    const auto* ability = who.Get<T>();
    return ability && ability->m_Active;
}
// Asks the one manager for everybody, not the person, so it serves the one who leads as well as
// the one who is led.
bool HoldsHands(const PlayedTown&, const Object&) {
    return HoldHandsIKManager::Instance()->IsHolding();
}
bool Meets(const PlayedTown&, const Object& who) {
    const auto* encounter = who.Get<Encounter>();
    return encounter && encounter->IsOn();
}
// For doings that leave nothing here to look for: they count as having come about.
bool Always(const PlayedTown&, const Object&) { return true; }

// Another one who can be played does it with her.
void LetAnother(PlayedTown& town, const char* tile) {
    // Taken before Play, because afterwards Me is the other one. The other then walks up to her
    // and chooses the tile.
    const Object& who = town.Me();
    // From 0 to 1, and from anybody else to 0, so it is always a different person.
    town.Play(System().m_CharaNum == 0 ? 1 : 0);
    town.WalkUpTo(who);
    town.Choose(tile);
}

void UseItemOf(PlayedTown& town, const char* name) {
    CharacterStatus& player = *System().m_CharacterStatus;
    // If the item cannot be added, nothing is used, and only the frames go by. The new item is
    // expected at the end of the list. The pointer is copied, so that the item lives on while it
    // is used, even if the list drops it.
    if (player.AddItem(ItemManager::Instance()->Named(name)))
        UseItem(player, std::shared_ptr(player.items->back()));
    town.Frames(20);
}

void DrawToy(PlayedTown& town) {
    auto& hands = *town.Me().Get<Inventory>();
    const int katana = hands.Types->Find("Katana")->m_ID;
    hands.PickupItem(katana, 1, false, true);
    // Having nothing in hand is an answer too, so the item is tested before its type.
    const auto isDrawn = [&] {
        const Item* item = hands.GetCurrentItem();
        return item && item->m_ItemType->m_ID == katana;
    };
    // Each press may bring out another weapon, so it looks again before every one. It gives up
    // after five presses, 125 frames, and presses nothing if the sword is out already.
    for (int i = 0; i < 5 && !isDrawn(); ++i) town.Press("Weapon"), town.Frames(25);
}

void ChangeClothes(PlayedTown& town) {
    ChangeClothCanvasManager::Instance()->Show(*System().m_CharacterStatus);
    // Lets the window come up before anything in it is clicked.
    town.Frames(2);
    town.Click("Gym");
    town.CloseWindows();
}

// Several of these names stand word for word in kSome of Bodies.cpp, which compares whole names,
// so a row that is renamed here has to be renamed there. The functions are plain pointers, so
// their lambdas cannot capture anything.
constexpr BodyDoing kDoings[] = {
    {"carrying a friend", [](PlayedTown& town, Name who) { town.Ask(who, "talk.Carry"); },
     Does<Carry>},
    {"being carried", [](PlayedTown& town, Name) { LetAnother(town, "talk.Carry"); },
     [](const PlayedTown& town, const Object&) { return Does<Carry>(town, town.Me()); }},
    {"leading by the hand", [](PlayedTown& town, Name who) { town.Ask(who, "talk.HoldHands"); },
     HoldsHands},
    {"being led by the hand", [](PlayedTown& town, Name) { LetAnother(town, "talk.HoldHands"); },
     HoldsHands},
    {"hugging", [](PlayedTown& town, Name who) { town.Ask(who, "talk.Hug"); }, Meets},
    {"clapping hands", [](PlayedTown& town, Name who) { town.Ask(who, "talk.HighFive"); }, Meets},
    {"giving a present", [](PlayedTown& town, Name who) { town.Give(who, "FlowerPink"); },
     [](const PlayedTown&, const Object& who) { return who.Get<Present>() != nullptr; }},
    {"with a toy sword drawn", [](PlayedTown& town, Name) { DrawToy(town); },
     [](const PlayedTown&, const Object& who) { return !who.Get<Inventory>()->IsEmptyHanded(); }},
    {"eating", [](PlayedTown& town, Name) { UseItemOf(town, "Onigiri"); },
     [](const PlayedTown&, const Object& who) { return FullHand::IsFull(who); }},
    {"sitting on a bench", [](PlayedTown& town, Name) { town.Use("Obj/ChairBenchPark", kInFront); },
     Does<Sit>},
    {"at a desk",
     [](PlayedTown& town, Name) {
         // Without a seat of her own nothing begins, and Does<Sit> stays false.
         if (const auto& seat = System().m_CharacterStatus->MySeat)
             town.Board(seat->object.Get(), kInFront);
     },
     Does<Sit>},
    {"lying in bed",
     [](PlayedTown& town, Name) {
         town.Use("Obj/BedSingleA", {0.9f, 0, 0});
     },
     Does<Sleep>},
    {"on a horse",
     [](PlayedTown& town, Name) {
         town.Use("Animal/Blitz", {-1.1f, 0, 0.2f});
     },
     Does<Ride>},
    {"on a motorbike",
     [](PlayedTown& town, Name) {
         town.Use("Car/Motorbike3 Original2", {1.2f, 0, 0});
     },
     Does<RideBike>},
    {"driving",
     [](PlayedTown& town, Name) {
         town.Use("Car/Car_SUV", {1.6f, 0, 0});
     },
     Does<DriveVehicle>},
    {"swimming", [](PlayedTown& town, Name) { town.GoTo(kAtSea), town.Live(3); }, Does<Swim>},
    {"flying", [](PlayedTown& town, Name) { town.Press("JetPack"), town.Frames(45); }, Does<Fly>},
    {"posing", [](PlayedTown& town, Name) { town.PoseInStudio({&town.Me()}, "banzai"); },
     [](const PlayedTown&, const Object& who) { return who.Get<CharacterStatus>()->PoseMode; }},
    {"with dancers", [](PlayedTown& town, Name) { UseItemOf(town, "DanceMist"); }, Always},
    {"in a bath",
     [](PlayedTown& town, Name) {
         town.Use("Obj/BathtubB", {0, 0, 0.9f});
     },
     Does<Sit>},
    {"changing clothes", [](PlayedTown& town, Name) { ChangeClothes(town); },
     [](const PlayedTown&, const Object& who) {
         // Looks at what she wears and not at the window, which is closed again by then. It has to
         // fit what ChangeClothes clicks.
         return who.Get<CharacterAI>()->isClothType == Cloth::Gym;
     }},
    {"greeting", [](PlayedTown& town, Name who) { town.Ask(who, "talk.Hello"); }, Always},
    {"knocked out",
     [](PlayedTown& town, Name) { town.StrikeDown(town.Me(), kDeadly), town.Live(2); },
     [](const PlayedTown&, const Object& who) { return !who.Get<Health>()->IsAlive(); }},
};

} // namespace

// A view of the constant table, not a copy; it stays valid as long as the program runs.
std::span<const BodyDoing> BodyDoings() { return kDoings; }
