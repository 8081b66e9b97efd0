/*
 * Works out what the words and options of a recipe mean as numbers, matrices and colours. Placed
 * makes one matrix from a call's own place, and Copies starts from it and multiplies the list by
 * the repeating options in turn. Bad input ends in Fail, which throws, while NumberFrom and
 * SurfaceMarked return nothing, so that the caller can read the word another way.
 */
#include "art/shapes/Notation.h"

#include <algorithm>
#include <charconv>
#include <random>

namespace art {

void Fail(const std::string& why) { throw std::runtime_error(why); }

// Products are finished before they are added: in ".1*2+.02" the product grows to .2, the plus
// puts it into the sum, and .02 makes .22. The whole word must be used up, so "2m", "3+" and an
// empty word give nothing.
std::optional<float> NumberFrom(std::string_view word) {
    const char *p = word.data(), *end = p + word.size();
    float sum = 0, product = 1, sign = 1;
    for (;;) {
        float value = 0;
        auto [next, error] = std::from_chars(p, end, value);
        if (error != std::errc{}) return {};
        product *= value;
        p = next;
        if (p != end && *p == '*') {
            ++p;
            continue;
        }
        sum += sign * product;
        if (p == end) return sum;
        if (*p != '+' && *p != '-') return {};
        sign = *p++ == '+' ? 1.f : -1.f;
        product = 1;
    }
}

Vec3 Three(const std::vector<float>& n, size_t first) {
    if (n.size() < first + 3) Fail("three numbers are needed");
    return {n[first], n[first + 1], n[first + 2]};
}

bool IsPlacing(std::string_view word) {
    constexpr std::string_view all[] = {"at",  "up",     "turn",   "by",
                                        "row", "around", "mirror", "strew"};
    return std::find(std::begin(all), std::end(all), word) != std::end(all);
}

Mat4 Placed(const Call& c) {
    Mat4 m;
    if (auto* o = c.Option("at")) m = Move(Three(*o));
    // The lift stays outside turn and by, so neither of them tilts or scales it.
    if (c.Has("up")) m = m * Move({0, c.Get("up", 0), 0});
    if (auto* o = c.Option("turn")) m = m * (o->size() == 1 ? Turn((*o)[0]) : Euler(Three(*o)));
    if (auto* o = c.Option("by")) m = m * Mat4::Scaling(o->size() == 1 ? Vec3{(*o)[0]} : Three(*o));
    return m;
}

// strew count radius heap tilt: at random, always the same
static std::vector<Mat4> Strewn(int count, float radius, float heap, float tilt) {
    std::vector<Mat4> steps;
    // The seed depends on the count alone, and a copy draws four numbers in a fixed order; one
    // draw more would change the copies after it.
    std::minstd_rand dice{unsigned(count) + 7};
    auto chance = [&] { return float(dice()) / float(dice.max()); };
    for (int i = 0; i < count; ++i) {
        // The root spreads the copies evenly over the disc's area: with 4 of them r is .35, .61,
        // .79 and .94.
        const float r = std::sqrt((float(i) + 0.5f) / float(count)), a = 2.4f * float(i) + chance();
        const Vec3 at{radius * r * std::cos(a), heap * (1 - r * r), radius * r * std::sin(a)};
        const float x = chance(), y = chance(), z = chance();
        steps.push_back(Move(at) * Euler({(x * 2 - 1) * tilt, y * 360, (z * 2 - 1) * tilt}));
    }
    return steps;
}

std::vector<Mat4> Copies(const Call& c) {
    std::vector<Mat4> all{Placed(c)};
    for (const auto& option : c.options) {
        const std::vector<float>& n = option.second;
        const int count = n.empty() ? 0 : int(n[0]);
        auto more = [&](size_t i, float otherwise) { return i < n.size() ? n[i] : otherwise; };
        std::vector<Mat4> steps, next;
        const bool strew = option.first == "strew";
        if (strew)
            steps = Strewn(count, more(1, 0), more(2, 0), more(3, 0));
        else if (option.first == "mirror")
            steps = {Mat4{}, Mat4::Scaling({-1, 1, 1})};
        else if (option.first == "row") {
            for (int i = 0; i < count; ++i) steps.push_back(Move(Three(n, 1) * float(i)));
        } else if (option.first == "around") {
            for (int i = 0; i < count; ++i)
                steps.push_back(Turn(more(1, 360.f / float(count)) * float(i)));
        } else
            continue;
        // Row, around and mirror act on pieces already placed, so around swings a piece at 1 0 0
        // round the origin. Strew works inside the piece's own place, so the heap lands where
        // Placed puts it. Row 3 and then mirror give 6 copies; a count below 1 leaves none.
        for (const Mat4& s : steps)
            for (const Mat4& m : all) next.push_back(strew ? m * s : s * m);
        all = std::move(next);
    }
    return all;
}

std::optional<Surface> SurfaceMarked(char mark) {
    switch (mark) {
    case '!':
        return Surface::Gloss;
    case '~':
        return Surface::Satin;
    case '*':
        return Surface::Lamp;
    case '^':
        return Surface::Ink;
    default:
        return {};
    }
}

Color Shaded(Color c, int steps) {
    for (; steps > 0; --steps) c = Lighter(c, 0.25f);
    for (; steps < 0; ++steps) c = Darker(c, 0.18f);
    return c;
}

void ShadeUpwards(Mesh& m, Color low, Color high) {
    float lo = 1e9f, hi = -1e9f;
    for (const Vertex& v : m.vertices) lo = std::min(lo, v.pos.y), hi = std::max(hi, v.pos.y);
    // The least height of 1e-6 keeps a flat mesh from dividing by zero; it gets low all over.
    for (Vertex& v : m.vertices)
        v.color = Mixed(low, high, (v.pos.y - lo) / std::max(hi - lo, 1e-6f));
}

size_t NameEnd(std::string_view word, size_t from) {
    while (from < word.size() && std::isalnum((unsigned char)word[from])) ++from;
    return from;
}

// "$w*2" with w = .3 becomes ".3*2", which NumberFrom can work out. A value put in is not searched
// for further names.
std::string Filled(const std::string& word, const Args& args) {
    std::string out;
    for (size_t i = 0, end; i < word.size(); i = end) {
        end = i + 1;
        if (word[i] != '$') {
            out += word[i];
            continue;
        }
        end = NameEnd(word, end);
        auto it = args.find(word.substr(i + 1, end - i - 1));
        if (it == args.end()) Fail("unknown value " + word.substr(i, end - i));
        out += it->second;
    }
    return out;
}

} // namespace art
