#include "characters/clothes/Tailor.h"

#include "art/people/Somebody.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "creator/CharaLook.h"
#include "kit/figures/Figures.h"
#include "motion/sway/Swaying.h"

namespace {

// Those whom the player has made keep their colours, hair and glasses in everything.
art::Person In(std::optional<Cloth> cloth, const art::Wardrobe& wardrobe,
               const CharacterStatus& who, const art::Person& own) {
    if (const std::optional<int> chara = PlayedNumber(who.ID)) {
        CharaLook look = CharaLooks::Live()[size_t(*chara)];
        look.Worn = cloth ? int(*cloth) : CharaLook::kOwn;
        return Dressed(wardrobe, look, *chara, own);
    }
    return cloth ? art::InOutfit(wardrobe, own, OutfitOf(*cloth, who.Sex)) : own;
}

} // namespace

void AddWardrobe(Object& centre, Figures& figures) {
    centre.Add<CharacterBaseManager>().Make = [&figures](Object& body, const CharacterStatus& who,
                                                         const art::Person& own,
                                                         std::optional<Cloth> cloth) {
        const art::Person person = In(cloth, figures.wardrobe, who, own);
        figures.Build(body, person);
        LetHairSway(body);
        return person.outfit;
    };
    ChangeClothCanvasManager::AddTo(centre);
}
