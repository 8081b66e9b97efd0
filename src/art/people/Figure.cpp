/*
 * Puts a whole person together: dressed body, head, hair, hats and other worn things, beard and
 * face, each in a mesh of the figure. Things on the head are first drawn in measures of an
 * ordinary head, where they can be fitted to skull and hair; only then are they moved to their
 * place on the skeleton and tied to the head bone. BuildFigure keeps this order, since hats decide
 * the room for hair, and hair decides where small things rest. RefreshFace redraws the face of a
 * finished figure, BuildWorn makes a single worn thing as a model, and TreeOf lists the nodes that
 * go with a figure.
 */
#include "art/people/Figure.h"

namespace art {

namespace {

constexpr Vec3 kChin{0, -0.062f, 0}; // heads grow up from here

constexpr Vec3 kFront{0, 0.088f, 0.170f}; // of worn things: where hoods are open
constexpr float kOverHood = 1.13f;        // what goes on top of them is so much wider behind it
constexpr float kRoundCrown = 0.04f;      // metres in which the hair lies flat

// Worn things are drawn in metres round the head joint of an adult; heads in measures of an
// ordinary head.
Mat4 WornFrame(float size) {
    // Read from the right: resizes about kFront, so that a wider copy keeps its front edge in
    // place, then shrinks by kBigHead about the chin. A point at kChin stays where it is when size
    // is 1.
    return Mat4::Scaling(Vec3{1 / kBigHead}) * Move(kChin * (kBigHead - 1)) * Move(kFront) *
           Mat4::Scaling(Vec3{size}) * Move(-kFront);
}
// The same shrinking for a height alone, with size 1.
float WornHeight(float y) { return (y + kChin.y * (kBigHead - 1)) / kBigHead; }

void Carry(Mesh& m, Bone bone) {
    // Overwrites the weights of the whole mesh, so it suits only meshes that hold nothing but the
    // head's things.
    for (Vertex& v : m.vertices) v.skin = {{bone, 0, 0, 0}, {255, 0, 0, 0}};
}
// From measures of an ordinary head to the figure's own space at rest. The vertices before first
// are left alone, which lets a head share a mesh with a body already in place.
void ResizeHead(const Figure& f, Mesh& m, size_t first = 0) {
    const Mat4 place = f.HeadPlace();
    for (size_t i = first; i < m.vertices.size(); ++i)
        m.vertices[i].pos = Apply(place, m.vertices[i].pos);
}

HatRoom RoomUnder(std::span<const Piece> hat) {
    HatRoom room;
    for (const Piece& p : hat) {
        // Without a second number the width is 9 metres, beyond anything on a head. Where several
        // pieces speak of the brim, the last one counts.
        if (p.verb == "covers")
            room.brim = WornHeight(p.Arg(0)), room.wide = (p.Arg(1, 9) + kRoundCrown) / kBigHead;
        if (p.verb == "ties") room.flat = true;
        if (p.verb == "hood")
            room.brim = WornHeight(p.Arg(0)), room.hood = true, room.bare = p.Has("bare");
    }
    return room;
}

// veil y half-width, y half-width ...: cloth laid over the lower face, in measures of an ordinary
// head
void DrawVeil(Mesh& m, const Hull& skull, const Piece& p, const Palette& colors) {
    constexpr uint32_t N = 6;
    m.Ink(colors(p.TintAt(0)), p.TintAt(0).surface);
    // Numbers come in pairs; an odd one at the end is ignored. Rows listed from top to bottom make
    // the triangles face outwards.
    const uint32_t first = uint32_t(m.vertices.size()), rows = uint32_t(p.numbers.size() / 2);
    for (uint32_t r = 0; r < rows; ++r)
        for (uint32_t i = 0; i <= N; ++i) {
            const float t = float(i) / N * 2 - 1,
                        edge = 1 - 0.75f * t * t * t * t; // bulges, and closes at the cheeks
            // With the usual lift of 0.012 the cloth stands off by 0.012 in the middle and 0.003
            // at the cheeks; the first and last rows lie closer, at 0.7 of that.
            const auto s =
                skull.At(t * p.Arg(r * 2 + 1), p.Arg(r * 2),
                         p.Get("lift", 0.012f) * edge * (r && r + 1 < rows ? 1.f : 0.7f));
            m.Put(s.pos, s.normal, m.color);
        }
    for (uint32_t r = 0; r + 1 < rows; ++r)
        for (uint32_t i = 0; i < N; ++i) {
            const uint32_t a = first + r * (N + 1) + i, b = a + N + 1;
            m.Tri(a, b, b + 1);
            m.Tri(a, b + 1, a + 1);
        }
}

void Wear(Mesh& m, const Hull& skull, std::span<const Piece> things, const Palette& colors,
          float size = 1) {
    // The shapes go through this frame when they are added. It is reset before the veils, which
    // are already in measures of the head, and before anything that is drawn into the mesh later.
    m.frame = WornFrame(size);
    Mesh plain;
    for (const Piece& p : things)
        if (p.shape) DrawShape(plain, p, colors);
    m.Add(plain);
    m.frame = {};
    for (const Piece& p : things)
        if (p.verb == "veil") DrawVeil(m, skull, p, colors);
}

// Ears, antlers and visors of a hood lie flat below the hat on top of it.
void Flatten(Mesh& hood, HatRoom room) {
    constexpr Vec3 kMiddle{0, 0.088f, -0.050f}; // nearly a ball
    constexpr float kRadius = 0.206f;
    const Vec3 middle = Apply(WornFrame(1), kMiddle);
    for (Vertex& v : hood.vertices) {
        // The distance from the middle in radii of the ball; kBigHead undoes the shrinking of
        // WornFrame. A vertex at 1.5 radii is divided by 1.5 and so lands on the ball, while those
        // inside keep their place.
        const float far = Length(v.pos - middle) * kBigHead / kRadius;
        if (far > 1 && room.Takes(v.pos, 0)) v.pos = middle + (v.pos - middle) / far;
    }
}

// rests x y z: these small things lie on the hair there, whatever its style.
void Settle(Mesh& m, std::span<const Piece> things, const Mesh& hair) {
    for (const Piece& p : things) {
        if (p.verb != "rests") continue;
        const Vec3 out = Apply(WornFrame(1), {p.Arg(0), p.Arg(1), p.Arg(2)}) - kHeadMiddle;
        // How far the hair reaches in that direction, relative to the point given. If it reaches
        // 0.11 where the point is at 0.10, the whole mesh grows by 1.1 about the middle of the
        // head. Hair and mesh must be in the same measures, so this comes before ResizeHead.
        const float far = Length(out), size = ReachOf(hair, out / far, 1.4f * far) / far;
        for (Vertex& v : m.vertices) v.pos = kHeadMiddle + (v.pos - kHeadMiddle) * size;
    }
}

void DrawHead(Figure& f, const Person& p, Color skin, bool bald, bool hasEars) {
    Mesh& m = f.body;
    std::span<const Ring> skull = f.skull.rings;
    // Leaves out the two topmost rings, which would only lie under the hair.
    if (!bald) skull = skull.first(skull.size() - 2); // hair hides the top
    m.Ink(skin, Surface::Satin).Loft(skull, p.detail == 2 ? 14 : p.detail ? 10 : 7, true);
    if (p.detail && hasEars)
        for (float s : {-1.f, 1.f})
            m.Ball({s * 0.121f, 0.030f, -0.012f}, {0.014f, 0.030f, 0.021f}, 5, 3);
    if (p.detail == 2)
        m.Ball(f.skull.At(0, -0.006f, -0.002f).pos, {0.0075f, 0.0065f, 0.010f}, 5, 3);
}

void DrawBeard(Figure& f, const Person& p) {
    Mesh& m = f.body;
    // Any beard has this moustache of two balls; from 2 on the full beard is added.
    for (float s : {-1.f, 1.f})
        m.Ink(p.hairColor)
            .Ball(f.skull.At(s * 0.016f, -0.022f, 0.002f).pos, {0.020f, 0.0085f, 0.014f}, 7, 4);
    if (p.beard < 2) return;
    constexpr int N = 10; // from ear to ear, thickest at the chin
    const uint32_t first = uint32_t(m.vertices.size());
    for (int i = 0; i <= N; ++i) {
        // t runs from ear to ear, and full is 1 at the chin and 0 at the ears. The beard thus
        // stands off by 0.020 at the chin and 0.010 at the ears, and hangs 0.034 and 0.020 below
        // that.
        const float t = float(i) / N * 2 - 1, a = std::abs(t), x = t * 0.112f, full = 1 - a * a;
        const auto in = f.skull.At(x * 0.86f, Blend(-0.052f, 0.030f, a * a * a), 0.001f),
                   mid = f.skull.At(x, Blend(-0.066f, 0.010f, a * a), 0.010f + 0.010f * full);
        m.Put(in.pos, in.normal, m.color);
        m.Put(mid.pos, mid.normal, m.color);
        m.Put(mid.pos + Vec3{0, -0.020f - 0.014f * full, -0.030f}, {t * 0.5f, -0.8f, 0.3f},
              m.color);
    }
    // Each step has three points: at the skin, outermost, and hanging below. They make two rows of
    // quads.
    for (uint32_t i = 0; i < N; ++i)
        for (uint32_t k : {0u, 1u}) {
            const uint32_t a = first + i * 3 + k, b = a + 3;
            m.Tri(a, a + 1, b + 1);
            m.Tri(a, b + 1, b);
        }
}

// Statues: everything takes one colour, lighter and darker as it was.
void Dip(Mesh& m, Color stone, Surface surface, float amount) {
    for (Vertex& v : m.vertices) {
        // The brightness of the old colour, 0..1, which shades the stone around 0.6: black gives
        // stone darkened by 0.30, white gives stone lightened by 0.24, and at 0.6 it is plain.
        const float light = 0.30f * float(v.color >> 16 & 255) / 255 +
                            0.59f * float(v.color >> 8 & 255) / 255 +
                            0.11f * float(v.color & 255) / 255;
        v.color = Mixed(v.color,
                        light < 0.6f ? Darker(stone, 0.5f * (0.6f - light))
                                     : Lighter(stone, 0.6f * (light - 0.6f)),
                        amount);
        v.surface = surface;
    }
}

} // namespace

size_t Figure::Triangles() const {
    size_t sum = 0;
    for (const Mesh* m : Meshes()) sum += m->Triangles();
    return sum;
}

Mat4 Figure::HeadPlace() const {
    // The chin is the fixed point: it goes to where the scaled body has it, and the head grows up
    // from there by its own scale.
    return Move(skeleton.rest[Head] + kChin * scale) * Mat4::Scaling(headScale) * Move(-kChin);
}

Mat4 WornPlace(float scale, float headScale) {
    // What HeadPlace does after WornFrame(1), but seen from the head joint. headScale is that of a
    // Figure, which contains kBigHead; hence the division.
    return Move(kChin * scale) * Mat4::Scaling(headScale / kBigHead) * Move(-kChin);
}

// The limbs' matrices have to come first, as the drapes' knots are numbered after them. No swings
// are passed, so the cloth hangs at rest.
std::vector<Mat4> SkinOf(const Figure& f, const Matrices& bones) {
    const auto limbs = SkinOf(f.skeleton, bones);
    std::vector<Mat4> skin = KnotsOf(f.skeleton, f.drapes, limbs);
    skin.insert(skin.begin(), limbs.begin(), limbs.end());
    return skin;
}

// Needs the skull, skin and scales that BuildFigure has set. Both meshes are replaced and start
// out in measures of an ordinary head, so they have to be moved and tied to the bone again each
// time.
void RefreshFace(const Person& p, Figure& f) {
    f.face = Mesh();
    f.pupil = Mesh();
    const FaceGround ground(f.skull);
    DrawFace(p.face, ground, p.mood, f.skin, f.face, p.detail > 0);
    DrawPupils(p.face, ground, p.mood, f.pupil, p.detail > 0);
    for (Mesh* m : {&f.face, &f.pupil}) {
        ResizeHead(f, *m);
        Carry(*m, Head);
    }
}

// A missing entry ends the building with an error that names the key.
static const auto& Found(const auto* thing, const std::string& key) {
    if (!thing) throw std::runtime_error("the wardrobe has no \"" + key + "\"");
    return *thing;
}

// Works on a copy of the palette. A thing's own dye replaces the first tint, and the colour chosen
// by the person goes over that; 0 stands for no choice.
static Palette Dyed(const std::vector<Piece>& thing, Palette colors, Color own) {
    for (const Piece& p : thing)
        if (p.verb == "dye") colors.dyes[Tint::First] = colors(p.TintAt(0));
    if (own) colors.dyes[Tint::First] = own;
    return colors;
}

Model BuildWorn(const Wardrobe& w, const std::string& key, Color dye) {
    const std::vector<Piece>& thing = Found(w.FindWorn(key), key);
    Mesh mesh;
    Wear(mesh, HeadHull({}), thing, Dyed(thing, {}, dye));
    Model v;
    // The part after the last slash. Without one, rfind gives npos, and adding 1 wraps to 0, which
    // takes the whole key.
    v.Root().name = key.substr(key.rfind('/') + 1);
    v.worn = true;
    for (const Piece& p : thing)
        if (p.verb == "fit") v.fit = p.at;
    // Undoes WornFrame, back to the metres in which the thing was drawn, and then goes into the
    // frame of its fit; so the fit must be found before.
    v.Root().plain.Add(mesh, Inverse(v.fit) * Move(kChin) * Mat4::Scaling(kBigHead) * Move(-kChin));
    const auto [lo, hi] = v.Extent();
    v.Root().Solid(hi - lo, (lo + hi) * 0.5f);
    return v;
}

Figure BuildFigure(const Wardrobe& w, const Person& p) {
    const Outfit& o = Found(w.FindOutfit(p.outfit), p.outfit);
    const Palette colors = o.ColorsOn(p.skin, p.hairColor, p.dyes, p.pattern);
    Figure f;
    f.skin = colors.dyes[Tint::Skin];
    // At 1.72 m both scales are 1. At 1.20 m the head gets about 0.86 and the body (1.20 - 0.22 *
    // 0.86) / 1.50, about 0.67. kBigHead is multiplied in only afterwards, so that it doesn't
    // shorten the body.
    f.headScale = std::pow(p.height / 1.72f, 0.42f);    // children have bigger heads
    f.scale = (p.height - 0.22f * f.headScale) / 1.50f; // exactly 1 for an adult
    f.headScale *= kBigHead;
    f.skeleton = AdultSkeleton(f.scale);
    f.skull = HeadHull(p.face);

    Clothes clothes = Dress({p.female, p.build, p.detail}, o.cut, o.details, o.extra,
                            o.PrintOf(p.pattern), colors);
    f.body = std::move(clothes.body);
    f.skirt = std::move(clothes.skirt);
    f.extra = std::move(clothes.extra);
    // Clothes are made for an adult. Meshes, joints and distances from the legs must shrink
    // together, or the cloth would swing about the wrong points.
    for (Mesh* m : {&f.body, &f.skirt, &f.extra})
        for (Vertex& v : m->vertices) v.pos *= f.scale;
    f.drapes = std::move(clothes.drapes);
    for (Drape& drape : f.drapes) {
        drape.offLegs *= f.scale;
        for (Vec3& joint : drape.strand.joints) joint *= f.scale;
    }

    // The order is that of wornDyes, and the accessory has to stay at index 2, which the loop
    // treats differently.
    const std::string* chosen[] = {&p.glasses, &p.mask, &p.accessory};
    Mesh* places[] = {&f.glasses, &f.mask, &f.accessory};
    static const std::vector<Piece> kNone;
    const std::vector<Piece>& hat = p.isHatOff ? kNone : o.hat;
    const HatRoom own = RoomUnder(hat);
    HatRoom room;
    for (int i = 0; i < 3; ++i) {
        if (chosen[i]->empty()) continue;
        if (o.hidesFace && !p.isHatOff) continue; // full heads leave no room
        if (i == 2 && p.isHatOff) continue;
        const std::vector<Piece>& thing = Found(w.FindWorn(*chosen[i]), *chosen[i]);
        Wear(*places[i], f.skull, thing, Dyed(thing, colors, p.wornDyes[size_t(i)]),
             i == 2 && own.hood ? kOverHood : 1);
        if (i == 2) room = RoomUnder(thing);
    }
    if (!o.head.empty()) // a mask bulges over the muzzle
        for (Vertex& v : f.mask.vertices) {
            // Only the front moves: nothing up to z 0.06, and from 0.10 on the full 0.026 forwards
            // and 30 percent wider.
            const float front = Ramp(0.06f, 0.10f, v.pos.z);
            v.pos += Vec3{0.3f * v.pos.x, 0, 0.026f} * front;
        }
    // All goes on top of a hood, and ribbons with each other. Else what is chosen wins.
    const bool areSmall = own.brim > 8 && room.brim > 8;
    // An ordinary hat gives way to a chosen accessory, and then the room for hair is the
    // accessory's. A brim above 8 metres means that nothing is covered.
    if (own.hood || areSmall || f.accessory.vertices.empty()) {
        Wear(f.hat, f.skull, hat, colors);
        if (own.hood && !own.bare && room.IsCovered()) Flatten(f.hat, room);
        if (own.IsCovered()) room = own;
        room.flat = room.flat || own.flat;
        room.bare = room.bare || (o.hidesHair && !p.isHatOff);
    }
    // If found, this replaces the room worked out above; unlike the other things, it may be
    // missing without an error.
    if (const std::vector<Piece>* put = w.FindWorn(p.under)) room = RoomUnder(*put);
    if (p.mask.empty()) Wear(f.ownMask, f.skull, o.mask, colors);

    const std::vector<Piece>& style = o.head.empty() ? Found(w.FindHair(p.hair), p.hair) : kNone;
    // Hair is cut to the room, so hats and accessories must be settled by now. The joints of its
    // tresses are moved here, since ResizeHead moves only vertices.
    f.tresses = DrawHair(f.hair, style, colors, room, p.detail == 0);
    for (Tress& tress : f.tresses)
        for (Vec3& joint : tress.strand.joints) joint = Apply(f.HeadPlace(), joint);

    // Needs the finished hair, and all of it still in measures of the head.
    Settle(f.hat, hat, f.hair);
    if (const std::vector<Piece>* worn = w.FindWorn(p.accessory); worn && !own.hood)
        Settle(f.accessory, *worn, f.hair.vertices.empty() ? f.hat : f.hair); // or on a wig

    // The head is added to the body's mesh. From this vertex on it is resized and tied to the head
    // bone; the clothed body before it keeps its own weights.
    const size_t below = f.body.vertices.size();
    // style may be empty, as with an animal's head; the test for hair comes first so that style[0]
    // isn't read then.
    DrawHead(f, p, f.skin, f.hair.vertices.empty() || style[0].verb != "cap",
             o.head.empty() && (!room.hood || room.bare)); // animals bring their own
    if (p.beard) DrawBeard(f, p);
    Wear(f.body, f.skull, o.head, colors);
    ResizeHead(f, f.body, below);
    for (size_t i = below; i < f.body.vertices.size(); ++i)
        f.body.vertices[i].skin = {{Head, 0, 0, 0}, {255, 0, 0, 0}};
    for (Mesh* m : {&f.hair, &f.hat, &f.ownMask, &f.glasses, &f.mask, &f.accessory}) {
        ResizeHead(f, *m);
        Carry(*m, Head);
    }
    RefreshFace(p, f);
    // Comes last, as it colours what is there, the fresh face included. The meshes belong to f,
    // which isn't const, so the cast is allowed.
    if (o.dip > 0)
        for (const Mesh* m : f.Meshes())
            Dip(const_cast<Mesh&>(*m), colors.dyes[Tint::First], o.cut.top.surface, o.dip);
    return f;
}

std::vector<TreeNode> TreeOf(const Person& p, const Figure& f) {
    // Parents are given as indices into this list, so a node must be added before its children.
    std::vector<TreeNode> tree{{"Mesh", -1, {}}, {"Body", 0, {}}};
    if (p.female) tree.push_back({"Skirt", 0, {}}); // a man's kimono or coat goes into his Body
    auto add = [&](const char* name, int parent, Vec3 at, float scale = 1) {
        tree.push_back({name, parent, at, scale});
        return int(tree.size()) - 1;
    };
    const int centre = add("center", add("root", -1, {}), {});
    int node[BoneCount];
    // Each bone looks up its parent's node, so parents have to come before children in the order
    // of bones. Places are relative to the parent; the hips' is taken as it is.
    for (int b = 0; b < BoneCount; ++b)
        node[b] = add(kBoneName[b], b == Hips ? centre : node[kParent[b]],
                      f.skeleton.rest[size_t(b)] -
                          (b == Hips ? Vec3{0} : f.skeleton.rest[size_t(kParent[b])]));
    // The face's own frame is larger than the world's, so that things placed on an ordinary head
    // (front z 0.10, crown y 0.12 to 0.17) sit right on this big one.
    const float big = f.headScale / kBigHead;
    const int face = add("face", node[Head], Vec3{0, 0.05f, 0} * big, kFaceNode * big);
    add("pupil", face, {});
    add("Hair_hnum0", face, {});
    for (float s : {-1.f, 1.f})
        add(s < 0 ? "eyes" : "eye_R_", node[Head], Vec3{s * 0.063f, 0.054f, 0.150f} * big);
    return tree;
}

} // namespace art
