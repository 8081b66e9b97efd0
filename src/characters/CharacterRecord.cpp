#include "characters/CharacterRecord.h"

#include "core/SystemManager.h"

void CharacterRecord::TakeOver(const CharacterRecord& other, bool alsoNobody) {
    const int own = ID;
    *this = other;
    if (other.ID == kNobody && !alsoNobody) ID = own;
    if (other.Likability.size() >= SystemManager::MaxCharacter)
        Likability.ShareWith(other.Likability);
    else
        Likability->resize(SystemManager::MaxCharacter);
    items.ShareWith(other.items);
}
