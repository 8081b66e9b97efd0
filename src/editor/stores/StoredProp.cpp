/*
 * Turns a standing prop into a plain record and back, and tells whether one set of records is
 * contained in another. On the way out PropState::Of reads the prop, and Noted packs that state
 * into the item's Name and Amount as tags and decimal digits; on the way back StateOf unpacks them
 * and GiveTo applies them to a prop. A change to what Noted writes therefore needs its match in
 * StateOf. Things on a prop's seats are stored inside its record and name their seat by index.
 */
#include "editor/stores/StoredProp.h"

#include "actions/SitObject.h"
#include "editor/props/ItemEquip.h"
#include "editor/props/ItemNumbers.h"
#include "editor/props/PlacedProps.h"
#include "editor/props/PropPhysics.h"
#include "engine/physics/RigidBody.h"
#include "engine/store/SavedValue.h"
#include "math/Numbers.h"
#include "props/ItemSub.h"
#include "props/SignWords.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr std::string_view kWords = "Text", kOutline = "[outlineON]", kNotSolid = "[ColOFF]";
// Each flag has its own decimal digit in Amount: a prop that falls and is hit by the camera gets
// 1000 + 1 + 100 = 1101.
constexpr int kAlways = 1000, kFalls = 1, kWaves = 10, kHitByCamera = 100;

struct UVTag {
    std::string_view begin, end;
    float& (*value)(ItemLook& look);
};
constexpr UVTag kUVTags[] = {
    {"[MateUVx]", "[MateUVxEnd]", [](ItemLook& l) -> float& { return l.mateUV.x; }},
    {"[MateUVy]", "[MateUVyEnd]", [](ItemLook& l) -> float& { return l.mateUV.y; }},
    {"[MateUVxoffset]", "[MateUVxoffsetEnd]", [](ItemLook& l) -> float& { return l.mateOffset.x; }},
    {"[MateUVyoffset]", "[MateUVyoffsetEnd]",
     [](ItemLook& l) -> float& { return l.mateOffset.y; }}};
constexpr std::string_view kMate = "[MateChanged]", kType = "[MateType]",
                           kTypeEnd = "[MateTypeEnd]";

// So that it reads back as the very same number.
std::string Exact(float number) {
    char text[32];
    // to_chars writes no closing zero, so the string ends at the returned pointer.
    return {text, std::to_chars(text, std::end(text), number).ptr};
}

std::string Between(std::string_view name, std::string_view begin, std::string_view end) {
    const size_t from = name.find(begin), to = name.find(end);
    if (from == name.npos || to == name.npos || to < from + begin.size()) return "";
    return std::string(name.substr(from + begin.size(), to - from - begin.size()));
}

void ReadMaterial(const std::string& name, ItemLook& look) {
    const auto type = ReadNumber<int>(Between(name, kType, kTypeEnd));
    // Without the mark, or with a type that is unreadable or unknown, the look stays as it was.
    if (name.find(kMate) == name.npos || !type || !IsPropsMate(*type)) return;
    look.MateChanged = *type != 0;
    look.mateType = PropsMateType(*type);
    // A number that is missing or not finite leaves its value alone.
    for (const UVTag& tag : kUVTags)
        if (const auto number = ReadNumber<float>(Between(name, tag.begin, tag.end));
            number && std::isfinite(*number))
            tag.value(look) = *number;
}

// A typed bracket is doubled, so those before a tag are odd in number.
std::string Escaped(const std::string& typed) {
    std::string text;
    for (const char letter : typed) text.append(letter == '[' ? 2 : 1, letter);
    return text;
}

std::string Unescaped(std::string_view text) {
    std::string typed;
    for (size_t i = 0; i < text.size(); ++i) {
        typed += text[i];
        if (text[i] == '[' && i + 1 < text.size() && text[i + 1] == '[') ++i;
    }
    return typed;
}

bool TakeTag(std::string& name, std::string_view tag) {
    if (!name.ends_with(tag)) return false;
    // Counts the brackets in a row, the tag's own included. A typed "[ColOFF]" is stored as
    // "[[ColOFF]", which makes two, so it is text; a typed "[" before a real tag makes three, so
    // the tag is taken.
    size_t start = name.size() - tag.size(), brackets = 1;
    while (brackets <= start && name[start - brackets] == '[') ++brackets;
    if (brackets % 2 == 0) return false;
    name.resize(start);
    return true;
}

bool IsSign(int number) {
    const ItemNumber* item = FindItemNumber(number);
    return item && item->type == PropType::Obj_Text;
}

StoredProps ServedOn(const Object& prop) {
    StoredProps all;
    // The place in this list becomes the seat's index. Serve looks it up in a list made by the
    // same call, so the two must stay alike.
    const auto seats = prop.GetAllBelow<SitObject>(Among::All);
    for (const ItemEquipTable* thing : prop.GetAllBelow<ItemEquipTable>(Among::All)) {
        const auto seat =
            std::ranges::find(seats, thing->object->Parent(),
                              [](const SitObject* each) { return each->object.Get(); });
        if (seat == seats.end()) continue;
        all.push_back(StoredProp::Of(*thing->object));
        all.back().seat = int(seat - seats.begin());
    }
    return all;
}

bool Has(const StoredItem& item, int digit) { return item.Amount / digit % 10 == 1; }

