#include "characters/OwnSize.h"

#include "characters/CharacterStatus.h"

namespace {

constexpr float kLittleBoy = 0.65f, kLittleGirl = 0.7f, kSturdy = 1.1f; // of the usual size

} // namespace

Vec3 OwnScaleOf(const CharacterStatus& who) {
    if (who.isSmall || who.isBig) return Vec3{who.ChangeSizeScale};
    if (!who.beChild) return Vec3{who.OriginalSize};
    return Vec3{kSturdy, 1, 1} * (who.OriginalSize * (who.Sex == 0 ? kLittleBoy : kLittleGirl));
}

bool IsOnSomebody(const Object& who) {
    return who.Parent() && who.Parent()->GetAbove<CharacterStatus>();
}

void TakeOwnScale(CharacterStatus& who) {
    if (!who.SmallFlag && !who.BigFlag) who.object->SetLocalScale(OwnScaleOf(who));
}
