// Changing clothes, which leaves everything else as it is.
#include "characters/MaterialManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "npc/CharacterAI.h"
#include "npc/IsRendered.h"
#include "npc/actions/SchoolBag.h"
#include "persistence/texts/Localize.h"

namespace {

bool IsUniform(Cloth cloth) {
    using enum Cloth;
    return cloth == SeihukuA || cloth == SeihukuB ||
           (cloth >= SeihukuSummer1 && cloth <= SeihukuSummer2);
}

// The other one waits outside.
void LetGoOfHands(const CharacterAI& ai) {
    if (ai.isHoldHands) HoldHandsIKManager::Instance()->EndHoldHands();
}

} // namespace

void CharacterAI::BodyChanged() {
    Mesh = object->Child("Mesh");
    Root = object->Child("root");
    if (m_Animator && m_Animator->Body) m_IsRendered = m_Animator->Body->object->Add<IsRendered>();
    if (LoopControl) CharaView(false); // as far away as before
}

bool CharacterAI::ChangeCloth(Cloth ClothType, bool AItimeStop) {
    const auto* wardrobe = CharacterBaseManager::Instance();
    LetGoOfHands(*this);
    if (!wardrobe || (isClothChanged && isClothType == ClothType)) return false;
    if (AItimeStop) StopMove();
    if (wardrobe->ChangeCloth(*object, ClothType)) {
        isClothType = ClothType;
        isClothChanged = true;
        isClothOfPlace = false;
        if (auto* outlines = MaterialManager::Instance()) outlines->AddOutline(*object);
        ShowBag(*this, WearsUniform());
        return true;
    }
    if (m_chatEvent) m_chatEvent->Chat(Localize::FindChat("着替えたくない。"));
    return false;
}

bool CharacterAI::WearsUniform() const { return !isClothChanged || IsUniform(isClothType); }

bool CharacterAI::ResetCloth(bool AItimeStop) {
    const auto* wardrobe = CharacterBaseManager::Instance();
    if (!wardrobe || !isClothChanged) return false;
    LetGoOfHands(*this);
    if (AItimeStop) StopMove();
    isClothChanged = !wardrobe->ResetCloth(*object);
    isClothOfPlace &= isClothChanged;
    ShowBag(*this, true);
    return !isClothChanged;
}
