#include "props/items/Snack.h"

#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "npc/CharacterAI.h"
#include "props/DeskObjManager.h"
#include "props/items/Medicine.h"

namespace {

constexpr float kMeal = 3; // seconds

} // namespace

void Snack::Begin(Object& eater, PropType food, const char* state) {
    auto* snack = eater.Get<Snack>();
    if (!snack) snack = &eater.Add<Snack>();
    if (snack->IsWaiting(&Snack::EatEnd)) snack->EatEnd();
    if (auto* anime = eater.Get<GenericAnime>()) anime->PlayFor(kMeal, "", state, false, false);
    snack->ShowTools(false);
    const CharacterStatus& status = *Ref(eater.Get<CharacterStatus>());
    snack->type_ = food;
    snack->state_ = state;
    snack->food_ = DeskObjManager::Instance()->GetObj(status.HandRtrm.Get(), food, true, status.Sex,
                                                      nullptr, nullptr, true, false);
    snack->After(kMeal, &Snack::EatEnd);
}

// Nobody does anything else with it in hand.
void Snack::Frame() {
    const auto* anime = object->Get<GenericAnime>();
    if (food_ && !(anime && anime->Keeps(state_))) PutAway();
}

void Snack::PutAway() {
    if (food_) food_->Destroy();
    ShowTools(true);
}

void Snack::EatEnd() {
    Cancel(&Snack::EatEnd);
    PutAway();
    TakeEffect(*object, type_);
}

// The pencil waits, and the chopsticks.
void Snack::ShowTools(bool bl) const {
    const auto* mind = object->Get<CharacterAI>();
    if (!mind) return;
    const Ref<Object>& hand = mind->m_CharacterStatus->HandRtrm;
    for (const Ref<Object>& tool : mind->WillDestroyObj)
        if (tool && tool->Parent() == hand.Get()) tool->SetActive(bl);
}
