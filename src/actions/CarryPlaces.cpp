/*
 * Works out where a carried person or animal lies against the carrier, and which animation states
 * the two of them play. PlaceToCarry sorts the carried one with KindOf and then takes one of three
 * ways: a fixed place for a four-legged animal on the shoulder, a sum of body measures in PlaceOf,
 * or a hand-set row for an animal in arms. StatesToCarry makes a similar choice for the clips.
 * Both depend on the same hold, so callers should pass the same one to each, or place and clip
 * will not fit together.
 */
#include "actions/CarryPlaces.h"

#include "actions/Carry.h"
#include "actions/DanceGeneric.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"

#include <algorithm>

namespace {

// The order matters: PlaceToCarry takes whatever comes before Cat for a person, so a new animal
// belongs after Cat and a new sort of person before it.
enum class Kind { Boy, Girl, CatButler, Cat, Dog, Horse, Cow, Pig, Lamb, Chicken };
using enum Kind;

// The first flag that is set wins. isAnimal comes last because it catches the rest as Cat; placed
// earlier, it would hide the kinds below it.
constexpr struct {
    bool CharacterStatus::*is;
    Kind kind;
} kAnimals[] = {{&CharacterStatus::isHorse, Horse},    {&CharacterStatus::isDog, Dog},
                {&CharacterStatus::isCow, Cow},        {&CharacterStatus::isPig, Pig},
                {&CharacterStatus::isSheepBaby, Lamb}, {&CharacterStatus::isChicken, Chicken},
                {&CharacterStatus::isAnimal, Cat}};

// Gives a kind for anybody: without a CharacterStatus it is Boy.
Kind KindOf(const Object& who) {
    if (isCatButler(who)) return CatButler;
    const auto* status = who.Get<CharacterStatus>();
    if (!status) return Boy;
    for (const auto& [is, kind] : kAnimals)
        if (status->*is) return kind;
    return status->Sex == 1 ? Girl : Boy;
}

// Where the hips of a person come to lie before or on the carrier's shoulder: metres for each of
// them, if they were adults. The clip of the carried one has moved the hips from where they stand.
struct Lie {
    // byCarrier grows with the carrier, byCarried and clip with the carried one. PlaceOf adds the
    // first two and takes the third away.
    Vec3 byCarrier, byCarried, clip;
    Vec3 forBears;    // the same as byCarried, and more: they are stout
    float turned = 0; // degrees
};
constexpr Lie kArms{
    {-0.27f, -0.32f, 0.08f}, {0.12f, -0.1f, 0.24f}, {0.065f, 0.55f, -0.47f}, {0, 0, 0.1f}};
// Half a turn also swings the clip's shift round: x and z change sign, y stays.
constexpr Lie kShoulder{
    {0.165f, 0.04f, 0.06f}, {0.15f, 0.1f, 0}, {-0.29f, 0.15f, -0.08f}, {0.1f, 0.03f, 0}, 180};

constexpr CarryPlace kAnimalOnShoulder{{-0.16f, 0, 0}, {0, 180, 0}};

// A row that leaves out the fourth value uses the same place for both postures.
struct Row {
    Kind carrier, carried;
    CarryPlace place;
    CarryPlace upright = place; // an animal that stands like a person
};
// Three carriers times seven animals make 21 rows. Another kind of animal needs a row for each
// carrier, since RowFor has no fallback.
constexpr Row kAnimalsInArms[] = {
    {Girl, Cat, {{0, -0.345f, 0.23f}, {0, 90, 0}}, {{-0.06f, -0.43f, 0.51f}, {0, 0, -29.94f}}},
    {Girl,
     Dog,
     {{0.05f, -0.7f, 0.29f}, {-9.96f, 90, 0}},
     {{-0.24f, -0.47f, 0.79f}, {0, 0, -29.94f}}},
    {Girl,
     Horse,
     {{-0.26f, -0.76f, 0.45f}, {0, 87.76f, 0}},
     {{-0.12f, -0.29f, 1.37f}, {-9.96f, 0, 0}}},
    {Girl,
     Cow,
     {{-0.244f, -0.76f, 0.07f}, {0, 87.76f, 0}},
     {{0.01f, -0.57f, 1.37f}, {-9.96f, 0, 0}}},
    {Girl,
     Pig,
     {{0.131f, -0.43f, 0.29f}, {-27.52f, 90, 0}},
     {{-0.54f, -0.44f, 1.13f}, {0, 0, -29.94f}}},
    {Girl,
     Lamb,
     {{0.1f, -0.59f, 0.29f}, {-21.04f, 90, 0}},
     {{-0.23f, -0.48f, 0.58f}, {0, 0, -36.33f}}},
    {Girl,
     Chicken,
     {{-0.07f, -0.54f, 0.31f}, {10.6f, 89.83f, 0}},
     {{-0.12f, -0.47f, 0.56f}, {0, 0, -29.94f}}},

    {Boy, Cat, {{-0.04f, -0.3f, 0.23f}, {0, 90, 0}}, {{-0.05f, -0.32f, 0.44f}, {0, 0, -20.126f}}},
    {Boy,
     Dog,
     {{-0.011f, -0.582f, 0.178f}, {-9.96f, 90, 0}},
     {{-0.04f, -0.54f, 0.68f}, {-9.96f, 0, 0}}},
    {Boy,
     Horse,
     {{-0.26f, -0.64f, 0.3f}, {0, 87.76f, 0}},
     {{0.06f, -1.04f, 1.32f}, {-9.96f, 0, 0}}},
    {Boy, Cow, {{-0.27f, -0.66f, -0.02f}, {0, 80.3f, 0}}, {{0.01f, -0.57f, 1.37f}, {-9.96f, 0, 0}}},
    {Boy,
     Pig,
     {{0, -0.33f, 0.22f}, {-28.26f, 90, 0}},
     {{-0.337f, -0.514f, 0.619f}, {0, 0, -20.126f}}},
    {Boy,
     Lamb,
     {{0.12f, -0.42f, 0.36f}, {-38.96f, 69.9f, 0}},
     {{-0.298f, -0.361f, 0.51f}, {0, 0, -36.33f}}},
    {Boy,
     Chicken,
     {{0, -0.45f, 0.3f}, {-14.19f, 90, 0}},
     {{-0.12f, -0.38f, 0.56f}, {0, 0, -20.126f}}},

    {CatButler, Cat, {{-0.18f, -0.32f, 0.45f}, {0, 90, 0}}, {{0.02f, -0.89f, 1.39f}, {}}},
    {CatButler, Dog, {{-0.18f, -0.86f, 0.35f}, {0, 90, 0}}, {{0.02f, -0.78f, 1.17f}, {}}},
    {CatButler, Horse, {{-0.31f, -0.94f, 0.62f}, {0, 90, 0}}, {{-0.18f, -0.51f, 2.02f}, {}}},
    {CatButler, Cow, {{-0.48f, -0.85f, 0.07f}, {0, 90, 0}}, {{0.02f, -0.89f, 1.39f}, {}}},
    {CatButler, Pig, {{-0.18f, -0.86f, 0.45f}, {-30.93f, 90, 0}}, {{-0.08f, -0.63f, 0.92f}, {}}},
    {CatButler, Lamb, {{-0.18f, -0.71f, 0.45f}, {0, 90, 0}}, {{0.03f, -0.57f, 0.86f}, {}}},
    {CatButler, Chicken, {{-0.14f, -0.62f, 0.45f}, {0, 90, 0}}, {{-0.03f, -0.43f, 0.78f}, {}}},
};

// The pair must be in the table: the result of the search is used without comparing it to the end.
const Row& RowFor(Kind carrier, Kind carried) {
    return *std::ranges::find_if(kAnimalsInArms, [&](const Row& each) {
        return each.carrier == carrier && each.carried == carried;
    });
}

// Finds the hips first and goes back from there to the feet, which is the point that gets placed.
// With kArms, all sizes and the scale 1 and no teddy, the hips come to (-0.15, -0.42, 0.32); less
// the clip's (0.065, 0.55, -0.47), the feet are at (-0.215, -0.97, 0.79).
CarryPlace PlaceOf(const Lie& lie, Object& carrier, const Object& carried) {
    const Vec3 turned{0, lie.turned, 0};
    const float size = BodySizeOf(carrier), head = HeadSizeOf(carrier); // which must have room
    const Vec3 girth = lie.byCarried + (isTeddy(carried) ? lie.forBears : Vec3{});
    // Only the sideways part follows the size of the carrier's head; height and depth follow the
    // body.
    const Vec3 hips = lie.byCarrier * Vec3{head, size, size} + girth * BodySizeOf(carried);
    const Vec3 feet = hips - Turned(turned) * lie.clip * BodySizeOf(carried);
    // The sum is in metres, but the place is counted in the carrier's own scale: at scale 2, one
    // metre becomes 0.5.
    return {feet / carrier.WorldScale().y, turned};
}

} // namespace

