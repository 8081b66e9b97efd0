// Motion as text: a book of clips, each a header and a few lines of keys. The notation is described
// in clips.md.
#pragma once
#include "art/people/Face.h"
#include "art/people/Skeleton.h"

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace art {

// What a line of keys moves. Sides come in pairs, left first. The first are the bones.
// clang-format off
enum Track : uint8_t {
    Torso = BoneCount,      // spine and chest together
    Look,                   // the head, seen from the feet: it stays level however the back bends
    Tail, TailEnd,          // animals only
    At,                     // the body's shift, metres
    HandL, HandR,           // where the palm is
    FingersL, FingersR,     // where the fingers point
    PalmL, PalmR,           // where the palm faces
    ElbowOutL, ElbowOutR,   // lifts the elbow sideways, degrees; 0 hangs
    FootL, FootR,           // where the sole is, below the ankle
    SoleL, SoleR,           // how the foot is turned
    KneeOutL, KneeOutR,     // turns the knee outwards, degrees
    Tracks
};
// clang-format on

struct Key {
    float t;
    Vec3 v;
};
using Curve = std::vector<Key>;
enum class Frame : uint8_t {
    Own,
    Body,
    Chest,
    Head,
    Hips,
    Hand
}; // what a hand's place is measured from

// Steps without sliding: a foot on the ground moves back evenly, so the clip has an exact speed.
struct Steps {
    bool on = false;
    float len = 0, duty = 0.6f, lift = 0.08f; // metres a foot is carried back; its share of the
                                              // cycle on the ground; step's height
    float wide = 0.075f, out = 8, z = 0; // from the middle; toes outwards; the whole track shifted
    float strike = 18, push = 38,
          peak = 0.45f; // toes up at the first touch; heel up at the last; when the foot is highest
    float phase = 0.5f, dir = 0,
          first =
              0; // the left foot's delay; way of walking, 90 to the right; the right foot's delay
};

struct Step { // where the sole is below the ankle; how the foot is turned: toes down, toes out
    Vec3 at, turn;
    bool down;
};
Step StepOf(const Steps& g, float t, bool right);

struct ClipEvent {
    float t;
    std::string call, argument;
};

class Clip;
struct ClipPart { // a stretch of a longer clip
    const Clip* clip;
    float cycles;
};

class Clip {
public:
    std::string name, about;
    float seconds = 1;
    bool loop = false, swap = false, both = false; // see clips.md
    bool upper = false, arm = false; // made for a layer: from the waist up; the right arm alone
    bool free = false, rest = false; // no ground; lies on it
    bool pillow = false;             // so does the body below a large head
    bool still = false, toy = false; // does not breathe; joints may do what they cannot
    bool animal = false;             // on four legs: arms are forelegs; see BeastRig.h
    std::array<std::vector<Curve>, Tracks>
        track; // curves are added up; none: the clip leaves this alone
    std::array<Frame, Tracks> frame{};
    Steps step, paw; // feet, hands
    float seat = 0;  // height of the chair above the origin; 0: sits or lies on the floor
    float pace = 0;  // metres a second, for what moves without steps
    Vec3 spin{0}; // whole turns in a cycle: about the side axis, the upright, the body's own length
    std::vector<std::pair<int, Curve>> shapes; // face shape, weight in v.x
    std::vector<ClipEvent> events;             // in order of time
    std::vector<ClipPart> parts;               // played one after the other instead of keys

    float Speed() const; // metres a second for an adult at which the feet do not slide
    Pose PoseAt(float t, float head = 1)
        const; // t: 0..1, wraps when looping; head: size compared with an adult's
    // All poses, evenly spread from 0 to 1, made when first needed. Neighbours' rotations lie close
    // together as numbers, too, so they can be mixed without a look at their signs.
    const std::vector<Pose>& Frames(float head = 1) const;
    void Express(float t, Expression& e) const;
    bool Moves(Bone b) const;
    bool Has(int t) const { return !track[size_t(t)].empty(); }
    Vec3 Value(int track, float t) const; // all its curves added up

private:
    mutable std::map<int, std::vector<Pose>> frames_; // by head size; made when first needed
};

class ClipBook {
public:
    void Read(std::string_view text,
              std::string_view file = "clips"); // throws std::runtime_error, naming the line
    const Clip* Find(std::string_view name) const;
    const std::deque<Clip>& All() const { return clips_; }

    struct Draft { // as written, so that later clips can build on it
        Clip clip;
        bool mirror = false, reverse = false;
        bool hasOwnEvents = false; // in place of its parent's
    };

private:
    std::deque<Clip> clips_;
    std::map<std::string, Draft, std::less<>> drafts_;
    std::map<std::string, size_t, std::less<>> byName_;
};

Pose Layered(const Pose& base, const Pose& top, const Clip& topClip,
             float weight = 1);                      // upper body or arm of top over base
Pose Between(const Pose& a, const Pose& b, float t); // cross-fade

} // namespace art
