// Draws what two people do together: a sheet for whoever can be played, a row for each partner,
// from all sides.
//   build/release/tests/TogetherSheets /tmp/sheets              all
//   build/release/tests/TogetherSheets /tmp/sheets Hug 0 2      hugs of the first and the third
#include "Heads.h"
#include "actions/Carry.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "engine/input/Input.h"
#include "kit/characters/Health.h"
#include "sheets/Studio.h"

#include <cstdio>
#include <fstream>
#include <set>

namespace {

// Plays the wanted acts between a player and a line of partners, and saves a sheet for each act
// and player. Draw puts the player on the stage; AddRow then invites a partner, begins the act,
// takes its pictures and ends it before the next partner comes. The tiles gather in rows_ until
// Save writes them. Lifting goes through the player's Carry and the other acts begin through
// TalkManager, so an act needs both people on the stage first.
constexpr int kTile = 240; // pixels
// In heights of the player.
constexpr Vec3 kEyes[] = {{-1.5f, 0.9f, 0.13f},
                          {1.5f, 0.9f, 0.13f},
                          {0.5f, 1, 1.6f},
                          {-0.5f, 1.1f, -1.3f},
                          {0.1f, 2.2f, -0.4f}};

constexpr const char* kPartners[] = {"MobBoy_70",
                                     "MobGirl_03",
                                     "MobMan_Sensei_Taiiku_121",
                                     "MobMan_Netaro",
                                     "MobGirl_Yuenchi_108",
                                     "MobGirl_Child_103",
                                     "nekoSituji(Player",
                                     "TeddyBearSS_Evil",
                                     "Boku_Uniform1(Player",
                                     "tamakiItokoBody(Player"};
constexpr const char* kAnimals[] = {"Scene/Kitten_Mikan", "Scene/Dog", "Scene/SheepBaby",
                                    "Scene/Chicken",      "Scene/Pig", "Scene/Cow",
                                    "Animal/Blitz"};

TalkManager& Talk() { return *TalkManager::Instance(); }
Object& Player() { return *System().m_Character; }

// StartAbility takes no arguments, so whom to carry and how must be in the fields before it is
// called. A limp partner dies first, and is lifted dead.
void Lift(Object& other, int how, bool isLimp) {
    if (isLimp) other.Get<Health>()->InstantDeath();
    auto& carry = *Player().Get<Carry>();
    carry.m_CarryObject = other;
    carry.AnimeNum = how;
    carry.StartAbility();
}
void PutDown(Object&) { Player().Get<Carry>()->StopAbility(true); }
void Nothing(Object&) {}

struct Act {
    const char* name;
    void (*begin)(Object& other);
    // Each wait counts from the picture before: {30, 20} would take pictures 30 and 50 frames
    // after the beginning, and make a row of ten tiles from the five eyes.
    std::vector<int> moments; // frames until each picture
    void (*end)(Object& other);
    bool withAnimals = false;
};
const Act kActs[] = {
    {"Hug", [](Object&) { Talk().Hug(); }, {50}, Nothing},
    {"HighFive", [](Object&) { Talk().HighFive(); }, {24}, Nothing},
    {"Hands",
     [](Object&) { Talk().HoldHands(); },
     {40},
     [](Object&) { HoldHandsIKManager::Instance()->EndHoldHands(); },
     true},
    {"Arms", [](Object& other) { Lift(other, Carry::kInArms, false); }, {60}, PutDown, true},
    {"ArmsLimp", [](Object& other) { Lift(other, Carry::kInArms, true); }, {60}, PutDown},
    {"Shoulder",
     [](Object& other) { Lift(other, Carry::kOverShoulder, false); },
     {60},
     PutDown,
     true},
    {"ShoulderLimp", [](Object& other) { Lift(other, Carry::kOverShoulder, true); }, {60}, PutDown},
};

class PairStudio : Studio {
public:
    explicit PairStudio(std::string folder) : Studio(kTile, 44), folder_(std::move(folder)) {}
    void Draw(const Act& act, int player);

private:
    void AddRow(const Act& act, const std::string& partner, bool isLittle);
    // Scales the eye and its target by the height of the player's head, so that short and tall
    // players fill the picture alike. With the head at 1.5 the first eye stands 2.25 to the side
    // and 1.35 up, and looks at a height of 1.08. Below 0.9 the scale shrinks no further. The
    // height is taken in the world, so the player has to stand on ground at 0.
    Tile TakeFrom(Vec3 from) {
        const float tall = std::max(System().m_CharacterStatus->Headtrm->Position().y, 0.9f);
        return Take(Player().ToWorld(from * tall), Player().ToWorld(Vec3{0, 0.72f, 0.13f} * tall));
    }
    void Save(const std::string& name) const;

    std::string folder_;
    std::vector<std::vector<Tile>> rows_;
};

void PairStudio::AddRow(const Act& act, const std::string& partner, bool isLittle) {
    // Nobody can be their own partner; the sheet then has a row less.
    if (partner == Player().name) return;
    Object& other = stage_.Invite(partner);
    // Comes before the act, which has to begin with the small body.
    if (isLittle) other.Get<CharacterStatus>()->ChangeBodySize(true);
    stage_.Frames(2);
    act.begin(other);
    std::vector<Tile> row;
    for (const int frames : act.moments) {
        stage_.Frames(frames);
        for (const Vec3 from : kEyes) row.push_back(TakeFrom(from));
        // A partner without a part named Body still gets a row of tiles, but no figure is printed.
        if (other.Below("Body"))
            std::printf("%-12s %-24s %-26s %s %5.1f cm\n", act.name, Player().name.c_str(),
                        partner.c_str(), isLittle ? "little" : "      ",
                        double(RoomBetween(HeadOf(Player()), HeadOf(other)) * 100));
    }
    rows_.push_back(std::move(row));
    act.end(other);
    // Gives the ending time to play out before the next partner is invited.
    stage_.Frames(110);
}

void PairStudio::Save(const std::string& name) const {
    SaveSheet(folder_ + "/" + name + ".ppm", rows_, kTile, kTile);
}

void PairStudio::Draw(const Act& act, int player) {
    // One studio draws all the sheets, and without this each would begin with the rows of those
    // before.
    rows_.clear();
    stage_.Lead(player);
    for (const char* partner : kPartners) AddRow(act, partner, false);
    // These two come a second time, made little. That makes up to 12 rows, or 19 with the animals.
    for (const char* partner : {"MobBoy_70", "MobGirl_03"}) AddRow(act, partner, true);
    if (act.withAnimals)
        for (const char* animal : kAnimals) AddRow(act, animal, false);
    stage_.SendHome();
    Save(act.name + std::to_string(player));
}

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("TogetherSheets FOLDER [ACT] [PLAYER...]"), 1;
    PairStudio studio(words[1]);
    // The players start at the fourth word; min keeps the range empty, not backwards, when there
    // are only two words. The set sorts them and drops repeats: 2 0 2 draws 0 and then 2.
    std::set<std::string> players(words + std::min(count, 3), words + count);
    if (players.empty()) players = {"0", "1", "2", "3", "4"};
    // The whole name has to match, so Arms does not draw ArmsLimp as well, and an unknown act
    // draws nothing.
    for (const Act& act : kActs)
        if (count < 3 || act.name == std::string(words[2]))
            for (const std::string& player : players) studio.Draw(act, std::stoi(player));
}
