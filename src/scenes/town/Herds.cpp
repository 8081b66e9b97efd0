// The town's animals: there while somebody is near enough to make them out.
#include "characters/People.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "kit/services/Volumes.h"
#include "scenes/Streaming.h"
#include "scenes/Wanderer.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/areas/EnterTriggerResources.h"

namespace {

// The middle and range also bound the strolling of each member; seenFrom is half the side of the
// box in which the herd is there.
struct Herd {
    std::string name;
    Vec3 middle;
    float range, seenFrom; // metres
    std::vector<std::string> animals;
};

std::vector<Herd> Herds() {
    return {{"Pasture",
             {879, 18.1f, 552.5f},
             5,
             110,
             {"Scene/Cow", "Scene/SheepBaby", "Scene/Chicken", "Scene/Pig", "Scene/Cow",
              "Scene/Chicken", "Scene/SheepBaby", "Scene/Dog"}},
            {"Paddock", {188, 0, 38}, 13, 90, {"Animal/Blitz", "Animal/Blitz"}},
            {"CatPark",
             {35, 0, -166},
             7,
             50,
             {"Scene/Kitten_Mikan", "Scene/Kitten_Sumi", "Scene/Kitten_Mochi"}}};
}

// A template that strolls around the herd's middle.
std::string RegisterMember(const Herd& herd, const std::string& animal) {
    // The herd's name keeps equal animals of different herds apart. Within a herd they share a
    // path: both cows register "Pasture/Scene/Cow", with the same contents.
    const std::string path = herd.name + "/" + animal;
    // The herd is captured by copy, since the list it comes from is gone once FitHerds returns and
    // the template is built later.
    Game::Instance().resources.Register(path, [=](Object& root) {
        AddCharacter(root, animal, {}).Add<Wanderer>([&](Wanderer& wanderer) {
            wanderer.Middle = herd.middle;
            wanderer.Range = herd.range;
            wanderer.LikesToSit = 0;
        });
    });
    return path;
}

} // namespace

void FitHerds(const TownSite& site) {
    for (const Herd& herd : Herds()) {
        std::vector<Streamed> members;
        for (const std::string& animal : herd.animals) {
            // The count so far is the index of the next animal, which spreads them evenly: the
            // eight of the pasture stand at 0, 45, 90 degrees and so on.
            const float yaw = 360 * float(members.size()) / float(herd.animals.size());
            // They start on a ring inside their range, 4 metres out for a range of 5, and are
            // turned 90 degrees from the spoke to face along the ring.
            const Vec3 at = herd.middle + Turned({0, yaw, 0}) * Vec3{0, 0, 0.8f * herd.range};
            members.push_back({RegisterMember(herd, animal), at, yaw + 90});
        }
        const Bounds box{herd.middle - herd.seenFrom, herd.middle + herd.seenFrom};
        EnterTriggerResources& area = Stream(AddVolume(site.volumes, herd.name, box), members);
        area.Character = true;
        area.IsAwaited = false;
    }
}
