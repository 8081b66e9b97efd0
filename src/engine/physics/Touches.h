// Who touches whom, and what the components are told about it: a touch that the last step did not
// know begins, one that is missing has ended.
#pragma once

#include "engine/physics/Collision.h"
#include "engine/physics/Placed.h"

class Touches {
public:
    void BeginStep();
    void AddTrigger(PlacedCollider& a, PlacedCollider& b);
    void KeepTrigger(const PlacedCollider& a, const PlacedCollider& b); // if there was one
    void AddContacts(btDispatcher& dispatcher);
    void Forget(PlacedCollider& collider); // without telling of an end

    // Handlers may change or destroy anything, for the step is over.
    void Tell();

private:
    enum class Phase { Enter, Stay, Exit };
    struct Touch {
        uint64_t pair; // numbers of both sides, the lower one first
        bool isTrigger;
        PlacedCollider *a, *b;
        const btPersistentManifold* manifold = nullptr;
        std::optional<uint32_t> unheard = {}; // edition of the components: none minds that it lasts

        bool operator<(const Touch& o) const {
            return pair != o.pair ? pair < o.pair : isTrigger < o.isTrigger;
        }
    };
    struct Event {
        Phase phase;
        bool isTrigger;
        Ref<Collider> a, b;
        btVector3 velocity; // of b as seen from a
        size_t first = 0, count = 0;
        bool isForA = true, isForB = true; // who wants to hear of it
    };
    static uint64_t PairOf(uint32_t a, uint32_t b) {
        return uint64_t(std::min(a, b)) << 32 | std::max(a, b);
    }
    void Compare();
    void Note(Phase phase, Touch* first, const Touch* last);
    void NoteContacts(const btPersistentManifold& manifold, float side);
    void TellTrigger(const Event& event, Collider& own, Collider& other) const;
    void TellCollision(const Event& event, Collider& own, Collider& other, float side);

    std::vector<Touch> now_, former_;
    std::vector<Event> events_;
    std::vector<Contact> contacts_; // as a sees them
};
