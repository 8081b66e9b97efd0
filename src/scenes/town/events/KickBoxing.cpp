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
constexpr Vec3 kRing{-37, 0.2f, 92.5f}, kInside{5.4f, 2, 5.4f};
constexpr Vec3 kCorner{-2.3f, 0, 2.3f};                 // in the ring
constexpr Bounds kAround{{-60, -2, 70}, {-5, 10, 115}}; // the gym

void BuildFighter(Object& root, int number, Object& corner, CharacterAI_Set& day) {
    Object& fighter = AddCharacter(root, kFighters[number], {});
    fighter.Get<CharacterStatus>()->DefaultPoint = corner;
    fighter.Add<CharacterAI_Time>().m_CharacterAI_Set = day;
    fighter.Add<ResourceCharaEventRegist>().ArrayNum = number;
    fighter.Add<Comrades>(); // does not run while the other fights
}

} // namespace

void FitKickBoxing(const TownSite& site) {
    Object& ring = site.scene.Add("Kick-boxing", kRing);
    ring.Add<KickBoxingManager>().Corner = ring.AddChild("Corner", kCorner);
    AddVolume(site.volumes, "Kick-boxing ring",
              {kRing - Vec3{kInside.x / 2, 0, kInside.z / 2},
               kRing + Vec3{kInside.x / 2, kInside.y, kInside.z / 2}})
        .Add<Event_KickBoxingStart>();
    CharacterAI_Set& day = site.Day("Boxer_always");
    std::vector<Streamed> fighters;
    for (int i = 0; i < int(std::size(kFighters)); ++i) {
        const std::string path = "Gym/" + std::string(kFighters[i]);
        Object& corner = site.Point("KickBoxingManager.Members[" + std::to_string(i) + "]");
        Game::Instance().resources.Register(
            path, [i, &corner, &day](Object& root) { BuildFighter(root, i, corner, day); });
        fighters.push_back({path, corner.Position(), corner.Angles().y});
    }
    EnterTriggerResources& gym =
        Stream(AddVolume(site.volumes, "Kick-boxing gym", kAround), fighters);
    gym.Character = true;
    gym.IsAwaited = false;
}
