/*
 * Builds the creator's window and turns what the player presses into calls on CharaMakeManager,
 * which keeps the look and the figure. Show is the hub: it sets the category and rebuilds offers
 * and colours from what the stage says at that moment. Choosing something changes the look first
 * and then redraws the parts of the window that depend on it. Both ways out go through Save, which
 * holds the player back until the looks are written or they agree to leave without.
 */
#include "creator/CharaMakeCanvasManager.h"

#include "characters/Names.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakuManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "core/start/NewGame.h"
#include "core/television/BannerAdManager.h"
#include "creator/CharaMakeManager.h"
#include "creator/LookPictures.h"
#include "creator/LookWidgets.h"
#include "engine/Game.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Lists.h"
#include "persistence/saves/SaveNews.h"
#include "persistence/saves/SlotPreview.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

// Tabs stand in this order. ShowOffers looks its row up by part and uses the result unchecked, so
// a new LookPart that gets shown needs a row here.
constexpr struct Category {
    LookPart part;
    const char* text;
    Icon icon;
} kCategories[] = {
    {LookPart::Cloth, "make.Cloth", Icon::Clothes},     {LookPart::Hair, "make.Hair", Icon::Hair},
    {LookPart::Face, "make.Face", Icon::Face},          {LookPart::Eye, "make.Eye", Icon::Eye},
    {LookPart::Glasses, "make.Glasses", Icon::Glasses}, {LookPart::Mask, "make.Mask", Icon::Mask},
    {LookPart::HairAcce, "make.HairAcce", Icon::Ribbon}};

// From the right edge. They leave the left third of the window to the figure.
constexpr float kEdge = 16, kColumn = 318, kOffers = 384, kTabs = 96, kBetween = 12;
// ShowOffers also divides by it to find the row of the thing worn, so list and division must use
// the same number.
constexpr int kOffersInRow = 3;

// The manager must be there before the window is built, since the instance is used unchecked.
CharaMakeManager& Stage() { return *CharaMakeManager::Instance(); }

} // namespace

// NewGame goes onto the parent because StartPlaying looks for it above its own object.
CharaMakeCanvasManager& CharaMakeCanvasManager::AddTo(Object& parent) {
    NewGame& game = NewGame::AddTo(parent);
    CharaMakeCanvasManager& creator = CanvasOf::AddTo(parent);
    // A new game saves the looks first. Passing StartPlaying as the way out means that, after a
    // refusal, leaving unsaved starts from that button again.
    game.Prepare = [&creator] { return creator.Save(&CharaMakeCanvasManager::StartPlaying); };
    creator.Open();
    return creator;
}

// Show comes last: it fills offers_ and colors_, which AddColumn makes, and its tiles need
// pictures_. The pictures go through PersonIn, so they show whoever is being dressed when they are
// drawn.
void CharaMakeCanvasManager::Build(ui::Canvas& canvas) {
    pictures_ = std::make_shared<LookPictures>(
        Stage().Wardrobe(), [](const auto& wish) { return Stage().PersonIn(wish.look); });
    canvas.isModal = true;
    canvas.dim = 0;
    AddTurning(canvas);
    AddCategories(canvas);
    AddColumn(canvas);
    Show(part_);
}

void CharaMakeCanvasManager::AddTurning(ui::Canvas& canvas) {
    constexpr float kByButton = 45, kByStick = 150; // degrees, and those a second
    canvas.onLook = [](Vec2 way) { Stage().Turn(-way.x * kByStick); };
    canvas.Add<TurnArea>([](float degrees) { Stage().Turn(-degrees); });
    // side is -1 or 1 and serves both place and direction: the left button sits 110 to the left
    // and turns by +45 degrees, the right one 110 to the right and turns by -45.
    const auto addButton = [&](const char* name, Icon icon, float side) {
        LeftThird& third = canvas.Add<LeftThird>();
        Button& button = third.Add<Button>(Place{kBottom, {side * 110, 24}, {56, 56}}, "", icon,
                                           [=] { Stage().Turn(side * -kByButton); });
        button.name = name;
    };
    addButton("turn.left", Icon::Back, -1);
    addButton("turn.right", Icon::Next, 1);
}

