/*
 * Finds a character's head and hangs marks on it. HeadOf looks the bone up and keeps it in
 * Headtrm, and ShowMark copies a template from ParticleManager below it. The sleep mark instead
 * goes through MakeParticle and is found again by its ParticleRemoverOnActiveFalse.
 */
#include "world/effects/HeadMarks.h"

#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/characters/OwnParts.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/ParticleManager.h"
#include "world/effects/ParticleRemoverOnActiveFalse.h"

// Without an enabled Animator there is no lookup, but a bone that was found before is still
// returned.
Object* HeadOf(CharacterStatus& who) {
    const auto* animator = who.object->Get<Animator>();
    if (!who.Headtrm && animator && animator->IsEnabled())
        who.Headtrm = animator->Bone(who.HeadBone);
    return who.Headtrm.Get();
}

Object* HeadBoneOf(CharacterStatus& who) {
    Object* head = HeadOf(who);
    return head && head->name == "Headtrm" ? head->Parent() : head;
}

namespace {

using Original = Ref<Object> ParticleManager::*;

// A mark that still exists blocks a new one in the same slot. Someone without a Health counts as
// alive.
void ShowMark(CharacterStatus& who, Ref<Object>& mark, Original original) {
    const auto* effects = ParticleManager::Instance();
    const auto* health = who.object->Get<Health>();
    if (mark || !effects || !SettingManager::Chosen().ParticleChara || !who.IsOnScreen()) return;
    if ((health && !health->IsAlive()) || !HeadOf(who)) return;
    mark = Game::Instance().world.Copy(*(effects->*original), {.parent = HeadOf(who)});
}

} // namespace

void ShowSleepMark(Object& who) {
    auto* effects = ParticleManager::Instance();
    // The true keeps the remover on the mark; HideSleepMark finds the mark by it.
    if (effects && !OwnPart<ParticleRemoverOnActiveFalse>(who, Among::Active))
        effects->MakeParticle(who, ParticleManager::Ptype::ZZZ, true, false);
}

void HideSleepMark(Object& who) {
    if (auto* mark = OwnPart<ParticleRemoverOnActiveFalse>(who, Among::Active)) mark->HideInvoke();
}

// Zero gives the arrow down, too.
void ShowLikingMark(CharacterStatus& who, int like) {
    if (like >= 1)
        ShowMark(who, who.m_ParticleArrowUp, &ParticleManager::ArrowUp);
    else
        ShowMark(who, who.m_ParticleArrowDown, &ParticleManager::ArrowDown);
}

void ShowMoodMark(CharacterStatus& who, int mood) {
    if (mood >= 1)
        ShowMark(who, who.m_ParticleMarkFaceSmile, &ParticleManager::MarkFaceSmile);
    else
        ShowMark(who, who.m_ParticleMarkFaceAngry, &ParticleManager::MarkFaceAngry);
}
