/*
 * Reads cast.tsv into a list of members and later copies each one's data onto a character. The
 * constructor goes through the rows in order: NumberFor settles the id, RecordOf and LooksOf turn
 * cells into values, and SlotFor settles the place, both number and place being checked against
 * the members already read. A cell that makes no sense is mostly told about and replaced by a
 * default, so that reading goes on. Afterwards Find and At look members up by id, and the two
 * Describe methods fill a character's status and voice.
 */
#include "characters/Cast.h"

#include "art/people/Somebody.h"
#include "art/people/Wardrobe.h"
#include "characters/CharacterStatus.h"
#include "characters/KindNames.h"
#include "conversation/ChatEvent.h"
#include "creator/CharaLook.h"
#include "math/Kinds.h"
#include "math/Words.h"
#include "npc/school/StudentManager.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>

namespace {

using Row = Table::Row;

constexpr int kNobody = CharacterRecord::kNobody, kLastNumber = 999;

template <class E, size_t N>
void Read(const Row& row, const char* column, const std::string_view (&names)[N], E& kind) {
    // A name's position in the list becomes the enum's value, so both must have the same length
    // and order. A cell that yields no position leaves the kind as it was.
    static_assert(N == CountOf<E>());
    if (const auto place = row.OneOf(column, names)) kind = E(*place);
}

CharacterRecord RecordOf(const Row& row, int id) {
    constexpr std::string_view sexes[] = {"m", "f"};
    constexpr float most = 999;
    CharacterRecord r;
    r.ID = id;
    // 0 is male, also when the cell gives no answer, and 1 is female, which LooksOf relies on.
    r.Sex = int(row.OneOf("sex", sexes).value_or(0));
    r.Age = row.Number("age", r.Age, 0, 999);
    r.Stature = row.Number("height", r.Stature, 10.f, most);
    r.Name = row.Text("name_en");
    // One cell fills both, so everybody starts with full health.
    r.HP = r.HPMax = row.Number("hp", r.HPMax, 1, 9999);
    r.ArmStrength = row.Number("arm", r.ArmStrength, -most, most);
    r.LegStrength = row.Number("leg", r.LegStrength, -most, most);
    r.Intelligence = row.Number("intelligence", r.Intelligence, -most, most);
    r.Money = row.Number("money", r.Money, 0, CharacterRecord::kMostMoney);
    r.WantEat = row.Text("favourite_food");
    Read(row, "personality", kPersonalities, r.isPersonality);
    Read(row, "club", kClubs, r.JoinedClub);
    // A negative answer becomes 0, which Describe reads as being in no class.
    r.ClassRoom = std::max(StudentManager::GetClassroomFromID(id), 0);
    return r;
}

// Of whoever can be played.
std::string PlayedSlot(int id) {
    const auto chara = PlayedNumber(id);
    return chara ? "ChangeCharacter[" + std::to_string(*chara) + "]" : "";
}

// The number says where pupils and the played belong, whatever the cells say. Returns their slot.
std::string CheckPlace(const Row& row, int id) {
    // Works out class, seat and slot from the id and tells about each cell that says otherwise.
    // The result is the slot that was worked out, even when the cell disagrees.
    const std::string room =
        StudentManager::GetClassroomStringFromClassNum(StudentManager::GetClassroomFromID(id));
    const auto place = StudentManager::PlaceOf(id);
    const std::string seat = place ? std::to_string(place->seat) : "";
    std::string slot = PlayedSlot(id);
    // Being played goes before being a pupil, and the cell counts only for those who are neither.
    // A room "1-2" with seat 5 gives "Students1_2[5]".
    if (place && slot.empty()) slot = "Students" + Replaced(room, "-", "_") + "[" + seat + "]";
    if (slot.empty()) slot = row.Text("slot");
    for (const auto& [column, its] : {std::pair{"class", room}, {"seat", seat}, {"slot", slot}})
        if (row.Text(column) != its)
            row.Tell(column, "disagrees with the id, which " +
                                 (its.empty() ? "is no pupil's" : "says " + its));
    return slot;
}

// Cells that are empty leave what chance has given.
void SetColor(const Row& row, const char* column, Color& color) {
    const std::string& text = row.Text(column);
    if (text.empty()) return;
    // Checked in full beforehand, as std::stoul would accept a sign or "0x", stop quietly at a
    // wrong letter, and throw if there is no digit at all. The unsigned char matters because
    // std::isxdigit is undefined for negative values.
    const bool isColor = text.size() == 6 && std::ranges::all_of(text, [](unsigned char digit) {
                             return std::isxdigit(digit);
                         });
    if (isColor)
        color = Color(std::stoul(text, nullptr, 16));
    else
        row.Tell(column, "is no colour");
}

constexpr int kGrown = 20, kFullBeard = 2;

art::Person LooksOf(const Row& row, const CharacterRecord& who, uint32_t number,
                    const art::Wardrobe& wardrobe) {
    const auto outfit = [&](const std::string& key) { return wardrobe.FindOutfit(key); };
    const auto hair = [&](const std::string& key) { return wardrobe.FindHair(key); };
    // First makes a complete person from the row's number, then lets the filled cells replace
    // single traits. An outfit the wardrobe doesn't know becomes a hoodie.
    art::Person p = art::Somebody(wardrobe, number, who.Sex == 1, float(who.Age),
                                  row.Find("outfit", outfit) ? row.Text("outfit") : "hoodie");
    if (row.Find("hair", hair)) p.hair = row.Text("hair");
    // Else he is taken for a woman.
    if (!p.female && who.Age >= kGrown && p.hair == "long") p.beard = kFullBeard;
    SetColor(row, "hair_colour", p.hairColor);
    SetColor(row, "eye_colour", p.face.eye);
    SetColor(row, "skin", p.skin);
    // Looks up the outfit actually worn, which may be the hoodie. Its own dye is counted from 1,
    // so 1 means the first of the dyes.
    if (const auto* worn = wardrobe.FindOutfit(p.outfit))
        SetColor(row, "colour", p.dyes.at(size_t(worn->own - 1)));
    p.build = row.Number("build", p.build, -1.f, 2.f);
    // The table has centimetres and the person metres: 165 becomes 1.65. Without a number the
    // height goes through both conversions and stays as it was.
    p.height = row.Number("height", p.height * 100, 10.f, 999.f) / 100;
    const bool hasGlasses = row.Number<int>("glasses", !p.glasses.empty(), 0, 1);
    // Changes something only if the cell contradicts chance, so a pair already given is kept when
    // the cell says 1.
    if (hasGlasses != !p.glasses.empty()) p.glasses = hasGlasses ? "Glasses/Megane_Maru" : "";
    return p;
}

// These switch on a field of the status. The words in kOtherFlags are merely known here, so that
// ReadFlags doesn't take them for mistakes.
constexpr std::pair<std::string_view, bool CharacterStatus::*> kFlags[] = {
    {"Revenge", &CharacterStatus::Revenge},
    {"isChild", &CharacterStatus::isChild},
    {"isCat", &CharacterStatus::isCat},
    {"LoadStatusOnInstantiate", &CharacterStatus::LoadStatusOnInstantiate},
};

// What others ask for.
constexpr std::string_view kOtherFlags[] = {
    "AI_SpeedUpTrigger", "AllowAddOrder",   "ChatLongSetting", "Like1OverAisatu", "MorningGreeting",
    "ShopMember",        "TalkAreaTrigger", "enemy",           "isIsya"};

std::string ReadFlags(const Row& row) {
    const auto isKnown = [](const std::string& word) {
        return std::ranges::count(kOtherFlags, word) ||
               std::ranges::count(kFlags, word, [](auto& flag) { return flag.first; });
    };
    for (std::string word : row.Words("flags")) {
        // Words may be parted by commas as well as spaces: "isCat, enemy" arrives as "isCat," and
        // "enemy".
        if (word.ends_with(',')) word.pop_back();
        row.Find("flags", isKnown, word);
    }
    // The check above only tells about unknown words; the text is kept whole, with them in it.
    return row.Text("flags");
}

// Kept out of kLines because its field takes a list of lines instead of a single text.
constexpr std::string_view kNews = "str_Info";
constexpr std::pair<std::string_view, std::string ChatEvent::*> kLines[] = {
    {"str_Thankyou", &ChatEvent::str_Thankyou}, {"TalkOther", &ChatEvent::TalkOther}};

std::string ReadLineField(const Row& row) {
    row.Find("line_field", [](const std::string& name) {
        return name == kNews ||
               std::ranges::count(kLines, name, [](auto& one) { return one.first; });
    });
    return row.Text("line_field");
}

constexpr const char* kLastWords[] = {"うぐっ…", "もうダメ…", "ばたんきゅー…", "覚えてろよ…",
                                      "あーれー…"};

} // namespace

