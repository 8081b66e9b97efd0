/*
 * Shows the phone's window, lists followers or friends and calls whoever is chosen. Show settles
 * the tab before the window is built; Build makes the tabs, the list and the line of text, and
 * RefreshList fills them from PeopleOf. The list asks AddButton for bare rows and FillButton for
 * their contents, and a pressed row leads to Call, whose outcome SetText writes below. The chosen
 * tab outlasts the window, while Frame only lets a new line shrink to its usual size.
 */
#include "conversation/phone/CanvasCallFriendManager.h"

#include "actions/Companions.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/NameLine.h"
#include "core/canvas/Portraits.h"
#include "editor/poses/Posing.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

using namespace ui;

namespace {

constexpr float kPop = 0.1f, kPopSeconds = 0.33f; // by how much a new line is larger at first

constexpr struct Tab {
    CanvasCallFriendManager::CallCharaType type;
    // Serves both as the key of the label and as the name of the toggle.
    const char* text;
    Icon icon;
} kTabs[] = {
    {CanvasCallFriendManager::CallCharaType::Followers, "phone.followers", Icon::Follow},
    {CanvasCallFriendManager::CallCharaType::Friends, "phone.friends", Icon::People},
};

// Read anew each time, as another character may have taken the lead. There has to be one.
const CharacterStatus& Player() { return *System().m_CharacterStatus; }

// The player's likings have no room for passers-by and the people of the castle: theirs count.
bool IsFriend(const CharacterStatus& who) {
    const auto likes = [](const CharacterStatus& one, const CharacterStatus& other) {
        return one.LikingOf(other.ID) >= SystemManager::LikeFriend;
    };
    // The order matters: the ID is checked before the player's own likings are looked up with it.
    return likes(who, Player()) && (who.ID >= SystemManager::MaxCharacter || likes(Player(), who));
}

constexpr float kNear = 4.5f; // metres

// Nobody gets off a ride beside the player for a call.
bool GoesAlong(const CharacterStatus& who) {
    const std::vector<Object*> companions = CompanionsNear(*Player().object, kNear);
    return std::ranges::find(companions, who.object.Get()) != companions.end();
}

bool CanHear(const CharacterStatus& who) {
    const auto* mind = who.object->Get<CharacterAI>();
    // Somebody exactly at the limit is already too far away to hear.
    return who.object->IsActive() && mind && mind->IsAlive() &&
           Distance(who.object->Position(), Player().object->Position()) < kNear;
}

} // namespace

CanvasCallFriendManager::People CanvasCallFriendManager::PeopleOf(CallCharaType type) {
    People people;
    if (type == CallCharaType::Followers) {
        // Followers keep the order in which the player has them; those who are gone are left out.
        for (const Ref<Object>& one : Player().DefenderChara)
            if (one) people.emplace_back(one->Get<CharacterStatus>());
        return people;
    }
    for (CharacterStatus* one : Game::Instance().world.FindAll<CharacterStatus>(Among::All))
        if (IsFriend(*one)) people.emplace_back(one);
    // Sorted by ID, so that the rows do not depend on the order in which the world finds people.
    std::ranges::sort(people, {}, [](const Ref<CharacterStatus>& one) { return one->ID; });
    return people;
}

// An empty tab gives way to the other one, if there is somebody.
void CanvasCallFriendManager::Show(Action onBack) {
    using enum CallCharaType;
    // If both are empty the tab stays as it was, and the list gives way to the words for nobody.
    const CallCharaType other = callCharaType == Friends ? Followers : Friends;
    if (PeopleOf(callCharaType).empty() && !PeopleOf(other).empty()) callCharaType = other;
    Canvas().focus = {}; // not a tab that has given way
    MenuWindowOf::Show(std::move(onBack));
}

void CanvasCallFriendManager::Build(ui::Canvas& canvas) {
    Stack& phone = AddWindow(canvas, CanvasOrder::Window, {kCenter, {}, {430, 640}},
                             Localize::FindKey("menu.call"), Icon::Phone, GoBack());
    phone.gap = 14;
    AddTabs(canvas, phone);
    list_ = &phone.Add<List>(
        Place{.size = {-12, 0}}, 74.0f, 1, [this](Widget& rows) { AddButton(rows); },
        [this](Widget& row, int item) { FillButton(row, item); });
    callText_ = &Named("phone.answer", phone.Add<Text>(Place{.size = {0, kFit}}, "", Ink{}, 0.5f));
    // Comes last, as it writes to both the list and the text made above.
    RefreshList();
}

