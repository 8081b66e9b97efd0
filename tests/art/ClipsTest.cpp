// Is the motion sound?
#include "art/Support.h"
#include "art/machines/Beasts.h"
#include "art/machines/Machines.h"
#include "art/motion/BeastRig.h"
#include "art/motion/States.h"
#include "art/people/Wardrobe.h"
#include "engine/Data.h"

#include <algorithm>
#include <set>
#include <sstream>

namespace art {

namespace {

constexpr float kDeg = 180 / kPi;

// Lives as long as the check of one clip and reports when it goes out of scope, so that a fault
// that lasts for many pictures gives one failure and not hundreds.
struct Complaints { // one line a clip and fault: the worst moment
    const Clip& clip;
    std::vector<std::tuple<std::string, float, float>> list;
    void Add(const std::string& what, float how, float t) {
        // The wording is the key: the same words at a later moment only replace the figure if it
        // is larger. Measures therefore belong in the second argument and not in the text.
        for (auto& [w, h, when] : list)
            if (w == what) {
                if (how > h) h = how, when = t;
                return;
            }
        list.emplace_back(what, how, t);
    }
    ~Complaints() {
        for (auto& [what, how, t] : list)
            ADD_FAILURE() << clip.name << " at " << t << ": " << what << ' ' << how;
    }
};

// A quaternion and its negative are the same turn, so the sign of w is dropped and the angle lies
// between 0 and 180 degrees. The clamp keeps a w of slightly over 1 from making acos return NaN.
float Angle(Quat q) { return 2 * std::acos(std::clamp(std::abs(q.w), 0.f, 1.f)) * kDeg; }
float Between(Vec3 a, Vec3 b) {
    return std::acos(std::clamp(Dot(Normalize(a), Normalize(b)), -1.f, 1.f)) * kDeg;
}

// Each turn is applied to the direction that its bone has at rest: arms point sideways along x,
// legs down, toes forwards along z. The result shows how far the joint is bent against its parent.
// Side 0 is the left, where the sign s is -1.
void Joints(const Clip& c, const Pose& p, float t, Complaints& say) {
    for (int side : {0, 1}) {
        const float s = side ? 1.f : -1.f;
        const Vec3 fore = p.turn[size_t(ElbowL + side)] * Vec3{s, 0, 0},
                   shin = p.turn[size_t(KneeL + side)] * Vec3{0, -1, 0};
        const float elbow = Between(fore, {s, 0, 0}), knee = Between(shin, {0, -1, 0});
        // Seen along the upper arm, the forearm has to bend towards the front; straight up or down
        // is 90 degrees from there and passes. Under 14 degrees of bend the direction says too
        // little to be judged.
        if (elbow > 14 && Between({0, fore.y, fore.z}, {0, 0, 1}) > 108)
            say.Add("elbow bends backwards", elbow, t);
        if (elbow > 158) say.Add("elbow folds too far", elbow, t);
        // From above, a bent shin has to point backwards, with 35 degrees to spare on either side.
        if (knee > 5 && Between({shin.x, 0, shin.z}, {0, 0, -1}) > 35)
            say.Add("knee bends the wrong way", knee, t);
        if (knee > 163) say.Add("knee folds too far", knee, t);
        const Vec3 toes = p.turn[size_t(AnkleL + side)] * Vec3{0, 0, 1};
        // The height of the toes' direction is the sine of the angle: 0 is a level foot, positive
        // is toes up. Pointed toes may go nearly straight down.
        if (float up = std::asin(std::clamp(toes.y, -1.f, 1.f)) * kDeg; up > 52 || up < -88)
            say.Add("ankle", up, t);
        const Vec3 hand = p.turn[size_t(WristL + side)] * Vec3{s, 0, 0};
        if (float w = Between(hand, {s, 0, 0}); w > 95) say.Add("wrist", w, t);
        if (!c.track[size_t(FingersL + side)].empty()) { // 0: thumb up, 90: palm down, -90: palm up
            const Mat4 m{p.turn[size_t(ElbowL + side)]};
            // For a turn about the forearm's own axis atan2 gives that turn, which is then
            // doubled: 45 degrees in the elbow count as 90, palm down. The limit of 125 is thus
            // met at 62.5.
            if (float twist = 2 * std::atan2(-m[2].y, m[1].y) * kDeg; std::abs(twist) > 125)
                say.Add(side ? "right forearm twisted" : "left forearm twisted", std::abs(twist),
                        t);
        }
        const Vec3 thigh = p.turn[size_t(LegL + side)] * Vec3{0, -1, 0};
        // A leg spread sideways by half its length or more is exempt, since there the angle from
        // straight down is no measure of how far back it goes.
        if (thigh.z < 0 && Between(thigh, {0, -1, 0}) > 62 && std::abs(thigh.x) < 0.5f)
            say.Add("thigh too far back", Between(thigh, {0, -1, 0}), t);
        // 0.82 is the sine of about 55 degrees, so the thigh may rise that far above level. The
        // figure reported is the sine times 90, which is enough to find the worst moment.
        if (thigh.z > 0 && thigh.y > 0 && thigh.y > 0.82f)
            say.Add("thigh through the chest", thigh.y * 90, t);
        // Shoulder and arm both carry the upper arm, so their turns are combined. It is wrong only
        // if it points backwards and across to the other side at once; either alone is possible.
        const Vec3 upper =
            p.turn[size_t(ShoulderL + side)] * (p.turn[size_t(ArmL + side)] * Vec3{s, 0, 0});
        if (upper.z < -0.35f && upper.x * s < -0.35f)
            say.Add("arm through the back", -upper.z * 90, t);
    }
    for (Bone b : {Spine, Chest})
        if (Angle(p.turn[b]) > 52) say.Add("back", Angle(p.turn[b]), t);
    // Neck and head share one motion, so the limit is on both together.
    const Quat head = p.turn[Neck] * p.turn[Head];
    if (Angle(head) > 98) say.Add("neck", Angle(head), t);
}

// Plays the clip on all six animals, as the same motion can suit one body and push the feet of
// another through the floor.
void CheckAnimal(const Clip& c) {
    Complaints say{c, {}};
    constexpr std::pair<const char*, Beast> kinds[] = {
        {"cat", Beast::Cat}, {"dog", Beast::Dog}, {"horse", Beast::Horse},
        {"cow", Beast::Cow}, {"pig", Beast::Pig}, {"lamb", Beast::Lamb}};
    for (auto [name, kind] : kinds) {
        const BeastRig rig(BuildBeast(kind, 0, 0));
        // About 30 pictures a second and no fewer than 12. A clip that does not loop gets one more
        // for its very end; in a loop that would repeat the first. Two seconds make 60 pictures as
        // a loop and 61 otherwise.
        const int n = std::max(12, int(c.seconds * 30));
        std::vector<std::array<Mat4, BeastBones>> poses;
        for (int i = 0; i < n + !c.loop; ++i) poses.push_back(rig.Joints(c, float(i) / float(n)));
        std::vector<float> ways; // the furthest that a joint goes from one picture to the next
        // Ways are divided by the height of the hip, so that one limit fits a cat and a horse.
        for (size_t i = 0; i < poses.size(); ++i) {
            float most = 0;
            for (size_t k = 0; k < BeastBones; ++k)
                most = std::max(most, Distance(poses[i][k][3].Xyz(),
                                               poses[(i + 1) % poses.size()][k][3].Xyz()) /
                                          rig.Hip());
            ways.push_back(most);
        }
        for (size_t i = 0; i < poses.size(); ++i) {
            const float t = float(i) / float(n);
            // A jump is a step that stands out from both its neighbours; fast but even motion
            // passes. With 0.04 as the larger neighbour the limit is 0.15 of the hip's height.
            // Without a loop the last way leads back to the first picture and means nothing, so it
            // is passed over.
            if (const size_t k = ways.size();
                (c.loop || i + 1 < k) &&
                ways[i] > 2.5f * std::max(ways[(i + k - 1) % k], ways[(i + 1) % k]) + 0.05f)
                say.Add(std::string(name) + " jumps, % of its legs", ways[i] * 100, t);
            if (c.free) continue;
            // Feet are measured against their own height at rest, since the joint lies above the
            // sole; 2 cm below that are let pass.
            for (int foot = FrontFootL; foot <= HindFootR; ++foot)
                if (const float y = poses[i][size_t(foot)][3].y - rig.Joint(BeastBone(foot)).y;
                    y < -0.02f)
                    say.Add(std::string(name) + "'s foot in the floor, mm", -y * 1000, t);
        }
    }
}

void Check(const Clip& c) {
    static const Skeleton kAdult = AdultSkeleton();
    Complaints say{c, {}};
    // An upper body clip without a single bone track has no joints to look at.
    const bool face =
        c.upper && std::none_of(c.track.begin(), c.track.end(), [](auto& t) { return !t.empty(); });
    if (face) return;
    // Over 40 seconds the limit of 1200 pictures is reached and they move further apart, which
    // keeps long clips affordable.
    const int n = std::clamp(int(c.seconds * 30 + 0.5f), 12, 1200);
    std::vector<Pose> poses;
    for (int i = 0; i < n + (c.loop ? 0 : 1); ++i) poses.push_back(c.PoseAt(float(i) / float(n)));
    std::vector<float> steps; // the fastest bone's way from one picture to the next
    std::vector<size_t> fastest;
    for (size_t i = 0; i < poses.size(); ++i) {
        const Pose &a = poses[i], &b = poses[(i + 1) % poses.size()];
        float most = 0;
        size_t which = 0;
        // The inverse of one turn times the next is the turn between them, and its angle is how
        // far the bone went in one picture.
        for (size_t bone = 0; bone < BoneCount; ++bone)
            if (float way = Angle(Inverse(a.turn[bone]) * b.turn[bone]); way > most)
                most = way, which = bone;
        steps.push_back(most);
        fastest.push_back(which);
    }
    for (size_t i = 0; i < poses.size(); ++i) {
        const float t = float(i) / float(n);
        if (!c.toy) Joints(c, poses[i], t, say);
        if (c.loop || i + 1 < poses.size()) {
            const size_t count = steps.size();
            const float around = std::max(steps[(i + count - 1) % count], steps[(i + 1) % count]);
            // The step from the last picture to the first is judged more strictly than the others.
            // With 5 degrees as the larger step beside it, 15 are allowed at the seam and 25
            // elsewhere.
            const bool seam = c.loop && i + 1 == poses.size();
            if (steps[i] > 2.2f * around + (seam ? 4.f : 14.f))
                say.Add(std::string(kBoneName[fastest[i]]) +
                            (seam ? " does not close, degrees" : " jumps, degrees"),
                        steps[i], t);
            if (!c.toy && steps[i] > 95)
                say.Add(std::string(kBoneName[fastest[i]]) + " too fast, degrees a picture",
                        steps[i], t);
        }
        // Upper body clips leave the legs to another clip, and free ones are not bound to the
        // floor, so neither has a height to check.
        if (c.upper || c.free) continue;
        const Matrices m = BonesOf(kAdult, poses[i]);
        // Two points of the sole, behind and before the ankle and 7.8 cm below it, stand for the
        // whole foot.
        for (int side : {0, 1})
            for (float z : {-0.065f, 0.14f})
                if (float y = Apply(m[size_t(AnkleL + side)], {0, -0.078f, z}).y; y < -0.02f)
                    say.Add("foot in the floor, mm", -y * 1000, t);
        // The other joints are balls of the given radius about a point in the bone's own space.
        // Clips marked as rest may sink 7.5 cm, others 3.5.
        if (c.parts.empty())
            for (auto [bone, at, r] : {std::tuple{Hips, Vec3{0, 0, 0}, 0.08f},
                                       {Head, {0, 0.1f, 0}, 0.15f},
                                       {KneeL, {0, 0, 0}, 0.045f},
                                       {KneeR, {0, 0, 0}, 0.045f},
                                       {WristL, {-0.07f, 0, 0}, 0.01f},
                                       {WristR, {0.07f, 0, 0}, 0.01f},
                                       {ElbowL, {0, 0, 0}, 0.03f},
                                       {ElbowR, {0, 0, 0}, 0.03f}})
                if (float y = Apply(m[bone], at).y - r; y < (c.rest ? -0.075f : -0.035f))
                    say.Add(std::string(kBoneName[bone]) + " in the floor, mm", -y * 1000, t);
    }
}

// Two decimals at most, without idle zeros: 1.50 becomes "1.5" and 2.00 becomes "2". The point is
// there while zeros are taken off, so 10.00 stops at "10." and keeps its own zero.
std::string Number(float x) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", x);
    std::string s = text;
    while (s.back() == '0') s.pop_back();
    if (s.back() == '.') s.pop_back();
    return s;
}

// The table, with what its clips say.
std::vector<State> Described(const ClipBook& book, const Wardrobe& wardrobe) {
    // Name, layer, clip and companion come from the table itself; kind, length, events and speed
    // are written anew from the motion. A row whose motion cannot be found is reported and keeps
    // its old values.
    std::vector<State> list = ReadStates(DataPath("states.tsv"));
    std::set<std::string> names;
    const std::set<std::string> layers{"whole body", "upper body", "right arm", "additive", "mouth",
                                       "eyes",       "override",   "animal",    "own"};
    for (State& s : list) {
        auto wrong = [&](const char* why) { ADD_FAILURE() << "state '" << s.name << "': " << why; };
        // People and animals may each have a state of the same name, hence the suffix on the key.
        if (!names.insert(s.name + (s.layer == "animal" ? " of animals" : "")).second)
            wrong("listed twice");
        if (!layers.contains(s.layer)) wrong("unknown layer");
        if (s.layer == "own") { // a motion that a machine brings along
            const Model machine = BuildMachine(s.with, &wardrobe);
            const auto m = std::find_if(machine.motions.begin(), machine.motions.end(),
                                        [&](const Motion& q) { return q.name == s.clip; });
            if (m == machine.motions.end()) {
                wrong("is not among its motions");
                continue;
            }
            s.kind = m->loop ? "loop" : "once";
            s.length = Number(m->seconds);
            s.events.clear();
            // Cues are kept as fractions of the motion; the table gives seconds. At 0.25 of 2
            // seconds it says 0.5.
            for (const Motion::Cue& cue : m->cues)
                s.events +=
                    (s.events.empty() ? "" : "; ") + Number(cue.t * m->seconds) + " " + cue.call;
            continue;
        }
        const Clip* c = book.Find(s.clip);
        if (!c) {
            wrong("has no clip");
            continue;
        }
        if (s.layer == "whole body" && c->upper) wrong("its clip has no legs");
        // Wrong in both directions: an animal's state with a clip for people, and a clip for
        // animals in a state of people.
        if ((s.layer == "animal") != c->animal) wrong("its clip is for another kind of body");
        s.kind = c->loop ? "loop" : "once";
        s.length = Number(c->seconds);
        // Below 1 cm a second the clip counts as standing and the cell stays empty.
        s.speed = std::abs(c->Speed()) > 0.01f
                      ? Number(c->Speed()) + (c->step.on && c->step.dir == 90 ? " right" : "")
                      : "";
        s.events.clear();
        for (const ClipEvent& e : c->events)
            s.events += (s.events.empty() ? "" : "; ") + Number(e.t * c->seconds) + " " + e.call +
                        (e.argument.empty() ? "" : " " + e.argument);
    }
    return list;
}

} // namespace

