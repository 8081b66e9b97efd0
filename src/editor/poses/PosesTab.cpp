/*
 * Builds the studio's tab for poses, with one panel for the character shown there and one for the
 * friends nearby. The widgets keep next to no state of their own: they read PoseMode,
 * FriendsNearby and the character when they update, and their buttons call these. A change made
 * elsewhere therefore shows up here without being reported.
 */
#include "characters/CharacterStatus.h"
#include "core/canvas/PictureTile.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/Rows.h"
#include "editor/Tabs.h"
#include "editor/ValueRow.h"
#include "editor/poses/FriendsNearby.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/PoseMode.h"
#include "editor/poses/PosePictures.h"
#include "editor/poses/Posing.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Lists.h"
#include "math/Numbers.h"

using namespace ui;

namespace {

constexpr float kEnd = 44;                  // units: a button at the end of a row
constexpr float kPanel = 340, kInner = 312; // the panel's width, and that of its rows

CanvasCharaEditManager& Studio() { return *CanvasCharaEditManager::Instance(); }
PoseMode& Mode() { return *PoseMode::Instance(); }
FriendsNearby& Friends() { return *FriendsNearby::Instance(); }

// A pose, as it looks on whoever is in the studio.
class PoseTile : public PictureTile {
public:
    explicit PoseTile(PosePictures& pictures)
        : PictureTile([this] { PlayButtonSound(), Mode().PoseAnimeChoose(number_); }),
          pictures_(pictures) {}
    // Sets everything that depends on the item, so one tile can be given another pose later.
    void Offer(int cate, int number) {
        pose_ = PoseKinds()[size_t(cate)].anime[size_t(number)];
        number_ = number;
        name = "pose" + std::to_string(number);
    }
    void Update(float) override {
        const auto* posing = Studio().EditChara->Get<Posing>();
        // Asks what the character really holds, not what is chosen: ResetPose leaves AnimeNum as
        // it is, but the mark has to go.
        isChosen_ = posing && posing->Holds(pose_);
        picture_ = pictures_.Find(*Studio().EditCharaStatus, pose_, Pixels());
    }

private:
    PosePictures& pictures_;
    std::string_view pose_;
    int number_ = 0;
};

// Goes along when another pose is chosen by other means.
class PoseList : public List {
public:
    explicit PoseList(std::shared_ptr<PosePictures> pictures)
        : List(
              Place{.size = {-12, 0}}, kPitch, kColumns,
              [&pictures = *pictures](Widget& list) { list.Add<PoseTile>(pictures); },
              [this](Widget& row, int item) { static_cast<PoseTile&>(row).Offer(cate_, item); }),
          pictures_(std::move(pictures)) {}
    void Update(float seconds) override {
        const int cate = Mode().CateNum, chosen = Mode().AnimeNum;
        // exchange stores the new kind before SetCount runs, so tiles filled from then on read the
        // right one. As cate_ starts at -1, the first update sets the count too.
        if (std::exchange(cate_, cate) != cate)
            SetCount(int(PoseKinds()[size_t(cate)].anime.size()));
        // Only on a change, or the list would jump back while somebody scrolls. With four columns,
        // pose 10 is in row 10 / 4 = 2.
        if (std::exchange(chosen_, chosen) != chosen && chosen >= 0) RevealRow(chosen / kColumns);
        List::Update(seconds);
    }

private:
    static constexpr float kPitch = 100;
    static constexpr int kColumns = 4;

