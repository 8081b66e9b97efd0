/*
 * Sets faces by blend shape weights and animation states, and brings them back to everyday. Most
 * expressions go through Show, which leaves alone what a pose holds and can set a timer for
 * SetShapeReset. That reset returns eyes, mouth and brows to the weights they had at the start,
 * and takes away effects such as tears unless they are held. Talking has a timer of its own, which
 * closes the mouth at the end of a line.
 */
#include "actions/DamageVisualization.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/HeldFace.h"
#include "characters/TongueScript.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "kit/characters/ik/LookAtIK.h"
#include "persistence/settings/SettingManager.h"

using enum ShapeKey;

namespace {

// Goes through the effect types one after another. An object with a HeldEffect survives unless
// alsoHeld is set.
template <class... T> void RemoveBelow(const Object& head, bool alsoHeld) {
    const auto remove = [&](const auto& effects) {
        for (const auto* effect : effects)
            if (alsoHeld || !effect->object->template Get<HeldEffect>()) effect->object->Destroy();
    };
    (remove(head.GetAllBelow<T>(Among::All)), ...);
}

void RemoveEffects(const CharacterStatus& who, bool alsoHeld) {
    if (const Object* head = who.Headtrm.Get())
        RemoveBelow<BlushFace, ShadowFaceScript, SweatScript, TearsScript, TongueScript>(*head,
                                                                                         alsoHeld);
}

} // namespace

// Each shape is checked by itself, so a held mouth does not keep the brows from moving. A
// ResetTime above 0 later resets the whole face, not just these features; with 0 or less the
// expression stays until something else changes it.
void CharacterStatus::Show(std::initializer_list<Feature> features, float ResetTime) {
    for (const auto& [key, weight] : features)
        if (!IsHeld(*this, key)) SetShapeWeight(key, weight);
    if (ResetTime > 0) After(ResetTime, &CharacterStatus::SetShapeReset);
}

void CharacterStatus::Play(std::string_view state) {
    if (m_Animator) m_Animator->Play(state);
}

// The mouth.

void CharacterStatus::SetShapeMouthOpen(float ResetTime) {
    Show({{MouthClose, 0}, {MouthOpen, 50}}, ResetTime);
}

void CharacterStatus::SetShapeMouthOpen100(float ResetTime) {
    Show({{MouthClose, 0}, {MouthOpen, 100}}, ResetTime);
}

void CharacterStatus::SetShapeMouthOpenBig(float ResetTime) {
    Show({{MouthClose, 0}, {MouthOpenBig, 100}}, ResetTime);
    Play("MouthOpenBig");
}

// The time is ignored, as a reset would leave the mouth closed anyway.
void CharacterStatus::SetShapeMouthClose(float) { Show({{MouthClose, 100}, {MouthOpen, 0}}); }

void CharacterStatus::SetShapeMouthSmile(float ResetTime) {
    if (!m_SkinnedMeshRendererFace) return;
    Show({{MouthSmile, 100}, {MouthAfraid, kAtStart}}, ResetTime);
    Play("OverRide.SmileMouthPose");
}

// Sets weights only, with no animation and no timer, so HoldFace can repeat it in each frame.
void CharacterStatus::SetShapeMouthSmilePose(float) {
    Show({{MouthSmile, 100}, {MouthAfraid, kAtStart}});
}

void CharacterStatus::SetShapeSadMouth(float ResetTime) { Show({{MouthAfraid, 100}}, ResetTime); }
void CharacterStatus::SetShapeSadMouth50(float ResetTime) { Show({{MouthAfraid, 50}}, ResetTime); }

// The eyes.

void CharacterStatus::SetShapeSmile(float) {
    if (m_SkinnedMeshRendererFace) Play("OverRide.Smile");
}

void CharacterStatus::SetShapeSmilePose(float) { SmileWithEyes(100); }
void CharacterStatus::SetShapeSmilePose50(float) { SmileWithEyes(50); }

