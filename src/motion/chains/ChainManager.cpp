#include "motion/chains/ChainManager.h"

#include "motion/chains/SmoothJoint.h"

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
    std::vector<SmoothJoint*> chains;
    for (const Ref<SmoothJoint>& chain : chains_)
        if (chain && chain->BeginFrame()) chains.push_back(chain.Get());
    if (chains.empty()) return;
    if (HasTurnedAtOnce(*chains.front()->JointObj.front())) return Rest();
    const float felt = FeltShare(chains.front()->Way(), seconds) * kStep / seconds;
    const Vec3 wind = Downwind() * Vec3{0.3f, 0, 1} * WindStrength();
    for (SmoothJoint* chain : chains) chain->Wind = wind * chain->Windage;
    for (int i = 0; i < steps; ++i)
        for (SmoothJoint* chain : chains) chain->Step(felt);
    for (SmoothJoint* chain : chains) chain->EndFrame();
}
