#include "characters/clothes/Tailor.h"

#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "kit/figures/Figures.h"
#include "motion/sway/Swaying.h"

namespace {

constexpr size_t kSchoolColor = 3; // which of an outfit's colours tells the class

// That colour goes along to gym clothes; all others are the outfit's own.
art::Person Dressed(const art::Wardrobe& wardrobe, art::Person person, const std::string& outfit) {
    if (person.outfit == outfit) return person;
    const auto isOfSchool = [&](const std::string& key) {
        const art::Outfit* found = wardrobe.FindOutfit(key);
        return found && size_t(found->own) == kSchoolColor;
    };
    const bool staysInClass = isOfSchool(person.outfit) && isOfSchool(outfit);
    const Color color = staysInClass ? person.dyes[kSchoolColor - 1] : Color();
    person.outfit = outfit;
    person.dyes = {};
    person.dyes[kSchoolColor - 1] = color;
    person.pattern = 0;
    return person;
}

} // namespace

void AddWardrobe(Object& centre, Figures& figures) {
    centre.Add<CharacterBaseManager>().Make = [&figures](Object& body, const art::Person& who,
                                                         const std::string& outfit) {
        figures.Build(body, Dressed(figures.wardrobe, who, outfit));
        LetHairSway(body);
    };
    ChangeClothCanvasManager::AddTo(centre);
}
