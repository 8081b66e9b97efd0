/*
 * Decides which buttons work just now and runs their handlers. Components take the controls away
 * or slow time down through holds_, and FollowHolds carries the outcome to the input, the
 * character, the drag threshold and the time. In each frame Advance drops the holds of those who
 * are gone, chooses the layout, notes when the controls were last away, tells the input and only
 * then handles presses. IsAvailable is the test behind this: it depends on the holds and the
 * layout, so both have to be up to date before it is asked.
 */
#include "core/controls/Controls.h"

#include "actions/Situation.h"
#include "actions/WalkOn.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/hud/Battles.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/ui/Layers.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"
#include "persistence/settings/SettingManager.h"

namespace {

// A row hides its button when the setting equals hides: HelpButton off hides Help, while
// HideAttackButton on hides Fire.
constexpr struct {
    std::string_view button;
    bool Settings::*setting;
    bool hides; // with this value
} kHiddenBy[] = {
    {"Help", &Settings::HelpButton, false},   {"Camera", &Settings::CameraButton, false},
    {"Radar", &Settings::RadarButton, false}, {"Mission", &Settings::MissionButton, false},
    {"Save", &Settings::SaveButton, false},   {"Fire", &Settings::HideAttackButton, true},
};

// A click that comes a little after a window has closed was meant for it: for the next row of a
// shop, say, and not for the keeper behind it. Whoever still has a face before them takes longer:
// they read the answer first.
constexpr double kLatestClick = 6, kLatestInTalk = 15; // seconds
// A gamepad's buttons for yes and back in a window jump and fly in town. Once too often, as the
// window has closed by itself, they do neither.
constexpr std::string_view kAnswers[] = {"Jump", "JetPack"};
constexpr double kLatestAnswer = 1; // second
constexpr float kEnemyIsNear = 20;  // metres
constexpr std::string_view kStrikes[] = {"Fire", "AttackCar"};
constexpr std::string_view kNotAmongChildren[] = {"Fire", "AttackCar", "Weapon"};
// Whoever does one of these has turned to the town again. What was held before the window opened
// does not count: it was let go then.
constexpr std::string_view kTurnsToTown[] = {"Horizontal", "Vertical", "Jump",  "Zoom", "Weapon",
                                             "Crouch",     "Steer",    "Brake", "Gas"};

constexpr std::string_view kInStudio[] = {"Horizontal", "Vertical", "Mouse X", "Mouse Y",
                                          "Steer",      "Gas",      "Brake",   "Boost",
                                          "Action",     "Camera",   "PoseMode"};

bool IsHiddenBySetting(std::string_view button) {
    // This is about looks only: IsShown asks it, IsAvailable does not, so a hidden button still
    // works.
    const Settings& settings = SettingManager::Chosen();
    return settings.HideUIFlag || std::ranges::any_of(kHiddenBy, [&](const auto& row) {
               return row.button == button && settings.*row.setting == row.hides;
           });
}

bool IsEnemyNear() {
    const auto* battles = Battles::Instance();
    const Object* player = System().m_Character.Get();
    if (!battles || !player) return false;
    return battles->FoeWithin(kEnemyIsNear) ||
           std::ranges::any_of(battles->EnemyObjs, [&](const Ref<Object>& enemy) {
               return enemy && enemy->IsActive() && enemy->Get<Health>() &&
                      Distance(enemy->Position(), player->Position()) < kEnemyIsNear;
           });
}

bool IsFacingSomebody() {
    const CharacterStatus* player = System().m_CharacterStatus.Get();
    return player && player->GiveChara;
}

// No window knows the gamepad's attack button, but nobody greets a friend to hit them.
bool MeansToStrike() {
    const Game& game = Game::Instance();
    return (game.layers.device == ui::Device::Gamepad && !IsFacingSomebody()) || IsEnemyNear() ||
           std::ranges::any_of(kTurnsToTown,
                               [&](auto control) { return game.input.Axis(control) != 0; });
}

bool IsTooWild(std::string_view button) {
    return std::ranges::count(kNotAmongChildren, button) && IsPlayerIn("Kindergarten");
}

// Clothes make the man.
bool IsPlayerDressedAs(std::string_view word) {
    const Object* player = System().m_Character.Get();
    return player && Wears(*player, word);
}

std::vector<Situation*> DoingsOfPlayer() {
    const Object* player = System().m_Character.Get();
    return player ? SituationsOf(*player) : std::vector<Situation*>();
}

// Who lies on the ground gets its input back by getting up.
void AllowInput(Object& player, bool on) {
    const auto* body = player.Get<RagdollGenerater>();
    EventHub::Execute(player, events::OnAllowGameplayInput, on && !(body && body->IsHelpless()));
}

bool HoldsBody(const Situation* doing) { return doing->IsAway() || doing->IsAtRest(); }

} // namespace

