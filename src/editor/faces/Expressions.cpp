/*
 * Holds the tables of facial expressions and applies them to a character. An entry brings a
 * function that shapes the face, the flags that it ends and, for many, a flag that marks it as
 * held. Express is the one path by which an entry reaches a face; it keeps shapes, flags and hold
 * in step. ResetFacial and CopyFace go through the same tables, so a new entry there is reset and
 * copied without more code.
 */
#include "editor/faces/Expressions.h"

#include "characters/HeldFace.h"
#include "editor/faces/Effects.h"
#include "engine/animation/Animator.h"
#include "kit/characters/Health.h"
#include "kit/figures/Face.h"

namespace {

using Who = CharacterStatus;
using enum art::FaceShape;
using Flags = std::vector<HeldExpression::Flag>;

// For expressions that leave the flags of closed lids standing. ShowSmallPupils clears
// PoseEyeClose100 by itself.
const Flags kSmiles = {&Who::PoseEyeSmile, &Who::PoseEyeSmile50};
// Smiling and closing both move the lids, so any one of these four ends the others.
const Flags kLids = {&Who::PoseEyeSmile, &Who::PoseEyeSmile50, &Who::PoseEyeClose50,
                     &Who::PoseEyeClose100};
// Resetting the mood ends smiles and small pupils but leaves closed lids flagged.
const Flags kMoods = {&Who::PoseEyeSmile, &Who::PoseEyeSmile50, &Who::PoseEyeSmall};
const Flags kBrows = {&Who::PoseEyeBrowsAngry, &Who::PoseEyeBrowsSad, &Who::PoseEyeBrowsAfraid};
const Flags kCorners = {&Who::PoseMouthSmile, &Who::PoseMouthSad, &Who::PoseMouthSad50};
const Flags kJaw = {&Who::PoseMouthOpen50, &Who::PoseMouthOpen100};

// The hold is kept on the status and on the Face. A figure without a Face has only the first.
void HoldFace(Who& who, bool isHeld) {
    who.PoseModeFace = isHeld;
    if (Face* face = who.object->Get<Face>()) face->isHeld = isHeld;
}

void ShowSmallPupils(Who& who) {
    // Small pupils would not be seen behind closed lids, so fully closed eyes are opened first.
    // The exchange also clears the flag, which is not among the ones this expression ends.
    if (std::exchange(who.PoseEyeClose100, false)) who.SetShapeEyeOpen();
    who.SetShapeResetEyeMood();
    who.SetShapeEyeResetSize();
    who.SetShapeEyeSmall();
}

// A shout has a shape and a clip of its own, which other mouths leave as they are.
void EndShout(Who& who) {
    // With a weight of 0 there is no shout, and the animator is left to the clip it is playing.
    if (who.ShapeWeight(ShapeKey::MouthOpenBig) == 0) return;
    who.SetShapeWeight(ShapeKey::MouthOpenBig, 0);
    who.m_Animator->Play("EyeOpen");
}

// The setter is a template argument, so each use is a plain function of who that can stand in a
// table as it is.
template <void (Who::*set)(float)> void ShowMouth(Who& who) {
    who.MouthTalkStopInvoke(); // time may stand still in the middle of a word
    (who.*set)(0);
}

template <void (Who::*set)(float)> void ShowCorners(Who& who) {
    // The old mood goes first, so that a smile is not laid over sad corners.
    who.SetShapeResetMouthMood();
    ShowMouth<set>(who);
}

// The corners are not reset here, so a mouth can smile and be open at once.
template <void (Who::*set)(float)> void ShowJaw(Who& who) {
    EndShout(who);
    ShowMouth<set>(who);
}

// Entries without a flag are recognised by the shape named in needs. Resets have neither, so IsOn
// answers no for them and CopyFace passes them by. The order of the entries is also the order in
// which CopyFace applies them.
const std::vector<HeldExpression> kEyes = {
    {.name = "edit.SetSmileEyes",
     .show = [](Who& who) { who.SetShapeEyeResetSize(), who.SetShapeSmilePose(); },
     .flag = &Who::PoseEyeSmile,
     .ends = kLids,
     .features = {{EyeSmile, 100}}},
    {.name = "edit.SetSmileEyes50",
     .show = [](Who& who) { who.SetShapeEyeResetSize(), who.SetShapeSmilePose50(); },
     .flag = &Who::PoseEyeSmile50,
     .ends = kLids,
     .features = {{EyeSmile, 50}}},
    {.name = "edit.SetEyeClose",
     .show = [](Who& who) { who.SetShapeEyeClose100(); },
     .flag = &Who::PoseEyeClose100,
     .ends = kLids,
     .features = {{EyeClose, 100}}},
    {.name = "edit.SetEyeClose50",
     .show = [](Who& who) { who.SetShapeEyeClose50(); },
     .flag = &Who::PoseEyeClose50,
     .ends = kLids,
     .features = {{EyeClose, 50}}},
    {.name = "edit.SetEyeOpen",
     .show = [](Who& who) { who.SetShapeEyeOpen(); },
     .ends = kLids,
     .features = {{EyeOpen, 100}},
     .needs = ShapeKey::EyeOpen},
    {.name = "edit.SetAngerEyes",
     .show = [](Who& who) { who.SetShapeEyeAnger(); },
     .ends = kSmiles,
     .features = {{Eyeanger, 100}},
     .needs = ShapeKey::Eyeanger},
    {.name = "edit.SetSadnessEyes",
     .show = [](Who& who) { who.SetShapeEyeSadness(); },
     .ends = kSmiles,
     .features = {{Eyesadness, 100}},
     .needs = ShapeKey::Eyesadness},
    {.name = "edit.SetEyeSmall",
     .show = ShowSmallPupils,
     .flag = &Who::PoseEyeSmall,
     .ends = kSmiles,
     .pupils = 90},
    {.name = "edit.SetEyeMoodReset",
     .show = [](Who& who) { who.SetShapeResetEyeMood(); },
     .ends = kMoods,
     .isReset = true},
    {.name = "edit.SetEyeResetSize",
     .show = [](Who& who) { who.SetShapeEyeResetSize(); },
     .ends = kLids,
     .isReset = true},
};

// All brow entries end the same three flags, so one expression replaces another and the reset
// leaves none.
const std::vector<HeldExpression> kOfBrows = {
    {.name = "edit.SetAngerBrows",
     .show = [](Who& who) { who.SetShapeAnger(); },
     .flag = &Who::PoseEyeBrowsAngry,
     .ends = kBrows,
     .features = {{EyeBrowAnger, 100}},
     .needs = ShapeKey::EyeBrowAnger},
    {.name = "edit.SetSadEyeBrows",
     .show = [](Who& who) { who.SetShapeSadEyeBrows(); },
     .flag = &Who::PoseEyeBrowsSad,
     .ends = kBrows,
     .features = {{EyeBrowDown, 100}}},
    {.name = "edit.SetAfraidEyeBrows",
     .show = [](Who& who) { who.SetShapeAfraidEyeBrows(); },
     .flag = &Who::PoseEyeBrowsAfraid,
     .ends = kBrows,
     .features = {{EyeBrowAfraid, 100}},
     .needs = ShapeKey::EyeBrowAfraid},
    {.name = "edit.SetEyeBrowsReset",
     .show = [](Who& who) { who.SetShapeResetEyeBrowsMood(); },
     .ends = kBrows,
     .isReset = true},
};

// Two groups share this table: the corners, down to the mood reset, and then the jaw. Each ends
// only the flags of its own group, so one of each can be held together. The big open mouth has no
// flag and is known by its shape weight.
const std::vector<HeldExpression> kMouth = {
    {.name = "edit.SetSmileMouth",
     .show = ShowCorners<&Who::SetShapeMouthSmilePose>,
     .flag = &Who::PoseMouthSmile,
     .ends = kCorners,
     .features = {{MouthSmile, 100}},
     .needs = ShapeKey::MouthSmile},
    {.name = "edit.SetSadMouth",
     .show = ShowCorners<&Who::SetShapeSadMouth>,
     .flag = &Who::PoseMouthSad,
     .ends = kCorners,
     .features = {{MouthAfraid, 100}},
     .needs = ShapeKey::MouthAfraid},
    {.name = "edit.SetSadMouth50",
     .show = ShowCorners<&Who::SetShapeSadMouth50>,
     .flag = &Who::PoseMouthSad50,
     .ends = kCorners,
     .features = {{MouthAfraid, 50}},
     .needs = ShapeKey::MouthAfraid},
    {.name = "edit.SetMouthMoodReset",
     .show = [](Who& who) { who.SetShapeResetMouthMood(); },
     .ends = kCorners,
     .isReset = true},
    {.name = "edit.SetMouthOpen",
     .show = ShowJaw<&Who::SetShapeMouthOpen>,
     .flag = &Who::PoseMouthOpen50,
     .ends = kJaw,
     .features = {{MouthOpen, 50}}},
    {.name = "edit.SetMouthOpen100",
     .show = ShowJaw<&Who::SetShapeMouthOpen100>,
     .flag = &Who::PoseMouthOpen100,
     .ends = kJaw,
     .features = {{MouthOpen, 100}}},
    {.name = "edit.SetMouthOpenBig",
     .show = [](Who& who) { who.SetShapeMouthClose(), ShowMouth<&Who::SetShapeMouthOpenBig>(who); },
     .ends = kJaw,
     .features = {{MouthOpenBig, 100}},
     .needs = ShapeKey::MouthOpenBig},
    {.name = "edit.SetMouthClose",
     .show = ShowJaw<&Who::SetShapeMouthClose>,
     .ends = kJaw,
     .isReset = true},
};

} // namespace

