/*
 * Plays a dance on request as a chain of timed calls: get up and face the asker, dance, bow, go
 * on. The chain's last call also serves as the sign that the dancer is busy, which keeps a second
 * request out.
 */
#include "scenes/proving/GladDancer.h"

#include "actions/DanceGeneric.h"
#include "actions/RigidbodyCharacterController.h"
#include "engine/navigation/NavAgent.h"

namespace {

constexpr const char* kDances[] = {"Dancing", "dance_kosak", "hip_dance", "aprouds03_boy"};
constexpr float kStandUp = 0.6f, kDance = 9, kBow = 3.4f; // seconds

} // namespace

bool GladDancer::IsDancing() const { return IsWaiting(&GladDancer::GoOn); }

void GladDancer::DanceFor(const Object& somebody) {
    if (IsDancing()) return;
    object->Get<DanceGeneric>()->ChangeHumanoid();
    object->Get<NavAgent>()->Stop();
    object->Get<CharacterController>()->m_AimAt = somebody.Position();
    // All three delays count from now: dance at 0.6 s, bow at 9.6 s, go on at 13 s.
    After(kStandUp, &GladDancer::Dance);
    After(kStandUp + kDance, &GladDancer::Bow);
    After(kStandUp + kDance + kBow, &GladDancer::GoOn);
}

void GladDancer::Dance() {
    // The aim at the asker is only for getting up; it is dropped before the dance begins.
    object->Get<CharacterController>()->m_AimAt.reset();
    // Goes through the four dances in turn, and the fifth time begins again with the first.
    Play(kDances[next_++ % std::size(kDances)]);
}

void GladDancer::Play(const char* state) {
    object->Get<RigidbodyCharacterController>()->TryStartGenericAnime(state, state, false, false,
                                                                      false, false);
}

void GladDancer::Bow() { Play("sitsuji_ojigi"); }

void GladDancer::GoOn() {
    auto* dance = object->Get<DanceGeneric>();
    object->Get<NavAgent>()->Resume();
    dance->ResetAvatar();
    dance->Naku(DanceGeneric::NakuType::Stand1);
}

bool AskForDance::IsMeant(Object& thing) {
    const auto* dancer = thing.Get<GladDancer>();
    return dancer && !dancer->IsDancing();
}

// Relies on IsMeant having found a dancer; the object passed on is the one who asks.
void AskForDance::Handle(Object& thing) { thing.Get<GladDancer>()->DanceFor(*object); }
