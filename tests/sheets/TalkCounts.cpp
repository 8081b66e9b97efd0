// Counts how many different things people say: to thirty greetings, thirty compliments and thirty
// visits each, at every level of liking.
//   build/release/tests/TalkCounts /tmp/talks            all: figures here, and all lines in there
//   build/release/tests/TalkCounts /tmp/talks MobGirl    those whose object's name has that in it
//   build/release/tests/TalkCounts /tmp/talks "" Japanese
#include "SaidBy.h"
#include "Stage.h"
#include "conversation/ChatEvent.h"
#include "conversation/SmallTalk.h"
#include "core/messages/Bubbles.h"
#include "engine/physics/Collider.h"
#include "npc/moods/Moods.h"
#include "persistence/texts/Localize.h"

#include <cstdio>
#include <fstream>
#include <map>
#include <set>

namespace {

// Does the same few acts to each wanted person of the cast, over and over at each level of liking,
// and gathers the different answers in sets. The player is put on the stage once, before the loop;
// the guests are invited one by one, and SaidBy reads what they answer. Each person's different
// lines go to the file with the name, act and level, while the figures for act and level add up
// over all people and are printed at the end.
constexpr int kTimes = 30;
constexpr std::pair<const char*, int> kLevels[] = {
    {"stranger", 0}, {"acquaintance", 10}, {"friend", 45}, {"best friend", 75}, {"closest", 120}};

CharacterStatus& Player() { return *System().m_CharacterStatus; }

void Hello(CharacterStatus&) { TalkManager::Instance()->Hello(); }
void Praise(CharacterStatus& who) { ReplyTo({"頼りになるね"}, Player(), who); }
// Clears what the visit before has left, the flag and the wait of the voice and the heart of the
// mind, so that thirty visits in a row each start alike. The player's collider is handed straight
// to Aisatu, so nobody has to walk up.
void Visit(CharacterStatus& who) {
    Game::Instance().time.Now += 10; // the last talk is over
    auto& voice = *who.object->Get<ChatEvent>();
    voice.isSaw = false;
    voice.AisatuWait = 0;
    voice.Aisatu(*Player().object->Get<CapsuleCollider>());
    auto& mind = *who.object->Get<CharacterAI>();
    if (mind.m_ParticleHeart) mind.m_ParticleHeart->Destroy();
    mind.m_ParticleHeart = nullptr;
    CheckMoodParticle(mind);
}

constexpr struct {
    const char* name;
    void (*act)(CharacterStatus& who);
} kActs[] = {{"hello", Hello}, {"compliment", Praise}, {"visit", Visit}};

} // namespace

int main(int count, char** words) {
    if (count < 2) return std::puts("TalkCounts FILE [NAME [LANGUAGE]]"), 1;
    Game game;
    Content content{game, "/tmp"};
    Stage stage{game, content};
    Localize::Instance()->CurrentLanguage = count > 3 ? words[3] : "English";
    std::ofstream out(words[1]);
    stage.Lead(Stage::kGirl);
    std::map<std::string, std::set<std::string>> all;
    std::map<std::string, int> each, least;
    int people = 0;
    for (const CastMember& member : content.cast.All()) {
        const std::string& name = member.objectName;
        // A part of the name is enough, and case counts: MobGirl takes MobGirl_03 as well.
        const bool isWanted = name.find(count > 2 ? words[2] : "") != name.npos;
        if (!isWanted || name.empty() || name.starts_with("AI_") || member.Has("enemy") ||
            member.slot.starts_with("ChangeCharacter"))
            continue;
        ++people;
        Object& guest = stage.Invite(name);
        auto& who = *guest.Get<CharacterStatus>();
        for (const auto& [level, liking] : kLevels)
            for (const auto& act : kActs) {
                std::set<std::string> said;
                for (int i = 0; i < kTimes; ++i) {
                    // Set anew for each try, so that liking won or lost in one does not carry over
                    // and shift the level of the next.
                    who.Likability[size_t(Player().ID)] = int16_t(liking);
                    who.isMood = 0;
                    System().bubbles->chatUI = {};
                    act.act(who);
                    if (act.act == Hello) guest.Get<ChatEvent>()->SayNext();
                    // A try without an answer adds nothing, so somebody who stays silent counts as
                    // 0 different lines.
                    if (const std::string line = SaidBy(guest); !line.empty()) said.insert(line);
                }
                const std::string key = std::string(act.name) + " to a " + level;
                const int different = int(said.size());
                each[key] += different;
                // A new entry in the map is 0 and would stay the least for good, so the first
                // person sets it: 12, 9 and 20 lines give 12, 9 and 9.
                least[key] = people == 1 ? different : std::min(least[key], different);
                // A line that two people share counts twice in each but once here, so the last
                // column can be less than the sum over all people.
                all[key].insert(said.begin(), said.end());
                for (const std::string& line : said)
                    out << member.record.Name << '\t' << key << '\t' << line << '\n';
            }
    }
    std::printf("%d people, %d times each: different answers\n", people, kTimes);
    // With nobody wanted the map is empty, and nothing is divided by zero people.
    for (const auto& [key, lines] : all)
        std::printf("%-32s least %3d  mean %5.1f  in all %5zu\n", key.c_str(), least[key],
                    double(each[key]) / people, lines.size());
}
