// Lessons, as somebody hears them who takes part.
#include "npc/school/InClass.h"
#include "TownLife.h"
#include "core/messages/Bubbles.h"
#include "core/places/TownMap.h"
#include "engine/render/Camera.h"
#include "persistence/texts/Localize.h"

namespace {

// Checks that a lesson can be followed by somebody who is in the room. The tests jump to an hour,
// bring the player to a seat or a point in the gym, and let time run until a teacher's line can be
// read in one of the shared bubbles. The bubbles are the only thing looked at for speech; for
// whoever sits down it is the direction of the camera that counts.
class InClassTest : public TownLifeTest {
protected:
    // Of a teacher, over their head or as a subtitle.
    static bool CanRead(const std::string& line) {
        // A bubble in use comes first in the condition, because the speaker is dereferenced right
        // after it. An empty line stands for whatever the teacher says.
        return std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return !bubble.IsFree() && Teaches(*bubble.m_Character) &&
                   (line.empty() || bubble.ChatText == line) &&
                   (bubble.Tip() || bubble.IsSubtitle());
        });
    }
    // Behind the chair, looking to the board.
    void GoToRow(const char* seat) { Put(Seat(seat).object->Position() + Vec3{0.6f, 0, 0}, -90); }
    bool CanReadWithin(float seconds, const std::string& line = "") {
        // Stops at the first step at which the line is there, since it may be gone again by the
        // end of the time.
        for (float t = 0; t < seconds && !CanRead(line); t += 0.1f) game.Advance(0.1f);
        return CanRead(line);
    }
};

TEST_F(InClassTest, TheLastRowHearsTheTeacherInEveryRoom) {
    constexpr struct {
        const char *hour, *seat;
    } kLessons[] = {{"Mon 08:50", "class_1_1.15"}, {"Mon 09:50", "pc.15"},
                    {"Mon 10:50", "class_2_1.15"}, {"Mon 11:50", "class_2_1.15"},
                    {"Mon 13:50", "bijutsu.15"},   {"Mon 14:30", "rika.15"},
                    {"Tue 08:38", "kateika.15"},   {"Tue 09:50", "ongaku.15"}};
    for (const auto& [hour, seat] : kLessons) {
        game.JumpTo(hour);
        GoToRow(seat);
        EXPECT_TRUE(CanReadWithin(20)) << seat << " at " << hour;
    }
    game.JumpTo("Tue 11:55");
    Put(PointNamed("Class_dance_3").Position(), 0);
    EXPECT_TRUE(CanReadWithin(20)) << "across the gym";
}

TEST_F(InClassTest, WhoeverSitsDownSeesTheTeacherSpeak) {
    for (const char* room : {"rika.", "ongaku."}) {
        game.JumpTo("Tue 09:45");
        SitDownIn(room);
        const Vec3 ahead = Player().Forward();
        // Above 0.9 the camera looks no more than about 26 degrees away from where the seated
        // player faces.
        EXPECT_GT(Dot(game.world.FindFirst<Camera>()->object->Forward(), ahead), 0.9f) << room;
        Player().Get<Sit>()->StopAbility(true);
    }
}

TEST_F(InClassTest, EachClassIsGreeted) {
    // Bubbles are compared by the text they show, so the greeting is looked up in the same form
    // first.
    const std::string greeting = Localize::FindChat("Good morning, everyone!");
    for (const auto& [hour, seat] :
         {std::pair{"Mon 08:39", "class_2_2.15"}, {"Mon 09:39", "class_1_1.15"}}) {
        game.JumpTo(hour);
        GoToRow(seat);
        EXPECT_TRUE(CanReadWithin(15, greeting)) << seat;
    }
}

} // namespace
