/*
 * Fills the panel that changes the colour, material, texture and words of the thing chosen in the
 * studio. The choice is read anew in each frame, and the panel is built again only when another
 * thing is chosen or the open page no longer suits it. One test decides which pages a thing has,
 * and building falls back to a page that suits, so the code behind a page can count on what it
 * needs. Colours, materials and texture values are read from the thing's look and written back
 * through the functions of ItemLook.
 */
#include "editor/materials/PaintPanel.h"

#include "core/canvas/Windows.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/ValueRow.h"
#include "editor/looks/ColorPanel.h"
#include "editor/materials/ItemLook.h"
#include "editor/props/PlacedProps.h"
#include "engine/ui/Lists.h"
#include "math/Numbers.h"
#include "persistence/texts/Localize.h"
#include "props/ItemSub.h"
#include "props/SignWords.h"

using namespace ui;
using namespace studio;

namespace {

// Null when the edited character has no marked thing, or when the marker has no object.
Object* Chosen() {
    const auto& studio = *CanvasCharaEditManager::Instance();
    const auto* marker = PlacedProps::Instance()->GetItemEquip(studio.EditChara.Get());
    return marker ? marker->object.Get() : nullptr;
}

SignWords* WordsOn(const Object& item) { return item.GetBelow<SignWords>(Among::All); }

// True when the colours lie less than 0.01 apart; alpha does not count. A difference of 0.009 in
// one channel gives 0.000081 and passes, the same in two channels gives 0.000162 and does not.
bool IsAbout(Vec4 one, Vec4 other) {
    const Vec3 away = one.Xyz() - other.Xyz();
    return Dot(away, away) < 1e-4f;
}

// A square of the material itself.
class MaterialTile : public Button {
public:
    // The press keeps a Ref and the type instead of the tile, and tests the Ref first, since the
    // thing may be gone by then.
    MaterialTile(const Ref<Object>& item, const PropsMateName& mate)
        : Button({.size = {0, 58}}, "", mate.type == PropsMateType::None ? Icon::Close : Icon::None,
                 [item, type = mate.type] {
                     PlayButtonSound();
                     if (item) ChangeMaterial(*item, type);
                 }),
          item_(item), type_(mate.type) {
        name = std::string("mate.") + mate.name;
        hint = Localize::FindKey(name);
    }

    void Draw(Painter& p) override {
        // A thing without a material has None here, so the tile with the cross is the one marked.
        const bool isWorn = item_ && LookOf(*item_).mateType == type_;
        DrawFace(p, isWorn ? theme.pink : theme.plain);
        // Asked for at each drawing, so the picture turns up by itself once it is painted. None
        // never gets one and keeps its cross.
        picture_ = PropsMaterials::Instance()->Find(type_);
        const Rect frame{area_.min + Vec2{4, 4}, area_.max - Vec2{4, 8}};
        if (picture_) p.Picture(picture_.get(), frame, theme.buttonRadius - 4);
        if (isWorn) p.Sign(Icon::Check, frame.Center(), 24, theme.white, theme.outline);
    }

private:
    const Ref<Object> item_;
    const PropsMateType type_;
    PropsMaterials::Picture picture_; // for as long as it is drawn
};

} // namespace

void PaintPanel::Frame() {
    const auto& studio = *CanvasCharaEditManager::Instance();
    if (!studio.IsOpen() || studio.OpenTab() != CanvasCharaEditManager::Tab::Items) return Close();
    Object* const chosen = Chosen();
    const bool isSame = chosen == item_.Get();
    item_ = chosen ? Ref(*chosen) : Ref<Object>();
    // A newly chosen sign opens at its words; other things keep the page that was open, if they
    // have it.
    if (!isSame && Has(Page::Words)) page_ = Page::Words;
    // Has is false for every page while nothing is chosen. Without the test of item_, the empty
    // panel would be built again in each frame.
    if (!isSame || (item_ && !Has(page_))) return Refresh();
    // The list of materials stays where it is.
    if (Widget* tab = Canvas().Find("edit.texture")) tab->active = Has(Page::Texture);
}

void PaintPanel::Enabled() {
    // Painting starts in the background now, ahead of the page that shows the pictures.
    PropsMaterials::Instance()->Prepare();
    Canvas().focus = {};
    Frame(); // before the keys look for something to begin on
}

bool PaintPanel::IsCovered() const { return item_ && LookOf(*item_).MateChanged; }

bool PaintPanel::Has(Page page) const {
    if (!item_) return false;
    switch (page) {
    case Page::Words:
        return WordsOn(*item_);
    case Page::Color:
        return true;
    case Page::Material:
        return PlacedProps::Instance()->itemParentType == ItemParentType::Props &&
               CanChangeMaterial(*item_);
    case Page::Texture:
        return IsCovered();
    }
    return false;
}

void PaintPanel::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Window;
    canvas.isBeside = true;
    canvas.onBack = [this] { PlayButtonSound(), Close(); };
    const std::string title = item_ ? PlacedProps::RecordOf(*item_).Name : "edit.props.color";
    Stack& panel = AddPanel(canvas, 0, title.c_str(), Icon::Palette, theme.blue);
    // With nothing chosen this ends at Color, which is then left empty. Material, Texture and
    // Words stay open only if Has allows them, so item_ is set whenever they are filled.
    if (!Has(page_)) page_ = Has(Page::Words) ? Page::Words : Page::Color;
    AddPages(panel);
    Stack& below = panel.Add<Stack>(Place{.size = {0, 376}}, 1, 6);
    if (item_ && page_ == Page::Color) AddColor(below);
    if (page_ == Page::Material) AddMaterials(below);
    if (page_ == Page::Texture) AddTexture(below);
    if (page_ == Page::Words) AddWords(below);
    Named("paint.done", panel.Add<Button>(
                            Place{.size = {0, 44}}, Localize::FindKey("close"), Icon::Check,
                            [this] { PlayButtonSound(), Close(); }, theme.pink));
}

