#include "npc/actions/SchoolBag.h"

#include "actions/SitObject.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/animation/Animator.h"
#include "npc/CharacterAI.h"
#include "props/DeskObjManager.h"

namespace {

constexpr int kSunday = 0;
constexpr Vec3 kAtDesk{0.5f, -0.15f, 0.29f}, kHangs{0, -90, 0}; // seen from the seat

void SetShown(Object& bag, std::string_view part, bool isShown) {
    if (Object* found = bag.Below(part)) found->SetActive(isShown);
}

// A new one where it has none.
void PutOnShoulder(CharacterAI& ai) {
    auto* props = DeskObjManager::Instance();
    Object* shoulder = ai.m_Animator ? ai.m_Animator->Bone(HumanBone::RightShoulder) : nullptr;
    if (!props || !shoulder) return;
    const int sex = ai.m_CharacterStatus->Sex;
    ai.KabanTrm = props->GetObj(shoulder, sex == 1 ? PropType::KabanGirl : PropType::KabanBoy, true,
                                sex, ai.KabanTrm.Get(), nullptr, true);
    if (ai.KabanTrm) LayStrap(*ai.KabanTrm, Strap::Worn);
}

} // namespace

void LayStrap(Object& bag, Strap strap) {
    SetShown(bag, "Worn", strap == Strap::Worn);
    SetShown(bag, "Loose", strap != Strap::Worn);
    SetShown(bag, "Hook", strap == Strap::Hung);
}

void GiveSchoolBag(CharacterAI& ai) {
    PutOnShoulder(ai);
    if (!ai.KabanTrm) return;
    if (!ai.KabanTrm->Get<Kaban>()) ai.KabanTrm->Add<Kaban>();
    ai.KabanTrm->SetActive(System().clock->week() != kSunday);
}

void KabanToru(CharacterAI& ai) {
    if (ai.KabanTrm) PutOnShoulder(ai);
}

void KabanOku(CharacterAI& ai) {
    const SitObject* seat = ai.m_CharacterStatus->MySeat.Get();
    if (!ai.KabanTrm || !seat) return;
    ai.KabanTrm->SetParent(seat->object.Get());
    ai.KabanTrm->SetLocalPose(kAtDesk, Turned(kHangs));
    ai.KabanTrm->SetLocalScale(Vec3{1});
    LayStrap(*ai.KabanTrm, Strap::Hung);
}