void CastMember::Describe(CharacterStatus& status) const {
    // Replaces the whole record part of the status, so whatever a caller has put into those fields
    // before is lost.
    static_cast<CharacterRecord&>(status) = record;
    for (const auto& [name, flag] : kFlags)
        if (Has(name)) status.*flag = true;
    // Whoever can be played eats and sleeps for it, and enemies stay beaten.
    const bool getsWell = !slot.starts_with("ChangeCharacter") && !Has("enemy");
    status.AutoRecoverON = status.isAutoRecover = getsWell;
}

void CastMember::Describe(ChatEvent& voice) const {
    voice.str_Aisatu = greeting;
    voice.Manner = manner;
    // Added behind any last words already there, so describing the same voice twice would double
    // them.
    voice.str_Die.insert(voice.str_Die.end(), std::begin(kLastWords), std::end(kLastWords));
    for (const auto& [name, field] : kLines)
        if (name == ownLine) voice.*field = line;
    // News needs two fields: the line itself, and a fixed text for TalkOther.
    if (ownLine == kNews) {
        voice.str_Info = {line};
        voice.TalkOther = "情報";
    }
    voice.isIsya = Has("isIsya");
    voice.ShopMember = voice.SitNearTalk = Has("ShopMember");
    if (voice.ShopMember) voice.str_SitNearTalk = "いらっしゃいませ！";
    voice.AllowAddOrder = Has("AllowAddOrder");
    voice.Like1OverAisatu = Has("Like1OverAisatu");
    voice.ForCatAtSchool = voice.ForChildAtSchool =
        record.ClassRoom > 0 || objectName.find("Sensei") != std::string::npos;
}

