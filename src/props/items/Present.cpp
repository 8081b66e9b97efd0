#include "props/items/Present.h"

#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "props/DeskObjManager.h"

const std::vector<NamedCall> Present::kCalls = {{"GiveEnd", &Present::GiveEnd}};

namespace {

constexpr float kGiven = 1.7f, kHeld = 2; // seconds

void Play(const Object& who, float seconds, const char* base, const char* upper) {
    if (auto* anime = who.Get<GenericAnime>()) anime->PlayFor(seconds, base, upper, false, false);
}

Object* PutInHand(const CharacterStatus& who, PropType type, Object* gift) {
    return DeskObjManager::Instance()->GetObj(who.HandRtrm.Get(), type, true, who.Sex, gift,
                                              nullptr, true);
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
    Play(giver, kGiven, "", "Give01");
}

void Present::GiveEnd() {
    if (!taker_ || !gift_) return;
    const CharacterStatus& taker = *Ref(taker_->Get<CharacterStatus>());
    const auto* sit = taker_->Get<Sit>();
    Play(*taker_, kHeld, sit && sit->m_Active ? "" : "Get01", "Get01");
    PutInHand(taker, type_, gift_.Get())->Destroy(kHeld);
    gift_ = nullptr;
}
