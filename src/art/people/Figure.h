// One parametric builder for everybody: pupils, townspeople, small children, and all that they
// wear.
#pragma once
#include "art/people/Drapes.h"
#include "art/people/Face.h"
#include "art/people/Hair.h"
#include "art/people/Recipe.h"
#include "art/people/Wardrobe.h"
#include "art/shapes/Model.h"

namespace art {

constexpr float kBigHead = 1.26f; // the style: heads are this much too large

struct Person {
    bool female = false;
    float height = 1.72f; // 1.72 adult, 1.60 pupil, 1.10 small child
    float build = 0;      // -1 thin .. 1 stout
    Color skin = 0xffd8c4, hairColor = 0x3a2a26;
    FaceLook face;
    Expression mood;
    std::string hair = "short", outfit = "hoodie"; // keys of the wardrobe
    std::string glasses, mask, accessory;          // keys, or nothing
    std::array<Color, 4> dyes{};                   // of the outfit; 0: its own
    std::array<Color, 3> wornDyes{};               // of glasses, mask, accessory; 0: their own
    int pattern = 0;
    bool isHatOff = false; // whichever they wear
    std::string under;     // key of what somebody has put on their head since: hair makes room
    int beard = 0;         // 1 moustache, 2 full
    int detail = 2;        // 2 near, 1 middle, 0 far away
};

struct Figure {                          // all in the T-pose, feet at the origin
    Mesh body, skirt, hair, face, pupil; // apart, because the game's tree wants them so
    Mesh hat, ownMask, extra;            // what the outfit brings for the head and the back
    Mesh glasses, mask, accessory;       // chosen things
    std::vector<Tress> tresses;          // of the hair
    std::vector<Drape> drapes;           // of the clothes
    Skeleton skeleton;
    float scale = 1, headScale = 1; // of the body; of the head, about the head joint
    Color skin = 0;
    Hull skull;
    std::vector<const Mesh*> Meshes() const {
        return {&body,    &skirt, &hair,      &hat,  &ownMask, &extra,
                &glasses, &mask,  &accessory, &face, &pupil};
    }
    size_t Triangles() const;
    Mat4 HeadPlace() const; // from the measures in which faces are drawn to the figure's
};
Figure BuildFigure(const Wardrobe& w, const Person& p);
std::vector<Mat4> SkinOf(const Figure& f, const Matrices& bones); // all that its vertices count
// A worn thing by itself: the game's tables put it on a head.
Model BuildWorn(const Wardrobe& w, const std::string& key, Color dye = 0);
void RefreshFace(const Person& p, Figure& f); // after a change of p.mood

// From where worn things are drawn to the head bone of somebody of these sizes.
Mat4 WornPlace(float scale, float headScale);

struct TreeNode {
    const char* name;
    int parent;
    Vec3 at;
    float scale = 1;
};                                 // parent: index in the list; at: local position
constexpr float kFaceNode = 1.65f; // the scale of the tree's "face", on an adult
std::vector<TreeNode> TreeOf(const Person& p, const Figure& f); // the object tree the game expects

} // namespace art
