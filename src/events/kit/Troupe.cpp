#include "events/kit/Troupe.h"

#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "kit/Layers.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "persistence/settings/SettingManager.h"

#include <algorithm>
#include <limits>

namespace {

bool IsDown(const Ref<Object>& foe) {
    if (!foe || !foe->IsOwnActive()) return true;
    const auto* health = foe->Get<Health>();
    return health && !health->IsAlive();
}

bool IsSeen(const Ref<Object>& member) {
    const auto* body = member ? member->GetBelow<IsRendered>() : nullptr;
    return body && body->_isRendered;
}

} // namespace

Object& Troupe::Enter(Object& group, const std::string& who, Object& at) {
    Object& member = AddCharacter(group, who, at.Position(), at.Angles().y);
    if (auto* status = member.Get<CharacterStatus>()) status->DefaultPoint = at;
    members.emplace_back(member);
    kinds_.insert(who);
    return member;
}

// Where nobody may hurt the town's people, these can be hurt all the same.
void Troupe::MustFall(Object& member, bool isEnemy) {
    const bool isOneOfMany = !isEnemy && SettingManager::Chosen().FriendlyFire;
    member.tag = isOneOfMany ? "Character 1" : "Enemy";
    if (auto* respawner = member.Get<CharacterRespawner>())
        respawner->m_RespawnTime = std::numeric_limits<float>::max();
    foes_.emplace_back(member);
}

bool Troupe::HasFallen() const { return !foes_.empty() && Fallen() == int(foes_.size()); }

int Troupe::Fallen() const { return int(std::ranges::count_if(foes_, IsDown)); }

bool Troupe::IsInView() const { return std::ranges::any_of(members, IsSeen); }

void Troupe::GetUp() {
    for (const Ref<Object>& foe : foes_) {
        if (!foe || !foe->IsOwnActive()) continue;
        if (auto* mind = foe->Get<CharacterAI>()) mind->ResetAim();
        if (IsDown(foe)) foe->Get<CharacterRespawner>()->SpawnThere();
    }
    foes_.clear();
}

void Troupe::Leave() {
    for (const Ref<Object>& member : members)
        if (member) member->Destroy();
    for (const std::string& kind : kinds_) ForgetTemplate(kind);
    *this = {};
}

bool Troupe::LeaveUnseen() {
    for (Ref<Object>& member : members)
        if (member && !IsSeen(member)) std::exchange(member, nullptr)->Destroy();
    if (IsInView()) return false;
    Leave();
    return true;
}
