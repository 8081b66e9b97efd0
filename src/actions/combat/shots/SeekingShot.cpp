/*
 * Steers a shot towards the target that is most nearly ahead. Seek() sets the tag and fills
 * enemyList, and Steer() picks from that list at each step and turns the velocity. The list is
 * only renewed now and then, so whether a target is alive and fit to be hit is checked at each
 * choice.
 */
#include "actions/combat/shots/SeekingShot.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "npc/fights/Sides.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr float kAimHeight = 0.4f; // metres above the feet, of an adult
constexpr const char* kNeighbours = "Character 1";
constexpr float kMeant = 0.94f; // cosine: no neighbour is hit in place of a wall beside them

} // namespace

void SeekingShot::Launched() {
    const Object* shooter = Originator();
    // An empty tag leaves the list empty, so the shots of anybody but the player fly straight on
    // unless Seek() is called with another tag.
    Seek(!shooter || shooter->tag == "Player" ? "Enemy" : "");
}

void SeekingShot::Seek(std::string tag) {
    seekTag = std::move(tag);
    seekCharacter1 = false;
    UpdateEnemyList();
}

void SeekingShot::UpdateEnemyList() {
    targetListUpdateTimer = 0;
    const std::string_view wanted = seekCharacter1 ? kNeighbours : std::string_view(seekTag);
    enemyList.clear();
    if (wanted.empty()) return;
    const Object* shooter = Originator();
    for (const CharacterStatus* who : Game::Instance().world.FindAll<CharacterStatus>())
        if (who->object->tag == wanted && !(shooter && IsOnSideOf(*who->object, *shooter)))
            enemyList.push_back(who->object);
}

bool SeekingShot::IsTarget(const Object& candidate) const {
    const auto* health = candidate.Get<Health>();
    if (!candidate.IsActive() || !health || !health->IsAlive() || LooksLikeChild(candidate))
        return false;
    // The list is made from CharacterStatus components, so a candidate from it has one. Shots
    // count as the player's by their tag, "Enemy", and go only for what is on screen.
    return !IsPlayers() || candidate.Get<CharacterStatus>()->IsOnScreen();
}

Vec3 SeekingShot::AimAt(const Object& target) {
    return target.Position() + Vec3{0, kAimHeight * target.WorldScale().y, 0};
}

const Object* SeekingShot::Choose() const {
    const Vec3 from = object->Position(), ahead = object->Forward();
    const Object* best = nullptr;
    // No cosine is as low as -2, so an enemy may even be behind the shot. A neighbour has to be
    // within about 20 degrees of its course.
    float most = seekCharacter1 ? kMeant : -2;
    for (const Ref<Object>& candidate : enemyList) {
        if (!candidate || !IsTarget(*candidate)) continue;
        const float along = Dot(Normalize(AimAt(*candidate) - from), ahead);
        if (along > most) most = along, best = candidate.Get();
    }
    return best;
}

void SeekingShot::Steer(Vec3& velocity, float seconds) {
    targetListUpdateTimer += seconds;
    // Seek() also resets seekCharacter1, so enemies get another chance before neighbours do.
    if (targetListUpdateTimer >= targetListUpdateRate) Seek(seekTag);
    const Object* target = Choose();
    if (!target) return LookElsewhere();
    const Quat wanted = Facing(AimAt(*target) - object->Position());
    // With a seekRate of 2, a step of 0.02 seconds covers 4% of the remaining turn. The limit of 1
    // keeps a long step from turning too far. The speed stays the same.
    const Quat way = Between(object->Rotation(), wanted, std::min(seconds * seekRate, 1.f));
    velocity = way * Vec3{0, 0, Length(velocity)};
}

void SeekingShot::LookElsewhere() {
    // The neighbours' list is filled once; it is used from the next step on.
    if (seekCharacter1 || !IsPlayers() || !SettingManager::Chosen().FriendlyFire) return;
    seekCharacter1 = true;
    UpdateEnemyList();
}
