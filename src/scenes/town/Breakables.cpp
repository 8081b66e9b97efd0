// Buildings that fall apart, and a shop whose clerk minds his shelves.
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "events/moths/GaAI_GotoPoints.h"
#include "kit/Layers.h"
#include "npc/school/StudentManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/TownSite.h"
#include "world/breaking/HouseBreak.h"
#include "world/breaking/ShopDestroyTrigger.h"

namespace {

// Pairs a lot's name with the building that goes on it.
constexpr std::pair<const char*, const char*> kBuildings[] = {
    {"Breakable house", "Building/Yuhodo/HouseBreakNewMoto"},
    {"Breakable office", "Building/Momogumi/BuildingBreakMiddle_Moto"},
    {"Breakable shop", "Building/Momogumi/BuildingBreakMini_Moto"},
    {"Breakable silo", "Building/Farm/FarmSairoMatome_Break"}};
// At the foot of the Momo gang's tower.
constexpr Vec3 kMomoPlace{-13, 0, 256};
constexpr float kWithstands = 100; // whoever runs into a house is no wrecking ball

// The store's racks and its counter, a little larger than they look.
constexpr size_t kStoreClerk = 5;
// In the shop's own space. Each middle lies at half the height, 0.74 for 1.48, so that the boxes
// stand on the floor.
constexpr struct {
    Vec3 middle, size;
} kStoreThings[] = {{{1.71f, 0.74f, 8.45f}, {0.72f, 1.48f, 3.54f}},
                    {{3.51f, 0.74f, 8.45f}, {0.72f, 1.48f, 3.54f}},
                    {{5.31f, 0.74f, 8.45f}, {0.72f, 1.48f, 3.54f}},
                    {{2.31f, 0.5f, 2.75f}, {0.64f, 1, 4.14f}}};

} // namespace

// Their fronts look along -z.
void FitBreakables(const TownSite& site) {
    Object& all = site.town.AddChild("Breakables");
    const auto add = [&](const char* path, Vec3 at, float yaw) -> Object& {
        Object& building = PutUp(all, path, at, yaw);
        // Only the building in one piece is marked as static; the mark would not suit parts that
        // are going to move.
        for (MeshRenderer* renderer : building.Child("Whole")->GetAll<MeshRenderer>())
            renderer->IsStatic = true;
        MakeBreakable(building, path).m_Velocity = kWithstands;
        return building;
    };
    for (const auto& [place, path] : kBuildings) {
        const Object& lot = site.Place(place);
        // The half turn makes the front look the way the lot does: a lot at 90 degrees gets its
        // building at 270.
        add(path, lot.Position(), lot.Angles().y + 180);
    }
    // The same model as the shop in the table, told apart by the name it gets here. Its yaw is
    // given outright, with no half turn added.
    add("Building/Momogumi/BuildingBreakMini_Moto", kMomoPlace, -90).name = kMomoShop;
}

void GuardStore(const TownSite& site) {
    // Sits at the origin of the shop's space, which lets the boxes use the shop's coordinates as
    // they are. All four share one object, so one trigger beside them serves the whole store.
    Object& store = site.town.AddChild("Store's things", site.In("konbini_shop", {}));
    store.SetLayer(Layer::Prop);
    for (const auto& thing : kStoreThings)
        store.Add<BoxCollider>([&](BoxCollider& box) {
            box.Center = thing.middle;
            box.Size = thing.size;
        });
    // The clerks must have been set up before this; at throws if there is none with this number.
    const Ref<Object>& clerk = StudentManager::Instance()->Clerks.at(kStoreClerk);
    auto& things = store.Add<ShopDestroyTrigger>();
    things.Clerk = {clerk};
    // The clerk and the store's trigger go to the moths' script too, so both sides deal with the
    // same clerk.
    GaAI_GotoPoints::Instance()->Clerk = clerk;
    GaAI_GotoPoints::Instance()->mShopDestroyTrigger = {things};
}
