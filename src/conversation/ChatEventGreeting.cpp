/*
 * Decides what somebody does when another character comes near, and keeps track of the player's
 * visit afterwards. Aisatu filters out those who can't or needn't speak and leaves the choice of
 * words to Greet, which sends them through Hail to the speech. isSaw links the two halves: a
 * greeting sets it, WatchSeat needs it before anything is offered to a seated guest, and
 * PlayerLeft or Frame clears it. Frame has to run for the pause to pass and for a visit to a shop
 * to end.
 */
#include "actions/Companions.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatChange.h"
#include "conversation/ChatEvent.h"
#include "conversation/ChatLongSetting.h"
#include "conversation/ChatManager.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/ik/LookAtIK.h"
#include "math/Words.h"
#include "npc/CharacterAI.h"
#include "npc/school/InClass.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/shops/ShopEnterTrigger.h"

namespace {

constexpr float kNear = 4;   // metres, within which a greeting can be read
constexpr float kLong = 15;  // seconds that it stays
constexpr float kPause = 15; // seconds between two of them
constexpr float kFar = 36;   // squared metres: of no more interest
constexpr int kLookSlot = 1;
constexpr float kBeside = 2; // metres from the chest, within which somebody is looked at at once
constexpr Vec3 kChest{0, 1, 0};

bool GoAlong(const Object& who, const Object& leader) {
    const std::vector<Object*> companions = CompanionsOf(leader);
    return std::ranges::find(companions, &who) != companions.end();
}

// Whoever is met late in the day, or in the middle of the night, hears no good morning.
std::string InTime(const CharacterStatus& who, const std::string& greeting) {
    // After 11 or before 5, a greeting is exchanged only if it contains the text of
    // greeting.morning. If no phrase can be drawn, it stays as it was.
    const double now = System().clock->GameTime();
    const bool isOver = (now > At(11) || now < At(5)) &&
                        greeting.find(Localize::FindKey("greeting.morning")) != greeting.npos;
    const std::string other = isOver ? Phrases::Draw(who, "talk") : "";
    return other.empty() ? greeting : other;
}

bool IsTaught(const CharacterStatus& who) {
    return who.ClassRoom > 0 && TeacherAt(who.object->Position());
}

Object& HeadOf(Object& somebody) {
    const auto* status = somebody.Get<CharacterStatus>();
    return status && status->Headtrm ? *status->Headtrm : somebody;
}

} // namespace

// Runs on both sides of a meeting: the player's own ChatEvent just turns the head and drops out
// where the comer's tag is checked, while the other's goes on to greet. The returns before
// AisatuWait is set start no pause, so whoever kept silent there can greet at the next approach.
void ChatEvent::Aisatu(const Collider& col) {
    const Object& comer = *col.object;
    if (object->tag == "Player" && comer.tag == "Character 1" &&
        SettingManager::Chosen().LookAtNearCharacter)
        Face(&HeadOf(*col.object));
    const auto* status = comer.Get<CharacterStatus>();
    if (isDied || comer.tag != "Player" || !status) return;
    if (status->m_Health && !status->m_Health->IsAlive()) return; // is out cold
    if (!ComeNearTalk || !Ability::CanAct(*object)) return;
    LookAtPlayer(true);
    if (!SettingManager::Chosen().ChatGreeting) return;
    if (AisatuWait > 0) { // greeted a moment ago, say downstairs: is offered a seat all the same
        // Without this, a guest who comes in during the pause would find isSaw false, and
        // WatchSeat would pass them over. A visit already seen stays so.
        isSaw |= HasGuest() && m_CharacterStatus->LikingOf(System().m_CharacterStatus->ID) >= 0;
        return;
    }
    if (GoAlong(*object, comer)) return;      // they have met
    if (IsTaught(*m_CharacterStatus)) return; // and greets afterwards
    // A guest is welcome, and news are told, whatever else is said.
    const bool hasToGreet = HasGuest() || Talker::Of(*object).HasNews();
    if (!hasToGreet && !HasTimeToChat()) return;
    // Set whether or not Greet finds words. Frame counts on from 1 and returns to 0 past kPause,
    // so the next greeting can come after some 14 seconds.
    AisatuWait = 1;
    Greet(comer);
}

// Tries the cases in order of precedence and stops at the first that fits: asleep on a seat,
// hostile, a line of ChatChange, and last the greeting itself. In another order, a sleeper could
// scold or an enemy wish a good day.
void ChatEvent::Greet(const Object& comer) {
    const auto* sleep = object->Get<Sleep>();
    if (sleep && sleep->SatOnFlag && !str_Aisatu.empty()) // snores, for one
        return Hail(Localize::FindChat(str_Aisatu), kNear, kLong);
    const int liking = m_CharacterStatus->LikingOf(System().m_CharacterStatus->ID);
    if (liking < 0) {
        Hail(Localize::FindChat(str_HatePlayer), kNear, kLong);
        return m_CharacterStatus->SetShapeEyeSmall();
    }
    Talker& talker = Talker::Of(*object);
    // News, a cry, a reminder or a goodbye come before what they say every day at this hour.
    const bool isUsual = HasUsualGreeting() && !talker.HasNews();
    const auto* change = isUsual ? object->Get<ChatChange>() : nullptr;
    if (const auto line = change ? change->CheckChange(comer) : std::nullopt) {
        const std::string words = Localize::FindAisatu(*line);
        return Hail(change->CheckTime() ? talker.Greeting(words) : words, kNear, kLong);
    }
    const auto* mind = object->Get<CharacterAI>();
    if (mind && mind->isAttacker()) return; // has other things to say
    // At liking 0, an empty greeting or Like1OverAisatu means silence; from 1 on, an empty one is
    // filled in below. isUsual has been settled by then, which matters because the new text no
    // longer equals an empty str_AisatuBU.
    if (isSaw || (liking < 1 && (Like1OverAisatu || str_Aisatu.empty()))) return;
    if (str_Aisatu.empty()) str_Aisatu = "おはよう。";
    m_CharacterStatus->SetShapeReset();
    const std::string wonder = isUsual ? WonderAt(comer) : "";
    const std::string greeting = InTime(*m_CharacterStatus, Phrases::AtThisHour(str_Aisatu));
    // The seconds come from the letters of str_Aisatu, even where InTime has put other words in
    // its place. A wonder carries no further than kNear, even in a shop.
    if (wonder.empty())
        Hail(isUsual ? talker.Greeting(greeting) : greeting, ReachOfGreeting(),
             float(LetterCount(str_Aisatu)));
    else
        Hail(Localize::FindAisatu(wonder), kNear, kLong);
    if (!isUsual) talker.NoteTalk();
    const auto* matter = object->Get<ChatLongSetting>();
    if (isUsual && matter && matter->Invites()) // goes on about it
        AddToAnswer(Phrases::DrawOwn(*m_CharacterStatus, "talk"));
    isSaw = true;
}

