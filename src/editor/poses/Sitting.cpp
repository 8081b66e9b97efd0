/*
 * Keeps a single figure and builds it anew when the model or its compared looks differ, so two
 * people asked for in turn are rebuilt each time.
 */
#include "editor/poses/Sitting.h"

#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"

#include <tuple>

namespace {

// What clothes, creator and studio change of somebody.
auto Changeable(const art::Person& p) {
    // These are references, so both persons must outlive the comparison. A change to a field not
    // listed here does not renew the figure.
    return std::tie(p.outfit, p.pattern, p.dyes, p.hair, p.hairColor, p.face.eye, p.glasses, p.mask,
                    p.accessory, p.wornDyes, p.isHatOff, p.under);
}

} // namespace

const CharacterStatus& Sitting::ModelFor(const CharacterStatus& who) {
    return who.object->Get<Looks>() ? who : *System().m_CharacterStatus;
}

const std::shared_ptr<const Sitter>& Sitting::Now(const CharacterStatus& who) {
    const CharacterStatus& model = ModelFor(who);
    const art::Person& looks = model.object->Get<Looks>()->Shown;
    const bool isKnown = sitter_ && sitter_->who == &model;
    if (isKnown && Changeable(sitter_->person) == Changeable(looks)) return sitter_;
    art::Person person = looks;
    // Not among the compared fields, so setting it does not make the next call rebuild.
    person.detail = 1;
    const art::Wardrobe& wardrobe = *CharacterBaseManager::Instance()->Wardrobe;
    // Whoever still shares the previous Sitter keeps it unchanged.
    sitter_ = std::make_shared<Sitter>(Sitter{model, person, art::BuildFigure(wardrobe, person)});
    return sitter_;
}
