#include "npc/actions/SchoolBag.h"

#include "actions/BagAside.h"
#include "actions/LaidBag.h"
#include "actions/SitObject.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/OwnParts.h"
#include "npc/CharacterAI.h"
#include "props/DeskObjManager.h"

namespace {

constexpr int kSunday = 0;
constexpr Vec3 kAtDesk{0.5f, -0.15f, 0.29f}, kHangs{0, -90, 0};           // seen from the seat
constexpr Vec3 kBesideSeat{0.48f, 0.1f, -0.1f}, kMiddle{0.26f, 0, 0.11f}; // of a bag
constexpr float kDeepest = 3, kStands = 0.005f; // metres from there to the floor, and above it

void SetShown(Object& bag, std::string_view part, bool isShown) {
    if (Object* found = bag.Below(part)) found->SetActive(isShown);
}

// The strap lies on the chest, wherever an arm lifts the shoulder to.
void HangAcross(Object& bag, const Object& shoulder) {
    const Vec3 at = shoulder.LocalPosition() + bag.LocalPosition();
    const Quat turn = bag.LocalRotation();
    bag.SetParent(shoulder.Parent());
    bag.SetLocalPose(at, turn);
}

// A new one where it has none. On Sundays it stays at home, and with other clothes it waits with
// the uniform.
void PutOnShoulder(CharacterAI& ai) {
    auto* props = DeskObjManager::Instance();
    Object* shoulder = ai.m_Animator ? ai.m_Animator->Bone(HumanBone::RightShoulder) : nullptr;
    if (!props || !shoulder) return;
    const int sex = ai.m_CharacterStatus->Sex;
    ai.KabanTrm = props->GetObj(shoulder, sex == 1 ? PropType::KabanGirl : PropType::KabanBoy, true,
                                sex, ai.KabanTrm.Get(), nullptr, true);
    if (!ai.KabanTrm) return;
    HangAcross(*ai.KabanTrm, *shoulder);
    LayStrap(*ai.KabanTrm, Strap::Worn);
    ShowBag(ai, System().clock->week() != kSunday && ai.WearsUniform());
}

// Where one sees it, though whoever has sat down there has it out of the way.
void PutBy(const SitObject& seat, Object& bag) {
    if (auto* aside = bag.Get<OutOfTheWay>()) aside->End();
    bag.SetParent(seat.object.Get());
    bag.SetLocalScale(Vec3{1});
}

} // namespace

void LayStrap(Object& bag, Strap strap) {
    SetShown(bag, "Worn", strap == Strap::Worn);
    SetShown(bag, "Loose", strap != Strap::Worn);
    SetShown(bag, "Hook", strap == Strap::Hung);
}

// The other one sees it in a mirror, strap and all. Whoever takes it anew wears it on the right.
void WearBagAt(Hip hip, Object& wearer) {
    constexpr Vec3 kMirror{-1, 1, 1};
    LaidBag::End(wearer); // a pose lays it down again
    const auto* bag = OwnPart<Kaban>(wearer);
    if (!bag) return;
    Object& worn = *bag->object;
    const Vec3 size = worn.LocalScale();
    if ((size.x < 0) == (hip == Hip::Left)) return;
    worn.SetLocalPose(worn.LocalPosition() * kMirror, Mirrored(worn.LocalRotation(), kMirror));
    worn.SetLocalScale(size * kMirror);
}

void ShowBag(const CharacterAI& ai, bool isShown) {
    if (!ai.KabanTrm || !ai.KabanTrm->IsBelow(*ai.object)) return;
    if (auto* aside = ai.KabanTrm->Get<OutOfTheWay>())
        aside->isWorn = isShown; // whoever lies or swims has it back afterwards
    else
        ai.KabanTrm->SetActive(isShown);
}

void GiveSchoolBag(CharacterAI& ai) {
    PutOnShoulder(ai);
    if (!ai.KabanTrm) return;
    if (!ai.KabanTrm->Get<Kaban>()) ai.KabanTrm->Add<Kaban>();
}

void KabanToru(CharacterAI& ai) {
    if (ai.KabanTrm) PutOnShoulder(ai);
}

void KabanOku(CharacterAI& ai) {
    const SitObject* seat = ai.m_CharacterStatus->MySeat.Get();
    if (!seat || !ai.KabanTrm) return;
    PutBy(*seat, *ai.KabanTrm);
    ai.KabanTrm->SetLocalPose(kAtDesk, Turned(kHangs));
    ai.KabanTrm->SetActive(true); // it is not worn with sports clothes
    LayStrap(*ai.KabanTrm, Strap::Hung);
}

void PutBagBeside(CharacterAI& ai, const SitObject& seat) {
    if (!ai.KabanTrm || !ai.KabanTrm->IsBelow(*ai.object)) return;
    PutBy(seat, *ai.KabanTrm);
    StandBag(*ai.KabanTrm, seat.object->ToWorld(kBesideSeat), seat.object->Rotation());
    LayStrap(*ai.KabanTrm, Strap::Loose);
}

void StandBag(Object& bag, Vec3 above, Quat turn) {
    const auto floor = Game::Instance().physics.Raycast(
        above, {0, -1, 0}, kDeepest, {.mask = Layer::kGround | Layer::Bit(Layer::Steps)});
    const Vec3 at = (floor ? floor->point : above) + Vec3{0, kStands, 0};
    bag.SetPose(at - turn * (kMiddle * bag.WorldScale()), turn);
}
