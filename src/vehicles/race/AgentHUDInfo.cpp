/*
 * Shows a running race on the player's screen. Lay builds the widgets and Fill updates them from
 * AgentRaceManager and AgentRaceStarter; of its own it remembers just the last countdown text and
 * its age. The countdown is handled first, since it must show while the rest is still hidden. The
 * leaderboard asks the race manager itself whenever it is drawn, so it also works on a sheet that
 * Fill knows nothing of.
 */
#include "vehicles/race/AgentHUDInfo.h"

#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "persistence/texts/Localize.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/agents/AgentController.h"
#include "vehicles/race/AgentPathCreator.h"
#include "vehicles/race/AgentRaceManager.h"
#include "vehicles/race/AgentRaceStarter.h"

using namespace ui;

namespace {

constexpr float kRow = 32, kGap = 4, kWide = 290; // units
constexpr float kTagHeight = 2.1f;                // metres
constexpr int kMostCars = 12;

// A row for each racer, the leader's on top.
struct AgentProgressTab : Widget {
    using Widget::Widget;
    Rect Covers() const override { return area_; }
    void Draw(Painter& p) override {
        const auto* race = AgentRaceManager::Instance();
        if (!race) return;
        Rect row = {area_.min, area_.min + Vec2{area_.Size().x, kRow}};
        int place = 0;
        for (const auto& racer : race->AgentsInOrder()) {
            const bool isPlayer = racer.agentID == race->HumanID();
            const Paint& paint = isPlayer ? theme.pink : theme.dark;
            p.Box(row, kRow / 2, Faded(paint.top, 0.9f), Faded(paint.bottom, 0.9f));
            p.Label(std::to_string(++place), {row.min, row.min + Vec2{kRow + 6, kRow}},
                    {theme.body, theme.focus});
            const std::string end = racer.finished ? Localize::FindKey("race.finished") : "";
            p.Label(racer.agentsName + end, row.Grown(-kRow - 8, 0).Moved({4, 0}),
                    {theme.small, theme.white}, 0);
            row = row.Moved({0, kRow + kGap});
        }
    }
};

// Goes with its car, so nothing makes room for it.
struct NameTag : Text {
    using Text::Text;
    Rect Covers() const override { return {}; }
};

std::string Line(const char* key, int value, int of) {
    return Localize::FindKey(key) + std::to_string(value) + "/" + std::to_string(of);
}

bool IsPlayerAgainstTheWay(const AgentRaceManager& race) {
    const AICarDriver* driver = race.GetTheDriver(race.HumanID());
    // The path is looked up on the race manager's own object, so both components have to sit
    // together.
    return driver && driver->IsEnabled() &&
           race.object->Get<AgentPathCreator>()->IsAgainstTheWay(*driver->object);
}

} // namespace

void AgentHUDInfo::AddLeaderboard(Widget& to, Place place) {
    // Overrides just the caller's height: 7 * (32 + 4) = 252 units, seven rows with their gaps.
    // That is why Lay can pass a height of 0.
    place.size.y = 7 * (kRow + kGap);
    to.Add<AgentProgressTab>(place);
}

void AgentHUDInfo::Lay(Widget& sheet) {
    AddLeaderboard(sheet, {kTopLeft, {20, -20}, {kWide, 0}});
    // AddLeaderboard returns nothing, so the new tab is fetched as the last child; no other widget
    // may be added in between.
    board_ = *sheet.Children().back();
    lapDisplay_ =
        Named("lap", sheet.Add<Text>(Place{kTopRight, {-24, -16}}, "", Outlined(theme.title), 1));
    positionDisplay_ = Named(
        "position", sheet.Add<Text>(Place{kTopRight, {-24, -56}}, "", Outlined(theme.title), 1));
    count_ = Named("count", sheet.Add<Text>(Place{kCenter, {0, 120}}, "",
                                            Ink{theme.huge, theme.focus, theme.outline}, 0.5f));
    wrongWay_ = Named("wrong way",
                      sheet.Add<Text>(Place{kTop, {0, -30}}, Localize::FindKey("race.wrongWay"),
                                      Outlined(theme.title), 0.5f));
    tags_ = sheet.Add<Widget>(Place{.size = {0, 0}});
    // A fixed stock of tags, made once and reused. ShowNames finds them by index among these
    // children, so tags_ must hold at least kMostCars of them and nothing else.
    for (int i = 0; i < kMostCars; ++i)
        tags_
            ->Add<NameTag>(Place{kTopLeft, {}, {kFit, kFit}, kBottom}, "",
                           Ink{theme.small, theme.white})
            .backing = theme.dark.top;
}

