/*
 * Walks somebody between their doorstep and the inside of their house along a fixed line of
 * points. ComeOut and GoIn check that there is an entrance, then Begin takes hold of the body,
 * lays out the way and opens the door. Frame waits for the door and moves the body by the metres
 * walked so far, until End puts it on the last point and lets it go. Interrupt leads to End as
 * well, but on the doorstep.
 */
#include "npc/homes/Threshold.h"

#include "characters/CharacterStatus.h"
#include "core/places/OutOfSight.h"
#include "engine/Game.h"
#include "kit/characters/HeldBody.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/Steps.h"
#include "world/doors/FrontDoor.h"

namespace {

constexpr float kPace = 1.5f;                    // metres a second
constexpr float kBefore = 0.5f, kWithin = -0.8f; // metres from the wall
constexpr float kNear = 2.5f;

const HomeEntrance* EntranceOf(const CharacterAI& who) {
    const Object* home = who.m_CharacterStatus ? who.m_CharacterStatus->HomePoint.Get() : nullptr;
    const bool isThere = home && Distance(home->Position(), who.object->Position()) < kNear;
    // Null also if they have a home but are 2.5 m or more away from it.
    return isThere ? home->Get<HomeEntrance>() : nullptr;
}

Threshold& Of(CharacterAI& who) {
    auto* threshold = who.object->Get<Threshold>();
    return threshold ? *threshold : who.object->Add<Threshold>();
}

} // namespace

bool HomeEntrance::IsWatched() const { return Hall && !IsOutOfSight(Door->object->ToWorld(*Hall)); }

bool Threshold::IsBeforeDoor(const CharacterAI& who) {
    const HomeEntrance* home = EntranceOf(who);
    return home && (!home->IsWatched() || !IsOutOfSight(who.object->Position()));
}

// Begin reads the entrance without a check, so IsBeforeDoor has to come first.
bool Threshold::ComeOut(CharacterAI& who) { return IsBeforeDoor(who) && Of(who).Begin(true); }
bool Threshold::GoIn(CharacterAI& who) { return IsBeforeDoor(who) && Of(who).Begin(false); }

void Threshold::Interrupt(CharacterAI& who) {
    auto* threshold = who.object->Get<Threshold>();
    if (!threshold || !threshold->IsEnabled()) return;
    // End puts the body on the last point. On the way in that is inside, so the way is reversed to
    // finish on the doorstep, and isLeaving_ keeps End from sending them to sleep.
    if (!std::exchange(threshold->isLeaving_, true)) std::ranges::reverse(threshold->way_);
    threshold->End();
}

bool Threshold::Begin(bool isLeaving) {
    auto& mind = *object->Get<CharacterAI>();
    const HomeEntrance& home = *EntranceOf(mind);
    FrontDoor& door = *home.Door;
    Hold hold = HoldOfUnseen(*object);
    hold.off |= Hold::Navigation;
    hold.also.push_back(&mind);
    HeldBody::Take(*object, *this, hold);
    // Laid out from the doorstep inwards, as they stand there even when they are to come out.
    // Reversed for leaving, its first point is inside, and SetPosition takes them there before the
    // first step.
    way_ = {object->Position(), door.object->ToWorld({0, 0, kBefore}),
            door.object->ToWorld({0, 0, kWithin})};
    isInHall_ = home.Hall.has_value();
    if (isInHall_) way_.push_back(door.object->ToWorld(*home.Hall));
    if (isLeaving) std::ranges::reverse(way_);
    isLeaving_ = isLeaving;
    walked_ = 0;
    wait_ = door.LetThrough();
    object->SetPosition(way_[0]);
    mind.LookHowFar(); // it cannot on the way, and may have gone to bed while the player was far
    SetEnabled(true);
    return true;
}

void Threshold::Frame() {
    const float seconds = Game::Instance().time.Delta;
    wait_ -= seconds;
    if (wait_ > 0) return;
    walked_ += kPace * seconds;
    float rest = walked_;
    // The rest is what remains of the metres walked after the legs passed. After 2 s that is 3 m:
    // with legs of 2 m and 1.5 m, it stands 1 m into the second. A leg without length is skipped,
    // so nothing is divided by zero.
    for (size_t i = 0; i + 1 < way_.size(); ++i) {
        const Vec3 leg = way_[i + 1] - way_[i];
        const float length = Length(leg);
        if (rest < length)
            return object->SetPose(way_[i] + leg * (rest / length), Facing(Level(leg)));
        rest -= length;
    }
    End();
}

void Threshold::End() {
    object->SetPosition(way_.back());
    SetEnabled(false);
    HeldBody::LetGo(*object, *this);
    // Where the player sees them in the hall, they are left standing there and not put to sleep
    // from here.
    const bool isAway = !isInHall_ || IsOutOfSight(object->Position());
    if (!isLeaving_ && isAway) SleepAtHome(*object->Get<CharacterAI>());
}