void Controls::Created() {
    Time& time = Game::Instance().time; // a menu may have led here
    // The base comes from a fresh Time, since the present step may still be scaled; FollowHolds
    // multiplies it, and a wrong one would stay for good.
    time.StepSeconds = m_FixedDeltaTime = Time().StepSeconds;
    time.Scale = 1;
    // Puts the end of the wait at 0 or earlier, so strikes work from the start instead of 6 or 15
    // seconds later.
    givenAt_ = -kLatestInTalk;
    On("TimePlus", *System().clock, &TownClock::TimePlus);
    After(3, &Controls::VisibleSaveButtonInvoke);
}

void Controls::Destroyed() {
    // The input belongs to Game and would keep the buttons barred after this component is gone.
    Game::Instance().input.MakeAllAvailable();
    SetDragThreshold_Game();
}

void Controls::TakeAway(Component& by, float speed) {
    holds_.Begin(by, speed, true);
    FollowHolds();
}

void Controls::SlowDown(Component& by, float speed) {
    holds_.Begin(by, speed, false);
    FollowHolds();
}

void Controls::GiveBack(const Component& by) {
    holds_.End(by);
    FollowHolds();
}

// It holds for itself, at speed 1: the controls go, the town runs on.
void Controls::SousaCanvasActive(bool on) { on ? GiveBack(*this) : TakeAway(*this, 1); }

void Controls::FollowHolds() {
    TellInput();
    if (Object* player = System().m_Character.Get()) AllowInput(*player, AreGiven());
    AreGiven() && !inStudio ? SetDragThreshold_Game() : SetDragThreshold_ScrollView();
    Time& time = Game::Instance().time;
    time.Scale = holds_.Speed();
    // The step shrinks with the time: at scale 0.5 it is half the base, so steps come as often per
    // real second. At 0 the base stays, which keeps the step from becoming 0.
    time.StepSeconds = m_FixedDeltaTime * (time.Scale > 0 ? time.Scale : 1);
}

void Controls::SetDragThreshold(int pixels) {
    ui::Layers& layers = Game::Instance().layers;
    const float width = layers.pixels.x;
    // Up to 24 a value is kept. A larger one becomes 28 from a width of 1280 and 35 from 1920; on
    // narrower screens it stays.
    if (pixels > 24 && width >= 1280) pixels = width >= 1920 ? 35 : 28;
    layers.dragThreshold = float(pixels);
}

void Controls::SetAvailable(std::string_view button, bool on) {
    offers_[std::string(button)] = on;
    // The input gets the whole verdict and not just on: an offered button may still fail another
    // condition.
    Game::Instance().input.SetAvailable(button, IsAvailable(button));
}

void Controls::SetHandler(std::string_view button, BoundCall<> handler) {
    assert(FindControlRule(button));
    handlers_[std::string(button)] = std::move(handler);
    Game::Instance().input.SetAvailable(button, IsAvailable(button));
}

bool Controls::IsAvailable(std::string_view button) const {
    const ControlRule* rule = FindControlRule(button);
    return rule && IsAvailable(*rule, DoingsOfPlayer());
}

// doings is passed in so that TellInput collects the player's situations once for its whole loop.
// Use::Read is the only use that needs no handler.
bool Controls::IsAvailable(const ControlRule& rule, const std::vector<Situation*>& doings) const {
    return AreGiven() && rule.IsIn(layout_) && IsOffered(rule, doings) &&
           (!inStudio || std::ranges::count(kInStudio, rule.name)) &&
           (rule.use == ControlRule::Use::Read || HasHandler(rule.name)) &&
           (rule.whose.empty() || IsPlayerDressedAs(rule.whose)) && !IsTooWild(rule.name) &&
           !(rule.needsFreeHands && std::ranges::any_of(doings, HoldsBody)) && !GivesWay(rule);
}

