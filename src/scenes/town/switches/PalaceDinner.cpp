/*
 * Lays a dinner on a hall's table as a scene of its own, and puts up the bell that asks for it.
 * AddPalaceDinner registers the builder under kScene and gives the bell's trigger the same name,
 * which ties the two together. BuildDinner is a coroutine that lays one stretch of the table at a
 * time, each with two covers facing each other. The meals hang on the chairs and not on the
 * dinner, so each cover's Course keeps hold of its own and clears it away at the end.
 */
#include "actions/EatTrigger.h"
#include "actions/SitObject.h"
#include "engine/Game.h"
#include "engine/objects/Scene.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "props/Props.h"
#include "props/items/ItemManager.h"
#include "props/shops/Meals.h"
#include "scenes/town/Machinery.h"
#include "scenes/town/switches/SwitchPlaces.h"
#include "world/switches/SwitchSelectTrigger.h"

namespace {

constexpr const char* kScene = "PalaceDinner";
constexpr const char* kHall = "palace_e1";
constexpr Vec3 kFirstSeats{22, 0.76f, 21.7f}; // on the table, between the two
constexpr int kPairs = 12;

constexpr Vec3 kPlate{0, 0.018f, -0.65f}, kChair{0, 0, -1.55f}; // of a cover
constexpr float kLarge = 1.4f;                                  // as the plate
constexpr const char* kCourses[] = {"Wagyu_RossiniSteak", "Wagyu_SamonSteak", "Wagyu_BeefWerinton",
                                    "Wagyu_KamoOrange", "Wagyu_LoastBeef"};
constexpr const char* kPlatters[] = {"Obj/FoodFruitsSetPalace",
                                     "Obj/FoodChickenPalace",
                                     "Obj/FoodShrinpPalace",
                                     "Obj/FoodRoastBeefPalace",
                                     "Obj/FoodPanPalace",
                                     "Obj/WholeCakeIchigo",
                                     "Obj/Food_Tower",
                                     "Obj/FoodSalmonPalace",
                                     "Obj/FoodChickenPorkPalace",
                                     "Obj/FoodCutFuitsSetPalace",
                                     "Obj/FoodEbiFlyPalace",
                                     "Obj/FoodHamburgPalace"};

// It belongs to the chair, so that whoever sits there can eat it, but goes with the dinner.
class Course : public ComponentOf<Course> {
public:
    // The chair is looked for 1.55 from the cover's middle along its own -z, so a cover turned by
    // 180 degrees finds the one at +1.55 of the stretch.
    void Serve(const char* name) {
        const auto meal = ItemManager::Instance()->Find(name);
        dish_ = LayTable(SeatNearest(object->ToWorld(kChair)), meal);
        dish_->object->SetPose(object->ToWorld(kPlate), object->Rotation());
        dish_->object->SetLocalScale(Vec3{kLarge});
    }
    // Nothing else here would take the dish off the chair when the dinner goes. One with Ate set
    // is left alone.
    void Destroyed() override {
        if (dish_ && !dish_->Ate) dish_->object->Destroy();
    }

private:
    Ref<EatTrigger> dish_;
};

void LayCover(Object& cover, size_t number) {
    AddFixedProp(cover, "Scene/DinnerCover", {0, 0, kPlate.z}, 0);
    // The five courses go round: cover 7 gets the one at index 2.
    cover.Add<Course>().Serve(kCourses[number % std::size(kCourses)]);
    // The number is twice the stretch plus the side, so odd and even are the two sides of the
    // table, and each side has one kind of drink.
    AddFixedProp(cover, number % 2 ? "Obj/GlassOrangeJuice" : "Obj/GlassMelonSoda",
                 {0.36f, 0, -0.5f}, 0, 1.3f);
    AddFixedProp(cover, "Obj/Wagyu_Sarad", {-0.56f, 0, -0.58f}, 0, 1.2f);
}

void LightCandles(Object& candles) {
    Shine(candles.AddChild("Glow", {0, 1, 0}), 0xffc880, 0.9f, 4);
}

void LayStretch(Object& stretch, size_t number) {
    for (const size_t side : {0, 1})
        LayCover(stretch.AddChild("Cover", {}, {0, 180.f * float(side), 0}), 2 * number + side);
    // Needs one platter for each of the kPairs stretches; a larger kPairs would read past the end
    // of the list.
    AddFixedProp(stretch, kPlatters[number], {0, 0.006f, 0}, 0, 2.1f);
    // Where the table has no candle of its own.
    if (number % 3 == 0) LightCandles(AddFixedProp(stretch, "Scene/Candelabra", {1, 0, 0}, 0));
    // Flowers follow stretches 2, 5 and 8. Stretch 11 would match too, but it is the last, and
    // they would stand beyond it.
    if (number % 3 == 2 && number + 1 < kPairs)
        AddFixedProp(stretch, "Scene/DinnerFlowers", {1, 0, 0}, 0);
}

// The seats' position is taken by value, so that it lives in the coroutine's frame from one yield
// to the next.
SceneBuild BuildDinner(Scene& scene, Vec3 firstSeats) {
    Object& dinner = scene.Add("Dinner");
    AddFixedProp(dinner, "Scene/DinnerRunner", firstSeats + Vec3{10.8f, 0, 0}, 0);
    for (size_t i = 0; i < kPairs; ++i) {
        co_yield float(i) / kPairs;
        LayStretch(dinner.AddChild("Stretch", firstSeats + Vec3{2.f * float(i), 0, 0}), i);
    }
    // Comes after the loop, so that it reaches what every stretch has added below the dinner.
    for (Collider* dish : dinner.GetAllBelow<Collider>(Among::All)) dish->SetEnabled(false);
}

} // namespace

void AddPalaceDinner(Object& to, const TownSite& site) {
    // The place is worked out now and copied into the builder, which runs later and so does not
    // depend on the site.
    Game::Instance().scenes.Register(kScene, [at = site.In(kHall, kFirstSeats)](Scene& scene) {
        return BuildDinner(scene, at);
    });
    AddSwitchPost(to, "Dinner bell", "Scene/SwitchDinner", site.In(kHall, {33, 0, 17.3f}), 0)
        .Add<SwitchSelectTrigger>([](SwitchSelectTrigger& its) {
            its.Atype = ActionSwitchType::PalaceDinner;
            its.AddScenes = {kScene};
        });
}
