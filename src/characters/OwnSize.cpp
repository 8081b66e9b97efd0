/*
 * Works out the scale of body and head from what CharacterStatus and the studio say. Small or big
 * comes before being a child, and that before the original size. Heads have their own order: magic
 * first, then proportion times the studio's choice.
 */
#include "characters/OwnSize.h"

#include "characters/CharacterStatus.h"
#include "world/effects/HeadMarks.h"

namespace {

constexpr float kLittleBoy = 0.65f, kLittleGirl = 0.7f, kSturdy = 1.1f; // of the usual size
constexpr float kBoysHead = 1.5f, kGirlsHead = 1.2f;                    // of small ones

constexpr float kAboutOwn = 0.1f;

// None for whoever has no record.
float BeyondOwnSize(const Object& who) {
    // The local scale is taken, so a large horse does not make its rider look grown.
    const auto* status = who.Get<CharacterStatus>();
    return status ? who.LocalScale().y - status->OriginalSize : 0;
}

} // namespace

Vec3 OwnScaleOf(const CharacterStatus& who) {
    if (who.isSmall || who.isBig) return Vec3{who.ChangeSizeScale};
    if (!who.beChild) return Vec3{who.OriginalSize};
    // A boy of size 1 becomes 0.715 wide, 0.65 high and 0.65 deep: small, but a little broader.
    return Vec3{kSturdy, 1, 1} * (who.OriginalSize * (who.Sex == 0 ? kLittleBoy : kLittleGirl));
}

bool HasGrown(const Object& who) { return BeyondOwnSize(who) > kAboutOwn; }
bool HasShrunk(const Object& who) { return BeyondOwnSize(who) < -kAboutOwn; }

bool IsOnSomebody(const Object& who) {
    return who.Parent() && who.Parent()->GetAbove<CharacterStatus>();
}

void TakeOwnScale(CharacterStatus& who) {
    if (!who.SmallFlag && !who.BigFlag) who.object->SetLocalScale(OwnScaleOf(who));
}

float HeadSizeOf(const CharacterStatus& who) {
    const auto* chosen = who.object->Get<ChosenHead>();
    return chosen ? chosen->Size : 1;
}

void SetHeadSize(CharacterStatus& who, float size) {
    auto* chosen = who.object->Get<ChosenHead>();
    (chosen ? *chosen : who.object->Add<ChosenHead>()).Size = size;
    // Must come before ShapeHead, which would otherwise take ChangeFaceScale and pass over the new
    // size.
    who.isBigFace1 = who.isBigFace2 = who.BigFaceFlag = false;
    ShapeHead(who);
}

void ShapeHead(CharacterStatus& who) {
    const float proportion = !who.beChild ? 1 : who.Sex == 0 ? kBoysHead : kGirlsHead;
    if (Object* const head = HeadBoneOf(who))
        head->SetLocalScale(
            Vec3{who.isBigFace1 ? who.ChangeFaceScale : proportion * HeadSizeOf(who)});
}
