/*
 * Takes a gun from the pull of the trigger to the shot. TryFire only marks a shot as due and
 * raises the weapon; Frame fires it once no reload is running and the weapon has been up for
 * RaiseSeconds, and lowers it after a while without use. The flags carry this from frame to frame,
 * and StateFor picks the animation by them. DoFire spends the ammunition and sends each shot
 * through Shoot, as a projectile or as an immediate hit.
 */
#include "kit/characters/items/ShootableWeapon.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/characters/Events.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/ItemHandler.h"
#include "kit/characters/items/Projectile.h"

namespace {

constexpr float kLowers = 1.2f; // seconds after the last shot
constexpr float kRecoilFade = 0.03f;

} // namespace

void ShootableWeapon::SetFireSound(std::string aclip) {
    if (m_FireSound.empty()) m_FireSound.emplace_back();
    m_FireSound.front() = std::move(aclip);
}

ItemHandler* ShootableWeapon::Handler() const {
    Object* wielder = Wielder();
    return wielder ? wielder->Get<ItemHandler>() : nullptr;
}

Vec3 ShootableWeapon::PlaceOf(const char* node) const {
    const Object* place = object->Below(node);
    return place ? place->Position() : object->Position();
}

bool ShootableWeapon::IsReady() const {
    // At the default rate of 4, the next shot has to wait 0.25 s after firedAt_.
    return !isDue_ && !isReloading_ && Game::Instance().time.Now - firedAt_ >= 1 / m_FireRate;
}

bool ShootableWeapon::TryUse() { return TryFire(); }

bool ShootableWeapon::TryFire() {
    if (!Owner() || !IsReady()) return false;
    // A reload that has begun counts as success: the shot stays due and follows it. With the
    // defaults that takes 0.6 s of loading and 0.2 s of raising, so at least 0.8 s after the pull.
    if (Owner()->GetItemCount(*m_ItemType, true) <= 0 && !Reload()) return false;
    isTriggerHeld_ = isDue_ = true;
    Raise();
    return true;
}

void ShootableWeapon::Raise() {
    if (isRaised_) return;
    isRaised_ = true;
    raisedAt_ = Game::Instance().time.Now;
    ShowState();
}

void ShootableWeapon::EndUse() {
    isTriggerHeld_ = isDue_ = isReloading_ = false;
    // Putting the weapon away breaks off the reload, and its timer must not run on and end a later
    // one too early.
    Cancel(&ShootableWeapon::FinishReload);
    if (!isRaised_) return;
    isRaised_ = false;
    ShowState();
    LookAhead();
    if (Object* wielder = Wielder()) EventHub::Execute(*wielder, events::OnItemStopUse);
}

void ShootableWeapon::Frame() {
    const ItemHandler* handler = Handler();
    if (!handler) return;
    if (HeldBody::IsHeld(*Wielder(), Hold::Clips)) return EndUse(); // it has toppled
    if (handler->IsAiming() != isAiming_) {
        isAiming_ = !isAiming_;
        if (isAiming_) AimStarted();
    }
    if (isAiming_) Raise();
    if (!isRaised_) return;
    const double now = Game::Instance().time.Now;
    TurnToAim();
    if (isDue_ && !isReloading_ && now - raisedAt_ >= RaiseSeconds) DoFire();
    if (isTriggerHeld_ && m_IsAutomatic && IsReady()) TryFire();
    const bool isBusy = isDue_ || isReloading_ || isAiming_;
    // Counts from the later of the two times, so a weapon raised long after its last shot is not
    // lowered at once.
    if (!isBusy && now - std::max(firedAt_, raisedAt_) > kLowers) EndUse();
}

