/*
 * Takes an item out of a character's things and does what its type calls for. UseItem finds the
 * function in kUses: food and drink go through Enjoy to Snack, a bouquet to
 * PickupItemActiveManager, and the rest is set up on the ground ahead by StandUp and then given
 * its own trigger or show. Fireworks, sprayed cans and the rolling plate share one running time,
 * kShow.
 */
#include "props/items/UseItem.h"

#include "actions/DanceTrigger.h"
#include "actions/EmptyHands.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "characters/SizeTriggers.h"
#include "conversation/ChatEvent.h"
#include "engine/physics/Collider.h"
#include "kit/characters/Health.h"
#include "npc/fights/CalmdownTrigger.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/PlaceAhead.h"
#include "props/items/PrankBombs.h"
#include "props/items/Snack.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "world/effects/FireWorksManager.h"
#include "world/effects/ParticleManager.h"
#include "world/rides/RollingEnterTrigger.h"

#include <algorithm>

namespace {

using Type = ItemSub::Type;

constexpr float kShow = 100; // seconds, of fireworks and mists
constexpr Vec3 kMist{0.5f};  // of the steam over a bath

// Is gone after its show, and the next morning, too, when the night is skipped.
class Fleeting : public ComponentOf<Fleeting> {
public:
    static const std::vector<NamedCall> kCalls;

