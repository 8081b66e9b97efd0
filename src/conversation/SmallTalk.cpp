/*
 * Makes up the five remarks that the player can choose from in a talk, and works out what the
 * chosen one does. DrawTalkLines mixes compliments, a request for money or a question, and
 * put-downs; ReplyTo tells the kinds apart again and lets one of the Take functions change liking,
 * mood or face and return the reply. That goes to the partner's Talker, with a retort, an
 * invitation, a gesture or money held out where it calls for one. The Japanese texts serve as
 * keys, so a line must be spelt the same in each table that names it.
 */
#include "conversation/SmallTalk.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/Friendship.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"
#include "props/items/Present.h"

#include <algorithm>
#include <cctype>
#include <optional>

using enum CharacterRecord::Personality;

namespace {

using Lines = std::vector<const char*>;

constexpr const char* kCompliments[] = {
    "綺麗だね。",           "頭いいよね。",       "センスいいね。", "今日の髪型良いね。",
    "思いやりがあるよね。", "綺麗な目をしてるね", "いい顔してるね", "尊敬しちゃうよ",
    "字がきれいだよね",     "頼りになるね"};

// They neither write nor dress, and what they have has no laces.
constexpr const char* kNotForAnimals[] = {"センスいいね。",       "今日の髪型良いね。",
                                          "思いやりがあるよね。", "尊敬しちゃうよ",
                                          "字がきれいだよね",     "お前バカだろ。",
                                          "ブサイクだね。",       "あっち行けよ。",
                                          "足短いよね",           "アンコウみたいな顔してるね"};

// Swimmers have no laces, and nothing on that could be odd or back to front.
constexpr struct {
    std::string_view line;
    bool (*suits)(const Object& partner);
} kOfClothes[] = {{"今日の髪型良いね。", ShowsHair},
                  {"お前バカだろ。", WearsSocks},
                  {"足短いよね", WearsSocks},
                  {"アンコウみたいな顔してるね", WearsSocks}};

struct PutDown {
    const char* line;
    const char* retort = nullptr; // none: any of the general ones
};
constexpr PutDown kPutDowns[] = {
    {"お前バカだろ。"},
    {"ブサイクだね。"},
    {"デブだね。"},
    {"気持ち悪いよ。"},
    {"あっち行けよ。", "お前があっち行け！"},
    {"化粧濃いよ", "すっぴんだボケ"},
    {"頭悪そう", "お前は性格悪いよ"},
    {"口臭いよ", "ケンカ売ってんのか？"},
    {"足短いよね", "鏡見たことあんの？"},
    {"アンコウみたいな顔してるね", "鏡見たことあんの？"},
};
constexpr const char* kRetorts[] = {"はいはい、そうですね。", "お前が言うな。",
                                    "お前は能無しだろ？",     "意地悪だな！",
                                    "訴えてやる！",           "お前サイアクだな。"};
constexpr struct {
    const char *reply, *state;
} kGestures[] = {{"頭おかしい？", "talk_kurukuru"},
                 {"お前は能無しだろ？", "talk_kurukuru"},
                 {"ごめん、今お金ないんだ。", "talk_deney"}};

// Occasions of data/lines.tsv: "ask.own" is what the player says, "answer.own" the reply. Nobody is
// asked the same again for so many days: what has one answer rests longer.
constexpr struct Topic {
    const char* name;
    int rests = 1;
} kTopics[] = {{"own", 3},     {"lunch", 3},    {"subject", 3},  {"food", 2},
               {"lesson", 2},  {"study", 2},    {"homework", 2}, {"club", 3},
               {"weather", 2}, {"together", 2}, {"work", 2},     {"town", 2}};

constexpr const char* kAskForMoney = "お金ちょうだい。";
constexpr const char* kHereYouAre[] = {"ほらよ。", "はい、どうぞ。"}; // with the money in hand

constexpr int kPleased = 2, kBothered = -1, kHurt = -3;
constexpr int kUsedToIt = 41; // from this liking on, compliments count half
constexpr float kShown = 4;   // seconds, of a face

Random& Chance() { return Game::Instance().random; }

bool Suits(const CharacterStatus& partner, std::string_view line) {
    if (partner.isAnimal)
        return std::ranges::find(kNotForAnimals, line) == std::end(kNotForAnimals);
    return std::ranges::all_of(kOfClothes, [&](const auto& each) {
        return each.line != line || each.suits(*partner.object);
    });
}

// What there is to say about at this hour, in this place, to this person.
std::optional<Remark> DrawTopic(const CharacterStatus& partner) {
    const Talker& talker = Talker::Of(*partner.object);
    std::vector<const char*> topics;
    for (const Topic& topic : kTopics)
        if (!talker.WasAsked(topic.name, topic.rests)) topics.push_back(topic.name);
    // Tries the topics in random order until one has words for this partner, and gives none when
    // all are resting or have no words.
    while (!topics.empty()) {
        const char* topic = Chance().OneOf(topics);
        std::erase(topics, topic);
        const std::string words =
            Phrases::Draw(partner, std::string("ask.") + topic, FoodOf(partner));
        if (!words.empty()) return Remark{words, topic};
    }
    return {};
}

std::string InOwnWords(const CharacterStatus& who, const char* occasion, const char* otherwise) {
    const std::string own = Phrases::Draw(who, occasion);
    return own.empty() ? otherwise : own;
}

bool TakesItBadly(const CharacterStatus& partner) {
    return partner.isPersonality == Kougeki || partner.isMood < 0;
}

void Please(CharacterStatus& player, CharacterStatus& partner) {
    // An Intelligence of 35 gives 2 + 3 = 5, halved to 2 once the player's own liking has reached
    // 41. Below 0 it counts as 0, so the gain is at least 1.
    int like = kPleased + int(std::max(player.Intelligence, 0.f) / 10);
    if (player.LikingOf(partner.ID) >= kUsedToIt) like /= 2;
    player.AddLike(partner.ID, like);
    partner.AddLike(player.ID, like);
    partner.SetShapeSmile(kShown);
}

// Whoever hears the same again, or nothing but praise, says so.
std::string TakeCompliment(const std::string& line, CharacterStatus& player,
                           CharacterStatus& partner) {
    if (TakesItBadly(partner)) {
        const int liking = partner.LikingOf(player.ID);
        // With a mood of 0 or more, only a Kougeki partner gets this far, so a friend of that kind
        // still thanks, but without a smile or any gain in liking.
        if (partner.isMood >= 0 && liking >= SystemManager::LikeFriend) // would never admit it
            return InOwnWords(partner, "thanks", "だから？");
        partner.SetShapeAnger(kShown);
        return InOwnWords(partner, "rebuff", "だから？");
    }
    Please(player, partner);
    const char* const occasion = Talker::Of(*partner.object).HearPraise(line);
    // Read after Please has added its gain, so a slight grudge may be over with this compliment,
    // while a deep one still brings a rebuff.
    const bool isStillCross = partner.LikingOf(player.ID) < 0;
    return InOwnWords(partner, isStillCross ? "rebuff" : occasion, "ありがとう！");
}

// A friendly question does as much good as a compliment.
std::string TakeQuestion(const std::string& topic, CharacterStatus& player,
                         CharacterStatus& partner) {
    if (!TakesItBadly(partner)) Please(player, partner);
    // Not the same test as TakesItBadly: a Kougeki partner in a fair mood and without a grudge
    // gains no liking, but answers all the same.
    const bool isCross = partner.isMood < 0 || partner.LikingOf(player.ID) < 0;
    if (isCross) return InOwnWords(partner, "cross", "だから？");
    // Only an answered question is noted; after a cross reply the topic is not put to rest.
    Talker::Of(*partner.object).NoteQuestion(topic);
    return Phrases::Draw(partner, "answer." + topic, FoodOf(partner));
}

// Who likes the player, but has never done anything with them, has an idea.
void Invite(const CharacterStatus& player, const CharacterStatus& partner) {
    constexpr int kLikes = 15;
    if (partner.isMood < 0 || partner.LikingOf(player.ID) < kLikes) return;
    if (friendship::IsToldTo(partner) || Chance().Chance(0.5f)) return;
    if (const std::string words = Phrases::DrawNew(partner, "invite", FoodOf(partner));
        !words.empty())
        Talker::Of(*partner.object).Add(words);
}

// The better the liking and the mood, the larger the share.
int Gift(const CharacterStatus& giver, int liking) {
    const float purse = float(std::min(giver.Money, 10'000'000));
    // The sum of liking and mood is the share in thousandths, held between 1 and 500: with 5000
    // yen and a sum of 50 it is 250.
    const int share = int(purse / 100 * float(std::clamp(liking + giver.isMood, 1, 500)) / 10);
    // A share that rounds to 0 becomes 5, but nobody gives more than they have: from 3 yen it is
    // 3, from none or a debt 0.
    return std::min({share > 0 ? share : 5, 1'000'000, std::max(giver.Money, 0)});
}

const char* TakeRequest(const CharacterStatus& player, CharacterStatus& partner) {
    if (partner.IsCat()) return "我们还不熟...";
    if (LooksLikeChild(*partner.object)) return "先生にきかなきゃ。";
    const int liking = partner.LikingOf(player.ID);
    if (partner.isMood < 0 || partner.isPersonality == Kougeki || liking < 10) {
        partner.AddLike(player.ID, kBothered);
        return Chance().OneOf(Lines{"は？", "頭おかしい？"});
    }
    // Liking is at least 10 here, so this stops a liking of exactly 10 with a mood of up to 10,
    // and costs nothing.
    if (partner.isMood <= 10 && liking < 11) return "我们还不熟...";
    // Worked out before liking and mood fall, so the loss does not shrink this gift. The loss
    // stands even when the purse turns out to be empty.
    const int gift = Gift(partner, liking);
    partner.AddLike(player.ID, kHurt);
    partner.isMood -= partner.isMood / 2;
    if (gift == 0) return "ごめん、今お金ないんだ。";
    System().MoneyAddPay(-gift, false, partner.object.Get());
    System().MoneyAddPay(gift, true, player.object.Get());
    return kHereYouAre[partner.Sex != 0];
}

const char* TakePutDown(const PutDown& putDown, const CharacterStatus& player,
                        CharacterStatus& partner) {
    partner.AddLike(player.ID, kHurt);
    partner.SetShapeAnger(kShown);
    return putDown.retort ? putDown.retort : Chance().OneOf(kRetorts);
}

// In English, of which one likes many.
constexpr std::string_view kCounted[] = {"ball",   "breakfast",   "bun",      "cake", "cup",
                                         "cutlet", "frankfurter", "leg",      "meal", "parfait",
                                         "pie",    "roll",        "sandwich", "shake"};

} // namespace

