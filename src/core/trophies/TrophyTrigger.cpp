/*
 * Lets the player win a lesson's trophy by entering the ground, or by taking a step if they took
 * over somebody who stood there already. Step notes who is led and since when; Entered tells the
 * two cases apart by that, and Stays waits for the step. Both end in Join, which picks the lesson
 * by m_trophy.
 */
#include "core/trophies/TrophyTrigger.h"

#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/controls/Controls.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "vehicles/flight/Fly.h"

void TrophyTrigger::Entered(Object& player) {
    constexpr double kMoment = 0.5; // seconds
    // Somebody led since second 10.0 who enters at 10.3 was found here; at 10.6 they have come by
    // themselves. Somebody whom Step has not noted yet was found, too.
    isFound_ = led_ != player || Game::Instance().time.Now - since_ < kMoment;
    if (!isFound_) Join(player);
}

void TrophyTrigger::Stays(Object& player) {
    if (!isFound_ || Length(player.Get<CharacterController>()->m_InputVector) == 0) return;
    isFound_ = false;
    Join(player);
}

void TrophyTrigger::Step() {
    if (led_ == System().m_Character) return;
    led_ = System().m_Character;
    since_ = Game::Instance().time.Now;
}

void TrophyTrigger::Join(Object& player) const {
    if (IsAway(player) || System().controls->CurrentLayout() != Layout::Adventure) return;
    if (m_trophy == Trophy::ID::Jugyou_Taiiku_Marathon) Run(player);
    if (m_trophy == Trophy::ID::Jugyou_Taiiku_Ballet) Dance(player);
}

void TrophyTrigger::Run(const Object& player) const {
    if (player.Get<Fly>()->m_Active) return;
    // From 8:30 on, with no end to the lesson.
    if (System().clock->GameTime() >= At(8, 30) && kGymClothes.IsWornBy(player))
        TrophyManager::Instance()->MissionClear(m_trophy);
}

void TrophyTrigger::Dance(Object& player) const {
    if (!kBalletCostume.IsWornBy(player)) return;
    auto& body = *player.Get<RigidbodyCharacterController>();
    // Whoever enters during an animation only has it stopped, and wins nothing by that.
    if (player.Get<GenericAnime>()->m_Active) return body.TryStopGenericAnime(false);
    TrophyManager::Instance()->MissionClear(m_trophy);
    body.TryStartGenericAnime("DanceRotate", "DanceRotate", false, false, false, false);
}
