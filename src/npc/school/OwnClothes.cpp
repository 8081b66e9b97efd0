#include "npc/school/OwnClothes.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "npc/CharacterAI.h"

void WearOwnClothes(CharacterAI& who) {
    using enum Cloth;
    constexpr int sunday = 0, kinds = 3;
    constexpr Cloth leisure[][kinds] = {{ShifukuT, ShifukuTanpan, ShifukuNewJacket},
                                        {ShifukuOldOnePiece, ShifukuBrausu, ShifukuNewOnePiece}};
    const CharacterStatus& status = *who.m_CharacterStatus;
    const bool isPupil = status.ClassRoom > 0 && !PlayedNumber(status.ID);
    if (isPupil && System().clock->week() == sunday)
        who.ChangeCloth(leisure[status.Sex == 1][status.ID % kinds], false);
    else
        who.ResetCloth(false);
}
