/*
 * Ties two buttons to shrinking and growing. Both act on the status of whoever is played at the
 * press, not on the object this hangs on.
 */
#include "characters/clothes/WonderlandDress.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "persistence/texts/Localize.h"

namespace {

bool HasRoomForGiant(const CharacterStatus& who) {
    constexpr Vec3 kChest{0, 1, 0};
    constexpr float kAbove = 5.5f; // metres
    // The ray starts one metre up, so nothing of the ground may be within 6.5 metres above the
    // feet. The wearer's own body does not count.
    return !Game::Instance().physics.Raycast(who.object->Position() + kChest, {0, 1, 0}, kAbove,
                                             {.mask = Layer::kGround, .ignore = who.object.Get()});
}

} // namespace

void WonderlandDress::Started() {
    System().controls->On("Small", *this, &WonderlandDress::Shrink);
    System().controls->On("Big", *this, &WonderlandDress::Grow);
}

void WonderlandDress::Shrink() { System().m_CharacterStatus->ChangeSizeSmall(); }

void WonderlandDress::Grow() {
    CharacterStatus& wearer = *System().m_CharacterStatus;
    // Whoever is small may grow without this question; all others get a message under a low
    // ceiling and keep their size.
    if (!wearer.isSmall && !HasRoomForGiant(wearer))
        return System().messages->MessageAdd(Localize::FindKey("size.low"), 4);
    wearer.ChangeSizeBig(false);
}
