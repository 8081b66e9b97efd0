/*
 * Listens for the ChangeCharacter control and gives the lead to the next filled slot, going round
 * the list.
 */
#include "scenes/proving/TakingTurns.h"

#include "core/SystemManager.h"
#include "core/controls/Controls.h"

void TakingTurns::Started() {
    System().controls->On("ChangeCharacter", *this, &TakingTurns::HandOn);
}

void TakingTurns::HandOn() {
    SystemManager& system = System();
    const int count = int(system.ChangeCharacter.size());
    for (int i = 1; i < count; ++i) {
        // Empty slots are passed over. With two slots and number 1 leading, this gives (1 + 1) % 2
        // = 0.
        const int next = (system.m_CharaNum + i) % count;
        if (system.ChangeCharacter[size_t(next)]) return system.ChangeSelectCharacter(next, true);
    }
}
