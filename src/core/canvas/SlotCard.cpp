/*
 * Builds a row of toggles, one for each save slot, and fills each from a preview read at that
 * moment. A saved game shows its people and its day; otherwise the card has dashes with either the
 * word for an empty slot or the reason why it cannot be read. The preview is not kept, so cards
 * have to be built anew to show a later change.
 */
#include "core/canvas/SlotCard.h"

#include "core/canvas/NameLine.h"
#include "core/canvas/Portraits.h"
#include "core/canvas/Windows.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/settings/Settings.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

void AddPerson(Widget& to, const CharacterRecord& who, const CharaLooks::Five& looks) {
    Stack& row = to.Add<Stack>(Place{.size = {0, 0}}, 0, 8);
    row.Add<PortraitImage>(Place{.size = {42, 42}}, 21.0f).Show(who.ID, looks);
    Stack& lines = row.Add<Stack>(Place{.size = {0, 0}}, 1, 0);
    lines.Add<NameLine>(Place{.size = {0, 0}}, Localize::GetName(who), Ink{theme.small});
    lines.Add<NameLine>(Place{.size = {0, 0}}, InYen(who.Money), Ink{theme.small, theme.softInk});
}

void ShowGame(Widget& card, const SlotPreview& preview, int slot) {
    Stack& people = card.Add<Stack>(Place{kLeft, {58, 2}, {-70, 92}}, 1, 6);
    // The faces wear what this slot has stored, which may differ from the looks of the running
    // game.
    const CharaLooks::Five looks = CharaLooks::Of(slot);
    for (const CharacterRecord& who : preview.people) AddPerson(people, who, looks);
    // Days are stored from 0 and shown from 1.
    card.Add<Text>(Place{kBottomRight, {-16, 12}},
                   Localize::FindKey("slot.day", std::to_string(preview.day + 1)),
                   Ink{theme.small, theme.pink.bottom});
}

void ShowNoGame(Widget& card, const SlotPreview& preview) {
    const bool isUnreadable = preview.state == SlotPreview::State::Unreadable;
    // The flag turns into 1 or 0, the values that AddPerson gives to its lines and its row: a
    // reason goes below the dashes, the short word for empty beside them.
    Stack& lines = card.Add<Stack>(Place{kLeft, {58, 2}, {-80, kFit}}, isUnreadable, 0);
    const Place line{isUnreadable ? kTopLeft : kLeft, {}, {0, kFit}};
    lines.Add<Text>(line, "---", Ink{theme.title, theme.softInk}, 0.5f);
    lines.Add<Text>(line, isUnreadable ? preview.why : Localize::FindKey("slot.empty"),
                    Ink{theme.small, isUnreadable ? theme.red.edge : theme.softInk}, 0.5f);
}

void Fill(Widget& card, int slot) {
    card.name = "slot" + std::to_string(slot);
    card.Add<Text>(Place{kLeft, {20, 2}}, std::to_string(slot), Ink{40, theme.pink.bottom});
    const SlotPreview preview = PreviewOf(slot);
    if (preview.state == SlotPreview::State::Saved)
        ShowGame(card, preview, slot);
    else
        ShowNoGame(card, preview);
}

} // namespace

Group& AddSlotCards(Widget& to, Place place, int chosen, const std::function<void(int)>& onChoose) {
    Group& cards = to.Add<Group>(place, Settings::kSlots, 16);
    for (int slot = 0; slot < Settings::kSlots; ++slot) {
        // Copies onChoose and the slot, since the toggle calls this long after AddSlotCards has
        // returned. A card that is switched off stays silent, so one change of choice is reported
        // once.
        const auto onChange = [=](bool isOn) {
            if (isOn) PlayButtonSound(), onChoose(slot);
        };
        Fill(cards.Add<Toggle>(Place{.size = {0, 0}}, "", Icon::None, slot == chosen, onChange,
                               theme.chosen),
             slot);
    }
    return cards;
}
