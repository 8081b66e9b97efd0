/*
 * Changes the looks of the character under edit and keeps those of a played one. A choice goes two
 * ways: onto the material, face or person on the screen, and as a number into the Dyes of their
 * Looks and, for who is played, into CharaLooks::Live(). Keep does the second part for colours,
 * eyes and patterns; name and head size are written there directly. Hats, masks and bags are
 * searched for at each call, and their place and visibility are not stored here. Started brings
 * back the head sizes that were kept.
 */
#include "editor/looks/LookEditor.h"

#include "art/people/OpenDyes.h"
#include "characters/CharacterMarkers.h"
#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/choices/SentakuManager.h"
#include "core/messages/Messages.h"
#include "editor/CanvasCharaEditManager.h"
#include "engine/Game.h"
#include "engine/render/MeshRenderer.h"
#include "engine/store/Store.h"
#include "kit/characters/OwnParts.h"
#include "kit/colors/MaterialChangeColorInfo.h"
#include "kit/figures/Face.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/saves/SaveNews.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr const char* kColor = "_Color";

const CharacterBaseManager& Wardrobe() { return *CharacterBaseManager::Instance(); }

// Alpha does not count. With channels from 0 to 1, one channel may be off by 2/255 (squared about
// 0.00006) but not by 3/255 (about 0.00014), which leaves room for rounding.
bool IsSame(Vec4 one, Color other) {
    const Vec3 away = one.Xyz() - Channels(other);
    return Dot(away, away) < 1e-4f;
}

// None behind a helmet.
Face* EyesOf(Object& chara) {
    auto* const face = chara.Get<Face>();
    // Also none without pupils. The callers take null to mean that there are no eyes to colour.
    return face && face->Pupils && ShowsFace(chara) ? face : nullptr;
}

// In which it came.
std::optional<Color> OwnColor(const art::Dyes& dyes, LookPart part, size_t slot) {
    // The slot matters for clothes alone. The places in worn are glasses, mask, hair accessory, in
    // the same order as wornDyes in DyeOf; change both together.
    switch (part) {
    case LookPart::Cloth:
        return slot < dyes.clothes.size() ? std::optional(dyes.clothes[slot]) : std::nullopt;
    case LookPart::Hair:
        return dyes.hair;
    case LookPart::Glasses:
        return dyes.worn[0];
    case LookPart::Mask:
        return dyes.worn[1];
    case LookPart::HairAcce:
        return dyes.worn[2];
    case LookPart::Face:
    case LookPart::Eye:
        break;
    }
    return {};
}

// What the player has chosen for it.
Color* DyeOf(art::Person& person, LookPart part, size_t slot) {
    // A slot of the clothes has to lie within person.dyes, or at() throws. Face and eyes have no
    // dye here, so the caller must be ready for null.
    switch (part) {
    case LookPart::Cloth:
        return &person.dyes.at(slot);
    case LookPart::Hair:
        return &person.hairColor;
    case LookPart::Glasses:
        return &person.wornDyes[0];
    case LookPart::Mask:
        return &person.wornDyes[1];
    case LookPart::HairAcce:
        return &person.wornDyes[2];
    case LookPart::Face:
    case LookPart::Eye:
        break;
    }
    return nullptr;
}

// Who has no number is known by it alone.
struct OwnName : ComponentOf<OwnName> {
    // Empty if they already bore a changed name when this was added, since their own could no
    // longer be read from the status.
    std::string Name;
};

std::vector<Object*> ThingsOf(Object& chara, LookEditor::Thing thing) {
    // One thing can hang under either of two names, or under both; then both nodes are found and
    // treated alike.
    constexpr std::pair<LookEditor::Thing, const char*> nodes[] = {
        {LookEditor::Thing::Hat, "Accessory"},
        {LookEditor::Thing::Hat, "HairAcce"},
        {LookEditor::Thing::Mask, "Mask"},
        {LookEditor::Thing::Mask, "FaceMask"}};
    std::vector<Object*> found;
    const auto* who = chara.Get<CharacterStatus>();
    Object* const head = who ? who->Headtrm.Get() : nullptr;
    for (const auto& [of, name] : nodes)
        if (Object* const node = head && of == thing ? head->Below(name) : nullptr)
            found.push_back(node);
    // The bag is a part of its own and is found without the head.
    if (thing == LookEditor::Thing::Bag)
        if (const auto* bag = OwnPart<Kaban>(chara)) found.push_back(bag->object.Get());
    return found;
}

} // namespace

Object& LookEditor::Chara() const { return *CanvasCharaEditManager::Instance()->EditChara; }

