// What is thrown, and can be picked up again; and the magic stick.
#include "actions/combat/shots/ToyWand.h"
#include "engine/objects/Resources.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Collision.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/ItemPickup.h"
#include "kit/characters/items/ThrowableItem.h"
#include "persistence/settings/SettingManager.h"
#include "props/Props.h"
#include "props/weapons/Templates.h"

namespace {

constexpr float kSting = 10;
constexpr float kSticks = 20; // seconds
constexpr float kOut = 0.05f; // metres, of the star's middle

// One row makes two templates: build makes what the hand holds, BuildFlying what leaves it. Speed
// belongs to the first, mass to the second.
struct Thrown {
    const char *name, *model;
    Vec3 inPalm;
    float speed, mass;
    void (*build)(Object& item, const Thrown& kind);
};

// Hurts the first one it meets, or sticks in a wall for a while. It can be taken from there, too.
class Stings : public ComponentOf<Stings> {
public:
    Ref<Object> Thrower;
    std::shared_ptr<const ItemType> Type;

    // Passes over the thrower, and over everything once it is stuck. Otherwise what it meets is
    // hurt first; then the sting ends if that has a body, or the star sticks if it has none.
    void CollisionEnter(const Collision& hit) override {
        if (hit.other.object == Thrower || isStuck_) return;
        const Impact impact{*hit.other.object, hit.point, hit.normal, kSting, {}, Thrower.Get()};
        Hurt(impact);
        // With MemorySave on, the last argument is false.
        ShowImpact(impact, Type.get(), {}, !SettingManager::Chosen().MemorySave);
        hit.body ? Destroy() : Stick(hit.point, hit.normal);
    }

private:
    // Kinematic first, so that the star stays where it is put. Its middle sits 0.05 m out along
    // the normal: on a wall at z = 2 that faces +z, it hangs at z = 2.05.
    void Stick(Vec3 point, Vec3 out) {
        isStuck_ = true;
        object->Get<RigidBody>()->SetKinematic(true);
        object->SetPose(point + out * kOut, Facing(out));
        After(kSticks, &Stings::ComeOff);
    }
    // Destroy ends this component and not the star, so the body is set free first and the star
    // drops as a loose thing that no longer stings.
    void ComeOff() {
        object->Get<RigidBody>()->SetKinematic(false);
        Destroy();
    }

    bool isStuck_ = false;
};

class ThrowingStar : public ComponentOf<ThrowingStar, ThrowableItem> {
protected:
    // The sting is added to the thrown thing and not to the one in hand, so a star that is merely
    // held or picked up hurts nobody. It has to know the wielder, whom it would otherwise hit on
    // leaving the hand.
    void Thrown(Object& thing) override {
        thing.Add<Stings>([this](Stings& its) {
            its.Thrower = Wielder();
            its.Type = m_ItemType;
        });
    }
};

template <class T> void BuildInHand(Object& item, const Thrown& kind) {
    // Hold gives none for an unknown model, and then there is nothing to shift into the palm.
    if (const Ref<Object> look = Hold(item, kind.model)) look->SetLocalPosition(kind.inPalm);
    item.Add<T>([&](T& thing) {
        // Has to be the very path that AddThrown registers, such as "Thrown/Ball".
        thing.m_ThrownObject = "Thrown/" + std::string(kind.name);
        thing.m_ThrowSpeed = kind.speed;
        thing.m_ThrowSound = "Swing";
    });
}

constexpr Thrown kThrown[] = {
    {"Ball", "Scene/ThrowingBall", {0, -0.075f, 0.05f}, 11, 0.4f, BuildInHand<ThrowableItem>},
    {"Syuriken", "Scene/Syuriken", {0, 0, 0.05f}, 18, 0.1f, BuildInHand<ThrowingStar>},
};

void BuildFlying(Object& thing, const Thrown& kind, const ItemTypes& types) {
    AddProp(thing, kind.model);
    thing.SetLayer(Layer::LooseProp);
    thing.Add<RigidBody>([&](RigidBody& body) {
        body.SetMass(kind.mass);
        body.SetFast(true);
        body.SetDrag(0, 0.6f);
    });
    thing.Add<ItemPickup>([&](ItemPickup& pickup) {
        // Taking it up gives back one piece of the same type that was thrown.
        pickup.m_ItemList = {{types.Find(kind.name), 1, true}};
        pickup.m_PickupOnTrigger = false;
    });
}

void BuildMagicStick(Object& item) {
    Hold(item, "Scene/MagicStick");
    item.Add<ToyWand>([](ToyWand& stick) {
        stick.Heal = true;
        stick.m_CastState = "kannushi_oonusa"; // waves it
        stick.m_CastSound = "magic";
        stick.m_CastEffect = "Effect/Stars";
    });
}

} // namespace

void AddThrown(const WeaponTemplates& to) {
    for (const Thrown& kind : kThrown) {
        to.Add(kind.name, [&kind](Object& item) { kind.build(item, kind); });
        // Copies the shared pointer, so the types live as long as this template does, even when
        // the WeaponTemplates passed in is gone.
        to.resources.Register(
            "Thrown/" + std::string(kind.name),
            [&kind, types = to.types](Object& thing) { BuildFlying(thing, kind, *types); });
    }
    to.Add("MagicStick", BuildMagicStick);
}
