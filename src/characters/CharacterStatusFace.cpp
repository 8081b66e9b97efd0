/*
 * Finds the meshes, face, eyes and gaze of a body by the names of its child objects. GetShape
 * leads the search and needs the Animator that FindParts has stored. What is found feeds the
 * searches for shape indices, which the expressions rely on.
 */
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/Events.h"
#include "kit/characters/OwnParts.h"
#include "kit/characters/ik/LookAtIK.h"
#include "kit/characters/items/MeleeWeapon.h"

namespace {

// A missing step makes the result null and skips the rest, so callers may pass null and chain
// paths without checks.
Object* Along(Object* from, std::initializer_list<const char*> names) {
    for (const char* name : names)
        if (from) from = from->Child(name);
    return from;
}

template <class T> T* PartOf(Object* object) { return object ? object->Get<T>() : nullptr; }

} // namespace

void CharacterStatus::GetShape() {
    if (!m_Animator) return;
    Object* mesh = object->Child("Mesh");
    m_SkinnedMeshBody = PartOf<SkinnedMeshRenderer>(Along(mesh, {"Body"}));
    if (Sex == 1) FindSkirt(mesh);
    // Has to come before FindFace, which looks for a face on Headtrm when there is none below the
    // meshes.
    if (!Headtrm) Headtrm = m_Animator->Bone(HeadBone);
    Object* face = FindFace(mesh);
    if (face) {
        HeadPos = face->LocalPosition();
        m_SkinnedMeshRendererFace = face->Get<MeshRenderer>();
        FindFaceShapes();
    }
    FindEyes(mesh, face);
    m_MeleeWeapon = OwnPart<MeleeWeapon>(*object);
    FindLook();
    // Whoever has no health to lose, with HPMax below 1, does not listen for its death.
    if (HPMax >= 1)
        EventHub::Register(*object, events::OnDeathDetails, *this,
                           &CharacterStatus::HandleDeathNotification);
}

void CharacterStatus::FindSkirt(Object* mesh) {
    Object* skirt = Along(mesh, {"Skirt"});
    m_SkinnedMeshSkirt = PartOf<SkinnedMeshRenderer>(skirt);
    m_SkinnedMeshRendererSkirt = PartOf<MeshRenderer>(skirt);
    FindSkirtShapes();
}

// Below the meshes, or on the head, where it moves along to another body.
Object* CharacterStatus::FindFace(Object* mesh) {
    // Reset first, since this runs again after a change of body. It becomes true only for a face
    // on the head, and CopyFace hands over renderers and indices only then.
    FaceMeshCopy = false;
    for (const char* name : {"face", "kao"})
        if (Object* face = Along(mesh, {name})) return face;
    Object* head = m_Animator->Bone(HeadBone) ? Headtrm.Get() : nullptr;
    for (Object* holder : {head, Along(head, {"MobManFace"}), Along(head, {"MobGirlFace"})})
        if (Object* face = Along(holder, {"face"})) {
            FaceMeshCopy = true;
            return face;
        }
    return nullptr;
}

void CharacterStatus::FindEyes(Object* mesh, Object* face) {
    Object* head = face ? m_Animator->Bone(HeadBone) : nullptr;
    if (Object* pupils = Along(mesh, {"pupil"}))
        m_SkinnedMeshRendererEyes = pupils->Get<MeshRenderer>();
    // Each further place is tried only while there is no renderer: below the meshes, then in the
    // face, then under the head's eyes. The indices are looked up last, in whichever was found.
    if (!m_SkinnedMeshRendererEyes)
        m_SkinnedMeshRendererEyes = PartOf<MeshRenderer>(Along(face, {"pupil"}));
    if (!m_SkinnedMeshRendererEyes)
        m_SkinnedMeshRendererEyes = PartOf<MeshRenderer>(Along(head, {"eyes", "pupil"}));
    FindEyeShapes();
}

void CharacterStatus::FindLook() {
    lookatIK = object->Get<LookAtIK>();
    if (!lookatIK) return;
    if (!eyes) eyes = m_Animator->Bone(HumanBone::LeftEye);
    if (!eyeR) eyeR = m_Animator->Bone(HumanBone::RightEye);
    // Without a left eye bone the chain is left alone, but the weights below are still set.
    if (eyes) lookatIK->Chain = LookChain::Of(*object, LookAt_BodyRotate);
    if (eyes && LookAt_BodyRotate) lookatIK->BodyWeight = 0.2f;
    lookatIK->HeadWeight = LookAt_HeadRotate ? 0.7f : 0.5f;
    // LookAt_EyeRotate decides first: switched off it gives 0 even for isCatB, which otherwise
    // gets 0.08 instead of 0.05.
    lookatIK->EyesWeight = !LookAt_EyeRotate ? 0 : isCatB ? 0.08f : 0.05f;
}