// Each outfit has its own colours: that which they have on, whatever they return to.
template <class F> void LookEditor::Keep(F choice) const {
    Looks* const looks = Person();
    // The choice can run twice, on the look shown and on the saved one, so it must not use itself
    // up in the first call.
    if (looks) choice(looks->Dyes);
    const int chara = System().GetPlayerNum(Chara());
    // Ends here for whoever is not played: their choice lives in their Looks alone.
    if (!CanvasCharaEditManager::Instance()->NowPlayer || chara == SystemManager::kNoPlayer) return;
    CharaLook& kept = CharaLooks::Live()[size_t(chara)];
    // Worn is exchanged just for the call. If the saved look says 2 and they have 5 on, the choice
    // works with 5, and 2 is put back after it.
    const int picked = kept.Worn;
    if (looks) kept.Worn = looks->Dyes.Worn;
    choice(kept);
    kept.Worn = picked;
}

void LookEditor::SetName(const std::string& name) {
    auto& who = *Chara().Get<CharacterStatus>();
    // Done at the first renaming and before Name is overwritten below; later ones find the
    // component and leave the stored name as it is.
    if (!Chara().Get<OwnName>()) Chara().Add<OwnName>().Name = who.NameChange ? "" : who.Name;
    who.NameChange = !name.empty();
    who.Name = who.NameChange ? name : Chara().Get<OwnName>()->Name;
    // An empty name is saved as empty, which stands for their own, and not as the name that is
    // shown.
    if (const auto chara = PlayedNumber(who.ID)) CharaLooks::Live()[size_t(*chara)].Cname = name;
    if (auto* saves = SaveGameManager::Instance()) saves->AddWaitSaveStatus(who, false);
}

// Null for a part that has no colours and for a slot beyond them, so callers need not check the
// slot first.
std::shared_ptr<Material> LookEditor::MaterialOf(LookPart part, size_t slot) const {
    const auto* colors = ColorsOn(Chara(), part);
    return colors && slot < colors->m_mate.size() ? colors->m_mate[slot] : nullptr;
}

size_t LookEditor::ColorsOf(LookPart part) const {
    if (part == LookPart::Eye) return Person() && EyesOf(Chara()) ? 1 : 0;
    // An outfit with patterns offers those in place of colours.
    if (part == LookPart::Cloth && Patterns()) return 0;
    const auto* colors = ColorsOn(Chara(), part);
    return colors ? colors->m_mate.size() : 0;
}

bool LookEditor::IsChosen(LookPart part, size_t slot, int number) const {
    if (part == LookPart::Eye) {
        const Face* const eyes = EyesOf(Chara());
        const Looks* const looks = Person();
        // Compares colours and not numbers: the number is worked out from their own eyes, just as
        // ChangeEyeMate does it.
        return eyes && looks && eyes->EyeColor() == art::EyeColor(looks->Own.face.eye, number);
    }
    const auto material = MaterialOf(part, slot);
    return material && IsSame(material->Color(kColor), PaletteColor(number));
}

void LookEditor::ChangeColor(LookPart part, size_t slot, int number) {
    const auto material = MaterialOf(part, slot);
    // Returns before Keep, so that no colour is saved for a slot that is not there.
    if (!material) return;
    Keep([=](CharaLook& look) { look.SetColor(part, slot, number); });
    // Stays empty if they are to have their own colour back and none is known; the material then
    // keeps its present one.
    std::optional<Color> color;
    if (number == CharaLook::kOwn && Person())
        color =
            OwnColor(art::DyesOf(*Wardrobe().Wardrobe, Wardrobe().PersonOf(Chara())), part, slot);
    else if (number != CharaLook::kOwn)
        color = PaletteColor(number);
    if (color) {
        material->Set(kColor, Vec4{Channels(*color), 1});
        // The person shown has to learn of the colour as well as the material, as figures are made
        // from the person.
        Color* const dye = Person() ? DyeOf(Person()->Shown, part, slot) : nullptr;
        // Black, 0x000000, is noted as 0x000001, while the material above gets true black.
        if (dye) *dye = std::max<Color>(*color, 1); // 0 would stand for its own
    }
}

// None of an animal.
Looks* LookEditor::Person() const { return Chara().Get<Looks>(); }

void LookEditor::ChangeEyeMate(int number) {
    Face* const face = EyesOf(Chara());
    Looks* const looks = Person();
    if (!face || !looks) return;
    // Worked out from Own and not from Shown, so one choice after another does not build on the
    // last.
    looks->Shown.face.eye = art::EyeColor(looks->Own.face.eye, number);
    face->SetEyeColor(looks->Shown.face.eye);
    Keep([=](CharaLook& look) { look.EyeColorNum = number; });
}

