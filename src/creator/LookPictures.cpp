#include "creator/LookPictures.h"

#include "art/people/Portrait.h"

namespace {

constexpr int kPainters = 3; // at a time
constexpr Color kGround = 0xFFE3EB;

// Hats and long hair need more room, and eyes less.
constexpr float ZoomOf(LookPart part) {
    switch (part) {
    case LookPart::Eye:
        return 1.9f;
    case LookPart::Face:
        return 1.6f;
    case LookPart::Glasses:
    case LookPart::Mask:
        return 1.35f;
    case LookPart::Hair:
        return 0.82f;
    case LookPart::HairAcce:
        return 0.74f;
    case LookPart::Cloth:
        break;
    }
    return 1;
}

LookPictures::Picture Painted(const art::Wardrobe& wardrobe, const art::Person& person,
                              LookPart part, Vec2 pixels) {
    const art::Figure figure = art::BuildFigure(wardrobe, person);
    auto picture = std::make_shared<TextureData>();
    picture->width = int(pixels.x);
    picture->height = int(pixels.y);
    if (part == LookPart::Cloth)
        picture->rgba = art::PaintStanding(figure, picture->width, picture->height, kGround);
    else
        picture->rgba = art::PaintPortrait(figure, picture->width, kGround, ZoomOf(part));
    return picture;
}

} // namespace

LookPictures::Picture LookPictures::Find(const Wish& wish, Vec2 pixels) {
    TakeFinished();
    Sheet& sheet = sheets_[{wish.part, wish.chara, wish.look.Of(wish.part)}];
    const bool isWanted = !sheet.picture || sheet.wish != wish;
    if (isWanted && !sheet.next.valid() && painting_ < kPainters) {
        ++painting_;
        sheet.wish = wish;
        sheet.next =
            std::async(std::launch::async, [=, &wardrobe = wardrobe_, person = maker_(wish)] {
                return Painted(wardrobe, person, wish.part, pixels);
            });
    }
    return sheet.picture;
}

void LookPictures::TakeFinished() {
    for (auto& [key, sheet] : sheets_) {
        if (!sheet.next.valid() ||
            sheet.next.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
            continue;
        sheet.picture = sheet.next.get();
        --painting_;
    }
}
