/*
 * Knows which body stands for an ID at present, and copies values between bodies and their
 * records. Enter and Restore put a body into the map in place of an earlier one, and Leave takes
 * it out again after writing its last values. The SavedGame is handed in by the caller each time.
 */
#include "persistence/saves/Roster.h"

#include "characters/CharacterStatus.h"
#include "kit/characters/Health.h"
#include "persistence/saves/SavedRecords.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kPlainShield = 100; // in a record; only more than that is worn

void Write(const CharacterStatus& body, SavedGame& game) {
    CharacterRecord record = body;
    // Rounded up, so that 0.4 is recorded as 1. As 0 it would count as knocked out, and
    // ShowStrength would fill it up.
    if (body.m_Health) record.HP = int(std::ceil(body.m_Health->m_CurrentHealth));
    SaveStatus(game, record);
}

// Who was knocked out has slept it off.
void ShowStrength(const CharacterRecord& record, Health& health) {
    // Without a maximum the health stays as it is. With a maximum of 80, a saved 0 becomes 80, 50
    // stays 50, and 120 is cut to 80.
    if (record.HPMax >= 1) {
        health.m_MaxHealth = float(record.HPMax);
        health.SetHealthAmount(
            float(record.HP < 1 ? record.HPMax : std::min(record.HP, record.HPMax)));
    }
    if (record.SieldMax <= kPlainShield) return;
    health.m_MaxShield = float(record.SieldMax);
    health.SetShieldAmount(health.m_MaxShield);
}

} // namespace

CharacterStatus* Roster::BodyOf(int id) const {
    const auto found = bodies_.find(id);
    return found == bodies_.end() ? nullptr : found->second.Get();
}

void Roster::Enter(CharacterStatus& body, SavedGame& game) {
    bodies_[body.ID] = body;
    Write(body, game); // one that has never been awake is not told of its end
}

void Roster::Restore(CharacterStatus& body, SavedGame& game) {
    // The earlier body is written first, so that LoadStatus below reads its present values and not
    // older ones.
    if (const CharacterStatus* earlier = BodyOf(body.ID)) Write(*earlier, game);
    bodies_[body.ID] = body;
    if (!LoadStatus(game, body)) return;
    if (auto* health = body.object->Get<Health>()) ShowStrength(body, *health);
}

void Roster::Leave(CharacterStatus& body, SavedGame& game) {
    // A body whose place has been taken must not write over the record of its successor.
    if (BodyOf(body.ID) != &body) return;
    Write(body, game);
    bodies_.erase(body.ID);
}

void Roster::WriteAll(SavedGame& game) const {
    // A body may have gone or changed its ID since it entered; its values do not belong under the
    // old ID then.
    for (const auto& [id, body] : bodies_)
        if (body && body->ID == id) Write(*body, game);
}
