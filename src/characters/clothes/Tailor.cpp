/*
 * Sets up the manager that dresses people and the window for choosing clothes. Both the wardrobe
 * pointer and the Make function refer to figures, which therefore has to outlive them.
 */
#include "characters/clothes/Tailor.h"

#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "characters/clothes/WearerView.h"
#include "kit/figures/Figures.h"
#include "motion/sway/Swaying.h"

void AddWardrobe(Object& centre, Figures& figures) {
    centre.Add<CharacterBaseManager>([&figures](CharacterBaseManager& made) {
        made.Wardrobe = &figures.wardrobe;
        made.Make = [&figures](Object& body, const art::Person& person) {
            figures.Build(body, person);
            LetFigureSway(body);
        };
    });
    ChangeClothCanvasManager::AddTo(centre).object->Add<WearerView>();
}
