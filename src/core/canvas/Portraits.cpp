#include "core/canvas/Portraits.h"

#include "art/people/Portrait.h"
#include "characters/Cast.h"
#include "engine/Game.h"
#include "engine/objects/World.h"

namespace {

constexpr int kSide = 120; // pixels: with many more, small faces would be grainy
constexpr Color kGrounds[] = {0xA9D6F5, 0xB9E4AE, 0xFFE29A, 0xFFC4D4, 0xD3C3F3};

std::shared_ptr<const TextureData> Painted(const CastMember& who, const CharaLooks::Five& five,
                                           const art::Wardrobe& wardrobe) {
    art::Person smiling = LooksOf(wardrobe, who, five);
    smiling.mood.face[art::MouthSmile] = 60;
    auto picture = std::make_shared<TextureData>();
    picture->width = picture->height = kSide;
    picture->rgba = art::PaintPortrait(art::BuildFigure(wardrobe, smiling), kSide,
                                       kGrounds[size_t(who.record.ID / 3) % std::size(kGrounds)]);
    return picture;
}

} // namespace

void Portraits::Add(const Cast& cast, const art::Wardrobe& wardrobe) {
    World& world = Game::Instance().world;
    Object& object = world.Add("Portraits");
    world.KeepThroughScenes(object);
    object.Add<Portraits>().paint_ = [&cast, &wardrobe](int id, const CharaLooks::Five& five) {
        const auto who = std::ranges::find(cast.All(), id, [](auto& one) { return one.record.ID; });
        return id < 0 || who == cast.All().end() ? nullptr : Painted(*who, five, wardrobe);
    };
}

std::shared_ptr<const TextureData> Portraits::Find(int id, const CharaLooks::Five& five) {
    const std::optional<int> chara = PlayedNumber(id);
    const auto [known, isNew] =
        painted_[id].try_emplace(chara ? five[size_t(*chara)] : CharaLook());
    if (isNew) known->second = paint_(id, five);
    return known->second;
}

std::shared_ptr<const TextureData> PortraitOf(int id, const CharaLooks::Five& five) {
    return Portraits::Instance() ? Portraits::Instance()->Find(id, five) : nullptr;
}
