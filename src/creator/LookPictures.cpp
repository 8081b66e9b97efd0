/*
 * Paints a character wearing one offered thing. Find looks a picture up by part, character and
 * number, and hands over the job that paints it; clothes are shown on the standing figure, all
 * else in a zoomed portrait.
 */
#include "creator/LookPictures.h"

#include "art/people/Portrait.h"

namespace {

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

std::vector<uint8_t> Painted(const art::Wardrobe& wardrobe, const art::Person& person,
                             LookPart part, Vec2 pixels) {
    const art::Figure figure = art::BuildFigure(wardrobe, person);
    if (part == LookPart::Cloth)
        return art::PaintStanding(figure, int(pixels.x), int(pixels.y), kGround);
    return art::PaintPortrait(figure, int(pixels.x), kGround, ZoomOf(part));
}

} // namespace

LookPictures::Picture LookPictures::Find(const Wish& wish, Vec2 pixels) {
    return pictures_.Find({wish.part, wish.chara, wish.look.Of(wish.part)}, wish, [&] {
        // The person is made while this job is put together, not when it runs, since the maker
        // belongs to the caller's thread. The wardrobe is only referred to, so it must outlive the
        // job.
        return [=, &wardrobe = wardrobe_, person = maker_(wish)] {
            return decltype(pictures_)::Framed(pixels,
                                               Painted(wardrobe, person, wish.part, pixels));
        };
    });
}
