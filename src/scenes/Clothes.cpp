/*
 * Supplies the way a body is dressed anew: Make works out the person in the new outfit, builds the
 * body, then lets the hair sway, which needs the built body.
 */
#include "scenes/Clothes.h"

#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "motion/sway/Swaying.h"
#include "scenes/Content.h"

namespace {

constexpr size_t kSchoolColor = 3; // which of an outfit's colours tells the class

// That colour goes along to gym clothes; all others are the outfit's own.
art::Person Dressed(const art::Wardrobe& wardrobe, art::Person person, const std::string& outfit) {
    // The same outfit keeps its dyes and pattern.
    if (person.outfit == outfit) return person;
    const auto isOfSchool = [&](const std::string& key) {
        const art::Outfit* found = wardrobe.FindOutfit(key);
        return found && size_t(found->own) == kSchoolColor;
    };
    // Both outfits have to have 3 as their own colour. It counts from one, so it is dyes[2] that
    // goes along; otherwise a default Color takes its place.
    const bool staysInClass = isOfSchool(person.outfit) && isOfSchool(outfit);
    const Color color = staysInClass ? person.dyes[kSchoolColor - 1] : Color();
    person.outfit = outfit;
    person.dyes = {};
    person.dyes[kSchoolColor - 1] = color;
    person.pattern = 0;
    return person;
}

} // namespace

void AddWardrobe(Object& centre, Content& content) {
    centre.Add<CharacterBaseManager>().Make = [&content](Object& body, const art::Person& who,
                                                         const std::string& outfit) {
        content.figures.Build(body, Dressed(content.figures.wardrobe, who, outfit));
        LetHairSway(body);
    };
    centre.Add<ChangeClothCanvasManager>();
}
