// What can be worn together, and how it looks.
#include "art/people/Somebody.h"
#include "characters/Cast.h"
#include "characters/clothes/Cloth.h"
#include "creator/CharaLook.h"
#include "engine/Table.h"
#include "engine/render/MeshRenderer.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

using Part = LookPart;

constexpr auto kOwn = CharaLook::kOwn;

// In the order of LookPart, since ReadThing uses the place in this list as the part's index.
constexpr std::string_view kParts[] = {"Cloth",   "Hair", "Face",    "Eye",
                                       "Glasses", "Mask", "HairAcce"};
constexpr size_t kPeople = 5;
struct Kind {
    std::string_view sex, clothes; // as the tables call them
};
// In the order of kPlayedIDs. The last has no sex, so ReadThing gives it only the rows whose "for"
// is empty.
constexpr Kind kKinds[kPeople] = {{"m", "man"}, {"f", "woman"}, {"m", "boy"}, {"f", "girl"}, {}};

// 1 for "f" and 0 for everybody else, the fifth included.
int SexOf(int chara) { return kKinds[size_t(chara)].sex == "f"; }

using Offers = std::array<std::array<std::vector<LookOffer>, std::size(kParts)>, kPeople>;

void ReadThing(const Table::Row& row, Offers& all) {
    // kNone lies below the least number allowed, -1, so that a missing number is not taken for
    // kOwn.
    constexpr int kNone = -2, kMost = 999;
    constexpr std::string_view sexes[] = {"m", "f"};
    const auto part = row.OneOf("part", kParts);
    const int number = row.Number("number", kNone, -1, kMost);
    const auto sex = row.OneOf("for", sexes);
    if (!part || number == kNone) return;
    for (size_t chara = 0; chara < kPeople; ++chara) {
        // An empty "for" means everybody, and a word that is neither sex means nobody. A row for
        // "f" goes to the places 1 and 3.
        if (!row.Text("for").empty() && (!sex || sexes[*sex] != kKinds[chara].sex)) continue;
        std::vector<LookOffer>& offers = all[chara][*part];
        // KeyOf searches by number and stops at the first match, so a second offer with the same
        // number for the same person and part could never be reached.
        if (row.IsNew("number", std::ranges::count(offers, number, &LookOffer::number)))
            offers.push_back({number, row.Text("key"), row.Text("name")});
    }
}

void ReadCloth(const Table::Row& row, Offers& all) {
    const auto isWorn = [](const std::string& who) {
        return std::ranges::count(kKinds, who, &Kind::clothes) > 0;
    };
    const auto cloth = row.Find("cloth", ClothNamed);
    if (!row.Find("for", isWorn) || !cloth) return;
    for (size_t chara = 0; chara < kPeople; ++chara)
        if (row.Text("for") == kKinds[chara].clothes)
            all[chara][size_t(Part::Cloth)].push_back(
                {int(*cloth), OutfitOf(*cloth, SexOf(int(chara))), row.Text("name")});
}

Offers ReadOffers() {
    // Offers keep the order of the rows in the tables, and the creator lists them in that order.
    Offers all;
    const Table things = ReadTable("looks.tsv"), clothes = ReadTable("changing-room.tsv");
    for (const Table::Row& row : things.Rows()) ReadThing(row, all);
    for (const Table::Row& row : clothes.Rows()) ReadCloth(row, all);
    return all;
}

// None for what the cast's own stands for.
const std::string* KeyOf(Part part, const CharaLook& look, int chara) {
    // An empty key is not the same as null: it belongs to an offer that stands for wearing
    // nothing, and DressHead treats it so. The pointer stays valid because the offers are static.
    const auto& offers = OffersOf(part, chara);
    const auto found = std::ranges::find(offers, look.Of(part), &LookOffer::number);
    return found == offers.end() ? nullptr : &found->key;
}

constexpr std::pair<Cloth, Part> kNoRoom[] = {
    {Cloth::Sentai, Part::Hair},      {Cloth::Sentai, Part::Glasses},
    {Cloth::Sentai, Part::Mask},      {Cloth::Sentai, Part::HairAcce},
    {Cloth::Syujutsu, Part::Hair},    {Cloth::Syujutsu, Part::HairAcce},
    {Cloth::Keikan, Part::HairAcce},  {Cloth::Smock, Part::HairAcce},
    {Cloth::Cock, Part::HairAcce},    {Cloth::Kyukyu, Part::HairAcce},
    {Cloth::Syoubou, Part::HairAcce}, {Cloth::Bougo, Part::HairAcce},
    {Cloth::Shirobai, Part::HairAcce}};

// Clothes may have several rows; Alice gives two texts, in this order.
constexpr std::pair<Cloth, const char*> kAbilities[] = {
    {Cloth::Ballet, "make.Setumei_SpecialAttack"},  {Cloth::Sentai, "make.Setumei_AttackPower"},
    {Cloth::KickBoxer, "make.Setumei_AttackPower"}, {Cloth::Tuxedo, "make.Setumei_PistolUp"},
    {Cloth::Keikan, "make.Setumei_PistolUp"},       {Cloth::Alice, "make.Setumei_ChangeSize"},
    {Cloth::Alice, "make.Setumei_Alice"},           {Cloth::Mechanic, "make.Setumei_RepairCar"}};

