// Bodies of all sizes on all that one can sit on: hips lie on the cushion, shoes are not in the
// floor, and legs go through nothing. Measured as one sees it, by the triangles that are drawn.
// SeatSheets draws the same.
#include "Seating.h"
#include "Skin.h"
#include "Town.h"
#include "characters/ModelKinds.h"

#include <iomanip>
#include <sstream>

namespace {

// Seats bodies on the places that Seating offers, measures their skin against the drawn triangles
// and reports what does not fit. Measure moves everything into a View with the hips at the origin
// and the seat upright; there GapBelow finds how high hips and shoes are, and Crosses whether a
// leg passes through something. Faults judges the resulting row and Print shows it in centimetres.
// A missing number means that nothing was found to measure against, a missing Fit that the body
// was not seated there.
struct Fit {                         // metres
    std::optional<float> hips, feet; // above what is below them
    bool goesThrough = false;        // a leg, through whatever is there
};
using Row = std::array<std::optional<Fit>, std::size(kBodies)>; // none: has no business there

// Metres: cushions and cloth give.
constexpr float kDeepest = -0.07f, kHighest = 0.045f, kInFloor = -0.04f;

// Matched by the beginning of the name. These places are still measured and printed, but never
// judged.
constexpr struct {
    const char *thing, *why;
} kExceptions[] = {{"Bath", "one lies in the water"},
                   {"Toilet", "it is open in the middle"},
                   {"haunted mirror", "one stands in it"},
                   {"coffin", "one lies in it"}};

// As seen from the hips, with the seat upright.
struct View {
    Vec3 middle;
    Quat turn;
    Vec3 operator()(Vec3 point) const { return turn * (point - middle); }
};

// Within 60 degrees of straight up. A triangle without area has no direction and does not count.
bool FacesUp(const Triangle& t) {
    const Vec3 out = Cross(t[1] - t[0], t[2] - t[0]);
    return out.y > 0.5f * Length(out);
}

// The signs of volumes tell the side on which a point lies. The ends must be on different sides of
// the triangle, and the line must pass its three edges on the same side, whichever way round its
// corners run.
bool Crosses(Vec3 from, Vec3 to, const Triangle& t) {
    const auto volume = [](Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
        return Dot(Cross(b - a, c - a), d - a) > 0;
    };
    const bool side = volume(from, to, t[0], t[1]);
    return volume(t[0], t[1], t[2], from) != volume(t[0], t[1], t[2], to) &&
           volume(from, to, t[1], t[2]) == side && volume(from, to, t[2], t[0]) == side;
}

// How far the skin around there is above what is drawn below it, where it is nearest. Less than 0:
// it is inside.
std::optional<float> GapBelow(const std::vector<Vec3>& skin, const std::vector<Triangle>& things,
                              Vec3 middle, float radius, float ceiling) {
    std::vector<const Triangle*> near;
    // Tall enough to leave only the level distance to decide. It spares the loop below from trying
    // every triangle for every point of skin.
    const Bounds column{middle - Vec3{radius, 9, radius}, middle + Vec3{radius, 9, radius}};
    for (const Triangle& piece : things)
        if (FacesUp(piece) && column.Meets({Min(Min(piece[0], piece[1]), piece[2]),
                                            Max(Max(piece[0], piece[1]), piece[2])}))
            near.push_back(&piece);
    std::optional<float> least;
    for (const Vec3 point : skin) {
        if (Length(Level(point - middle)) > radius || point.y > middle.y) continue;
        std::optional<float> top;
        // Of all surfaces under the point the highest below the ceiling counts. The ceiling keeps
        // a table top or a roof from being taken for the cushion.
        for (const Triangle* piece : near)
            if (const auto height = HeightAt(point, *piece); height && *height < ceiling)
                top = std::max(top.value_or(*height), *height);
        // With a radius of 0.1 this is skin more than 0.15 below the middle. It is ignored only
        // where it is inside something; a gap beneath it still counts.
        const bool isThigh = middle.y - point.y > 1.5f * radius; // it may press into a saddle
        // The least gap wins, so one point that is inside makes the result negative. Starting from
        // 1 caps wide gaps at a metre, which is still far too high to pass.
        if (top && !(isThigh && point.y < *top))
            least = std::min(least.value_or(1), point.y - *top);
    }
    return least;
}

class SeatedBodiesSlow : public TownTest {
protected:
    // What is drawn around somebody, but for people.
    std::vector<Triangle> ThingsAround(const View& seen) {
        // The box picks whole meshes in the world's own directions; only afterwards are their
        // triangles turned into the view.
        const Bounds near{seen.middle - Vec3{0.8f}, seen.middle + Vec3{0.8f}};
        std::vector<Triangle> things;
        for (const MeshRenderer* part : game.world.FindAll<MeshRenderer>()) {
            if (!part->WorldBounds().Meets(near) || part->object->name == "Quilt") continue;
            const auto* owner = part->object->GetAbove<CharacterStatus>();
            // Leaves out the sitter's own body too, which would otherwise be found below itself.
            // Horses stay, as one sits on them.
            if (owner && !owner->isHorse) continue;
            for (Triangle piece : TrianglesOf(*part)) {
                for (Vec3& corner : piece) corner = seen(corner);
                things.push_back(piece);
            }
        }
        return things;
    }

