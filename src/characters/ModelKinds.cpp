/*
 * Sorts bodies into kinds by three sorts of evidence: words in the object's name, the record in
 * CharacterStatus, and the bones. The name tests look for a word anywhere and heed capitals.
 * Whoever has no CharacterStatus is neither an animal nor grown up here, and the pair tests build
 * on that.
 */
#include "characters/ModelKinds.h"

#include "art/people/Figure.h"
#include "characters/CharacterStatus.h"
#include "engine/animation/Animator.h"

#include <algorithm>

namespace {

bool IsCalled(const Object& obj, std::initializer_list<std::string_view> words) {
    return std::ranges::any_of(words, [&](auto word) { return obj.name.find(word) != word.npos; });
}

bool IsAnimal(const Object& obj) {
    const auto* status = obj.Get<CharacterStatus>();
    return status && status->isAnimal;
}

} // namespace

bool isBoy(const Object& obj) { return IsCalled(obj, {"Boku", "MobMan", "MobBoy", "Man_"}); }

bool isGirl(const Object& obj) {
    return IsCalled(obj, {"Girl", "tamaki", "Tamaki"}) || obj.name.starts_with("2_");
}

bool isChild(const Object& obj) {
    const auto* status = obj.Get<CharacterStatus>();
    return IsCalled(obj, {"Child"}) || (status && status->isChild);
}

bool LooksLikeChild(const Object& obj) {
    const auto* status = obj.Get<CharacterStatus>();
    return isChild(obj) || (status && status->beChild);
}

bool isTeddy(const Object& obj) { return IsCalled(obj, {"Teddy"}); }
bool isKitten(const Object& obj) { return IsCalled(obj, {"Kitten_"}); }
bool isCatButler(const Object& obj) { return IsCalled(obj, {"nekoS"}); }
bool IsOfficer(const Object& obj) { return IsCalled(obj, {"Keikan", "Shirobai"}); }

bool IsGrownUp(const Object& obj) {
    const auto* status = obj.Get<CharacterStatus>();
    return status && status->Age >= 18 && !status->isAnimal && !isKitten(obj) && !isTeddy(obj);
}

bool KeepDistance(const Object& one, const Object& other) {
    // Ages 30 and 16 keep their distance; 16 and 8 do not, as neither is grown up.
    return !IsAnimal(one) && !IsAnimal(other) && IsGrownUp(one) != IsGrownUp(other);
}

bool AreOfAge(const Object& one, const Object& other) {
    // Ages 17 and 16 pass if neither is a child; 18 and 17 fail, and so do a pupil and a child.
    return IsAnimal(one) || IsAnimal(other) ||
           (IsGrownUp(one) == IsGrownUp(other) && isChild(one) == isChild(other));
}

float BodySizeOf(const Object& obj) {
    const auto* animator = obj.GetBelow<Animator>(Among::All);
    return (animator ? animator->BodySize : 1) * obj.WorldScale().y;
}

float HeadSizeOf(Object& obj) {
    const Object* face = obj.Below("face");
    // The face node's scale is divided by its usual one, so a common head gives 1. A body without
    // such a node is measured as a whole.
    return face ? face->WorldScale().y / art::kFaceNode : BodySizeOf(obj);
}

bool isFaceModel(const Object& obj) {
    const Object* bone = &obj;
    // Each bone must be a direct child of the one before. The first that is missing leaves null,
    // which skips the rest and gives false.
    for (const char* name :
         {"root", "center", "groove", "upper body", "upper body2", "neck", "head"})
        if (bone) bone = bone->Child(name);
    return bone;
}

bool isRigBModel(const Object& obj) { return obj.Child("rigB:Hips"); }
