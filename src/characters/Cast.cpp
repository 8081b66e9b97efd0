#include "characters/Cast.h"

#include "art/people/Somebody.h"
#include "art/people/Wardrobe.h"
#include "characters/CharacterStatus.h"
#include "characters/KindNames.h"
#include "conversation/ChatEvent.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "math/Kinds.h"

#include <algorithm>
#include <stdexcept>

namespace {

using Row = Table::Row;

template <class E, size_t N>
E Named(const std::string_view (&names)[N], const std::string& name, E otherwise) {
    static_assert(N == CountOf<E>());
    const auto found = std::ranges::find(names, name);
    return found == std::end(names) ? otherwise : E(found - names);
}

// "2-1" is 21.
int ClassRoom(const std::string& name) {
    return name.size() == 3 ? (name[0] - '0') * 10 + name[2] - '0' : 0;
}

CharacterRecord RecordOf(const Row& row) {
    CharacterRecord r;
    r.ID = row.Number<int>("id", CharacterRecord::kNobody);
    r.Sex = row.Text("sex") == "f";
    r.Age = row.Number<int>("age", r.Age);
    r.Stature = row.Number<float>("height", r.Stature);
    r.Name = row.Text("name_en");
    r.HP = r.HPMax = row.Number<int>("hp", r.HPMax);
    r.ArmStrength = row.Number<float>("arm", r.ArmStrength);
    r.LegStrength = row.Number<float>("leg", r.LegStrength);
    r.Intelligence = row.Number<float>("intelligence", r.Intelligence);
    r.Money = row.Number<int>("money", r.Money);
    r.WantEat = row.Text("favourite_food");
    r.isPersonality = Named(kPersonalities, row.Text("personality"), r.isPersonality);
    r.JoinedClub = Named(kClubs, row.Text("club"), r.JoinedClub);
    r.ClassRoom = ClassRoom(row.Text("class"));
    return r;
}

// Cells that are empty leave what chance has given.
void SetColor(const Row& row, const char* column, Color& color) {
    const std::string& text = row.Text(column);
    if (!text.empty()) color = Color(std::stoul(text, nullptr, 16));
}

constexpr int kGrown = 20, kFullBeard = 2;

art::Person LooksOf(const Row& row, const CharacterRecord& who, uint32_t number,
                    const art::Wardrobe& wardrobe) {
    const std::string& outfit = row.Text("outfit");
    art::Person p = art::Somebody(wardrobe, number, who.Sex == 1, float(who.Age),
                                  outfit.empty() ? "hoodie" : outfit);
    if (!row.Text("hair").empty()) p.hair = row.Text("hair");
    // Else he is taken for a woman.
    if (!p.female && who.Age >= kGrown && p.hair == "long") p.beard = kFullBeard;
    SetColor(row, "hair_colour", p.hairColor);
    SetColor(row, "eye_colour", p.face.eye);
    SetColor(row, "skin", p.skin);
    if (const auto* worn = wardrobe.FindOutfit(p.outfit))
        SetColor(row, "colour", p.dyes.at(size_t(worn->own - 1)));
    p.build = row.Number<float>("build", p.build);
    p.height = row.Number<float>("height", p.height * 100) / 100;
    const bool hasGlasses = row.Text("glasses") == "1";
    if (!row.Text("glasses").empty() && hasGlasses != !p.glasses.empty())
        p.glasses = hasGlasses ? "Glasses/Megane_Maru" : "";
    return p;
}

constexpr std::pair<std::string_view, bool CharacterStatus::*> kFlags[] = {
    {"Revenge", &CharacterStatus::Revenge},
    {"isChild", &CharacterStatus::isChild},
    {"isCat", &CharacterStatus::isCat},
    {"LoadStatusOnInstantiate", &CharacterStatus::LoadStatusOnInstantiate},
};

constexpr std::pair<std::string_view, std::string ChatEvent::*> kLines[] = {
    {"str_Thankyou", &ChatEvent::str_Thankyou}, {"TalkOther", &ChatEvent::TalkOther}};

constexpr const char* kLastWords[] = {"うぐっ…", "もうダメ…", "ばたんきゅー…", "覚えてろよ…",
                                      "あーれー…"};

} // namespace

void CastMember::Describe(CharacterStatus& status) const {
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
    voice.str_Die.insert(voice.str_Die.end(), std::begin(kLastWords), std::end(kLastWords));
    for (const auto& [name, field] : kLines)
        if (name == ownLine) voice.*field = line;
    if (ownLine == "str_Info") {
        voice.str_Info = {line};
        voice.TalkOther = "情報";
    }
    voice.isIsya = Has("isIsya");
    voice.ShopMember = voice.SitNearTalk = Has("ShopMember");
    if (voice.ShopMember) voice.str_SitNearTalk = "いらっしゃいませ！";
    voice.ForCatAtSchool = voice.ForChildAtSchool =
        record.ClassRoom > 0 || objectName.find("Sensei") != std::string::npos;
}

Cast::Cast(const art::Wardrobe& wardrobe) {
    const Table table(ReadData("cast.tsv"));
    for (const Row& row : table.Rows()) {
        const CharacterRecord record = RecordOf(row);
        members_.push_back(
            {.objectName = row.Text("object_name"),
             .record = record,
             .flags = row.Text("flags"),
             .greeting = row.Text("greeting_ja"),
             .ownLine = row.Text("line_field"),
             .line = row.Text("line_ja"),
             .looks = LooksOf(row, record, uint32_t(members_.size() + 1), wardrobe),
             .manner = row.Text("manner"),
             .weapon = row.Text("toy weapon"),
             .slot = row.Text("slot"),
             .home = row.Text("home"),
             .post = row.Text("post"),
             .day = row.Text("timetable"),
             .hiddenFrom = row.Number<int>("hidden_from", CastMember::kAlwaysThere)});
    }
}

const CastMember& Cast::At(int id) const {
    for (const CastMember& member : members_)
        if (member.record.ID == id) return member;
    throw std::out_of_range("nobody has the number " + std::to_string(id));
}
