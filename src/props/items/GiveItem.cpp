/*
 * Passes an item from the giver to whoever GiveChara points to. Offerings are dealt with first,
 * then come the reasons to refuse, each with its own answer, and the giver keeps what is refused.
 * An accepted item changes owner and is held out while the two turn to each other. Then the taker
 * pauses, and liking, mood and memories follow.
 */
#include "props/items/GiveItem.h"

#include "actions/DanceGeneric.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/items/Present.h"

#include <algorithm>

namespace {

using Type = ItemSub::Type;

constexpr int kFull = 7; // of the hunger
constexpr int kMostLiking = 50;
constexpr float kTakes = 3; // seconds

bool IsPlayed(const CharacterStatus& who) {
    return who.object->name.find("(Player") != std::string::npos;
}

bool IsMeal(const ItemSub& item) {
    // Medicine counts as a meal too, so whoever is full declines it.
    return item.type == Type::Eat || item.type == Type::Drink || item.type == Type::Medicine;
}

// It is for places, not for people.
bool IsNoGift(const ItemSub& item) {
    constexpr Type kinds[] = {Type::LandMine,    Type::RollingPlate, Type::DanceMist,
                              Type::SmallMist,   Type::BigFaceMist,  Type::FireWorks,
                              Type::CalmdownMist};
    return std::ranges::find(kinds, item.type) != std::end(kinds);
}

void Say(const CharacterStatus& taker, const CharacterStatus& giver, const std::string& line) {
    Talker::Of(*taker.object).Answer(*giver.object, line);
}

void Decline(const CharacterStatus& taker, const CharacterStatus& giver, const char* line) {
    Say(taker, giver, Phrases::InOwnManner(taker, line));
    Talker::Of(*taker.object).Gesture("talk_deney");
}

// Food for today is enough for anybody.
bool HasRoom(const CharacterStatus& taker) {
    const auto& items = *taker.items;
    // Only the first item is looked at: somebody with food first and one more item refuses, but
    // not if the food comes second. The player is exempt from this.
    return IsPlayed(taker) || items.size() < 2 || items.front()->type != Type::Eat;
}

// How much better the two like each other.
int LikingFor(const ItemSub& item, const CharacterStatus& taker, int worth) {
    // Medicine counts 1 whatever its worth. A bouquet worth 40 can give 44, but below 10 the added
    // tenth rounds down to nothing. Above 50 little more is gained: 60 gives 50 + 60 / 50 = 51,
    // and 200 gives 54.
    int liking = item.type == Type::Medicine ? 1 : worth;
    if (item.type == Type::Bouquet && taker.Sex == 1) liking += liking / 10;
    return liking <= kMostLiking ? liking : kMostLiking + liking / kMostLiking;
}

void FaceEachOther(const CharacterStatus& giver, const CharacterStatus& taker) {
    const auto face = [](const CharacterStatus& who, Vec3 at) {
        // Both points are at the same height, so nobody tilts up or down.
        at.y = who.object->Position().y;
        if (who.m_RigidbodyCC) who.m_RigidbodyCC->SetRotation(Facing(at - who.object->Position()));
    };
    face(giver, taker.object->Position());
    const auto* sit = taker.object->Get<Sit>();
    // Whoever is sitting keeps the direction of the seat.
    if (!sit || !sit->m_Active) face(taker, giver.object->Position());
}

// Other food is soon forgotten.
void KeepInMind(CharacterStatus& taker, const ItemSub& item) {
    // The wish is checked first, so a wanted item is kept as a treat, be it a meal or not.
    if (item.Name == taker.WantEat)
        Memories::Keep(taker, "treat", item.Name);
    else if (!IsMeal(item))
        Memories::Keep(taker, "present", item.Name);
}

void Thank(CharacterStatus& giver, CharacterStatus& taker, const ItemSub& item) {
    // A meal is worth more to the hungry: a value of 500 and a hunger of 60 give (500 + 30) / 50 =
    // 10. A hunger below zero takes nothing away, and a sum below 50 is worth 0.
    const int worth = (item.value + (IsMeal(item) ? std::max(taker.Hungry, 0) / 2 : 0)) / 50;
    const int liking = LikingFor(item, taker, worth);
    taker.AddLike(giver.ID, liking);
    giver.AddLike(taker.ID, liking);
    taker.AddMood(worth);
    KeepInMind(taker, item);
    // Asked after the liking has been added, so the gift itself can earn the friendly answer.
    const bool isFriendly = taker.LikingOf(giver.ID) >= 1;
    Say(taker, giver,
        isFriendly ? Localize::FindKey("谢谢你!")
                   : Phrases::InOwnManner(taker, "こんな物で ごまかされないぞ！"));
}

// Whatever it was about to do can wait.
void StayForIt(const CharacterStatus& taker, const ItemSub& item) {
    auto* mind = taker.object->Get<CharacterAI>();
    if (!mind) return;
    InterruptFor(*mind, kTakes);
    // A present leaves the flag as it was, so it does not cancel a meal given just before.
    mind->EatFlag |= IsMeal(item);
    mind->isDucking = false;
}

// The Cat God asks for offerings, and eats them at once.
bool TakesOfferings(const Object& who) { return who.name.starts_with("Nekogami"); }

// The food does not go into the god's belongings. It is only shown, and GiveItem removes it from
// the giver.
void Offer(CharacterStatus& giver, CharacterStatus& god, PropType food) {
    Present::HoldOut(*giver.object, *god.object, food);
    FaceEachOther(giver, god);
    Say(god, giver, Phrases::Draw(god, "thanks"));
}

} // namespace

void GiveItem(CharacterStatus& giver, const std::shared_ptr<ItemSub>& item) {
    CharacterStatus* taker = giver.GiveChara ? giver.GiveChara->Get<CharacterStatus>() : nullptr;
    // Pointers are compared, so it must be this very item and not one like it. Without a taker, or
    // if the giver does not have it, nothing happens.
    const auto owned = std::ranges::find(*giver.items, item);
    if (!taker || owned == giver.items->end()) return;
    if (TakesOfferings(*taker->object) && IsMeal(*item)) {
        Offer(giver, *taker, item->objType);
        giver.items->erase(owned);
        return;
    }
    if (!IsHumanoid(*taker->object)) // says so in its own way
        return Say(*taker, giver, Localize::FindChat("いらない。"));
    if (IsNoGift(*item)) return Decline(*taker, giver, "いらない。");
    // A hunger of 7 still declines, and 8 accepts.
    if (IsMeal(*item) && taker->Hungry <= kFull)
        return Decline(*taker, giver, taker->Sex == 0 ? "ハラいっぱいだ！" : "おなかいっぱい！");
    // AddItem already hands the item over, so it has to be the last check. If HasRoom says no, it
    // is not called.
    if (!HasRoom(*taker) || !taker->AddItem(item))
        return Say(*taker, giver, Localize::FindKey("Items are full."));
    giver.items->erase(owned);
    Present::HoldOut(*giver.object, *taker->object, item->objType);
    FaceEachOther(giver, *taker);
    StayForIt(*taker, *item);
    Thank(giver, *taker, *item);
}