void CanvasCallFriendManager::AddTabs(ui::Canvas& canvas, Widget& to) {
    Group& tabs = to.Add<Group>(Place{.size = {0, 50}}, 0);
    canvas.onTurn = [&tabs](int steps) { tabs.Turn(steps); };
    for (const Tab& tab : kTabs) {
        const auto turn = [this, &tab](bool on) {
            // The tab that goes off reports here as well; without this it would choose itself
            // again.
            if (!on) return;
            PlayButtonSound();
            callCharaType = tab.type;
            RefreshList();
        };
        Named(tab.text, tabs.Add<Toggle>(Place{.size = {0, 0}}, Localize::FindKey(tab.text),
                                         tab.icon, tab.type == callCharaType, turn));
    }
}

void CanvasCallFriendManager::AddButton(Widget& rows) {
    // The row is made without a person. FillButton finds its parts by the names given here, so
    // they have to match.
    Button& row = rows.Add<Button>(Place{}, "");
    Named("face", row.Add<PortraitImage>(Place{kLeft, {12, 2}, {46, 46}}, 23.0f));
    Named("name", row.Add<NameLine>(Place{kLeft, {72, 2}, {220, kFit}}));
    row.Add<Text>(Place{kRight, {-16, 2}}, AsText(Icon::Phone), Ink{26, theme.green.bottom});
}

void CanvasCallFriendManager::FillButton(Widget& row, int item) {
    const Ref<CharacterStatus>& who = people_[size_t(item)];
    if (!who) return;
    row.name = "call" + std::to_string(item);
    row.Find<Text>("name")->text = Localize::GetName(*who);
    row.Find<PortraitImage>("face")->Show(*who);
    // Keeps its own reference to the person, not the index, since RefreshList replaces the people
    // a row was filled from. The person may be gone by the time the button is pressed, hence the
    // second check.
    static_cast<Button&>(row).onPress = [this, who] {
        if (who) Call(*who);
    };
}

void CanvasCallFriendManager::RefreshList() {
    people_ = PeopleOf(callCharaType);
    list_->SetCount(int(people_.size()));
    list_->active = !people_.empty(); // else the words stand below the tabs
    SetText(Localize::FindKey(people_.empty() ? "phone.empty" : "phone.title"), theme.softInk);
}

void CanvasCallFriendManager::Call(CharacterStatus& who) {
    // Companions are not sent for, so CallFriend is not even asked about them. A companion in
    // hearing says it is here; somebody far off whom CallFriend accepts is on the way; somebody it
    // turns down still answers if they stand within 4.5 metres. The rest do not pick up.
    const bool comes = !GoesAlong(who) && StudentManager::Instance()->CallFriend(who);
    const bool isHere = !comes && CanHear(who), answers = comes || isHere;
    if (comes) Posing::End(*who.object);
    SoundManager::PlaySe(answers ? "FX10" : "FX75");
    std::string words = Localize::FindEvent(isHere  ? "「ここにいるよ！」"
                                            : comes ? "「待ってて。今行く。」"
                                                    : "電話に出てくれない…");
    // The reason goes on a second line, and only if there is one.
    if (const char* reason = answers ? nullptr : StudentManager::WhyNoAnswer(who))
        words += "\n" + Localize::FindKey(reason);
    SetText(words, answers ? theme.ink : theme.green.edge);
}

void CanvasCallFriendManager::SetText(const std::string& txt, ui::Color color) {
    callText_->text = txt;
    callText_->ink = {theme.small, color};
    // Set even if the words are the same, so that a repeated call can be seen to have been
    // answered again.
    callText_->scale = 1 + kPop;
}

void CanvasCallFriendManager::Frame() {
    // A tenth is lost over 0.33 seconds: a frame of 0.033 seconds takes 0.01 off, from 1.1 to
    // 1.09, and the scale stops at 1.
    const float less = Game::Instance().time.RealDelta * kPop / kPopSeconds;
    callText_->scale = std::max(1.f, callText_->scale - less);
}
