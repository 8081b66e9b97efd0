/*
 * Builds what the creator offers to choose from: tiles with pictures, and color swatches. A tile
 * gets its thing from Offer, and on each Update asks for a picture of the stage's present look
 * with that thing put in, so it follows the other choices. A swatch asks whether it is chosen
 * whenever it is drawn. The device decides the palette's order when it is built.
 */
#include "creator/LookWidgets.h"

#include "core/canvas/Windows.h"
#include "creator/CharaMakeManager.h"
#include "engine/Game.h"
#include "engine/ui/Handler.h"
#include "engine/ui/Layers.h"
#include "persistence/texts/Localize.h"

#include <utility>

using namespace ui;

namespace {

bool IsForFingers() { return Game::Instance().layers.device == Device::Touch; }

constexpr int kHues = 8, kShades = 5; // of the palette

std::vector<int> PaletteByHue() {
    std::vector<int> numbers;
    for (const auto& [number, color] : Palette()) numbers.push_back(number);
    return numbers;
}

std::vector<int> PaletteByShade() {
    constexpr int kBetweenHues = 10, kFirstSingle = 76;
    std::vector<int> numbers = PaletteByHue();
    // Sorts by the last digit: 1, 11, 21 to 71 come first, then 2, 12 and so on. Being stable, the
    // sort keeps the hues in order within a shade. Singles all get 10, or 81 would land among the
    // darkest.
    std::ranges::stable_sort(numbers, {}, [](int number) {
        return number < kFirstSingle ? number % kBetweenHues : kBetweenHues;
    });
    return numbers;
}

} // namespace

std::string TitleOf(LookPart part, const LookOffer& offer) {
    return offer.name == "make.style" ? "" : NameOf(part, offer);
}

void LookTile::Offer(LookPart part, const LookOffer& offer) {
    part_ = part;
    number_ = offer.number;
    name = "offer" + std::to_string(number_);
    hint = TitleOf(part, offer);
    // A tile can be given another thing, and must not go on showing the last one.
    picture_ = {};
}

// Hoods, hats and masks would hide what is offered for the head.
CharaLook LookTile::Offered() const {
    const CharaMakeManager& stage = *CharaMakeManager::Instance();
    CharaLook look = stage.Look();
    if (part_ != LookPart::Cloth) {
        if (!stage.IsHeadFree()) look.ClothNum = CharaLook::kOwn;
        look.GlassesNum = look.MaskNum = look.HairAcceNum = 0;
    }
    // Comes after the clearing above, which would otherwise take off the very glasses or mask on
    // offer.
    look.Of(part_) = number_;
    look.Cname.clear();
    return look;
}

void LookTile::Update(float) {
    const CharaMakeManager& stage = *CharaMakeManager::Instance();
    isChosen_ = stage.Look().Of(part_) == number_;
    picture_ = pictures_.Find({part_, stage.CharaNum, Offered()}, Pixels());
}

Swatch::Swatch(Color color, std::function<bool()> isChosen, std::function<void()> onPress)
    : Button({.size = {0, IsForFingers() ? 46.f : 34.f}}, "", Icon::None, std::move(onPress)),
      isChosen_(std::move(isChosen)) {
    const auto face = Rgb(color);
    paint = {face, face, Rgb(art::Darker(color, 0.25f)), face};
}

void Swatch::Draw(Painter& p) {
    // The face ends 3 units early and the edge lies 3 lower, drawn first, so a strip of it shows
    // below.
    const Rect r = {area_.min, area_.max - Vec2{0, 3}};
    p.Box(r.Moved({0, 3}), 10, paint.edge);
    p.Box(r, 10, paint.top);
    p.Frame(r, 10, Faded(theme.white, 0.5f), 2);
    if (isChosen_()) p.Sign(Icon::Check, r.Center(), 24, theme.white, theme.outline);
}

void TurnArea::Drag(Vec2 at) {
    constexpr float kDegrees = 0.5f, kMost = 10; // a unit, and at once
    // The last place is kept even outside the third, so that a drag coming back in does not jump.
    // 12 units turn by 6 degrees; 30 would be 15 and are held to 10.
    const float way = at.x - std::exchange(last_, at.x);
    if (at.x < area_.Size().x / 3) onTurn_(std::clamp(way * kDegrees, -kMost, kMost));
}

void LeftThird::LayChildren() {
    // Narrowed before the children are laid, so that they share the third. The area must be set
    // anew before each call: 900 units become 300, and a second call would leave 100.
    area_.max.x = area_.min.x + area_.Size().x / 3;
    Widget::LayChildren();
}

void AddOwnColor(Widget& to, const std::function<void()>& reset) {
    Named("color.own", to.Add<Button>(Place{.size = {0, 40}}, Localize::FindKey("edit.color.own"),
                                      Icon::Close, [reset] { PlayButtonSound(), reset(); }));
}

Stack& AddPalette(Widget& to, const std::function<bool(int number)>& isChosen,
                  const std::function<void(int number)>& choose) {
    // The columns must match the order of the numbers below: 5 with the hues, 8 with the shades.
    Stack& colors = to.Add<Stack>(Place{.size = {0, kFit}}, IsForFingers() ? kShades : kHues, 5);
    for (const int number : IsForFingers() ? PaletteByHue() : PaletteByShade())
        colors
            .Add<Swatch>(
                PaletteColor(number), [=] { return isChosen(number); },
                [=] { PlayButtonSound(), choose(number); })
            .name = "color" + std::to_string(number);
    return colors;
}
