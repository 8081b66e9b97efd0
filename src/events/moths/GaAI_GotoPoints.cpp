/*
 * Fills the shop with moths, lends them the points they fly to, and rewards the player when all
 * are beaten. CharacterShow switches off the shop's break triggers, gives the clerk another
 * greeting and adds the moths one by one to the cast. Each moth then asks AnyPoint for its next
 * goal by itself. Won and CharacterHide both undo the changes to triggers and greeting, so either
 * of them may come first, or both in turn.
 */
#include "events/moths/GaAI_GotoPoints.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/time/Routines.h"
#include "events/moths/GaAI_Conveni.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "props/Props.h"
#include "props/pickups/LetLie.h"
#include "world/breaking/ShopDestroyTrigger.h"

namespace {

constexpr TimedEvent::Plan kMoths{.slot = FrameSchedule::Slot::Moth,
                                  .hours = {At(15, 30), At(17)},
                                  .stage = {{1.76f, -1, -14.94f}, {44.16f, 1e6f, 33.66f}},
                                  .trophy = Trophy::ID::Event_Ga,
                                  .told = TimedEvent::Told::EachTime,
                                  .title = "コンビニで蛾が大量発生！",
                                  .name = "event.moths",
                                  .isOfEnemies = true};

constexpr float kApart = 0.3f;  // metres
constexpr float kSize = 1.6f;   // times as large as other moths
constexpr float kHealth = 10;   // a slap is enough
constexpr float kReach = 0.55f; // metres
constexpr float kLies = 8;      // seconds, on the floor
constexpr int kGratitude = 50;
constexpr float kThanks = 3; // seconds, until the clerk greets as ever

} // namespace

const TimedEvent::Plan& GaAI_GotoPoints::ItsPlan() const { return kMoths; }

bool GaAI_GotoPoints::MayBegin() const {
    return !TrophyManager::Instance()->MissionCheck(kMoths.trophy);
}

// Picks a wall first and then a point on it, so the three walls are equally likely however many
// points they have. With 2 points on one wall and 6 on another, each of the 2 is chosen three
// times as often. No list may be empty, since a reference to one of its entries is returned.
const Ref<Object>& GaAI_GotoPoints::AnyPoint(bool onWall) const {
    Random& random = Game::Instance().random;
    const std::vector<Ref<Object>>* const walls[] = {&PosKabe1, &PosKabe2, &PosKabe3};
    return random.OneOf(onWall ? *random.OneOf(walls) : PosTen);
}

Routine GaAI_GotoPoints::CharacterShow() {
    MindShop(false);
    if (Clerk) Complain();
    // Counts the first moth as well: a Max of 10 gives 11 of them, the last 3 metres behind GaObj.
    for (int i = 0; i <= Max; ++i) {
        AddMoth(GaObj->Position() + Vec3{0, 0, kApart * float(i)});
        co_await Seconds(1);
    }
}

// Whoever is in the shop already hears it at once.
void GaAI_GotoPoints::Complain() {
    const ChatEvent& voice = *Clerk->Get<ChatEvent>();
    // Has to be kept before GreetWith replaces it, as AisatuResetInvoke gives it back later. For
    // the same reason isSaw is read before the greeting changes.
    AisatuBU = voice.str_AisatuBU;
    const bool hasCustomer = voice.isSaw;
    Talker::Of(*Clerk).GreetWith("ガがいっぱいで大変！");
    if (hasCustomer) Troupe::SpeakUp(*Clerk);
}

void GaAI_GotoPoints::AddMoth(Vec3 at) {
    Object& moth = *AddProp(*object, "Scene/Ga", at);
    moth.SetLocalScale(Vec3{kSize});
    moth.Add<Health>([](Health& health) {
        health.m_MaxHealth = kHealth;
        health.m_DeactivateOnDeath = true;
        health.m_DeactivateOnDeathDelay = kLies;
    });
    // The moth's scale enlarges the ball, too: 0.55 / 1.6 is about 0.34, which comes out as 0.55
    // metres in the world.
    auto& reach = moth.Add<SphereCollider>([](auto& ball) { ball.Radius = kReach / kSize; });
    LetLie(moth);
    // It flies by SetPose, so physics must not pull at it until Spin switches this off.
    moth.Get<RigidBody>()->SetKinematic(true);
    moth.Add<GaAI_Conveni>().Reach = reach;
    // A moth is a prop and doesn't come through Enter, so it is put among the members by hand.
    cast.members.emplace_back(moth);
    cast.MustFall(moth, true);
}

void GaAI_GotoPoints::MindShop(bool minds) {
    for (const Ref<ShopDestroyTrigger>& things : mShopDestroyTrigger)
        if (things) things->SetEnabled(minds);
}

void GaAI_GotoPoints::AisatuResetInvoke() {
    if (Clerk) Talker::Of(*Clerk).GreetWith(AisatuBU, false);
}

void GaAI_GotoPoints::Won() {
    // Done before the clerk is asked for, so that the shop is itself again even without one.
    MindShop(true);
    if (!Clerk) return;
    auto& clerk = *Clerk->Get<CharacterStatus>();
    clerk.AddLike(System().m_CharacterStatus->ID, kGratitude);
    clerk.SetShapeSmile();
    Clerk->Get<ChatEvent>()->Chat(Localize::FindChat("哦!非常感谢你!"), 10);
    After(kThanks, &GaAI_GotoPoints::AisatuResetInvoke);
}

// Also ends an afternoon on which nobody won. After a win it merely repeats what was done, with
// the same greeting.
bool GaAI_GotoPoints::CharacterHide() {
    AisatuResetInvoke();
    MindShop(true);
    return TimedEvent::CharacterHide();
}
