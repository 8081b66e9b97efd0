#include "editor/poses/Sitting.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Portraits.h"
#include "engine/animation/Animator.h"

const art::Figure& Sitter::Figure() {
    std::call_once(isTailored, [&] { figure = art::BuildFigure(wardrobe, person); });
    return figure;
}

const CharacterStatus& Sitting::ModelFor(const CharacterStatus& who) {
    const bool isPerson = who.m_Animator && who.m_Animator->States->isHuman && !who.isAnimal;
    return isPerson ? who : *System().m_CharacterStatus;
}

const std::shared_ptr<Sitter>& Sitting::Now(const CharacterStatus& who) {
    const int id = ModelFor(who).ID;
    const CharaLooks::Five& five = CharaLooks::Live();
    const std::optional<int> chara = PlayedNumber(id);
    const CharaLook look = chara ? five[size_t(*chara)] : CharaLook();
    if (sitter_ && sitter_->id == id && sitter_->look == look) return sitter_;
    const auto& portraits = *Portraits::Instance();
    if (const auto person = portraits.Sitter(id, five))
        sitter_.reset(new Sitter{id, look, *person, portraits.Wardrobe()});
    return sitter_;
}
