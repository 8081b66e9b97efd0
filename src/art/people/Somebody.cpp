/*
 * Draws a person from one generator seeded with a number: height, build, skin, hair, glasses,
 * beard and a face from the wardrobe, which is varied a little and then aged. The draws share one
 * sequence, so a draw that is added, dropped or moved changes what the later ones give. A change
 * of clothes works on a finished person and leaves body and face alone.
 */
#include "art/people/Somebody.h"

#include "art/shapes/Chance.h"

namespace art {

namespace {

// Each factor starts at 1 and the ramps of age take from it or add to it. For a man of 70 adult
// and old are 1 and child is 0, so eyeH is multiplied by 1 - 0.27 - 0.14 = 0.59; for a woman by
// 0.66.
void Grow(FaceLook& f, float age, bool female) {
    const float adult = Ramp(14, 24, age), old = Ramp(48, 66, age), child = Ramp(11, 6, age);
    f.eyeH *= 1 - (female ? 0.20f : 0.27f) * adult - 0.14f * old + 0.04f * child;
    f.eyeW *= 1 - (female ? 0.05f : 0.10f) * adult - 0.04f * old;
    f.iris *= 1 - (female ? 0.13f : 0.19f) * adult - 0.08f * old;
    f.brow *= 1 + (female ? 0.25f : 0.9f) * adult;
    f.jaw *= 1 + (female ? 0.03f : 0.10f) * adult;
    f.blush *= 1 - 0.45f * adult + 0.3f * child;
    if (old > 0.3f) f.wrinkles = 1;
}

float HeightAt(float age, bool female, Chance& dice) {
    const float grown = (female ? 1.63f : 1.74f) + dice.Between(-0.05f, 0.05f),
                child = 0.82f + 0.058f * age; // 6: 1.17 m, 12: 1.52 m
    // Between 11 and 18 the child's line can overtake a short adult, as at 16 with 1.75 m against
    // 1.63 m; the minimum holds it there.
    return std::min(child + (grown - child) * Ramp(11, 18, age), grown) - 0.07f * Ramp(60, 75, age);
}

} // namespace

Person Somebody(const Wardrobe& w, uint32_t number, bool female, float age,
                std::string_view outfit) {
    constexpr Color skins[] = {0xffdcc8, 0xffd8c4, 0xfbd0b6, 0xf5c3a2, 0xe3a77f, 0xb97a55};
    constexpr Color youngHair[] = {0x3b2b2a, 0x2d2f42, 0x5b3a29, 0x7a4b2e,
                                   0x96562f, 0xc98f4a, 0x4a3550, 0x8e3f3a},
                    oldHair[] = {0xc9c9d0, 0xa9a9b4, 0xe9e6e0, 0x8b8790};
    constexpr const char* boys[] = {"short", "messy", "spiky", "neat"};
    constexpr const char* girls[] = {"bob",    "long", "hime", "ponytail", "twin tails",
                                     "braids", "bun",  "wavy", "pixie"};
    constexpr const char* women[] = {"bob", "long", "ponytail", "bun", "wavy", "pixie"};
    Chance dice(number);
    std::vector<std::string> faces;
    for (const std::string& key : w.faces.Keys())
        if ((key.find("Girl") != std::string::npos) == female) faces.push_back(key);

    Person p;
    p.female = female;
    p.outfit = outfit;
    p.height = HeightAt(age, female, dice);
    // The second part is drawn even under 20, where the ramp makes it nothing, so the number of
    // draws does not depend on age here.
    p.build = dice.Between(-0.4f, 0.35f) + Ramp(20, 45, age) * dice.Between(0, 0.5f);
    // Of 36 pairs 11 give the first skin and 1 the last.
    p.skin = skins[std::min(dice.Next() % 6, dice.Next() % 6)]; // lighter ones are more common here
    if (!female)
        p.hair = age > 50 && dice.Unit() < 0.5f ? "buzz" : dice.Pick(boys);
    else
        p.hair = age > 19 ? dice.Pick(women) : dice.Pick(girls);
    p.hairColor = age > 58 ? dice.Pick(oldHair) : dice.Pick(youngHair);
    if (dice.Unit() < 0.15f + 0.3f * Ramp(45, 65, age))
        p.glasses = "Glasses/Megane_Maru", p.wornDyes[0] = 0x5a4038;
    if (!female && age > 30 && dice.Unit() < 0.3f) p.beard = 1 + int(dice.Next() % 2);

    FaceLook& f = p.face;
    // Without a matching face the default one stays.
    if (!faces.empty()) f = *w.FindFace(faces[dice.Next() % faces.size()]);
    f.eyeW *= dice.Between(0.95f, 1.05f);
    f.eyeH *= dice.Between(0.93f, 1.07f);
    f.browTilt = std::min(f.browTilt + dice.Between(-0.15f, 0.15f),
                          -0.25f); // friendly when nothing else is on their mind
    f.mouth *= dice.Between(0.88f, 1.12f);
    f.jaw *= dice.Between(0.97f, 1.03f);
    f.browColor = Darker(p.hairColor, 0.2f);
    Grow(f, age, female);
    return p;
}

Person InOutfit(const Wardrobe& w, Person p, std::string_view outfit) {
    constexpr size_t kSchoolColor = 3; // the one that tells the class
    if (p.outfit == outfit) return p;
    const auto isOfSchool = [&](std::string_view key) {
        const Outfit* found = w.FindOutfit(key);
        return found && size_t(found->own) == kSchoolColor;
    };
    const bool staysInClass = isOfSchool(p.outfit) && isOfSchool(outfit);
    // own counts from 1, the dyes from 0. The colour has to be read before the dyes are wiped.
    const Color color = staysInClass ? p.dyes[kSchoolColor - 1] : Color();
    p.outfit = outfit;
    p.dyes = {};
    p.dyes[kSchoolColor - 1] = color;
    p.pattern = 0;
    return p;
}

} // namespace art