const std::vector<HeldExpression>& ExpressionsOf(FacePart part) {
    switch (part) {
    case FacePart::Eyes:
        return kEyes;
    case FacePart::Brows:
        return kOfBrows;
    case FacePart::Mouth:
        // The mouth leaves the switch for the return at the end, so the function returns a table
        // on every path.
        break;
    }
    return kMouth;
}

bool HeldExpression::IsOn(const CharacterStatus& who) const {
    // Where there is a flag, it decides alone. Otherwise the shape counts only on a held face and
    // above half its weight: 100 is on, exactly 50 is not. With neither flag nor needs the answer
    // is no.
    if (flag) return who.*flag;
    return needs && who.PoseModeFace && who.ShapeWeight(*needs) > 50;
}

void Express(CharacterStatus& who, const HeldExpression& expression) {
    who.PoseModeFace = false;
    // An entry's own flag can be among those it ends, so the new flag must be set after this loop.
    // Going from a smile to closed eyes, PoseEyeSmile is cleared here, the lids are shaped, and
    // PoseEyeClose100 is set last.
    for (const auto flag : expression.ends) who.*flag = false;
    expression.show(who);
    if (expression.flag) who.*expression.flag = true; // showing it may begin with a reset
    HoldFace(who, true);
    // The question comes while the hold is on, since an expression without a flag, such as anger,
    // only counts while PoseModeFace is true. After a reset that leaves nothing, the hold is let
    // go again.
    if (!IsAnythingHeld(who)) HoldFace(who, false); // the last of it has been taken off
    who.SetEnabled(true);
}

