/*
 * Swaps a building's solid look for loose pieces and back. A collision or a blast leads to Break,
 * which hides the Whole, scatters a fresh copy of the pieces and starts two timers: one sinks and
 * removes the pieces, the other looks every 20 seconds whether the house may stand again. The
 * hidden object cannot hear of skipped hours itself, so a BuildingSite on its parent passes those
 * calls on. ObjRigidbody is set only while pieces lie about, and hasBreak until the house stands.
 */
#include "world/breaking/HouseBreak.h"

#include "actions/combat/shots/ToyBlast.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/items/Impact.h"
#include "persistence/settings/SettingManager.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kGiant = 3;      // times as high as others
constexpr float kWeakClear = 6;  // seconds, where many loose pieces are too much
constexpr float kPushes = 3;     // metres a second
constexpr float kSpins = 1.5f;   // radians a second, or some walls would stay up
constexpr float kPieceMass = 20; // kilograms
constexpr float kSettles = 0.5f; // seconds after it has been moved
constexpr float kSinks = 2, kSinkDrag = 10;
constexpr float kLooksAgain = 20;
constexpr float kRoom = 1.5f; // metres around it
constexpr uint32_t kPeople = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

// With no clock the day stays 0, so a house broken then finds no other day to stand up on.
int Today() {
    const auto* system = SystemManager::Instance();
    return system && system->clock ? system->clock->day() : 0;
}

// What has fallen apart is switched off, and hears of no skipped hours: its building does. One that
// has a body is also told of what hits any part of it.
class BuildingSite : public ComponentOf<BuildingSite> {
public:
    static const std::vector<NamedCall> kCalls;

    void CollisionEnter(const Collision& collision) override { Its().CollisionEnter(collision); }

private:
    // Among::All is needed, because the Whole that carries the HouseBreak is switched off once it
    // is broken.
    HouseBreak& Its() const { return *object->GetBelow<HouseBreak>(Among::All); }
    void HoursPass() { Its().DestroyRigidObj(); }
    void ClockJumped() { Its().StandAgain(); }
};

const std::vector<NamedCall> BuildingSite::kCalls = {{"HoursPass", &BuildingSite::HoursPass},
                                                     {"ClockJumped", &BuildingSite::ClockJumped}};

} // namespace

void HouseBreak::Enabled() { EventHub::Register(*object, kOnBlast, *this, &HouseBreak::FeelBlast); }
void HouseBreak::Disabled() {
    EventHub::Unregister(*object, kOnBlast, *this, &HouseBreak::FeelBlast);
}

// Nobody else would clear its pieces away.
void HouseBreak::Destroyed() {
    // The pieces are a separate copy in the world and not below this object, so they would outlive
    // it.
    if (ObjRigidbody) ObjRigidbody->Destroy();
}

void HouseBreak::BeMoved() { settles_ = Game::Instance().time.Now + kSettles; }

void HouseBreak::CollisionEnter(const Collision& collision) {
    // Overlaps from being set down or moved do not count for the first half second.
    if (Game::Instance().time.Now < settles_) return;
    const Vec3 speed = collision.relativeVelocity;
    const bool isGiant = collision.other.object->WorldScale().y > kGiant;
    // Both sides are squares, which saves a root: with 20, a hit at 4 metres a second (16) is
    // withstood and one at 5 (25) is not. A giant needs no speed.
    if (isGiant || Dot(speed, speed) > m_Velocity) Break(collision.point);
}

void HouseBreak::FeelBlast(float, Vec3 place, Vec3, Object*) { Break(place); }

void HouseBreak::Break(Vec3 from) {
    if (hasBreak) return;
    hasBreak = true;
    brokenOn_ = Today();
    // Taken while the house still stands; IsAnybodyInTheWay uses it when the collider is switched
    // off.
    if (const auto* collider = object->Get<Collider>()) room_ = collider->Bounds();
    object->SetActive(false);
    SoundManager::PlaySe("HouseBreak");
    ShowEffect("Effect/Collapse", object->Position(), {0, 1, 0});
    Scatter(from);
    After(SettingManager::Chosen().MemorySave ? kWeakClear : m_ClearTime, &HouseBreak::SinkPieces);
    After(kLooksAgain, &HouseBreak::StandAgain);
    object->Call("HouseBroke");
}

