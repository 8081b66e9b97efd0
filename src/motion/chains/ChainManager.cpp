/*
 * Takes all chains below one object through the same steps. The first Sway makes them with Rig and
 * lists them with Find, which asks for a new beginning, so that call only puts them to rest. Later
 * ones set the wind once, then move every chain by one step before any takes its second, since
 * neighbours read each other's places.
 */
#include "motion/chains/ChainManager.h"

#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "motion/chains/SmoothJoint.h"

#include <utility>

namespace {

constexpr float kCalmDown = 0.5f; // seconds, in a doorway

bool IsInRoom(Vec3 place) {
    const SystemManager* system = SystemManager::Instance();
    return system && system->lighting && system->lighting->IsInRoom(place);
}

} // namespace

void ChainManager::Created() { Find(); }

void ChainManager::Find() {
    chains_.clear();
    for (SmoothJoint* chain : object->GetAllBelow<SmoothJoint>(Among::All))
        chains_.emplace_back(chain);
    BeginAnew();
}

void ChainManager::Rest() {
    for (const Ref<SmoothJoint>& chain : chains_)
        if (chain) chain->Rest();
}

void ChainManager::Sway(int steps, float seconds) {
    if (!std::exchange(isRigged_, true)) {
        Rig();
        Find();
    }
    std::vector<SmoothJoint*> chains;
    for (const Ref<SmoothJoint>& chain : chains_)
        if (chain && chain->BeginFrame()) chains.push_back(chain.Get());
    if (chains.empty()) return;
    if (HasTurnedAtOnce(*chains.front()->JointObj.front())) return Rest();
    // The part of the whole way that one step feels: over 1/30 s with two steps, each gets half.
    // Needs seconds above zero.
    const float felt = FeltShare(chains.front()->Way(), seconds) * kStep / seconds;
    const Vec3 wind = WindHere(chains.front()->JointObj.front()->Position(), seconds);
    for (SmoothJoint* chain : chains) chain->Wind = wind * chain->Windage;
    for (int i = 0; i < steps; ++i)
        for (SmoothJoint* chain : chains) chain->Step(felt);
    for (SmoothJoint* chain : chains) chain->EndFrame();
}

void ChainManager::FollowClips() {
    for (const Ref<SmoothJoint>& chain : chains_)
        if (chain) chain->FollowClip();
}

Vec3 ChainManager::WindHere(Vec3 place, float seconds) {
    // Starts at 0, so the wind swells bit by bit, also when a chain is first seen outdoors.
    outdoors_ = Approach(outdoors_, IsInRoom(place) ? 0 : 1, seconds / kCalmDown);
    return Downwind() * Vec3{0.3f, 0, 1} * (WindStrength() * outdoors_);
}
