#include "conversation/TalkManager.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Liking.h"
#include "conversation/SentakuManager.h"
#include "conversation/SmallTalk.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/canvas/Windows.h"
#include "engine/Game.h"
#include "kit/characters/camera/CameraController.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

struct TalkAction {
    int id; // the answer that its tile gives
    const char* text;
    Icon icon;
    const Paint& accent;
    void (TalkManager::*act)();
};
constexpr TalkAction kActions[] = {
    {1, "talk.Hello", Icon::Hello, theme.yellow, &TalkManager::Hello},
    {6, "talk.Talk", Icon::Talk, theme.green, &TalkManager::Talk},
    {4, "talk.Apologize", Icon::Sorry, theme.purple, &TalkManager::Apologize},
};
constexpr int kColumns = std::min(int(std::size(kActions)), 4);

constexpr float kAside = 40;    // degrees: the partner comes out from behind the player, leftwards
constexpr float kSwing = 0.15f; // seconds

CharacterStatus& Player() { return *System().m_CharacterStatus; }

} // namespace

void TalkManager::Show(CharacterStatus& partner) {
    g_Status = partner;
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
        AddTile(tiles, action.text, action.icon, action.accent, answer(action.id));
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

void TalkManager::Hello() {
    const int liking = LikingOf(*g_Status, Player());
    if (liking < 0) return PartnerSays(Localize::FindChat("哈? 谁?"));
    g_Status->SetShapeSmile(3);
    PartnerSays(Localize::FindChat(g_Status->object->Get<ChatEvent>()->str_Aisatu));
    for (const CharacterStatus* each : {&Player(), g_Status.Get()})
        Talker::Of(*each->object).Gesture("byebye");
    if (liking < SystemManager::LikeAcquaintance) return;
    AddLike(*g_Status, Player(), 1);
    AddLike(Player(), *g_Status, 1);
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

void TalkManager::Apologize() {
    const int liking = LikingOf(*g_Status, Player());
    if (liking > 0) return PartnerSays(Localize::FindChat("...?"));
    AddLike(*g_Status, Player(), std::min(-liking, 2));
    const char* warning = g_Status->Sex == 0 ? "二度とするなよ！" : "二度としないで！";
    const bool isForgiven = LikingOf(*g_Status, Player()) >= 0;
    PartnerSays(Localize::FindChat(isForgiven ? warning : "我永远也不会原谅你!"));
}

void TalkManager::PartnerSays(const std::string& words) const {
    Talker::Of(*g_Status->object).Answer(*System().m_Character, words);
}
