/*
 * Builds the figure a second time with probe dyes and compares the two vertex by vertex, to learn
 * how much of each changeable colour a vertex holds. DyesOf gathers the present colours, Probe
 * alters one channel of such a colour, and Open writes the shares to uv and takes the dye out of
 * the vertex colour. The figure passed in has to be built from the same wardrobe and person, or
 * its vertices do not match those of the second one.
 */
#include "art/people/OpenDyes.h"

namespace art {

namespace {

// A dye that differs from the figure's in one channel alone, so that several can be told apart in
// one other figure. Never 0, which stands for an outfit's own colour.
struct Probe {
    int shift;
    Color from, to;

    // The channel jumps to the end that is further off: 100 becomes 255, 200 becomes 1. The gap is
    // at least 127, so Share never divides by zero.
    Probe(int shift, Color from)
        : shift(shift), from(from),
          to((from & ~(255u << shift)) | (At(from) < 128 ? 255u : 1u) << shift) {}
    int At(Color c) const { return int(c >> shift & 255); }
    float Share(Color before, Color after) const {
        return std::clamp(float(At(after) - At(before)) / float(At(to) - At(from)), 0.f, 1.f);
    }
};

// With a share of 0.5, a channel of 150 under a dye of 200 keeps 50.
Color Without(Color c, Color dye, float share) {
    Color left = 0;
    for (const int shift : {0, 8, 16}) {
        const float rest = float(c >> shift & 255) - share * float(dye >> shift & 255);
        left |= Color(std::clamp(rest + 0.5f, 0.f, 255.f)) << shift;
    }
    return left;
}

void Open(Mesh& m, const Mesh& other, std::span<const Probe> dyes) {
    for (size_t i = 0; i < m.vertices.size() && i < other.vertices.size(); ++i) {
        Vertex& v = m.vertices[i];
        // Kept because v.color loses a dye in each round, while shares are measured against the
        // full colour.
        const Color before = v.color;
        for (size_t k = 0; k < dyes.size(); ++k) {
            v.uv[k] = dyes[k].Share(before, other.vertices[i].color);
            v.color = Without(v.color, dyes[k].from, v.uv[k]);
        }
    }
}

// None for a thing whose colours are its own.
Color DyeOf(const Wardrobe& w, const std::string& key, Color chosen) {
    const std::vector<Piece>* thing = key.empty() ? nullptr : w.FindWorn(key);
    if (!thing) return 0;
    for (const Piece& piece : *thing)
        if (piece.verb == "dye") return chosen ? chosen : Palette()(piece.TintAt(0));
    return 0;
}

} // namespace

Dyes DyesOf(const Wardrobe& w, const Person& p) {
    const Outfit& outfit = *w.FindOutfit(p.outfit);
    const Palette colors = outfit.ColorsOn(p.skin, p.hairColor, p.dyes, p.pattern);
    Dyes dyes{.hair = p.hairColor};
    for (int slot = 0; slot < std::min(outfit.slots, 2); ++slot)
        dyes.clothes.push_back(colors.dyes[Tint::First + slot]);
    const std::string* keys[] = {&p.glasses, &p.mask, &p.accessory};
    for (size_t i = 0; i < dyes.worn.size(); ++i) dyes.worn[i] = DyeOf(w, *keys[i], p.wornDyes[i]);
    return dyes;
}

Dyes OpenDyes(const Wardrobe& w, const Person& p, Figure& f) {
    const Dyes dyes = DyesOf(w, p);
    Person probed = p;
    std::vector<Probe> clothes;
    // Slot 0 is probed at shift 16, slot 1 at 8 and hair at 0, so one second figure answers for
    // all three.
    for (size_t slot = 0; slot < dyes.clothes.size(); ++slot) {
        clothes.emplace_back(16 - 8 * int(slot), dyes.clothes[slot]);
        probed.dyes[slot] = clothes.back().to;
    }
    const Probe hair(0, dyes.hair);
    probed.hairColor = hair.to;
    // These may use shift 16 again, as their meshes are compared with their own probe alone. A 0
    // means that there is nothing to open.
    for (size_t i = 0; i < dyes.worn.size(); ++i)
        if (dyes.worn[i]) probed.wornDyes[i] = Probe(16, dyes.worn[i]).to;

    const Figure other = BuildFigure(w, probed);
    for (const auto part :
         {&Figure::body, &Figure::skirt, &Figure::extra, &Figure::hat, &Figure::ownMask})
        Open(f.*part, other.*part, clothes);
    Open(f.hair, other.hair, {&hair, 1});
    Mesh Figure::*const worn[] = {&Figure::glasses, &Figure::mask, &Figure::accessory};
    for (size_t i = 0; i < dyes.worn.size(); ++i)
        if (dyes.worn[i]) {
            const Probe dye(16, dyes.worn[i]);
            Open(f.*worn[i], other.*worn[i], {&dye, 1});
        }
    return dyes;
}

} // namespace art
