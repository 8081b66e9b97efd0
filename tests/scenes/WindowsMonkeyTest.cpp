// Somebody who presses whatever can be pressed, also twice in a frame and in fights, never loses
// the game. For more of it:
//   MONKEY_SEED=7 build/release/tests/test-scenes --gtest_filter=WindowsMonkeySlow.*
#include "ReachScene.h"
#include "Reachable.h"
#include "Town.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/Cloth.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/PoliceManager.h"
#include "persistence/settings/SettingManager.h"
#include "props/items/ItemManager.h"
#include "scenes/monkey/Monkey.h"
#include "scenes/monkey/Order.h"

namespace {

// Presses random buttons, widgets and keys for 20,000 frames, with some trouble thrown in, and
// checks that the player gets control back whenever no window is open. The choices made here come
// from one seeded generator, so an added or removed draw changes the rest of the run for the same
// seed. In each frame the company, the trouble and the presses come first, then the game advances,
// then the checks follow.
class WindowsMonkeySlow : public TownTest {
protected:
    void PressAnyWidget() {
        // Collected anew for each press, because the press before it may have opened or closed a
        // window.
        const std::vector<ui::Widget*> reachable = Reachable(game);
        if (!reachable.empty()) chance.OneOf(reachable)->Press();
    }
    void PressAnything() {
        constexpr const char* kButtons[] = {
            "Setting", "Save", "Help", "Talk", "Action", "TimePlus", "Fire",
            "Weapon",  "Zoom", "Item", "Put",  "Buy",    "Jump",     "ChangeCharacter"};
        // Drawn before the windows are looked at, so it uses up a draw even if a window gets the
        // press instead.
        const char* button = chance.OneOf(kButtons);
        if (!game.layers.IsWindowOpen())
            game.input.Press(button), game.input.Release(button);
        else if (chance.Chance(0.7f))
            PressAnyWidget();
        else
            game.layers.Push(ui::Key(chance.Range(0, 9)), ui::Device::Keyboard);
    }
    // So that there is somebody to talk to.
    static void BringCompany() {
        // The comparison serves as the index: a player with number 0 gets character 1 as company,
        // any other gets character 0.
        const Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
        const Vec3 there = System().m_Character->ToWorld({0, 0, 1.2f});
        auto& body = *other.Get<RagdollGenerater>();
        if (body.isRagDoll)
            body.MoveHips(there); // may lie far from where it stood
        else
            other.Get<CharacterController>()->SetPosition(there);
    }
    // Trouble, and what helps against it.
    void LetSomethingHappen() {
        Object& player = *System().m_Character;
        Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
        // The push is level, with up to 8 either way along x and z, so blows come from changing
        // sides.
        const auto hit = [&](Object& whom, float amount, Object& by) {
            whom.Get<Health>()->Damage(
                {.amount = amount,
                 .position = whom.Position(),
                 .force = {chance.Range(-8.f, 8.f), 0, chance.Range(-8.f, 8.f)},
                 .attacker = &by});
        };
        const auto carry = [&](const char* thing) {
            // Trouble comes 200 times in a run and four of its twelve kinds hand out a thing, so
            // without this limit the bag would keep filling.
            if (System().m_CharacterStatus->items->size() < 5)
                System().m_CharacterStatus->AddItem(ItemManager::Instance()->Find(thing));
        };
        const std::function<void()> kTrouble[] = {
            [&] { AttackStart(*other.Get<CharacterAI>(), player); },
            [&] { hit(player, 10, other); },
            [&] { hit(player, 1e5f, other); },
            [&] { hit(other, 1e5f, player); },
            [&] { SettingManager::Instance()->FunnyMode ^= true; },
            [&] { player.Get<CharacterAI>()->ChangeCloth(Cloth(chance.Range(1, 12)), false); },
            [&] { carry("CalmdownMist"); },
            [&] { carry("PrankBomb"); },
            [&] { carry("RollingPlate"); },
            [&] { carry("DanceMist"); },
            [&] { System().messages->ItemGetMessageShow("A reward"); },
            [&] { PoliceManager::Instance()->PoliceDie(&player); },
        };
        chance.OneOf(kTrouble)();
    }
    bool IsInTown() const { return game.world.ActiveScene().name == "velmaren"; }

    Random chance{uint64_t(MonkeySetting("MONKEY_SEED", 5))};
};

TEST_F(WindowsMonkeySlow, WithoutAWindowTimeRunsAndTheControlsAreThere) {
    int framesWithoutWindow = 0, checks = 0;
    for (int frame = 0; frame < 20'000; ++frame) {
        // A press may have led out of the town. Going back by way of the title lets the run
        // continue instead of ending there.
        if (!IsInTown()) {
            ReachScene(*this, "Title");
            game.scenes.Load("velmaren");
            Frames(2);
        }
        // Company comes at frames 0, 100, 200 and trouble at 50, 150, 250, so the other one has
        // had fifty frames nearby before something happens.
        if (frame % 100 == 0) BringCompany();
        if (frame % 100 == 50) LetSomethingHappen();
        while (chance.Chance(0.3f)) PressAnything();
        // Whatever was pressed above falls into this one frame. At a chance of 0.3 each time,
        // about one frame in eleven gets two presses or more.
        Frames(1);
        framesWithoutWindow = game.layers.IsWindowOpen() ? 0 : framesWithoutWindow + 1;
        // An open window sets the count back to zero, so checks resume with the third free frame
        // in a row. The scene is asked for again because this very frame may have left the town.
        if (framesWithoutWindow < 3 || !IsInTown()) continue;
        ++checks;
        ASSERT_EQ(game.time.Scale, 1) << frame;
        ASSERT_TRUE(System().controls->AreGiven()) << frame;
        // The wider search for faults runs only at every fiftieth check; -21 and 200 are the
        // heights it gets as bounds.
        if (checks % 50) continue;
        ASSERT_EQ(FaultsIn(game, -21, 200), std::vector<std::string>{}) << frame;
    }
    // Guards against a run that spends its time in windows and passes because it hardly checked
    // anything.
    EXPECT_GT(checks, 1000);
    EXPECT_EQ(LogTotal().warnings, 0);
}

} // namespace
