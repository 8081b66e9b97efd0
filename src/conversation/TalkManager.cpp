/*
 * Offers a tile for each thing the player can do with the partner, and runs the one that is
 * chosen. Show stores the partner in g_Status, lets TalkServices prepare and asks the question;
 * Build fills the window with those of kActions whose test accepts the partner; Act notes the tile
 * and calls its method. Windows that a tile opens are given GoBack, which shows the tiles again.
 * The actions rely on g_Status, so Act does nothing without it.
 */
#include "conversation/TalkManager.h"

#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "conversation/Phrases.h"
#include "conversation/TalkServices.h"
#include "conversation/TalkView.h"
#include "conversation/Talker.h"
#include "conversation/contact/Encounter.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/status/Standing.h"
#include "editor/CanvasCharaEditManager.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

bool IsFollower(const Object& partner) {
    const auto* mind = partner.Get<CharacterAI>();
    return mind && IsFollowing(*mind);
}

// Its name is the label of the tile.
const std::string& ServiceOf(const Object& partner) {
    // A reference is returned, so the empty name has to outlive the call.
    static const std::string none;
    const auto* voice = partner.Get<ChatEvent>();
    return voice ? voice->TalkOther : none;
}
bool IsAcquaintance(const Object& partner) {
    const int liking = partner.Get<CharacterStatus>()->LikingOf(System().m_CharacterStatus->ID);
    return liking >= SystemManager::LikeAcquaintance;
}
// Whoever can be played chooses for themselves.
bool CanDress(const Object& partner) {
    // The playable ones are told by "Player" in the name of their object, so a new one needs it
    // too.
    return IsAcquaintance(partner) && partner.Get<Looks>() &&
           partner.name.find("Player") == std::string::npos;
}
bool MayHold(const Object& partner) { return !KeepDistance(partner, *System().m_Character); }
bool CanMeet(const Object& partner) { return Encounter::CanMeet(*System().m_Character, partner); }
bool CanHug(const Object& partner) { return MayHold(partner) && CanMeet(partner); }
// Nobody leaves a gondola on the way.
bool CanGetOff(const Object& partner) {
    // It is enough that one of the two is on a ride. Through CanLift and CanPart this also rules
    // out carrying and saying goodbye.
    return !IsOnRide(partner) && !IsOnRide(*System().m_Character);
}
bool CanLift(const Object& partner) { return MayHold(partner) && CanGetOff(partner); }
bool CanPart(const Object& partner) { return IsFollower(partner) && CanGetOff(partner); }
bool CanLead(const Object& partner) {
    return MayHold(partner) && HoldHandsIKManager::CanLead(*System().m_Character, partner);
}
bool HasService(const Object& partner) { return !ServiceOf(partner).empty(); }

// How close they are, and how far it is to the next step.
void AddStanding(Widget& to, const CharacterStatus& partner) {
    constexpr float kWords = 240;
    // The words and the bar come from the same Standing, so they cannot disagree. A cross
    // partner's bar is dark instead of pink.
    const Standing standing = Standing::With(partner);
    Stack& row = to.Add<Stack>(Place{.size = {0, 30}}, 0, 12);
    row.Add<Text>(Place{kLeft, {}, {kWords, kFit}}, standing.words, Ink{theme.small}).name =
        "standing";
    const Paint& paint = standing.isCross ? theme.dark : theme.pink;
    row.Add<Bar>(Place{kLeft, {}, {0, 14}}, standing.progress, paint).track = theme.line;
}

constexpr int kColumns = 4;

CharacterStatus& Player() { return *System().m_CharacterStatus; }

} // namespace

