#include "world/effects/HeadMarks.h"

#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/ParticleManager.h"

Object* HeadOf(CharacterStatus& who) {
    const auto* animator = who.object->Get<Animator>();
    if (!who.Headtrm && animator && animator->IsEnabled())
        who.Headtrm = animator->Bone(who.HeadBone);
    return who.Headtrm.Get();
}

void ShowLikingMark(CharacterStatus& who, int like) {
    const auto* effects = ParticleManager::Instance();
    const auto* health = who.object->Get<Health>();
    if (!effects || !SettingManager::Chosen().ParticleChara || !who.object->IsActive()) return;
    if ((health && !health->IsAlive()) || !HeadOf(who)) return;
    Ref<Object>& mark = like >= 1 ? who.m_ParticleArrowUp : who.m_ParticleArrowDown;
    if (mark) return;
    mark = Game::Instance().world.Copy(like >= 1 ? *effects->ArrowUp : *effects->ArrowDown,
                                       {.parent = HeadOf(who)});
}
