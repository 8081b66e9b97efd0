#include "props/items/Snack.h"

#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "props/DeskObjManager.h"

namespace {

constexpr float kMeal = 3; // seconds

} // namespace

void Snack::Begin(Object& eater, PropType food, const char* state) {
    auto* snack = eater.Get<Snack>();
    if (!snack) snack = &eater.Add<Snack>();
    if (snack->IsWaiting(&Snack::End)) snack->End();
    const CharacterStatus& status = *Ref(eater.Get<CharacterStatus>());
    if (status.m_RigidbodyCC)
        status.m_RigidbodyCC->TryStartGenericAnime("", state, false, false, false, false);
    snack->state_ = state;
    snack->food_ = DeskObjManager::Instance()->GetObj(status.HandRtrm.Get(), food, true, status.Sex,
                                                      nullptr, nullptr, true, false);
    snack->After(kMeal, &Snack::End);
}

void Snack::End() {
    Cancel(&Snack::End);
    if (food_) food_->Destroy();
    auto* anime = object->Get<GenericAnime>();
    if (anime && anime->GetUpperState() == state_) anime->StopGenericAnime();
}