struct TalkManager::Action {
    const char* text;
    Icon icon;
    const Paint& accent;
    void (TalkManager::*act)();
    // A row that names no test is offered to everybody.
    bool (*isOffered)(const Object& partner) = [](const Object&) { return true; };
};
// The tiles appear in this order, kColumns to a row; those that are not offered leave no gap.
const TalkManager::Action TalkManager::kActions[] = {
    {"talk.Hello", Icon::Hello, theme.yellow, &TalkManager::Hello},
    {"talk.Talk", Icon::Talk, theme.green, &TalkManager::Talk},
    {"talk.Comeon", Icon::Follow, theme.blue, &TalkManager::Comeon, CanGetOff},
    {"talk.Wait", Icon::Wait, theme.blue, &TalkManager::Wait, CanGetOff},
    {"talk.Give", Icon::Gift, theme.orange, &TalkManager::Give},
    {"talk.Apologize", Icon::Sorry, theme.purple, &TalkManager::Apologize},
    {"talk.HighFive", Icon::HighFive, theme.orange, &TalkManager::HighFive, CanMeet},
    {"talk.Hug", Icon::Hug, theme.pink, &TalkManager::Hug, CanHug},
    {"talk.HoldHands", Icon::HoldHands, theme.pink, &TalkManager::HoldHands, CanLead},
    {"talk.Carry", Icon::InArms, theme.orange, &TalkManager::Carry, CanLift},
    {"talk.Status", Icon::Card, theme.blue, &TalkManager::Status},
    {"talk.ByeBye", Icon::Bye, theme.pink, &TalkManager::ByeBye, CanPart},
    {"", Icon::Sparkle, theme.yellow, &TalkManager::Other, HasService},
    {"talk.ChangeCloth", Icon::Clothes, theme.blue, &TalkManager::ChangeClothStart, CanDress},
    {"talk.Edit", Icon::Pose, theme.purple, &TalkManager::Edit, IsAcquaintance},
};
void TalkManager::Show(CharacterStatus& partner) {
    g_Status = partner;
    // Before Ask, because it may rewrite TalkOther, which decides whether the service has a tile
    // and what is written on it.
    if (auto* services = TalkServices::Instance()) services->Prepare(partner);
    Talker::Of(*partner.object).LiftHead();
    Ask();
    if (auto* view = TalkView::Instance()) view->Show(*partner.object);
}

void TalkManager::Build(ui::Canvas& canvas) {
    canvas.dim = 0;
    // The width follows the columns: 4 * 140 + 36 = 596. Change kColumns and the window grows
    // along with the tiles.
    Stack& content =
        AddWindow(canvas, CanvasOrder::Menu, {kBottomRight, {-40, 22}, {kColumns * 140 + 36, kFit}},
                  g_Status ? Localize::GetName(*g_Status) : "", Icon::Talk, ChooseNone);
    if (g_Status) AddStanding(content, *g_Status);
    Stack& tiles = content.Add<Stack>(Place{.size = {0, kFit}}, kColumns, 12);
    // A row without a text of its own takes its label from the partner's service. HasService has
    // made sure by then that there is one.
    for (const Action& action : kActions)
        if (g_Status && action.isOffered(*g_Status->object))
            AddTile(tiles, *action.text ? action.text : ServiceOf(*g_Status->object).c_str(),
                    action.icon, action.accent, Choose(&TalkManager::Act, action));
}

void TalkManager::Act(const Action& action) {
    if (!g_Status) return;
    g_Status->MovedFlag = true;
    // Noted before the call, since the action may open a window whose way back looks for this
    // tile.
    chosen_ = action.text;
    (this->*action.act)();
}

void TalkManager::GoBack() {
    if (!g_Status) return;
    Show(*g_Status);
    // Only after Show, which asks the question anew: the focus belongs to the tiles as they are
    // now, and returns to the one the player came from.
    Canvas().focus = Canvas().Find(chosen_);
}

void TalkManager::Talk() {
    TalkList = DrawTalkLines(*g_Status);
    std::vector<Answer<TalkManager>> lines{{kNoAnswer, &TalkManager::GoBack}};
    // SaidTo changes only what is shown. Say is given the remark itself, so ReplyTo can still go
    // by its key and its topic.
    for (const Remark& remark : TalkList)
        lines.push_back({Phrases::SaidTo(*g_Status, remark.words), &TalkManager::Say, remark});
    ShowSentakusi(*this, "", lines);
}

void TalkManager::Say(const Remark& remark) {
    // Checked again, as the answer comes some time after the question.
    if (g_Status) ReplyTo(remark, Player(), *g_Status);
}

void TalkManager::Edit() { Ref(CanvasCharaEditManager::Instance())->Show(false); }

void TalkManager::ChangeClothStart() {
    // Both refusals are spoken by the partner, and either one leaves the window of clothes shut.
    if (HasToAsk()) return;
    if (!AreOfAge(*System().m_Character, *g_Status->object)) return PartnerSays("着替えたくない。");
    ChangeClothCanvasManager::Instance()->Show(*g_Status, {*this, &TalkManager::GoBack});
}
