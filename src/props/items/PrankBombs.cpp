/*
 * Arms prank bombs and keeps them across saves. Arm hangs each bomb under this manager's object,
 * and Save walks those children, so being a child is what makes a bomb count as laid. Load makes
 * new bombs at the saved places and arms them again.
 */
#include "props/items/PrankBombs.h"

#include "engine/physics/Collider.h"
#include "persistence/saves/SavedGame.h"
#include "props/DeskObjManager.h"
#include "props/pickups/StaysInTown.h"
#include "world/breaking/BombEnterTrigger.h"

namespace {

constexpr size_t kMost = 1000;

} // namespace

void PrankBombs::Arm(Object& bomb, Object* who) {
    bomb.SetParent(object.Get());
    // Done before the sphere below is added; afterwards this loop could switch off the trigger as
    // well.
    for (Collider* part : bomb.GetAllBelow<Collider>(Among::All)) part->SetEnabled(false);
    bomb.Add<SphereCollider>([](SphereCollider& reach) { // up to people's shins
        reach.Center = {0, 0.4f, 0};
        reach.Radius = 0.4f;
        reach.SetTrigger(true);
    });
    bomb.Add<BombEnterTrigger>([&](BombEnterTrigger& its) {
        its.m_Explosion = "Blast/Confetti";
        its.AttackPlayer = false;
        its.m_Originator = who;
    });
}

void PrankBombs::Save(SavedGame& game) const {
    std::vector<Vec3> waiting;
    // Bombs that are switched off or about to go are left out. Only positions are kept, which is
    // why Load arms with no originator.
    for (const auto& bomb : object->Children())
        if (bomb->IsOwnActive() && !bomb->IsEnding()) waiting.push_back(bomb->Position());
    game.Save("PrankBombs", waiting);
}

void PrankBombs::Load(SavedGame& game) {
    std::vector<Vec3> waiting;
    game.LoadInto("PrankBombs", waiting, [](auto& read) {
        // Of 1200 saved places the first 1000 are used.
        if (read.size() > kMost) read.resize(kMost);
    });
    for (const Vec3 at : waiting)
        if (Object* bomb =
                DeskObjManager::Instance()->GetObj(nullptr, PropType::PrankBomb, false)) {
            bomb->SetPosition(InTown(at));
            Arm(*bomb, nullptr);
        }
}
