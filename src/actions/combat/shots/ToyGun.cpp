/*
 * Puts the rules of the town around ShootableWeapon. A press is refused during lessons, several
 * failed tries in a row stop the firing, and the player is told when nothing is left to shoot.
 * Letting go of an automatic weapon takes effect a little later, through a delayed StopFiring()
 * that the next press or release cancels. DustON governs the muzzle effects and what the shots
 * leave, and Frame() also moves the string of a bow.
 */
#include "actions/combat/shots/ToyGun.h"

#include "actions/DamageVisualization.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Projectile.h"
#include "npc/school/InClass.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr int kMostTries = 4;
constexpr float kTold = 4;                 // seconds, why it does not shoot
constexpr float kFiresOn = 0.3f;           // seconds after the button is let go
constexpr float kDrawn = 0.3f;             // metres, of a bow's string
constexpr float kDraws = 0.8f, kSnaps = 6; // metres a second
// Officers and gentlemen know how to use a pistol.
constexpr float kPistolBonus = 11;
constexpr std::string_view kPistolCostumes[] = {"Keikan", "taxido", "Tuxedo"};

} // namespace

void ToyGun::Created() {
    ShootableWeapon::Created();
    if (SettingManager::Chosen().MemorySave) DustON = false;
    // Weapons that are no bows lack these parts; the references stay empty and ShowBow() returns
    // early.
    resting_ = object->Below("RestingProjectile");
    string_ = {object->Below("StringTop"), object->Below("StringBottom")};
    nock_ = object->Below("Nock");
}

bool ToyGun::SuitsCostume() const {
    const auto has = [](std::string_view name, std::string_view part) {
        return name.find(part) != std::string_view::npos;
    };
    // All three have to hold: a pistol by its name, a wielder whose name contains "Player", and
    // one of the costumes. Otherwise the strength is 1.
    return has(ItemName(), "Pistol") && has(Wielder()->name, "Player") &&
           std::ranges::any_of(kPistolCostumes,
                               [&](auto costume) { return Wears(*Wielder(), costume); });
}

float ToyGun::Strength() const { return SuitsCostume() ? kPistolBonus : 1; }

std::string ToyGun::WhereMoreIs() const {
    return Localize::FindKey(ItemName() == "Bow" ? "weapon.empty.bow" : "weapon.empty");
}

// Only to the player.
void ToyGun::TellIfEmpty() const {
    if (Wielder()->tag != "Player" || Owner()->GetItemCount(*m_ItemType, true) > 0 ||
        Owner()->GetItemCount(*m_ItemType, false) > 0)
        return;
    // This is reached at each failed try, so a message that is still showing is not added again.
    if (!IsTold()) System().messages->MessageAdd(WhereMoreIs(), kTold);
}

bool ToyGun::IsTold() const {
    const Messages& messages = *System().messages;
    // The time is checked first, so the last message is only asked for while one is showing.
    // Comparing the text keeps Disabled() from closing a message that is about something else.
    return messages.mesTime > 0 && messages.messtr.back() == WhereMoreIs();
}

// The next one may be loaded.
void ToyGun::Disabled() {
    ShootableWeapon::Disabled();
    // A gun may be disabled when there is no system or no wielder, so each is checked before it is
    // used.
    const auto* system = SystemManager::Instance();
    if (system && system->messages && Wielder() && Wielder()->tag == "Player" && IsTold())
        system->messages->MessageClose();
}

// Unless something has come to be shot at, such as a fish that bites.
bool ToyGun::IsOutOfPlace() const {
    constexpr float kNear = 12; // metres
    const Object& who = *Wielder();
    // The rule is for the player alone, and only where a teacher is found for the place.
    if (who.tag != "Player" || !TeacherAt(who.Position())) return false;
    return std::ranges::none_of(Game::Instance().world.FindAll<Health>(), [&](const Health* foe) {
        return foe->object->tag == "Enemy" && foe->IsAlive() &&
               Distance(foe->object->Position(), who.Position()) < kNear;
    });
}

bool ToyGun::TryUse() {
    // A release shortly before may still have a stop waiting. Left alone, it would end the new
    // burst up to 0.3 seconds after the press.
    Cancel(&ToyGun::StopFiring);
    if (IsOutOfPlace()) {
        System().messages->JimakuNewText(Localize::FindKey("lesson.noToys"), kTold);
        return false;
    }
    return ShootableWeapon::TryUse();
}

bool ToyGun::TryFire() {
    const bool fires = ShootableWeapon::TryFire();
    if (!fires) TellIfEmpty();
    // Three failures in a row are just counted; the fourth stops the firing and starts the count
    // again. A shot that succeeds sets it to 0.
    TryUseCnt = fires ? 0 : TryUseCnt + 1;
    if (TryUseCnt < kMostTries) return fires;
    TryUseCnt = 0;
    StopFiring();
    return false;
}

void ToyGun::TryStopUse() {
    if (!m_IsAutomatic) return StopFiring();
    // The earlier stop is cancelled first, so that no more than one is waiting. What is delayed is
    // StopFiring(), which goes straight to the base; TryStopUse() would put itself off again and
    // again.
    Cancel(&ToyGun::StopFiring);
    After(kFiresOn, &ToyGun::StopFiring);
}

void ToyGun::AimStarted() {
    if (auto* reaction = Wielder()->Get<DamageVisualization>()) reaction->StopAbility();
}

void ToyGun::Frame() {
    ShootableWeapon::Frame();
    ShowBow();
}

// The string goes back with the arrow, and forth without it.
void ToyGun::ShowBow() {
    if (!resting_ || !nock_ || !Owner()) return;
    const bool isReady = IsAtTheReady() && Owner()->GetItemCount(*m_ItemType, true) > 0;
    resting_->SetActive(isReady);
    // Drawing the full 0.3 metres at 0.8 metres a second takes 0.375 seconds, and the string is
    // back after 0.05 seconds.
    drawn_ = Approach(drawn_, isReady ? kDrawn : 0,
                      Game::Instance().time.Delta * (isReady ? kDraws : kSnaps));
    for (const Ref<Object>& half : string_) {
        if (!half) continue;
        const Vec3 tip = half->LocalPosition(), at = nock_->LocalPosition();
        // The nock keeps its x and y and lies drawn_ behind the tip, measured from the tip and not
        // from where it was, so errors do not add up.
        const Vec3 nock{at.x, at.y, tip.z - drawn_};
        nock_->SetLocalPosition(nock);
        half->SetLocalPose(tip, Facing(nock - tip));
        // Each half is stretched to reach the nock. If the tip is 0.4 metres above it and the
        // string is drawn 0.3 metres, the half is 0.5 metres long and its scale is 1.25. The nock
        // must not be level with a tip, for their difference in height is the divisor.
        half->SetLocalScale({1, 1, Length(nock - tip) / std::abs(nock.y - tip.y)});
    }
}

void ToyGun::DoFire() {
    const auto* ragdoll = Wielder()->Get<RagdollGenerater>();
    // Somebody who hangs limp does not shoot; a wielder without a ragdoll component does.
    if (!ragdoll || !ragdoll->isRagDoll) ShootableWeapon::DoFire();
}

void ToyGun::ShowMuzzle() {
    if (!DustON) return;
    ShootableWeapon::ShowMuzzle();
    auto* effects = ParticleManager::Instance();
    if (effects && object->Below("SmokeLocation")) // water makes none
        effects->MakeParticle(PlaceOf("SmokeLocation"), object->Rotation(),
                              ParticleManager::Ptype::Smoke);
}

void ToyGun::Fired(Projectile& shot) { shot.LeavesDust = DustON; }
