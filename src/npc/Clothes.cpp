// Changing clothes, which leaves everything else as it is.
#include "actions/EmptyHands.h"
#include "characters/MaterialManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "npc/school/OwnClothes.h"
#include "persistence/texts/Localize.h"

namespace {

// The second test is a range over the enum's own order, so both summer ends and whatever stands
// between them count. A new entry placed between them becomes a uniform too.
bool IsUniform(Cloth cloth) {
    using enum Cloth;
    return cloth == SeihukuA || cloth == SeihukuB ||
           (cloth >= SeihukuSummer1 && cloth <= SeihukuSummer2);
}

} // namespace

void CharacterAI::BodyChanged() {
    Mesh = object->Child("Mesh");
    Root = object->Child("root");
    if (m_Animator && m_Animator->Body) m_IsRendered = m_Animator->Body->object->Add<IsRendered>();
    if (LoopControl) CharaView(false); // as far away as before
}

bool CharacterAI::WearsUniform() const { return !isClothChanged || IsUniform(isClothType); }

// isClothType alone tells nothing: it keeps its last value after a reset, and isClothChanged says
// whether it holds.
std::optional<Cloth> CharacterAI::Worn() const {
    return isClothChanged ? std::optional(isClothType) : std::nullopt;
}

// False means that nothing changed, be it already worn, without a wardrobe, or refused. Just the
// refusal is answered with a line of chat. The two fields are written after the wardrobe has
// agreed, so Worn() still tells the old clothes until then.
bool CharacterAI::Wear(std::optional<Cloth> cloth) {
    const auto* wardrobe = CharacterBaseManager::Instance();
    if (!wardrobe || cloth == Worn()) return false;
    LetGoOfHands(*object); // the other one waits outside
    if (cloth ? wardrobe->ChangeCloth(*object, *cloth) : wardrobe->ResetCloth(*object)) {
        isClothChanged = cloth.has_value();
        isClothType = cloth.value_or(isClothType);
        if (auto* outlines = MaterialManager::Instance(); cloth && outlines)
            outlines->AddOutline(*object);
        ShowBag(*this, WearsUniform());
        return true;
    }
    if (m_chatEvent) m_chatEvent->Chat(Localize::FindChat("着替えたくない。"));
    return false;
}

bool CharacterAI::ChangeCloth(Cloth ClothType, bool AItimeStop) {
    LetGoOfHands(*object);
    // Asked before Wear, after which Worn() would already equal the new cloth.
    if (AItimeStop && Worn() != ClothType) StopMove();
    const bool changes = Wear(ClothType);
    // Also noted when it was worn already, but not when the change was refused.
    if (Worn() == ClothType) PickClothes(*this, ClothType);
    return changes;
}

bool CharacterAI::CanResetCloth() const { return Worn() != UsualClothes(*this); }

bool CharacterAI::ResetCloth(bool AItimeStop) {
    if (AItimeStop && CanResetCloth()) StopMove();
    PickClothes(*this, {});
    return WearOwnClothes(*this);
}
