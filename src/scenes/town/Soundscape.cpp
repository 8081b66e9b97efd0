// What one hears out of doors: birds in the morning, cicadas at noon, crickets at night, and the
// visitors of the amusement park.
#include "core/clock/TownClock.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/Scene.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "world/sound/HourlySound.h"

namespace {

using Hours = HourlySound::Hours;

constexpr Hours kNight{At(18, 30), At(24), "Crickets", 0.5f},
    kSmallHours{0, At(4, 30), "Crickets", 0.5f};
constexpr Hours kInTrees[] = {{At(5), At(10), "Birds", 0.6f},
                              {At(10, 30), At(15, 30), "Cicadas", 0.16f},
                              {At(16), At(18), "Birds", 0.6f},
                              kNight,
                              kSmallHours};
constexpr Hours kAmongBlossoms[] = {{At(5), At(18), "Birds", 0.6f}, kNight, kSmallHours};
constexpr Hours kInFields[] = {{At(5), At(18), "Birds", 0.4f}, kNight, kSmallHours};
constexpr Hours kOfVisitors[] = {{At(9), At(20), "Crowd", 0.4f}};
constexpr Hours kOfShoppers[] = {{At(9, 30), At(20), "Crowd", 1}};
constexpr Hours kOfPupils[] = {{At(7, 45), At(8, 30), "Crowd", 0.8f},
                               {At(12, 20), At(13, 10), "Crowd", 0.4f},
                               {At(15), At(16, 30), "Crowd", 0.8f}};

constexpr struct {
    Vec3 at;
    float near, far; // metres
    std::span<const Hours> day;
    bool isOfSchool = false;
} kPlaces[] = {{{-23, 5, -105}, 20, 75, kAmongBlossoms}, // Nakayoshi Park
               {{-24, 12, -195}, 15, 50, kInTrees},      // the shrine's grove
               {{82, 6, 48}, 25, 90, kAmongBlossoms},    // the school's cherries
               {{350, 12, 200}, 60, 140, kInTrees},      // the promenade's wood
               {{287, 12, -170}, 25, 70, kInTrees},      // round the chapel
               {{-89, 12, 175}, 40, 110, kInTrees},      // the wood on the slope
               {{-374, 36, 520}, 35, 90, kInTrees},      // below the castle's pines
               {{-7, 70, 1053}, 50, 120, kInTrees},      // the palace's garden
               {{410, 6, -110}, 50, 120, kInFields},     // rice fields
               {{885, 24, 570}, 40, 110, kInFields},     // the farm
               {{-150, 10, -120}, 40, 100, kOfVisitors}, // the amusement park
               {{50, 2, -16}, 20, 60, kOfShoppers},      // the shopping street
               {{82, 2, 14}, 12, 40, kOfPupils, true}};  // the school's gate

} // namespace

void FitSoundscape(const TownSite& site) {
    Object& all = site.scene.Add("Soundscape");
    for (const auto& place : kPlaces) {
        Object& sound = all.AddChild("Sound", place.at);
        sound.Add<AudioSource>([&](AudioSource& source) {
            source.Loop = true;
            source.Near = place.near;
            source.Far = place.far;
        });
        sound.Add<HourlySound>([&](HourlySound& its) {
            its.Day = place.day;
            its.IsOfSchool = place.isOfSchool;
        });
    }
}
