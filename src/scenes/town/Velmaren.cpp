/*
 * Builds the town as a coroutine that yields how far it is, so that its caller gets a turn between
 * the steps. The town's shapes are made on another thread; then come the objects that later code
 * finds by name, the centre and the townscape, and a TownSite that refers to them. The fittings
 * run over that site in the order of kFittings. After them come the playable people, the camera,
 * the settlers and the ways, and at the end three fittings that wait for all these.
 */
#include "scenes/town/Velmaren.h"

#include "actions/CharacterRespawner.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/Ragdolls.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/light/Lighting.h"
#include "core/places/TownMap.h"
#include "core/population/Population.h"
#include "core/start/LoadGameManager.h"
#include "creator/CharaLook.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/crowd/RandomWalk.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "props/Seats.h"
#include "scenes/Centre.h"
#include "scenes/Clocks.h"
#include "scenes/Content.h"
#include "scenes/Townscape.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/Settlers.h"
#include "scenes/town/TownSite.h"
#include "scenes/town/Ways.h"

namespace {

constexpr std::chrono::milliseconds kPatience{10}; // of a frame, for the town

// Areas come last: they switch what the others have made.
constexpr void (*kFittings[])(const TownSite&) = {
    FitGates,         FitTowerLift,    FitRides,         FitPlayground,     FitHauntedHouse,
    FitOrnaments,     FitSwitches,     FitWaters,        FitFiresAndSteam,  FitTunnel,
    FitFlags,         FitBackground,   FitInteriors,     FitHerds,          FitChangingRooms,
    FitMovePoints,    FitTimetables,   FitCrowd,         FitPolice,         FitShops,
    FitPickups,       FitScrubs,       FitBreakables,    FitPastimes,       FitWeapons,
    FitSegway,        FitVehicles,     FitTraffic,       FitPoliceCars,     FitWedding,
    FitBeachParty,    FitHeroShow,     FitWaterwayBones, FitSuitedFighters, FitSchoolNight,
    FitCookingLesson, FitMoths,        FitRidingClub,    FitChallenges,     FitKickBoxing,
    FitTeddyShow,     FitSegwayCourse, FitBigBall,       FitRideTalk,       FitRobbers,
    FitGoldBars,      FitInvaders,     FitGangs,         FitAreas,          FitSoundscape};

// Serves points and places alike: in either list, an id that starts with "respawn[" also makes a
// SpawnPoint.
Object& AddSpots(Object& points, const std::vector<art::town::Spot>& spots) {
    for (const art::town::Spot& point : spots) {
        Object& object = points.AddChild(point.id, point.at, {0, point.yaw, 0});
        if (point.id.starts_with("respawn[")) object.Add<SpawnPoint>();
    }
    return points;
}

// By building. The doorstep has a name of its own, in which code looks for the kind of house.
Object& AddHomes(Scene& scene, const art::town::Town& town) {
    // Three levels: the building by its room, in it the doorstep, and in that the WarpPointHome.
    // TownSite::Home takes a building's first child, so the doorstep has to stay the first.
    Object& homes = scene.Add("Homes");
    for (const art::town::Spot& home : town.homes)
        homes.AddChild(home.room)
            .AddChild(home.id, home.at, {0, home.yaw, 0})
            .AddChild("WarpPointHome", {0, 0, 2.2f}, {0, 180, 0}); // whoever comes there sees it
    return homes;
}

bool IsWashroom(std::string_view room) {
    return room.starts_with("toilets") || room.ends_with("_bath");
}

// One walks round the town's own shape of it.
void AddSwivelChair(Object& place, const art::town::Spot& spot) {
    const Ref<Object> chair = AddProp(place, spot.chair, {}, spot.yaw);
    for (Collider* shape : chair->GetAllBelow<Collider>(Among::All))
        if (shape->object->Layer() != Layer::Sit) shape->SetEnabled(false);
}

// Most furniture is drawn with its room: these are only the places on it.
Object& AddRestingPlaces(Scene& scene, const art::town::Town& town) {
    Object& seats = scene.Add("Seats");
    for (const art::town::Spot& spot : town.seats) {
        // Of a washroom only the tubs are made here, so site.Seat throws for its other seats.
        if (IsWashroom(spot.room) && !spot.isBath) continue;
        Object& place = seats.AddChild(spot.id, spot.at);
        if (!spot.chair.empty()) {
            AddSwivelChair(place, spot);
            continue;
        }
        SitObject& seat = AddSeat(place, {0, spot.height, 0}, spot.yaw, spot.height);
        if (spot.isBath) MakeBath(seat);
        if (spot.height == 0) { // one hugs one's knees
            seat.SeizaPose = false;
            seat.TaiikuZuwariPoze = seat.CameraAhead = true;
        }
    }
    Object& beds = scene.Add("Beds");
    for (const art::town::Spot& bed : town.beds)
        AddBed(beds.AddChild(bed.id, bed.at), {0, bed.height, 0}, bed.yaw, bed.blanket);
    return seats;
}

// Without a LoadGameManager the girl's slot is played. BuildVelmaren asks again at its end, so the
// answer must not change in between: the slot that went through AddPlayer is the one to be
// selected.
size_t FirstPlayed() {
    const auto* wayIn = LoadGameManager::Instance();
    return size_t(wayIn ? wayIn->FirstPlayed : LoadGameManager::kGirl);
}

// The slot ties several lists together: kPlayedIDs, CharaLooks::Live(), the points from
// "player[0]" on, and ChangeCharacter. Only the slot from FirstPlayed goes through AddPlayer, the
// others through AddCharacter. An empty Cname keeps the name that the character came with.
Object& AddPlayable(Object& people, const TownSite& site, size_t slot) {
    const CastMember& who = site.content.cast.At(kPlayedIDs[slot]);
    const Object& start = site.Point("player[" + std::to_string(slot) + "]");
    Object& character = (slot == FirstPlayed() ? AddPlayer : AddCharacter)(
        people, who.objectName, start.Position(), start.Angles().y);
    if (const std::string& name = CharaLooks::Live()[slot].Cname; !name.empty()) {
        character.Get<CharacterStatus>()->Name = name;
        character.Get<CharacterStatus>()->NameChange = true;
    }
    GiveHome(site, character, who);
    GiveDay(site, character, who);
    MakePlayable(character);
    character.Add<RandomWalk>([](RandomWalk& walk) {
        walk.RandomAnimeBase = {"training01", "training03", "shade_face_boy"};
        walk.MinWalkSpd = 0.25f;
    });
    return character;
}

// Has to run before AddPlayable, which reads the names from the same CharaLooks::Live().
void DressPlayables(const Cast& cast) {
    TakeLooksOf(SettingManager::Chosen().Slot, cast);
    for (CharaLook& look : CharaLooks::Live())
        look.Worn = CharaLook::kOwn; // until a game is loaded
}

// From above the camera, where nobody sees it: in the fog one still makes out the next steps.
Object& AddNightGlow(Object& camera) {
    Object& glow = camera.AddChild("Night glow", {0, 3, 0});
    Shine(glow, 0xffe6c8, 7, 16);
    glow.SetActive(false);
    return glow;
}

// Needs the people, since the CameraController is found below them. The glow is a child of the
// camera's object and so moves with it.
void FitCamera(SystemManager& system, const Object& people) {
    system.cameras->m_CameraController = people.GetBelow<CameraController>(Among::All);
    system.lighting->Lights_Midnight.push_back(
        AddNightGlow(*system.cameras->m_CameraController->object));
}

// Waits up to 10 ms instead of only asking, so a loop of co_yields around it does not spin.
template <class T> bool IsReady(const std::future<T>& work) {
    return work.wait_for(kPatience) == std::future_status::ready;
}

ReadyTown MakeTown(const art::town::Texts& texts) { return art::town::Build(texts); }

} // namespace

