#include "conversation/TalkManager.h"

#include "characters/CharacterStatus.h"
#include "characters/clothes/ChangeClothCanvasManager.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "conversation/ChatEvent.h"
#include "conversation/SentakuManager.h"
#include "conversation/SmallTalk.h"
#include "conversation/TalkServices.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/canvas/Windows.h"
#include "engine/Game.h"
#include "kit/characters/camera/CameraController.h"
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
    static const std::string none;
    const auto* voice = partner.Get<ChatEvent>();
    return voice ? voice->TalkOther : none;
}
// Whoever can be played chooses for themselves.
bool CanDress(const Object& partner) {
    const auto* status = partner.Get<CharacterStatus>();
    return partner.Get<Looks>() && partner.name.find("Player") == std::string::npos &&
           status->LikingOf(System().m_CharacterStatus->ID) >= SystemManager::LikeAcquaintance;
}
bool HasService(const Object& partner) { return !ServiceOf(partner).empty(); }

struct TalkAction {
    int id; // the answer that its tile gives
    const char* text;
    Icon icon;
    const Paint& accent;
    void (TalkManager::*act)();
    bool (*isOffered)(const Object& partner) = [](const Object&) { return true; };
};
constexpr TalkAction kActions[] = {
    {1, "talk.Hello", Icon::Hello, theme.yellow, &TalkManager::Hello},
    {6, "talk.Talk", Icon::Talk, theme.green, &TalkManager::Talk},
    {2, "talk.Comeon", Icon::Follow, theme.blue, &TalkManager::Comeon},
    {5, "talk.Wait", Icon::Wait, theme.blue, &TalkManager::Wait},
    {3, "talk.Give", Icon::Gift, theme.orange, &TalkManager::Give},
    {4, "talk.Apologize", Icon::Sorry, theme.purple, &TalkManager::Apologize},
    {7, "talk.HighFive", Icon::HighFive, theme.orange, &TalkManager::HighFive},
    {11, "talk.Hug", Icon::Hug, theme.pink, &TalkManager::Hug},
    {14, "talk.HoldHands", Icon::HoldHands, theme.pink, &TalkManager::HoldHands},
    {10, "talk.Carry", Icon::InArms, theme.orange, &TalkManager::Carry},
    {8, "talk.Status", Icon::Card, theme.blue, &TalkManager::Status},
    {12, "talk.ByeBye", Icon::Bye, theme.pink, &TalkManager::ByeBye, IsFollower},
    {9, "", Icon::Sparkle, theme.yellow, &TalkManager::Other, HasService},
    {15, "talk.ChangeCloth", Icon::Clothes, theme.blue, &TalkManager::ChangeClothStart, CanDress},
};
constexpr int kColumns = 4;

constexpr float kAside = 40;    // degrees: the partner comes out from behind the player, leftwards
constexpr float kSwing = 0.15f; // seconds

CharacterStatus& Player() { return *System().m_CharacterStatus; }

} // namespace

void TalkManager::Show(CharacterStatus& partner) {
    g_Status = partner;
    if (auto* services = TalkServices::Instance()) services->Prepare(partner);
    Canvas().focus = {};
    Refresh();
    Open();
}

void TalkManager::Build(ui::Canvas& canvas) {
    canvas.dim = 0;
    const auto answer = [](int id) { return [id] { System().choices->OnSentakuPress(id); }; };
    Stack& content =
        AddWindow(canvas, CanvasOrder::Menu, {kRight, {-40, 0}, {kColumns * 140 + 36, kFit}},
                  g_Status ? Localize::GetName(*g_Status) : "", Icon::Talk, answer(0));
    Stack& tiles = content.Add<Stack>(Place{.size = {0, kFit}}, kColumns, 12);
    for (const TalkAction& action : kActions)
        if (g_Status && action.isOffered(*g_Status->object))
            AddTile(tiles, *action.text ? action.text : ServiceOf(*g_Status->object).c_str(),
                    action.icon, action.accent, answer(action.id));
}

void TalkManager::Frame() {
    Choices& choices = *System().choices;
    if (choices.isWaitingSentaku) return TurnView();
    Close();
    choices.SentakuClose();
    Act(choices.ChoiceSentakusi);
}

void TalkManager::TurnView() const {
    CameraController* view = System().cameras->m_CameraController.Get();
    if (!view) return;
    const float left = WrappedAngle(System().m_Character->Angles().y + kAside - view->Yaw);
    view->Yaw += left * Covered(Game::Instance().time.RealDelta, kSwing);
}

void TalkManager::Act(int id) {
    const auto action = std::ranges::find(kActions, id, &TalkAction::id);
    if (!g_Status || action == std::end(kActions)) return;
    g_Status->MovedFlag = true;
    (this->*action->act)();
}

void TalkManager::Talk() {
    TalkList = DrawTalkLines();
    std::vector<std::string> labels;
    for (const std::string& line : TalkList) labels.push_back(Localize::FindChat(line));
    SentakuManager::Instance()->On(Sentaku::Talk1, *this, &TalkManager::SayLine);
    System().choices->ShowSentakusi("", labels, g_Status->object.Get(), nullptr, Sentaku::Talk1);
}

void TalkManager::SayLine(int number) {
    if (g_Status && number > 0) ReplyTo(TalkList.at(size_t(number - 1)), Player(), *g_Status);
}

void TalkManager::ChangeClothStart() { ChangeClothCanvasManager::Instance()->Show(*g_Status); }
