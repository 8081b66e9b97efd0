/*
 * Lets the riders of a car speak, and changes their faces or mood, at the moment the car comes
 * within reach of this point. Frame remembers where each car was, Passes tells an arrival from a
 * car that is merely near, and Speak looks up the row for this ride and number in kPoints. What
 * riders say depends on the bubbles that are up already, so the order in which they speak matters.
 */
#include "events/rides/YuenchiJetCoasterChatTrigger.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Murmur.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "kit/characters/ik/LookAtIK.h"
#include "persistence/texts/Localize.h"

namespace {

using enum YuenchiJetCoasterChatTrigger::Type;
using Rider = CharacterStatus;

constexpr float kHeard = 8; // metres, from the first row to the last
constexpr int kFun = 2;     // of mood
constexpr const char* kShriek = "hito_ge_himei01_Short_m";

bool IsWoman(const Rider& rider) { return rider.Sex == 1; }

void Shriek(Rider& rider) {
    if (IsWoman(rider)) CryOut(*rider.object, kShriek);
}
void SmileAsWoman(Rider& rider) {
    if (IsWoman(rider)) rider.SetShapeSmile();
}
void BeGlad(Rider& rider) {
    rider.SetShapeSmile();
    rider.AddMood(kFun);
}
void LookAhead(Rider& rider) {
    if (auto* look = rider.object->Get<LookAtIK>()) look->SetEnabled(false);
}
void Fall(Rider& rider) {
    Shriek(rider);
    rider.SetShapeSmile();
    rider.SetShapeMouthOpen();
}
// The reset comes first, or it would wipe out the smile that BeGlad puts on.
void Land(Rider& rider) {
    rider.SetShapeReset();
    BeGlad(rider);
}

// What women, men and all others say there, what somebody says instead who has just heard that, and
// how everybody feels.
constexpr struct Point {
    YuenchiJetCoasterChatTrigger::Type ride;
    int number;
    // Null means silence, and then the answer is not used either; feel is called all the same.
    const char *woman, *man, *other, *answer;
    void (*feel)(Rider& rider) = nullptr;
} kPoints[] = {
    {JetCoaster, 0, "しゅっぱつー！", "よし、行くぞ！", nullptr, "ベルト、しめた？"},
    {JetCoaster, 1, "のぼるよー！", "ふはは！", nullptr, "下を見ちゃだめ…見ちゃった！"},
    {JetCoaster, 3, "くるーくるよー！！", "おぉうー！！", nullptr, "待って、心の準備が！"},
    {JetCoaster, 4, "ほんぎゃぇぃー！！", "ほんぎゃぇぃー！！", "ほんぎゃぇぃー！！",
     "ひゃあああー！！", Shriek},
    {JetCoaster, 8, "またのぼるー！？", "またのぼるー！？", "またのぼるー！？",
     "もう終わりかと思った！"},
    {JetCoaster, 9, "おそらがぎゃくになったよ！あはは！", "うおぉーっ！", nullptr,
     "ポケットのアメがー！", SmileAsWoman},
    {JetCoaster, 10, "わっしょーい！", "わっしょーい！", "わっしょーい！", "いえーい！"},
    {JetCoaster, 11, "あー、楽しかった！", "楽しかったな！", nullptr, "もう一回！もう一回！",
     BeGlad},
    {Balloon, 0, "たかーい！", "おお、高いなー。", nullptr, "人がアリみたい！", LookAhead},
    {Balloon, 11, "あー、楽しかった！", "楽しかったな！", nullptr, "地面さん、ただいま！", Land},
    {FreeFall, 0, "たかーい！", "おお、高いなー。", nullptr, "人がアリみたい！", LookAhead},
    {FreeFall, 1, "きゃーっ！！", "うおぉーっ！", nullptr, "ひゃあああー！！", Fall},
    {FreeFall, 11, "あー、楽しかった！", "楽しかったな！", nullptr, "地面さん、ただいま！", Land},
};

const char* LineOf(const Point& point, const Rider& rider) {
    if (IsWoman(rider)) return point.woman;
    return rider.Sex == 0 ? point.man : point.other;
}

bool IsPlayed(const ChatEvent* rider) { return rider->object->tag == "Player"; }

// Compares the shown text, so words must be localized already. A rider's own bubble doesn't count,
// or they would answer themselves.
bool HasHeard(const Rider& rider, const std::string& words) {
    return std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
        return !bubble.IsFree() && bubble.m_Character != rider.object && bubble.ChatText == words;
    });
}

} // namespace

void YuenchiJetCoasterChatTrigger::Frame() {
    // Keeps one memory for each car, by index; a car that is added later starts as not here.
    last_.resize(Cars.size());
    for (size_t i = 0; i < Cars.size(); ++i)
        if (Cars[i] && Passes(*Cars[i], last_[i])) {
            std::vector<ChatEvent*> riders = Cars[i]->GetAllBelow<ChatEvent>();
            // The player's character speaks first and gets the usual line, and the others react to
            // it. The order among the others is not kept.
            std::ranges::partition(riders, IsPlayed);
            for (ChatEvent* rider : riders) Speak(*rider);
        }
}

bool YuenchiJetCoasterChatTrigger::Passes(const Object& car, Place& last) const {
    const Vec3 at = car.Position();
    // Stores the new place and hands back the old one in a single step. A car that came in the
    // wrong way is remembered as here, so it stays silent until it has left and returned.
    const Place before = std::exchange(last, {at, Distance(at, object->Position()) < Reach});
    // With Way pointing down, a car that sinks by 0.5 gives a positive product and one that climbs
    // a negative one. Without a Way the product is 0, which lets both pass.
    return last.isHere && !before.isHere && Dot(at - before.at, Way) >= 0;
}

void YuenchiJetCoasterChatTrigger::Speak(ChatEvent& rider) const {
    auto* status = rider.object->Get<CharacterStatus>();
    if (!status) return;
    for (const Point& point : kPoints) {
        if (point.ride != mType || point.number != Snum) continue;
        const char* line = LineOf(point, *status);
        // Only the rider's own line is looked for. At the start of the coaster a woman calls out,
        // a man after her still has his line, and a second woman gives the answer instead.
        if (line && HasHeard(*status, Localize::FindChat(line))) line = point.answer;
        if (line) rider.Chat(Localize::FindChat(line), kHeard);
        if (point.feel) point.feel(*status);
    }
}
