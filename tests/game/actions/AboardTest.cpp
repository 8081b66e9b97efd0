// Steps off whatever holds the body onto free ground, wherever it has got to meanwhile.
#include "actions/Aboard.h"
#include "OpenField.h"
#include "characters/CharacterStatus.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"

namespace {

// A cart is 1 wide, so its side lies 0.5 from the middle and these places are 0.4 clear of it.
constexpr Vec3 kSides[] = {{0.9f, 0, 0}, {-0.9f, 0, 0}};

// A new thing to ride: all that it has to say.
struct Ride : ComponentOf<Ride, Aboard> {
    Ref<Object> cart;
    void AbilityStarted() override {
        SetOut(*cart);
        Ability::AbilityStarted();
        GetOn(0.2f);
    }
    const Object* Point() const override { return cart.Get(); }
    std::vector<StandingRoom::Places> Beside() const override { return {kSides}; }
    Hold HoldOn() const override {
        // The cart is also the parent, so moving or turning it carries its riders along.
        return {.off = Hold::Weight | Hold::Physics, .parent = cart.Get(), .through = cart.Get()};
    }
};

class AboardTest : public OpenField {
protected:
    // The cart has to be set before StartAbility, because AbilityStarted dereferences it. Half a
    // second then passes, so that the rider is aboard on return.
    Ride& Board(Object& cart, Vec3 from = {0, 0, -3}) {
        Ride& ride = AddSomebody<Ride>(from);
        ride.object->SetLayer(Layer::Player);
        ride.cart = cart;
        ride.StartAbility();
        Live(0.5f);
        return ride;
    }
    // Two things must hold: no ground overlaps a box around the body, and there is ground to stand
    // on. The ray starts 0.3 above the position and goes 0.4 down, so the ground may be at most
    // 0.1 below it.
    bool StandsFree(const Object& who) {
        const Physics& physics = game.physics;
        const Vec3 at = who.Position();
        return physics
                   .OverlapBox(at + Vec3{0, 1.1f, 0}, {0.3f, 1, 0.3f}, {}, {.mask = Layer::kGround})
                   .empty() &&
               physics.Raycast(at + Vec3{0, 0.3f, 0}, {0, -1, 0}, 0.4f, {.mask = Layer::kGround});
    }
    Object& AddCart(Vec3 at) {
        Object& cart = game.world.Add("Cart", at);
        // The box reaches from 0.2 to 0.8 above the cart's position and leaves a gap beneath.
        cart.Add<BoxCollider>([](BoxCollider& box) {
            box.Center = {0, 0.5f, 0};
            box.Size = {1, 0.6f, 2};
        });
        return cart;
    }
};

TEST_F(AboardTest, OneStepsOffWhereThereIsRoom) {
    // The numbers put each obstacle in the way of a place 0.9 to the side. The wall fills x from
    // 0.85 to 1.15. The slope's upper face is 0.2 / cos 25° = 0.22 above its middle, just under
    // the cart at 5.23. The step begins at x 40.2 and rises 0.15. The roof ends 0.6 from the cart,
    // so both places hang in the air 1.8 above the field.
    const struct {
        const char* where;
        Vec3 middle, size, angles; // of what stands there
        Vec3 cart;
    } cases[] = {
        {"beside a wall", {1, 1, 0}, {0.3f, 2, 6}, {}, {}},
        {"on a slope", {20, 5, 0}, {12, 0.4f, 12}, {0, 0, 25}, {20, 5.23f, 0}},
        {"at a step", {41.2f, 0, 0}, {2, 0.3f, 6}, {}, {40, 0, 0}},
        {"on a roof", {-20, 0.9f, 0}, {1.2f, 1.8f, 2}, {}, {-20, 1.8f, 0}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.where);
        Object& thing = AddBox("Thing", one.middle, one.size);
        thing.SetAngles(one.angles);
        Object& cart = AddCart(one.cart);
        Ride& ride = Board(cart);
        const Object& who = *ride.object;
        EXPECT_LT(Distance(who.Position(), one.cart), 0.01f);
        ride.StopAbility();
        EXPECT_TRUE(StandsFree(who));
        EXPECT_LT(Distance(who.Position(), one.cart), 3);
        // Rider, cart and obstacle go at once, or they would still be there for the next case.
        for (Object* each : {&*ride.object, &cart, &thing}) each->DestroyNow();
    }
}

TEST_F(AboardTest, ACartTakesItsRidersAlongAndNobodyStepsOffOntoAnother) {
    Object& cart = AddCart({});
    const std::vector<Ride*> riders = {&Board(cart), &Board(cart, {2, 0, 0}),
                                       &Board(cart, {9, 0, 0})};
    // Moved and turned after everybody has got on, so the places beside the cart must be worked
    // out anew when a rider leaves.
    cart.SetPosition({12, 0, 3});
    cart.SetAngles({0, 70, 0});
    Live(0.1f);
    for (Ride* ride : riders) {
        ride->StopAbility();
        Live(0.1f);
        const Object& who = *ride->object;
        EXPECT_TRUE(StandsFree(who));
        EXPECT_FALSE(who.Get<RigidBody>()->IsKinematic());
        EXPECT_FALSE(who.Parent() == &cart);
        EXPECT_LT(Distance(who.Position(), cart.Position()), 2.6f);
        // Riders still aboard are left out. Three riders share two side places, so at least one
        // has to land elsewhere to keep 0.55 away from the others.
        for (const Ride* other : riders)
            EXPECT_TRUE(other == ride || other->m_Active ||
                        Distance(other->object->Position(), who.Position()) > 0.55f);
    }
}

} // namespace