void DressHead(const art::Wardrobe& wardrobe, const CharaLook& look, int chara, art::Person& p) {
    // The order matters: the index is also the place in wornDyes, where Dyed puts the colours of
    // glasses, mask and accessory.
    constexpr std::pair<Part, std::string art::Person::*> things[] = {
        {Part::Glasses, &art::Person::glasses},
        {Part::Mask, &art::Person::mask},
        {Part::HairAcce, &art::Person::accessory}};
    for (size_t i = 0; i < std::size(things); ++i) {
        const auto& [part, worn] = things[i];
        const std::string* key = KeyOf(part, look, chara);
        // A key that the wardrobe does not know leaves on what the cast wears. For a new thing the
        // dye goes back to 0, its own colour, or it would take on that of the thing before.
        if (key && (key->empty() || wardrobe.FindWorn(*key))) p.*worn = *key, p.wornDyes[i] = 0;
        // Comes after the choice, so that it also takes off what the cast brings along when the
        // clothes leave no room.
        if (!CanWear(part, look)) (p.*worn).clear();
    }
}

} // namespace

std::optional<int> PlayedNumber(int id) {
    // ID 100 gives 2; an ID that is not among the five gives nothing, and LooksOf then returns the
    // cast's looks unchanged.
    const auto found = std::ranges::find(kPlayedIDs, id);
    return found == kPlayedIDs.end() ? std::nullopt
                                     : std::optional(int(found - kPlayedIDs.begin()));
}

art::Person LooksOf(const art::Wardrobe& wardrobe, const CastMember& who,
                    const CharaLooks::Five& five) {
    const std::optional<int> chara = PlayedNumber(who.record.ID);
    return chara ? Dressed(wardrobe, five[size_t(*chara)], *chara, who.looks) : who.looks;
}

const MaterialChangeColorInfo* ColorsOn(Object& figure, LookPart part) {
    constexpr std::pair<LookPart, const char*> nodes[] = {{Part::Hair, "Hair_hnum0"},
                                                          {Part::Glasses, "Glasses"},
                                                          {Part::Mask, "Mask"},
                                                          {Part::HairAcce, "Accessory"}};
    // The colours of clothes are on the figure itself, those of the other parts on a node below
    // it. Face and eyes have neither and end in null.
    const Object* owner = part == Part::Cloth ? &figure : nullptr;
    for (const auto& [of, node] : nodes)
        if (of == part) owner = figure.Below(node);
    if (!owner) return nullptr;
    const auto* const shown = owner->Get<MeshRenderer>();
    const bool isHidden = shown && !shown->Mesh()->Triangles(); // hair under a full head
    return isHidden ? nullptr : owner->Get<MaterialChangeColorInfo>();
}

const std::vector<LookOffer>& OffersOf(LookPart part, int chara) {
    // The tables are read at the first call only, and references to the lists stay valid from then
    // on.
    static const Offers offers = ReadOffers();
    return offers[size_t(chara)][size_t(part)];
}

std::string NameOf(LookPart part, const LookOffer& offer) {
    return part == Part::Cloth ? Localize::FindCloth(offer.name)
                               : Localize::FindKey(offer.name, std::to_string(offer.number));
}

bool CanWear(LookPart part, const CharaLook& look) {
    // Goes by Clothes(), so an outfit picked in the town counts before the one from the creator.
    return !std::ranges::count(kNoRoom, std::pair(Cloth(look.Clothes()), part));
}

std::vector<std::string> AbilitiesOf(const CharaLook& look) {
    std::vector<std::string> texts;
    for (const auto& [cloth, text] : kAbilities)
        if (int(cloth) == look.Clothes()) texts.emplace_back(text);
    return texts;
}

art::Person Dyed(art::Person p, const CharaLook& look) {
    const auto dye = [](Color& color, int chosen) {
        // 0 already means undyed, so a palette colour of 0 is raised to 1 and still counts as a
        // dye.
        if (chosen != kOwn) color = std::max<Color>(PaletteColor(chosen), 1); // 0: the thing's own
    };
    for (const size_t slot : {0, 1}) dye(p.dyes[slot], look.ClothColor(slot));
    // Without an entry for these clothes the person keeps the pattern they came with.
    if (look.MateUVOffsetNum.contains(look.Clothes())) p.pattern = look.Pattern();
    dye(p.hairColor, look.HairColor);
    // Dressed has set the brows by the undyed hair, so they must follow once the hair has its new
    // colour.
    if (look.HairColor != kOwn) p.face.browColor = art::Darker(p.hairColor, 0.2f);
    p.face.eye = art::EyeColor(p.face.eye, look.EyeColorNum);
    dye(p.wornDyes[0], look.GlassColor);
    dye(p.wornDyes[1], look.MaskColor);
    dye(p.wornDyes[2], look.AcceColor);
    return p;
}

art::Person Dressed(const art::Wardrobe& wardrobe, const CharaLook& look, int chara,
                    art::Person p) {
    // The outfit goes on first, then hair and face, then the things for the head, and the colours
    // come last, as they apply to what is worn in the end. With kOwn the cast's outfit stays.
    if (look.Clothes() != kOwn)
        p = art::InOutfit(wardrobe, std::move(p), OutfitOf(Cloth(look.Clothes()), SexOf(chara)));
    const std::string* hair = KeyOf(Part::Hair, look, chara);
    if (hair && wardrobe.FindHair(*hair)) p.hair = *hair;
    const std::string* face = KeyOf(Part::Face, look, chara);
    if (const art::FaceLook* chosen = face ? wardrobe.FindFace(*face) : nullptr) {
        // The chosen face brings an eye colour along. The person's own is put back, so that eyes
        // change only by the player's choice of eye colour.
        const Color eye = p.face.eye;
        p.face = *chosen;
        p.face.eye = eye;
    }
    // A chosen face has also replaced the brows, so they are matched to the hair again.
    p.face.browColor = art::Darker(p.hairColor, 0.2f);
    DressHead(wardrobe, look, chara, p);
    return Dyed(std::move(p), look);
}
