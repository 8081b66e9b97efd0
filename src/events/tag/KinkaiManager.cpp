/*
 * Runs a hunt for gold bars with a guard beside each. A stay in the park calls StartMakeObj, which
 * begins a game at the agreed level or takes up one that rests. Play then puts a bar and a guard
 * at each point, Frame lets the game rest when the player strays too far, and ClearCheck hands out
 * the trophy of the level once Count has reached Total.
 */
#include "events/tag/KinkaiManager.h"

#include "actions/CharacterRespawner.h"
#include "core/SystemManager.h"
#include "core/map/MapCameraEvent.h"
#include "core/messages/Messages.h"
#include "core/places/TownMap.h"
#include "events/kit/GetTriggerCollection.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "world/sound/SoundManager.h"

namespace {

using enum Trophy::ID;

constexpr Mission::Plan kTag{.running = &TrophyManager::OnigokoRunning,
                             .music = BGM_MainID::BattleUFO,
                             .counted = "Gold bar",
                             .sound = "itemgd2"};

constexpr Trophy::ID kTrophies[] = {OnigokoLV1, OnigokoLV2, OnigokoLV3};

constexpr float kSize = 3, kAbove = 0.6f; // of a bar: it is to be seen from afar
constexpr float kLeaves = 30; // metres from the park: the game waits for whoever goes that far
constexpr float kDazed = 60;  // seconds, of a guard
constexpr float kTough = 10;  // health of a guard, and as much with each level

struct Group {
    const char* name;
    int points;
    int level = 0; // alone that has them; 0: all
};
constexpr Group kGroups[] = {
    {"SpawnPoints", 10}, {"SpawnPointsLV2", 4, 2}, {"SpawnPointsLV3", 8, 3}};

std::vector<Ref<Object>> PointsOf(int level) {
    std::vector<Ref<Object>> points;
    // A group meant for another level is skipped by the loop's own condition. Level 1 thus has 10
    // points, level 2 has 10 + 4 = 14, and level 3 has 10 + 8 = 18.
    for (const Group& group : kGroups)
        for (int i = 0; i < group.points && (!group.level || group.level == level); ++i)
            points.emplace_back(PointNamed(std::string("KinkaiManager.") + group.name + "[" +
                                           std::to_string(i) + "]"));
    return points;
}

// Clamps the position into the park's box and measures how far that moved it: 0 inside, 5 for
// somebody 5 metres beyond one side.
float FromPark(Vec3 at) {
    const Bounds park = TownMap::Instance()->BoundsOf("OnigokoTrigger");
    return Distance(at, Min(Max(at, park.lo), park.hi));
}

} // namespace

const Mission::Plan& KinkaiManager::ItsPlan() const { return kTag; }

void KinkaiManager::StartMakeObj() {
    // Called again and again while the player stays there, so a game under way, this one included,
    // must end the call here.
    if (Current()) return; // crosses the park on another errand
    if (IsResting()) return GoOn();
    if (!Agreed) return;
    // Takes the agreement away as it is used, or staying in the park would begin another game
    // right after this one.
    const int level = std::exchange(Agreed, 0);
    SoundManager::PlaySe("heal (3)");
    Begin(level, int(PointsOf(level).size()));
}

void KinkaiManager::Frame() {
    Mission::Frame();
    if (Current() == this && !IsOver() && FromPark(System().cPos) > kLeaves) Rest();
}

void KinkaiManager::Shown(bool isOn) {
    MapCameraEvent::Instance()->Show(isOn);
    if (isOn) return GiveOrders();
    // Bars are members too, but have no mind to reset, and a member may be gone by now.
    for (const Ref<Object>& member : cast.members) // nobody is hunted through the town
        if (auto* guard = member ? member->Get<CharacterAI>() : nullptr) guard->ResetAim();
}

void KinkaiManager::GiveOrders() const {
    const bool hasAll = Count == Total;
    System().messages->GiveOrders(hasAll ? "onigoko.all" : "onigoko.begins");
}

Routine KinkaiManager::Play() {
    for (const Ref<Object>& point : PointsOf(Level)) {
        HideBar(*point);
        AddGuard(*point);
        co_await Seconds(0.1f);
    }
}

void KinkaiManager::HideBar(Object& at) {
    const Ref<Object> bar =
        AddProp(*object, "Item/Kinkai", at.Position() + Vec3{0, kAbove, 0}, at.Angles().y);
    bar->SetLocalScale(Vec3{kSize});
    // The bar learns which game it belongs to before it is switched on.
    bar->Add<GetTriggerCollection>().Of = *this;
    bar->SetActive(true);
    cast.members.push_back(bar);
}

void KinkaiManager::AddGuard(Object& at) {
    Object& guard = cast.Enter(*object, "TeddyBearSS_Oni(TPC(Red",
                               at); // wanted, whatever the options say
    guard.tag = "Enemy";
    // That is 20 at level 1, 30 at level 2 and 40 at level 3.
    Troupe::Weaken(guard, kTough * float(Level + 1));
    guard.Get<CharacterAI>()->isPurposeMode = PurposeMode::Attacker;
    guard.Get<CharacterRespawner>()->m_RespawnTime = kDazed;
}

bool KinkaiManager::ClearCheck() {
    if (Current() != this || Count < Total) return false;
    // Levels count from 1 and the trophies from 0, so Level has to be 1 to 3 here.
    Win(kTrophies[Level - 1], 1);
    return true;
}