void CharacterStatus::SmileWithEyes(float weight) {
    // The lids go back to their starting weight first, because the next step reads it. With a
    // start of 30, a smile of 100 becomes 70, so that the two together do not close the eyes too
    // far; with a start of 60, a smile of 50 becomes 0.
    Show({{EyeClose, kAtStart}, {Eyesadness, 0}, {Eyeanger, 0}});
    Show({{EyeSmile, std::max(weight - ShapeWeight(EyeClose), 0.f)}});
}

void CharacterStatus::SetShapeEyeOpen(float) {
    Show({{EyeOpen, 100}, {EyeClose, kAtStart}, {EyeSmile, 0}});
}

void CharacterStatus::SetShapeEyeClose() {
    // A face that cannot close its eyes keeps them as they are, and does not lose EyeOpen either.
    if (!HasShape(EyeClose)) return;
    Show({{EyeClose, 100}, {EyeOpen, 0}});
    Play("EyeClose");
}

void CharacterStatus::SetShapeEyeClose50() {
    if (HasShape(EyeClose)) Show({{EyeClose, 50}, {EyeSmile, 0}, {EyeOpen, 0}});
}

void CharacterStatus::SetShapeEyeClose100() {
    if (HasShape(EyeClose)) Show({{EyeClose, 100}, {EyeSmile, 0}, {EyeOpen, 0}});
}

void CharacterStatus::SetShapeEyeResetSize() {
    if (HasShape(EyeClose)) Show({{EyeClose, kAtStart}, {EyeOpen, 0}});
}

void CharacterStatus::SetShapeEyeAnger(float ResetTime) {
    // Weights of blend shapes add up, so the opposite moods are set to 0, or the eyes would show a
    // mixture. The brows below do the same.
    Show({{Eyeanger, 100}, {Eyesadness, 0}, {EyeSmile, 0}}, ResetTime);
}

void CharacterStatus::SetShapeEyeSadness(float ResetTime) {
    Show({{Eyesadness, 100}, {Eyeanger, 0}, {EyeSmile, 0}}, ResetTime);
}

void CharacterStatus::SetShapeEyeSmall(float ResetTime) { Show({{EyeSmall, 90}}, ResetTime); }

// Switches the renderer of the pupils: true shows them, false leaves the eyes without.
void CharacterStatus::SetShapeEyeWhite(bool bl) {
    if (m_SkinnedMeshRendererEyes && !IsHeld(*this, EyeSmall))
        m_SkinnedMeshRendererEyes->SetEnabled(bl);
}

// The brows.

void CharacterStatus::SetShapeAnger(float ResetTime) {
    Show({{EyeBrowAnger, 100}, {EyeBrowAfraid, 0}, {EyeBrowDown, 0}}, ResetTime);
}

void CharacterStatus::SetShapeSadEyeBrows(float ResetTime) {
    Show({{EyeBrowDown, 100}, {EyeBrowAfraid, 0}, {EyeBrowAnger, 0}}, ResetTime);
}

void CharacterStatus::SetShapeAfraidEyeBrows(float ResetTime) {
    Show({{EyeBrowAfraid, 100}, {EyeBrowDown, 0}, {EyeBrowAnger, 0}}, ResetTime);
}

// Back to everyday.

void CharacterStatus::EndExpression() {
    // Only an expression that waits for its timer ends early; one shown without a time stays. The
    // timer is cancelled, or the reset would come a second time and could wipe out a newer
    // expression.
    if (!IsWaiting(&CharacterStatus::SetShapeReset)) return;
    Cancel(&CharacterStatus::SetShapeReset);
    SetShapeReset();
}

