/*
 * Puts a switch on a post with a volume to reach it from. The pieces of the town are listed when
 * the switch is made, so the town must be complete by then; using the switch destroys what is
 * listed.
 */
#include "scenes/proving/TestMeshMachi.h"

#include "core/controls/ActionSpot.h"
#include "engine/navigation/NavGround.h"
#include "kit/services/Volumes.h"
#include "props/Props.h"

namespace {

class TestMeshMachi : public ComponentOf<TestMeshMachi, ActionSpot> {
public:
    std::vector<Ref<Object>> Mesh_Machi;

    std::string Label() const override { return "prompt.TestMeshMachi"; }
    bool CanAct(const Object&) const override { return !Mesh_Machi.empty(); }
    void Act(Object&) override {
        // The exchange empties the list before anything is destroyed, so CanAct is false from then
        // on and the switch works once.
        for (const Ref<Object>& house : std::exchange(Mesh_Machi, {}))
            if (house) house->Destroy();
    }
};

// What one stands on stays.
bool IsGround(const Object& piece) {
    // Colliders stay only if they carry no NavSurface.
    return piece.name == "Land" || (piece.name == "Colliders" && !piece.Get<NavSurface>());
}

} // namespace

void AddTownRemoval(Object& place, Object& town) {
    Object& post = *AddProp(place, "Scene/SwitchSpeed");
    Object& reach = MakeVolume(post.AddChild("Reach", {0, 0, -0.9f}), {2, 2, 2.2f}, {0, 1, 0.3f});
    reach.Add<TestMeshMachi>([&](TestMeshMachi& its) {
        for (const auto& piece : town.Children())
            if (!IsGround(*piece)) its.Mesh_Machi.emplace_back(piece.get());
    });
}
