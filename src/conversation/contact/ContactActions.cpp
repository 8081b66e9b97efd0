// High five, hug and hand in hand: what close friends do when the player asks.
#include "actions/DanceGeneric.h"
#include "characters/CharacterStatus.h"
#include "conversation/Liking.h"
#include "conversation/TalkManager.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr float kHighFive = 1.9f, kHug = 3.4f; // seconds, as the clips
constexpr int kOnlyNice = 21;                  // liking from which somebody would do it later
constexpr int kChildhood = 13;                 // years
constexpr float kGrown = 0.85f;                // size of who is hugged as a man

enum { kBoy, kGirl };
// Metres, by the sexes of both.
constexpr float kHighFiveGaps[2][2] = {{0.45f, 0.38f}, {0.38f, 0.34f}};
constexpr float kHugGaps[2][2] = {{0.32f, 0.29f}, {0.29f, 0.26f}};
constexpr float kHugGapOfChild = 0.2f;

CharacterStatus& Player() { return *System().m_CharacterStatus; }
int SexOf(const CharacterStatus& who) { return who.Sex == 0 ? kBoy : kGirl; }
bool IsSmall(const CharacterStatus& who) { return who.Age < kChildhood || who.beChild; }

const char* HighFiveOf(const CharacterStatus& who) {
    return SexOf(who) == kBoy ? "highfive_00N" : "f02_highfive_00N";
}

// One hugs somebody slighter more closely.
const char* HugOf(const CharacterStatus& who, const CharacterStatus& other) {
    const bool isTall = who.object->LocalScale().y > kGrown;
    return SexOf(other) == kGirl && (SexOf(who) == kGirl || isTall) ? "hug Near" : "hug";
}

void GrowCloser(CharacterStatus& who, CharacterStatus& other) {
    AddLike(who, other, 1);
    AddLike(other, who, 1);
}

bool Cries(const CharacterStatus& who) {
    if (IsHumanoid(*who.object)) return false;
    who.object->Get<DanceGeneric>()->Naku(DanceGeneric::NakuType::Stand1);
    return true;
}

} // namespace

void TalkManager::HighFive() {
    const int liking = LikingOf(*g_Status, Player());
    if (liking < SystemManager::LikeAcquaintance) return PartnerSays(ChatRandomKidding());
    if (liking < SystemManager::LikeBestFriend)
        return PartnerSays(liking < kOnlyNice ? "不, 谢谢你！." : "我们还不熟...");
    if (Cries(*g_Status)) return;
    PartnerSays("好的.");
    GrowCloser(*g_Status, Player());
    Encounter::Begin(*Player().object, *g_Status->object,
                     {.gap = kHighFiveGaps[SexOf(*g_Status)][SexOf(Player())],
                      .seconds = kHighFive,
                      .own = HighFiveOf(Player()),
                      .partners = HighFiveOf(*g_Status)});
}

void TalkManager::Hug() {
    if (LikingOf(*g_Status, Player()) < SystemManager::LikeAcquaintance)
        return PartnerSays(ChatRandomKidding());
    if (Cries(*g_Status)) return;
    if (SettingManager::Chosen().ChatGreeting) PartnerSays("好的.");
    GrowCloser(*g_Status, Player());
    const bool hasChild = IsSmall(*g_Status) || IsSmall(Player());
    Encounter::Begin(
        *Player().object, *g_Status->object,
        {.gap = hasChild ? kHugGapOfChild : kHugGaps[SexOf(*g_Status)][SexOf(Player())],
         .seconds = kHug,
         .own = HugOf(Player(), *g_Status),
         .partners = HugOf(*g_Status, Player())});
}

void TalkManager::HoldHands() {
    auto& hands = *HoldHandsIKManager::Instance();
    hands.EndHoldHands();
    if (LikingOf(*g_Status, Player()) < SystemManager::LikeAcquaintance)
        return PartnerSays(ChatRandomKidding());
    if (SettingManager::Chosen().ChatGreeting) PartnerSays("好的.");
    if (auto* animal = g_Status->object->Get<DanceGeneric>()) animal->ChangeHumanoid();
    hands.SetHoldHands(*Player().object, *g_Status->object);
}
