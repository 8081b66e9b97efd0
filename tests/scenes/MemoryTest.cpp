// Whoever plays for a whole day needs no more memory in the evening.
#include "characters/People.h"
#include "engine/Game.h"
#include "engine/Heap.h"
#include "engine/objects/Resources.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "scenes/Content.h"

#include <gtest/gtest.h>

namespace {

class MemoryTest : public testing::Test {
protected:
    // The first rounds may fill caches.
    template <class F> void ExpectFlat(F round) {
        for (int i = 0; i < 3; ++i) round();
        const size_t before = HeapInUse();
        for (int i = 0; i < 10; ++i) round();
        // The ten rounds together may keep less than 100,000 bytes. With 50 people a round that is
        // 500 people, so 200 bytes left behind by each of them would already fail.
        EXPECT_LT(HeapInUse(), before + 100'000);
    }
    void Live(int frames) {
        for (int i = 0; i < frames; ++i) game.Advance(1 / 30.f);
    }

    // Has to stay above the content, which is built from it: members are built in this order and
    // destroyed in the reverse one.
    Game game;
    Content content{game};
};

TEST_F(MemoryTest, ScenesLeaveNothingBehind) {
    ExpectFlat([&] {
        game.scenes.Load("proving-ground");
        Live(5);
    });
}

TEST_F(MemoryTest, PeopleAndPropsLeaveNothingBehind) {
    game.scenes.Load("proving-ground");
    Live(1);
    ExpectFlat([&] {
        Object& crowd = game.world.Add("Crowd");
        for (int i = 0; i < 50; ++i) {
            const Vec3 at{70 + 0.5f * float(i), 0, -16};
            AddCharacter(crowd, content.cast.At(1).objectName, at, 0);
            game.world.Copy(*game.resources.Find("Obj/SafetyCone"), {.parent = &crowd});
        }
        Live(5);
        crowd.Destroy();
        // The frame after the destruction belongs to the round, so whatever is cleared away in it
        // is gone before the heap is measured.
        Live(1);
    });
}

} // namespace
