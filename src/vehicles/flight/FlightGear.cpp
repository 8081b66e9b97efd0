/*
 * Shows the gear of somebody who flies: a broom, a jet pack hung on the chest, or jets that the
 * body already has. Fly calls PutOn and Burn in each frame of a flight and PutAway at its end. The
 * three references tell what is worn; while broom_ or fire_ is set, nothing new is put on.
 */
#include "vehicles/flight/FlightGear.h"

#include "characters/clothes/CharacterBaseManager.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "vehicles/flight/JetPackFire.h"
#include "vehicles/flight/JetPackOpenClose.h"

namespace {

constexpr Vec3 kOnBack{0, -1.24f, -0.04f}; // from the chest's bone, of an adult
constexpr float kUnderSeat = 0.2f;         // metres: the clip sits so much higher than the model
constexpr float kFolds = 0.6f;             // seconds

Object* Hang(const char* path, Object* on, Vec3 place, float size) {
    const Object* original = Game::Instance().resources.Find(path);
    if (!original || !on) return nullptr;
    Object& worn = Game::Instance().world.Copy(*original, {.parent = on});
    // Offset and scale both follow the body: at size 0.5 the pack hangs 0.62 metres below the
    // chest's bone instead of 1.24.
    worn.SetLocalPose(place * size, {});
    worn.SetLocalScale(Vec3{size});
    worn.SetActive(true);
    return &worn;
}

template <class T> T& PartOf(Object& object) {
    auto* part = object.Get<T>();
    return part ? *part : object.Add<T>();
}

} // namespace

bool FlightGear::IsBroom(const Object& flyer) { return Wears(flyer, "_Majo"); }

bool FlightGear::IsMagic(const Object& flyer) { return IsBroom(flyer) || Wears(flyer, "_Madoshi"); }

bool FlightGear::PutOn(Object& flyer) {
    auto* animator = flyer.GetBelow<Animator>(Among::All);
    // This makes repeated calls harmless. Fly takes true as the sign to show its animation state
    // again.
    if (!animator || broom_ || fire_) return false;
    const float size = animator->BodySize;
    if (IsBroom(flyer)) {
        broom_ = Hang("Scene/majohouki", flyer.Below("center"), {0, kUnderSeat, 0}, size);
        return true;
    }
    // Magic clothes without a broom fly with no visible gear.
    if (IsMagic(flyer)) return false;
    Object* own = flyer.Below("JetPackFire"); // a robot has it built in
    Object* pack =
        own ? nullptr : Hang("Scene/JetPack", animator->Bone(HumanBone::Chest), kOnBack, size);
    Object* fire = own ? own : pack ? pack->Below("JetPackFire") : nullptr;
    if (!fire) return false;
    fire_ = PartOf<JetPackFire>(*fire);
    if (pack) {
        pack_ = PartOf<JetPackOpenClose>(*pack->Below("JetPack"));
        // The pack gets its fire before it starts to open.
        pack_->m_JetPackFire = fire_;
        pack_->OpenStart();
    } else {
        fire_->AnimeStart();
    }
    return true;
}

void FlightGear::PutAway() {
    if (broom_) broom_->Destroy();
    if (pack_) {
        pack_->CloseStart();
        // pack_ sits on a part of the copy, so the parent is destroyed, after the time for
        // folding.
        pack_->object->Parent()->Destroy(kFolds);
    } else if (fire_) {
        // Built-in jets belong to the body and are only put out.
        fire_->AnimeStop();
    }
    broom_ = nullptr;
    pack_ = nullptr;
    fire_ = nullptr;
}

void FlightGear::Burn(bool isStrong, bool isBoosted) {
    // Burn changes a fire that is lit; it does not light one.
    if (!fire_ || fire_->state == JetPackFire::state_OFF) return;
    isStrong ? fire_->AnimeStrongLoop() : fire_->AnimeWeekLoop();
    fire_->BoostONOFF(isBoosted);
}
