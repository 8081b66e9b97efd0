// What lies on the benches of the home-economics room.
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/cooking/AnkouAI.h"
#include "events/cooking/KateikaManager.h"
#include "kit/characters/Health.h"
#include "props/Props.h"
#include "props/pickups/LetLie.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
#include "scenes/town/TownSite.h"
#include "world/areas/EnterArea.h"

namespace {

constexpr int kBenches = 4, kPlaces = 4;
constexpr float kTop = 0.69f, kFish = 4.88f; // metres: between sink and pot
constexpr float kHealth = 25;                // two blows
constexpr float kMass = 12;                  // kilograms
constexpr const char* kRoom = "Kateika";

Object& AddFish(Object& kitchen, Vec3 at) {
    Object& fish = *AddProp(kitchen, "Scene/Ankou", at);
    LetLie(fish);
    // The fish must have a body at this point, since the result is used unchecked; the mass given
    // here replaces whatever LetLie left.
    fish.Get<RigidBody>()->SetMass(kMass);
    // This larger shape is added switched off, so the fish does not collide with it while it lies
    // on the bench.
    fish.Add<CapsuleCollider>([](CapsuleCollider& hat) {
        hat.Radius = 0.25f;
        hat.Height = 1.1f;
        hat.Axis = 2;
        hat.Center = {0, 0.1f, 0.15f};
        hat.SetEnabled(false);
    });
    fish.Add<Health>([](Health& health) { health.m_MaxHealth = kHealth; });
    fish.Add<AnkouAI>();
    return fish;
}

// In front of each stool.
void Lay(Object& table, Vec3 seat, std::vector<Ref<Object>>& cutlery) {
    // Knife and fork lie 0.14 metres to either side of the seat's middle and 0.36 from it along x.
    // Both go into the lesson's list as well as onto the table.
    for (const auto& [path, aside] : {std::pair{"Scene/Knife", 0.14f}, {"Scene/Fork", -0.14f}})
        cutlery.emplace_back(AddFurnishing(table, {path, seat + Vec3{-0.36f, 0, aside}, 90}));
}

} // namespace

void FitCookingLesson(const TownSite& site) {
    Object& kitchen = site.scene.Add("Cooking lesson");
    Object& tables = kitchen.AddChild(kRoom);
    // One name serves the volume's area and the entry in Areas, and the two must agree for the
    // cutlery to belong to this room. The fish hang on the kitchen instead, so that list does not
    // cover them.
    site.Volume(kRoom).Add<EnterArea>().AreaName = kRoom;
    site.system.places->Areas[kRoom].shown.emplace_back(tables);
    kitchen.Add<KateikaManager>([&](KateikaManager& lesson) {
        for (int bench = 0; bench < kBenches; ++bench) {
            // Benches stand at x = 3.17, 5.97, 8.77 and 11.57, and their seats at z = 7.43, 5.43,
            // 3.43 and 1.43. That makes four fish and sixteen places, with 32 pieces of cutlery.
            const float x = 3.17f + 2.8f * float(bench);
            lesson.Ankous.emplace_back(
                AddFish(kitchen, site.In("kateika", {x - 0.62f, kTop, kFish})));
            for (int place = 0; place < kPlaces; ++place)
                Lay(tables, site.In("kateika", {x, kTop, 7.43f - 2 * float(place)}),
                    lesson.KnifeFork);
        }
    });
}
