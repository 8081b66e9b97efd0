/*
 * Lets a seated player eat a board of sushi piece by piece. The pieces are the children of
 * SusiNakami: eating one switches it off, and Enabled switches them all on again.
 */
#include "events/sushi/SusiEat.h"

#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "engine/physics/Collider.h"
#include "props/items/Snack.h"

namespace {

constexpr float kReach = 1; // metres

} // namespace

void SusiEat::Created() {
    object->Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kReach;
        reach.SetTrigger(true);
    });
}

Object* SusiEat::Susi() const {
    // The first child still switched on is next, so pieces go in the order of the children.
    for (const auto& piece : object->Below("SusiNakami")->Children())
        if (piece->IsOwnActive()) return piece.get();
    return nullptr;
}

void SusiEat::Enabled() {
    for (const auto& piece : object->Below("SusiNakami")->Children()) piece->SetActive(true);
}

// Whoever has a dish of their own eats that.
bool SusiEat::CanAct(const Object& player) const {
    const auto* sit = player.Get<Sit>();
    const auto* anime = player.Get<GenericAnime>();
    return sit && sit->isSat && !sit->DisableObject && anime && !anime->m_Active && Susi();
}

void SusiEat::Act(Object& player) {
    // Relies on CanAct having found a piece, since Susi returns null for an empty board.
    Susi()->SetActive(false);
    Snack::Begin(player, PropType::Hasi, "eat01");
}
