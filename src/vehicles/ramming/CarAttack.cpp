/*
 * Turns a collision into a tumble, a noise, damage and talk. CollisionEnter hands the blow to
 * KnockOver first, filters it through CanRam, and passes what is hard enough to Collide. MakeNoise
 * limits how often a crash is heard, and starts the driver's remark and, a second later, the
 * passenger's complaint. From then on MindPassenger looks every second whether the passenger is
 * still aboard; once they are not, ChatOFF gives back the height of their words.
 */
#include "vehicles/ramming/CarAttack.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/CharacterController.h"
#include "kit/vehicles/VehicleController.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "vehicles/ramming/KnockOver.h"
#include "vehicles/segway/SegwayController.h"

namespace {

constexpr float kSoundsApart = 0.5f, kShock = 1; // seconds
constexpr float kLooks = 1;                      // the same, whether the passenger is there
constexpr float kLeastDamage = 3;
constexpr float kGas = 0.1f, kSlow = 15; // below both a bump does no harm
constexpr float kHeard = 8;              // metres
constexpr float kLow = -0.5f;            // a passenger's words hang below the driver's
constexpr float kOwnLow = -1.2f;         // the player's do not hide the road ahead

constexpr const char* kWarnings[] = {"車を止めろ！ひくぞ！", "あきらめろ！はねるぞ！",
                                     "交通ルールを守りましょう！"};
constexpr const char* kInsults[] = {"何やってんだテメー！",
                                    "どこに目つけてんだー！",
                                    "ふざけんじゃねーぞ！",
                                    "ジャマだ！どけ！",
                                    "オラオラァーッ！",
                                    "前見て走れコノヤロー！",
                                    "チッ！",
                                    "しばくぞゴルァ！"};
constexpr const char* kApologies[] = {
    "おっと、ごめんね。",           "ごめん、わざとじゃないんだ。", "あはは、ぶつけちゃった。",
    "あーあ、ぶつけちゃったねえ！", "ごめん、気にしないで！",       "ごめん、忘れて！",
    "平気平気、でしょ！？",         "あはは、ごめんね。",           "ただのかすり傷だよ。"};
constexpr struct {
    const char* words;
    float seconds;
} kComplaints[] = {{"ちゃんと運転して！", 2},
                   {"ちょっと、何してんの！？", 2},
                   {"ぎゃっ！停めて―！！", 2},
                   {"何てことすんの！？", 2},
                   {"ヒィー！！", 3}};

// Growth counts as well as the flag: with an OriginalSize of 1, a height scale of 2.1 makes a
// giant, 2 does not.
bool IsGiant(const Object& struck) {
    const auto* who = struck.GetAbove<CharacterStatus>();
    return who && (who->isBig || who->object->LocalScale().y > who->OriginalSize + 1);
}

// Whoever rides a segway counts as the segway.
Object& WhatWasStruck(const Collision& collision) {
    Object& part = *collision.other.object;
    auto* segway = part.GetAbove<SegwayController>();
    return segway ? *segway->object : part;
}

// Either is enough. Rolling at 10 without throttle is harmless, while the same speed with a
// throttle of 0.2 does harm.
bool IsPushed(const VehicleController& car) {
    return std::abs(car.throttle) > kGas || std::abs(car.Speed()) > kSlow;
}

// The car around them bears the blow.
bool SitsInCar(const Object& struck) {
    return struck.GetAbove<CharacterStatus>() && struck.GetAbove<VehicleController>();
}

} // namespace

void CarAttack::Created() {
    m_VehicleController = object->Get<VehicleController>();
    m_RigidbodyCC = object->Get<CharacterController>();
    m_Rigidbody = object->Get<RigidBody>();
    m_IsRender = object->GetBelow<MeshRenderer>();
    for (Collider* collider : object->GetAll<Collider>()) m_Colliders.emplace_back(collider);
    // A driver set earlier is kept. Otherwise the vehicle stands for itself, and Rounds reads that
    // as an empty seat.
    if (!m_Originator) m_Originator = object;
    // CollisionEnter uses KnockOver without a null check, so it has to be there before the first
    // blow.
    if (!object->Get<KnockOver>()) object->Add<KnockOver>();
    isAIPatocar = object->name.find("Car(AI)") != std::string::npos;
}

// The two switches are independent: a vehicle can stop attacking and still be solid.
void CarAttack::AttackSwitch(bool m_on, bool col_on) {
    ON = m_on;
    for (const Ref<Collider>& collider : m_Colliders)
        if (collider) collider->SetEnabled(col_on);
}

void CarAttack::SetAttacker(Object* gobj) {
    m_Originator = gobj;
    if (gobj) m_ChatEvent = gobj->Get<ChatEvent>();
}

void CarAttack::PlaySound() {
    Game::Instance().audio.PlayAt(m_DefaultImpactSound, object->Position());
}

