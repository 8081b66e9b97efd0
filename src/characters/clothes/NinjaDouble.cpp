/*
 * Makes a copy of the player on a button press and keeps it at their side until it has to go.
 * NinjaArts holds the button and a reference to the double; AddDouble copies the player and strips
 * the copy; NinjaDouble then checks each frame whether it may stay, and follows in flight and over
 * distance. The copy hangs below a stage object of its own, which is switched on last and
 * destroyed to end it.
 */
#include "characters/clothes/NinjaDouble.h"

#include "actions/Carry.h"
#include "actions/EmptyHands.h"
#include "actions/Situation.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Interact.h"
#include "kit/characters/items/PickupItem.h"
#include "npc/crowd/RandomWalk.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "vehicles/flight/Fly.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr Vec3 kBeside{-0.5f, 0, 0};
constexpr float kLeftBehind = 15; // metres

void Puff(Object& where) {
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(where, ParticleManager::Ptype::SphereRe2, true, false);
}

// What belongs to one person alone, and all that it would do by itself while its player runs off.
void TakeAway(Object& copy) {
    // Parts that the player lacks are null in this list and are passed over.
    for (Component* own : std::initializer_list<Component*>{
             copy.Get<Carry>(), copy.Get<Interact>(), copy.Get<PickupItem>(),
             copy.Get<CharacterAI_Time>(), copy.Get<RandomWalk>()})
        if (own) own->Destroy();
    if (auto* voice = copy.Get<ChatEvent>()) voice->ComeNearTalk = false;
    for (Camera* eye : copy.GetAllBelow<Camera>(Among::All)) eye->object->DestroyNow(); // on a ride
    auto& status = *copy.Get<CharacterStatus>();
    // The copy has the player's status, so without this it would go by the player's ID.
    status.ID = CharacterRecord::kNobody;
    status.Money = 0;
}

NinjaDouble& AddDouble(Object& player) {
    World& world = Game::Instance().world;
    Object& stage = world.Add("Double");
    // The stage sleeps while the copy is made and stripped, so that none of the parts taken away
    // comes to life first.
    stage.SetActive(false); // who it is comes before its life
    Object& copy = world.Copy(
        player,
        {.parent = &stage, .position = player.ToWorld(kBeside), .rotation = player.Rotation()});
    copy.tag = "Bunshin";
    TakeAway(copy);
    NinjaDouble& made = copy.Add<NinjaDouble>();
    made.Original = player;
    stage.SetActive(true);
    return made;
}

} // namespace

void NinjaDouble::Frame() {
    // Whether the original is still the one played is asked first. Vanish destroys the stage, so
    // the frame ends there.
    if (System().m_Character != Original || !Wears(*Original, "Ninja") || IsAway(*Original) ||
        !Ability::CanAct(*Original) || !Ability::CanAct(*object))
        return Vanish();
    FlyAlong();
    if (System().controls->CurrentLayout() == Layout::Adventure) ComeAlong();
}

// Made in the air, too, and wherever one of the two would land first.
void NinjaDouble::FlyAlong() {
    const bool flies = Original->Get<Fly>()->m_Active;
    auto& own = *object->Get<Fly>();
    // Acts on a difference alone, so that flying is not started or stopped anew in each frame.
    if (own.m_Active != flies) flies ? own.StartAbility() : own.StopAbility(true);
}

// On a journey, too.
void NinjaDouble::ComeAlong() {
    // At 15 metres or more the double is set down half a metre beside the player; below that it is
    // left where it is.
    if (Distance(object->Position(), Original->Position()) < kLeftBehind) return;
    object->Get<CharacterController>()->SetPosition(Original->ToWorld(kBeside));
}

void NinjaDouble::Vanish() {
    Puff(*Original);
    // The parent is the stage, so the copy goes with it and no empty stage is left.
    object->Parent()->Destroy();
}

void NinjaArts::Started() { System().controls->On("Bunshin", *this, &NinjaArts::MakeOrEndDouble); }

void NinjaArts::MakeOrEndDouble() {
    // Nothing here clears double_: the next press makes a new one because the reference is empty
    // once its double is destroyed.
    if (double_) return double_->Vanish();
    Object& player = *System().m_Character;
    if (!Ability::CanAct(player) || IsAway(player)) return; // at the wheel, say
    // Must happen before the copying, while the player would still have the friend in their arms.
    PutDownFriend(player);
    Game::Instance().audio.PlayAt("cast (2)", player.Position());
    double_ = AddDouble(player);
    Puff(*double_->object);
}