TEST(Clips, MoveBodiesAsBodiesMove) {
    const ClipBook book = LoadClips(DataPath("clips"));
    // Without a lower bound, a folder with few or no clips would pass, as the loop would find
    // nothing wrong.
    EXPECT_GT(book.All().size(), 300u);
    for (const Clip& c : book.All()) c.animal ? CheckAnimal(c) : Check(c);
}

TEST(Clips, NoChildsLargeHeadLiftsThemOffTheBed) {
    const ClipBook book = LoadClips(DataPath("clips"));
    const Skeleton adult = AdultSkeleton();
    for (const char* name : {"sleep", "sleep-straight", "sleep-sprawled", "sleep-arms-up"}) {
        const Clip& sleep = *book.Find(name);
        // Height of the hips at the start of the clip for a given size of head. 1.6 is compared
        // with 1, and 5 mm of difference are allowed.
        const auto hips = [&](float head) {
            return BonesOf(adult, sleep.PoseAt(0, head))[Hips][3].y;
        };
        EXPECT_NEAR(hips(1.6f), hips(1), 0.005f) << name;
    }
}

TEST(Clips, TableOfStatesIsUpToDate) {
    const ClipBook book = LoadClips(DataPath("clips"));
    std::ostringstream table;
    // The order of these headings has to match the order in which the cells are written below.
    table << "state\tlayer\tkind\tclip\tseconds\tevents\tspeed\twith\n";
    for (const State& s : Described(book, Wardrobe(DataPath("people"))))
        table << s.name << '\t' << s.layer << '\t' << s.kind << '\t' << s.clip << '\t' << s.length
              << '\t' << s.events << '\t' << s.speed << '\t' << s.with << '\n';
    ExpectTable("states.tsv", table.str());
}

} // namespace art