CarryPlace PlaceToCarry(Object& carrier, const Object& carried, int hold) {
    const Kind whom = KindOf(carried);
    const bool isInArms = hold == Carry::kInArms;
    if (!isInArms && !IsHumanoid(carried)) return kAnimalOnShoulder;
    // An animal that stands like a person is laid over the shoulder as a person is. Past this line
    // there are only animals in arms, for which the table has rows.
    if (!isInArms || whom < Cat) return PlaceOf(isInArms ? kArms : kShoulder, carrier, carried);
    const Row& row = RowFor(KindOf(carrier), whom);
    return IsHumanoid(carried) ? row.upright : row.place;
}

// isLimp counts only for a humanoid in arms; the other cases have one clip for the carried one
// whatever its state.
CarryStates StatesToCarry(const Object& carried, int hold, bool isLimp) {
    const bool isInArms = hold == Carry::kInArms;
    if (!IsHumanoid(carried)) {
        if (!isInArms) return {"CarryShoulder", "Arm_Cat_Carry_Shoulder"};
        const Kind kind = KindOf(carried);
        return {kind == Cat       ? "dakko_boy_daku Kitten"
                : kind == Chicken ? "dakko_boy_daku Chicken"
                                  : "dakko_boy_daku",
                "Arm_Cat_Carry_Arm"};
    }
    if (!isInArms) return {"CarryShoulder", "CarryShoulderDown"};
    return {"dakko_boy_daku", isLimp ? "dakko_boy_boy_dead" : "dakko_boy_boy_live"};
}
