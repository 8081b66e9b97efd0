/*
 * Maps a ragdoll type to its template, with a shared one for types that have none of their own.
 */
#include "characters/RagdollManager.h"

Object* RagdollManager::GetRagdollObj(RagdollType rtype) const {
    switch (rtype) {
    case RagdollType::Girl:
        return RagdollGirl.Get();
    case RagdollType::GirlRigB:
        return RagdollGirlRigB.Get();
    case RagdollType::BoyRigB:
        return RagdollBoyRigB.Get();
    case RagdollType::Teddy:
        return RagdollTeddy.Get();
    case RagdollType::Robo2Hokou:
        return RagdollRobo2Hokou.Get();
    // These types share the boy's. An empty Ref in a case above does not fall back to it.
    case RagdollType::None:
    case RagdollType::Boy:
    case RagdollType::Child:
    case RagdollType::RoboKyousi:
        break;
    }
    return RagdollBoy.Get();
}
