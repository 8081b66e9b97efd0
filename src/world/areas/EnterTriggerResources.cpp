/*
 * Copies templates into slots when the main camera comes in, and destroys the copies after it has
 * left. Both triggers raise run_ and start a routine with the new number; after a wait the routine
 * compares the two and ends if a later one has begun. The slots are the trigger's own or, for a
 * type that the manager knows, a list shared with other triggers.
 */
#include "world/areas/EnterTriggerResources.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/Noticed.h"
#include "world/areas/DontDestroyFlag.h"

void EnterTriggerResources::TriggerEnter(Collider& other) {
    // run_ is raised only after the other tests, so coming in again during loading does not break
    // off the routine at work.
    if (In && !isLoading && IsMainCamera(other)) Start(VisibleStart(++run_));
}

void EnterTriggerResources::TriggerExit(Collider& other) {
    if (Exit && IsMainCamera(other)) Start(UnVisibleStart(++run_));
}

Routine EnterTriggerResources::VisibleStart(int run) {
    isLoading = true;
    for (size_t i = 0; i < ResourceObjs.size(); ++i) {
        if (Slots()[i]) continue;
        if (IsAwaited) System().messages->ShowNowLoading();
        co_await NextFrame();
        // isLoading is left alone here, because the routine that took over sets it at its own
        // start.
        if (run != run_) co_return;
        if (!Slots()[i]) Slots()[i] = Make(i); // another trigger of the type may have been sooner
    }
    isLoading = false;
}

Routine EnterTriggerResources::UnVisibleStart(int run) {
    // Cleared before the first wait, else TriggerEnter would refuse a camera that comes straight
    // back.
    isLoading = false;
    co_await Seconds(0.001f);
    while (run == run_ && IsInUse()) co_await Seconds(1);
    // If the camera has come back and loading has begun anew, the things are kept, and only empty
    // slots get filled.
    if (run != run_) co_return;
    for (const Ref<Object>& thing : Slots())
        if (thing && !Stays(*thing)) thing->DestroyNow();
}

// The list grows to a slot for each path and is not cut here. Triggers of one type meet in it by
// index, so a slot has to mean the same thing to all of them.
std::vector<Ref<Object>>& EnterTriggerResources::Slots() {
    ResoucesManager* manager = ResoucesManager::Instance();
    std::vector<Ref<Object>>* shared = manager ? manager->GetObj(mType) : nullptr;
    std::vector<Ref<Object>>& slots = shared ? *shared : objs;
    if (slots.size() < ResourceObjs.size()) slots.resize(ResourceObjs.size());
    return slots;
}

Object* EnterTriggerResources::Make(size_t index) const {
    Game& game = Game::Instance();
    const Object* original = game.resources.Find(ResourceObjs[index]);
    // The slot then stays empty, and the next loading tries it again.
    if (!original) return nullptr;
    Object& thing = game.world.Copy(*original, PlaceOf(*original, index));
    if (Character) thing.name = original->name;
    if (const Object* place = TrmOf(index); place && ObjSizeFitTrm)
        thing.SetLocalScale(place->LocalScale());
    return &thing;
}

const Object* EnterTriggerResources::TrmOf(size_t index) const {
    return index < Trms.size() ? Trms[index].Get() : nullptr;
}

// A mark replaces the template's rotation, while an entry of Rotate is multiplied onto it.
CopyTarget EnterTriggerResources::PlaceOf(const Object& original, size_t index) const {
    if (const Object* place = TrmOf(index)) return {nullptr, place->Position(), place->Rotation()};
    CopyTarget target;
    if (index < Pos.size()) target.position = Pos[index];
    if (index < Rotate.size()) target.rotation = original.Rotation() * Turned(Rotate[index]);
    return target;
}

// The castle stays furnished as long as the player is on its hill.
bool EnterTriggerResources::IsInUse() const {
    return mType == ResoucesManager::typeID::Shiro &&
           System().places->m_CharaPlace == PlaceID::Shiro;
}

// With Character set, a thing with a status stays only if it has moved or is no longer alive; the
// flag is not asked. In the other cases a status below it or the flag on the thing itself is
// enough.
bool EnterTriggerResources::Stays(const Object& thing) const {
    const auto* status = thing.GetBelow<CharacterStatus>(Among::All);
    if (!Character || !status) return status || thing.Get<DontDestroyFlag>();
    const auto* health = status->object->Get<Health>();
    return status->MovedFlag || (health && !health->IsAlive());
}
