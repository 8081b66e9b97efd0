/*
 * Sets up the kick-boxing ring and prepares its two fighters for streaming. The ring and its start
 * volume are built at once, while a fighter is only registered, as a path with a builder. The
 * volume round the gym then gets the list of the same paths with their places.
 */
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scene.h"
#include "events/boxing/KickBoxingManager.h"
#include "kit/services/Volumes.h"
#include "npc/fights/Comrades.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "scenes/Streaming.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/areas/EnterTriggerResources.h"

namespace {

constexpr const char* kFighters[] = {"MobMan_KickBoxer_A", "MobMan_KickBoxer_B"};
constexpr Vec3 kRing{8.7f, 0, 8.2f}, kInside{5.4f, 2, 5.4f}; // in the gym
constexpr Vec3 kCorner{-2.3f, 0, 2.3f};                      // in the ring
constexpr Bounds kAround{{-23, -2.2f, -22.5f}, {32, 9.8f, 22.5f}};

// Builds one fighter under the resource's root. The number picks the model and is also kept as
// ArrayNum, so it has to agree with the index in KickBoxingManager.Members.
void BuildFighter(Object& root, int number, Object& corner, CharacterAI_Set& day) {
    Object& fighter = AddCharacter(root, kFighters[number], {});
    fighter.Get<CharacterStatus>()->DefaultPoint = corner;
    fighter.Add<CharacterAI_Time>().m_CharacterAI_Set = day;
    fighter.Add<ResourceCharaEventRegist>().ArrayNum = number;
    fighter.Add<Comrades>(); // does not run while the other fights
}

} // namespace

void FitKickBoxing(const TownSite& site) {
    const Vec3 middle = site.In("kick_in", kRing);
    Object& ring = site.scene.Add("Kick-boxing", middle);
    ring.Add<KickBoxingManager>().Corner = ring.AddChild("Corner", kCorner);
    // Reaches 2.7 to each side of the ring's middle and 2 up from its floor.
    AddVolume(site.volumes, "Kick-boxing ring",
              {middle - Vec3{kInside.x / 2, 0, kInside.z / 2},
               middle + Vec3{kInside.x / 2, kInside.y, kInside.z / 2}})
        .Add<Event_KickBoxingStart>();
    CharacterAI_Set& day = site.Day("Boxer_always");
    std::vector<Streamed> fighters;
    for (int i = 0; i < int(std::size(kFighters)); ++i) {
        const std::string path = "Gym/" + std::string(kFighters[i]);
        Object& corner = site.Point("KickBoxingManager.Members[" + std::to_string(i) + "]");
        // The builder outlives this loop, so it takes i by value. The corner and the day are
        // references to objects of the site, which must outlive it.
        Game::Instance().resources.Register(
            path, [i, &corner, &day](Object& root) { BuildFighter(root, i, corner, day); });
        fighters.push_back({path, corner.Position(), corner.Angles().y});
    }
    // Measured from the ring's middle, which isn't the gym's: x runs from 23 on one side to 32 on
    // the other.
    const Bounds around{middle + kAround.lo, middle + kAround.hi};
    EnterTriggerResources& gym =
        Stream(AddVolume(site.volumes, "Kick-boxing gym", around), fighters);
    gym.Character = true;
    gym.IsAwaited = false;
}