bool CarAttack::CanRam(const Object& struck) const {
    if (!SettingManager::Chosen().FriendlyFire && struck.tag == "Character 1") return false;
    // AlwaysON makes up for not being seen, but not for a missing mesh: without one nothing is
    // rammed.
    if (!m_IsRender || !(AlwaysON || m_IsRender->IsSeen())) return false;
    // The shift comes before the mask: the default 0xC0900300 has bits 8, 9, 20, 23, 30 and 31
    // set, so layer 9 passes and layer 10 does not. Whatever hangs below the vehicle is part of it
    // or aboard, and is left out.
    return IsEnabled() && ON && m_AttackLayer >> struck.Layer() & 1 && !struck.IsBelow(*object);
}

void CarAttack::CollisionEnter(const Collision& collision) {
    Object& struck = WhatWasStruck(collision);
    if (SitsInCar(struck)) return;
    KnockOver& others = *object->Get<KnockOver>();
    // This comes before CanRam, so people can tumble even if the vehicle is out of sight or their
    // layer is not among those attacked.
    if (ON && IsEnabled() && !IsGiant(struck)) others.Bump(collision);
    if (!CanRam(struck)) return;
    // People whom it merely pushes at less than KnockOver's LeastSpeed cause no crash sound and
    // take no damage here.
    const bool isPush = struck.GetAbove<CharacterStatus>() && others.IsSlow();
    if (isPush || IsGiant(struck)) return;
    MakeNoise(struck);
    // The damage is the square of the relative speed: 5 gives 25, and with DamageMaxON anything
    // above 10 stays at the default limit of 100.
    m_DamageAmount = Dot(collision.relativeVelocity, collision.relativeVelocity);
    if (DamageMaxON) m_DamageAmount = std::min(m_DamageAmount, DamageMax);
    if (!AlwaysON && !IsHard()) return;
    m_ImpactForce = 0; // physics has pushed already
    Collide(m_Originator.Get(), &struck, collision.point, collision.normal, m_DestroyOnCollision);
}

// Expects m_DamageAmount from the present blow. A vehicle must also be moved by physics and be
// driven or fast, an animal must be walking, and for anything else the damage alone decides.
bool CarAttack::IsHard() const {
    if (m_DamageAmount < kLeastDamage) return false;
    if (const VehicleController* car = m_VehicleController.Get())
        return m_Rigidbody && !m_Rigidbody->IsKinematic() && IsPushed(*car);
    return !m_RigidbodyCC || Length(m_RigidbodyCC->Velocity()) > 0.1f;
}

void CarAttack::MakeNoise(const Object& struck) {
    const double now = Game::Instance().time.Now;
    // FrameCnt starts at -1, so a crash at time 0 is heard already. Whatever comes within half a
    // second of the last one is dropped, words included.
    if (m_DefaultImpactSound.empty() || now - FrameCnt <= kSoundsApart) return;
    FrameCnt = now;
    Game::Instance().audio.PlayAt(m_DefaultImpactSound, struck.Position());
    if (!m_Originator) return;
    if (struck.tag == "Car") DriverChat();
    After(kShock, &CarAttack::PassengerChat);
}

// MakeNoise has made sure that there is an m_Originator. The voice is looked up again when it is
// missing, because ChatOFF clears it.
void CarAttack::DriverChat() {
    if (!m_ChatEvent) m_ChatEvent = m_Originator->Get<ChatEvent>();
    if (!m_ChatEvent) return;
    Random& random = Game::Instance().random;
    // The setting matters for the player alone; other drivers are rude without it.
    const bool isRude = SettingManager::Chosen().CarInsult || !isPlayer;
    m_ChatEvent->Remark(isAIPatocar ? Localize::FindDamage(random.OneOf(kWarnings))
                        : isRude    ? Localize::FindChat(random.OneOf(kInsults))
                                    : Localize::FindDamage(random.OneOf(kApologies)),
                        kHeard, 3, isPlayer ? kOwnLow : 0);
}

void CarAttack::PassengerChat() {
    // Comes first because it clears Passenger_ChatEvent if the passenger has left; the check below
    // then ends the call.
    MindPassenger();
    if (!Passenger_ChatEvent) return;
    float& height = Passenger_ChatEvent->ChatOffsetY;
    // The old height is kept only when it is not kLow yet. Otherwise a second complaint would
    // store -0.5 as the height to go back to.
    if (height != kLow) PassengerChatOffsetYBU = std::exchange(height, kLow);
    const auto& said = Game::Instance().random.OneOf(kComplaints);
    Passenger_ChatEvent->Chat(Localize::FindDamage(said.words), kHeard, said.seconds);
}

// Not everybody stays until the driver gets out, too.
void CarAttack::MindPassenger() {
    // PassengerChat calls this too. Without the cancelling, each complaint would start one more
    // chain of looks.
    Cancel(&CarAttack::MindPassenger);
    if (Passenger_ChatEvent && Passenger_ChatEvent->object->IsBelow(*object))
        After(kLooks, &CarAttack::MindPassenger);
    else
        ChatOFF();
}

void CarAttack::ChatOFF() {
    // -100 means that no height is kept, so a passenger who has not complained keeps theirs.
    if (Passenger_ChatEvent && PassengerChatOffsetYBU != -100)
        Passenger_ChatEvent->ChatOffsetY = PassengerChatOffsetYBU;
    PassengerChatOffsetYBU = -100;
    Passenger_ChatEvent = nullptr;
    m_ChatEvent = nullptr;
}
