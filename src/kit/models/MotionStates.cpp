/*
 * Turns the motions of a model into clips and enters them as states, under the motion's own name
 * and again for matching rows of the data. While a clip is built, it trades bone and shape names
 * for numbers in the lists of the shared AnimationStates, so one numbering serves all clips of the
 * model. Sampling then writes straight to those numbers in a pose.
 */
#include "kit/models/MotionStates.h"

#include <algorithm>

namespace {

using Track = art::Motion::Track;

// A known name keeps its number and a new one gets the next: from {"a", "b"}, "b" gives 1, and "c"
// gives 2 and is appended. The number is taken before push_back, which may move the list and leave
// found dangling. Numbers are bytes, so a list has room for 256 names.
uint8_t NumberIn(std::vector<std::string>& names, const std::string& name) {
    const auto found = std::ranges::find(names, name);
    const auto number = uint8_t(found - names.begin());
    if (found == names.end()) names.push_back(name);
    return number;
}

class MotionClip : public AnimationClip {
public:
    MotionClip(const art::Model& model, const art::Motion& motion, AnimationStates& states) {
        seconds = motion.seconds;
        loops = motion.loop;
        for (const art::Motion::Cue& cue : motion.cues) {
            // A cue is split at its first space: "play bell loud" gives "play" and "bell loud".
            // Without a space, find returns npos, which min cuts down to the length; the rest is
            // then empty instead of substr throwing.
            const size_t space = std::min(cue.call.find(' '), cue.call.size());
            events.push_back({cue.t, cue.call.substr(0, space),
                              cue.call.substr(std::min(space + 1, cue.call.size()))});
        }
        for (const Track& track : motion.tracks) {
            const bool isShape = track.of == Track::Weight;
            const uint8_t number =
                isShape ? NumberIn(states.shapes, track.shape) : NumberIn(states.bones, track.node);
            SetOf(track.of).set(number);
            // Keys of a turn count from the node's rest. Sample adds the two as angles before it
            // makes a quaternion of them.
            const Vec3 rest = model.nodes[size_t(model.Find(track.node))].turn;
            ways_.push_back({number, track.of, rest, track.keys});
        }
    }

    void Sample(float share, AnimationPose& pose) const override {
        for (const Way& way : ways_) {
            const Vec3 value = art::Sampled(way.keys, share, loops);
            switch (way.of) {
            case Track::Turn:
                pose.turn[way.number] = Turned(way.rest + value);
                break;
            case Track::At:
                pose.shift[way.number] = value;
                break;
            case Track::By:
                pose.stretch[way.number] = value;
                break;
            case Track::Weight:
                pose.shapes[way.number] = value.x;
                break;
            }
        }
    }

private:
    struct Way {
        uint8_t number; // of the bone or the blend shape
        Track::Of of;
        Vec3 rest;
        std::vector<art::Motion::Key> keys;
    };
    BoneSet& SetOf(Track::Of of) {
        return of == Track::Turn ? turned
               : of == Track::At ? shifted
               : of == Track::By ? stretched
                                 : shaped;
    }
    std::vector<Way> ways_;
};

} // namespace

std::shared_ptr<const AnimationStates> MotionStates(const art::Model& model,
                                                    const std::vector<art::State>& rows) {
    auto states = std::make_shared<AnimationStates>();
    for (const art::Motion& motion : model.motions) {
        const auto clip = std::make_shared<MotionClip>(model, motion, *states);
        states->Add({motion.name, AnimationLayer::Base, clip});
        // The slash makes the whole last part of the path count: "Obj/Cat" fits a model whose
        // first node is "Cat", "Obj/BlackCat" does not. Such states share the clip with the
        // motion's own.
        for (const art::State& row : rows)
            if (row.layer == "own" && row.clip == motion.name &&
                row.with.ends_with('/' + model.nodes[0].name))
                states->Add({row.name, AnimationLayer::Base, clip});
    }
    return states;
}
