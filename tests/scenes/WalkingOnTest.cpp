// Whatever the player's body is busy with, a new step ends it.
#include "TownLife.h"
#include "actions/GenericAction.h"
#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "conversation/contact/Encounter.h"
#include "props/items/ItemManager.h"
#include "props/items/UseItem.h"

namespace {

class WalkingOn : public TownLifeTest {
protected:
    // Takes only x and z from the volume; the height is fixed, whatever the volume's own is.
    void PutInto(const char* volume) {
        const Vec3 place = game.world.Find("Volumes")->Child(volume)->Position();
        Put({place.x, 0.8f, place.z}, 0);
    }
    static void Use(const char* name) {
        const auto item = ItemManager::Instance()->Find(name);
        System().m_CharacterStatus->items->push_back(item);
        UseItem(*System().m_CharacterStatus, item);
    }
    // An animation that lets the player move does not count as being busy, whereas a generic
    // action counts whenever it is active.
    static bool IsBusy() {
        const auto& anime = *Player().Get<GenericAnime>();
        return (anime.m_Active && !anime.CanMove) || Player().Get<GenericAction>()->m_Active;
    }
};

TEST_F(WalkingOn, ANewStepEndsWhatKeepsThePlayer) {
    constexpr Vec3 kLawn{60, 0, -16};
    // Each case has its own way to begin. The stick is pulled back meanwhile unless a case says 0,
    // as the squats and dumbbells do.
    const struct {
        const char* what;
        std::function<void()> begin;
        float stick = -1; // meanwhile: a key that is held ends nothing
    } kDoings[] = {
        {"dance", [&] { PutInto("TrophyTrigger.ballet"); }},
        {"prayer", [&] { PutInto("SaisenTrigger"), Press("Action"); }},
        {"squats", [&] { PutInto("ActionTrigger.squats"), Press("Action"); }, 0},
        {"dumbbells", [&] { PutInto("ActionTrigger.dumbbells"), Press("Action"); }, 0},
        {"snack", [&] { Put(kLawn, 0), Use("Onigiri"); }},
        {"putting down", [&] { Put(kLawn, 0), Use("FireWorks"); }},
    };
    System().m_CharacterStatus->Money = 10'000;
    Dress("Ballet");
    Click("close");
    for (const auto& [what, begin, stick] : kDoings) {
        SCOPED_TRACE(what);
        // The stick is held before the doing begins, so it is no new step. Letting go is none
        // either. Only the push from rest in Walk below is one, and it has to end the doing.
        game.input.SetAxis("Vertical", stick);
        Frames(2);
        begin();
        Frames(10);
        EXPECT_TRUE(IsBusy());
        game.input.SetAxis("Vertical", 0);
        Frames(2);
        EXPECT_TRUE(IsBusy()) << "nor does one that is let go";
        const Vec3 from = Player().Position();
        Walk(0.7f, -1);
        EXPECT_FALSE(IsBusy());
        // The body must really walk off, not merely be reported as free.
        EXPECT_GT(Distance(Player().Position(), from), 0.5f);
    }
}

TEST_F(WalkingOn, AHugIsNotLeftHalfway) {
    Object& friendly = *System().ChangeCharacter[0];
    friendly.Get<CharacterController>()->SetPosition(Player().ToWorld({0, 0, 1}));
    Encounter::Begin(Player(), friendly,
                     {.gap = 0.3f, .seconds = 3, .own = "hug", .partners = "hug"});
    Frames(5);
    // Half a second into a hug of three, the same pull on the stick that ends the doings above
    // must change nothing.
    Walk(0.5f, -1);
    EXPECT_TRUE(IsBusy());
}

} // namespace
