/*
 * Runs the segway course, with Checked as its state: -1 is hidden, 0 is standing, and above that
 * it counts the arches passed. Frame sets the course up when the player comes to the field and
 * clears it when they leave. Each arch calls CheckAdd, which shows the next one or, after the
 * last, calls Goal. From the first arch to the goal, Frame also has bombs tossed every
 * kBetweenBombs seconds.
 */
#include "events/field/SyogaibutuManager.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "events/field/PrankBomb.h"
#include "events/kit/Onlookers.h"
#include "kit/characters/items/Impact.h"
#include "kit/services/ObjectPool.h"
#include "math/Numbers.h"
#include "npc/CharacterAI.h"
#include "persistence/saves/SavedGame.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kBetweenBombs = 3, kFuse = 1.3f, kOneByOne = 0.07f; // seconds
constexpr float kRest = 9;                                          // seconds, at the finish
constexpr int kFun = 3;                                             // of mood
constexpr float kAhead = 1.3f;           // metres from the start to the segway
constexpr float kHeard = 12;             // metres
constexpr float kClap = 2.5f, kNear = 9; // seconds, metres

using Things = std::vector<Ref<Object>>;

void Show(const Things& things, bool on) {
    for (const Ref<Object>& thing : things) thing->SetActive(on);
}

} // namespace

// The first only frees the pupils and lets the run go on; the other two end it.
const std::vector<NamedCall> SyogaibutuManager::kCalls = {
    {"MinutesPass", &SyogaibutuManager::LetGo},
    {"ClockJumped", &SyogaibutuManager::End},
    {"MissionBegins", &SyogaibutuManager::End}};

void SyogaibutuManager::Save(SavedGame& game) const { game.Save("segwayBest", BestTime); }

void SyogaibutuManager::Load(SavedGame& game) {
    // A negative time would pass for a record nobody can beat; 0 means there is none yet.
    game.LoadInto("segwayBest", BestTime, [](float& time) { time = std::max(time, 0.f); });
}

void SyogaibutuManager::ResetObj() {
    for (const Things* things : {&Baria, &Jirai, &CheckPoint}) Show(*things, false);
}

void SyogaibutuManager::Refresh() {
    Stop();
    Checked = 0;
    Show(CheckPoint, false);
    Show(Baria, true);
    Show(Jirai, true);
    StartTrigger->SetActive(true);
}

void SyogaibutuManager::Hide() {
    Stop();
    ResetObj();
    Checked = -1;
}

void SyogaibutuManager::End() {
    if (isOn) Hide();
}

void SyogaibutuManager::GameStart() {
    if (isOn) return;
    Begin();
    Refresh();
    // Refresh goes through Stop, which clears the flag Begin has set, cancels timers, frees pupils
    // and takes back the notice. So the flag is set again, and pupils, applause and notice come
    // after it.
    isOn = true;
    StartTrigger->SetActive(false);
    Baria[0]->SetActive(false); // nobody begins with a bump
    CharacterSet(2, 2);
    const Object& start = *StartPoint[0];
    Segway->SetPose(start.ToWorld(Vec3{0, 0, kAhead}), start.Rotation());
    begun_ = Game::Instance().time.Now;
    Every(kClap, kClap, &SyogaibutuManager::Applaud);
    Tell("セグウェイ障害物コース！");
    SoundManager::PlaySe("heal (3)");
}

void SyogaibutuManager::Frame() {
    // Runs on below zero, so the first bombs need not wait once an arch is passed.
    bTimer -= Game::Instance().time.Delta;
    if (!IsPlayerOnField()) {
        if (Checked < 0) return;
        const Vec3 at = System().cPos;
        LogInfo("Hide " + TextOf(at.x) + " " + TextOf(at.y) + " " + TextOf(at.z));
        return Hide();
    }
    // Hide leaves Checked at -1, so the next line sets the course up again in the same frame.
    if (isOn && !IsPlayerUp()) Hide();
    if (Checked < 0) Refresh();
    if (Checked < 1 || Goaled || bTimer > 0) return;
    BombON();
    bTimer = kBetweenBombs;
}