std::string FoodOf(const CharacterStatus& who) {
    const std::string food = Localize::FindKey(who.WantEat);
    // Without a space rfind gives npos, and npos + 1 is 0, so a single word is its own noun.
    const std::string_view noun = std::string_view(food).substr(food.rfind(' ') + 1);
    const auto isNoun = [&](std::string_view counted) {
        return std::ranges::equal(noun, counted, {},
                                  [](unsigned char c) { return std::tolower(c); });
    };
    // "Ham Sandwich" becomes "Ham Sandwiches" and "Melon Bun" becomes "Melon Buns"; a food whose
    // last word is not listed stays as it is. Only the noun is put into lower case, so kCounted
    // must be written that way.
    if (std::ranges::none_of(kCounted, isNoun)) return food;
    return food + (food.ends_with("ch") ? "es" : "s");
}

std::vector<Remark> DrawTalkLines(const CharacterStatus& partner) {
    std::vector<Remark> lines;
    // Adds lines that are not there yet, until there are so many.
    const auto fillUp = [&](size_t count, auto draw) {
        // Ends only because enough different lines suit everybody: animals are left with five
        // compliments and five put-downs, of which at most three and two are needed. Shorter
        // tables or longer exclusions could make it run for ever.
        while (lines.size() < count)
            if (const char* line = draw();
                Suits(partner, line) &&
                std::ranges::find(lines, line, &Remark::words) == lines.end())
                lines.push_back({line});
    };
    const auto compliment = [] { return Chance().OneOf(kCompliments); };
    fillUp(2, compliment);
    // Animals are never asked for money. Where there is no question either, the third place goes
    // to another compliment.
    if (!partner.isAnimal && Chance().Chance(0.5f))
        lines.push_back({kAskForMoney});
    else if (const auto question = DrawTopic(partner))
        lines.push_back(*question);
    fillUp(3, compliment);
    fillUp(5, [] { return Chance().OneOf(kPutDowns).line; });
    return lines;
}

