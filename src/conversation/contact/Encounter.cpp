/*
 * Brings the player and a partner face to face, plays a clip on each and parts them again. The
 * component sits on the player; Meet holds both, finds room, places them and sets timers for the
 * touch and the end. Being enabled means that hands touch: Touch switches it on, and LateFrame
 * then guides the hands every frame until EndTouch. partner_ marks an encounter in progress. End
 * may come by timer or from outside, and releases what Meet has taken hold of.
 */
#include "conversation/contact/Encounter.h"

#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/Situation.h"
#include "actions/StandingRoom.h"
#include "actions/water/Swim.h"
#include "conversation/contact/Handclasp.h"
#include "core/SystemManager.h"
#include "kit/characters/Glide.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Does.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/flight/Fly.h"

namespace {

constexpr float kCloser = 0.3f, kBack = 0.5f; // seconds
constexpr float kPolite = 0.8f;               // metres

void Put(Object& who, Vec3 at, Vec3 ahead, float seconds) {
    auto& controller = *who.Get<CharacterController>();
    Glide::Begin(who, seconds);
    controller.StopMovement();
    // Talker::Face may have set an aim moments ago, which would compete with the heading given
    // here.
    controller.m_AimAt.reset();
    controller.SetPosition(at);
    controller.SetRotation(Facing(ahead));
}

void Play(const Object& who, const std::string& state) {
    who.Get<RigidbodyCharacterController>()->TryStartGenericAnime(state, state, false, false, true,
                                                                  false);
}

// Also when it ends early: nobody hugs the air.
void StopPlaying(const Object& who, const std::string& state) {
    auto* anime = who.Get<GenericAnime>();
    if (anime && anime->m_Active && anime->GetBaseState() == state) anime->StopGenericAnime();
}

struct Spot {
    Vec3 here, ahead; // of the player
};

// Whoever sits cannot turn round: who stands behind them comes to their front, else to their side.
std::optional<Vec3> PlaceBefore(const StandingRoom& room, float gap) {
    constexpr float kWays[] = {60, 30, 0, 90}; // degrees
    for (const float way : kWays) {
        // Offsets in the player's own frame, z being ahead: first 60 degrees to either side, then
        // 30, straight ahead and 90.
        const Vec3 places[] = {Turned({0, way, 0}) * Vec3{0, 0, gap},
                               Turned({0, -way, 0}) * Vec3{0, 0, gap}};
        if (const auto free = room.Among(places)) return free;
    }
    return {};
}

// Where they are, facing each other. Where a desk stands between them, the partner comes to the
// nearest place with room; where none is free, the player steps aside, too.
Spot SpotWithRoom(const Object& player, const Object& partner, float gap) {
    constexpr int kWays = 12;
    constexpr float kAside[] = {0.6f, 1.2f, 1.8f}; // metres
    const float size = partner.WorldScale().y;
    const Vec3 here = player.Position(), ahead = Normalize(Level(partner.Position() - here));
    // The way to the partner as seen in the player's own frame. Offsets for StandingRoom are in
    // that frame and divided by the partner's scale, whereas Among hands back world positions.
    const Quat turn = Facing(Inverse(player.Rotation()) * ahead);
    const auto placesRound = [&](Vec3 middle, float metres) {
        std::array<Vec3, kWays> places;
        for (int i = 0; i < kWays; ++i)
            places[size_t(i)] = middle + turn * Turned({0, 360.f / kWays * float(i), 0}) *
                                             Vec3{0, 0, metres / size};
        return places;
    };
    const StandingRoom room(player, partner, partner.Position(), true);
    if (IsAtRest(player) && Dot(ahead, player.Forward()) < 0)
        if (const auto free = PlaceBefore(room, gap / size))
            return {here, Normalize(Level(*free - here))};
    // Place 0 of the twelve lies straight towards the partner, so trying it alone first keeps the
    // direction they already have.
    const auto places = placesRound({}, gap);
    if (room.Among({places.data(), 1})) return {here, ahead};
    if (const auto free = room.Among(places)) return {here, Normalize(Level(*free - here))};
    for (const float metres : kAside)
        for (const Vec3 step : placesRound({}, metres))
            if (const auto own = room.Among({&step, 1}))
                if (const auto free = room.Among(placesRound(step, gap)))
                    return {*own, Normalize(Level(*free - *own))};
    return {here, ahead};
}

} // namespace

