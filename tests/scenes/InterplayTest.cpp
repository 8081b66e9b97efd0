// Plays what happens to somebody who does something already: another one is played meanwhile, a
// blow, a button that is held.
#include "Player.h"

#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/menus/Warp.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "kit/characters/items/Projectile.h"
#include "npc/IsRendered.h"

namespace {

// Adds two moves on top of PlayerTest: going for a seat and measuring a walk. Both place the
// player first, so a test can call them wherever its last step has left the player.
class InterplayTest : public PlayerTest {
protected:
    // Only sets it going: the button is pressed and no time is waited. A test has to let some
    // seconds pass before it can expect somebody on the chair.
    void TakeSeat() {
        const Vec3 desk = Find("SchoolDesk");
        PutPlayer(desk + Vec3{0, 0, 1.6f}, desk);
        Press("Action");
    }
    // Metres in half a second, away from all furniture.
    float Walk() {
        const Vec3 free = Find("Start");
        PutPlayer(free, free + Vec3{1, 0, 0});
        Push("Vertical", 1, 0.5f);
        // The distance from the start counts, not the length of the way. Somebody still held by a
        // chair or a dance gets about 0, whichever way they were pushed.
        return Distance(player->Position(), free);
    }
};

TEST_F(InterplayTest, WhoSitsKeepsTheSeatWhileAnotherIsPlayed) {
    const SystemManager& system = *SystemManager::Instance();
    TakeSeat();
    Live(4);
    ASSERT_TRUE(system.isCharacterSat());
    ChangeCharacter();
    // The system answers for whoever is played now. That the first one still sits shows only after
    // the second change.
    EXPECT_FALSE(system.isCharacterSitting() || system.isCharacterSat()) << "the other one stands";
    EXPECT_GT(Walk(), 0.5f);
    ChangeCharacter();
    EXPECT_TRUE(system.isCharacterSitting() && system.isCharacterSat());
    EXPECT_EQ(player->Get<Animator>()->State(), "Sit.Movement");
    Push("Vertical", -1, 0.1f);
    EXPECT_FALSE(sit->m_Active);
}

TEST_F(InterplayTest, PromptsAndBedsAreForWhoIsPlayed) {
    const Vec3 bed = Find("BedSingleA(Clone)");
    PutPlayer(bed + Vec3{0, 0, 1.1f}, bed);
    // Proves that this spot brings up the prompt, so that its absence after the change is due to
    // the change and not to the place.
    ASSERT_TRUE(IsPrompted("{Action} Lie down"));
    // Kept because player means whoever is played at the moment, and she has to be moved while it
    // is the other one.
    const Ref<Object> girl = player;
    ChangeCharacter();
    EXPECT_FALSE(IsPrompted("{Action} Lie down"));
    girl->SetPosition(Find("Start"));
    Live(0.1f);
    ChangeCharacter();
    EXPECT_FALSE(IsPrompted("{Action} Lie down")) << "it is far away";
    Press("Action");
    EXPECT_FALSE(player->Get<Sleep>()->m_Active);
}

TEST_F(InterplayTest, WhoLiesToppledCanDoNothingElse) {
    // The dance comes before the fall so that the last check can tell whether it is taken up again
    // afterwards.
    controller->TryStartGenericAnime("Dancing", "Dancing", false, false, false, false);
    const Vec3 desk = Find("SchoolDesk");
    PutPlayer(desk + Vec3{0, 0, 1.6f}, desk);
    // Bound to the one who falls, so it still speaks of the same body after the changes.
    const auto& body = *player->Get<RagdollGenerater>();
    player->Get<RagdollGenerater>()->RagdollON(4);
    ChangeCharacter();
    ChangeCharacter();
    EXPECT_EQ(camera->Anchor(), body.GetNeckTrm());
    EXPECT_FALSE(IsPrompted("{Action} Sit down"));
    // From here on each way into another action is tried: the buttons, the ability itself without
    // its prompt, and a clip.
    for (const char* button : {"Action", "Jump", "Crouch"}) Press(button);
    sit->SetSitObject(game.world.FindFirst<SitObject>());
    sit->StartAbility();
    controller->TryStartGenericAnime("byebye", "byebye", true, false, false, false);
    EXPECT_FALSE(player->Get<Animator>()->IsEnabled()) << "clips pull at a body that lies";
    // Twice the 4 given to RagdollON, which leaves time for getting up as well.
    Live(8);
    EXPECT_FALSE(body.isRagDoll);
    EXPECT_EQ(player->Get<Animator>()->State(), "idle");
    EXPECT_GT(Walk(), 0.5f) << "still dances";
}

TEST_F(InterplayTest, WhoLiesFarFromWhereTheyFellTravelsAllTheSame) {
    PutPlayer(Find("Start"), {});
    auto& body = *player->Get<RagdollGenerater>();
    body.RagdollON(6);
    body.Throw({4, 4, 4});
    Live(1.5f);
    const Object& bed = *game.world.Find("BedSingleA(Clone)");
    Warp(bed);
    Live(0.5f);
    // Taken at the hip, as the position of the object alone would not show whether the limp body
    // came along.
    EXPECT_LT(Distance(body.GetHipTrm()->Position(), bed.Position()), 2.5f);
}

// Nobody sees them take the last steps.
TEST_F(InterplayTest, WhoIsLostFromSightOnTheWayToASeatSitsDown) {
    Object& boy = *SystemManager::Instance()->ChangeCharacter[0];
    Sit& its = *boy.Get<Sit>();
    SitObject& seat = *game.world.Find("SchoolDesk")->GetBelow<SitObject>();
    const Vec3 at = seat.object->Position();
    boy.Get<CharacterController>()->SetPosition(at + Vec3{0, 0, 2});
    PutPlayer(at + Vec3{0, 0, 5}, at);
    its.SetSitObject(&seat);
    its.StartAbility();
    Live(0.1f);
    ASSERT_TRUE(its.m_Active && !its.SatOnFlag);
    // Takes the hold for the unseen directly, so the outcome does not hang on where the camera
    // looks. He was 2 m away 0.2 seconds before the last check, too far to have walked, so he must
    // have been put on the seat.
    HeldBody::Take(boy, *sit, HoldOfUnseen(boy));
    Live(0.1f);
    EXPECT_TRUE(its.SatOnFlag);
}

TEST_F(InterplayTest, ADancerCanTakeASeat) {
    controller->TryStartGenericAnime("Dancing", "Dancing", false, false, false, false);
    TakeSeat();
    Live(4);
    EXPECT_EQ(player->Get<Animator>()->State(), "Sit.Movement");
}

TEST_F(InterplayTest, WhoSitsCanThrow) {
    PutPlayer(Find("Ball"), {});
    // Standing where the thing lies for half a second gets it into the hands; the lines below need
    // a current item.
    Live(0.5f);
    const Inventory& hands = *player->Get<Inventory>();
    const ItemType& ball = *hands.GetCurrentItem()->m_ItemType;
    const int balls = hands.GetItemCount(ball, false);
    TakeSeat();
    Live(4);
    Press("Fire");
    const Animator& animator = *player->Get<Animator>();
    // The two layers are apart: the whole body stays in the seat while the upper body throws.
    EXPECT_EQ(animator.State(), "Sit.Movement");
    EXPECT_EQ(animator.State(AnimationLayer::UpperBody), "throw");
    Live(0.5f);
    EXPECT_EQ(hands.GetItemCount(ball, false), balls - 1);
}

TEST_F(InterplayTest, ThroughAScopeOneHitsWhatOneSees) {
    PutPlayer(Find("SniperRifle"), {});
    Live(0.5f);
    const Vec3 crate = Find("Crate");
    PutPlayer(crate + Vec3{0, 0, -8}, crate);
    const auto& eye = *camera->object->Get<Camera>();
    const float wide = eye.FieldOfView;
    // Held down until the release further below, since the scope has to stay up through the shot.
    game.input.Press("Zoom");
    Live(1);
    EXPECT_TRUE(game.world.Find("Scope"));
    EXPECT_LT(eye.FieldOfView, wide / 4);
    // Asked before the shot, so no dart can be in the way. The player is left out, or the ray
    // could end at their own body.
    const auto seen = game.physics.Raycast(eye.object->Position(), eye.object->Forward(), 100,
                                           {.ignore = player.Get()});
    ASSERT_TRUE(seen);
    Press("Fire");
    Live(1.5f); // it is loaded first
    const auto* dart = game.world.FindFirst<Projectile>();
    ASSERT_TRUE(dart);
    EXPECT_LT(Distance(dart->object->Position(), seen->point), 0.05f);
    game.input.Release("Zoom");
    Live(1);
    EXPECT_FALSE(game.world.Find("Scope"));
    EXPECT_NEAR(eye.FieldOfView, wide, 0.1f);
}

TEST_F(InterplayTest, ButtonsThatAreHeldGoWithThePlayer) {
    // The measure for the end: a Boost that still counted would make the second walk longer than
    // this one.
    const float walks = Walk();
    PutPlayer(Find("WaterPistol"), {});
    Live(0.5f);
    game.input.Press("Boost");
    game.input.Press("Fire");
    Live(0.6f);
    const Inventory& hands = *player->Get<Inventory>();
    const ItemType& pistol = *hands.GetCurrentItem()->m_ItemType;
    ChangeCharacter();
    Live(0.2f); // for a shot that was due
    const int rounds = hands.GetItemCount(pistol, true);
    Live(1);
    EXPECT_EQ(hands.GetItemCount(pistol, true), rounds) << "goes on firing";
    // Let go while the other one is played, so the first has to forget the buttons without having
    // seen them released.
    game.input.Release("Boost");
    game.input.Release("Fire");
    ChangeCharacter();
    EXPECT_NEAR(Walk(), walks, 0.1f) << "still runs";
}

} // namespace