// Where something has come to rest is not what the player has built.
std::vector<std::string> Marks(const StoredProps& props) {
    std::vector<std::string> marks;
    for (StoredProp prop : props) {
        // Works on a copy. With its pose cleared, a fallen prop still matches its stored self
        // after it has rolled elsewhere.
        if (Has(prop.item, kFalls)) prop.place.position = {}, prop.place.rotation = {};
        marks.push_back(SavedValue(prop).Text());
    }
    // The search in AreAllAmong needs both lists sorted.
    std::ranges::sort(marks);
    return marks;
}

} // namespace

StoredItem Noted(const PropState& state, const ItemSub& record) {
    StoredItem item{.Name = record.Name,
                    .Amount = kAlways,
                    .Recovery = record.Recovery,
                    .type = int(record.type),
                    .value = record.value};
    if (IsSign(record.value)) {
        item.Name = std::string(kWords) + Escaped(state.words);
        if (state.hasOutline) item.Name += kOutline;
    }
    if (state.look.MateChanged) {
        ItemLook look = state.look;
        item.Name.append(kMate).append(kType).append(std::to_string(int(look.mateType)));
        item.Name += kTypeEnd;
        for (const UVTag& tag : kUVTags)
            item.Name.append(tag.begin).append(Exact(tag.value(look))).append(tag.end);
    }
    // Goes last, since TakeTag looks only at the end and StateOf takes this tag first. A sign with
    // the words "a[b", an outline, unchanged material and no solidity becomes
    // "Texta[[b[outlineON][ColOFF]".
    if (!state.isSolid) item.Name += kNotSolid;
    item.Amount += state.falls * kFalls + state.waves * kWaves + state.isHitByCamera * kHitByCamera;
    return item;
}

StoredProp StoredProp::Of(const Object& prop) {
    const PropState state = PropState::Of(prop);
    return {{prop.LocalPosition(), prop.LocalRotation(), prop.LocalScale(), prop.tag},
            Noted(state, PlacedProps::RecordOf(prop)),
            {state.look.Changed, state.look.color},
            ServedOn(prop)};
}

// Numbers that are none fail every comparison.
bool StoredProp::IsSound() const {
    constexpr float kFarthest = 1e5f, kLargest = 1e4f;
    const auto isWithin = [](Vec3 v, float most) { return Dot(v, v) < most * most; };
    const Vec3 axis = place.rotation.Xyz();
    // The squared length of the rotation: 1 for a unit one, and 0 for an all-zero one, which is
    // refused.
    const float turn = Dot(axis, axis) + place.rotation.w * place.rotation.w;
    return isWithin(place.position, kFarthest) && isWithin(place.scale, kLargest) && turn > 0.5f &&
           turn < 2 && isWithin(color.color.Xyz(), kLargest) &&
           std::ranges::all_of(served, &StoredProp::IsSound);
}

Object* StoredProp::ServeAt(Object& seat) const {
    Object* const thing = PlacedProps::Instance()->PutOnTable(seat, item.value);
    if (!thing) return nullptr;
    thing->SetLocalPose(place.position, place.rotation);
    thing->SetLocalScale(place.scale);
    StateOf(*this).GiveTo(*thing);
    return thing;
}

void StoredProp::Serve(const Object& prop) const {
    const auto seats = prop.GetAllBelow<SitObject>(Among::All);
    // A negative seat becomes a huge number in the cast, so it is skipped like one past the end.
    for (const StoredProp& thing : served)
        if (size_t(thing.seat) < seats.size()) thing.ServeAt(*seats[size_t(thing.seat)]->object);
}

// Repeats count: two equal records are among the others only if those hold two as well. An empty
// list is among any.
bool AreAllAmong(const StoredProps& props, const StoredProps& others) {
    return std::ranges::includes(Marks(others), Marks(props));
}

PropState StateOf(const StoredProp& stored) {
    PropState state{.falls = Has(stored.item, kFalls),
                    .waves = Has(stored.item, kWaves),
                    .isHitByCamera = Has(stored.item, kHitByCamera)};
    std::string name = stored.item.Name;
    state.isSolid = !TakeTag(name, kNotSolid);
    if (IsSign(stored.item.value)) {
        state.hasOutline = TakeTag(name, kOutline);
        if (name.starts_with(kWords)) state.words = Unescaped(name.substr(kWords.size()));
    } else {
        ReadMaterial(name, state.look);
    }
    state.look.Changed = stored.color.Changed;
    state.look.color = stored.color.color;
    return state;
}

PropState PropState::Of(const Object& prop) {
    const bool hasBody = prop.Get<RigidBody>(), moves = IsMovedByPhysics(prop);
    // A prop without solid parts counts as solid, so that it gets no [ColOFF]. Whether it has a
    // body decides if a moving prop falls or waves, so the two are never set together.
    PropState state{.look = LookOf(prop),
                    .isSolid = !HasSolidParts(prop) || IsSolid(prop),
                    .falls = hasBody && moves,
                    .waves = !hasBody && moves,
                    .isHitByCamera = hasBody && IsHitByCamera(prop)};
    if (const auto* sign = prop.GetBelow<SignWords>(Among::All)) {
        state.words = sign->Text();
        state.hasOutline = sign->HasOutline();
    }
    return state;
}

void PropState::GiveTo(Object& prop) const {
    SetLook(prop, look);
    // Empty words leave the sign's text and outline as they are.
    if (auto* sign = prop.GetBelow<SignWords>(Among::All); sign && !words.empty())
        sign->Write(words, hasOutline);
    // The same choice as in Of: with a body the flag that counts is falls, else waves.
    if (CanFall(prop)) SetItemPropsPhysics(prop, prop.Get<RigidBody>() ? falls : waves);
    SetItemPropsHitCamera(prop, isHitByCamera);
    if (!isSolid) SetItemPropsCollision(prop, false);
}
