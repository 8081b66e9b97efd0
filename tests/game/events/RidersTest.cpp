/*
 * Takes a car with two girls past a row of points and checks that both cry out at each one, with
 * different words.
 */
#include "SaidBy.h"
#include "conversation/ChatEvent.h"
#include "core/messages/Bubbles.h"
#include "events/rides/YuenchiJetCoasterChatTrigger.h"
#include "game/WithHud.h"

namespace {

class RidersTest : public HudTest {
protected:
    ChatEvent& AddGirl(int id) {
        CharacterStatus& girl = AddPerson(id);
        girl.Sex = 1;
        girl.object->SetParent(&car);
        return girl.object->Add<ChatEvent>();
    }

    Object& car = game.world.Add("Car");
};

TEST_F(RidersTest, TwoInTheSameCarCryOutDifferentThings) {
    constexpr int kPoints[] = {0, 1, 3, 4, 8, 9, 10, 11};
    const ChatEvent &one = AddGirl(20), &other = AddGirl(21);
    for (const int number : kPoints) {
        // Clears the bubbles, so that words from the point before cannot count for this one.
        System().bubbles->chatUI = {};
        const Vec3 at{20.f * float(number + 1), 0, 0};
        game.world.Add("Point", at).Add<YuenchiJetCoasterChatTrigger>([&](auto& point) {
            point.Snum = number;
            point.Cars = {car};
        });
        // The point gets a frame while the car is still elsewhere, and the car comes to it only
        // then. Points stand 20 apart: number 0 at x 20, number 11 at 240.
        Frames(1);
        car.SetPosition(at);
        Frames(1);
        EXPECT_TRUE(SaidBy(*one.object) != "" && SaidBy(*other.object) != "") << number;
        EXPECT_NE(SaidBy(*one.object), SaidBy(*other.object));
    }
}

} // namespace
