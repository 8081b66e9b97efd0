#include "props/items/Present.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/items/FullHand.h"

#include <algorithm>

const std::vector<NamedCall> Present::kCalls = {{"GiveEnd", &Present::GiveEnd}};

namespace {

constexpr const char* kGives = "Give01";
constexpr float kGiven = 1.7f, kHeld = 2, kFlowersHeld = 60; // seconds

bool AreFlowers(PropType gift) {
    return gift >= PropType::FlowerYellow && gift <= PropType::FlowerWhite;
}

// One bunch of them, which soon withers.
void Forget(const CharacterStatus& who, PropType flowers) {
    const auto its = std::ranges::find(*who.items, flowers, &ItemSub::objType);
    if (its != who.items->end()) who.items->erase(its);
}

void Play(const Object& who, float seconds, const char* base, const char* upper) {
    if (auto* anime = who.Get<GenericAnime>()) anime->PlayFor(seconds, base, upper, false, false);
}

Object* PutInHand(const CharacterStatus& who, PropType type, Object* gift) {
    Object* held = DeskObjManager::Instance()->GetObj(who.HandRtrm.Get(), type, true, who.Sex, gift,
                                                      nullptr, true);
    if (held) FullHand::Hold(*who.object, *held);
    return held;
}

} // namespace

void Present::HoldOut(Object& giver, Object& taker, PropType gift) {
    auto* present = giver.Get<Present>();
    if (!present) present = &giver.Add<Present>();
    if (present->gift_) present->gift_->Destroy();
    const CharacterStatus& status = *Ref(giver.Get<CharacterStatus>());
    present->gift_ = PutInHand(status, gift, nullptr);
    present->type_ = gift;
    present->taker_ = taker;
    Play(giver, kGiven, "", kGives);
}

void Present::Frame() {
    const auto* anime = object->Get<GenericAnime>();
    if (gift_ && !(anime && anime->Keeps(kGives))) gift_->Destroy();
}

void Present::GiveEnd() {
    if (!taker_ || !gift_) return;
    if (!IsHumanoid(*taker_)) return gift_->Destroy(); // eats it at once
    const CharacterStatus& taker = *Ref(taker_->Get<CharacterStatus>());
    const auto* sit = taker_->Get<Sit>();
    Play(*taker_, kHeld, sit && sit->m_Active ? "" : "Get01", "Get01");
    if (held_) held_->Destroy();
    const bool isBusy = FullHand::HasTools(*taker_);
    held_ = PutInHand(taker, type_, gift_.Get());
    held_->Destroy(AreFlowers(type_) && !isBusy ? kFlowersHeld : kHeld);
    gift_ = nullptr;
    if (AreFlowers(type_)) Forget(taker, type_);
    if (auto* mind = taker_->Get<CharacterAI>()) SetWillDestroyObj(*mind, *held_);
}
