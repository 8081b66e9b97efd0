// Whoever is called by phone comes round the corner and goes along with the player.
#include "actions/EmptyHands.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/population/Population.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/following/Following.h"
#include "npc/following/WaitsOutside.h"
#include "npc/school/OwnClothes.h"
#include "npc/school/StudentManager.h"

namespace {

// From most places half the town is behind the houses ahead.
bool IsBehindWall(const Object& who) {
    // The line runs from the camera to one metre above the position, so the ground at the feet
    // does not hide anybody. Without a main camera nothing counts as hidden.
    constexpr Vec3 kBreast{0, 1, 0};
    const Game& game = Game::Instance();
    const Camera* camera = game.visibility.Main();
    return camera && game.physics.Linecast(camera->object->Position(), who.Position() + kBreast,
                                           {.mask = Layer::Bit(Layer::Default)});
}

bool IsInView(const Object& who) {
    const auto* sight = who.GetBelow<IsRendered>(Among::All);
    // The flags come first, so a line is cast only for somebody who is active and rendered.
    return who.IsActive() && sight && sight->object->IsActive() && sight->_isRendered &&
           !IsBehindWall(who);
}

} // namespace

// The first reason that applies is given, null if they will come. So a friend who is asleep in
// plain view is reported as asleep, not as in view.
const char* StudentManager::WhyNoAnswer(const CharacterStatus& who) {
    if (Population::Instance()->Hides(*who.object)) return "phone.hidden";
    const auto* mind = who.object->Get<CharacterAI>();
    if (!mind || !mind->IsAlive()) return "phone.dizzy";
    if (!MayGoAlong(*who.object)) return "phone.small";
    if (LetsSleep(*who.object, *System().m_Character)) return "phone.asleep";
    return IsInView(*who.object) ? "phone.inView" : nullptr;
}

bool StudentManager::CallFriend(const CharacterStatus& who) {
    if (WhyNoAnswer(who)) return false;
    auto* mind = who.object->Get<CharacterAI>();
    LeaveArms(*who.object);
    // Undoes what StudentManager::StayAtHome does to somebody who is put away at home: the object
    // is active again, the flag is cleared and the entry for waking is removed.
    who.object->SetActive(true);
    mind->isSleepDiss = false;
    RemoveWakeUpObj(*mind);
    DefendStart(*mind, *System().m_Character, true);
    ComeBehind(*mind);
    // This goes by where they stand, so it is asked last, after ComeBehind.
    LeaveClothesThere(*mind); // at the pool, say
    return true;
}
