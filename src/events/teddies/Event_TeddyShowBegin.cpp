/*
 * Puts on a dance show that turns into a fight. Entered starts the routine ShowStart, which
 * darkens the hall, brings in the bears pair by pair and then keeps sending them at the player.
 * Meanwhile Frame watches for the player's leaving and for the bears' defeat. ClearTeddys undoes
 * it all, and until it has run, isShowBegin keeps a second show from starting.
 */
#include "events/teddies/Event_TeddyShowBegin.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/light/Lighting.h"
#include "core/music/Music.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/time/Routines.h"
#include "events/teddies/Event_TeddyShowExitLightReset.h"
#include "kit/characters/items/Impact.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Fighting.h"
#include "world/Daylight.h"

#include <ranges>

namespace {

constexpr Color kDark = 0x333333;
constexpr float kHush = 2, kLightsUp = 0.7f, kNextPair = 1.5f; // seconds
constexpr float kEncore = 6;       // seconds that all dance before they mind the intruder
constexpr float kBreath = 3;       // seconds, before the next one comes
constexpr float kFar = 700;        // squared metres
constexpr float kRow = 2.6f;       // metres from one pair to the next
constexpr float kStaggered = 2.2f; // metres: every other pair stands closer together

constexpr const char* kDances[] = {"Dancing"};

bool AreEnemiesWanted() { return Population::Instance()->CharacterEnemy->IsActive(); }

} // namespace

const std::vector<NamedCall> Event_TeddyShowBegin::kCalls = {
    {"ClockJumped", &Event_TeddyShowBegin::ClearTeddys}};

void Event_TeddyShowBegin::Entered(Object& player) {
    if (isShowBegin || !AreEnemiesWanted()) return;
    isShowBegin = true;
    leader_ = player;
    show_ = Start(ShowStart());
}

Routine Event_TeddyShowBegin::ShowStart() {
    System().music->Play_BGM_TeddyShow();
    System().lighting->LightUpDown(kDark, 1);
    co_await Seconds(kHush);
    // Runs beside the routine: the spotlight comes on 2.7 seconds after the start, when the first
    // pair, due after 2, is already there.
    After(kLightsUp, &Event_TeddyShowBegin::SpotLightVisible);
    while (true) {
        TeddyDuplicate(TeddyB_Path, *BeginPointR);
        TeddyDuplicate(TeddyP_Path, *BeginPointL);
        // Counted only after both bears are in, since TeddyDuplicate reads the count as the number
        // of the pair, 0 to 3. The last pair leaves the loop without another wait.
        if (++TeddySuCnt == TeddySu) break;
        co_await Seconds(kNextPair);
    }
    TeddyShowed = true;
    co_await Seconds(kEncore);
    // Has no end of its own: it goes on every 3 seconds until ClearTeddys stops the routine.
    for (; true; co_await Seconds(kBreath)) {
        if (!teddys.IsFighting()) WantStageBack();
        teddys.KeepBusy(kDances);
    }
}

// One after the other, those in front first; its mates help.
void Event_TeddyShowBegin::WantStageBack() {
    for (const Ref<Object>& bear : teddys.members | std::views::reverse)
        if (auto* mind = bear ? bear->Get<CharacterAI>() : nullptr; mind && mind->IsAlive())
            return AttackStart(*mind, *System().m_Character);
}

Vec3 Event_TeddyShowBegin::Stage() const {
    const Vec3 middle = object->Position();
    return {middle.x, BeginPointL->Position().y, middle.z};
}

void Event_TeddyShowBegin::SpotLightVisible() { System().lighting->SpotLightVisible(Stage()); }

void Event_TeddyShowBegin::TeddyDuplicate(const char* path, Object& point) {
    // Moves a bear towards the middle from whichever side its point lies on. Pairs 0 and 2 stand
    // in line with the points, pairs 1 and 3 are 2.2 metres further in, and pair 3 is 7.8 metres
    // along the row.
    const float inwards = point.Position().x < Stage().x ? kStaggered : -kStaggered;
    Object& bear = teddys.Enter(*Population::Instance()->CharacterEnemy, path, point);
    bear.SetPosition(point.Position() +
                     Vec3{TeddySuCnt % 2 ? inwards : 0, 0, -kRow * float(TeddySuCnt)});
    teddys.MustFall(bear);
    auto& status = *bear.Get<CharacterStatus>();
    status.Name += std::to_string(TeddySuCnt + 1);
    teddys.KeepBusy(kDances);
    ShowEffect("Effect/Confetti", bear.ToWorld({0, 2.4f, 0}), {0, 1, 0});
}

// The limit is a square, so it stands for about 26 metres. Asked only once all pairs are out, as
// front() needs a member; if the first bear is gone, the stage is measured instead.
bool Event_TeddyShowBegin::IsPlayerGone() const {
    const Ref<Object>& first = teddys.members.front();
    return System().GetDistancePlayer(first ? first->Position() : Stage()) > kFar;
}

void Event_TeddyShowBegin::Frame() {
    // The light may be reset frame after frame, because LightReset returns early when there is
    // nothing to undo.
    if (!isShowBegin) return;
    // Out of doors it is day, whichever way one left.
    if (std::exchange(leader_, System().m_Character) != System().m_Character ||
        !System().lighting->m_light->IsIndoors)
        Event_TeddyShowExitLightReset::Instance()->LightReset();
    if (!AreEnemiesWanted() || (TeddyShowed && IsPlayerGone())) return ClearTeddys();
    // Waits for all pairs, or beating the first one quickly would count as a win. Clear keeps the
    // trophy from being given again in each later frame.
    if (TeddyShowed && !Clear && teddys.HasFallen()) CheckGameClear();
}

void Event_TeddyShowBegin::CheckGameClear() {
    Clear = true;
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_TeddyShowClear);
    for (const float aside : {-4.f, 0.f, 4.f})
        ShowEffect("Effect/Confetti", Stage() + Vec3{aside, 3, 0}, {0, 1, 0});
    Event_TeddyShowExitLightReset::Instance()->LightReset();
}

void Event_TeddyShowBegin::ClearTeddys() {
    // The clock may jump when no show is on; then nothing happens.
    if (!std::exchange(isShowBegin, false)) return;
    // The routine stops before the bears leave, so that it brings in no more, and CancelAll also
    // drops a spotlight that is still due.
    Game::Instance().routines.Stop(show_);
    CancelAll();
    teddys.Leave();
    TeddyShowed = Clear = false;
    // Back to 0 for the next show: places and names depend on it, and ShowStart ends its loop only
    // when it meets TeddySu exactly.
    TeddySuCnt = 0;
    Event_TeddyShowExitLightReset::Instance()->LightReset();
}