const std::vector<NamedCall> Encounter::kCalls = {{"HoursPass", &Encounter::HoursPass}};

bool Encounter::CanMeet(const Object& player, const Object& partner) {
    const auto hasGround = [](const Object& who) {
        return !IsAfloat(who) && !Does<Fly>(who) && !IsOnRide(who);
    };
    return hasGround(player) && hasGround(partner);
}

void Encounter::Begin(Object& player, Object& partner, const Way& way) {
    auto* encounter = player.Get<Encounter>();
    if (!encounter) encounter = &player.Add<Encounter>();
    for (Object* who : {&player, &partner}) EmptyHands(*who);
    encounter->Meet(partner, way);
}

void Encounter::LetGoOf(const Object& who) {
    const auto* system = SystemManager::Instance();
    if (!system) return;
    // The component is on the player's side, so a partner is found by comparing partner_ in the
    // encounter of each entry.
    for (const Ref<Object>& each : system->ChangeCharacter) {
        auto* encounter = each ? each->Get<Encounter>() : nullptr;
        if (encounter && (each == &who || encounter->partner_ == &who)) encounter->End();
    }
}

void Encounter::Meet(Object& partner, const Way& way) {
    partner_ = partner;
    // Comes before SpotWithRoom, which measures from the partner's position.
    GetOutOfCar(partner);
    if (auto* mind = partner.Get<CharacterAI>()) Interrupt(*mind, MoveMode::Stop, this);
    HeldBody::Take(*object, *this, {.off = Hold::Freedom | Hold::Whims, .through = &partner});
    const auto [here, ahead] = SpotWithRoom(*object, partner, way.gap);
    // With ahead along z, a gap of 0.56 and 0.05 aside put the partner at here + (-0.05, 0, 0.56),
    // on the player's level.
    const Vec3 there = here + Facing(ahead) * Vec3{-way.aside, 0, way.gap};
    Put(*object, here, ahead, kCloser);
    Put(partner, there, -ahead, kCloser);
    Play(*object, way.own);
    Play(partner, way.partners);
    After(way.seconds, &Encounter::End);
    // Off until Touch, else LateFrame would reach for the other at once, or call a null touch. In
    // a high five hands meet from 0.45 s to 1 s, and End follows at 1.9 s.
    SetEnabled(false);
    way_ = way;
    if (!way.touch) return;
    After(way.from, &Encounter::Touch);
    After(way.to, &Encounter::EndTouch);
}

// Else it would keep the partner until the next morning.
void Encounter::HoursPass() {
    if (IsOn()) End();
}

bool Encounter::Keeps(const CharacterAI& mind) const { return partner_ == mind.object; }

void Encounter::LateFrame() {
    if (partner_) way_.touch(*object, *partner_);
}

void Encounter::EndTouch() {
    SetEnabled(false);
    for (Object* who : {object.Get(), partner_.Get()})
        if (who) Handclasp::LetGo(*who);
}

void Encounter::End() {
    // An early end must drop the pending Touch, or it would enable the component afterwards.
    CancelAll();
    // Done before partner_ is cleared, since EndTouch needs it to release the partner's hands.
    if (IsEnabled()) EndTouch();
    // From here IsOn and Keeps give false, so the partner's mind is no longer claimed when GoOn is
    // called.
    const Ref<Object> partner = std::exchange(partner_, nullptr);
    StopPlaying(*object, way_.own);
    if (partner) StopPlaying(*partner, way_.partners);
    if (partner && partner->Get<CharacterController>()) {
        const Vec3 here = object->Position(), way = Level(partner->Position() - here);
        // After a hug at 0.56 m the partner backs off to 0.8 m, still facing the player; from 0.9
        // m they stay put.
        if (Length(way) < kPolite) Put(*partner, here + Normalize(way) * kPolite, -way, kBack);
    }
    HeldBody::LetGo(*object, *this);
    if (auto* mind = partner ? partner->Get<CharacterAI>() : nullptr) GoOn(*mind, this);
}
