/*
 * Paints small pictures of items from the meshes of their originals and shows them on the tiles of
 * a list. Offer gives a tile its number and drops the old picture; Update then asks Find until
 * there is one, and Draw puts an icon in its place meanwhile. Collecting the parts of a thing is
 * kept apart from painting them, which needs only what was collected.
 */
#include "editor/props/ItemPictures.h"

#include "actions/SitObject.h"
#include "art/shapes/Likeness.h"
#include "editor/props/ItemNumbers.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/render/MeshRenderer.h"
#include "persistence/texts/Localize.h"
#include "props/DeskObjManager.h"
#include "props/SignWords.h"

using namespace ui;

namespace {

constexpr Color kGround = 0xDFF0FD;

struct Sitter {
    std::vector<art::PicturePart> parts;
    float turn = 180; // whoever uses a thing looks along its z axis
};

bool IsShown(const Object& part, const Object& root) {
    // Climbs from the part to the root, so the part must be the root or lie below it. The root's
    // own state isn't asked, and an inactive original can still be painted.
    for (const Object* at = &part; at != &root; at = at->Parent())
        if (!at->IsOwnActive() && at->name != "Shape") return false; // that of an effect
    return true;
}

Sitter SitterOf(const ItemNumber& item) {
    Sitter sitter;
    const Object* thing = DeskObjManager::OriginalOf(item.type);
    if (!thing) return sitter;
    // Each matrix is taken relative to the thing, so it doesn't matter where the original stands
    // or how it is turned.
    for (const MeshRenderer* part : thing->GetAllBelow<MeshRenderer>(Among::All))
        if (IsShown(*part->object, *thing) && !part->object->Get<SignWords>())
            sitter.parts.push_back({part->Mesh(), Inverse(thing->Matrix()) * part->object->Matrix(),
                                    part->SharedMaterial()->Color("_Color").Xyz()});
    // Seats and what is worn look the other way.
    const bool looksBack =
        item.at == ItemParentType::Head || thing->GetBelow<SitObject>(Among::All);
    if (looksBack) sitter.turn = 0;
    return sitter;
}

} // namespace

std::shared_ptr<const TextureData> ItemPictures::Find(int number, Vec2 pixels) {
    // The number must be one that FindItemNumber knows, as its answer is dereferenced. The outer
    // function reads the objects, while the inner one paints from its own copy of the parts.
    return pictures_->Find(number, Whole(), [&] {
        return [=, sitter = SitterOf(*FindItemNumber(number))]() -> Pictures::Picture {
            if (sitter.parts.empty()) return nullptr; // petals, words
            return Pictures::Framed(pixels, art::PaintThing(sitter.parts, sitter.turn,
                                                            int(pixels.x), int(pixels.y), kGround));
        };
    });
}

ItemTile::ItemTile(std::function<void(int number)> onChoose)
    : PictureTile([this, onChoose = std::move(onChoose)] { onChoose(number_); }) {}

void ItemTile::Offer(int number) {
    number_ = number;
    const ItemNumber* item = FindItemNumber(number);
    title_ = Localize::FindKey(item ? std::string(NameOf(item->type)) : "edit.nothing");
    name = "item" + std::to_string(number);
    icon_ = !item ? Icon::Close : item->type == PropType::Obj_Text ? Icon::Pencil : Icon::Blossom;
    // Update asks only while this is empty, so a tile that is offered another number would
    // otherwise keep the previous picture.
    picture_ = {};
}

void ItemTile::Update(float) {
    // Number 0 is not asked for, so its tile stays with the icon.
    if (!picture_ && number_) picture_ = ItemPictures::Instance()->Find(number_, Pixels());
}

void ItemTile::Draw(Painter& p) {
    PictureTile::Draw(p);
    if (!picture_) p.Sign(icon_, area_.Center() - Vec2{0, 10}, 34, theme.softInk);
    const Rect foot{{area_.min.x + 6, area_.max.y - 27}, area_.max - Vec2{6, 9}};
    p.Label(title_, foot, {theme.small, theme.ink, theme.white});
}
