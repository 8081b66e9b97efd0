/*
 * Moves a gift from the giver's hand to the taker's in step with their clips. HoldOut starts the
 * giver's clip and puts the gift in hand, GiveEnd passes it on when called by name, and Frame
 * removes whatever is left over once a clip has stopped. The state sits in a Present on the giver,
 * which is used again for the next gift.
 */
#include "props/items/Present.h"

#include "actions/DanceGeneric.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/Placing.h"
#include "props/items/FullHand.h"

#include <algorithm>

const std::vector<NamedCall> Present::kCalls = {{"GiveEnd", &Present::GiveEnd}};

namespace {

constexpr const char *kGives = "Give01", *kTakes = "Get01";
constexpr float kGiven = 1.7f, kHeld = 2, kFlowersHeld = 60; // seconds

bool AreFlowers(PropType gift) {
    // Relies on the order of PropType: the flowers have to stay together, from FlowerYellow to
    // FlowerWhite.
    return gift >= PropType::FlowerYellow && gift <= PropType::FlowerWhite;
}

// What has no shape is in an envelope.
PropType ShapeOf(PropType gift) {
    return DeskObjManager::OriginalOf(gift) ? gift : PropType::Obj_Gantan_Otoshidama;
}

// Stands on the palm like on a tray, and looks at the taker all the way.
class OnPalm : public ComponentOf<OnPalm> {
public:
    static constexpr int kOrder = 2020; // once hands are where they are to be

    Quat Turn;

    void LateFrame() override {
        if (object->Parent()) StandOnPalm(*object, Turn);
    }
};

bool Does(const Object& who, const char* state) {
    const auto* anime = who.Get<GenericAnime>();
    return anime && anime->Keeps(state);
}

// One bunch of them, which soon withers.
void Forget(const CharacterStatus& who, PropType flowers) {
    // Only the first match goes: of three bunches of one kind, two stay.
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
    // A gift still held out from an earlier call goes first, or its Ref would be overwritten and
    // nothing here would remove it.
    if (present->gift_) present->gift_->Destroy();
    const CharacterStatus& status = *Ref(giver.Get<CharacterStatus>());
    // Frame destroys the gift as soon as the giver no longer keeps this clip, so a giver without
    // GenericAnime holds it only briefly.
    Play(giver, kGiven, "", kGives);
    present->type_ = ShapeOf(gift);
    present->gift_ = PutInHand(status, present->type_, nullptr);
    present->taker_ = taker;
    if (present->gift_ && !AreFlowers(gift))
        present->gift_->Add<OnPalm>().Turn = Facing(Level(giver.Position() - taker.Position()));
}

void Present::Frame() {
    if (gift_ && !Does(*object, kGives)) gift_->Destroy();
    // Flowers get no OnPalm, so they stay in the taker's hand when the clip ends and go by the
    // timer set in GiveEnd.
    if (held_ && taker_ && held_->Get<OnPalm>() && !Does(*taker_, kTakes)) held_->Destroy();
}

void Present::GiveEnd() {
    if (!taker_ || !gift_) return;
    if (!IsHumanoid(*taker_)) return gift_->Destroy(); // eats it at once
    const CharacterStatus& taker = *Ref(taker_->Get<CharacterStatus>());
    const auto* sit = taker_->Get<Sit>();
    // A seated taker gets no base state, only the upper one, and so stays seated.
    Play(*taker_, kHeld, sit && sit->m_Active ? "" : kTakes, kTakes);
    // Asked before PutInHand, which fills the hand itself.
    const bool isBusy = FullHand::HasTools(*taker_);
    held_ = PutInHand(taker, type_, gift_.Get());
    // Flowers stay 60 seconds in free hands; other gifts, and flowers for a busy taker, stay 2.
    held_->Destroy(AreFlowers(type_) && !isBusy ? kFlowersHeld : kHeld);
    // From here Frame must not destroy it with the end of the giver's clip, and a second GiveEnd
    // returns at its first check.
    gift_ = nullptr;
    if (AreFlowers(type_)) Forget(taker, type_);
}
