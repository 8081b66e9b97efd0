/*
 * Brings a body's status to life, keeps its slow processes running and hands it over to another
 * body. Created and Started gather the parts and the normal size; a body without a RigidBody skips
 * that in Created and gets a second try in Started. LateFrame drives growing, held faces, charms
 * and recovery, and switches the component off when none of them runs, so whatever starts one must
 * enable it again. DeepCopy moves a person's values across while parts such as the Animator and
 * Health stay with their body.
 */
#include "characters/CharacterStatus.h"

#include "actions/DamageVisualization.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/ModelKinds.h"
#include "characters/OwnSize.h"
#include "core/SystemManager.h"
#include "core/places/Places.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/RigidBody.h"
#include "kit/characters/Health.h"
#include "kit/characters/ik/LookAtIK.h"
#include "npc/CharacterAI.h"
#include "persistence/saves/SaveGameManager.h"
#include "world/effects/HeadMarks.h"

// Methods that can be called by name. ClockJumped goes straight to the charm check, so charms that
// ran out during the jump end without waiting for their turn in LateFrame.
const std::vector<NamedCall> CharacterStatus::kCalls = {
    {"BodyChanged", &CharacterStatus::BodyChanged},
    {"CameOff", [](Component& component,
                   const std::string&) { TakeOwnScale(static_cast<CharacterStatus&>(component)); }},
    {"ClockJumped", &CharacterStatus::TimeMinusCharm},
    {"TimeBarrierStart", &CharacterStatus::TimeBarrierStart},
    {"OnKickAttackStart", &CharacterStatus::OnKickAttackStart},
    {"OnKickAttackEnd", &CharacterStatus::OnKickAttackEnd},
    {"SoundPlaySE",
     [](Component& status, const std::string& clip) {
         Game::Instance().audio.PlayAt(clip, status.object->Position());
     }},
};

void CharacterStatus::Created() {
    SetEnabled(true); // one that was copied while it had nothing to do
    SetUp();
    // What the original looks like just now would never end here.
    if (HasStartWeights() && !PoseModeFace) SetShapeReset();
}

// Shapes holds indices into the old meshes, so it is emptied before anything is searched.
// FindParts must precede GetShape, which needs m_Animator. Child proportions and the big head are
// applied last, because the new bones do not have them yet.
void CharacterStatus::BodyChanged() {
    if (!m_Rigidbody) return;
    Shapes = {};
    FindParts();
    GetShape();
    TakeStartWeights();
    if (beChild) ShapeBody();
    if (Object* const head = isBigFace1 ? HeadBoneOf(*this) : nullptr)
        head->SetLocalScale(Vec3{ChangeFaceScale});
}

// An empty m_Rigidbody marks a status that is not set up: Started tests it to try again, and
// BodyChanged to do nothing.
void CharacterStatus::SetUp() {
    m_Rigidbody = object->Get<RigidBody>();
    if (!m_Rigidbody) return; // scenery
    isAnimal |= isCat || isDog || isHorse || isPig || isCow || isChicken || isSheepBaby;
    FindParts();
    GetShape();
    // A list that is too short is replaced by a new one, not lengthened, so the feelings in it are
    // dropped.
    if (Likability.size() < SystemManager::MaxCharacter)
        Likability = SharedList<int16_t>(SystemManager::MaxCharacter);
}

void CharacterStatus::FindParts() {
    m_Transform = object;
    m_Animator = object->Get<Animator>();
    m_Health = object->Get<Health>();
    mDamageVisualization = object->Get<DamageVisualization>();
    m_NavMeshAgent = object->Get<NavAgent>();
    if (m_Animator) {
        HandRtrm = m_Animator->Bone(RightHandBone);
        HandLtrm = m_Animator->Bone(LeftHandBone);
    }
    m_RigidbodyCC = object->Get<RigidbodyCharacterController>();
    if (m_RigidbodyCC) isUseRootMotionChara = m_RigidbodyCC->m_UseRootMotion;
}

void CharacterStatus::Started() {
    if (!m_Rigidbody) SetUp(); // a body may have been added after the record
    m_Transform = object;
    // The normal size is measured only once. CopySize may have brought size and flag along before
    // this runs, and then the current scale, perhaps a shrunken one, is not measured.
    if (!std::exchange(hasOriginalSize_, true)) OriginalSize = object->LocalScale().y;
    ProtectChild(object->tag != "Player");
    isCat = IsCat();
    TakeStartWeights();
    if (!DefaultParent) DefaultParent = object->Parent();
    if (LoadStatusOnInstantiate)
        if (auto* saves = SaveGameManager::Instance()) saves->LoadMadeLater(*this);
    if (HideDistance)
        if (auto* system = SystemManager::Instance())
            system->places->HideDistanceCharas.emplace_back(this);
}

void CharacterStatus::Destroyed() {
    if (auto* saves = SaveGameManager::Instance()) saves->KeepLastValues(*this);
}

bool CharacterStatus::IsCat() const { return isKitten(*object); }

void CharacterStatus::SetMuteki(bool bl) {
    if (m_Health) m_Health->m_Muteki = bl;
}

// A child is protected only while isSafe holds, but its own Muteki flag keeps anybody unhurt
// regardless. m_Invincible is written for children alone, so that of others stays as it was.
void CharacterStatus::ProtectChild(bool isSafe) {
    const bool isSafeChild = isSafe && ::isChild(*object);
    SetMuteki(isSafeChild || Muteki);
    if (m_Health && ::isChild(*object)) m_Health->m_Invincible = isSafeChild;
}