void AgentHUDInfo::Fill() {
    ShowCount();
    const auto* race = AgentRaceManager::Instance();
    const bool isOn = race && race->IsRaceInitiated() && !race->HasPlayerFinished();
    for (const Ref<Widget>& each :
         {board_, Ref<Widget>(*lapDisplay_), Ref<Widget>(*positionDisplay_), tags_})
        each->active = isOn;
    // isOn comes first because it also vouches that race is not null.
    wrongWay_->active = isOn && IsPlayerAgainstTheWay(*race);
    if (!isOn) return;
    lapDisplay_->text =
        Line("race.lap", race->GetTheLapNumber(race->HumanID()), race->HowManyLaps());
    positionDisplay_->text = Line("race.position", race->PlayersPlace(), race->HowManyRacing());
    ShowNames(*race);
}

// Each number comes large, and shrinks.
void AgentHUDInfo::ShowCount() {
    const auto* starter = AgentRaceStarter::Instance();
    const std::string count = starter ? starter->Count() : "";
    // The exchange stores the new text and returns the old one. While both are equal the age
    // grows; a new text sets it back to 0, which starts the shrinking afresh.
    since_ = std::exchange(counted_, count) == count ? since_ + Game::Instance().time.Delta : 0;
    count_->active = !count.empty();
    if (count_->active) count_->text = Localize::FindKey(count);
    // From 4 at the start to 3 after a sixth of a second, and 2 from a third of a second on.
    count_->scale = 2 + 2 * std::max(1 - since_ * 3, 0.f);
}

// Where two would overlap, the nearer car has its name.
void AgentHUDInfo::ShowNames(const AgentRaceManager& race) {
    const Camera* camera = Game::Instance().visibility.Main();
    const float scale = PixelsPerUnit(Game::Instance().visibility.pixels);
    const auto& racers = race.AgentsInOrder();
    std::vector<std::pair<float, Text*>> near;
    for (size_t i = 0; i < kMostCars; ++i) {
        auto& tag = static_cast<Text&>(*tags_->Children()[i]);
        // Hidden until proven visible: each early exit below leaves the tag off, and the overlap
        // test at the end relies on all of them starting so.
        tag.active = false;
        if (!camera || i >= racers.size() || racers[i].agentID == race.HumanID()) continue;
        const auto& car = racers[i].myAgentController;
        if (!car || !car->object->IsActive()) continue;
        const Vec3 over = car->object->Position() + Vec3{0, kTagHeight, 0};
        const Vec3 at = camera->ScreenPoint(over);
        const float away = Distance(over, camera->object->Position());
        // A depth of 0 or less lies behind the camera, where the projected point would be
        // meaningless.
        if (at.z <= 0 || away > maxfadeDist) continue;
        // Full up to 15 metres, then fading with distance: 0.5 at 30 and a third at 45, beyond
        // which the tag is dropped.
        tag.opacity = std::min(minFadeDist / away, 1.f);
        tag.text = racers[i].agentsName + " - " + std::to_string(i + 1);
        // Pixels become units, and y is negated because offsets from the top run downwards as
        // negative numbers: at a scale of 2, the point 400, 300 becomes 200, -150.
        tag.place.offset = Vec2{at.x, -at.y} / scale;
        near.emplace_back(away, &tag);
    }
    // Nearest first, as the pairs begin with the distance. The loop below depends on it: whoever
    // comes earlier claims the room.
    std::ranges::sort(near);
    for (const auto& [away, tag] : near)
        tag->active = std::ranges::none_of(near, [&tag = tag](const auto& other) {
            const Vec2 apart = other.second->place.offset - tag->place.offset;
            // Half of both sizes together: tags 80 and 60 wide collide when their offsets are less
            // than 70 apart, provided the heights collide too.
            const Vec2 room = (other.second->Wanted(kWide) + tag->Wanted(kWide)) / 2;
            // Only tags already switched on stand in the way. The tag being tested is still off,
            // so it does not block itself, and one that lost its room does not block those farther
            // away.
            return other.second->active && std::abs(apart.x) < room.x && std::abs(apart.y) < room.y;
        });
}
