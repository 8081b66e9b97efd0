/*
 * Builds a frame with a mat, a rope that turns at the beam and a sack hanging from the rope. The
 * component on the sack turns the rope by a sine of the time passed, so the sack moves as the
 * rope's child and not by forces. When it touches somebody who can go limp, the same clock tells
 * which way it is swinging and so which way to throw.
 */
#include "scenes/proving/SwingingSack.h"

#include "art/shapes/Palette.h"
#include "characters/RagdollGenerater.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/navigation/NavGround.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/characters/items/Impact.h"
#include "scenes/Content.h"

using art::Mesh;
namespace pal = art::pal;

namespace {

// Hanging straight down, the sack has its middle 4.2 - 3.1 = 1.1 above the ground and its lower
// end at 0.55.
constexpr float kBeam = 4.2f, kRope = 3.1f; // metres: its height, and from there to the sack
constexpr float kSwing = 42, kPeriod = 3.6f;
constexpr float kRadius = 0.42f, kHeight = 1.1f;
constexpr float kDownSeconds = 2.5f;
constexpr Vec3 kThrow{2.2f, 2.2f, 0}; // metres a second, the way it swings

Mesh Frame() {
    Mesh m;
    constexpr float wide = 1.5f, foot = 1.2f;
    for (const float z : {-wide, wide}) {
        for (const float x : {-foot, foot})
            m.Ink(pal::kRoofTeal, Surface::Satin).Rod({x, 0, z}, {0, kBeam, z}, 0.08f, 0.07f);
        m.Ink(pal::kGold, Surface::Satin).Ball({0, kBeam, z}, Vec3{0.13f}, 12, 8);
    }
    m.Ink(pal::kRoofTeal, Surface::Satin).Rod({0, kBeam, -wide}, {0, kBeam, wide}, 0.07f, 0.07f);
    return m;
}

Mesh Mat() {
    Mesh m;
    // Six strips from x = -3 to 3. For a negative odd i the remainder is -1, which still picks
    // rose.
    for (int i = -3; i < 3; ++i)
        m.Ink(i % 2 ? pal::kRose : pal::kCream)
            .RoundBox({float(i), 0, -1.1f}, {float(i + 1), 0.06f, 1.1f}, 0.03f);
    return m;
}

Mesh RopeMesh() {
    Mesh m;
    // The origin is at the beam, where the rope turns. It ends at 0.55 - 3.1 = -2.55, just at the
    // top of the sack.
    m.Ink(pal::kPaleWood).Rod({0, 0, 0}, {0, kHeight / 2 - kRope, 0}, 0.03f, 0.03f);
    return m;
}

// With a face to each side.
Mesh SackMesh() {
    Mesh m;
    const float half = kHeight / 2;
    const art::Ring rings[] = {art::FlatRing({0, -half, 0}, 0.2f, 0.2f),
                               art::FlatRing({0, -half * 0.8f, 0}, 0.38f, 0.38f),
                               art::FlatRing({0, -half * 0.3f, 0}, kRadius, kRadius),
                               art::FlatRing({0, half * 0.3f, 0}, 0.4f, 0.4f),
                               art::FlatRing({0, half * 0.75f, 0}, 0.28f, 0.28f, pal::kGold),
                               art::FlatRing({0, half * 0.85f, 0}, 0.1f, 0.1f, pal::kBlossom),
                               art::FlatRing({0, half, 0}, 0.17f, 0.17f)};
    m.Ink(pal::kBlossom).Loft(rings, 18, true, true);
    for (const float side : {-1.f, 1.f}) {
        for (const float z : {-0.13f, 0.13f}) {
            m.Ink(pal::kTile, Surface::Gloss)
                .Ball({side * 0.385f, 0.02f, z}, {0.03f, 0.055f, 0.04f}, 10, 6);
            m.Ink(pal::kBlossomDeep)
                .Ball({side * 0.37f, -0.11f, z * 1.65f}, {0.03f, 0.03f, 0.05f}, 10, 6);
        }
        std::vector<Vec3> smile;
        for (int i = -3; i <= 3; ++i) {
            const float z = 0.027f * float(i);
            // A parabola: the middle of the mouth lies at -0.15, and the ends, at z = 0.081 to
            // either side, come up to about -0.11.
            smile.push_back({side * 0.418f, -0.15f + 6 * z * z, z});
        }
        m.Ink(pal::kTile).Tube(smile, 0.012f);
    }
    return m;
}

} // namespace

void SwingingSack::Step() {
    seconds_ += Game::Instance().time.StepSeconds;
    // Starts in the middle, reaches 42 degrees towards +x after 0.9 seconds, and is back in the
    // middle after 1.8, now on its way to -x.
    Rope->SetLocalAngles({0, 0, kSwing * std::sin(2 * kPi * seconds_ / kPeriod)});
}

void SwingingSack::CollisionEnter(const Collision& collision) {
    auto* somebody = collision.other.object->GetAbove<RagdollGenerater>();
    // Whoever is limp already is left alone, or each further touch would throw them again.
    if (!somebody || somebody->isRagDoll) return;
    // The cosine is the slope of the sine in Step, so its sign is the direction of the swing. Both
    // must use the same period.
    const float way = std::cos(2 * kPi * seconds_ / kPeriod) < 0 ? -1.f : 1.f;
    somebody->RagdollON(kDownSeconds);
    // Turned by the frame, which stands still. The rope's own rotation would tilt the throw by up
    // to 42 degrees.
    somebody->Throw(Rope->Parent()->Rotation() * Vec3{way * kThrow.x, kThrow.y, 0});
    ShowEffect("Effect/Stars", collision.point, collision.normal);
    Game::Instance().audio.PlayAt("Sound_Res/quick transitionsPoka", collision.point);
}

void AddSwingingSack(Object& plaza, Content& content, Vec3 at) {
    Object& frame = plaza.AddChild("Sack frame", at);
    content.models.AddSolidMesh(frame, Frame());
    content.models.AddSolidMesh(frame.AddChild("Mat"), Mat());
    Object& rope = frame.AddChild("Rope", {0, kBeam, 0});
    // Rope and sack are not static, because Step moves them; the frame and the mat stay where they
    // are.
    content.models.AddMesh(rope, RopeMesh()).IsStatic = false;
    Object& sack = rope.AddChild("Sack", {0, -kRope, 0});
    sack.SetLayer(Layer::LooseProp); // the view does not flinch at it
    content.models.AddMesh(sack, SackMesh()).IsStatic = false;
    sack.Add<CapsuleCollider>([](CapsuleCollider& shape) {
        shape.Radius = kRadius;
        shape.Height = kHeight;
    });
    sack.Add<NavSurface>().Area = NavSurface::kLeftOut;
    // Rope is used without a check in every step, so it has to be set as soon as the component is
    // there.
    sack.Add<SwingingSack>().Rope = rope;
}
