/*
 * Fills a column of the studio with buttons for held expressions and for effects on a face, all of
 * which act on the character being edited at the moment of a click. The expression tiles share one
 * FacePictures and ask it for their picture in each Update; rows with words take the place of
 * tiles where a picture tells little. Each effect has a switch, with further rows that are active
 * while it is on. What is offered is decided while AddFaces runs, so another character or helmet
 * shows in the choice after the column is built anew.
 */
#include "editor/faces/FacePanel.h"

#include "characters/clothes/CharacterBaseManager.h"
#include "core/canvas/PictureTile.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/Rows.h"
#include "editor/faces/Effects.h"
#include "editor/faces/Expressions.h"
#include "editor/faces/FacePictures.h"

using namespace ui;

namespace {

constexpr float kRow = 252, kStep = 0.001f; // units of square tiles; metres on a face

// Looked up at each call and not kept, because the callbacks below outlive the moment in which
// they are made. Somebody has to be under edit: the pointer is not checked.
CharacterStatus& Who() { return *CanvasCharaEditManager::Instance()->EditCharaStatus; }

class FaceTile : public PictureTile {
public:
    // The expression is held by reference, here and in the click, so it has to outlive the tile.
    // Pass an element of the list that ExpressionsOf returns, not a copy.
    FaceTile(std::shared_ptr<FacePictures> pictures, const HeldExpression& expression)
        : PictureTile([&expression] { PlayButtonSound(), Express(Who(), expression); }),
          pictures_(std::move(pictures)), expression_(expression) {
        place.size.x = 0;
        name = expression.name;
        hint = Localize::FindKey(expression.name);
    }
    void Update(float) override {
        // Asked anew each time, so a tile also lets go when another tile or the reset changes the
        // face.
        isChosen_ = expression_.IsOn(Who());
        // Without the test, a tile that is not laid out yet would ask for a picture with a side of
        // 0.
        if (const Vec2 pixels = Pixels(); pixels.y > 1) // it has its place
            picture_ = pictures_->Find(Who(), expression_, pixels);
    }

private:
    std::shared_ptr<FacePictures> pictures_;
    const HeldExpression& expression_;
};

// Up and down, or nearer and farther.
struct MoveRow : Stepper {
    // The way says which number of the effect's move a step changes: with {1, 0}, one step forward
    // calls move with 0.001 and 0, one back with -0.001 and 0.
    MoveRow(const FaceEffect& effect, Icon back, Icon on, Vec2 way)
        : Stepper({.size = {0, studio::kRowHeight}}, Localize::FindKey("edit.position"),
                  [&effect, way](int step) {
                      const Vec2 by = way * (kStep * float(step));
                      effect.move(Who(), by.x, by.y);
                  }) {
        valueWidth = 8;
        less.icon = back;
        more.icon = on;
    }
};

// A switch, and below it what there is to say about an effect that is on.
class EffectRows : public Stack {
public:
    explicit EffectRows(const FaceEffect& effect)
        : Stack(Place{.size = {0, kFit}}, 1, 6), effect_(effect) {
        Add<studio::SwitchRow>(
            effect.name, [&effect] { return effect.isOn(Who()); },
            [&effect](bool on) { PlayButtonSound(), SetFaceEffect(Who(), effect, on); });
        // An effect that cannot be moved is left with its switch alone.
        if (!effect.move) return;
        Add<MoveRow>(effect, Icon::Down, Icon::Up, Vec2{1, 0});
        Add<MoveRow>(effect, Icon::Back, Icon::Next, Vec2{0, 1});
    }
    void Update(float) override {
        // Starts at 1 because child 0 is the switch, which has to stay to turn the effect on
        // again. The children are read each time, so a row that AddFaces appends later follows the
        // switch, too.
        for (size_t i = 1; i < Children().size(); ++i) Children()[i]->active = effect_.isOn(Who());
    }

private:
    const FaceEffect& effect_;
};

// An expression that names no shape suits every face.
bool CanShow(const HeldExpression& each) { return !each.needs || Who().HasShape(*each.needs); }

// Hair hides brows, and an everyday face looks like the next: their names say more.
void AddNamed(Widget& to, FacePart part) {
    Stack& names = to.Add<Stack>(Place{.size = {0, kFit}}, 2, 6);
    for (const HeldExpression& each : ExpressionsOf(part)) {
        // Brows pass the first test with all their expressions; eyes and mouth pass it with their
        // everyday face alone, as the others have tiles.
        if ((part != FacePart::Brows && !each.isReset) || !CanShow(each)) continue;
        names.Add<studio::PressRow>(each.name, Icon::None,
                                    [&each] { PlayButtonSound(), Express(Who(), each); });
    }
}

void AddExpressions(Widget& to) {
    // Shared by the tiles of both parts, so they use the same sitter and store of pictures. It
    // lives as long as a tile holds it.
    const auto pictures = std::make_shared<FacePictures>();
    constexpr std::pair<FacePart, int> kTiles[] = {{FacePart::Eyes, 4}, {FacePart::Mouth, 3}};
    for (const auto& [part, columns] : kTiles) {
        Stack& tiles = to.Add<Stack>(Place{.size = {0, kFit}}, columns, 6);
        // The height follows from the columns, to make tiles square: 252 / 4 = 63 units for eyes,
        // 252 / 3 = 84 for mouths.
        for (const HeldExpression& each : ExpressionsOf(part))
            if (!each.isReset && CanShow(each))
                tiles.Add<FaceTile>(pictures, each).place.size.y = kRow / float(columns);
        AddNamed(to, part);
    }
    AddNamed(to, FacePart::Brows);
    to.Add<studio::PressRow>("edit.ResetFacial", Icon::Close,
                             [] { PlayButtonSound(), ResetFacial(Who()); });
}

} // namespace

void AddFaces(Widget& to) {
    const bool isOpen = ShowsFace(*Who().object);                         // and not behind a helmet
    if (isOpen && Who().HasShape(ShapeKey::EyeSmile)) AddExpressions(to); // animals have but one
    // Effects are offered behind a helmet and to animals as well, unlike the expressions.
    for (const FaceEffect& effect : FaceEffects()) {
        EffectRows& rows = to.Add<EffectRows>(effect);
        // Compared as text, since equal literals need not share an address. The row goes into the
        // effect's own rows and so comes and goes with its switch; its value stays blank because
        // StepTears is told just a direction.
        if (std::string_view(effect.name) == "edit.SetTears")
            rows.Add<studio::StepsRow>(
                "edit.props.color", [] { return std::string(); },
                [](int step) { StepTears(Who(), step); });
    }
    to.Add<studio::PressRow>("edit.ResetFaceEffect", Icon::Close, [] {
        PlayButtonSound();
        Who().ResetFaceEffect();
    });
}
