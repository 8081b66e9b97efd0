// A prop, a machine, a creature: a tree of named nodes with meshes, colliders, blend shapes and
// short motions. A node is named like the field or the exact name that the game looks for
// ("HeadLamp", "SitPoints[1]"), so that a template can be wired by name.
#pragma once
#include "art/shapes/Mesh.h"

#include <deque>
#include <string>
#include <string_view>
#include <utility>

namespace art {

struct Collider {
    enum Kind : uint8_t { Box, Ball, Pill, Hull } kind = Box; // Hull: the node's own triangles
    Vec3 at{0}, turn{0};                                      // its middle, and Euler angles
    Vec3 size{0};      // box: width, height, depth; ball: radius; pill: radius, height
    bool zone = false; // a trigger
};

struct Label { // words printed on a strip of quads in Node::plain
    std::string text;
    Color ink, ground;
    float width, height;
    uint32_t first, count; // its vertices; their uv is 0..1 until a LabelSheet has painted it
};

struct BlendShape { // a blend shape of Node::plain
    std::string name;
    std::vector<Vec3> to; // where its vertices are at weight 100
};

struct Node {
    std::string name;
    int parent = -1; // in Model::nodes; parents come first
    Vec3 at{0}, turn{0}, by{1};
    bool hidden = false;    // starts switched off
    Mesh plain, dye, clear; // fixed colours; one colour, the player's; see-through
    std::vector<Collider> colliders;
    std::vector<Label> labels;
    std::vector<std::pair<std::string, std::string>>
        notes; // what the game should know: "wheel" "steer"
    std::vector<BlendShape> shapes;

    Node& Solid(Vec3 size, Vec3 middle); // colliders
    Node& Zone(Vec3 size, Vec3 middle);
    Node& Note(std::string key, std::string words = {}) {
        return notes.emplace_back(std::move(key), std::move(words)), *this;
    }
};

struct Motion {
    struct Key {
        float t;
        Vec3 v;
    };
    struct Track {
        std::string node;
        enum Of : uint8_t {
            Turn,
            At,
            By,
            Weight
        } of; // angles and shifts come on top of the node's own
        std::string shape;
        std::vector<Key> keys;
    };
    struct Cue { // a clip event: an operation of a component, perhaps with a number
        float t;
        std::string call;
    };
    std::string name;
    float seconds = 1;
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<Cue> cues;
};
// One motion a paragraph: "wave 1.2 loop", then indented lines "Arm turn 0 0 0 0  .5 0 0 40" (time
// 0..1, x y z), "Body at ...", "Lid by ...", "Lid :open 0 0  1 100" (a shape's weight) and "! .5
// AttackSwitch 1" (an event).
std::vector<Motion> ParseMotions(std::string_view text);
Vec3 Sampled(const std::vector<Motion::Key>& keys, float t,
             bool loop); // a smooth curve through the keys

struct Model {
    std::deque<Node>
        nodes; // nodes[0] is the thing itself; references stay valid while nodes are added
    std::vector<int> bones; // what Skin::bone means: nodes. Empty when nothing is skinned
    int skinned = -1;       // the node whose meshes they move
    std::vector<Motion> motions;
    bool worn = false; // drawn round a head that looks along +z ...
    Mat4 fit;          // ... and set down at this place on it, where the game's tables put it

    Model() : nodes(1) {}
    Node& Part(std::string name, Vec3 at = {0}, std::string_view parent = {},
               Vec3 turn = {0});             // no parent: the root
    Node& operator[](std::string_view name); // throws when there is none
    int Find(std::string_view name) const;   // -1 when there is none
    Node& Root() { return nodes[0]; }
    void Moves(std::string_view text) {
        for (Motion& m : ParseMotions(text)) motions.push_back(std::move(m));
    }

    void Weld(); // one solid mesh, moved by the nodes that had its parts: drawn in one go

    struct Pose { // what a motion changes, node by node
        explicit Pose(size_t nodes = 0) : turn(nodes), at(nodes), by(nodes, Vec3{1}) {}
        std::vector<Vec3> turn, at, by;
        std::vector<std::pair<int, std::pair<std::string, float>>> weights;
    };
    Pose PoseAt(const Motion& m, float t) const;
    std::vector<Mat4>
    World(const Pose* pose = nullptr) const; // every node's place, relative to the root's parent
    std::vector<Mat4>
    Skin(const std::vector<Mat4>& world) const; // one a bone, in the skinned node's space
    std::vector<Vec3> Points() const;           // every vertex that is not hidden
    std::pair<Vec3, Vec3> Extent() const;       // lowest and highest corner of them
    size_t Triangles() const;
};
Mat4 PlaceOf(const Node& n);

} // namespace art
