#include "engine/physics/RestingWorld.h"

#include "engine/physics/Placed.h"
#include "engine/physics/Regrouped.h"

namespace {

constexpr int kForks = 6; // from the root of the tree to each part that is tidied by itself

} // namespace

// Straight among what rests. Bullet would first sort it into what moves, and out of that again.
void RestingWorld::Place(btRigidBody& object, int layers) {
    btDbvtBroadphase& tree = Tree();
    btVector3 lo, hi;
    object.getCollisionShape()->getAabb(object.getWorldTransform(), lo, hi);
    auto* proxy =
        new (btAlignedAlloc(sizeof(btDbvtProxy), 16)) btDbvtProxy(lo, hi, &object, layers, ~0);
    proxy->m_uniqueId = ++tree.m_gid;
    proxy->stage = btDbvtBroadphase::STAGECOUNT;
    proxy->links[1] = std::exchange(tree.m_stageRoots[proxy->stage], proxy);
    if (proxy->links[1]) proxy->links[1]->links[0] = proxy;
    proxy->leaf =
        tree.m_sets[btDbvtBroadphase::FIXED_SET].insert(btDbvtVolume::FromMM(lo, hi), proxy);
    object.setBroadphaseHandle(proxy);
    object.forceActivationState(ISLAND_SLEEPING);
    Meet(*proxy);
    ++untidy_;
    Tidy(0.5f);
}

void RestingWorld::Meet(btDbvtProxy& proxy) {
    struct Finder : btDbvt::ICollide {
        Finder(btOverlappingPairCache& pairs, btDbvtProxy& proxy) : pairs(pairs), proxy(proxy) {}
        void Process(const btDbvtNode* leaf) override {
            pairs.addOverlappingPair(&proxy, static_cast<btDbvtProxy*>(leaf->data));
        }
        btOverlappingPairCache& pairs;
        btDbvtProxy& proxy;
    } finder(*Tree().getOverlappingPairCache(), proxy);
    const btDbvt& moving = Tree().m_sets[btDbvtBroadphase::DYNAMIC_SET];
    moving.collideTV(moving.m_root, proxy.leaf->volume, finder);
}

// A tree that grows one by one, as that of a new scene does, takes long to search and to grow.
// Where things only come and go, its parts can be tidied one after the other.
void RestingWorld::Tidy(float part) {
    btDbvt& resting = Resting();
    if (float(untidy_) <= 100 + part * float(resting.m_leaves)) return;
    untidy_ = 0;
    const bool hasGrown = float(resting.m_leaves) > (1 + part / 2) * float(tidied_);
    if (!hasGrown) {
        partsLeft_ = 1 << kForks;
        return;
    }
    Regroup(resting.m_root);
    tidied_ = resting.m_leaves;
    partsLeft_ = 0;
}

// The whole tree of a town would hold up the picture.
void RestingWorld::TidyOn() {
    if (!partsLeft_) return;
    --partsLeft_;
    btDbvtNode** link = &Resting().m_root;
    for (int fork = 0; fork < kForks && *link && (*link)->isinternal(); ++fork)
        link = &(*link)->childs[partsLeft_ >> fork & 1];
    Regroup(*link);
}

void RestingWorld::Take(btRigidBody& object) {
    WakeAround(object);
    Rest(object);
    btBroadphaseProxy* proxy = object.getBroadphaseHandle();
    getBroadphase()->getOverlappingPairCache()->cleanProxyFromPairs(proxy, getDispatcher());
    getBroadphase()->destroyProxy(proxy, getDispatcher());
    object.setBroadphaseHandle(nullptr);
}

void RestingWorld::Stir(btRigidBody& object) {
    object.forceActivationState(ACTIVE_TAG);
    if (object.getWorldArrayIndex() >= 0) return;
    object.setWorldArrayIndex(m_collisionObjects.size());
    m_collisionObjects.push_back(&object);
}

void RestingWorld::Rest(btRigidBody& object) {
    object.forceActivationState(ISLAND_SLEEPING);
    const int at = object.getWorldArrayIndex();
    if (at < 0) return;
    m_collisionObjects.swap(at, m_collisionObjects.size() - 1);
    m_collisionObjects.pop_back();
    if (at < m_collisionObjects.size()) m_collisionObjects[at]->setWorldArrayIndex(at);
    object.setWorldArrayIndex(-1);
}

void RestingWorld::WakeAround(const btCollisionObject& object) {
    if (IsTrigger(object)) return;
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            auto& found = *static_cast<btCollisionObject*>(proxy->m_clientObject);
            if (IsBody(found)) found.activate(true);
            return true;
        }
    } waker;
    const btVector3 margin(0.05f, 0.05f, 0.05f);
    const btBroadphaseProxy& proxy = *object.getBroadphaseHandle();
    getBroadphase()->aabbTest(proxy.m_aabbMin - margin, proxy.m_aabbMax + margin, waker);
}