void ShootableWeapon::DoFire() {
    // Cleared before Spend, so a shot without ammunition is dropped and does not stay due.
    isDue_ = false;
    if (!Owner()->Spend(*m_ItemType)) return;
    Game& game = Game::Instance();
    firedAt_ = game.time.Now;
    const Vec3 goal = Handler()->AimPoint(Shoulder());
    const Quat aim = Facing(goal - Muzzle());
    for (int i = 0; i < m_FireCount; ++i) {
        // Tips the z axis by off degrees and rolls it by a random angle, which gives a cone about
        // the aim. With a spread of 0 all shots go straight. One Spend covers all m_FireCount of
        // them.
        const float around = game.random.Range(0.f, 360.f), off = game.random.Range(0.f, m_Spread);
        Shoot(aim * (About({0, 0, 1}, around) * (Turned({off, 0, 0}) * Vec3{0, 0, 1})));
    }
    ShowFire();
    EventHub::Execute(*Wielder(), events::OnItemUse);
}

// For who stands closer than the muzzle, it is the shoulder.
Vec3 ShootableWeapon::Muzzle() const {
    const Vec3 muzzle = PlaceOf("m_FirePoint"), shoulder = Shoulder();
    const auto close = Game::Instance().physics.Linecast(shoulder, muzzle, {.ignore = Wielder()});
    return close ? shoulder : muzzle;
}

void ShootableWeapon::Shoot(Vec3 direction) {
    Object* wielder = Wielder();
    const Vec3 muzzle = Muzzle();
    if (!m_Projectile.empty()) {
        if (auto* shot =
                Projectile::Launch(m_Projectile, muzzle, direction * m_ProjectileSpeed, wielder)) {
            // Launch sets Strength to 1, so the weapon's values have to follow it; Fired comes
            // last and sees them.
            shot->m_ParentItemType = m_ItemType;
            shot->Strength = Strength();
            Fired(*shot);
        }
        return;
    }
    const Vec3 shoulder = Shoulder();
    // Starts at the shoulder, not the muzzle, so that what stands between the two is hit as well.
    const auto hit = FirstInWay(shoulder, muzzle + direction * m_FireRange - shoulder, m_FireRange,
                                {.ignore = wielder});
    // The z scale is the length in metres: a hit 12 m from the muzzle gives 12, a miss the full
    // m_FireRange.
    if (Object* tracer = ShowEffect(m_Tracer, muzzle, direction))
        tracer->SetLocalScale({1, 1, hit ? Distance(muzzle, hit->point) : m_FireRange});
    if (!hit) return;
    const Impact impact{*hit->collider->object,
                        hit->point,
                        hit->normal,
                        m_HitscanDamageAmount * Strength(),
                        direction * m_HitscanImpactForce,
                        wielder};
    Hurt(impact);
    ShowImpact(impact, m_ItemType.get());
}

void ShootableWeapon::ShowFire() {
    PlayOneOf(m_FireSound);
    ShowMuzzle();
    if (auto* animator = Wielder()->GetBelow<Animator>(Among::All);
        animator && !m_RecoilState.empty())
        animator->CrossFade(m_RecoilState, AnimationLayer::Additive, kRecoilFade);
}

void ShootableWeapon::ShowMuzzle() {
    ShowEffect(m_Smoke, PlaceOf("SmokeLocation"), object->Forward());
    ShowEffect(m_Shell, PlaceOf("ShellLocation"), object->Right());
}

bool ShootableWeapon::Reload() {
    const bool hasRounds = Owner()->Reload(*m_ItemType);
    Game::Instance().audio.PlayAt(hasRounds ? m_ReloadSound : m_EmptySound, object->Position());
    if (!hasRounds) {
        firedAt_ = Game::Instance().time.Now; // clicks are no faster than shots
        return false;
    }
    isReloading_ = true;
    After(m_ReloadSeconds, &ShootableWeapon::FinishReload);
    ShowState();
    return true;
}

void ShootableWeapon::FinishReload() {
    isReloading_ = false;
    raisedAt_ = Game::Instance().time.Now;
    ShowState();
}

std::string_view ShootableWeapon::StateFor(AnimationLayer layer) {
    // Asked before isRaised_, since both can be set at once and the reload has to win.
    if (isReloading_) return layer == AnimationLayer::RightArm ? "reach-back" : "";
    if (!isRaised_) return Item::StateFor(layer);
    return layer == AnimationLayer::UpperBody ? std::string_view(m_AimState) : std::string_view();
}
