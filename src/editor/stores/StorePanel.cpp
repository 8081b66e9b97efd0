/*
 * Builds the controls for the props' stores: a stepper for the number, and two buttons that save
 * to or load from the chosen store. The number lives in PropsStores, so a step changes it there
 * first, and show then copies it into the stepper and both labels.
 */
#include "editor/stores/StorePanel.h"

#include "core/canvas/Windows.h"
#include "editor/stores/PropsStores.h"
#include "engine/ui/Stepper.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void AddStores(Widget& to) {
    PropsStores& stores = *PropsStores::Instance();
    Stepper& number =
        to.Add<Stepper>(Place{.size = {0, 40}}, Localize::FindKey("edit.store"), nullptr);
    number.name = "edit.store";
    number.valueWidth = 46;
    Stack& row = to.Add<Stack>(Place{.size = {0, 48}}, 0, 6);
    const auto add = [&](const char* name, Icon icon, bool saves) -> Button& {
        Button& button = row.Add<Button>(Place{.size = {0, 0}}, "", icon, [&stores, saves] {
            PlayButtonSoundEnter();
            stores.ItemPropsSaveLoad(saves);
        });
        button.name = name;
        return button;
    };
    Button &save = add("store.save", Icon::Save, true),
           &load = add("store.load", Icon::Paste, false);
    to.Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("(All reset)"),
                 Ink{theme.small, theme.softInk}, 1);
    // The captured references name the widgets and the manager, not locals, so the copy kept in
    // onStep works after this function has returned, as long as those widgets exist.
    const auto show = [&number, &save, &load, &stores] {
        number.value = std::to_string(stores.SaveSlotNum);
        save.label = Localize::FindKey("Save ") + number.value;
        load.label = Localize::FindKey("Load ") + number.value;
    };
    show();
    number.onStep = [show, &stores](int way) {
        PlayButtonSound();
        stores.ItemPropsSaveSlotChange(way > 0);
        show();
    };
}
