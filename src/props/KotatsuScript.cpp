/*
 * Raises the hem of a cloth where somebody sits. Started turns the seats into directions and hands
 * them to one Shaper that all renderers share; Frame then moves each seat's weight towards its
 * goal. A seat has the same index in sitObjs, in lifts_ and among the shapes, so the list must not
 * shrink or change its order after Started.
 */
#include "props/KotatsuScript.h"

#include "actions/SitObject.h"
#include "engine/Game.h"
#include "engine/render/MeshRenderer.h"

namespace {

constexpr float kQuick = 250; // of the whole lift, in a second

// Metres: how high the hem comes, where it lies, and how wide a lap is.
constexpr float kLap = 0.16f, kInside = 0.6f, kHem = 0.9f, kWide = 0.5f;

float Between(float from, float to, float at) {
    return std::clamp((at - from) / (to - from), 0.f, 1.f);
}

// Lifts the cloth at one side or several.
class Lifted : public Shaper {
public:
    // The names stay blank, but there has to be one for each way, as shapes are set by index.
    explicit Lifted(std::vector<Vec3> ways) : ways_(std::move(ways)), names_(ways_.size()) {}
    std::span<const std::string> Names() const override { return names_; }
    void Shape(std::span<const float> weights, MeshData& out) const override {
        const auto lift = [&](Vec3& at) {
            for (size_t i = 0; i < ways_.size(); ++i) Lift(at, ways_[i], weights[i] / 100);
        };
        for (Vertex& vertex : out.vertices) lift(vertex.pos);
        for (TightVertex& vertex : out.tight) lift(vertex.pos);
    }

private:
    static void Lift(Vec3& at, Vec3 way, float share) {
        // The distance from the line between the table's middle and the seat. At full weight a
        // point 0.75 along and 0.25 across rises by 0.16 * 0.5 * 0.5 = 0.04; behind the middle
        // nothing moves.
        const float along = Dot(at, way), across = std::abs(at.x * way.z - at.z * way.x);
        at.y += kLap * share * Between(kInside, kHem, along) * (1 - Between(0, kWide, across));
    }

    std::vector<Vec3> ways_; // to the seats
    std::vector<std::string> names_;
};

} // namespace

void KotatsuScript::Started() {
    std::vector<Vec3> ways;
    for (const Ref<SitObject>& seat : sitObjs)
        ways.push_back(Normalize(Level(object->ToLocal(seat->object->Position()))));
    // No goal from 0 to 100 equals -1, so Frame also sets the shapes of seats that are free from
    // the start.
    lifts_.assign(ways.size(), -1);
    const auto lifted = std::make_shared<Lifted>(std::move(ways));
    for (MeshRenderer* cloth : object->GetAll<MeshRenderer>()) cloth->SetShaper(lifted);
}

void KotatsuScript::Frame() {
    const float most = kQuick * Game::Instance().time.Delta;
    for (size_t i = 0; i < lifts_.size(); ++i) {
        // A seat that is gone counts as free.
        const float goal = sitObjs[i] && sitObjs[i]->isSitting() ? Max : Min;
        if (lifts_[i] == goal) continue;
        // From 16 to 100 it takes 84 / 250, about a third of a second.
        lifts_[i] = Approach(lifts_[i], goal, most);
        for (MeshRenderer* cloth : object->GetAll<MeshRenderer>()) cloth->SetShape(i, lifts_[i]);
    }
}
