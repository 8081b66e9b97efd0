#include "editor/poses/Sitting.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Portraits.h"
#include "engine/animation/Animator.h"

const CharacterStatus& Sitting::ModelFor(const CharacterStatus& who) {
    const bool isPerson = who.m_Animator && who.m_Animator->States->isHuman && !who.isAnimal;
    return isPerson ? who : *System().m_CharacterStatus;
}

const std::shared_ptr<const Sitter>& Sitting::Now(const CharacterStatus& who) {
    const int id = ModelFor(who).ID;
    const CharaLooks::Five& five = CharaLooks::Live();
    const std::optional<int> chara = PlayedNumber(id);
    const CharaLook look = chara ? five[size_t(*chara)] : CharaLook();
    if (sitter_ && sitter_->id == id && sitter_->look == look) return sitter_;
    const auto& portraits = *Portraits::Instance();
    if (auto person = portraits.Sitter(id, five)) {
        person->detail = 1;
        const art::Figure figure = art::BuildFigure(portraits.Wardrobe(), *person);
        sitter_ = std::make_shared<Sitter>(Sitter{id, look, *person, figure});
    }
    return sitter_;
}
