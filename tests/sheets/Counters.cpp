// Goes before everybody who stands behind a counter, at all hours, and names those with whom one
// can neither talk nor trade there. There should be nobody.
//   build/release/tests/Counters [first hour] [last hour]
#include "LivingTown.h"
#include "art/town/Town.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Townscape.h"
#include "world/areas/EnterTriggerResources.h"
#include "world/background/GuestPlace.h"

#include <cstdio>
#include <cstdlib>
#include <set>

namespace {

// Sends the player round to everybody at a counter and counts those who offer neither Talk nor
// Buy. The constructor gathers the posts once, from the town's counters, the guest areas and the
// usual places of characters outside classrooms. For each hour Go stands the player at each post,
// lets Near find who is there, and has Visit step before them to ask the controls. The count is of
// failures, so somebody who fails at three hours adds three.
class Round {
public:
    Round() {
        for (const art::town::Spot& counter : art::town::Build(TownTexts()).counters)
            posts_.push_back(counter.at - Turned({0, counter.yaw, 0}) * Vec3{0, 0, 0.8f});
        for (const auto* area : game_.world.FindAll<EnterTriggerResources>())
            if (area->object->name.starts_with("Guests_"))
                posts_.insert(posts_.end(), area->Pos.begin(), area->Pos.end());
        for (const auto* who : game_.world.FindAll<CharacterStatus>(Among::All))
            if (!who->ClassRoom && who->DefaultPoint)
                posts_.push_back(who->DefaultPoint->Position());
    }
    void Go(int hour) {
        game_.JumpTo("Mon " + std::to_string(hour) + ":10");
        // Posts can lie close together and a body can have several colliders, so this keeps each
        // one to a single visit an hour.
        std::set<const Object*> met;
        for (const Vec3 post : posts_) {
            // A few frames at the post let the place react to the player before Near looks round.
            Put(post + Vec3{0, 0.1f, 0}, 0, 8);
            for (const Object* one : Near(post))
                if (met.insert(one).second) Visit(*one, hour);
        }
        std::fflush(stdout);
    }
    int Count() const { return count_; }

private:
    void Put(Vec3 at, float yaw, int frames) {
        auto& player = *System().m_Character->Get<CharacterController>();
        player.SetPosition(at);
        player.SetRotation(Turned({0, yaw, 0}));
        // Movement left over from the last place would carry the player off the new one, and the
        // camera has to jump along instead of gliding after.
        player.StopMovement();
        System().cameras->m_CameraController->ImmediatePosition();
        for (int i = 0; i < frames; ++i) game_.Advance(1 / 30.f);
    }
    std::vector<Object*> Near(Vec3 post) const {
        std::vector<Object*> all;
        // People share the layer of the player, who must be ignored or would be found at each
        // post.
        for (const Collider* body : game_.physics.OverlapSphere(
                 post + Vec3{0, 0.8f, 0}, 1.5f,
                 {.mask = Layer::Bit(Layer::Player), .ignore = System().m_Character.Get()}))
            all.push_back(body->object.Get());
        return all;
    }
    // The nearest place beyond the counter, if there is one, and no wall.
    std::optional<Vec3> Before(const Object& keeper) const {
        bool isBlocked = false;
        // Feels its way forward in steps of 5 cm and takes the first free spot after a blocked
        // one. With a counter from 0.6 to 1.1 m, a ball of 0.28 m is free again at 1.40. If
        // nothing blocks the way there is no counter, and the result is empty.
        for (float far = 0.5f; far < 2.4f; far += 0.05f) {
            const Vec3 at = keeper.ToWorld({0, 0, far}), breast = at + Vec3{0, 0.6f, 0};
            const bool isTaken =
                !game_.physics.OverlapSphere(breast, 0.28f, {.mask = Layer::kGround}).empty();
            // The line at 1.4 m passes over a counter but not through a wall.
            if (isBlocked && !isTaken &&
                !game_.physics.Linecast(keeper.Position() + Vec3{0, 1.4f, 0}, at + Vec3{0, 1.4f, 0},
                                        {.mask = Layer::kGround}))
                return at;
            isBlocked = isBlocked || isTaken;
        }
        return {};
    }
    void Visit(const Object& keeper, int hour) {
        const auto* guest = keeper.GetAbove<GuestPlace>();
        const bool isAtTable = guest && guest->Sits, plays = keeper.name == "Child";
        const std::optional<Vec3> place = Before(keeper);
        // Guests sitting at a table, children and people without a counter before them need not
        // answer.
        if (!place || isAtTable || plays) return;
        // Turned to face the keeper, with half a second for the controls to offer what can be done
        // there.
        Put(*place + Vec3{0, 0.1f, 0}, keeper.Angles().y + 180, 15);
        ++visits_;
        const Controls& controls = *System().controls;
        if (controls.IsAvailable("Talk") || controls.IsAvailable("Buy")) return;
        ++count_;
        const Vec3 at = keeper.Position();
        std::printf("%d:00 %-24s %-14s at %.1f %.1f %.1f, %.1f m away\n", hour, keeper.name.c_str(),
                    keeper.Parent() ? keeper.Parent()->name.c_str() : "", at.x, at.y, at.z,
                    Distance(at, System().m_Character->Position()));
    }

    LivingTown game_;
    std::vector<Vec3> posts_;
    int count_ = 0, visits_ = 0;
};

} // namespace

int main(int count, char** words) {
    const int first = count > 1 ? std::atoi(words[1]) : 0,
              last = count > 2 ? std::atoi(words[2]) : 23;
    Round round;
    for (int hour = first; hour <= last; ++hour) round.Go(hour);
    std::printf("%d times nobody could be talked to\n", round.Count());
}
