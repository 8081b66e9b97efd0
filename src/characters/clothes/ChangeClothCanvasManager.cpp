/*
 * Shows a window with the clothes that suit the wearer, and puts on what is picked. Show notes the
 * wearer and asks the question; Build then fills the window from the table of offers, filtered by
 * sex and age. Who the wearer is also decides how a button works: the player's act at once, a
 * partner's go through Choose. Frame keeps the reset button up to date.
 */
#include "characters/clothes/ChangeClothCanvasManager.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "characters/clothes/WearerView.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/canvas/Windows.h"
#include "engine/Table.h"
#include "engine/ui/Lists.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kRow = 50, kRows = 6.5f; // half a row shows that there are more

std::string ClothesFor(const CharacterStatus& who) {
    const bool isMale = who.Sex == 0;
    if (!HasOtherClothes(*who.object)) return "";
    if (isChild(*who.object)) return isMale ? "boy" : "girl";
    return isMale ? "man" : "woman";
}

} // namespace

const std::vector<ChangeClothCanvasManager::Offer>& ChangeClothCanvasManager::Offers() {
    // Read once, at the first call, and kept from then on.
    static const std::vector<Offer> offers = [] {
        std::vector<Offer> all;
        const Table table = ReadTable("changing-room.tsv");
        // Rows whose cloth is unknown are dropped here, which is why Build may take the value of
        // ClothNamed without asking.
        for (const Table::Row& row : table.Rows())
            if (row.Find("cloth", ClothNamed))
                all.push_back({row.Text("for"), row.Text("cloth"), row.Text("name")});
        return all;
    }();
    return offers;
}

void ChangeClothCanvasManager::Show(CharacterStatus& wearer, const BoundCall<>& ifClosed) {
    // Set before the question is asked, since Build shows nothing without a wearer and the buttons
    // depend on who it is.
    wearer_ = wearer;
    Ask(ifClosed);
    if (NowPlayer()) object->Get<WearerView>()->Show(*wearer.object);
}

bool ChangeClothCanvasManager::NowPlayer() const { return wearer_ == System().m_CharacterStatus; }

// At the side: who changes is to be seen.
void ChangeClothCanvasManager::Build(ui::Canvas& canvas) {
    if (!wearer_) return;
    canvas.dim = 0;
    Stack& content = AddWindow(canvas, CanvasOrder::Window, {kBottomRight, {-40, 44}, {440, kFit}},
                               Localize::FindKey("clothes.title"), Icon::Clothes, ChooseNone);
    ResetButton = AddButton(content, Localize::FindKey("clothes.reset"),
                            &ChangeClothCanvasManager::ResetCloth);
    ResetButton->name = "clothes.reset";
    AddButton(content, Localize::FindKey("clothes.mask"), &ChangeClothCanvasManager::ChangeMask)
        .name = "clothes.mask";
    const std::string whose = ClothesFor(*wearer_);
    // Counted before anything is added, because the number decides what the buttons are put into.
    // Six offers stand in a plain column; from seven on they scroll in a view of 6.5 rows.
    const auto count = std::ranges::count(Offers(), whose, &Offer::whose);
    Widget& column = float(count) > kRows
                         ? content.Add<Scroll>(Place{.size = {-12, kRows * (kRow + theme.gap)}})
                         : content.Add<Widget>(Place{.size = {0, kFit}});
    Stack& clothes = column.Add<Stack>(Place{.size = {0, kFit}});
    for (const Offer& offer : Offers())
        if (offer.whose == whose)
            AddButton(clothes, Localize::FindCloth(offer.name),
                      &ChangeClothCanvasManager::ChangeCloth, ClothNamed(offer.cloth).value())
                .name = offer.cloth;
}

Button& ChangeClothCanvasManager::AddButton(Widget& to, const std::string& label,
                                            void (ChangeClothCanvasManager::*act)(Cloth),
                                            Cloth cloth) {
    // Captures act and cloth by value, as the button is pressed long after AddButton has returned.
    const auto wear = [this, act, cloth] { PlayButtonSoundEnter(), (this->*act)(cloth); };
    return to.Add<Button>(Place{.size = {0, kRow}}, label, Icon::None,
                          NowPlayer() ? Action(wear) : Choose(act, cloth));
}

void ChangeClothCanvasManager::Frame() {
    const auto* mind = wearer_ ? wearer_->object->Get<CharacterAI>() : nullptr;
    // Asked anew in each frame, because a change of clothes while the window is open can alter the
    // answer. Without a mind the button cannot be used, so ResetCloth may follow it unchecked.
    if (ResetButton) ResetButton->usable = mind && mind->CanResetCloth();
}

// The unused Cloth gives it the signature that AddButton expects, as with ChangeMask.
void ChangeClothCanvasManager::ResetCloth(Cloth) {
    wearer_->object->Get<CharacterAI>()->ResetCloth(false);
    if (NowPlayer()) System().cameras->SeeFace();
}

void ChangeClothCanvasManager::ChangeMask(Cloth) {
    CharacterBaseManager::Instance()->ChangeMask(*wearer_->object);
    if (NowPlayer()) System().cameras->SeeFace();
}

void ChangeClothCanvasManager::ChangeCloth(Cloth cloth) {
    wearer_->object->Get<CharacterAI>()->ChangeCloth(cloth, false);
    // The camera turns to the face only if it is the player who has changed.
    if (NowPlayer()) System().cameras->SeeFace();
}