void CharacterStatus::LateFrame() {
    // Whoever starts one of these switches it on again.
    const bool isGrowing = SmallFlag || BigFlag || BigFaceFlag;
    // Tested before the work below, so a process that ends in this frame switches the component
    // off in the next one.
    if (!TimeCharmON && !PoseModeFace && !isAutoRecover && !isGrowing) SetEnabled(false);
    if (isGrowing) ChangeSize();
    if (PoseModeFace) HoldFace();
    // Charms and recovery each wait for their own value of FrameCnt, which keeps the two checks
    // out of the same frame.
    if (TimeCharmON && SystemManager::FrameCnt == kCharmSlot) TimeMinusCharm();
    if (isAutoRecover && SystemManager::FrameCnt == kRecoverySlot) Recover();
}

// Returning while there is an attacker leaves isAutoRecover set, so the next turn tries again.
// Otherwise the flag survives only with health above 0 and below the maximum: 97 of 100 is healed
// by 2, while 100 or 0 ends the recovery, and the dead are not revived.
void CharacterStatus::Recover() {
    const auto* mind = object->Get<CharacterAI>();
    if (mind && mind->GetAttacker()) return; // later
    isAutoRecover = m_Health && m_Health->m_CurrentHealth > 0 &&
                    m_Health->m_CurrentHealth < m_Health->m_MaxHealth;
    if (isAutoRecover) m_Health->Heal(2);
}

// GetShape registers this for the death event. Ending the kick here matters because its clip may
// no longer reach the call that ends it.
void CharacterStatus::HandleDeathNotification(Vec3, Vec3, Object*) {
    if (lookatIK) lookatIK->SetEnabled(false);
    OnKickAttackEnd();
    Cancel(&CharacterStatus::SetShapeReset); // or it would open its eyes again
}

bool CharacterStatus::CanTakeOver(const CharacterRecord& other, bool LoadON) const {
    return Sex >= 0 && Sex <= 100 && (!LoadON || ID == other.ID);
}

// The repair works on a copy, with the values held now as fallback, so it has to come before
// TakeOver overwrites them. A saved Age of -3, for example, leaves the present age.
void CharacterStatus::DeepCopy(const CharacterRecord& saved, bool LoadON, bool kyousei) {
    if (!CanTakeOver(saved, LoadON)) return;
    CharacterRecord mended = saved;
    mended.Mend(*this);
    TakeOver(mended, kyousei);
}

void CharacterStatus::DeepCopy(const CharacterStatus& cst, bool FaceCopyON, bool LoadON,
                               bool kyousei) {
    if (!CanTakeOver(cst, LoadON)) return;
    TakeOver(cst, kyousei);
    m_CameraMode = cst.m_CameraMode;
    Muteki = cst.Muteki;
    // Has to follow the copying of Muteki, which it reads to set the protection in Health.
    ProtectChild(object->tag != "Player");
    MySeat = cst.MySeat;
    // An empty point does not erase the own one, whereas MySeat and DefaultParent are taken over
    // even when empty.
    if (cst.HomePoint) HomePoint = cst.HomePoint;
    if (cst.DefaultPoint) DefaultPoint = cst.DefaultPoint;
    DefaultParent = cst.DefaultParent;
    DefenderChara.ShareWith(cst.DefenderChara);
    // These flags can only be added: a body that is a cat or a child already stays one, whatever
    // the source says.
    isCat |= cst.isCat;
    isChild |= cst.isChild;
    CopyCharms(cst);
    CopySize(cst);
    if (FaceCopyON) CopyFace(cst);
    SetEnabled(true); // there may be a charm to watch
}

void CharacterStatus::CopyCharms(const CharacterStatus& cst) { // a barrier stays with its body
    TimeCharmON = cst.TimeCharmON;
    TimeCharmRecoverUp = cst.TimeCharmRecoverUp;
    TimeCharmDamageDown = cst.TimeCharmDamageDown;
    TimeCharmLikabilityUp = cst.TimeCharmLikabilityUp;
}

void CharacterStatus::CopySize(const CharacterStatus& cst) {
    isSmall = cst.isSmall;
    isBig = cst.isBig;
    isBigFace1 = cst.isBigFace1;
    isBigFace2 = cst.isBigFace2;
    ChangeSizeScale = cst.ChangeSizeScale;
    ChangeFaceScale = cst.ChangeFaceScale;
    // A body that comes to somebody shrunk must not take that for its normal size.
    OriginalSize = cst.OriginalSize;
    hasOriginalSize_ = cst.hasOriginalSize_;
}

void CharacterStatus::CopyFace(const CharacterStatus& cst) {
    FaceShape = cst.FaceShape;
    FaceNum = cst.FaceNum;
    FaceMeshCopy = cst.FaceMeshCopy;
    if (!FaceMeshCopy) return; // an index counts only in the mesh where it was found
    m_SkinnedMeshRendererFace = cst.m_SkinnedMeshRendererFace;
    m_SkinnedMeshRendererEyes = cst.m_SkinnedMeshRendererEyes;
    // Stops before SkirtL: face and eyes now belong to the source's renderers, but the skirt is
    // still this body's own, and so are its indices.
    std::copy_n(cst.Shapes.begin(), size_t(ShapeKey::SkirtL), Shapes.begin());
}
