// Speaks to people all over the town, at many hours, and prints what is said and answered: to be
// read.
//   build/release/tests/Exchanges 300            so many
//   build/release/tests/Exchanges 100 Japanese
#include "LivingTown.h"
#include "SaidBy.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "conversation/ChatEvent.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/SmallTalk.h"
#include "conversation/TalkManager.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Bubbles.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "persistence/texts/Localize.h"

#include <cstdio>
#include <cstdlib>

namespace {

// Holds short exchanges with people drawn by chance and prints both sides. For each of these hours
// main jumps there, gathers who can talk and hands one after another to SpeakTo. That gives the
// person a fresh mood and liking, then either greets or says a line that suits them, and Print
// reads the answer back from the person. Settings have to come before the words, as the answer is
// made when these are spoken.
constexpr const char* kHours[] = {"Mon 08:05", "Mon 12:40", "Tue 09:33", "Tue 16:00", "Wed 15:05",
                                  "Wed 19:00", "Thu 11:32", "Fri 13:05", "Sat 17:30", "Sun 11:00"};
constexpr const char* kShared[] = {"meal", "lesson", "club", "walk", "photo", "race"};

std::vector<CharacterStatus*> People() {
    std::vector<CharacterStatus*> people;
    // Leaves out whoever lacks an AI or a ChatEvent, and people with a negative ID; animals are
    // taken whatever their ID is.
    for (CharacterStatus* who : Game::Instance().world.FindAll<CharacterStatus>())
        if (who->object->Get<CharacterAI>() && who->object->Get<ChatEvent>() &&
            who->object->tag != "Player" && (who->isAnimal || who->ID >= 0))
            people.push_back(who);
    return people;
}

void Print(const CharacterStatus& who, const std::string& words) {
    std::printf("%s (%d, %d): %s - %s\n", Localize::GetName(who).c_str(), who.Age, who.ClassRoom,
                words.c_str(), SaidBy(*who.object).c_str());
}

void SpeakTo(CharacterStatus& who) {
    CharacterStatus& player = *System().m_CharacterStatus;
    Random& random = Game::Instance().random;
    who.isMood = 0;
    // Liking is kept for each playable character, hence the index; one of three levels is drawn,
    // so that answers to strangers and to friends both turn up.
    who.Likability[size_t(player.ID)] = int16_t(random.OneOf(std::vector{0, 20, 45}));
    if (random.Chance(0.3f)) Memories::Keep(who, random.OneOf(kShared));
    // Emptied first, so that no bubble of the exchange before is left when the answer is read.
    System().bubbles->chatUI = {};
    if (random.Chance(0.25f)) {
        // Hello needs to know whom it is for. A greeting prints two lines: the answer to it, and
        // what is said next.
        TalkManager::Instance()->g_Status = who;
        TalkManager::Instance()->Hello();
        Print(who, "Hello");
        who.object->Get<ChatEvent>()->SayNext();
        return Print(who, "...");
    }
    const Remark remark = random.OneOf(DrawTalkLines(who));
    ReplyTo(remark, player, who);
    Print(who, Phrases::SaidTo(who, remark.words));
}

} // namespace

int main(int count, char** words) {
    LivingTown game;
    if (count > 2) Localize::Instance()->CurrentLanguage = words[2];
    for (const char* path : {"Animal/Blitz", "Scene/Pig", "Scene/Chicken", "Scene/Kitten_Sumi"})
        AddCharacter(game.world.Add("Animals"), path, {});
    const int all = count > 1 ? std::atoi(words[1]) : 300;
    for (const char* hour : kHours) {
        game.JumpTo(hour);
        game.Advance(1 / 30.f);
        // Gathered anew for each hour, after the jump and a frame, so the list fits who is there
        // now.
        std::vector<CharacterStatus*> people = People();
        // Shared out evenly and rounded down: 300 make 30 an hour, 25 make only 2, and fewer than
        // 10 none. The same person can be drawn again.
        for (int i = 0; i < all / int(std::size(kHours)); ++i) SpeakTo(*game.random.OneOf(people));
    }
}
