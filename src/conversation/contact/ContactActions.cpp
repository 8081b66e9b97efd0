// High five, hug and hand in hand: what friends do when the player asks.
#include "actions/DanceGeneric.h"
#include "actions/EmptyHands.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/TalkManager.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/Handclasp.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr float kHighFive = 1.9f, kHug = 3.4f; // seconds, as the clips
constexpr int kOnlyNice = 21;                  // liking from which somebody would do it later
constexpr int kCheered = 3, kComforted = 1;    // moods
constexpr float kGrown = 0.85f;                // size of who is hugged as a man

constexpr float kAsTall = 0.85f; // of the other's height
constexpr float kLittle = 0.6f;  // the same: one stoops for them
constexpr float kStep = 0.25f;   // metres

enum { kBoy, kGirl };
// Metres between two adults. Faces keep their distance.
constexpr float kHighFiveGap = 0.78f;
constexpr float kHugGap = 0.56f, kHugAside = 0.05f; // if heads are as large as an adult's

float Apart() { return SettingManager::Chosen().ContactDistance; }
CharacterStatus& Player() { return *System().m_CharacterStatus; }
int SexOf(const CharacterStatus& who) { return who.Sex == 0 ? kBoy : kGirl; }

// Bears are stout, and too stiff to stoop.
float StatureOf(const CharacterStatus& who) {
    constexpr float kBear = 0.9f;
    return isTeddy(*who.object) ? kBear : BodySizeOf(*who.object);
}

// Only the player stays there.
bool StaysOnFloor(const CharacterStatus& who) {
    const auto* sit = who.object->Get<Sit>();
    const SitObject* seat = sit && sit->m_Active ? sit->m_SitObject.Get() : nullptr;
    return &who == &Player() && seat && (seat->SeizaPose || seat->TaiikuZuwariPoze);
}

const char* HighFiveOf(const CharacterStatus& who, const CharacterStatus& other) {
    const bool isLittle = StaysOnFloor(other) || StatureOf(other) < kLittle * StatureOf(who);
    if (isLittle && !isTeddy(*who.object)) return "highfive_low";
    return SexOf(who) == kBoy ? "highfive_00N" : "f02_highfive_00N";
}

// Both halves of a head, one of each. Some have grown a huge one.
float HeadsOf(const CharacterStatus& one, const CharacterStatus& other) {
    return (HeadSizeOf(*one.object) + HeadSizeOf(*other.object)) / 2;
}

// One looks down to somebody slighter.
const char* HugOf(const CharacterStatus& who, const CharacterStatus& other) {
    const bool isTall = who.object->LocalScale().y > kGrown;
    return SexOf(other) == kGirl && (SexOf(who) == kGirl || isTall) ? "hug Near" : "hug";
}

Encounter::Way WayOfHighFive(const CharacterStatus& player, const CharacterStatus& partner) {
    const float size = (StatureOf(player) + StatureOf(partner)) / 2;
    return {.gap = std::max(kHighFiveGap * size, kHugGap * HeadsOf(player, partner)) + Apart(),
            .seconds = kHighFive,
            .own = HighFiveOf(player, partner),
            .partners = HighFiveOf(partner, player),
            .touch = Handclasp::Clap,
            .from = 0.45f,
            .to = 1};
}

Encounter::Way WayOfHug(const CharacterStatus& player, const CharacterStatus& partner) {
    const float heads = HeadsOf(player, partner);
    return {.gap = kHugGap * heads + Apart(),
            .aside = kHugAside * heads,
            .seconds = kHug,
            .own = HugOf(player, partner),
            .partners = HugOf(partner, player),
            .touch = Handclasp::HoldShoulders,
            .from = 0.45f,
            .to = 2.7f};
}

bool AreAsTall(const CharacterStatus& one, const CharacterStatus& other) {
    const float ratio = BodySizeOf(*one.object) / BodySizeOf(*other.object);
    return std::min(ratio, 1 / ratio) > kAsTall;
}

void GrowCloser(CharacterStatus& who, CharacterStatus& other, int mood) {
    who.AddLike(other.ID, 1);
    other.AddLike(who.ID, 1);
    who.AddMood(mood);
}

// An animal that was led by the paw is on four legs again.
bool Cries(const CharacterStatus& who) {
    LetGoOfHands(*who.object);
    if (IsHumanoid(*who.object)) return false;
    who.object->Get<DanceGeneric>()->Naku(DanceGeneric::NakuType::Stand1);
    return true;
}

} // namespace

void TalkManager::HighFive() {
    const int liking = g_Status->LikingOf(Player().ID);
    if (liking < SystemManager::LikeAcquaintance) return Refuse(ChatRandomKidding());
    if (liking < SystemManager::LikeBestFriend)
        return PartnerSays(liking < kOnlyNice ? "不, 谢谢你！." : "我们还不熟...");
    if (Cries(*g_Status)) return;
    PartnerSays("好的.");
    GrowCloser(*g_Status, Player(), kCheered);
    Encounter::Begin(*Player().object, *g_Status->object, WayOfHighFive(Player(), *g_Status));
}

// Pupils and small children clap hands instead, and so does who reaches only up to the other's
// chest: in size, on stairs, or because they sit.
void TalkManager::Hug() {
    if (g_Status->LikingOf(Player().ID) < SystemManager::LikeAcquaintance)
        return Refuse(ChatRandomKidding());
    if (Cries(*g_Status)) return;
    if (SettingManager::Chosen().ChatGreeting) PartnerSays("好的.");
    GrowCloser(*g_Status, Player(), kComforted);
    Object &player = *Player().object, &partner = *g_Status->object;
    const bool areEven = AreAsTall(Player(), *g_Status) && !IsAtRest(player) &&
                         std::abs(partner.Position().y - player.Position().y) < kStep;
    const auto way = AreOfAge(player, partner) && areEven ? WayOfHug : WayOfHighFive;
    Encounter::Begin(player, partner, way(Player(), *g_Status));
}

void TalkManager::HoldHands() {
    auto& hands = *HoldHandsIKManager::Instance();
    hands.EndHoldHands();
    if (g_Status->LikingOf(Player().ID) < SystemManager::LikeAcquaintance)
        return Refuse(ChatRandomKidding());
    if (HasToAsk()) return;
    if (SettingManager::Chosen().ChatGreeting) PartnerSays("好的.");
    if (auto* animal = g_Status->object->Get<DanceGeneric>()) animal->ChangeHumanoid();
    hands.SetHoldHands(*Player().object, *g_Status->object);
}
