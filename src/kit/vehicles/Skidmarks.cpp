/*
 * Draws the trails of all sliding wheels as one mesh. Each WheelSkidmarks adds a mark at every
 * step while its wheel slides and remembers the index it gets back, which links the next mark to
 * it. Skidmarks keeps a limited number of marks, joins linked ones into flat strips, and builds
 * the mesh anew only after a mark was added.
 */
#include "kit/vehicles/Skidmarks.h"

#include "engine/Game.h"
#include "engine/objects/OneOfScene.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "engine/render/MeshRenderer.h"

namespace {

constexpr Color kRubber = 0x24242a;
constexpr float kDarkest = 0.75f;  // that a mark makes the ground
constexpr float kShortest = 0.05f; // metres: a wheel that trembles on the spot leaves no trail

// Soft at its edges; from top to bottom it gets darker.
std::shared_ptr<const TextureData> Rubbed() {
    auto picture = std::make_shared<TextureData>();
    picture->width = picture->height = 16;
    for (int y = 0; y < 16; ++y)
        for (int x = 0; x < 16; ++x) {
            const float edge = Ramp(0, 0.25f, 0.5f - std::abs((float(x) + 0.5f) / 16 - 0.5f));
            // Only the alpha varies: the bottom row reaches 255 * 0.75, about 191, away from the
            // edges.
            const float shade = edge * float(y) / 15 * kDarkest;
            picture->rgba.insert(picture->rgba.end(), {255, 255, 255, uint8_t(255 * shade)});
        }
    return picture;
}

} // namespace

Skidmarks& Skidmarks::OfScene() { return OneOfScene<Skidmarks>("Skidmarks"); }

void Skidmarks::Created() {
    skidmarks_.resize(size_t(maxMarks));
    renderer_ = object->Add<MeshRenderer>([](MeshRenderer& renderer) {
        const auto material = std::make_shared<Material>("Skidmarks", Look::Unlit);
        material->Set("_MainTex", Rubbed());
        renderer.SetMaterial(material);
        renderer.CastsShadow = false;
    });
}

int Skidmarks::AddSkidMark(Vec3 pos, Vec3 normal, float intensity, int lastIndex) {
    if (intensity < 0) return -1;
    // Gives back the old index, so the distance keeps counting from the same mark and slow sliding
    // still adds up to a new one.
    if (lastIndex != -1 && Distance(At(lastIndex).pos, pos + normal * groundOffset) < kShortest)
        return lastIndex;
    markSection& mark = At(numMarks);
    mark = {pos + normal * groundOffset, normal, {}, {}, std::min(intensity, 1.f), lastIndex};
    mark.posl = mark.posr = mark.pos;
    if (lastIndex != -1) {
        markSection& last = At(lastIndex);
        const Vec3 side = Normalize(Cross(mark.pos - last.pos, normal)) * (markWidth / 2);
        mark.posl += side;
        mark.posr -= side;
        // The first mark of a trail had no direction yet and both its edges lay on its middle; the
        // second mark gives it a width.
        if (last.lastIndex == -1) {
            last.posl = last.pos + side;
            last.posr = last.pos - side;
        }
    }
    updated_ = true;
    // Counts on past maxMarks, so an index also tells how old a mark is.
    return numMarks++;
}

void Skidmarks::LateFrame() {
    if (!std::exchange(updated_, false)) return;
    auto mesh = std::make_shared<MeshData>();
    const auto add = [&](Vec3 pos, const markSection& mark, float across) {
        // Aims at the middle of a row of the picture: intensity 0 gives 0.5 / 16, the clear top
        // row, and 1 gives 15.5 / 16, the darkest.
        const Vec2 uv{across, (0.5f + 15 * mark.intensity) / 16};
        mesh->vertices.push_back({pos, mark.normal, kRubber, Surface::Ink, {}, uv});
    };
    for (const markSection& mark : skidmarks_) {
        // Skips the start of a trail and marks whose predecessor may have been overwritten. With
        // maxMarks 100 and numMarks 250, a link to 150 or below is not drawn.
        if (mark.lastIndex < 0 || mark.lastIndex <= numMarks - maxMarks) continue;
        const markSection& last = At(mark.lastIndex);
        const auto first = uint32_t(mesh->vertices.size());
        add(last.posl, last, 0.03f);
        add(last.posr, last, 0.97f);
        add(mark.posl, mark, 0.03f);
        add(mark.posr, mark, 0.97f);
        for (const uint32_t corner : {0, 2, 1, 2, 3, 1})
            mesh->lists[MeshData::Both].push_back(first + corner);
    }
    renderer_->SetMesh(std::move(mesh));
}

void WheelSkidmarks::Step() {
    if (!wheel_) wheel_ = object->Get<Wheel>();
    const Wheel* wheel = wheel_.Get();
    const float slip = wheel ? std::abs(wheel->Hit().sidewaysSlip) : 0;
    if (slip <= startSlipValue) {
        // Ends the trail, so the next slide starts a new one instead of being joined to this one.
        lastSkidmark_ = -1;
        return;
    }
    const Wheel::Ground& ground = wheel->Hit();
    // Two steps' worth of travel: at 20 metres a second and steps of 0.02 seconds the mark lies
    // 0.8 metres ahead of the contact.
    const Vec3 ahead = wheel->Body()->Velocity() * (2 * Game::Instance().time.StepSeconds);
    if (!skidmarks_) skidmarks_ = Skidmarks::OfScene();
    // Half the slip is the intensity, which AddSkidMark caps at 1, so a slip of 2 is already the
    // darkest.
    lastSkidmark_ =
        skidmarks_->AddSkidMark(ground.point + ahead, ground.normal, slip * 0.5f, lastSkidmark_);
}
