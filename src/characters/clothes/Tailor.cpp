#include "characters/clothes/Tailor.h"

#include "art/people/Somebody.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "kit/figures/Figures.h"
#include "motion/sway/Swaying.h"

void AddWardrobe(Object& centre, Figures& figures) {
    centre.Add<CharacterBaseManager>().Make = [&figures](Object& body, const art::Person& who,
                                                         const std::string& outfit) {
        figures.Build(body, art::InOutfit(figures.wardrobe, who, outfit));
        LetHairSway(body);
    };
    ChangeClothCanvasManager::AddTo(centre);
}
