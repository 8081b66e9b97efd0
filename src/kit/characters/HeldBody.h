// What holding a body switches off. Whoever seats, lays down, carries or topples somebody takes
// hold of the body and lets it go again. Holds add up; once nobody holds it, it stands as before.
//   HeldBody::Take(*object, *this, {.off = Hold::Weight | Hold::Limbs, .parent = seat});
//   HeldBody::LetGo(*object, *this);
// Whoever comes off what they hung on is told by "CameOff": it may have grown or shrunk meanwhile.
#pragma once

#include "engine/objects/Object.h"

class Collider;

struct Hold {
    enum : uint32_t {
        Weight = 1,       // gravity
        Freedom = 2,      // stays where it is put
        Physics = 4,      // moves with its parent alone
        Shape = 8,        // touches nothing
        Limbs = 16,       // feet and hands look for no hold
        Falling = 32,     // the ability
        Control = 64,     // the controller
        Choice = 128,     // the animator monitor
        Clips = 256,      // the animator
        Navigation = 512, // the agent
        Steps = 1024,     // its own: the agent carries it along its way
        Whims = 2048,     // abilities that need the whole body: none begins
    };
    uint32_t off = 0;
    Object* parent = nullptr;       // the body hangs on it, where it is
    Object* through = nullptr;      // passes through it and all below it
    std::vector<Component*> also{}; // more of it to switch off
};

class HeldBody : public ComponentOf<HeldBody> {
public:
    static void Take(Object& body, Component& by, const Hold& hold); // in place of its last one
    static void LetGo(Object& body, Component& by);
    static Object* OwnParent(const Object& body);               // whatever it hangs on
    static bool IsHeld(const Object& body, uint32_t off = ~0u); // in one of these ways

    void Created() override;
    void Disabled() override; // whoever hangs on a thing that ends stays behind

private:
    struct Taken {
        Ref<Component> by;
        uint32_t off = 0;
        Ref<Object> parent;
        bool hasParent = false;
        Ref<Object> through;
        std::vector<Ref<Component>> also;
    };
    struct Switched {
        Ref<Component> component;
        bool wasOn = true;
    };
    uint32_t Off() const;
    void Apply();
    void ApplyToBody(uint32_t off);
    void ApplyToParent();
    void ComeOff(); // what it hung on, in its own size
    void ApplyToParts(uint32_t off);
    void ApplyToAgent(bool isCarried);
    void ApplyToTouch();
    std::vector<Component*> PartsOff(uint32_t off) const;
    void StandUp();

    std::vector<Taken> holds_; // the newest last
    std::vector<Switched> switched_;
    using Pair = std::pair<Ref<Collider>, Ref<Collider>>; // its own, and that of a thing
    std::vector<Pair> passing_;
    Ref<Object> parent_; // that it had before
    Ref<Object> on_;     // unless somebody has taken it from there
    bool isMoved_ = false, wasKinematic_ = false, isBodyHeld_ = false, isCarried_ = false;
};