bool Controls::GivesWay(const ControlRule& rule) const {
    // IsAvailable asks this again for the other button, so the after lists must not form a circle,
    // or the calls would never end.
    return Game::Instance().layers.device == ui::Device::Gamepad &&
           std::ranges::any_of(rule.after,
                               [&](auto other) { return !other.empty() && IsAvailable(other); });
}

bool Controls::IsOffered(const ControlRule& rule, const std::vector<Situation*>& doings) const {
    const auto offer = offers_.find(rule.name);
    // An entry made by SetAvailable wins both ways: it can bar what a situation offers and grant
    // what none does.
    if (offer != offers_.end()) return offer->second;
    return !rule.isOnRequest || std::ranges::any_of(doings, [&](const Situation* each) {
        return each->Offers(rule.name);
    });
}

bool Controls::HasHandler(std::string_view button) const {
    const auto handler = handlers_.find(button);
    return handler != handlers_.end() && handler->second;
}

bool Controls::IsShown(std::string_view button) const {
    return IsAvailable(button) && !isTakingPhoto && !IsHiddenBySetting(button) &&
           (isSaveShown_ || button != "Save");
}

bool Controls::IsViewFree() const {
    return inStudio || isTakingPhoto || SettingManager::Chosen().HideUIFlag;
}

void Controls::TellInput() const {
    Input& input = Game::Instance().input;
    const std::vector<Situation*> doings = DoingsOfPlayer();
    for (const ControlRule& rule : ControlRules())
        input.SetAvailable(rule.name, IsAvailable(rule, doings));
    // Must follow the loop above, which would let the strikes in again. After a window closed at
    // 100 seconds they stay barred until 106, or until 115 with somebody still faced. Real time is
    // used, so slowed or stopped time does not stretch the wait.
    if (Game::Instance().time.RealNow <
        givenAt_ + (IsFacingSomebody() ? kLatestInTalk : kLatestClick))
        for (const std::string_view button : kStrikes) input.SetAvailable(button, false);
    if (Game::Instance().layers.device == ui::Device::Gamepad &&
        Game::Instance().time.RealNow < closedAt_ + kLatestAnswer)
        for (const std::string_view button : kAnswers) input.SetAvailable(button, false);
}

void Controls::Advance() {
    const Game& game = Game::Instance();
    // Whoever is destroyed without GiveBack would otherwise hold the controls for ever.
    if (holds_.ForgetGone()) FollowHolds();
    layout_ = SuitableLayout();
    // Stamped anew in each frame with a window or without controls, so the waits count from the
    // end of that. Turning to the town ends only the wait for strikes; closedAt_ stays, and Jump
    // keeps its second.
    if (!AreGiven() || game.layers.IsWindowOpen() || game.layers.IsBeside())
        givenAt_ = closedAt_ = game.time.RealNow;
    else if (MeansToStrike())
        givenAt_ = -kLatestInTalk;
    TellInput();
    HandleButtons();
    Object* player = System().m_Character.Get();
    if (player && (game.input.WasPressed("Horizontal") || game.input.WasPressed("Vertical")))
        WalkOn(*player);
}

Layout Controls::SuitableLayout() const {
    const Object* player = System().m_Character.Get();
    if (!player) return Layout::Adventure;
    const auto* health = player->Get<Health>();
    // Death comes before the situation: whoever dies during one gets the buttons of the dead, not
    // those of the situation.
    if (health && !health->IsAlive()) return Layout::Dead;
    return AnswerOf(*player, &Situation::Buttons).value_or(Layout::Adventure);
}

// A handler that opens a window takes the controls away, and with them all other presses.
void Controls::HandleButtons() {
    const Input& input = Game::Instance().input;
    for (const ControlRule& rule : ControlRules()) {
        const bool acts = rule.use == ControlRule::Use::Release ? input.WasReleased(rule.name)
                                                                : input.WasPressed(rule.name);
        // Asked anew for each press, since a handler earlier in the loop may have changed the
        // answer. HasHandler is needed for Read rules, which are available without one.
        if (acts && IsAvailable(rule.name) && HasHandler(rule.name))
            handlers_.find(rule.name)->second();
    }
}