    Fit Measure(const Object& who, const Object& seat) {
        const Animator& body = *who.Get<Animator>();
        const float size = BodySizeOf(who);
        const Object* hips = body.Bone(HumanBone::Hips);
        // Undoing the seat's rotation makes down mean towards the cushion, even on a ride that
        // leans. A body without a hip bone is measured from its own position.
        const View seen{(hips ? hips : &who)->Position(), Inverse(seat.Rotation())};
        const std::vector<Triangle> things = ThingsAround(seen);
        std::vector<Vec3> skin = SkinOf(*who.GetBelow<MeshRenderer>(Among::All));
        for (Vec3& point : skin) point = seen(point);
        // Reach and ceiling grow with the body: at size 0.5 the skin within 5 centimetres is
        // compared with things up to 20 centimetres above the hips.
        Fit fit{GapBelow(skin, things, {}, 0.1f * size, 0.4f * size), {}};
        // Without hips the legs are not measured either. Faults lets the missing feet pass.
        if (!hips) return fit;
        const Vec3 lap{0, 0.05f * size, 0}; // below, thighs give
        for (const auto& [knee, foot] : {std::pair(HumanBone::LeftLowerLeg, HumanBone::LeftFoot),
                                         {HumanBone::RightLowerLeg, HumanBone::RightFoot}}) {
            const Vec3 bend = seen(body.Bone(knee)->Position()),
                       ankle = seen(body.Bone(foot)->Position());
            // The ankle is the ceiling, so only what lies below it can be the floor.
            const auto gap = GapBelow(skin, things, ankle, 0.08f * size, ankle.y);
            if (gap) fit.feet = std::min(fit.feet.value_or(1), *gap);
            fit.goesThrough |= std::ranges::any_of(things, [&](const Triangle& piece) {
                // The first line is the shin. The second runs along the thigh from the knee
                // halfway to the hips, which are at the origin, so bend / 2 is the middle. It is
                // raised by the lap, and stops there because flesh may press into the cushion
                // further back.
                return Crosses(bend, ankle, piece) || Crosses(bend + lap, bend / 2 + lap, piece);
            });
        }
        return fit;
    }

    void SitAround(Seating& seating) {
        std::vector<Row> rows(seating.places.size());
        seating.ForEachSeated([&](size_t body, size_t place) {
            rows[place][body] = Measure(*seating.bodies[body], *seating.places[place].at);
        });
        std::string last;
        for (size_t i = 0; i < rows.size(); ++i) {
            const std::string row = Print(seating.places[i].thing, rows[i]);
            // Puts the new row in place of the last and compares it with the old one. Rows count
            // as equal when name and rounded centimetres agree, so a line of like chairs is
            // printed and judged once.
            if (std::exchange(last, row) == row) continue; // as on the place beside
            std::printf("%s\n", row.c_str());
            EXPECT_EQ(Faults(seating.places[i].thing, rows[i]), "");
        }
    }

    static std::string Faults(const std::string& thing, const Row& row) {
        std::string faults;
        if (std::ranges::any_of(kExceptions,
                                [&](const auto& each) { return thing.starts_with(each.thing); }))
            return faults;
        for (size_t i = 0; i < row.size(); ++i) {
            if (!row[i]) continue;
            const auto& [hips, feet, goesThrough] = *row[i];
            // The first fault that applies is the only one named. Hips at 0.06 float, whatever the
            // legs do; hips at 0.01 with feet at -0.05 put the shoes in the floor. Missing feet
            // count as kHighest and so are no fault.
            const char* fault = !hips || *hips > kHighest            ? " floats"
                                : *hips < kDeepest                   ? " sinks in"
                                : goesThrough                        ? "'s leg goes through"
                                : feet.value_or(kHighest) < kInFloor ? "'s shoes are in the floor"
                                                                     : nullptr;
            if (fault) faults += thing + ": " + kBodies[i].name + fault + "; ";
        }
        return faults;
    }

    static std::string Print(const std::string& thing, const Row& row) {
        std::ostringstream line;
        const auto add = [&](std::optional<float> gap) {
            // The width holds for one output only, so it is set anew for each number.
            line << std::setw(5);
            gap ? line << std::lround(*gap * 100) : line << "-";
        };
        // A longer name is cut, so that the columns stay in line. Each body takes 5 + 5 + 1
        // characters, the 11 that the heading gives its name.
        line << std::left << std::setw(28) << thing.substr(0, 28) << std::right;
        for (const auto& fit : row) {
            add(fit ? fit->hips : std::nullopt);
            add(fit ? fit->feet : std::nullopt);
            line << (fit && fit->goesThrough ? '!' : ' ');
        }
        return line.str();
    }
};

TEST_F(SeatedBodiesSlow, HipsLieOnTheCushion) {
    Seating seating(game, content);
    std::printf("%-28s", "");
    for (const BodyKind& kind : kBodies) std::printf("%11s", kind.name);
    std::printf("\n");
    seating.AddThings();
    seating.AddRides();
    SitAround(seating);
    for (const float side : {1.f, -1.f}) {
        // The places are emptied first, or the things and rides already measured would be seated
        // again with each side.
        seating.places.clear();
        seating.AddRides(side);
        SitAround(seating);
    }
}

} // namespace