void ChatEvent::Hail(const std::string& words, float heard, float seconds) {
    const bool isNews = Talker::Of(*object).HasNews();
    Speak({words, heard, seconds, 0, true, isNews ? Speech::Kind::News : Speech::Kind::Remark});
}

// Guests hear it all over the shop.
float ChatEvent::ReachOfGreeting() const {
    return ShopEnterINPoint ? ShopEnterTrigger::kEarshot : kNear;
}

// A cat in a tail coat, or a child, is no everyday sight at school.
std::string ChatEvent::WonderAt(const Object& comer) const {
    const int sex = m_CharacterStatus->Sex;
    if (ForCatAtSchool && isCatButler(comer)) return ChatManager::GetAisatuCat(sex);
    const bool isInPlace = NowPlace(object->Position()) != PlaceID::None;
    if (ForChildAtSchool && isInPlace && isChild(comer)) return ChatManager::GetAisatuChild(sex);
    return {};
}

void ChatEvent::PlayerLeft() {
    // A visit to a shop outlasts earshot: there, Frame clears these once the trigger says that the
    // player has gone.
    if (!ShopEnterINPoint) isSaw = isCharacterSitSaw = false;
    LookAtPlayer(false);
}

void ChatEvent::LookAtPlayer(bool bl) {
    Face(bl ? System().m_CharacterStatus->Headtrm.Get() : nullptr);
}

void ChatEvent::LookAt(Object* head, float seconds) {
    Face(head);
    After(seconds, &ChatEvent::LookAhead);
}

void ChatEvent::LookAround() {
    Object* nearest = nullptr;
    const Vec3 here = object->Position();
    const auto away = [&](const Object& from) { return Distance(from.Position(), here); };
    if (SettingManager::Chosen().LookAtNearCharacter)
        for (const Collider* each : Game::Instance().physics.OverlapSphere(
                 here + kChest, kBeside, {.mask = Layer::Bit(Layer::Player)}))
            if (each->object->tag == "Character 1" &&
                (!nearest || away(*each->object) < away(*nearest)))
                nearest = each->object.Get();
    Face(nearest ? &HeadOf(*nearest) : nullptr);
}

// Cancelling first keeps an older LookAt from ending a newer one: with 5 seconds asked for and
// another head chosen after 3, the old timer would otherwise fire 2 seconds later. For null,
// Target is kept and the look is just switched off.
void ChatEvent::Face(Object* head) {
    Cancel(&ChatEvent::LookAhead);
    auto* look = object->Get<LookAtIK>();
    if (!look) return;
    if (head) look->Target = head;
    look->SetEnabled(head);
}

void ChatEvent::Frame() {
    if (!speech_.IsOn()) SayNext();
    if (IsOnceHeard()) ResetAisatu();
    if (object->tag == "Player" && SystemManager::FrameCnt == kLookSlot) KeepLooking();
    if (AisatuWait > 0)
        AisatuWait = AisatuWait > kPause ? 0 : AisatuWait + Game::Instance().time.Delta;
    if (ShopEnterINPoint && !HasGuest()) isSaw = isCharacterSitSaw = isOrdered = false;
    if (SitNearTalk) WatchSeat();
}

void ChatEvent::KeepLooking() {
    auto* look = object->Get<LookAtIK>();
    if (!look || !look->IsEnabled()) return;
    // kFar is a square: the look ends beyond 6 metres, or when its target is gone.
    const bool isNear =
        look->Target && System().GetDistancePlayer(look->Target->Position()) <= kFar;
    if (!isNear) look->SetEnabled(false);
}

bool ChatEvent::IsServing() const {
    const auto* mind = object->Get<CharacterAI>();
    const bool isOut = mind && (mind->DefendHuman || mind->isMoveMode == MoveMode::GotoHome);
    return ShopMember && !isOut;
}

bool ChatEvent::HasGuest() const { return ShopEnterINPoint && ShopEnterINPoint->Enter; }

void ChatEvent::WatchSeat() {
    const bool sits = System().isCharacterSat();
    // Getting up clears the flag, so sitting down again counts anew. It is set before OnSitNear,
    // so that a refusal there is not tried again every frame.
    if (!sits) isCharacterSitSaw = false;
    if (!sits || isCharacterSitSaw || !isSaw) return;
    isCharacterSitSaw = true;
    OnSitNear();
}

void ChatEvent::OnSitNear() {
    if (!SitNearTalk || isDied || !ShopMember || (isOrdered && !AllowAddOrder)) return;
    LookAtPlayer(true);
    Answer(Localize::FindChat(str_SitNearTalk), ReachOfGreeting(), kLong, false);
}