Object* SyogaibutuManager::NextArch() const {
    // The number of arches passed is also the index of the next: after two it is CheckPoint[2].
    // There is none while the course is hidden or once all are passed.
    const bool isThere = Checked >= 0 && size_t(Checked) < CheckPoint.size();
    return isThere ? CheckPoint[size_t(Checked)].Get() : nullptr;
}

void SyogaibutuManager::SegwayRide(bool bl) {
    // Does not ask for isOn, so one can ride the arches without having started a game.
    if (Object* arch = NextArch()) arch->SetActive(bl);
}

void SyogaibutuManager::CheckAdd() {
    ++Checked;
    SoundManager::PlaySe("itemgd2");
    if (Object* arch = NextArch())
        arch->SetActive(true);
    else
        Goal();
}

// They move on with the player.
void SyogaibutuManager::BombON() {
    // Needs Checked of at least 1, which Frame sees to. One arch gives points 0 to 6, two give 2
    // to 12, as far as BombPoint reaches; the fuses of the first seven run from 1.3 to 1.72
    // seconds.
    const size_t from = size_t(2 * Checked - 2), to = size_t(6 * Checked);
    for (size_t i = from; i <= to && i < BombPoint.size(); ++i)
        ObjectPool::Take(*Bomb, BombPoint[i]->Position() + Vec3{0, 0.3f, 0})
            .Get<TossedBomb>()
            ->Toss(kFuse + kOneByOne * float(i - from));
}

void SyogaibutuManager::Goal() {
    Goaled = true;
    // Ends the applause. It must come before the After below, which it would cancel too.
    CancelAll();
    if (!isOn) return; // has ridden round without a start
    // In tenths of a second, as shown: 43.27 becomes 43.3. The best time is compared after
    // rounding, so an equal tenth is no record.
    const float time = Rounded(float(Game::Instance().time.Now - begun_) * 10) / 10;
    const bool isBest = BestTime <= 0 || time < BestTime;
    if (isBest) BestTime = time;
    TellResult(Localize::FindEvent(isBest ? "ゴール！新記録！" : "ゴール！") + "\n" + TextOf(time) +
               Localize::FindEvent("秒"));
    System().m_CharacterStatus->AddMood(kFun);
    Cheer();
    // Until then isOn stays true and GameStart does nothing; the Stop in Refresh then sends the
    // pupils back to their day.
    After(kRest, &SyogaibutuManager::Refresh);
}

// Whoever the rider passes.
void SyogaibutuManager::Applaud() {
    const Object& rider = *System().m_Character;
    LookOn(rider, kNear);
    for (const Ref<CharacterAI>& mind : pupils_) {
        if (!mind || Distance(mind->object->Position(), rider.Position()) > kNear) continue;
        Talker& pupil = Talker::Of(*mind->object);
        pupil.Face(rider);
        pupil.Gesture("aprouds01_boy");
    }
}

void SyogaibutuManager::Cheer() const {
    ShowEffect("Effect/Confetti", System().cPos + Vec3{0, 2.5f, 0}, {0, 1, 0});
    SoundManager::PlaySe("cast (2)");
    for (size_t i = 0; i < pupils_.size(); ++i) {
        if (!pupils_[i]) continue;
        pupils_[i]->m_RigidbodyCC->TryStartGenericAnime("", "banzai", true, false, false, false);
        // One in four shouts: pupils 0, 4, 8 and so on.
        if (i % 4 == 0) pupils_[i]->m_chatEvent->Chat(Localize::FindChat("わっしょーい！"), kHeard);
    }
}

void SegwayStartTrigger::Entered(Object&) {
    if (FieldGame::MayBegin()) SyogaibutuManager::Instance()->GameStart();
}

void SyogaibutuCheckPoint::Entered(Object&) {
    // An arch that is passed goes off, and SegwayRide only touches the next one, so it does not
    // count again in this run.
    object->SetActive(false);
    SyogaibutuManager::Instance()->CheckAdd();
}