void ReplyTo(const Remark& remark, CharacterStatus& player, CharacterStatus& partner) {
    // Comes first, as the Take functions may set a smile or anger that a later reset would wipe
    // out.
    partner.SetShapeReset();
    const std::string& line = remark.words;
    // Whatever is neither a put-down nor the request, and has no topic, counts as a compliment, so
    // a new kind of remark needs its own test here.
    const auto putDown = std::ranges::find(kPutDowns, line, &PutDown::line);
    const bool isPutDown = putDown != std::end(kPutDowns), isRequest = line == kAskForMoney;
    const std::string reply = isRequest              ? TakeRequest(player, partner)
                              : isPutDown            ? TakePutDown(*putDown, player, partner)
                              : remark.topic.empty() ? TakeCompliment(line, player, partner)
                                                     : TakeQuestion(remark.topic, player, partner);
    Talker& talker = Talker::Of(*partner.object);
    // Replies to requests, and people's replies to put-downs, are given in the partner's own
    // manner; the rest, animals' replies to put-downs included, are looked up as chat texts.
    talker.Answer(*player.object, isRequest || (isPutDown && !partner.isAnimal)
                                      ? Phrases::InOwnManner(partner, reply)
                                      : Localize::FindChat(reply));
    if (isPutDown) talker.Add(Phrases::Draw(partner, "retort"));
    const bool isQuestion = !remark.topic.empty(); // the answer stands for itself
    if (!isRequest && !isPutDown && !isQuestion) Invite(player, partner);
    // Compares the reply as the Take functions returned it, as does the check for money below; the
    // text that is spoken in its place need not match.
    for (const auto& gesture : kGestures)
        if (gesture.reply == reply && !partner.IsCat()) talker.Gesture(gesture.state);
    // TakeRequest returns these two texts once the money has changed hands, so an apology for an
    // empty purse shows none.
    if (std::ranges::find(kHereYouAre, reply) != std::end(kHereYouAre))
        Present::HoldOut(*partner.object, *player.object, PropType::MoneyObj);
}
