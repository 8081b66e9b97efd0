// What the player does with the partner of a talk, and how that is taken.
#include "actions/Carry.h"
#include "actions/DanceGeneric.h"
#include "actions/EmptyHands.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Friendship.h"
#include "conversation/Memories.h"
#include "conversation/Phrases.h"
#include "conversation/SmallTalk.h"
#include "conversation/TalkManager.h"
#include "conversation/TalkServices.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/messages/Hearsay.h"
#include "core/status/StatusManager.h"
#include "editor/poses/Posing.h"
#include "engine/Game.h"
#include "kit/characters/abilities/Does.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Alarm.h"
#include "npc/following/Following.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"
#include "props/items/ItemListManager.h"

namespace {

constexpr const char* kKidding[] = {"你在开玩笑吧?", "不要再开玩笑了!", "嘿! 别再捣乱了."};

CharacterStatus& Player() { return *System().m_CharacterStatus; }

Random& Chance() { return Game::Instance().random; }

// The weapon dealer welcomes nobody.
bool IsServing(const CharacterStatus& who) {
    // The dealer is told by the name of the object: with "Weapon" in it, nobody counts as serving,
    // whatever their ChatEvent says.
    const auto* voice = who.object->Get<ChatEvent>();
    return voice && voice->IsServing() && who.object->name.find("Weapon") == std::string::npos;
}

// In their own words where the usual ones have been heard all over the town.
std::string WordsForStranger(const CharacterStatus& partner) {
    const auto* voice = partner.object->Get<ChatEvent>();
    const bool isCross = partner.isMood < 0, isServing = IsServing(partner);
    const char* const served[] = {"いらっしゃいませ！", "何かご用ですか？", "何かお困りですか？"};
    const char* const met[] = {"你好.", "･･･？何？"};
    // Serving goes before being cross, so a cross shopkeeper still welcomes the player.
    const char* const key = isServing               ? Chance().OneOf(served)
                            : isCross               ? "何か用？"
                            : voice && voice->isSaw ? "你好." // has just spoken first
                                                    : Chance().OneOf(met);
    const std::string usual = Phrases::InOwnManner(partner, key);
    // Whoever is cross keeps the usual words even when they are stale. For the others, an empty
    // draw falls back to them as well.
    if (isCross || !Hearsay::IsStale(usual)) return usual;
    const std::string own = Phrases::Draw(partner, isServing ? "served" : "met");
    return own.empty() ? usual : own;
}

std::string WordsAfterHello(const CharacterStatus& who, int liking) {
    constexpr float kOften = 0.25f; // friends speak of old times
    const Talker& talker = Talker::Of(*who.object);
    // What the talker has to tell goes before everything else. Below an acquaintance there is only
    // a hint; a friend recalls something about one time in four, and if nothing comes to mind, the
    // ordinary talk is drawn instead.
    if (talker.HasMatter()) return talker.Matter();
    if (liking < SystemManager::LikeAcquaintance) return Phrases::Draw(who, "hint", FoodOf(who));
    const bool recalls = liking >= SystemManager::LikeFriend && Chance().Chance(kOften);
    std::string words = recalls ? Memories::Recall(who) : "";
    return words.empty() ? Phrases::Draw(who, "talk") : words;
}

// To animals, whatever they answer is a greeting.
void Greet(Object& who, const Object& other, const char* state, const char* base = "") {
    if (!IsHumanoid(who)) return;
    Talker::Of(who).Face(other);
    Talker::Of(who).Gesture(state, Does<Sit>(who) ? "" : base);
}

// One blow, and whoever got it is still upset.
bool IsMistake(const CharacterStatus& who, int liking) {
    const auto* mind = who.object->Get<CharacterAI>();
    // Both must hold: the player is the attacker on record, and the liking has not dropped below
    // AngryLikeFunny.
    return mind && mind->GetAttacker() == Player().object.Get() && liking >= AngryLikeFunny;
}

} // namespace

// Returns a key from kKidding, which lasts for the whole run. Refuse puts it in the partner's
// manner.
const char* TalkManager::ChatRandomKidding() { return Chance().OneOf(kKidding); }

// Uses g_Status without a check. For a chosen tile, Act has made sure of it.
void TalkManager::PartnerSays(const char* line) const {
    Talker::Of(*g_Status->object).Answer(*Player().object, Phrases::InOwnManner(*g_Status, line));
}

