#include "events/field/OodamaManager.h"

#include "actions/RigidbodyCharacterController.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/hud/CanvasScore.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/items/Impact.h"
#include "math/Bounds.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

constexpr float kRadius = 0.9f, kTouch = 0.55f; // metres: of the ball, and from it to who pushes
constexpr float kAhead = 1.35f;  // of their speed: the ball rolls ahead of who pushes it
constexpr float kSteers = 0.65f; // how much it goes where they run, and not just away from them
constexpr float kPlayersGrip = 0.3f, kPupilsGrip = 0.06f; // shares of the way to that, in a step
constexpr size_t kChasers[] = {1, 2};        // of each team; the others keep their places
constexpr float kFollows = 0.4f;             // of the ball's way from the middle do those go
constexpr float kWalks = 2.5f, kRuns = 3.4f; // metres a second, of pupils
constexpr float kCheers = 4;                 // seconds from a goal to the next kick-off
constexpr float kDrops = 3;                  // metres
constexpr float kHeard = 20;                 // metres
constexpr float kMiddle = 7;                 // metres round it
constexpr float kNear = 20;       // metres from where it is scored: others may be on their way home
constexpr Vec3 kPitch{52, 1, 36}; // metres from the middle: whoever is beyond has left the game

// Their own pace comes back with their day.
void Run(CharacterAI& mind, float speed) {
    if (mind.Speedtmp <= 0) mind.Speedtmp = mind.m_Agent->Speed;
    mind.m_Agent->Speed = speed;
}

constexpr OodamaManager::Team TeamOf(size_t pupil) {
    return pupil % 2 ? OodamaManager::A : OodamaManager::B;
}

} // namespace

const std::vector<NamedCall> OodamaManager::kCalls = {{"MinutesPass", &OodamaManager::LetGo},
                                                      {"ClockJumped", &OodamaManager::End},
                                                      {"MissionBegins", &OodamaManager::End}};

void OodamaManager::Created() { Hide(); }

void OodamaManager::Hide() {
    Stop();
    isHere_ = false;
    scoreA = scoreB = 0;
    StartTrigger->SetActive(false);
    Ball->object->SetActive(false);
    if (auto* score = CanvasScore::Instance()) score->Hide();
}

void OodamaManager::Refresh() {
    isHere_ = true;
    StartTrigger->SetActive(true);
    PlaceBall();
}

void OodamaManager::PlaceBall() {
    Object& ball = *Ball->object;
    ball.SetPosition(StartTrigger->Position() + Vec3{0, kDrops, 0});
    ball.SetActive(true);
    Ball->SetVelocity({});
    Ball->SetAngularVelocity({});
}

void OodamaManager::End() {
    if (!isOn) return;
    const char* end = scoreA > scoreB   ? "大玉ころがし、勝ち！"
                      : scoreA < scoreB ? "大玉ころがし、負け…"
                                        : "大玉ころがし、引き分け。";
    TellResult(Localize::FindEvent(end) + "\n" + std::to_string(scoreA) + " - " +
               std::to_string(scoreB));
    Hide();
    isOver_ = true;
}

// Whoever still stands there as a game ends has not asked for another.
bool OodamaManager::StaysInMiddle() const {
    return Length(Level(System().cPos - StartTrigger->Position())) < kMiddle;
}

void OodamaManager::GameStart() {
    if (isOn) return;
    Begin();
    StartTrigger->SetActive(false);
    isPlayerNear_ = true;
    KickOff();
    if (pupils_.empty()) {
        Hide();
        return Tell("２年２組はもう帰ってしまった。");
    }
    Tell("大玉ころがし！赤いゴールに入れろ！");
    ShowScore();
}

void OodamaManager::KickOff() {
    Goaled = false;
    if (isPlayerNear_)
        CharacterSet(2, 2);
    else
        PlacePupils(2, 2);
    while (aims_.size() < pupils_.size()) aims_.emplace_back(object->AddChild("Aim"));
    for (size_t i = 0; i < pupils_.size(); ++i) {
        CharacterAI& mind = *pupils_[i];
        aims_[i]->SetPosition(mind.object->Position());
        Interrupt(mind, MoveMode::Goto, this);
        mind.Agent_Target = aims_[i];
    }
    PlaceBall();
    SoundManager::PlaySe("heal (3)");
}

void OodamaManager::RestartAfterGoal() {
    if (isOn) KickOff();
}

bool OodamaManager::HasPlayer(const Object& who) const {
    const auto* mind = who.Get<CharacterAI>();
    return &who == System().m_Character || (mind && Keeps(*mind));
}

