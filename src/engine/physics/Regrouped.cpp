/*
 * Builds a tree of boxes again out of the nodes it already has, making and freeing none. Gather
 * lists forks and leaves; Join then halves the leaves about the median along their widest spread,
 * again and again.
 */
#include "engine/physics/Regrouped.h"

#include <algorithm>
#include <span>
#include <vector>

namespace {

struct Leaf {
    btVector3 twiceMiddle;
    btDbvtNode* node;
};

void Gather(btDbvtNode& node, std::vector<btDbvtNode*>& forks, std::vector<Leaf>& leaves) {
    if (node.isleaf()) return leaves.push_back({node.volume.Mins() + node.volume.Maxs(), &node});
    forks.push_back(&node);
    for (btDbvtNode* child : node.childs) Gather(*child, forks, leaves);
}

// Takes one fork fewer than there are leaves.
btDbvtNode* Join(std::span<Leaf> leaves, btDbvtNode** forks) {
    if (leaves.size() == 1) return leaves[0].node;
    btVector3 lo = leaves[0].twiceMiddle, hi = lo;
    for (const Leaf& leaf : leaves) {
        lo.setMin(leaf.twiceMiddle);
        hi.setMax(leaf.twiceMiddle);
    }
    const size_t half = leaves.size() / 2;
    std::ranges::nth_element(
        leaves, leaves.begin() + std::ptrdiff_t(half), {},
        [axis = (hi - lo).maxAxis()](const Leaf& leaf) { return leaf.twiceMiddle[axis]; });
    btDbvtNode& fork = **forks;
    fork.childs[0] = Join(leaves.first(half), forks + 1);
    // The first half uses up half - 1 forks after this one. Of 4 forks for 5 leaves, fork 0 stays
    // here, fork 1 joins the first 2 leaves, and forks 2 and 3 join the other 3.
    fork.childs[1] = Join(leaves.subspan(half), forks + half);
    fork.childs[0]->parent = fork.childs[1]->parent = &fork;
    Merge(fork.childs[0]->volume, fork.childs[1]->volume, fork.volume);
    return &fork;
}

} // namespace

void Regroup(btDbvtNode*& root) {
    if (!root) return;
    std::vector<btDbvtNode*> forks;
    std::vector<Leaf> leaves;
    // Join may use the old root further down and overwrite its parent.
    btDbvtNode* const above = root->parent;
    Gather(*root, forks, leaves);
    std::ranges::sort(forks); // so that a branch lies in one piece of the memory
    root = Join(leaves, forks.data());
    root->parent = above;
}