void PaintPanel::AddPages(Widget& to) {
    constexpr std::pair<Page, const char*> pages[] = {{Page::Words, "edit.words"},
                                                      {Page::Color, "edit.props.color"},
                                                      {Page::Material, "edit.props.material"},
                                                      {Page::Texture, "edit.texture"}};
    Group& tabs = to.Add<Group>(Place{.size = {0, 42}}, 0, 6);
    for (const auto& [page, text] : pages) {
        // The texture tab is there even when it cannot be used, so that Frame can switch it on in
        // place once a material is put on.
        if (!Has(page) && page != Page::Texture) continue; // that comes with a material
        const auto turn = [this, page = page](bool on) {
            // page_ has to change before Refresh, because Build reads it. A tab that is turned off
            // does nothing.
            if (on) PlayButtonSound(), page_ = page, Refresh();
        };
        Toggle& tab = tabs.Add<Toggle>(Place{.size = {0, 0}}, Localize::FindKey(text), Icon::None,
                                       page == page_, turn);
        // Frame finds the texture tab by this name.
        tab.name = text;
        tab.active = Has(page);
    }
}

void PaintPanel::AddColor(Widget& to) const {
    // A copy, so that the functions below hold the thing itself and not the panel.
    const Ref<Object> item = item_;
    const auto colorOf = [](int number) { return Vec4{Channels(PaletteColor(number)), 1}; };
    Scroll& scroll = to.Add<Scroll>(Place{.size = {0, 0}});
    AddColors(scroll.Add<Stack>(Place{.size = {-12, kFit}}),
              {.isChosen =
                   [=](int number) {
                       // A thing without a colour of its own reports white, so without the first
                       // test a white swatch would look chosen.
                       return item && HasChangedItemColor(*item) &&
                              IsAbout(GetItemColor(*item), colorOf(number));
                   },
               .choose =
                   [=](int number) {
                       if (item) SetItemColor(*item, colorOf(number));
                   },
               .reset =
                   [=] {
                       if (item) ResetItemColor(*item);
                   },
               .onClose = {}});
}

void PaintPanel::AddMaterials(Widget& to) const {
    Stack& tiles =
        to.Add<Scroll>(Place{.size = {0, 0}}).Add<Stack>(Place{.size = {-12, kFit}}, 4, 6);
    for (const PropsMateName& mate : PropsMateNames()) tiles.Add<MaterialTile>(item_, mate);
    AddHint(to); // its name
}

void PaintPanel::AddTexture(Widget& to) {
    using Change = void (*)(Object&, Vec2, bool);
    // way is 1 on each axis the row moves and 0 on the other. The functions made for a row take
    // copies of these arguments, because they run after this call has ended.
    const auto add = [&](const char* text, const char* axis, Vec2 way, Vec2 ItemLook::*value,
                         Change change, float own) {
        const auto now = [item = item_, value] { return item ? LookOf(*item).*value : Vec2(); };
        // bigSteps_ is read at the press, so the switch below works at once. One small step down
        // on the X row adds (-0.1, 0).
        const auto step = [=, this](int sign) {
            if (item_) change(*item_, way * (float(sign) * (bigSteps_ ? 1 : 0.1f)), true);
        };
        // Only the row's own axes go back. With a repeat of (3, 2), the X row makes (0, 2) + (1,
        // 0) = (1, 2), and the X + Y row makes (1, 1).
        const auto reset = [=, this] {
            if (item_) change(*item_, now() * (Vec2{1} - way) + way * own, false);
        };
        // The row for both axes shows X alone, even if Y differs.
        AddValue(to, {.text = text,
                      .axis = axis,
                      .value = [=] { return TextOf(Rounded(way.x != 0 ? now().x : now().y, 2)); },
                      .step = step,
                      .reset = reset});
    };
    AddHeading(to, "edit.props.texture");
    add("edit.props.texture", "X + Y", {1, 1}, &ItemLook::mateUV, ChangeMaterialUV, 1);
    add("edit.props.texture", "X", {1, 0}, &ItemLook::mateUV, ChangeMaterialUV, 1);
    add("edit.props.texture", "Y", {0, 1}, &ItemLook::mateUV, ChangeMaterialUV, 1);
    AddHeading(to, "edit.props.textureMove");
    add("edit.props.textureMove", "X", {1, 0}, &ItemLook::mateOffset, ChangeMaterialUVoffset, 0);
    add("edit.props.textureMove", "Y", {0, 1}, &ItemLook::mateOffset, ChangeMaterialUVoffset, 0);
    to.Add<SwitchRow>(
        "edit.props.fast", [this] { return bigSteps_; }, [this](bool on) { bigSteps_ = on; });
}

void PaintPanel::AddWords(Widget& to) const {
    // Needs a chosen thing with words on it; Build comes here only after Has(Page::Words) was
    // true.
    SignWords& sign = *WordsOn(*item_);
    TextField& field = to.Add<TextField>(Place{.size = {0, 50}}, sign.Text());
    field.name = "edit.props.text";
    field.longest = SignWords::kMost;
    field.onChange = [&field, words = Ref(sign)] {
        if (!words) return;
        // Write sets text and outline together, so the outline is handed back as it is.
        words->Write(field.text, words->HasOutline());
        PlacedProps::Instance()->Changed();
    };
    to.Add<SwitchRow>(
        "edit.props.outline", [words = Ref(sign)] { return words && words->HasOutline(); },
        [words = Ref(sign)](bool on) {
            PlayButtonSound();
            if (words) words->Write(words->Text(), on);
        });
}
