/*
 * Adjusts how much of a blast somebody feels: a third for a player hit by a player's blast,
 * slightly more for big enemies.
 */
#include "actions/combat/shots/ToyBlast.h"

#include "kit/characters/Health.h"

namespace {

constexpr float kOwnShare = 1 / 3.f;
constexpr float kGiant = 2, kMoreBySize = 0.006f;

} // namespace

float ToyBlast::ShareOf(const Object* originator, const Health& hit, float share) const {
    const Object& who = *hit.object;
    if (originator && originator->tag == "Player" && who.tag == "Player") return share * kOwnShare;
    const float size = who.LocalScale().x;
    // At size 3 the share grows by 2 * 0.006, which is 0.012; up to size 2 it is unchanged.
    if (who.tag == "Enemy" && size > kGiant) share += (size - 1) * kMoreBySize;
    return share;
}
