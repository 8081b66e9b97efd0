#include "props/items/Present.h"

#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "props/DeskObjManager.h"

#include <algorithm>

const std::vector<NamedCall> Present::kCalls = {{"GiveEnd", &Present::GiveEnd}};

namespace {

constexpr float kHeld = 3; // seconds, by whoever gets it

void Play(const CharacterStatus& who, const char* base, const char* upper) {
    if (who.m_RigidbodyCC)
        who.m_RigidbodyCC->TryStartGenericAnime(base, upper, false, false, false, false);
}

Object* PutInHand(const CharacterStatus& who, PropType type, Object* gift) {
    return DeskObjManager::Instance()->GetObj(who.HandRtrm.Get(), type, true, who.Sex, gift,
                                              nullptr, true);
}

// From here on people show each other a heart.
constexpr int kBestFriends = SystemManager::LikeBestFriend + 1, kMuch = 70, kGlad = 10;

void BecomeFriend(CharacterStatus& who, const CharacterStatus& other) {
    who.AddLike(other.ID, std::max(kBestFriends - who.LikingOf(other.ID), kMuch));
    who.AddMood(kGlad, true);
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
    Play(status, "", "Give01");
}

void Present::GiveEnd() {
    if (!taker_ || !gift_) return;
    const CharacterStatus& taker = *Ref(taker_->Get<CharacterStatus>());
    const auto* sit = taker_->Get<Sit>();
    Play(taker, sit && sit->m_Active ? "" : "Get01", "Get01");
    PutInHand(taker, type_, gift_.Get())->Destroy(kHeld);
    gift_ = nullptr;
    if (type_ == PropType::FriendshipDrink) After(kHeld, &Present::TakeEffect);
}

void Present::TakeEffect() {
    if (!taker_) return;
    CharacterStatus &giver = *object->Get<CharacterStatus>(),
                    &taker = *taker_->Get<CharacterStatus>();
    BecomeFriend(taker, giver);
    BecomeFriend(giver, taker);
}
