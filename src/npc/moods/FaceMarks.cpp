/*
 * Adds marks such as blushes, sweat and tears to a face, and takes some of them away again. Each
 * kind is found by its marker component below the head, so the scene itself is the record and no
 * flags need to be kept in step.
 */
#include "npc/moods/FaceMarks.h"

#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/HeldFace.h"
#include "characters/TongueScript.h"
#include "persistence/settings/SettingManager.h"
#include "world/effects/ParticleManager.h"

#include <algorithm>

namespace {

using enum ParticleManager::Ptype;

template <class Marker> std::vector<Marker*> Marks(const CharacterStatus& who) {
    if (!who.Headtrm) return {};
    auto marks = who.Headtrm->GetAllBelow<Marker>(Among::All);
    // A mark that is about to vanish no longer counts, or it would keep a new one from being made.
    std::erase_if(marks, [](const Marker* mark) { return mark->object->IsEnding(); });
    return marks;
}

template <class Marker> void Make(CharacterStatus& who, ParticleManager::Ptype kind) {
    auto* effects = ParticleManager::Instance();
    if (effects && Marks<Marker>(who).empty())
        effects->MakeParticle(*who.object, kind, true, false);
}

template <class Marker> void Remove(const CharacterStatus& who) {
    // Marks with a HeldEffect stay. Make still counts them, so it adds no second one.
    for (const Marker* mark : Marks<Marker>(who))
        if (!mark->object->template Get<HeldEffect>()) mark->object->Destroy();
}

} // namespace

void MakeBlush(CharacterStatus& who, bool kyosei) {
    // kyosei overrules the setting, but animals don't blush even then.
    if ((kyosei || SettingManager::Chosen().Blush) && !who.isAnimal) Make<BlushFace>(who, Blush);
}

void MakeShadowFace(CharacterStatus& who) { Make<ShadowFaceScript>(who, ShadowFace); }
void MakeSweat(CharacterStatus& who) { Make<SweatScript>(who, Sweat); }
void MakeTears(CharacterStatus& who) { Make<TearsScript>(who, Tears); }
void MakeTongue(CharacterStatus& who) { Make<TongueScript>(who, Tongue); }

void RemoveBlushFace(CharacterStatus& who) { Remove<BlushFace>(who); }
void RemoveSweat(CharacterStatus& who) { Remove<SweatScript>(who); }
