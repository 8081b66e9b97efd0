// Counts who comes into being, vanishes or jumps before the player's eyes.
//   onlooker.LookAway(); // what changes until the next look is nobody's fault
//   game.Advance(1 / 30.f), onlooker.Look();
#pragma once

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"

#include <map>
#include <string>
#include <vector>

class Onlooker {
public:
    enum class What { Appears, Vanishes, Jumps };
    struct Wonder {
        What what;
        std::string who;
        Vec3 at;
        float away; // metres
    };
    std::vector<Wonder> wonders;

    explicit Onlooker(const Game& game) : game_(game) {}

    void LookAway() { people_.clear(); }
    void Look() {
        std::map<Id, Somebody> now;
        for (const Animator* each : game_.world.FindAll<Animator>(Among::All))
            if (each->Body && each->Bone(HumanBone::Head)) {
                const Object& who = *each->object;
                const bool isShown = each->Body->object->IsActive() && each->Body->IsEnabled();
                now[each->id()] = {who.name, who.Position(), isShown};
            }
        if (!people_.empty()) Compare(now);
        people_ = std::move(now);
        if (const Camera* camera = game_.visibility.Main())
            toView_ = Inverse(camera->object->Matrix());
    }

    int InView() const { // within 30 m
        return int(std::ranges::count_if(people_, [&](const auto& each) {
            return each.second.isShown && IsNear(each.second.at) && Sees(each.second.at);
        }));
    }
    bool Sees(Vec3 foot) const {
        const Camera* camera = game_.visibility.Main();
        if (!camera) return false;
        const Vec3 eye = camera->object->Position();
        for (const float height : {1.5f, 1.f, 0.5f}) {
            const Vec3 part = foot + Vec3{0, height, 0};
            if (IsInPicture(camera->object->ToLocal(part)) &&
                !game_.physics.Linecast(eye, part, {.mask = Layer::kGround}))
                return true;
        }
        return false;
    }

private:
    static constexpr float kNoticed = 30, kStep = 1.2f; // metres

    struct Somebody {
        std::string name;
        Vec3 at;
        bool isShown = false;
    };

    bool IsInPicture(Vec3 seen) const {
        const Vec2 half = game_.visibility.Main()->HalfView(seen.z);
        return seen.z > 0 && std::abs(seen.x) < half.x && std::abs(seen.y) < half.y;
    }
    // Whoever comes while the eye turns there has not come out of nothing.
    bool WasInPicture(Vec3 foot) const {
        return IsInPicture((toView_ * Vec4{foot + Vec3{0, 1, 0}, 1}).Xyz());
    }
    float Away(Vec3 at) const { return Distance(game_.visibility.Main()->object->Position(), at); }
    bool IsNear(Vec3 at) const { return Away(at) < kNoticed; }
    void Compare(const std::map<Id, Somebody>& now) {
        for (const auto& [id, before] : people_) {
            const auto found = now.find(id);
            const bool isShown = found != now.end() && found->second.isShown;
            if (before.isShown && !isShown)
                Note(What::Vanishes, before);
            else if (before.isShown && Distance(before.at, found->second.at) > kStep)
                Note(What::Jumps, before, found->second);
        }
        for (const auto& [id, each] : now) {
            const auto found = people_.find(id);
            if (each.isShown && (found == people_.end() || !found->second.isShown))
                Note(What::Appears, each);
        }
    }
    void Note(What what, const Somebody& who) {
        if (IsNear(who.at) && WasInPicture(who.at) && Sees(who.at))
            wonders.push_back({what, who.name, who.at, Away(who.at)});
    }
    void Note(What what, const Somebody& from, const Somebody& to) {
        const size_t count = wonders.size();
        Note(what, from);
        if (wonders.size() == count) Note(what, to);
    }

    const Game& game_;
    std::map<Id, Somebody> people_;
    Mat4 toView_; // of the last look
};