void OodamaManager::Goal(int AB) {
    if (!isOn || Goaled) return;
    Goaled = true;
    const Vec3 goal = Goals[size_t(AB)]->Position();
    isPlayerNear_ = Distance(System().cPos, goal) < kNear;
    ++(AB == A ? scoreA : scoreB);
    ShowScore();
    SoundManager::PlaySe("paan");
    ShowEffect("Effect/Confetti", goal + Vec3{0, 2, 0}, {0, 1, 0});
    for (size_t i = 0; i < pupils_.size(); ++i) {
        if (!pupils_[i]) continue;
        Interrupt(*pupils_[i], MoveMode::Stop, this);
        if (TeamOf(i) != AB) continue;
        pupils_[i]->m_RigidbodyCC->TryStartGenericAnime("", "banzai", true, false, false, false);
        if (i < 4) pupils_[i]->m_chatEvent->Chat(Localize::FindChat("わっしょーい！"), kHeard);
    }
    After(kCheers, &OodamaManager::RestartAfterGoal);
}

void OodamaManager::ShowScore() const {
    if (auto* score = CanvasScore::Instance()) score->Show(scoreA, scoreB);
}

void OodamaManager::Frame() {
    if (!IsPlayerOnField()) {
        End();
        if (isHere_) Hide();
        isOver_ = false;
        return;
    }
    const Vec3 fromMiddle = Level(System().cPos - StartTrigger->Position());
    if (isOn && (!IsPlayerUp() || !Bounds{-kPitch, kPitch}.Has(fromMiddle))) End();
    isOver_ = isOver_ && StaysInMiddle();
    if (!isHere_ && !isOver_) Refresh();
    if (isOn && !Goaled) SendPlayers();
}

// ------------------------------------------------------------------ pupils

Vec3 OodamaManager::WayFor(Team team) const {
    return Normalize(Level(Goals[team]->Position() - Ball->Position()));
}

std::vector<size_t> OodamaManager::NearestOf(Team team) const {
    std::vector<size_t> own;
    for (size_t i = 0; i < pupils_.size(); ++i)
        if (pupils_[i] && TeamOf(i) == team) own.push_back(i);
    std::ranges::sort(own, {}, [&](size_t i) {
        return Distance(pupils_[i]->object->Position(), Ball->Position());
    });
    own.resize(std::min(own.size(), kChasers[team]));
    return own;
}

// Whoever runs for the ball goes round behind it, and then through it.
Vec3 OodamaManager::PlaceOf(size_t pupil, Team team, bool isNear) const {
    const Vec3 ball = Level(Ball->Position()), at = Level(pupils_[pupil]->object->Position());
    if (!isNear)
        return Level(StartPoint[pupil + 1]->Position()) +
               (ball - Level(StartTrigger->Position())) * kFollows;
    const Vec3 way = WayFor(team), toBall = ball - at, side{way.z, 0, -way.x};
    const float behind = Dot(toBall, way), aside = Dot(toBall, side);
    if (behind > kRadius / 2 && std::abs(aside) < kRadius) return ball + way * 2;
    const float round = behind > 0 ? 0 : aside > 0 ? -2 * kRadius : 2 * kRadius;
    return ball - way * (2 * kRadius) + side * round;
}

void OodamaManager::SendPlayers() {
    for (const Team team : {A, B}) {
        const std::vector<size_t> nearest = NearestOf(team);
        for (size_t i = 0; i < pupils_.size(); ++i) {
            if (!pupils_[i] || TeamOf(i) != team) continue;
            const bool isNear = std::ranges::count(nearest, i);
            aims_[i]->SetPosition(PlaceOf(i, team, isNear));
            Run(*pupils_[i], isNear ? kRuns : kWalks);
        }
    }
}

// ------------------------------------------------------------------ ball

void OodamaManager::Step() {
    if (!isHere_) return;
    for (size_t i = 0; i < pupils_.size(); ++i) // they know where to
        if (pupils_[i] && pupils_[i]->m_Agent)
            Push(*pupils_[i]->object, WayFor(TeamOf(i)) * Length(pupils_[i]->m_Agent->Velocity()),
                 kPupilsGrip);
    const Object& player = *System().m_Character;
    Push(player, player.Get<CharacterController>()->Velocity(), kPlayersGrip);
}

// It is light and soft: whoever runs into it has it before them.
void OodamaManager::Push(const Object& who, Vec3 velocity, float grip) {
    const Vec3 way = Level(Ball->Position() - who.Position()), run = Level(velocity);
    const float far = Length(way), speed = Length(run);
    if (far > kRadius + kTouch || Dot(run, way) <= 0.1f) return;
    const Vec3 heading = Normalize(Blend(way / far, run / speed, kSteers));
    const Vec3 now = Ball->Velocity();
    Ball->SetVelocity(Blend(Level(now), heading * (speed * kAhead), grip) + Vec3{0, now.y, 0});
}

void OodamaStartTrigger::Entered(Object&) {
    if (FieldGame::MayBegin()) OodamaManager::Instance()->GameStart();
}
