/*
 * Lets somebody eat or drink with the upper body for three seconds. Begin plays the clip, puts the
 * food in hand and sets a timer; EatEnd then clears the hand and passes the drink to TakeEffect.
 * If the clip stops early, Frame only takes the food away, and the effect still comes with the
 * timer.
 */
#include "props/items/Snack.h"

#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "props/DeskObjManager.h"
#include "props/Placing.h"
#include "props/items/FullHand.h"
#include "props/items/Medicine.h"

namespace {

constexpr float kMeal = 3;     // seconds
constexpr float kBite = 0.14f; // metres

} // namespace

void Snack::Begin(Object& eater, PropType food, const char* state) {
    auto* snack = eater.Get<Snack>();
    if (!snack) snack = &eater.Add<Snack>();
    // Finishes the earlier meal at once, while type_ still names it, so its effect is not lost.
    if (snack->IsWaiting(&Snack::EatEnd)) snack->EatEnd();
    if (auto* anime = eater.Get<GenericAnime>()) anime->PlayFor(kMeal, "", state, false, false);
    const CharacterStatus& status = *Ref(eater.Get<CharacterStatus>());
    snack->type_ = food;
    snack->state_ = state;
    snack->food_ = DeskObjManager::Instance()->GetObj(status.HandRtrm.Get(), food, true, status.Sex,
                                                      nullptr, nullptr, true, false);
    if (snack->food_) {
        CutToBite(*snack->food_, kBite);
        FullHand::Hold(eater, *snack->food_);
    }
    snack->After(kMeal, &Snack::EatEnd);
}

// Nobody does anything else with it in hand.
void Snack::Frame() {
    const auto* anime = object->Get<GenericAnime>();
    if (food_ && !(anime && anime->Keeps(state_))) PutAway();
}

void Snack::PutAway() {
    if (food_) food_->Destroy();
}

void Snack::EatEnd() {
    // Begin also calls this directly; without the cancel, the old timer would cut the new meal
    // short.
    Cancel(&Snack::EatEnd);
    PutAway();
    TakeEffect(*object, type_);
}
