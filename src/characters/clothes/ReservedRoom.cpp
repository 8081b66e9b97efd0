#include "characters/clothes/ReservedRoom.h"

#include "actions/Carry.h"
#include "characters/CharacterStatus.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "core/menus/Warp.h"
#include "core/messages/Messages.h"
#include "kit/characters/CharacterController.h"
#include "persistence/texts/Localize.h"

bool ReservedRoom::IsFor(const Object& who) const {
    const auto* status = who.Get<CharacterStatus>();
    return !status || status->Sex == Sex;
}

void ReservedRoom::Entered(Object& player) {
    constexpr float kToldFor = 3.5f; // seconds
    if (auto* hands = HoldHandsIKManager::Instance()) hands->EndHoldHands();
    const auto* carry = player.Get<Carry>();
    const Object* carried = carry && carry->m_Active ? carry->m_CarryObject.Get() : nullptr;
    if (IsFor(player) && (!carried || IsFor(*carried))) return;
    // There first, so that whoever is carried is put down outside, too.
    auto& controller = *player.Get<CharacterController>();
    controller.SetPosition(Door->Position());
    controller.SetRotation(Door->Rotation());
    Warp(*Door);
    System().messages->JimakuNewText(
        Localize::FindKey(Sex == 0 ? "changingRoom.boys" : "changingRoom.girls"), kToldFor);
}