// Whoever has been friendly with the player knows who asks, and why they would rather not. So does
// whoever is cross, once they have asked.
void TalkManager::Refuse(const char* asStranger) const {
    constexpr float kShown = 4; // seconds, of a face
    const bool isCross = g_Status->LikingOf(Player().ID) < 0;
    // Put in the same manner as PartnerSays puts it, so that HasSaid can recognise it from the
    // last time.
    const std::string usual = Phrases::InOwnManner(*g_Status, asStranger);
    const bool isKnown =
        friendship::HasCooled(*g_Status) || (isCross && Hearsay::HasSaid(*g_Status->object, usual));
    const std::string own = isKnown ? Phrases::Draw(*g_Status, "cooled") : "";
    // Nothing was drawn, or the partner does not know the player well enough: the stranger's words
    // do.
    if (own.empty()) return PartnerSays(asStranger);
    if (isCross) g_Status->SetShapeAnger(kShown);
    Talker::Of(*g_Status->object).Answer(*Player().object, own);
}

// Speaks for itself when the answer is yes, so a caller only has to return. Ask once for each
// action, or the partner says it twice.
bool TalkManager::HasToAsk() const {
    const bool hasTo = !MayGoAlong(*g_Status->object);
    if (hasTo) PartnerSays("先生にきかなきゃ。");
    return hasTo;
}

void TalkManager::Hello() {
    const int liking = g_Status->LikingOf(Player().ID);
    if (liking < 0 || friendship::HasCooled(*g_Status)) return Refuse("哈? 谁?");
    if (liking < SystemManager::LikeAcquaintance) {
        // A stranger answers without a gesture, and this branch returns before the AddLike calls
        // at the end: only a hello between acquaintances adds a point there, on both sides.
        Talker::Of(*g_Status->object).Answer(*Player().object, WordsForStranger(*g_Status));
        return Talker::Of(*g_Status->object).Add(WordsAfterHello(*g_Status, liking));
    }
    if (auto* mind = g_Status->object->Get<CharacterAI>()) mind->ResetAim();
    Greet(*g_Status->object, *Player().object, "greet_02", "greet_02");
    Greet(*Player().object, *g_Status->object, "greet_02", "greet_02");
    if (auto* voice = Player().object->Get<ChatEvent>())
        voice->Answer(Phrases::SaidTo(*g_Status, "你好!"), 4);
    const char* const hello = IsServing(*g_Status) ? "いらっしゃいませ！" : "你好!";
    Talker::Of(*g_Status->object).Answer(*Player().object, Phrases::InOwnManner(*g_Status, hello));
    Talker::Of(*g_Status->object).Add(WordsAfterHello(*g_Status, liking));
    // Liking is kept by each side for the other, so a friendly hello has to raise both.
    g_Status->AddLike(Player().ID, 1);
    Player().AddLike(g_Status->ID, 1);
}

void TalkManager::Comeon() {
    auto* mind = g_Status->object->Get<CharacterAI>();
    if (!mind || g_Status->LikingOf(Player().ID) < SystemManager::LikeAcquaintance)
        return Refuse("哈? 为什么?");
    // Comes after the test of liking, so that somebody who would refuse anyway does not speak of
    // asking first.
    if (HasToAsk()) return;
    Posing::End(*g_Status->object); // a photo is over
    // The same call as in Wait, but with true where Wait passes false.
    DefendStart(*mind, *Player().object, true);
    PartnerSays("好的.");
    mind->StopTalkWait = 0;
}

void TalkManager::Wait() {
    auto* mind = g_Status->object->Get<CharacterAI>();
    const int liking = g_Status->LikingOf(Player().ID);
    // Tested before the next line, which would catch a negative liking too and give the milder
    // refusal.
    if (liking < 0) return Refuse(ChatRandomKidding());
    if (!mind || liking < SystemManager::LikeAcquaintance) return Refuse("哈? 为什么?");
    if (HasToAsk()) return;
    // Hands are let go before the partner is told to stay, as the player may walk on.
    LetGoOfHands(*g_Status->object);
    DefendStart(*mind, *Player().object, false);
    mind->Wait();
    Talker::Of(*g_Status->object)
        .Answer(*Player().object, Phrases::InOwnManner(*g_Status, "好的."), true);
}

