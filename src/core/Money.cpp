// Everybody's payments and income.
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

std::string Receipt(int64_t amount) {
    if (amount < 1) return " - ￥" + std::to_string(-amount);
    return Localize::FindKey("Got Yen1") + std::to_string(amount) + Localize::FindKey("Got Yen2");
}

} // namespace

void SystemManager::MoneyAddPay(int amount, bool se, Object* chara) {
    FrameCnt = 0; // the first slot shows the money, beside the clock, at once
    CharacterStatus& status = chara ? *Ref(chara->Get<CharacterStatus>()) : *m_CharacterStatus;
    status.AddMoney(amount);
    if (!se) return;
    SoundManager::PlaySe("rejiopnm");
    if (chara && m_Character == chara) messages->MessageAdd(Receipt(amount), 3);
}
