#include "npc/school/OwnClothes.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "npc/CharacterAI.h"
#include "npc/actions/SchoolBag.h"

bool DressesByTheHour(const CharacterAI& who) { return !PlayedNumber(who.m_CharacterStatus->ID); }

void GetReadyForSchool(CharacterAI& pupil) {
    if (!DressesByTheHour(pupil)) return;
    GiveSchoolBag(pupil);
    WearOwnClothes(pupil);
}

void WearOwnClothes(CharacterAI& who) {
    using enum Cloth;
    if (!DressesByTheHour(who)) return;
    constexpr int sunday = 0, kinds = 3;
    constexpr Cloth leisure[][kinds] = {{ShifukuT, ShifukuTanpan, ShifukuNewJacket},
                                        {ShifukuOldOnePiece, ShifukuBrausu, ShifukuNewOnePiece}};
    const CharacterStatus& status = *who.m_CharacterStatus;
    if (status.ClassRoom > 0 && System().clock->week() == sunday)
        who.ChangeCloth(leisure[status.Sex == 1][status.ID % kinds], false);
    else
        who.ResetCloth(false);
}
