// Is the wardrobe complete, does everything fit, and is it built fast enough?
#include "Checks.h"
#include "art/people/Figure.h"

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <fstream>
#include <set>
#include <sstream>

namespace art {

namespace {

// Adds up over all the checks and is what CheckWardrobe returns. Fault counts before it prints, so
// the 41st and later messages are left out of the output but still raise the total.
int faults = 0;
void Fault(const std::string& what) {
    if (++faults <= 40) std::printf("  %s\n", what.c_str());
}

using Wanted = std::set<std::pair<std::string, std::string>>; // kind, key

// Each line holds a kind, a tab and a key. The key runs to the end of the line, so it may contain
// spaces. Repeated lines fall together in the set, and a file that cannot be opened gives an empty
// one.
Wanted Listed(const char* file) {
    Wanted out;
    std::ifstream in(file);
    for (std::string kind, key; std::getline(in, kind, '\t') && std::getline(in, key);)
        out.emplace(kind, key);
    return out;
}

void EverythingThere(const Wardrobe& w, const Wanted& wanted) {
    for (auto& [kind, key] : wanted) {
        // Only three kinds have a lookup of their own; whatever else stands in the first column is
        // looked for among the worn things.
        const bool there = kind == "outfit" ? bool(w.FindOutfit(key))
                           : kind == "hair" ? bool(w.FindHair(key))
                           : kind == "face" ? bool(w.FindFace(key))
                                            : bool(w.FindWorn(key));
        if (!there) Fault("missing " + kind + ": " + key);
    }
    std::printf("%zu paths and keys asked for\n", wanted.size());
}

// One key for each recipe.
std::vector<std::string> Recipes(const Book& book) {
    // A key is kept only if it is the first of its own twins, so a recipe that can be found under
    // several keys is checked once. This needs Twins to give at least one entry for every key of
    // the book.
    std::vector<std::string> out;
    for (const std::string& key : book.Keys())
        if (book.Twins(key)[0] == key) out.push_back(key);
    return out;
}
// Goes by the spelling of the key alone, and case matters.
bool ForGirls(const std::string& hair) { return hair.find("Girl") != std::string::npos; }

double Milliseconds() { // of this thread's own work
    // CPU time of the thread does not run on while other processes have the processor. 2 s and
    // 500000 ns give 2000.5.
    timespec t;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &t);
    return double(t.tv_sec) * 1e3 + double(t.tv_nsec) * 1e-6;
}

void SmallAndFast(const Wardrobe& w) {
    size_t most = 0, builds = 0;
    double slowest = 0, sum = 0;
    std::string worst, slow;
    for (const std::string& key : Recipes(w.outfits)) {
        const Outfit& o = *w.FindOutfit(key);
        if (!o.machine.empty()) continue;
        for (const std::string& hair : Recipes(w.hairs)) {
            // Outfits for anyone go with every hair. Otherwise the two answers must agree: hair
            // without "Girl" on an outfit for girls compares false with true and is skipped.
            if (o.wearer != Outfit::Anyone && ForGirls(hair) != (o.wearer == Outfit::Girl))
                continue;
            Person p;
            p.female = ForGirls(hair);
            p.outfit = key;
            p.hair = hair;
            double best = 1e9;
            size_t triangles = 0;
            // Disturbances only make a try longer, so the least time is the one nearest to the
            // real cost. A first try of 0.8 ms ends the loop at once; a build that takes 1.2 ms
            // each time is tried 100 times and then reported below.
            for (int i = 0; i < 100 && best > 0.9; ++i) { // the machine does other things, too
                const double start = Milliseconds();
                triangles = BuildFigure(w, p).Triangles();
                best = std::min(best, Milliseconds() - start);
            }
            ++builds;
            sum += best;
            if (triangles > most) most = triangles, worst = key + " with " + hair;
            if (best > slowest) slowest = best, slow = key + " with " + hair;
            if (triangles >= 3000)
                Fault(key + " with " + hair + ": " + std::to_string(triangles) + " triangles");
            if (best >= 1) Fault(key + " with " + hair + ": " + std::to_string(best) + " ms");
        }
    }
    std::printf("%zu combinations of outfit and hair: at most %zu triangles (%s), %.2f ms on "
                "average, %.2f at most\n",
                builds, most, worst.c_str(), sum / double(builds), slowest);
}

// Is there a piece of the hat on the way, above its brim?
bool Meets(Vec3 from, Vec3 way, float far, const Mesh& hat, float brim) {
    for (size_t i = 0; i < hat.lists[Mesh::Both].size(); i += 3) {
        // Solves from + way * t = a + u * x + v * y for each triangle. As t counts in lengths of
        // way, it is a distance only if way has length 1.
        const Vec3 a = hat.vertices[hat.lists[Mesh::Both][i]].pos,
                   u = hat.vertices[hat.lists[Mesh::Both][i + 1]].pos - a,
                   v = hat.vertices[hat.lists[Mesh::Both][i + 2]].pos - a;
        const Vec3 h = Cross(way, v), s = from - a, q = Cross(s, u);
        const float det = Dot(u, h);
        // The way runs along the plane of the triangle, or the triangle has no area; dividing by
        // det would give useless numbers.
        if (std::abs(det) < 1e-12f) continue;
        const float x = Dot(s, h) / det, y = Dot(way, q) / det, t = Dot(v, q) / det;
        // x and y must lie within the triangle. The lower limit for t ignores cloth that touches
        // the starting point, and it is the height of the hit, not of the start, that is compared
        // with the brim.
        if (x >= 0 && y >= 0 && x + y <= 1 && t > 0.002f && t < far && (from + way * t).y > brim)
            return true;
    }
    return false;
}
// The hat lies between this point and the head, and nothing of it lies further out.
bool PokesThrough(Vec3 p, Vec3 middle, const Mesh& hat, float brim) {
    const float far = Length(middle - p);
    // Dividing by the distance gives a way of length 1, so far and 0.5 below are true distances.
    // The point must not coincide with middle.
    const Vec3 in = (middle - p) / far;
    return Meets(p, in, far, hat, brim) && !Meets(p, -in, 0.5f, hat, brim);
}

void HairStaysUnderHats(const Wardrobe& w) {
    struct Hat {
        std::string key;
        bool accessory;
        float brim;
    };
    std::vector<Hat> hats;
    // The first piece that covers or is a hood supplies the brim, and the return keeps a key from
    // being listed twice. Things without such a piece are no hats here.
    auto collect = [&](const std::string& key, const std::vector<Piece>& pieces, bool accessory) {
        for (const Piece& p : pieces)
            if (p.verb == "covers" || p.verb == "hood") {
                hats.push_back({key, accessory, p.Arg(0)});
                return;
            }
    };
    for (const std::string& key : Recipes(w.things)) collect(key, *w.FindWorn(key), true);
    for (const std::string& key : Recipes(w.outfits))
        if (!w.FindOutfit(key)->hidesHair) collect(key, w.FindOutfit(key)->hat, false);
    int pairs = 0;
    for (const Hat& hat : hats)
        for (const std::string& hair : Recipes(w.hairs)) {
            Person p;
            p.hair = hair;
            p.female = ForGirls(hair);
            (hat.accessory ? p.accessory : p.outfit) = hat.key;
            const Figure f = BuildFigure(w, p);
            const Mesh& cover = hat.accessory ? f.accessory : f.hat;
            // Rays towards the head aim at this point, 0.11 above the resting place of the head
            // bone.
            const Vec3 head = f.skeleton.rest[Head], middle = head + Vec3{0, 0.11f, 0};
            size_t out = 0;
            for (size_t i = 0; i < f.hair.lists[Mesh::Both].size(); i += 3) {
                Vec3 centre{0};
                for (size_t k = 0; k < 3; ++k)
                    centre += f.hair.vertices[f.hair.lists[Mesh::Both][i + k]].pos / 3.f;
                const float brim = head.y + hat.brim + 0.004f;
                // Two points stand for each triangle, its centre and its first corner, and it
                // counts once even if both poke through. With a hat.brim of 0.05, only cloth
                // higher than 0.054 above the head bone matters.
                out += PokesThrough(centre, middle, cover, brim) ||
                       PokesThrough(f.hair.vertices[f.hair.lists[Mesh::Both][i]].pos, middle, cover,
                                    brim);
            }
            if (out) Fault(hair + " pokes through " + hat.key + " (" + std::to_string(out) + ")");
            ++pairs;
        }
    std::printf("%zu hats on every hair: %d pairs\n", hats.size(), pairs);
}

void SlotsWork(const Wardrobe& w) { // each colour that may be chosen shows
    for (const std::string& key : Recipes(w.outfits)) {
        const Outfit& o = *w.FindOutfit(key);
        if (!o.machine.empty()) continue;
        for (int slot = 0; slot < o.slots; ++slot) {
            Person p;
            p.outfit = key;
            const Figure before = BuildFigure(w, p);
            // The person is made anew for each slot, so a single dye differs between the two
            // figures. Comparing them by index relies on a dye changing neither the number nor the
            // order of meshes and vertices.
            p.dyes[size_t(slot)] = 0x13f7a1;
            const Figure after = BuildFigure(w, p);
            bool changed = false;
            for (size_t m = 0; m < before.Meshes().size(); ++m)
                for (size_t i = 0; i < before.Meshes()[m]->vertices.size(); ++i)
                    changed = changed || before.Meshes()[m]->vertices[i].color !=
                                             after.Meshes()[m]->vertices[i].color;
            if (!changed) Fault(key + ": colour " + std::to_string(slot + 1) + " shows nowhere");
        }
        if (o.slots > 2) Fault(key + " has more than two colours to choose");
        if (o.slots && !o.patterns.empty()) Fault(key + " has colours and patterns to choose");
    }
}

void EverybodyIsDressed(const Wardrobe& w) { // from the collarbones to just above the knees
    for (const std::string& key : Recipes(w.outfits)) {
        const Outfit& o = *w.FindOutfit(key);
        // The search below goes by the person's own skin colour, so it suits only outfits that
        // leave the skin in that colour.
        if (!o.machine.empty() || o.skin.dye != Tint::Skin) continue;
        for (bool female : {false, true}) {
            Person p;
            p.female = female;
            p.outfit = key;
            // A colour that stands out from the clothes: a vertex that has it is taken for bare
            // skin.
            p.skin = 0x010203;
            const Figure f = BuildFigure(w, p);
            for (const Vertex& v : f.body.vertices)
                if (v.color == p.skin && v.pos.y > 0.56f && v.pos.y < 1.28f &&
                    std::abs(v.pos.x) < 0.19f) {
                    // One bare vertex is enough; the break keeps it to one message for each outfit
                    // and sex.
                    Fault(key + " is not fully dressed");
                    break;
                }
        }
    }
}

} // namespace

// Returns 0 if all is well. Both paths are relative, so it has to run in the directory that holds
// them. The count is not reset, so a second call would add to the first.
int CheckWardrobe() {
    const Wardrobe w("people/data");
    EverythingThere(w, Listed("checks/wardrobe.txt"));
    SlotsWork(w);
    EverybodyIsDressed(w);
    SmallAndFast(w);
    HairStaysUnderHats(w);
    return faults;
}

} // namespace art