// The future is taken by value and so lives in the coroutine's frame; scene and content are
// references and have to outlive the coroutine.
SceneBuild BuildVelmaren(Scene& scene, Content& content, std::future<ReadyTown> making) {
    // A caller may hand over work that already runs; otherwise it starts here. It must be
    // std::launch::async: deferred work would never become ready for IsReady, and the loop below
    // would not end.
    if (!making.valid()) making = std::async(std::launch::async, MakeTown, TownTexts());
    // Nobody knows how long it takes: the bar moves ever more slowly.
    for (float done = 0; !IsReady(making);) co_yield done = Blend(done, 0.5f, 0.05f);
    ReadyTown ready = making.get();
    // Moved out before ready goes to AddTownscape, because BeginWays needs the streets and site
    // refers to contents. Whatever reads ready.town has to stand before that call.
    const std::vector<art::town::Street> streets = std::move(ready.town.streets);
    const art::town::Contents contents = std::move(ready.town.contents);
    Object& points = AddSpots(scene.Add("Points"), ready.town.points);
    Object& places = AddSpots(scene.Add("Places"), ready.town.places);
    AddClockHands(scene.Add("Clocks"), ready.town, content.models);
    Object& volumes = scene.Add("Volumes");
    Object& homes = AddHomes(scene, ready.town);
    Object& seats = AddRestingPlaces(scene, ready.town);
    co_yield 0.5f;

    SystemManager& system = AddCentre(scene, content);
    Object& town = AddTownscape(scene, system, std::move(ready));
    for (const auto& point : points.Children()) TownMap::Instance()->AddPoint(*point);
    Population::Instance()->MakeGroups(scene.Add("Townspeople"));
    // Refers to locals, which live in the coroutine's frame and so last over each co_yield.
    const TownSite site{scene,   content, system, town,  points,
                        volumes, places,  homes,  seats, contents};
    for (const auto fit : kFittings) {
        co_yield 0.55f;
        fit(site);
    }
    CheckPlaces(site);
    CheckNames(site);
    // Begun before the people are added and fetched only after the settlers, so the waiting at the
    // end is shorter.
    auto ways = BeginWays(scene, streets, content.cacheFolder);
    AddRagdolls(scene);
    Object& people = scene.Add("People");
    DressPlayables(content.cast);
    for (size_t slot = 0; slot < kPlayedIDs.size(); ++slot) {
        co_yield 0.6f + 0.02f * float(slot);
        system.ChangeCharacter[slot] = AddPlayable(people, site, slot);
    }
    FitCamera(system, people);
    for (Settlers settlers(site); settlers.AreComing(); settlers.Settle(kPatience)) co_yield 0.7f;
    // Goes a hundredth of the rest at a time: 0.7, 0.703, 0.70597. So it nears 1 however long the
    // ways take.
    for (float done = 0.7f; !IsReady(ways);) co_yield done = Blend(done, 1.f, 0.01f);
    AddWays(scene, ways.get());
    for (const auto fit : {FitCompany, FitTrophies, GuardStore}) fit(site);
    // Comes after the loop that fills ChangeCharacter, from which a slot is chosen here.
    system.ChangeSelectCharacter(int(FirstPlayed()), false);
}