void CharaMakeCanvasManager::AddCategories(ui::Canvas& canvas) {
    // The widths of what lies to the right of the tabs: 16 + 318 + 12 + 384 + 12 = 742 from the
    // right edge.
    const float aside = kEdge + kColumn + kBetween + kOffers + kBetween;
    Group& tabs = canvas.Add<Group>(Place{kTopRight, {-aside, -20}, {kTabs, -40}}, 1, 8);
    for (const Category& category : kCategories) {
        // The toggle that goes out is told as well, with false; reacting to it would show the
        // category just left.
        const auto show = [this, part = category.part](bool isOn) {
            if (isOn) PlayButtonSound(), Show(part);
        };
        Toggle& tab = tabs.Add<Toggle>(Place{.size = {0, 0}}, Localize::FindKey(category.text),
                                       category.icon, category.part == part_, show);
        tab.isTile = true;
        tab.name = category.text;
    }
    canvas.focus = *tabs.Chosen();
    // The focus moves along with the chosen tab, or it would stay on one whose offers are no
    // longer shown.
    canvas.onTurn = [&canvas, &tabs](int steps) {
        tabs.Turn(steps);
        canvas.focus = *tabs.Chosen();
    };
    // The name and the colours are inside a Panel too, so back leads from them to the tab. Tabs
    // and ways out are not, and from there, or without any focus, it leads to the title.
    canvas.onBack = [this, &canvas, &tabs] { // from what a category offers to the category first
        if (!canvas.focus || !canvas.focus->Within<Panel>()) return ReturnToTitle();
        PlayButtonSound();
        canvas.focus = *tabs.Chosen();
    };
}

void CharaMakeCanvasManager::AddColumn(ui::Canvas& canvas) {
    // An empty frame, 16 + 318 + 12 = 346 from the edge; ShowOffers clears and refills it for each
    // category.
    offers_ =
        canvas.Add<Widget>(Place{kTopRight, {-(kEdge + kColumn + kBetween), -36}, {kOffers, -56}});
    Stack& column = canvas.Add<Stack>(Place{kTopRight, {-kEdge, -36}, {kColumn, -56}});
    Panel& panel = column.Add<Widget>(Place{.size = {0, 0}})
                       .Add<Panel>(Place{kTop, {}, {0, kFit}}, Localize::FindKey("make.name"),
                                   Icon::Pencil, theme.blue);
    name_ = panel.Add<TextField>(Place{.size = {0, 50}}, Stage().Name(),
                                 Localize::FindKey("make.name.hint"));
    name_->name = "name";
    name_->longest = kLongestName;
    // What AsName makes of the text goes back into the field as well as into the look, so that
    // both hold the same name.
    name_->onChange = [this] { Stage().SetName(name_->text = AsName(name_->text)); };
    colors_ = panel.Add<Stack>(Place{.size = {0, kFit}});
    AddWaysOut(column);
}

void CharaMakeCanvasManager::AddWaysOut(Widget& column) {
    Stack& ways = column.Add<Stack>(Place{.size = {0, kFit}});
    BannerAdManager::Instance()->RequestBanner(ways, {.size = {0, 84}});
    // Returns the button itself, so that the start button can be painted and enlarged afterwards.
    const auto add = [&](const char* key, Icon icon, const Paint& accent, Action onPress) -> auto& {
        Button& button = ways.Add<Button>(Place{.size = {0, 50}}, Localize::FindKey(key), icon,
                                          std::move(onPress));
        button.name = key;
        button.accent = accent;
        return button;
    };
    add("make.Gender", Icon::Switch, theme.green, [this] { ChangeGender(); });
    add("make.title", Icon::Door, theme.purple, [this] { ReturnToTitle(); });
    Button& start = add("make.start", Icon::Play, theme.pink, [this] { StartPlaying(); });
    start.paint = theme.pink;
    start.place.size.y = 62;
}

