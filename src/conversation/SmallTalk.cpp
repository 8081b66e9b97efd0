#include "conversation/SmallTalk.h"

#include "characters/CharacterStatus.h"
#include "conversation/Liking.h"
#include "conversation/Talker.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

using enum CharacterRecord::Personality;

namespace {

using Lines = std::vector<const char*>;

constexpr const char* kCompliments[] = {
    "綺麗だね。",           "頭いいよね。",       "センスいいね。", "今日の髪型良いね。",
    "思いやりがあるよね。", "綺麗な目をしてるね", "いい顔してるね", "尊敬しちゃうよ",
    "字がきれいだよね",     "頼りになるね"};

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
constexpr const char* kRebuffs[] = {"は？バカにしてんの？", "当たり前。", "だから？"};

constexpr int kPleased = 2, kHurt = -3;
constexpr int kUsedToIt = 41; // from this liking on, compliments count half
constexpr float kShown = 4;   // seconds, of a face

Random& Chance() { return Game::Instance().random; }

// Adds lines that are not there yet, until there are so many.
template <class Draw> void FillUp(std::vector<std::string>& lines, size_t count, Draw draw) {
    while (lines.size() < count)
        if (const char* line = draw(); std::ranges::find(lines, line) == lines.end())
            lines.emplace_back(line);
}

Lines ThanksOf(const CharacterStatus& who) {
    if (who.isPersonality == Kurai || who.isPersonality == Otonasii) return {"ありがとう・・・"};
    Lines thanks = {"冗談はほどほどにね。", "ありがとう！"};
    if (who.isPersonality != Futu)
        thanks.push_back(who.Sex == 0 ? "おう！ありがとな。" : "ありがとう。優しいね。");
    return thanks;
}

const char* TakeCompliment(CharacterStatus& player, CharacterStatus& partner) {
    if (partner.isPersonality == Kougeki || partner.isMood < 0) {
        partner.SetShapeAnger(kShown);
        return Chance().OneOf(kRebuffs);
    }
    int like = kPleased + int(std::max(player.Intelligence, 0.f) / 10);
    if (LikingOf(player, partner) >= kUsedToIt) like /= 2;
    AddLike(player, partner, like);
    AddLike(partner, player, like);
    partner.SetShapeSmile(kShown);
    return Chance().OneOf(ThanksOf(partner));
}

const char* TakePutDown(const PutDown& putDown, const CharacterStatus& player,
                        CharacterStatus& partner) {
    AddLike(partner, player, kHurt);
    partner.SetShapeAnger(kShown);
    Talker::Of(*partner.object).Gesture("talk_deney");
    return putDown.retort ? putDown.retort : Chance().OneOf(kRetorts);
}

} // namespace

std::vector<std::string> DrawTalkLines() {
    std::vector<std::string> lines;
    FillUp(lines, 3, [] { return Chance().OneOf(kCompliments); });
    FillUp(lines, 5, [] { return Chance().OneOf(kPutDowns).line; });
    return lines;
}

void ReplyTo(const std::string& line, CharacterStatus& player, CharacterStatus& partner) {
    partner.SetShapeReset();
    const auto putDown = std::ranges::find(kPutDowns, line, &PutDown::line);
    const char* reply = putDown == std::end(kPutDowns) ? TakeCompliment(player, partner)
                                                       : TakePutDown(*putDown, player, partner);
    Talker::Of(*partner.object).Answer(*player.object, Localize::FindChat(reply));
}
