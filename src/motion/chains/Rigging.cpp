/*
 * Sets up chains of bones and ties them to their surroundings: a root's line of first children
 * becomes the joints, the spheres of given objects become what a chain keeps out of, and chains
 * hung side by side get to know each other. AddChain comes first, since the others that take a
 * SmoothJoint work on what it returns.
 */
#include "motion/chains/Rigging.h"

#include "engine/render/MeshRenderer.h"
#include "motion/chains/ChainManager.h"

SmoothJoint& AddChain(Object& root, const ChainManner& manner) {
    return root.Add<SmoothJoint>([&](SmoothJoint& chain) {
        static_cast<ChainManner&>(chain) = manner;
        chain.RootObj = root;
        for (Object* joint = &root; joint;
             joint = joint->Children().empty() ? nullptr : joint->Children().front().get())
            chain.JointObj.emplace_back(joint);
        chain.CollisionRadius.assign(chain.JointObj.size(), manner.CollisionRadiusAll);
        // The topmost ancestor stands for the whole body; a root without a parent is its own. A
        // caller may set another Centroid afterwards.
        const Object* top = &root;
        while (top->Parent()) top = top->Parent();
        chain.Centroid = const_cast<Object*>(top);
    });
}

void RunChains(Object& owner, float range, bool isAlive) {
    owner.Add<ChainManager>([&](ChainManager& manager) {
        manager.isRendered = owner.GetBelow<SkinnedMeshRenderer>(Among::All);
        manager.Range = range;
        manager.isPlayer = isAlive;
    });
}

void ColliderAutoSet(SmoothJoint& chain, std::span<Object* const> ColliderRootObj) {
    chain.CollList.clear();
    for (const Object* each : ColliderRootObj)
        for (SmoothColliderObj* set : each->GetAllBelow<SmoothColliderObj>(Among::All))
            for (const Ref<SmoothColliderClass>& sphere : set->SJCObject())
                if (std::ranges::find(chain.CollList, sphere) == chain.CollList.end())
                    chain.CollList.push_back(sphere);
}

void GroupSJSet(std::span<SmoothJoint* const> chains, bool isRing) {
    const size_t count = chains.size();
    for (size_t i = 0; i < count; ++i) {
        std::vector<SmoothJoint*> beside;
        // Of three chains in a row, the first gets only the second; in a ring it gets the third as
        // well. Adding count first keeps i - 1 from wrapping below zero.
        if (i > 0 || isRing) beside.push_back(chains[(i + count - 1) % count]);
        if (i + 1 < count || isRing) beside.push_back(chains[(i + 1) % count]);
        chains[i]->NexToSJData = {};
        for (size_t n = 0; n < beside.size(); ++n) chains[i]->NexToSJData[n] = *beside[n];
    }
}
