/*
 * Fills a box of air with copies of one petal and works out every petal's place afresh from the
 * time and a row of dice. Nothing is stored per petal: a petal is known by its place among the
 * children, so the ground object must hold petals and nothing else.
 */
#include "scenes/title/FallingPetals.h"

#include "art/shapes/Palette.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/MeshRenderer.h"
#include "kit/models/Models.h"

namespace {

constexpr int kCount = 170;
constexpr Vec3 kCorner{-6, 0, 1.5f}, kAir{12, 5.5f, 12}; // the box that they never leave
constexpr Vec3 kWind{-0.45f, -0.55f, 0};                 // metres a second

class FallingPetals : public ComponentOf<FallingPetals> {
public:
    void Frame() override;

private:
    float time_ = 0;
};

// Brings a value into 0 up to size, negative ones too: -1 in a size of 12 gives -1 + 12 = 11.
float Wrapped(float at, float size) { return at - size * std::floor(at / size); }

void FallingPetals::Frame() {
    time_ += Game::Instance().time.Delta;
    // Four throws belong to each petal. One more, or one skipped for some petal, would shift the
    // ways of all that follow.
    Random dice; // the same in every frame: each petal keeps its ways
    for (const auto& petal : object->Children()) {
        const float time = (time_ + dice.Range(0.f, 100.f)) * dice.Range(0.7f, 1.3f);
        const float x = dice.Unit() * kAir.x + kWind.x * time + 0.25f * std::sin(1.7f * time);
        // The sway is added before wrapping, so it can't carry a petal out of the box. At a pace
        // of 1 a petal falls the 5.5 m in 10 seconds and then starts again at the top.
        const Vec3 at{Wrapped(x, kAir.x), Wrapped(kWind.y * time, kAir.y), dice.Unit() * kAir.z};
        petal->SetLocalPose(kCorner + at, Turned(Vec3{130, 70, 45} * time));
    }
}

// With a notch at its tip, and a paler back.
art::Mesh Petal() {
    std::vector<Vec3> rim = {{0, 0.036f, 0},       {0.014f, 0.046f, 0}, {0.03f, 0.022f, 0},
                             {0.024f, -0.016f, 0}, {0, -0.044f, 0},     {-0.024f, -0.016f, 0},
                             {-0.03f, 0.022f, 0},  {-0.014f, 0.046f, 0}};
    art::Mesh mesh;
    mesh.Ink(art::pal::kBlossom, Surface::Ink).Fan(rim);
    // Turning round all but the first point reverses the winding, so the second fan faces the
    // other way.
    std::reverse(rim.begin() + 1, rim.end());
    mesh.Ink(0xffe2ec, Surface::Ink).Fan(rim);
    return mesh;
}

} // namespace

void AddFallingPetals(Object& ground, Models& models) {
    Object& first = ground.AddChild("Petal");
    MeshRenderer& look = models.AddMesh(first, Petal());
    look.IsStatic = look.CastsShadow = false;
    // Counts from 1 because the first petal is one of the 170. Its look is set before this, so
    // that the copies take it over.
    for (int i = 1; i < kCount; ++i) Game::Instance().world.Copy(first, {.parent = &ground});
    ground.Add<FallingPetals>();
}