// part_ has to be set first, as the functions below read it instead of taking it as an argument.
void CharaMakeCanvasManager::Show(LookPart part) {
    part_ = part;
    if (part == LookPart::Cloth)
        Stage().CameraTargetToBody();
    else
        Stage().CameraTargetToFace();
    ShowOffers();
    ShowColors();
}

void CharaMakeCanvasManager::ShowOffers() {
    const Category& category = *std::ranges::find(kCategories, part_, &Category::part);
    // The list is a static one that lives as long as the program, which is why tiles and text may
    // keep references into it.
    const std::vector<LookOffer>& offers = OffersOf(part_, Stage().CharaNum);
    offers_->Clear();
    Panel& panel =
        offers_->Add<Panel>(Place{.size = {0, 0}}, Localize::FindKey(category.text), category.icon);
    const auto addTile = [this](Widget& to) { to.Add<LookTile>(*pictures_); };
    const auto fill = [this, &offers](Widget& row, int item) {
        const LookOffer& offer = offers[size_t(item)];
        auto& tile = static_cast<LookTile&>(row);
        tile.Offer(part_, offer);
        tile.onPress = [this, &offer] { Choose(offer); };
    };
    List& list = panel.Add<List>(Place{.size = {-12, 0}}, part_ == LookPart::Cloth ? 162.f : 116.f,
                                 kOffersInRow, addTile, fill);
    list.SetCount(int(offers.size()));
    // With three in a row, the offer at index 7 is in row 7 / 3 = 2. When the look has a number
    // that is not on offer, as with the cast's own, the list stays at its top.
    const auto worn = std::ranges::find(offers, Stage().Look().Of(part_), &LookOffer::number);
    if (worn != offers.end()) list.RevealRow(int(worn - offers.begin()) / kOffersInRow);
    // What the player looks at, or else what the figure wears.
    panel.Add<LiveText>(
        Place{.size = {0, 26}},
        [this, &offers] {
            const std::string& seen = Game::Instance().layers.hint;
            // Looked up afresh each time, because Choose changes what is worn without rebuilding
            // this panel. With no hint and nothing found, the text is empty.
            const auto worn =
                std::ranges::find(offers, Stage().Look().Of(part_), &LookOffer::number);
            return !seen.empty() || worn == offers.end() ? seen : TitleOf(part_, *worn);
        },
        Ink{theme.body}, 0.5f);
    // Made anew with the panel, since clearing offers_ took the former one away; ShowAbilities
    // must not run before this.
    abilities_ = panel.Add<Stack>(Place{.size = {0, kFit}});
    ShowAbilities();
}

void CharaMakeCanvasManager::ShowColors() {
    // The thing shown now may have fewer colours than the last, so an old slot could point past
    // them.
    slot_ = 0;
    colors_->Clear();
    const size_t count = Stage().ColorsOf(part_);
    // The stack and the panel around it change together: with colours both stretch, without any
    // both fit their contents.
    for (Widget* sheet : {colors_.Get(), static_cast<Widget*>(colors_->Within<Panel>())})
        sheet->place.size.y = count ? 0 : kFit; // the palette takes all the room that there is
    if (count == 1)
        colors_->Add<Text>(Place{.size = {0, kFit}}, Localize::FindKey("make.Color"),
                           Ink{theme.small, theme.softInk});
    if (count > 1) {
        Group& slots = colors_->Add<Group>(Place{.size = {0, 44}}, 0);
        // A look keeps two colours for each outfit, hence two toggles.
        for (const size_t slot : {0, 1}) {
            const char* const key = slot ? "make.Color2" : "make.Color";
            const auto choose = [this, slot](bool isOn) {
                // The palette needs no rebuilding here, as its callbacks read slot_ when they are
                // called.
                if (isOn) PlayButtonSound(), slot_ = slot;
            };
            slots
                .Add<Toggle>(Place{.size = {0, 0}}, Localize::FindKey(key), Icon::None, !slot,
                             choose, theme.blue)
                .name = key;
        }
    }
    if (count) {
        Stack& palette =
            colors_->Add<Scroll>(Place{.size = {0, 0}}).Add<Stack>(Place{.size = {-12, kFit}});
        AddOwnColor(palette, [this] { Stage().ChangeColor(part_, slot_, CharaLook::kOwn); });
        // The first callback tells which colour is the present one, the second sets it. Pressing
        // the present colour again makes ChangeColor go back to the thing's own.
        AddPalette(
            palette, [this](int number) { return Stage().ColorOf(part_, slot_) == number; },
            [this](int number) { Stage().ChangeColor(part_, slot_, number); });
    }
    // Clothes with patterns report no colours, so this button stands in place of the palette.
    if (part_ == LookPart::Cloth && Stage().Patterns()) {
        Button& pattern =
            colors_->Add<Button>(Place{.size = {0, 50}}, Localize::FindKey("make.Pattern"),
                                 Icon::Blossom, [this] { NextPattern(); });
        pattern.name = "make.Pattern";
        pattern.accent = theme.purple;
    }
}

