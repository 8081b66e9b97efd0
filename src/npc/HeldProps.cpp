// What clips put into somebody's hand or on their head, and take away again.
#include "actions/Situation.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"
#include "kit/characters/items/Projectile.h"
#include "npc/CharacterAI.h"
#include "npc/SkippedWay.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"
#include "npc/crowd/MakeRoom.h"
#include "npc/following/JoiningIn.h"
#include "npc/moods/Moods.h"
#include "npc/school/OwnClothes.h"
#include "props/DeskObjManager.h"

namespace {

using Place = Ref<Object> CharacterParts::*;

// One body for hand and head: `place` picks the holder in the status, and Marker is put on the
// prop so that Remove can find it again. An unknown name, a missing catalogue or an empty holder
// makes nothing.
template <class Marker, Place place> void Make(Component& ai, const std::string& objName) {
    const CharacterStatus& who = *static_cast<CharacterAI&>(ai).m_CharacterStatus;
    const auto type = PropNamed(objName);
    auto* catalogue = DeskObjManager::Instance();
    if (!type || !catalogue || !(who.*place)) return;
    if (Object* prop = catalogue->GetObj((who.*place).Get(), *type, true)) prop->Add<Marker>();
}

// Destroys what carries this Marker below the holder and is of the named type. Props of another
// type stay, and so does anything without the marker, even if it hangs from the same hand.
template <class Marker, Place place> void Remove(Component& ai, const std::string& objName) {
    const Ref<Object>& holder = (*static_cast<CharacterAI&>(ai).m_CharacterStatus).*place;
    if (!holder) return;
    for (const Marker* prop : holder->GetAllBelow<Marker>(Among::All))
        if (DeskObjManager::GetObjType(*prop->object) == PropNamed(objName))
            prop->object->Destroy();
}

// It leaves the hand, and flies where the body faces.
void Throw(Component& ai, const std::string& objName) {
    constexpr float kFast = 12; // metres a second
    const Object& who = *ai.object;
    const Ref<Object>& hand = static_cast<CharacterAI&>(ai).m_CharacterStatus->HandRtrm;
    if (!hand) return;
    // The clip gives the bare name: "Ball" is launched as "Shot/Ball", at 12 metres a second along
    // the body's forward direction.
    auto* thrown = Projectile::Launch("Shot/" + objName, hand->Position(), who.Forward() * kFast,
                                      ai.object.Get());
    // Sized like the thrower, so a character at half scale throws a prop at half scale.
    if (thrown) thrown->object->SetLocalScale(who.WorldScale());
}

constexpr Place kHand = &CharacterParts::HandRtrm, kHead = &CharacterParts::Headtrm;

// A clip that is left halfway has not taken away what it gave.
void TakeAwayOf(Component& ai, const std::string& stateName) {
    const auto* animator = ai.object->Get<Animator>();
    const auto state = animator ? animator->States->Find(stateName) : nullptr;
    if (!state) return;
    // Runs the removing calls of the whole clip, whether or not their moment had come. Say a clip
    // makes a "Cup" and destroys it later: left in between, the destroying call runs here with
    // "Cup". If it had run already, Remove finds none and nothing happens. Making and throwing
    // calls are passed over, or leaving a clip would hand out new props.
    for (const AnimationEvent& event : state->clip->events)
        for (const NamedCall& call : CharacterAI::kCalls)
            if (call.name == event.function && call.name.starts_with("DestroyObj"))
                call.run(ai, event.argument);
}

void TakeTea(Component& ai, const std::string&) {
    SadouMazeDeleteAndYunomiHand(static_cast<CharacterAI&>(ai));
}

void SkipMeal(Component& ai, const std::string&) { FinishMeal(static_cast<CharacterAI&>(ai)); }

void Awake(Component& ai, const std::string&) {
    auto& mind = static_cast<CharacterAI&>(ai);
    OpenEyes(mind);
    DressForToday(mind);
}

// ArriveMeanwhile comes last, when aim, blows, mood marks and expression are already cleared.
void PassHours(Component& ai, const std::string&) {
    auto& mind = static_cast<CharacterAI&>(ai);
    mind.ResetAim();
    mind.Blows = 0; // forgotten, like all anger
    RemoveMoodMarks(mind);
    if (mind.m_CharacterStatus) mind.m_CharacterStatus->EndExpression();
    ArriveMeanwhile(mind);
}

void FindPlace(Component& ai, const std::string&) {
    auto& mind = static_cast<CharacterAI&>(ai);
    SleepMeanwhile(mind);
    MakeRoom(mind);
    // Dresses here just whoever has DefendHuman set and both hands free; the others get their
    // clothes for the day in Awake.
    if (mind.DefendHuman && HasFreeHands(*mind.object)) DressForToday(mind); // has stayed up
}

} // namespace

// Names are compared letter by letter with the function names in the clips' events, so renaming
// one here cuts it off from them. TakeAwayOf picks its calls by the prefix "DestroyObj": a new
// call that takes a prop away needs that prefix to work for clips left halfway. The argument is a
// prop's name for the Obj calls and a state's name for StateEnded.
const std::vector<NamedCall> CharacterAI::kCalls = {
    {"SadouMazeDeleteAndYunomiHand", TakeTea},
    {"BodyChanged", &CharacterAI::BodyChanged},
    {"GotUp", Awake},
    {"HoursPass", PassHours},
    {"MakeRoom", FindPlace},
    {"MinutesPass", SkipMeal},
    {"MakeObjHandR", Make<clips::ItemEquipHandR, kHand>},
    {"DestroyObjHandR", Remove<clips::ItemEquipHandR, kHand>},
    {"MakeObjHandR_NoParent", Throw},
    {"MakeObjHead", Make<clips::ItemEquipHead, kHead>},
    {"DestroyObjHead", Remove<clips::ItemEquipHead, kHead>},
    {"StateEnded", TakeAwayOf},
};