void HouseBreak::Scatter(Vec3 from) {
    Game& game = Game::Instance();
    const Object* original = game.resources.Find(ObjRigidbodyResPath);
    // Without the resource the house still vanishes and comes back later, only no pieces fall.
    if (!original) return;
    const Object& building = *object->Parent();
    ObjRigidbody = game.world.Copy(
        *original, {.position = building.Position(), .rotation = building.Rotation()});
    ObjRigidbody->SetLocalScale(building.WorldScale());
    // The resource holds both looks; the solid one must go, or it would stand among its own
    // pieces.
    ObjRigidbody->Child("Whole")->Destroy();
    Object& pieces = *ObjRigidbody->Child("Pieces");
    pieces.SetActive(true);
    for (const auto& piece : pieces.Children()) {
        piece->SetLayer(Layer::LooseProp);
        auto& body = piece->Add<RigidBody>([](RigidBody& its) {
            its.SetMass(kPieceMass);
            its.SetFast(true); // or a wall that lands flat would fall through the ground
        });
        const Vec3 away = Normalize(Level(piece->Position() - from));
        // The factor comes to between 0.9 and 3 metres a second away from the blow, with half as
        // much upward.
        body.SetVelocity((away + Vec3{0, 0.5f, 0}) * game.random.Range(0.3f, 1.f) * kPushes);
        const auto spin = [&] { return game.random.Range(-kSpins, kSpins); };
        body.SetAngularVelocity({spin(), spin(), spin()});
    }
}

// Softly into the ground, or they would vanish before everybody's eyes.
void HouseBreak::SinkPieces() {
    if (!ObjRigidbody) return;
    for (RigidBody* body : ObjRigidbody->GetAllBelow<RigidBody>()) {
        // Without collisions the pieces drop through the ground, and the drag keeps that slow. A
        // body that has come to rest must be woken, or it would stay where it lies.
        body->SetDetectCollisions(false);
        body->SetDrag(kSinkDrag, 1);
        body->WakeUp();
    }
    After(kSinks, &HouseBreak::DestroyRigidObj);
}

void HouseBreak::DestroyRigidObj() {
    if (!ObjRigidbody) return;
    // Skipped hours may bring us here before the pieces were due to sink; a timer left over could
    // sink those of a later collapse too early.
    Cancel(&HouseBreak::SinkPieces);
    // The reference is emptied first, so a second call, or Destroyed after the parent goes, finds
    // nothing to destroy.
    std::exchange(ObjRigidbody, {})->Destroy();
    if (DestroyParent) object->Parent()->Destroy();
}

bool HouseBreak::IsAnybodyInTheWay() const {
    return !Game::Instance()
                .physics
                .OverlapBox(room_.Center(), room_.Size() + Vec3{kRoom}, {}, {.mask = kPeople})
                .empty();
}

void HouseBreak::StandAgain() {
    // ClockJumped calls this as well as the timer; cancelling keeps a single look pending.
    Cancel(&HouseBreak::StandAgain);
    if (!hasBreak) return;
    // All three must be clear: another day, no pieces left and nobody inside. Pieces that lie 60
    // seconds and sink for 2 are gone by the look at 80.
    if (Today() == brokenOn_ || ObjRigidbody || IsAnybodyInTheWay())
        return After(kLooksAgain, &HouseBreak::StandAgain);
    hasBreak = false;
    object->SetActive(true);
}

// The building's own Pieces can go, as Scatter copies new ones from the path. HouseBreak must sit
// on the Whole, a direct child, since it takes its parent for the building.
HouseBreak& MakeBreakable(Object& building, std::string path) {
    building.Child("Pieces")->Destroy();
    building.Add<BuildingSite>();
    return building.Child("Whole")->Add<HouseBreak>(
        [&](HouseBreak& its) { its.ObjRigidbodyResPath = std::move(path); });
}