// 0 also for who has no Looks and for an outfit that the wardrobe does not find.
size_t LookEditor::Patterns() const {
    const art::Outfit* outfit =
        Person() ? Wardrobe().Wardrobe->FindOutfit(Person()->Shown.outfit) : nullptr;
    return outfit ? outfit->patterns.size() : 0;
}

void LookEditor::ClothUVOffsetSet() {
    const size_t count = Patterns();
    // A count above 0 also proves that there is a Person(), which the next line relies on.
    if (!count) return;
    art::Person person = Person()->Shown;
    // Goes round: of three patterns, 0 is followed by 1, 1 by 2, and 2 by 0.
    person.pattern = int((size_t(person.pattern) + 1) % count);
    Wardrobe().Touch(Chara(), person);
    // Clothes() is asked of each look inside the choice, while Keep has set Worn, so the pattern
    // is filed under the outfit they have on.
    Keep([&](CharaLook& look) { look.MateUVOffsetNum[look.Clothes()] = person.pattern; });
}

float LookEditor::HeadScale() const {
    const auto* who = Chara().Get<CharacterStatus>();
    return who ? HeadSizeOf(*who) : 1;
}

void LookEditor::SetHeadScale(float add) {
    auto* who = Chara().Get<CharacterStatus>();
    if (!who) return;
    // What is given is a difference, not a size; the sum is held within the bounds, so
    // ResetHeadScale can pass any distance to 1.
    SetHeadSize(*who, std::clamp(HeadSizeOf(*who) + add, kLeastHead, kMostHead));
    // Read back after clamping, so the number saved is the size in use. It is in hundredths: 1.01
    // becomes 101, rounded because the product may fall just short of it.
    if (const auto chara = PlayedNumber(who->ID))
        CharaLooks::Live()[size_t(*chara)].HeadSize = int(std::lround(HeadSizeOf(*who) * 100));
}

void LookEditor::Started() {
    const auto& played = System().ChangeCharacter;
    // The two lists may differ in length, and a place among the played may be empty. A size of 100
    // is the usual one and needs no call.
    for (size_t i = 0; i < std::min(CharaLooks::Live().size(), played.size()); ++i) {
        auto* who = played[i] ? played[i]->Get<CharacterStatus>() : nullptr;
        const int size = CharaLooks::Live()[i].HeadSize;
        if (who && size != 100) SetHeadSize(*who, float(size) / 100);
    }
}

bool LookEditor::Has(Thing thing) const { return !ThingsOf(Chara(), thing).empty(); }

// The first part found answers for all, since Show switches them together. False if there is no
// part at all.
bool LookEditor::IsShown(Thing thing) const {
    for (const Object* one : ThingsOf(Chara(), thing))
        for (const MeshRenderer* part : one->GetAllBelow<MeshRenderer>(Among::All))
            return part->IsEnabled();
    return false;
}

void LookEditor::Show(Object& chara, Thing thing, bool isShown) {
    for (const Object* one : ThingsOf(chara, thing))
        for (MeshRenderer* part : one->GetAllBelow<MeshRenderer>(Among::All))
            part->SetEnabled(isShown);
    const auto* looks = chara.Get<Looks>();
    // Masks and bags are done by now, and so is whoever has no Looks; a hat goes on to change the
    // hair.
    if (thing != Thing::Hat || !looks) return;
    // Hair lies flat under a hat.
    art::Person person = looks->Shown;
    person.isHatOff = !isShown;
    Wardrobe().Touch(chara, person);
}

// The first thing stands for all of its kind, because Move shifts them by the same amount. Zero if
// there is none.
Vec3 LookEditor::Moved(Thing thing) const {
    const std::vector<Object*> things = ThingsOf(Chara(), thing);
    return things.empty() ? Vec3{} : things.front()->LocalPosition();
}

void LookEditor::Move(Thing thing, Vec3 by) {
    for (Object* one : ThingsOf(Chara(), thing)) one->SetLocalPosition(one->LocalPosition() + by);
}

void LookEditor::DeleteSaveData() {
    // The first answer has no method, so DeleteNow follows from the second alone.
    ShowSentakusi(*this, "edit.looks.delete.ask", {{"いいえ"}, {"はい", &LookEditor::DeleteNow}});
}

void LookEditor::DeleteNow() {
    // A failure is told to the player by NotSaved and ends here, so the message of success cannot
    // appear with it.
    if (!CharaLooks::DeleteSaveData(SettingManager::Chosen().Slot)) return SaveNews::NotSaved();
    System().messages->MessageAdd(Localize::FindKey("edit.looks.deleted"), 3);
}