void CharaMakeCanvasManager::ShowAbilities() {
    const auto abilities =
        part_ == LookPart::Cloth ? AbilitiesOf(Stage().Look()) : std::vector<std::string>();
    abilities_->Clear();
    // For other parts, and for clothes without abilities, the list is empty and the stack is
    // switched off.
    abilities_->active = !abilities.empty();
    for (const std::string& ability : abilities)
        abilities_->Add<Text>(Place{.size = {0, kFit}},
                              AsText(Icon::Sparkle) + " " + Localize::FindKey(ability),
                              Ink{theme.small, theme.green.edge}, 0.5f);
}

void CharaMakeCanvasManager::Choose(const LookOffer& offer) {
    if (Stage().Change(part_, offer.number)) {
        PlayButtonSound();
    } else {
        PlayButtonSoundBu();
        CanvasSystemMassageManager::Instance()->Show(Localize::FindKey("Can not equip"), 2);
    }
    // Needed after a refusal too: Change may then have taken off what was worn on that part, and
    // its colours go with it.
    ShowColors();
    ShowAbilities();
}

void CharaMakeCanvasManager::NextPattern() {
    PlayButtonSound();
    Stage().ClothUVOffsetSet();
}

void CharaMakeCanvasManager::ChangeGender() {
    PlayButtonSound();
    Stage().ChangeGender();
    // Each of the two has a name of their own, so it is read after the stage has switched. Show
    // then fetches the offers for the new one.
    name_->text = Stage().Name();
    Show(part_);
}

bool CharaMakeCanvasManager::Save(WayOut way) {
    LoadGameManager::Instance()->Designed = Stage().CharaNum;
    if (CharaLooks::Save(SettingManager::Chosen().Slot) || leavesUnsaved_) return true;
    // barred_ remembers the way that failed last. The first failure only gives notice; the same
    // way failing again brings the question. Start, title, title asks at the third press, while
    // start, title, start gives three notices, because the way changed each time.
    if (std::exchange(barred_, way) != way)
        SaveNews::NotSaved();
    else
        ShowSentakusi(*this, "make.unsaved?",
                      {{"取消"}, {"确认", &CharaMakeCanvasManager::LeaveUnsaved}});
    return false;
}

void CharaMakeCanvasManager::LeaveUnsaved() {
    // Set before the way is taken again, since that way calls Save once more and would be held
    // back again.
    leavesUnsaved_ = true;
    (this->*barred_)();
}

// Looks that are new are no reason to lose a game.
void CharaMakeCanvasManager::StartPlaying() {
    // Without a saved game NewGame takes over and saves through Prepare, so nothing is saved here.
    // With one, the looks are saved and that game goes on.
    const bool isGame = PreviewOf(SettingManager::Chosen().Slot).state == SlotPreview::State::Saved;
    if (!isGame) return object->GetAbove<NewGame>()->Ask();
    if (Save(&CharaMakeCanvasManager::StartPlaying)) ContinueGame(0.5f);
}

void CharaMakeCanvasManager::ReturnToTitle() {
    PlayButtonSoundEnter();
    if (Save(&CharaMakeCanvasManager::ReturnToTitle))
        FadeManager::Instance()->LoadScene("Title", 0.5f);
}