    std::shared_ptr<PosePictures> pictures_;
    int cate_ = -1, chosen_ = -1;
};

std::string NameOfPose() {
    // Layer 1, as layer 0 would leave the "talk_" poses without a name.
    const std::string pose = Mode().GetPoseAnimeBase(1);
    return pose.empty() ? "" : Localize::FindKey("pose." + pose);
}

std::string NumberOfPose() {
    const std::string kind = PoseKinds()[size_t(Mode().CateNum)].PoseTitle;
    // Counts from 0, as the places do; before a pose is chosen there is no number.
    const std::string number = Mode().AnimeNum < 0 ? "" : " " + std::to_string(Mode().AnimeNum);
    return Localize::FindKey("Pose ") + Localize::FindKey(kind) + number;
}

// Each as wide as its word needs.
void AddKinds(Widget& to, std::initializer_list<int> kinds) {
    constexpr float kGap = 6, kRims = 28;
    const auto widthOf = [](int cate) {
        return TextWidth(Localize::FindKey(PoseKinds()[size_t(cate)].PoseTitle), theme.body);
    };
    float words = 0, room = kInner + kGap;
    // What remains for the words once rims and gaps are taken off. For four kinds that is 318 - 4
    // * 34 = 182 units. The added kGap makes up for there being one gap fewer than kinds.
    for (const int cate : kinds) words += widthOf(cate), room -= kRims + kGap;
    Stack& row = to.Add<Stack>(Place{.size = {0, studio::kRowHeight}}, 0, kGap);
    for (const int cate : kinds) {
        const char* title = PoseKinds()[size_t(cate)].PoseTitle;
        auto& kind = row.Add<studio::SwitchRow>(
            title, [cate] { return Mode().CateNum == cate; },
            [cate](bool) { PlayButtonSound(), Mode().PoseCateSet(cate); });
        kind.isSwitch = false;
        kind.onPaint = theme.pink;
        // Shares out the room by the width of the words. Four kinds take 4 * 28 + 182 + 3 * 6 =
        // 312 units together, just the width of the rows.
        kind.place.size = {kRims + room * widthOf(cate) / words, 0};
    }
}

void AddSteps(Widget& to) {
    Stack& row = to.Add<Stack>(Place{.size = {0, 50}}, 0, 4);
    const auto step = [](bool isNext) { PlayButtonSound(), Mode().PoseAnimeSet(isNext); };
    Named("pose.back",
          row.Add<Button>(Place{.size = {kEnd, 0}}, "", Icon::Back, [=] { step(false); }));
    Stack& names = row.Add<Stack>(Place{.anchor = kLeft, .size = {0, kFit}}, 1, 0);
    names.Add<LiveText>(
        Place{.size = {0, 26}}, [] { return NameOfPose(); }, Ink{}, 0.5f);
    names.Add<LiveText>(Place{.size = {0, 20}}, NumberOfPose, Ink{theme.small, theme.softInk},
                        0.5f);
    Named("pose.next",
          row.Add<Button>(Place{.size = {kEnd, 0}}, "", Icon::Next, [=] { step(true); }));
}

void AddPoses(Widget& to) {
    Stack& panel = studio::AddPanel(to, 0, "edit.tab.1", Icon::Pose, theme.pink, kPanel);
    panel.place.size.y = 0;
    // Places in PoseKinds(): "ALL", "Talk", "Dance" and "New" here, then "Sleep", "Sit" and
    // "Other". They have to change along with the order there.
    AddKinds(panel, {0, 1, 2, 6});
    AddKinds(panel, {3, 4, 5});
    AddSteps(panel);
    panel.Add<PoseList>(std::make_shared<PosePictures>());
    AddValue(panel, {.text = "edit.pose.speed",
                     .axis = {},
                     .value = [] { return TextOf(Studio().EditChara->Get<Animator>()->Speed); },
                     .step = [](int way) { Mode().PoseAnimeSpeedSet(way > 0); },
                     .reset = [] { Mode().ResetPoseAnimeSpeed(*Studio().EditChara); }});
    panel.Add<studio::PressRow>("edit.pose.stop", Icon::Close,
                                [] { PlayButtonSound(), Mode().ResetPose(); });
}

// An order, and beside it the way back.
struct Order {
    const char* text;
    Icon icon;
    // Has to be a method that gives the order with true and takes it back with false, as both
    // buttons of the row call it.
    void (FriendsNearby::*give)(bool);
};
constexpr Order kOrders[] = {
    {"edit.friends.pose", Icon::Pose, &FriendsNearby::SamePoseBestFriends},
    {"edit.friends.face", Icon::Face, &FriendsNearby::SameFaceFriends},
    {"edit.friends.words", Icon::Talk, &FriendsNearby::SetSameWords},
    {"edit.friends.lookMe", Icon::Eye, &FriendsNearby::SetLookAt},
    {"edit.friends.lookCamera", Icon::Camera, &FriendsNearby::SetLookAtCamera},
};

void AddOrders(Widget& to) {
    for (const Order& order : kOrders) {
        Stack& row = to.Add<Stack>(Place{.size = {0, studio::kRowHeight}}, 0, 6);
        // May keep a reference, because the orders lie in kOrders, which outlives the widgets'
        // callbacks.
        const auto give = [&order](bool bl) { PlayButtonSound(), (Friends().*order.give)(bl); };
        Button& button = row.Add<studio::PressRow>(order.text, order.icon, [=] { give(true); });
        button.accent = theme.green;
        button.align = 0;
        Button& back =
            row.Add<Button>(Place{.size = {kEnd, 0}}, "", Icon::Close, [=] { give(false); });
        back.name = std::string(order.text) + ".end";
        back.hint = Localize::FindKey("edit.own");
    }
}

void AddFriends(Widget& to) {
    Stack& panel = studio::AddPanel(to, 1, "edit.friends", Icon::People, theme.green, 300);
    panel.Add<studio::StepsRow>(
        "edit.friends.range", [] { return std::to_string(Friends().SamePoseBestFriendDistance); },
        [](int step) {
            PlayButtonSound(), Friends().SetDistancePoseModeSamePoseBestFriend(step > 0);
        });
    AddOrders(panel);
    Stack& pairs = panel.Add<Stack>(Place{.size = {0, kFit}}, 2, 6);
    const auto add = [&](const char* text, Icon icon, auto order) {
        // Copies order into the callback, since the parameter is gone once add returns.
        pairs.Add<studio::PressRow>(text, icon, [=] { PlayButtonSound(), order(); }).accent =
            theme.green;
    };
    add("edit.friends.faceMe", Icon::None, [] { Friends().SameDirectionFriends(0); });
    add("edit.friends.direction", Icon::None, [] { Friends().SameDirectionFriends(1); });
    add("edit.friends.follow", Icon::Follow, [] { Friends().PosemodeFollowMe(true); });
    add("edit.friends.wait", Icon::Wait, [] { Friends().PosemodeFollowMe(false); });
    panel.Add<studio::SwitchRow>(
        "edit.friends.ai", [] { return !Friends().AreStill(); },
        [](bool on) { PlayButtonSound(), Friends().SetAI_ONOFF(on); });
    panel.Add<studio::SwitchRow>(
        "edit.friends.ignore", [] { return Friends().IgnoreON; },
        [](bool on) { PlayButtonSound(), Friends().IgnoreCollision(on); });
}

} // namespace

void BuildPosesTab(Widget& to) {
    AddPoses(to);
    AddFriends(to);
}