void ResetFacial(CharacterStatus& who) {
    // Expressions without a flag need no step here: once the hold is off, IsOn answers no for
    // them.
    for (const auto part : {FacePart::Eyes, FacePart::Brows, FacePart::Mouth})
        for (const HeldExpression& each : ExpressionsOf(part))
            if (each.flag) who.*each.flag = false;
    HoldFace(who, false);
    who.SetShapeReset();
    who.ResetFaceEffect(); // also of a face that cannot move
    if (who.m_Health && !who.m_Health->IsAlive()) who.SetShapeEyeClose(); // is out cold still
}

// Expressions are taken from model and effects from marked, which may be two different characters.
// What who had before is cleared and not mixed in.
void CopyFace(const CharacterStatus& model, const CharacterStatus& marked, CharacterStatus& who) {
    HoldFace(who, false);
    who.SetShapeReset(false);
    for (const auto part : {FacePart::Eyes, FacePart::Brows, FacePart::Mouth})
        for (const HeldExpression& each : ExpressionsOf(part)) {
            // Flags are cleared one by one as the loop reaches them, so an old flag of who does
            // not outlast the copy.
            if (each.flag) who.*each.flag = false;
            // Going through Express brings the shape, the ended flags and the hold along, which
            // copying the flag alone would not. Angry brows and an open jaw both arrive, as
            // neither ends the other.
            if (each.IsOn(model)) Express(who, each);
        }
    // Each effect is set either on or off, so marks that marked does not have are taken off who.
    for (const FaceEffect& effect : FaceEffects()) SetFaceEffect(who, effect, effect.isOn(marked));
}