Cast::Cast(const art::Wardrobe& wardrobe) : table_(ReadTable("cast.tsv")) {
    uint32_t number = 0;
    for (const Row& row : table_.Rows()) {
        // Counted before any row is skipped, since LooksOf makes the person from this number. An
        // empty row thus keeps the looks of everybody below it unchanged.
        ++number;
        const std::string& name = row.Text("object_name");
        if (name.empty() && row.Text("slot").empty()) continue; // keeps a number free
        // Only members already read are counted, so the first row with a name keeps it.
        const bool isTaken = std::ranges::count(members_, name, &CastMember::objectName);
        if (!row.IsFilled("object_name") || !row.IsNew("object_name", isTaken)) continue;
        const CharacterRecord record = RecordOf(row, NumberFor(row));
        // Each member points back to its row, so the table must stay in place as long as the
        // members are used.
        members_.push_back({.objectName = name,
                            .record = record,
                            .flags = ReadFlags(row),
                            .greeting = row.Text("greeting_ja"),
                            .ownLine = ReadLineField(row),
                            .line = row.Text("line_ja"),
                            .looks = LooksOf(row, record, number, wardrobe),
                            .manner = row.Text("manner"),
                            .weapon = row.Text("toy weapon"),
                            .slot = SlotFor(row, record.ID),
                            .home = row.Text("home"),
                            .post = row.Text("post"),
                            .day = row.Text("timetable"),
                            .hiddenFrom = row.Number("hidden_from", CastMember::kAlwaysThere, 0,
                                                     CastMember::kAlwaysThere),
                            .row = &row});
    }
}

// The town can't do without those who can be played: their slot says who they are, too.
int Cast::NumberFor(const Row& row) const {
    const int id = row.Number("id", kNobody, 1, kLastNumber);
    // A slot that belongs to a played id beats the number in the cell, and the difference is told.
    for (const int played : kPlayedIDs)
        if (id != played && row.Text("slot") == PlayedSlot(played)) {
            row.Tell("id", "disagrees with the slot, which says " + std::to_string(played));
            return played;
        }
    const auto isPlayed = [&](const Row& other) { return other.Text("slot") == PlayedSlot(id); };
    // Somebody else may not take a played id if any row, even one further down, has the slot that
    // goes with it. Without such a row the claim stands.
    const bool isOthers =
        PlayedNumber(id) && !isPlayed(row) && std::ranges::any_of(table_.Rows(), isPlayed);
    return row.IsNew("id", isOthers || Find(id)) ? id : kNobody;
}

// Whoever has lost their number or their place to somebody stays away. An event's cast, which has
// no number, needs no place either.
std::string Cast::SlotFor(const Row& row, int id) const {
    const bool isNumbered = !row.Text("id").empty();
    // No number is fine for a row that never had one but names a slot. With a number in the cell,
    // it means that the number was lost, and the place goes with it.
    if (id == kNobody && (isNumbered || row.Text("slot").empty())) return "";
    const std::string slot = CheckPlace(row, id);
    // Only a slot ending in a bracket, such as "Students1_2[5]", is a place for one; others can be
    // shared.
    const bool isTaken =
        slot.ends_with(']') && std::ranges::count(members_, slot, &CastMember::slot);
    return row.IsFilled("slot") && row.IsNew("slot", isTaken) ? slot : "";
}

const CastMember* Cast::Find(int id) const {
    const auto found = std::ranges::find(members_, id, [](auto& who) { return who.record.ID; });
    // Members without a number all carry kNobody, so a search for it would find the first of them;
    // the answer is null instead.
    return id == kNobody || found == members_.end() ? nullptr : &*found;
}

// For callers that can't go on without this member: it throws where Find gives null.
const CastMember& Cast::At(int id) const {
    if (const CastMember* who = Find(id)) return *who;
    throw std::out_of_range("cast.tsv: nobody has the id " + std::to_string(id));
}
