/*
 * Checks that an event reaches listeners that are switched off, and that a listener may unregister
 * itself while that event is being delivered.
 */
#include "kit/characters/EventHub.h"

#include "GameTest.h"
#include "kit/characters/Events.h"

namespace {

using EventHubTest = GameTest;

struct Mourner : ComponentOf<Mourner> {
    int tears = 0;
    void Cry() {
        ++tears;
        EventHub::Unregister(*object, events::OnDeath, *this, &Mourner::Cry);
    }
};

TEST_F(EventHubTest, ReachesSleepersAndBearsChangesMeanwhile) {
    Object& body = game.world.Add("Somebody");
    EventHub::Execute(body, events::OnDeath); // nobody listens
    Mourner &once = body.Add<Mourner>(), &other = body.Add<Mourner>();
    // once is registered twice: after two deliveries its count must still be 1, so a single
    // Unregister leaves no second entry behind.
    for (Mourner* each : {&once, &once, &other})
        EventHub::Register(body, events::OnDeath, *each, &Mourner::Cry);
    once.SetEnabled(false);
    EventHub::Execute(body, events::OnDeath);
    EventHub::Execute(body, events::OnDeath);
    EXPECT_EQ(once.tears, 1);
    EXPECT_EQ(other.tears, 1);
}

} // namespace
