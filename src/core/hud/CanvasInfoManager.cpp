/*
 * Puts the state of the player and the clock into widgets in the two upper corners. Lay builds the
 * widgets and keeps references to them, which Fill uses without a check, so Lay has to come first.
 * HudCanvas calls Fill at the end of each frame, even while the sheet is hidden. Fill reads
 * everything afresh through System(), so a change of player needs no message to this class.
 */
#include "core/hud/CanvasInfoManager.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Portraits.h"
#include "core/clock/TownClock.h"
#include "core/hud/Battles.h"
#include "core/hud/Popularity.h"
#include "core/hud/SkyNow.h"
#include "core/menus/Menus.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "kit/characters/Health.h"
#include "math/Numbers.h"
#include "persistence/saves/SaveGameManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kAtTop = -20, kBelowMenuRow = -132;
// Offsets of the line of counts inside the corner. The life bar ends at -24 and the shield bar at
// -48, so the line moves down by 16 when there is a shield.
constexpr float kBelowLife = -40, kBelowShield = -56;

// A word, and before it a blossom that turns.
struct BusyMark : Text {
    BusyMark(Place place, std::string word) : Text(place, std::move(word), Outlined(theme.small)) {}
    // 200 degrees a second make a full turn in 1.8 seconds; the remainder keeps the angle below
    // 360 however long it runs.
    void Update(float seconds) override { turn = std::fmod(turn + 200 * seconds, 360.f); }
    void DrawAbove(Painter& p) override {
        const Vec2 middle = {area_.min.x - 18, area_.Center().y};
        // The turn applies to what is drawn after this mark, so the blossom turns about its own
        // middle and the word stays upright.
        const int since = p.Mark();
        p.Sign(Icon::Blossom, middle, 22, theme.pink.top, theme.outline);
        p.Change(since, middle, 1, turn, 1);
    }

    float turn = 0;
};

// For the clock: 7 becomes "07", and 12 stays as it is.
std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string Counted(Icon icon, float number) { return AsText(icon) + " " + TextOf(number) + "   "; }

// Friends, best friends and liking are listed even at 0, the other two only above it. The saves
// may be missing; Battles must exist.
std::string Counts() {
    const Popularity& liked = *System().popularity;
    const auto* saves = SaveGameManager::Instance();
    const int enemies = Battles::Instance()->BattleCnt;
    return Counted(Icon::People, float(liked.FriendsCnt)) +
           Counted(Icon::Hug, float(liked.BestFriendsCnt)) + Counted(Icon::Star, liked.PopLike) +
           (saves && saves->KillCnt > 0 ? Counted(Icon::Dizzy, float(saves->KillCnt)) : "") +
           (enemies > 0 ? Counted(Icon::Enemy, float(enemies)) : "");
}

void FillBar(Bar& bar, float amount, float most) {
    // A bar without a maximum is hidden, which also avoids a division by zero. 30 of 120 fills a
    // quarter, and more than the maximum fills it just to the end.
    bar.active = most > 0;
    if (bar.active) bar.value = std::clamp(amount / most, 0.f, 1.f);
}

} // namespace

void CanvasInfoManager::MessageProcessingShow(bool bl) {
    // Fill shows the mark while this time is above 0, so false takes it away at the next Fill.
    System().messages->mesProcessTime = bl ? 3 : 0;
}

void CanvasInfoManager::Lay(Widget& sheet) {
    LayPlayer(sheet);
    LayClock(sheet);
    processing_ = Named("processing", sheet.Add<BusyMark>(Place{kTopRight, {-30, -116}},
                                                          Localize::FindKey("processing")));
}

void CanvasInfoManager::LayPlayer(Widget& sheet) {
    corner_ = sheet.Add<Widget>(Place{kTopLeft, {0, kAtTop}, {480, 84}});
    const auto bar = [&](Vec2 at, Vec2 size, const Paint& paint, Icon icon) -> Bar& {
        return corner_->Add<Bar>(Place{kTopLeft, at, size}, 0.f, paint, icon);
    };
    face_ =
        Named("face", corner_->Add<Image>(Place{kTopLeft, {24, 0}, {80, 80}}, nullptr, 40.f, 4.f));
    life_ = Named("life", bar({130, -8}, {190, 16}, theme.pink, Icon::Heart));
    shield_ = Named("shield", bar({130, -36}, {130, 12}, theme.blue, Icon::Shield));
    friends_ =
        Named("friends", corner_->Add<Text>(Place{kTopLeft, {118, 0}}, "", Outlined(theme.small)));
}

void CanvasInfoManager::LayClock(Widget& sheet) {
    Panel& card = sheet.Add<Panel>(Place{kTopRight, {-20, -16}, {236, 92}});
    card.columns = 0;
    card.padding = {16, 10};
    sky_ = card.Add<Text>(Place{.anchor = kLeft}, "", Ink{38});
    Stack& lines = card.Add<Stack>(Place{.anchor = kLeft, .size = {0, kFit}}, 1, 0);
    const auto line = [&](const char* name, Ink ink) -> Text& {
        return Named(name, lines.Add<OneLine>(Place{.size = {0, kFit}}, "", ink));
    };
    day_ = line("day", {theme.small, theme.softInk});
    time_ = line("time", {theme.title});
    money_ = line("money", {theme.small, theme.yellow.edge});
}

void CanvasInfoManager::Fill() {
    const Ref<CharacterStatus>& player = System().m_CharacterStatus;
    // Without a player the whole left corner and the money go, while sky, day and time stay.
    corner_->active = money_->active = bool(player);
    corner_->place.offset.y = IsTouch() ? kBelowMenuRow : kAtTop;
    // A menu may cover it, and stops the clock: it shows afterwards.
    processing_->active = System().messages->mesProcessTime > 0 && !System().menus->IsOpen();
    if (player) FillPlayer(*player);
    // Has to follow FillPlayer, which decides whether the shield bar is there.
    friends_->place.offset.y = shield_->active ? kBelowShield : kBelowLife;
    FillClock();
}

void CanvasInfoManager::FillPlayer(const CharacterStatus& player) {
    face_->picture = PortraitOf(player.ID);
    friends_->text = Counts();
    money_->text = InYen(player.Money);
    const Health* health = player.object->Get<Health>();
    // A player without Health has neither bar, and the values below must not be read then.
    life_->active = shield_->active = health;
    if (!health) return;
    FillBar(*life_, health->m_CurrentHealth, health->m_MaxHealth);
    FillBar(*shield_, health->m_CurrentShield, health->m_MaxShield);
}

void CanvasInfoManager::FillClock() {
    const TownClock& clock = *System().clock;
    // Whole minutes out of seconds: 27000 seconds are 450 minutes, shown as 07:30.
    const int minutes = int(clock.GameTime() / 60);
    const auto [sky, paint] = SkyNow();
    sky_->text = AsText(sky);
    sky_->ink.color = paint.bottom;
    // Days are counted from 0 but shown from 1.
    day_->text = Localize::FindKey("clock.day", std::to_string(clock.day() + 1)) + "  " +
                 Localize::FindKey("weekday." + std::to_string(clock.week()));
    time_->text = TwoDigits(minutes / 60) + ":" + TwoDigits(minutes % 60);
}