void TalkManager::Give() {
    // Both answers lead to GoBack, so the player is returned to the tiles and not left without a
    // window.
    if (Player().items->empty()) // a message at the edge is not seen in a talk
        return ShowSentakusi(*this, "没有物品",
                             {{kNoAnswer, &TalkManager::GoBack}, {"OK", &TalkManager::GoBack}});
    Ref(ItemListManager::Instance())
        ->ShowCharacterItem(ItemListManager::ItemAction::Give, {*this, &TalkManager::GoBack});
}

void TalkManager::Apologize() {
    // The liking from before the apology. It is kept, because the lines at the end depend on how
    // things stood then, not on what AddLike makes of them.
    const int liking = g_Status->LikingOf(Player().ID);
    // A single blow is made good at once: amends are all that is missing to 0. Otherwise they are
    // 2, so -5 goes to -3 and it takes more than one apology. From -1, std::min adds only 1, as an
    // apology must not lift anybody above 0.
    const int amends = IsMistake(*g_Status, liking) ? -liking : 2;
    if (liking < 0) g_Status->AddLike(Player().ID, std::min(-liking, amends));
    Talker& partner = Talker::Of(*g_Status->object);
    // Read anew, since AddLike may have changed it. Whoever is still below 0 keeps their bad mood
    // and their aim: both are reset only further down.
    if (g_Status->LikingOf(Player().ID) < 0) {
        PartnerSays("我永远也不会原谅你!");
        return partner.Add(Phrases::Draw(*g_Status, partner.HearSorry(), FoodOf(*g_Status)));
    }
    // Adds just what is missing to 0. A good mood is left alone.
    if (g_Status->isMood < 0) g_Status->AddMood(-g_Status->isMood);
    if (auto* mind = g_Status->object->Get<CharacterAI>()) mind->ResetAim();
    if (liking > 0) { // even if they have just been teased
        PartnerSays("...?");
        return partner.Add(Phrases::Draw(*g_Status, "forgiven"));
    }
    PartnerSays(g_Status->Sex == 0 ? "二度とするなよ！" : "二度としないで！");
    // At exactly 0 there was no quarrel to end, so the warning stands alone.
    if (liking < 0) partner.Add(Phrases::Draw(*g_Status, "reconciled"));
    if (auto* voice = g_Status->object->Get<ChatEvent>()) voice->ResetAisatu();
}

void TalkManager::ByeBye() {
    if (g_Status->LikingOf(Player().ID) < SystemManager::LikeAcquaintance)
        return Refuse(ChatRandomKidding());
    // The pose, the hands and the following end before the farewell, and Part comes last, after
    // the words. Without a CharacterAI there is no following to end.
    Posing::End(*g_Status->object);
    LetGoOfHands(*g_Status->object);
    if (auto* mind = g_Status->object->Get<CharacterAI>()) DefendEnd(*mind);
    Greet(*Player().object, *g_Status->object, "byebye");
    Greet(*g_Status->object, *Player().object, "byebye");
    // The setting silences only the words. Both still wave.
    if (SettingManager::Chosen().ChatGreeting) PartnerSays("再见!");
    Talker::Of(*g_Status->object).Part();
}

void TalkManager::Status() {
    Ref(StatusManager::Instance())->ShowStatus(*g_Status->object, {*this, &TalkManager::GoBack});
}

void TalkManager::Carry() {
    if (g_Status->LikingOf(Player().ID) < SystemManager::LikeAcquaintance)
        return Refuse(ChatRandomKidding());
    if (HasToAsk()) return;
    // The leading :: is needed: within TalkManager, Carry is this method and not the ability.
    auto* carry = Player().object->Get<::Carry>();
    // No ability, arms already full and too heavy a partner all end in the same words, which the
    // player says and not the partner.
    if (!carry || carry->m_Active || carry->IsTooHeavy(*g_Status->object)) {
        if (auto* voice = Player().object->Get<ChatEvent>())
            voice->Answer(Localize::FindChat("重くて持てない！"), 4);
        return;
    }
    // StartAbility takes no arguments, so whom to carry and how must be set before it.
    carry->m_CarryObject = g_Status->object;
    carry->AnimeNum = ::Carry::kInArms;
    carry->StartAbility();
}

void TalkManager::Other() { TalkServices::Instance()->Serve(*g_Status); }
