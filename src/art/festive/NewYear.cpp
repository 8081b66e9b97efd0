// Pines, ropes, lanterns and fires, from the foot of the shrine's steps to its hall.
#include "art/festive/Festivals.h"
#include "art/festive/Garlands.h"
#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"

namespace art {

namespace {

constexpr float kTerrace = 3.905f, kSteps = -11.6f, kHall = -195; // y, x and z
constexpr Color kRedAndWhite[] = {0xff3c28, 0xffe8c8}, kFirelight = 0xffa050;

// A pole on each foot and a string of lanterns between neighbours, so the feet must come in
// walking order: three give three poles and two strings.
void LanternWay(Festival& f, std::initializer_list<Vec3> feet) {
    constexpr Vec3 kUp{0, 3, 0};
    for (const Vec3* foot = feet.begin(); foot != feet.end(); ++foot) {
        Pole(f.steady, *foot, kUp.y, pal::kVermilion);
        // The first foot has none before it, which is what makes foot[-1] valid here.
        if (foot != feet.begin())
            Lanterns(f.steady, foot[-1] + kUp, *foot + kUp, 0.3f, kRedAndWhite);
    }
}

void Approach(Festival& f) {
    for (const float side : kSides) {
        const float x = kSteps + side * 2.75f;
        f.props.push_back({"Obj/Obj_Gantan_Kadomatsu", {x, 0, -170.2f}, 180, 1.8f});
        f.props.push_back({"Scene/NewYearBanner", {kSteps + side * 5, 0, -170.4f}, 180});
        // The feet climb with the steps, from 0.1 over 1.95 to the terrace, and the strings slope
        // along.
        LanternWay(f, {{x, 0.1f, -172.4f}, {x, 1.95f, -177.6f}, {x, kTerrace, -183.6f}});
    }
    f.props.push_back({"Obj/Obj_GantanSimenawa", {kSteps, 4.3f, -171.02f}, 180, 2.6f});
    f.glows.push_back({{kSteps, 3.5f, -172}, kFirelight});
    f.glows.push_back({{kSteps, 6, -181}, kFirelight});
}

void Forecourt(Festival& f) {
    for (const float side : kSides) {
        // A place on the terrace, mirrored: aside is measured outward from the hall's axis on
        // either side.
        const auto at = [&](float x, float aside) {
            return Vec3{x, kTerrace, kHall + side * aside};
        };
        LanternWay(f, {at(-14.6f, 2.6f), at(-21, 2.6f), at(-27, 2.6f)});
        // The offering and the mochi share one spot, the latter 0.7 higher so that it rests on
        // top.
        f.props.insert(f.props.end(),
                       {{"Obj/Obj_Gantan_Kadomatsu", at(-28.5f, 2.5f), -90, 1.8f},
                        {"Obj/Obj_Gantan_Kouhakumaku", at(-31.5f, 5.4f), -90, 1.2f},
                        {"Obj/Obj_JinjaTaimatsu", at(-28, 4.2f)},
                        {"Scene/NewYearBanner", at(-16, 3.3f), -90},
                        {"Scene/NewYearOffering", at(-30.2f, 5), -90},
                        {"Obj/Obj_KagamiMochi", at(-30.2f, 5) + Vec3{0, 0.7f, 0}, -90, 3}});
        // Over the torch placed above at the same spot, 1.9 up: move both together.
        f.glows.push_back({at(-28, 4.2f) + Vec3{0, 1.9f, 0}, kFirelight});
    }
    f.props.push_back({"Obj/Obj_GantanSimenawaJinja", {-14.6f, kTerrace, kHall}, -90, 1.35f});
    f.glows.push_back({{-19, kTerrace + 2.6f, kHall}, kFirelight});
}

} // namespace

// The trees are not used; the parameter keeps the signature like that of the other festivals.
Festival NewYearAtTheShrine(Foliage) {
    Festival f;
    Approach(f);
    Forecourt(f);
    return f;
}

} // namespace art
