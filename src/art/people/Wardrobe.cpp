/*
 * Turns the text recipes of a folder into outfits and faces that can be looked up by key, and
 * works out the colours they are worn in. The constructor does the reading and parsing up front:
 * it opens the books with a shared text, then translates outfits and faces into maps, so a bad
 * recipe throws at loading and not at lookup. Lookups return pointers into those maps, or null. An
 * outfit found this way then yields a palette and a print for the same pattern number, while eye
 * colours are computed separately from a small table.
 */
#include "art/people/Wardrobe.h"

#include <fstream>
#include <iterator>

namespace art {

namespace {

std::string Slurp(const std::string& path) {
    std::ifstream in(path);
    if (!in) throw std::runtime_error("cannot read " + path);
    return {std::istreambuf_iterator<char>(in), {}};
}

// An error about the shared text already begins with its own file name and passes unchanged;
// others get the name of the book being opened, so the message points at the right file.
Book Open(const std::string& folder, const char* name, const std::string& common) {
    try {
        return Book(common, Slurp(folder + "/" + name));
    } catch (const std::runtime_error& e) {
        const std::string why = e.what();
        throw std::runtime_error(why.starts_with("pieces.txt") ? why : name + (" " + why));
    }
}

Outfit OutfitFrom(const std::vector<Piece>& recipe) {
    Outfit o;
    // The next free dye slot, carried from piece to piece. A "dye" with two tints fills slots 0
    // and 1 and sets slots to 2; a "with" of one tint then fills slot 2 and leaves slots at 2. As
    // "dye" starts again at 0, it has to come before "with".
    size_t next = 0;
    for (const Piece& p : recipe) {
        auto mix = [&] {
            // Running past the last slot throws from at(), which the constructor reports with the
            // recipe's place.
            for (const Tint& t : p.tints) o.dyes.at(next++) = Palette()(t);
        };
        // The conditional yields a reference to the chosen list itself, so the piece lands in the
        // outfit and not in a copy.
        if (p.part != Part::Body)
            (p.part == Part::Head   ? o.head
             : p.part == Part::Hat  ? o.hat
             : p.part == Part::Mask ? o.mask
                                    : o.extra)
                .push_back(p);
        else if (SetCut(o.cut, p))
            continue;
        else if (p.verb == "boy")
            o.wearer = Outfit::Boy;
        else if (p.verb == "girl")
            o.wearer = Outfit::Girl;
        else if (p.verb == "anyone")
            o.wearer = Outfit::Anyone;
        else if (p.verb == "dye")
            next = 0, mix(), o.slots = int(next); // colours that the player may change
        else if (p.verb == "with")
            mix(); // and others
        else if (p.verb == "own")
            o.own = int(p.Arg(0));
        else if (p.verb == "pattern")
            o.patterns.push_back({p.options.at(0).first, p.tints});
        else if (p.verb == "hides")
            o.hidesHair = p.Has("hair"), o.hidesFace = p.Has("face");
        else if (p.verb == "fur")
            o.skin = p.TintAt(0);
        else if (p.verb == "statue")
            o.dip = p.Arg(0);
        else if (p.verb == "machine")
            o.machine = "?";
        else
            o.details.push_back(p);
    }
    return o;
}

FaceLook FaceFrom(const std::vector<Piece>& recipe) {
    struct Number {
        std::string_view verb, option;
        float FaceLook::*value;
    };
    // Verb and option must both match, since "up" and "tilt" occur under several verbs with
    // different fields.
    constexpr Number numbers[] = {
        {"eyes", "apart", &FaceLook::eyeX},        {"eyes", "up", &FaceLook::eyeY},
        {"eyes", "wide", &FaceLook::eyeW},         {"eyes", "high", &FaceLook::eyeH},
        {"eyes", "tilt", &FaceLook::tilt},         {"eyes", "lid", &FaceLook::lid},
        {"eyes", "lash", &FaceLook::lash},         {"eyes", "iris", &FaceLook::iris},
        {"brows", "thick", &FaceLook::brow},       {"brows", "up", &FaceLook::browY},
        {"brows", "tilt", &FaceLook::browTilt},    {"brows", "arch", &FaceLook::browArch},
        {"brows", "long", &FaceLook::browLong},    {"brows", "lift", &FaceLook::browLift},
        {"mouth", "wide", &FaceLook::mouth},       {"mouth", "up", &FaceLook::mouthY},
        {"mouth", "smile", &FaceLook::smile},      {"mouth", "smirk", &FaceLook::smirk},
        {"mouth", "ajar", &FaceLook::ajar},        {"skin", "blush", &FaceLook::blush},
        {"skin", "freckles", &FaceLook::freckles}, {"skin", "jaw", &FaceLook::jaw},
        {"skin", "wrinkles", &FaceLook::wrinkles}};
    FaceLook f;
    for (const Piece& p : recipe) {
        if (p.verb == "eyes" && !p.tints.empty()) f.eye = p.tints[0].color;
        for (const auto& option : p.options) {
            const std::string& word = option.first;
            const std::vector<float>& value = option.second;
            const auto* n =
                std::find_if(std::begin(numbers), std::end(numbers),
                             [&](const Number& q) { return q.verb == p.verb && q.option == word; });
            // A known option without a number is refused like an unknown one, so value[0] below
            // always exists.
            if (n == std::end(numbers) || value.empty())
                throw std::runtime_error("faces know no \"" + p.verb + " " + word + "\"");
            f.*n->value = value[0];
        }
    }
    return f;
}

} // namespace

// Members are initialised in the order the class declares them, not in the order written here, so
// common_ must stay declared ahead of the books that use it.
Wardrobe::Wardrobe(const std::string& folder)
    : common_(Slurp(folder + "/pieces.txt")), outfits(Open(folder, "outfits.txt", common_)),
      hairs(Open(folder, "hair.txt", common_)), faces(Open(folder, "faces.txt", common_)),
      things(Open(folder, "worn.txt", common_)) {
    auto each = [](const char* file, const Book& book, auto make, auto& shelf) {
        for (const std::string& key : book.Keys()) {
            try {
                shelf.emplace(key, make(*book.Find(key)));
            } catch (const std::exception& e) {
                throw std::runtime_error(std::string(file) + ' ' + book.PlaceOf(key) + ": " +
                                         e.what());
            }
        }
    };
    each("outfits.txt", outfits, OutfitFrom, outfitOf_);
    each("faces.txt", faces, FaceFrom, faceOf_);
    // Needs the filled map. A twin key with a slash replaces the mark; if there are several, the
    // last one wins.
    for (auto& [key, outfit] : outfitOf_)
        if (!outfit.machine.empty())
            for (const std::string& twin : outfits.Twins(key))
                if (twin.find('/') != twin.npos) outfit.machine = twin;
}

const Outfit* Wardrobe::FindOutfit(std::string_view key) const {
    if (auto it = outfitOf_.find(key); it != outfitOf_.end()) return &it->second;
    std::string make(key);
    // An exact key has already been tried. The search resumes at the replaced spot, which now
    // starts with "Make", so the loop ends.
    for (size_t at = 0; (at = make.find("Player", at)) != std::string::npos;)
        make.replace(at, 6, "Make");
    auto it = outfitOf_.find(make);
    return it == outfitOf_.end() ? nullptr : &it->second;
}

const FaceLook* Wardrobe::FindFace(std::string_view key) const {
    auto it = faceOf_.find(key);
    return it == faceOf_.end() ? nullptr : &it->second;
}

Palette Outfit::ColorsOn(Color skinColor, Color hairColor, std::span<const Color> chosen,
                         int pattern) const {
    // Later steps overwrite earlier ones: the outfit's dyes, then the pattern, then the player's
    // choice.
    Palette p;
    for (size_t i = 0; i < dyes.size(); ++i) p.dyes[Tint::First + i] = dyes[i];
    // A pattern number out of range, such as -1, keeps the plain dyes. Pattern tints are resolved
    // through the palette as it stands, so they can refer to dyes set above.
    if (pattern >= 0 && pattern < int(patterns.size()))
        for (size_t i = 0; i < patterns[size_t(pattern)].colors.size(); ++i)
            p.dyes[Tint::First + i] = p(patterns[size_t(pattern)].colors[i]);
    for (size_t i = 0; i < chosen.size() && i < dyes.size(); ++i)
        if (chosen[i]) p.dyes[Tint::First + i] = chosen[i];
    p.dyes[Tint::Hair] = hairColor;
    p.dyes[Tint::Skin] = skinColor;
    // The wearer's skin goes in first because the outfit's skin tint may refer to it.
    p.dyes[Tint::Skin] = p(skin);
    return p;
}

Print Outfit::PrintOf(int pattern) const { // ground @1, motif @2, its heart @3
    constexpr std::pair<std::string_view, Print> motifs[] = {{"flowers", {5, 0.62f, 0.034f}},
                                                             {"dots", {7, 1, 0.022f}},
                                                             {"stars", {5, 0.42f, 0.034f}},
                                                             {"petals", {4, 0.55f, 0.030f}}};
    if (pattern < 0 || pattern >= int(patterns.size())) return {};
    // The entry is copied, so its dyes can be set without touching the constant table. An unknown
    // name falls through to an empty print, whose zero points mean plain cloth.
    for (auto [name, print] : motifs)
        if (name == patterns[size_t(pattern)].name) {
            print.color.dye = Tint::Second;
            print.heart.dye = Tint::Third;
            return print;
        }
    return {};
}

Color EyeColor(Color own, int number) {
    struct Turn {
        float hue, saturation, value;
    }; // what the eye shader is told
    constexpr Turn turns[] = {{0, 1, 1},   {162, 1, 1}, {190, 1, 1}, {270, 1, 1},
                              {0, 1, 1},   {82, 1, 1},  {162, 1, 2}, {227, 2, 2},
                              {270, 1, 2}, {0, 1, 2},   {82, 1, 2}};
    // Numbers 1 to 10 pick a turn; others keep the wearer's own colour.
    if (number <= 0 || number >= int(std::size(turns))) return own;
    const Turn t = turns[number];
    const float hue = std::fmod(24 + t.hue, 360.f) / 60, value = t.value > 1 ? 0.80f : 0.52f,
                saturation = t.saturation > 1 ? 0.82f : 0.68f; // from brown
    Color out = 0;
    // Hue to red, green and blue, in sixths of the circle. Number 1 gives hue (24 + 162) / 60 =
    // 3.1, so full is 0, 0.9 and 1, and the channels come out as 42, 124 and 133, a teal.
    for (float channel : {0.f, 4.f, 2.f}) {
        const float full = std::clamp(std::abs(std::fmod(hue + channel, 6.f) - 3) - 1, 0.f, 1.f);
        out = out << 8 | Color(255 * value * (1 - saturation * (1 - full)) + 0.5f);
    }
    return out;
}

} // namespace art
