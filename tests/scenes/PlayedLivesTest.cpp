#include "Town.h"
#include "actions/Sit.h"
#include "npc/school/StudentManager.h"

namespace {

enum { kBoy, kGirl, kSon, kDaughter };

class PlayedLivesTest : public TownTest {
protected:
    PlayedLivesTest() : TownTest(true) {}

    Object& One(int index) { return *System().ChangeCharacter[size_t(index)]; }
    bool IsInClass() { // the boy, with the others of 2-1
        const Object& classmate = *StudentManager::Instance()->Classes[2].pupils[0].object;
        const Object& boy = One(kBoy);
        return boy.IsActive() && boy.Get<Sit>()->isSat &&
               Distance(boy.Position(), classmate.Position()) < 12;
    }
    void Play(int index) {
        System().ChangeSelectCharacter(index, true);
        Frames(30);
    }
};

TEST_F(PlayedLivesTest, WhomNobodyPlaysGoesToSchoolAndToBed) {
    game.JumpTo("Mon 10:00");
    Frames(300);
    EXPECT_TRUE(IsInClass());
    EXPECT_TRUE(One(kSon).IsActive());
    game.JumpTo("Mon 23:30");
    Frames(150);
    for (const int index : {kBoy, kSon, kDaughter}) EXPECT_FALSE(One(index).IsActive()) << index;

    Play(kBoy);
    const Vec3 bed = One(kBoy).Position();
    Walk(3);
    EXPECT_TRUE(One(kBoy).IsActive());
    EXPECT_GT(Distance(bed, One(kBoy).Position()), 2);
    game.JumpTo("Tue 10:00");
    Frames(150);
    EXPECT_FALSE(IsInClass()) << "the player has him";
    Play(kGirl);
    EXPECT_LT(Distance(bed, One(kBoy).Position()), 30) << "he walks";
    for (int wait = 0; wait < 200 && !IsInClass(); ++wait) Frames(30);
    EXPECT_TRUE(IsInClass());
}

} // namespace
