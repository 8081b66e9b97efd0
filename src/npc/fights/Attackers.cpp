// Whom somebody is angry with, the latest first.
#include "actions/RigidbodyCharacterController.h"
#include "core/hud/Battles.h"
#include "kit/characters/items/ItemHandler.h"
#include "npc/CharacterAI.h"

void CharacterAI::AttackerAdd(Object* attacker) {
    if (!attacker || attacker == object.Get()) return;
    std::ranges::rotate(m_Attacker, m_Attacker.end() - 1);
    m_Attacker[0] = attacker;
    if (auto* battles = Battles::Instance()) battles->Join(*this);
}

void CharacterAI::AttackerReset() { m_Attacker = {}; }

bool CharacterAI::isAttacker() const {
    return isMoveMode == MoveMode::Chase || isMoveMode == MoveMode::Attack ||
           (isMoveMode == MoveMode::Goto && MoveModeOriginal == MoveMode::Attack);
}

void CharacterAI::ResetAim() {
    AttackerReset();
    if (auto* items = object->Get<ItemHandler>()) items->SetAiming(false);
}
