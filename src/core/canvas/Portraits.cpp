/*
 * Paints faces on background threads and keeps them by person and look, so that the same pair is
 * not painted twice. Find and Soon both go through PaintingOf, which starts a painting at the
 * first request; Find waits for it, while Soon answers null until it is ready. PortraitImage asks
 * Soon in its updates until it has a picture. Paint goes past the store and works at once, for
 * people without a number.
 */
#include "core/canvas/Portraits.h"

#include "art/people/Portrait.h"
#include "characters/Cast.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "engine/Game.h"
#include "engine/objects/World.h"

namespace {

constexpr int kSide = 120; // pixels: with many more, small faces would be grainy
constexpr Color kGrounds[] = {0xA9D6F5, 0xB9E4AE, 0xFFE29A, 0xFFC4D4, 0xD3C3F3};

art::Figure Smiling(art::Person who, const art::Wardrobe& wardrobe) {
    who.mood.face[art::MouthSmile] = 60;
    return art::BuildFigure(wardrobe, who);
}

// Three numbers in a row share a ground: 3, 4 and 5 get the second, and 15 begins again with the
// first.
Portraits::Picture Painted(const art::Figure& figure, int id) {
    auto picture = std::make_shared<TextureData>();
    picture->width = picture->height = kSide;
    picture->rgba =
        art::PaintPortrait(figure, kSide, kGrounds[size_t(id / 3) % std::size(kGrounds)]);
    return picture;
}

} // namespace

void Portraits::Add(const Cast& cast, const art::Wardrobe& wardrobe) {
    World& world = Game::Instance().world;
    Object& object = world.Add("Portraits");
    world.KeepThroughScenes(object);
    auto& portraits = object.Add<Portraits>();
    portraits.cast_ = &cast;
    portraits.wardrobe_ = &wardrobe;
}

std::optional<art::Person> Portraits::Sitter(int id, const CharaLooks::Five& five) const {
    const auto& all = cast_->All();
    const auto who = std::ranges::find(all, id, [](auto& one) { return one.record.ID; });
    if (id < 0 || who == all.end()) return {};
    return LooksOf(*wardrobe_, *who, five);
}

// Played characters are kept under their look in the five, so new clothes lead to a new painting;
// others have a single entry under the default look. The reference stays valid while faces are
// added, as map nodes do not move.
const Portraits::Painting& Portraits::PaintingOf(int id, const CharaLooks::Five& five) {
    const std::optional<int> chara = PlayedNumber(id);
    const auto [known, isNew] =
        painted_[id].try_emplace(chara ? five[size_t(*chara)] : CharaLook());
    // The figure is built here, on the caller's thread, and only the painting runs in the
    // background. Without a sitter the empty future stays in the map, so later requests get none
    // without another search.
    if (isNew)
        if (const auto sitter = Sitter(id, five))
            known->second =
                std::async(std::launch::async, [figure = Smiling(*sitter, *wardrobe_), id] {
                    return Painted(figure, id);
                }).share();
    return known->second;
}

Portraits::Picture Portraits::Find(int id, const CharaLooks::Five& five) {
    const Painting& painting = PaintingOf(id, five);
    return painting.valid() ? painting.get() : nullptr;
}

Portraits::Picture Portraits::Soon(int id, const CharaLooks::Five& five) {
    const Painting& painting = PaintingOf(id, five);
    const bool isDry =
        painting.valid() && painting.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    return isDry ? painting.get() : nullptr;
}

Portraits::Picture Portraits::Paint(const art::Person& who) const {
    return Painted(Smiling(who, *wardrobe_), 0);
}

std::shared_ptr<const TextureData> PortraitOf(const CharacterStatus& who) {
    if (who.ID != CharacterRecord::kNobody) return PortraitOf(who.ID);
    const auto* portraits = Portraits::Instance();
    const auto* looks = who.object->Get<Looks>();
    return portraits && looks ? portraits->Paint(looks->Shown) : nullptr;
}

std::shared_ptr<const TextureData> PortraitOf(int id, const CharaLooks::Five& five) {
    return Portraits::Instance() ? Portraits::Instance()->Find(id, five) : nullptr;
}

void PortraitImage::Show(int id, const CharaLooks::Five& looks) {
    id_ = id;
    looks_ = looks;
    picture = nullptr;
    // Asks at once, so a face that is already painted shows without an empty frame.
    Update(0);
}

void PortraitImage::Show(const CharacterStatus& who) {
    Show(who.ID);
    // Has to follow the other Show, which clears the picture.
    if (who.ID == CharacterRecord::kNobody) picture = PortraitOf(who);
}

void PortraitImage::Update(float) {
    if (!picture && Portraits::Instance()) picture = Portraits::Instance()->Soon(id_, looks_);
}

void PortraitImage::Draw(ui::Painter& p) {
    if (picture) Image::Draw(p);
}