    void Created() override { object->Destroy(kShow); }

private:
    // Reached by its name through kCalls, whichever comes first, this or the timer from Created.
    void HoursPass() { object->Destroy(); }
};

const std::vector<NamedCall> Fleeting::kCalls = {{"HoursPass", &Fleeting::HoursPass}};

// Healing, the line and the smile come at once; a medicine's special effect waits until Snack has
// run its time.
void Enjoy(CharacterStatus& user, const ItemSub& item, const char* state, const char* line) {
    Snack::Begin(*user.object, item.objType, state);
    if (user.m_Health) user.m_Health->Heal(float(item.Recovery));
    if (auto* chat = user.object->Get<ChatEvent>()) chat->Chat(Localize::FindChat(line), 4);
    user.SetShapeSmile(20);
}

// For the player, a value of 300 and a Hungry of 50 add (300 + 50) / 50 = 7 to the mood.
void Eat(CharacterStatus& user, const ItemSub& item) {
    Enjoy(user, item, item.objType == PropType::Food_Oden ? "eat stand_Oden" : "eat_stand",
          "吧唧吧唧... 美味!");
    // Others were glad when they got it.
    if (user.object->tag == "Player") user.AddMood((item.value + user.Hungry) / 50);
    // Comes after the mood, which has to read Hungry as it was before the meal. A value of 300
    // takes off 15.
    user.AddHungry(-item.value / 20);
}

void Drink(CharacterStatus& user, const ItemSub& item) {
    Enjoy(user, item, "drink_stand", "唔嘛唔嘛...美味!");
}

void Stoop(const CharacterStatus& user) {
    constexpr const char* state = "Pickup Item.Pickup";
    if (user.m_RigidbodyCC)
        user.m_RigidbodyCC->TryStartGenericAnime(state, state, true, false, true, false);
}

void PutDown(CharacterStatus& user, const ItemSub& item) {
    Stoop(user);
    PickupItemActiveManager::Instance()->PutDown(item, PlaceAhead(*user.object),
                                                 user.object->Rotation());
}

// In nobody's way.
Object* StandUp(CharacterStatus& user, const ItemSub& item) {
    // StandUp gives nullptr when no such prop can be had, so its callers check before they go on.
    Stoop(user);
    Object* thing = DeskObjManager::Instance()->GetObj(nullptr, item.objType, false, user.Sex,
                                                       nullptr, nullptr, false, false);
    if (!thing) return nullptr;
    thing->SetPose(WhereItFalls(PlaceAhead(*user.object)), user.object->Rotation());
    // People can walk through the thing itself. This has to come before the callers add triggers
    // of their own, which must stay on.
    for (Collider* part : thing->GetAllBelow<Collider>(Among::All)) part->SetEnabled(false);
    return thing;
}

void LightFireworks(CharacterStatus& user, const ItemSub& item) {
    Object* battery = StandUp(user, item);
    auto* show = FireWorksManager::Instance();
    if (!battery || !show) return;
    battery->Add<Fleeting>();
    // There is one FireWorksManager, so a second battery stops the running show and moves it to
    // its own place.
    show->StopFire();
    show->object->SetPosition(battery->Position());
    show->StartFire();
}

// Whoever steps on it next has a surprise.
void LayBomb(CharacterStatus& user, const ItemSub& item) {
    if (Object* bomb = StandUp(user, item)) PrankBombs::Instance()->Arm(*bomb, user.object.Get());
}

// Whoever steps onto it is turned round, until it has run down.
void LayPlate(CharacterStatus& user, const ItemSub& item) {
    constexpr float kHub = 0.4f;             // whoever is only beside it goes on
    constexpr Vec3 kIntoGround{0, 0.08f, 0}; // that nobody stumbles
    Object* plate = StandUp(user, item);
    if (!plate) return;
    // A plate that came to lie at height 2 ends up at 1.92.
    plate->SetPosition(plate->Position() - kIntoGround);
    // The trigger goes on the child named "Turn", which the prop must have.
    RollingEnterTrigger::AddTo(*Ref(plate->Below("Turn")), kHub).RunFor(kShow);
}

// The radius is a template argument so that each mist becomes a plain function of one Object, as
// Spray needs. It is an int, so only whole numbers fit.
template <class Mist, int radius> void LetOut(Object& can) {
    can.Add<SphereCollider>([](SphereCollider& cloud) {
        cloud.Radius = radius;
        cloud.SetTrigger(true);
    });
    can.Add<Mist>();
    can.Add<Fleeting>();
}

// kBegin is fixed at compile time, which gives each spray the signature that kUses stores.
template <void (*kBegin)(Object&)> void Spray(CharacterStatus& user, const ItemSub& item) {
    Object* can = StandUp(user, item);
    if (!can) return;
    // Only the steam depends on the ParticleManager; the mist itself works without it.
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(*can, ParticleManager::Ptype::YugeFuro, true, false)
            ->SetLocalScale(kMist);
    kBegin(*can);
}

// A type has an effect only through a row here. Medicine shares Drink, since Snack tells the
// drinks apart by their prop.
constexpr struct {
    Type type;
    void (*use)(CharacterStatus&, const ItemSub&);
} kUses[] = {{Type::Eat, Eat},
             {Type::Drink, Drink},
             {Type::Medicine, Drink},
             {Type::FireWorks, LightFireworks},
             {Type::Bouquet, PutDown},
             {Type::DanceMist, Spray<DanceTrigger::Begin>},
             {Type::SmallMist, Spray<LetOut<SmallTrigger, 10>>},
             {Type::BigFaceMist, Spray<LetOut<BigFaceTrigger, 3>>},
             {Type::LandMine, LayBomb},
             {Type::RollingPlate, LayPlate},
             {Type::CalmdownMist, Spray<LetOut<CalmdownTrigger, 6>>}};

} // namespace

// The caller's pointer must be its own and not a reference into user.items, because item is still
// read after the erase.
void UseItem(CharacterStatus& user, const std::shared_ptr<ItemSub>& item) {
    // Compares pointers, not kinds, so an equal but separate item is not taken. The same pointer
    // can be in the list more than once, and then one entry goes.
    const auto owned = std::ranges::find(*user.items, item);
    if (owned == user.items->end()) return;
    user.items->erase(owned);
    // Asked for after the erase, when the list is already without the item.
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(user, false);
    // Has to come before the use, which may put food into the hand.
    FreeArms(*user.object);
    // The loop does not stop at a match: a second row for the same type would run as well.
    for (const auto& [type, use] : kUses)
        if (item->type == type) use(user, *item);
}