void CharacterStatus::SetShapeReset(bool ResetEffect) {
    const MeshRenderer* face = m_SkinnedMeshRendererFace.Get();
    // Without a face that has shapes there is nothing to reset, and effects and animations stay
    // untouched, too.
    if (!face || face->Shapes().empty()) return;
    if (ResetEffect) RemoveEffects(*this, false);
    if (MeshRenderer* pupils = m_SkinnedMeshRendererEyes.Get()) {
        // The pupils come back only with a visible body, or they would float in the air by
        // themselves.
        if (!m_SkinnedMeshBody || m_SkinnedMeshBody->IsEnabled()) pupils->SetEnabled(true);
        // This goes by index and not by key, so it clears the first shape of the pupils whatever
        // its name is. It has to come before SetShapeResetEyeMood, which may give that same shape
        // its starting weight.
        if (!IsHeld(*this, EyeSmall)) pupils->SetShape(0, 0);
    }
    Show({{MouthClose, 100}, {MouthOpen, 0}, {MouthOpenBig, 0}});
    Show({{EyeClose, kAtStart}, {EyeOpen, kAtStart}});
    SetShapeResetEyeMood();
    SetShapeResetMouthMood();
    SetShapeResetEyeBrowsMood();
    Play("EyeOpen");
    Play("MouthClose");
    if (m_Animator && m_Animator->IsIn("OverRide", AnimationLayer::Override))
        m_Animator->Stop(AnimationLayer::Override);
}

void CharacterStatus::SetShapeResetEyeMood() {
    // Held eyes keep their flags as well as their weights. Otherwise the flags are cleared, or the
    // next HoldFace would bring the old choice back.
    if (IsHeld(*this, EyeSmile)) return;
    PoseEyeSmile = PoseEyeSmile50 = PoseEyeSmall = false;
    Show(
        {{Eyeanger, kAtStart}, {Eyesadness, kAtStart}, {EyeSmall, kAtStart}, {EyeSmile, kAtStart}});
}

void CharacterStatus::SetShapeResetMouthMood() {
    if (IsHeld(*this, MouthSmile)) return;
    PoseMouthSmile = PoseMouthSad = PoseMouthSad50 = false;
    Show({{MouthSmile, kAtStart}, {MouthAfraid, kAtStart}});
}

void CharacterStatus::SetShapeResetEyeBrowsMood() {
    Show({{EyeBrowAnger, kAtStart},
          {EyeBrowAnger2, kAtStart},
          {EyeBrowAfraid, kAtStart},
          {EyeBrowDown, kAtStart}});
}

// Unlike SetShapeReset, this removes the held effects, too, and so the flag that tells of them has
// to go.
void CharacterStatus::ResetFaceEffect() {
    RemoveEffects(*this, true);
    PoseModeFaceEffect = false;
}

void CharacterStatus::SetShapeSkirtReset() { Show({{SkirtL, 0}, {SkirtR, 0}}); }

// Speech, and where it looks.

void CharacterStatus::MouthTalk(float ttime) {
    const auto* settings = SettingManager::Instance();
    // Without a setting manager, lip sync counts as switched on.
    if (isAnimal || !m_Animator || (settings && !settings->LipSync)) return;
    if (mDamageVisualization && mDamageVisualization->m_Active) return; // "ouch" comes first
    Play("MouthTalk");
    // Left running, it would close the mouth too soon: if a line of 4 seconds is followed after 3
    // by one of 5, the mouth would stop after 1.
    Cancel(&CharacterStatus::MouthTalkStopInvoke); // of the last line
    After(ttime, &CharacterStatus::MouthTalkStopInvoke);
}

void CharacterStatus::MouthTalkStopInvoke() {
    if (!isAnimal) Play("MouthClose");
}

void CharacterStatus::SetLookAtTarget(Object* target) {
    if (lookatIK) lookatIK->Target = target;
}

void CharacterStatus::SetLookAtHeadWeight(float w) {
    if (lookatIK) lookatIK->HeadWeight = w;
}

void CharacterStatus::SetLookAtEyesWeight(float w) {
    if (lookatIK) lookatIK->EyesWeight = w;
}
