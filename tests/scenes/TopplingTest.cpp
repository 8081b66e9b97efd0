// Somebody topples in the middle of something else.
#include "Player.h"

#include "actions/CharacterRespawner.h"
#include "actions/SearchRagdoll.h"
#include "actions/SitObject.h"
#include "actions/Sleep.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/animation/Animator.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "kit/characters/items/ItemHandler.h"
#include "persistence/settings/SettingManager.h"
#include "scenes/Wanderer.h"

namespace {

// Topples a character in the middle of something else, such as using an item, sitting, riding a
// lift or losing all health, and checks that the fall ends or outlasts it properly. The
// constructor gives the player's RagdollGenerater its bones; each test then sets up a situation,
// brings the body down with RagdollON or Health::Damage, and lets the scene run between checks.
// Checks made with no time passing after the fall concern the switch itself, while later ones
// concern where the body ends up and whether it recovers. Tests that loop must leave the character
// alive and upright for the next round.
class TopplingTest : public PlayerTest {
protected:
    TopplingTest() {
        body = player->Get<RagdollGenerater>();
        body->RagdollSet(RagdollManager::Instance()->RagdollGirl.Get()); // knows the bones
    }

    Ref<RagdollGenerater> body;
};

TEST_F(TopplingTest, WhatTheHandWasDoingIsOver) {
    auto& bag = *player->Get<Inventory>();
    auto& hands = *player->Get<ItemHandler>();
    const auto take = [&](std::string_view name) {
        bag.PickupItem(content.itemTypes->Find(name)->m_ID, 5, true, true);
    };
    take("Water");
    for (const char* name : {"Katana", "Ball", "WaterPistol"}) {
        SCOPED_TRACE(name);
        take(name);
        Live(0.2f);
        ASSERT_TRUE(hands.TryUse());
        Live(0.1f);
        // The fall comes while the use begun above is still running, and the item has to be out of
        // use at once, before any further time passes.
        body->RagdollON(1);
        const Item* item = bag.GetCurrentItem();
        EXPECT_FALSE(item->IsInUse());
        // This goes past ItemHandler to the item on the object itself. The count is read only
        // afterwards and must hold through the wait, so a use that went on while the body lies
        // there would show as spent pieces.
        item->object->Get<Item>()->TryUse(); // whoever asks the thing itself
        const int rounds = bag.GetItemCount(*item->m_ItemType, false);
        Live(0.8f);
        EXPECT_EQ(bag.GetItemCount(*item->m_ItemType, false), rounds);
        EXPECT_LT(Distance(item->object->Position(), body->GetHandRTrm()->Position()), 0.2f);
        // Asked for while the body is still limp, so the use has to wait: it is pending right
        // after RagdollOFF. StopUse then withdraws it, which is why the item must still be idle
        // after the long wait.
        hands.TryUse();
        body->RagdollOFF();
        EXPECT_TRUE(hands.IsUsePending()) << "until the body is free";
        hands.StopUse();
        Live(4);
        EXPECT_EQ(item, bag.GetCurrentItem());
        EXPECT_FALSE(item->IsInUse());
        EXPECT_TRUE(hands.TryUse());
        Live(3);
    }
}

TEST_F(TopplingTest, WhoLiesThereIsInTheMiddleOfThePictureWhateverTheirSize) {
    for (const float size : {1.f, 0.2f, 4.f}) {
        player->SetLocalScale(Vec3{size});
        System().cameras->CameraStateReset();
        body->RagdollON(3);
        Live(2);
        // In the camera's own space, y / z is the height above the line of sight divided by the
        // depth. A limit of 0.2 means about 11 degrees up or down, and as a ratio it suits a body
        // of size 0.2 as well as one of size 4.
        const Vec3 seen = camera->object->ToLocal(body->GetHipTrm()->Position());
        EXPECT_LT(std::abs(seen.y / seen.z), 0.2f) << size;
        Live(4);
    }
}

TEST_F(TopplingTest, TheFallenAreFoundAndStoodUp) {
    Object& boy = *System().ChangeCharacter[0];
    boy.Get<RagdollGenerater>()->RagdollON(1);
    Live(0.5f);
    // The three searches that expect 0 each rule out one case: a boy who is down but not defeated,
    // a reach of only 0.5, and the boy searching for himself. The call with true must come after
    // them, because it gives him health again and he is no longer found.
    EXPECT_EQ(SearchRagdoll(*player, false, 10), 0) << "he has only tripped";
    Live(4);
    boy.Get<Health>()->Damage({.amount = 5000});
    Live(0.5f);
    EXPECT_EQ(SearchRagdoll(*player, false, 0.5f), 0);
    EXPECT_EQ(SearchRagdoll(boy, false, 10), 0);
    EXPECT_EQ(SearchRagdoll(*player, true, 10), 1);
    Live(0.5f);
    EXPECT_GT(boy.Get<Health>()->m_CurrentHealth, 0);
    EXPECT_EQ(SearchRagdoll(*player, false, 10), 0);
}

TEST_F(TopplingTest, WhereWeaponsAreToysTheDefeatedSleepOnAFuton) {
    SettingManager::Instance()->FunnyMode = true;
    Object& boy = *System().ChangeCharacter[0];
    for (const float force : {0.f, 12.f}) { // or it throws him down
        boy.Get<Health>()->Damage({.amount = 5000, .force = {0, 0, force}, .attacker = &*player});
        Live(1);
        // Held as a Ref so that the check after SpawnThere can tell that the futon itself is gone.
        // The respawn also gives the boy back his health for the second blow.
        const Ref<Object> futon = game.world.Find("Obj_Futon1(Clone)");
        ASSERT_TRUE(futon);
        EXPECT_TRUE(boy.Get<Sleep>()->m_Active);
        EXPECT_EQ(boy.Get<Animator>()->State(), "sleep_hospital");
        EXPECT_LT(Distance(futon->Position(), boy.Position()), 0.7f);
        Live(2);
        EXPECT_TRUE(boy.Get<Sleep>()->m_Active);
        boy.Get<CharacterRespawner>()->SpawnThere();
        Live(0.1f);
        EXPECT_FALSE(futon);
        EXPECT_FALSE(boy.Get<Sleep>()->m_Active);
    }
}

TEST_F(TopplingTest, WhoSitsFallsFromTheSeat) {
    auto& health = *player->Get<Health>();
    SitObject& seat = *game.world.FindFirst<SitObject>();
    for (const Wanderer* other : game.world.FindAll<Wanderer>()) other->object->Destroy();
    for (const float amount : {1.f, 500.f}) { // down for a moment, and for good
        // One unit along the seat's own z axis, so the starting place is right whichever way the
        // seat is turned.
        controller->SetPosition(seat.object->ToWorld({0, 0, 1}));
        sit->SetSitObject(&seat);
        sit->StartAbility();
        Live(5);
        ASSERT_TRUE(sit->isSat);
        // Taken just before the blow and compared right after it, with no time in between: the
        // limp body has to begin in the sitting pose, within 0.02, instead of jumping to another
        // one. Only after the wait must the hips have moved by more than 0.5.
        const Vec3 hips = body->GetHipTrm()->Position(), head = body->GetHeadTrm()->Position();
        health.Damage({.amount = amount, .position = head, .force = player->Forward() * 8});
        EXPECT_TRUE(body->isRagDoll);
        EXPECT_LT(Distance(body->GetHipTrm()->Position(), hips), 0.02f);
        EXPECT_LT(Distance(body->GetHeadTrm()->Position(), head), 0.02f);
        Live(2.5f);
        EXPECT_GT(Distance(body->GetHipTrm()->Position(), hips), 0.5f);
        EXPECT_FALSE(seat.isSitting());
        // The blow of 1 is meant to let the player get up unaided; if health has run out, as the
        // 500 intends, Spawn is needed before the same standing check can apply to both.
        if (!health.IsAlive()) player->Get<CharacterRespawner>()->Spawn();
        Live(6);
        EXPECT_GT(body->GetHeadTrm()->Position().y, 1.1f) << "stands again";
    }
}

TEST_F(TopplingTest, WhoFallsOffALiftStaysBelow) {
    const Object& lift = *game.world.Find("Lift");
    controller->SetPosition(lift.Position() + Vec3{0, 0.2f, 0});
    Live(4);
    // Unless the lift has carried the player up, there is no height to fall from and the rest
    // would prove nothing.
    ASSERT_GT(player->Position().y, 0.5f);
    body->RagdollON(3);
    body->Throw({-5, 1, 0});
    Live(7);
    // Both start beyond the expected heights, so the first frame replaces them. Sampling each of
    // the 240 frames, eight seconds in all, catches even a brief ride back up, which a single look
    // at the end could miss.
    float least = 9, most = -9;
    for (int i = 0; i < 30 * 8; ++i) {
        game.Advance(1 / 30.f);
        least = std::min(least, player->Position().y);
        most = std::max(most, player->Position().y);
    }
    EXPECT_NEAR(least, 0, 0.02f);
    EXPECT_NEAR(most, 0, 0.02f);
}

} // namespace
