/*
 * Makes an inactive object with seven golden stars in a ring and a Burst that is set up to scatter
 * them.
 */
#include "scenes/proving/Stars.h"

#include "art/shapes/Palette.h"
#include "engine/render/MeshRenderer.h"
#include "kit/services/Burst.h"
#include "scenes/Content.h"

namespace {

constexpr int kStars = 7;

art::Mesh Star() {
    constexpr float outer = 0.09f, inner = 0.045f, thick = 0.03f;
    const auto corner = [](int i) {
        // Even corners are tips and odd ones notches, 36 degrees apart. Corner 10 falls on corner
        // 0 again, which closes the outline.
        const float turn = Rad(36 * float(i)), far = i % 2 ? inner : outer;
        return Vec3{far * std::sin(turn), far * std::cos(turn), 0};
    };
    art::Mesh star;
    star.Ink(art::pal::kGold, Surface::Lamp);
    for (int i = 0; i < 10; ++i) {
        star.Fan(std::array{Vec3{0, 0, thick}, corner(i + 1), corner(i)});
        // The corners come in the opposite order here, so that this side faces backwards.
        star.Fan(std::array{Vec3{0, 0, -thick}, corner(i), corner(i + 1)});
    }
    return star;
}

} // namespace

Object& AddStars(Object& to, Content& content) {
    Object& stars = to.AddChild("Stars");
    stars.SetActive(false);
    for (int i = 0; i < kStars; ++i) {
        const float turn = 360 * float(i) / kStars;
        // The ring has a radius of 0.12, and neighbours stand 0.06 in front of it or behind it by
        // turns.
        const Vec3 place = Turned({0, 0, turn}) * Vec3{0, 0.12f, i % 2 ? 0.06f : -0.06f};
        Object& star = stars.AddChild("Star", place, {0, 3 * turn, turn});
        content.models.AddMesh(star, Star()).IsStatic = false;
    }
    stars.Add<Burst>([](Burst& burst) {
        burst.Seconds = 0.7f;
        burst.Speed = 2.4f;
        burst.Gravity = 3;
    });
    return stars;
}
