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

std::shared_ptr<const TextureData> Painted(art::Person who, int id, const art::Wardrobe& wardrobe) {
    who.mood.face[art::MouthSmile] = 60;
    auto picture = std::make_shared<TextureData>();
    picture->width = picture->height = kSide;
    picture->rgba = art::PaintPortrait(art::BuildFigure(wardrobe, who), kSide,
                                       kGrounds[size_t(id / 3) % std::size(kGrounds)]);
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

std::shared_ptr<const TextureData> Portraits::Find(int id, const CharaLooks::Five& five) {
    const std::optional<int> chara = PlayedNumber(id);
    const auto [known, isNew] =
        painted_[id].try_emplace(chara ? five[size_t(*chara)] : CharaLook());
    if (isNew)
        if (const auto sitter = Sitter(id, five)) known->second = Painted(*sitter, id, *wardrobe_);
    return known->second;
}

Portraits::Picture Portraits::Paint(const art::Person& who) const {
    return Painted(who, 0, *wardrobe_);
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
