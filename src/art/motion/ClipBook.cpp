// Reading the notation.
#include "art/motion/Clip.h"
#include "math/Numbers.h"

#include <algorithm>
#include <charconv>
#include <sstream>
#include <stdexcept>

namespace art {

namespace {

// A sided name stands for its left track; ReadKeys adds 1 for the right, so arm_R is ArmL + 1.
// Fingers have no name because a palm line writes both tracks.
constexpr std::pair<std::string_view, int> kTrackNames[] = {
    {"hips", Hips},        {"spine", Spine},
    {"chest", Chest},      {"neck", Neck},
    {"head", Head},        {"back", Torso},
    {"look", Look},        {"tail", Tail},
    {"tail_end", TailEnd}, {"at", At},
    {"leg", LegL},         {"knee", KneeL},
    {"ankle", AnkleL},     {"shoulder", ShoulderL},
    {"arm", ArmL},         {"elbow", ElbowL},
    {"wrist", WristL},     {"hand", HandL},
    {"palm", PalmL},       {"elbow_out", ElbowOutL},
    {"foot", FootL},       {"sole", SoleL},
    {"knee_out", KneeOutL}};
constexpr std::pair<std::string_view, Frame> kFrameNames[] = {{"body", Frame::Body},
                                                              {"chest", Frame::Chest},
                                                              {"head", Frame::Head},
                                                              {"hips", Frame::Hips},
                                                              {"hand", Frame::Hand}};
constexpr std::pair<std::string_view, bool Clip::*> kFlags[] = {
    {"loop", &Clip::loop},     {"swap", &Clip::swap},    {"both", &Clip::both},
    {"upper", &Clip::upper},   {"arm", &Clip::arm},      {"free", &Clip::free},
    {"rest", &Clip::rest},     {"still", &Clip::still},  {"toy", &Clip::toy},
    {"animal", &Clip::animal}, {"pillow", &Clip::pillow}};
constexpr std::pair<std::string_view, float Steps::*> kStepNames[] = {
    {"len", &Steps::len},       {"duty", &Steps::duty}, {"lift", &Steps::lift},
    {"wide", &Steps::wide},     {"out", &Steps::out},   {"z", &Steps::z},
    {"strike", &Steps::strike}, {"push", &Steps::push}, {"peak", &Steps::peak},
    {"phase", &Steps::phase},   {"dir", &Steps::dir},   {"first", &Steps::first}};

template <class T, size_t N>
const T* Named(const std::pair<std::string_view, T> (&list)[N], std::string_view name) {
    for (auto& [n, v] : list)
        if (n == name) return &v;
    return nullptr;
}

struct Line {
    std::istringstream words;
    std::string place;
    [[noreturn]] void Wrong(const std::string& why) const {
        throw std::runtime_error(place + ": " + why);
    }
    // False means that the line has ended; a word that is not a number from end to end throws.
    // from_chars refuses a leading plus, so that is skipped first.
    bool Number(float& x) {
        std::string w;
        if (!(words >> w)) return false;
        const char* from = w.data() + (w[0] == '+');
        auto [end, error] = std::from_chars(from, w.data() + w.size(), x);
        if (error != std::errc{} || end != w.data() + w.size()) Wrong("'" + w + "' is no number");
        return true;
    }
    float Need() {
        float x = 0;
        if (!Number(x)) Wrong("a number is missing");
        return x;
    }
};

// "ffu": mostly forwards, a little up. i and o: towards the other side, away from it.
Vec3 Direction(const std::string& word, int side, const Line& line) {
    // The right side is +x. For "ffu" the sum is (0, 1, 2), which becomes about (0, 0.45, 0.89).
    Vec3 d{0};
    for (char c : word) switch (c) {
        case 'f':
            d.z += 1;
            break;
        case 'b':
            d.z -= 1;
            break;
        case 'u':
            d.y += 1;
            break;
        case 'd':
            d.y -= 1;
            break;
        case 'o':
            d.x += side ? 1.f : -1.f;
            break;
        case 'i':
            d.x -= side ? 1.f : -1.f;
            break;
        default:
            line.Wrong("'" + word + "' is no direction");
        }
    // Letters add whole ones, so the squared length is either 0, as for "fb", or at least 1; the
    // zero must not reach Normalize.
    if (Dot(d, d) < 0.01f) line.Wrong("'" + word + "' points nowhere");
    return Normalize(d);
}

// Turns about x stay and those about y and z flip, while places and directions flip x alone.
// Elbows and knees measure outwards on either side, so their value is the same for both.
Vec3 MirroredKey(int track, Vec3 v) { // the same, seen in a mirror
    if (track < int(At) || track == SoleL || track == SoleR) return {v.x, -v.y, -v.z};
    if (track >= ElbowOutL && track <= ElbowOutR) return v;
    if (track >= KneeOutL && track <= KneeOutR) return v;
    return {-v.x, v.y, v.z};
}
bool Middle(int t) { return t == Hips || (t >= Spine && t <= Head) || (t >= Torso && t <= At); }
// From HandL on, left and right alternate, so an odd distance from it is a right side; an unpaired
// track put in there would shift all that follow.
int OtherSide(int t) {
    if (Middle(t)) return t;
    if (t < int(BoneCount)) return Mirrored(Bone(t));
    return (t - HandL) % 2 ? t - 1 : t + 1;
}
bool LeftSide(int t) { return !Middle(t) && OtherSide(t) > t; }

struct Rhythm { // "+.05": later; "x3": three times in a cycle
    float shift = 0;
    int times = 1;
    // Takes words as long as they begin with + or x, so the first key's time cannot be written
    // with a plus: it would count as a shift.
    explicit Rhythm(Line& line) {
        std::string word;
        for (std::streampos at = line.words.tellg(); line.words >> word; at = line.words.tellg()) {
            if (word[0] == '+')
                shift = ReadNumber<float>(word.substr(1)).value();
            else if (word[0] == 'x')
                times = ReadNumber<int>(word.substr(1)).value();
            else {
                line.words.clear();
                line.words.seekg(at);
                return;
            }
        }
    }
    void Spread(Curve& curve, bool loop) const;
};

// Keys at the same time keep their order, so a jump from one value to another survives.
void SortKeys(Curve& c) {
    std::stable_sort(c.begin(), c.end(), [](const Key& a, const Key& b) { return a.t < b.t; });
}

void Rhythm::Spread(Curve& curve, bool loop) const {
    const Curve once = std::move(curve);
    curve.clear();
    for (int i = 0; i < times; ++i)
        for (const Key& k : once) {
            // With x2 and +.05 a key at 0.5 lands at 0.3 and 0.8. In a loop, times past 1 wrap to
            // the start, but exactly 1 remains the end.
            float t = (k.t + float(i)) / float(times) + shift;
            if (loop && t > 1) t -= std::floor(t);
            curve.push_back({t, k.v});
        }
    SortKeys(curve);
}

// What was written once for one side, or for half a cycle, is spelled out.
void Complete(Clip& c, bool mirror, bool reverse) {
    const auto written = c.track;
    const auto frames = c.frame;
    for (int t = 0; t < int(Tracks); ++t) {
        // The second half of a swapped clip is the first in a mirror: a key at 0.1 returns at 0.6.
        // Nothing sorts here, so written times must not pass 0.5. The count is taken beforehand
        // because the curve grows.
        if (Middle(t) && c.swap)
            for (Curve& k : c.track[size_t(t)])
                for (size_t i = 0, n = k.size(); i < n; ++i)
                    k.push_back({k[i].t + 0.5f, MirroredKey(t, k[i].v)});
        const size_t other = size_t(OtherSide(t));
        // Only the left is filled from the right, not the reverse, and a left track emptied by a
        // '-' line counts as empty too. With swap it runs half a cycle later, 0.7 becoming 0.2,
        // hence the sort; with both alone it keeps the right side's times.
        if (LeftSide(t) && (c.swap || c.both) && written[size_t(t)].empty()) {
            c.track[size_t(t)] = written[other];
            c.frame[size_t(t)] = frames[other];
            for (Curve& k : c.track[size_t(t)]) {
                for (Key& key : k)
                    key = {c.swap ? std::fmod(key.t + 0.5f, 1.f) : key.t, MirroredKey(t, key.v)};
                SortKeys(k);
            }
        }
    }
    if (!c.upper && !c.arm && !c.animal && !c.paw.on && c.parts.empty()) // forgotten arms hang
        for (int side : {0, 1})
            if (c.track[size_t(ArmL + side)].empty() && c.track[size_t(ElbowL + side)].empty() &&
                c.track[size_t(HandL + side)].empty()) {
                const float s = side ? 1.f : -1.f;
                c.track[size_t(ArmL + side)] = {{{0, {4, 0, s * -73}}}};
                c.track[size_t(ElbowL + side)] = {{{0, {0, s * -15, s * -4}}}};
            }
    if (mirror) {
        c.spin = {c.spin.x, -c.spin.y, -c.spin.z};
        // Each side takes the other's curves, so both have to be read from copies made before the
        // exchange.
        const auto before = c.track;
        const auto framesBefore = c.frame;
        for (int t = 0; t < int(Tracks); ++t) {
            c.track[size_t(t)] = before[size_t(OtherSide(t))];
            c.frame[size_t(t)] = framesBefore[size_t(OtherSide(t))];
            for (Curve& k : c.track[size_t(t)])
                for (Key& key : k) key.v = MirroredKey(t, key.v);
        }
    }
    if (reverse) {
        for (auto& curves : c.track)
            for (Curve& k : curves) {
                // Times 0.2 and 0.7 become 0.8 and 0.3, so the keys are turned round to rise
                // again.
                for (Key& key : k) key.t = 1 - key.t;
                std::reverse(k.begin(), k.end());
            }
        for (auto& [shape, k] : c.shapes) {
            for (Key& key : k) key.t = 1 - key.t;
            std::reverse(k.begin(), k.end());
        }
    }
}

using Draft = ClipBook::Draft;

// Words act in the order written. A parent replaces the whole draft, so flags, a time or mirror in
// front of the colon are lost and belong after it. Mirror and reverse toggle: a mirrored child of
// a mirrored parent is the plain clip again.
void ReadHeader(Draft& d, Line& line, const std::map<std::string, Draft, std::less<>>& drafts) {
    std::string word;
    line.words >> word;
    const std::string name = word;
    while (line.words >> word) {
        if (word == ":") {
            line.words >> word;
            auto parent = drafts.find(word);
            if (parent == drafts.end()) line.Wrong("no clip '" + word + "' above");
            d = parent->second;
            // Inherited events stay until the first event line of this clip.
            d.hasOwnEvents = false;
            d.clip.about.clear();
        } else if (word == "mirror")
            d.mirror = !d.mirror;
        else if (word == "reverse")
            d.reverse = !d.reverse;
        else if (const bool off = word[0] == '-';
                 const auto* flag = Named(kFlags, std::string_view(word).substr(off)))
            d.clip.*(*flag) = !off;
        else if (std::from_chars(word.data(), word.data() + word.size(), d.clip.seconds).ec !=
                 std::errc{})
            line.Wrong("'" + word + "' is neither a flag nor a time");
    }
    // Comes after the loop, since copying a parent brings its name along, and perhaps its arm
    // flag.
    d.clip.name = name;
    if (d.clip.arm) d.clip.upper = true;
}

void ReadKeys(Draft& d, Line& line, const ClipBook& book) {
    Clip& c = d.clip;
    std::string word;
    line.words >> word;
    if (word == "event") {
        ClipEvent e;
        e.t = line.Need();
        line.words >> e.call;
        std::getline(line.words >> std::ws, e.argument);
        // The first event of its own drops the inherited ones; the next ones add to it.
        if (!std::exchange(d.hasOwnEvents, true)) c.events.clear();
        c.events.push_back(e);
        std::stable_sort(c.events.begin(), c.events.end(),
                         [](auto& a, auto& b) { return a.t < b.t; });
        return;
    }
    if (word == "part") {
        line.words >> word;
        const Clip* part = book.Find(word);
        if (!part) line.Wrong("no clip '" + word + "' above");
        // The length in the header gives way to the sum of the parts: two cycles of 1.5 seconds
        // and one of 2 make 5. Inherited parts keep their sum, and new ones add to it.
        if (c.parts.empty()) c.seconds = 0;
        c.parts.push_back({part, line.Need()});
        c.seconds += part->seconds * c.parts.back().cycles;
        return;
    }
    if (word == "seat") {
        c.seat = line.Need();
        return;
    }
    if (word == "speed") {
        c.pace = line.Need();
        return;
    }
    if (word == "spin") {
        while (line.words >> word) {
            const size_t axis = word == "side" ? 0 : word == "up" ? 1 : word == "long" ? 2 : 3;
            if (axis == 3) line.Wrong("nothing spins '" + word + "'");
            c.spin[axis] = line.Need();
        }
        return;
    }
    if (word == "step" || word == "paw") {
        // Values change in place, so a clip built on another names only those that differ, in any
        // order.
        Steps& g = word == "step" ? c.step : c.paw;
        g.on = true;
        for (std::string key; line.words >> key;) {
            const auto* value = Named(kStepNames, key);
            if (!value) line.Wrong("steps know no '" + key + "'");
            g.*(*value) = line.Need();
        }
        return;
    }
    if (word[0] == ':') {
        const auto* shape =
            std::find(std::begin(kFaceShapeName), std::end(kFaceShapeName), word.substr(1));
        if (shape == std::end(kFaceShapeName)) line.Wrong("no face shape '" + word.substr(1) + "'");
        const int index = int(shape - std::begin(kFaceShapeName));
        const Rhythm rhythm(line);
        Curve keys;
        for (Key k{}; line.Number(k.t);) k.v.x = line.Need(), keys.push_back(k);
        rhythm.Spread(keys, c.loop);
        // A shape has one curve, so a new line takes the place of the old, and a line without keys
        // just removes it.
        std::erase_if(c.shapes, [&](auto& s) { return s.first == index; });
        if (!keys.empty()) c.shapes.emplace_back(index, std::move(keys));
        return;
    }
    // A plain name replaces the track's curves, + adds one to them, - removes them.
    const bool more = word[0] == '+', none = word[0] == '-';
    std::string name = word.substr(more || none);
    Frame frame = Frame::Own;
    // The frame is cut off first because it follows the side, as in hand_R/hips; only then does
    // the name end in its side.
    if (size_t slash = name.find('/'); slash != name.npos) {
        const Frame* f = Named(kFrameNames, name.substr(slash + 1));
        if (!f) line.Wrong("a hand cannot be measured from '" + name.substr(slash + 1) + "'");
        frame = *f;
        name.resize(slash);
    }
    int side = -1;
    if (name.size() > 2 && name[name.size() - 2] == '_' &&
        (name.back() == 'L' || name.back() == 'R'))
        side = name.back() == 'R', name.resize(name.size() - 2);
    const int* found = Named(kTrackNames, name);
    // A side is demanded where there are two and refused in the middle: neither arm nor hips_L
    // passes.
    if (!found || (side < 0) != Middle(*found)) line.Wrong("no bone '" + word + "'");
    const size_t track = size_t(*found + std::max(side, 0));
    const bool palm = *found == PalmL;
    const size_t fingers = size_t(FingersL + std::max(side, 0));
    if (!more) {
        c.track[track].clear();
        if (palm) c.track[fingers].clear();
    }
    if (none) {
        if (std::string extra; line.words >> extra) line.Wrong("nothing may follow");
        return;
    }
    // A track has one frame for all its curves; an added curve that names none leaves it as it
    // was.
    if (frame != Frame::Own || !more) c.frame[track] = frame;

    const Rhythm rhythm(line);
    const bool scalar = *found == ElbowOutL || *found == KneeOutL;
    Curve keys, pointing;
    const bool hand = *found == HandL;
    for (Key k{}; line.Number(k.t);) {
        // Remembers where the value begins, because a word other than "hang" has to be read again
        // as numbers or directions.
        const std::streampos value = line.words.tellg();
        const bool hangs = (hand || palm) && line.words >> word && word == "hang";
        if (!hangs) line.words.clear(), line.words.seekg(value);
        if (hangs && hand) {
            k.v = frame == Frame::Hips ? Vec3{0.25f, -0.148f, 0.025f}
                  : frame == Frame::Chest || (frame == Frame::Own && c.upper)
                      ? Vec3{0.25f, -0.397f, 0.037f}
                      : Vec3{0.238f, 0.791f, 0.025f};
            if (!side) k.v.x = -k.v.x;
        } else if (palm) {
            // A hanging palm has its fingers down and faces the other side.
            std::string f = "d", p = "i";
            if (!hangs && !(line.words >> f >> p))
                line.Wrong("two directions are wanted: of the fingers and of the palm");
            pointing.push_back({k.t, Direction(f, side, line)});
            k.v = Direction(p, side, line);
        } else {
            k.v.x = line.Need();
            if (!scalar) k.v.y = line.Need(), k.v.z = line.Need();
        }
        keys.push_back(k);
    }
    if (keys.empty()) line.Wrong("no keys");
    // Checked before Spread, whose sort would hide the mistake. Equal times pass.
    if (!std::is_sorted(keys.begin(), keys.end(),
                        [](const Key& a, const Key& b) { return a.t < b.t; }))
        line.Wrong("times must rise");
    rhythm.Spread(keys, c.loop);
    rhythm.Spread(pointing, c.loop);
    c.track[track].push_back(std::move(keys));
    if (palm) c.track[fingers].push_back(std::move(pointing));
}

} // namespace

void ClipBook::Read(std::string_view text, std::string_view file) {
    Draft* now = nullptr;
    // Completes a copy, so the draft stays as written and a later clip that builds on it is not
    // completed twice.
    auto finish = [&] {
        if (!now) return;
        Clip c = now->clip;
        Complete(c, now->mirror, now->reverse);
        byName_[c.name] = clips_.size();
        clips_.push_back(std::move(c));
        now = nullptr;
    };
    std::istringstream in{std::string(text)};
    std::string about;
    int number = 0;
    for (std::string raw; std::getline(in, raw);) {
        ++number;
        const size_t hash = raw.find('#');
        Line line{std::istringstream(raw.substr(0, hash)),
                  std::string(file) + ":" + std::to_string(number)};
        std::string first;
        if (!(std::istringstream(raw.substr(0, hash)) >> first)) continue;
        // A line that does not begin with a space is a header. The clip before it is finished
        // first, so that this one can use it as a part.
        if (raw[0] != ' ') {
            finish();
            if (drafts_.contains(first)) line.Wrong("'" + first + "' exists already");
            now = &drafts_[first];
            ReadHeader(*now, line, drafts_);
            if (hash != raw.npos)
                now->clip.about =
                    raw.substr(std::min(raw.find_first_not_of("# ", hash), raw.size()));
        } else if (!now)
            line.Wrong("keys without a clip");
        else
            ReadKeys(*now, line, *this);
    }
    // No header follows the last clip to finish it.
    finish();
}

// Null for an unknown name. The pointer stays good while more clips are read, since a deque does
// not move its elements when it grows at the end; parts rely on this.
const Clip* ClipBook::Find(std::string_view name) const {
    auto it = byName_.find(name);
    return it == byName_.end() ? nullptr : &clips_[it->second];
}

} // namespace art
