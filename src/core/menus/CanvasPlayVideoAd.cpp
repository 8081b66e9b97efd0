/*
 * Offers a way on when the played character has been knocked out. Watch() starts a regular Look(),
 * which notes who fell and when, and opens the window after kStars seconds. Frame() closes it as
 * soon as IsWanted() no longer holds, so the buttons need not close it themselves. Controls are
 * taken away on opening and given back on closing, and the two must stay paired.
 */
#include "core/menus/CanvasPlayVideoAd.h"

#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/choices/SentakuManager.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "engine/Game.h"
#include "kit/characters/Health.h"
#include "persistence/texts/Localize.h"
#include "vehicles/fleet/CarManager.h"

using namespace ui;

namespace {

constexpr double kStars = 3;           // seconds, that one sees before anything else
constexpr float kBetweenLooks = 0.25f; // seconds

bool IsDown(const Object& who) {
    const auto* health = who.Get<Health>();
    return health && !health->IsAlive();
}

// Gives indices into ChangeCharacter, without the played one and without empty places; AskWho()
// relies on that and uses the entries unchecked.
std::vector<int> OthersOnTheirFeet() {
    std::vector<int> others;
    const auto& played = System().ChangeCharacter;
    for (size_t i = 0; i < played.size(); ++i)
        if (int(i) != System().m_CharaNum && played[i] && !IsDown(*played[i]))
            others.push_back(int(i));
    return others;
}

bool IsOtherWindowOpen() { return System().menus->IsOpen() || SentakuManager::IsAsking(); }

} // namespace

void CanvasPlayVideoAd::Watch() { Every(kBetweenLooks, kBetweenLooks, &CanvasPlayVideoAd::Look); }

void CanvasPlayVideoAd::Look() {
    const Ref<Object>& played = System().m_Character;
    const double now = Game::Instance().time.Now;
    // The time is noted only when the fallen one changes. Noticed at 10.2, the fall opens the
    // window at the first look from 13.2 on; getting up clears it, so another fall waits its full
    // time again.
    if (!played || !IsDown(*played))
        fallen_ = nullptr;
    else if (fallen_ != played)
        fallen_ = played, since_ = now;
    // since_ goes on counting while another window is open, so after that one closes this may open
    // without a new wait.
    if (IsOpen() || !IsWanted() || now - since_ < kStars) return;
    Canvas().focus = {};
    Open();
    System().controls->TakeAway(*this, 1);
}

bool CanvasPlayVideoAd::IsWanted() const {
    // Comparing with the character played now ends this right after a change, before the next
    // Look() has corrected fallen_.
    return fallen_ && fallen_ == System().m_Character && IsDown(*fallen_) && !IsOtherWindowOpen();
}

void CanvasPlayVideoAd::Frame() {
    // Somebody may fall or get up meanwhile, which changes whether there is anyone to change to.
    if (others_ != OthersOnTheirFeet()) Refresh();
    if (IsWanted()) return;
    Close();
    System().controls->GiveBack(*this);
}

void CanvasPlayVideoAd::ButtonPlayMovieAndRespawn() {
    PlayButtonSoundEnter();
    // Once the character is alive again, IsWanted() fails and Frame() closes the window.
    if (fallen_) fallen_->Get<CharacterRespawner>()->Spawn();
    if (auto* cars = CarManager::Instance()) cars->ResetMyCars();
}

void CanvasPlayVideoAd::AskWho() {
    PlayButtonSound();
    std::vector<Answer<CanvasPlayVideoAd>> answers;
    for (const int index : OthersOnTheirFeet()) {
        const auto& who = *System().ChangeCharacter[size_t(index)]->Get<CharacterStatus>();
        answers.push_back({Localize::GetName(who), &CanvasPlayVideoAd::ChangeCharacter, index});
    }
    // While SentakuManager is asking, IsWanted() is false and this window gives way; if the
    // character still lies there afterwards, Look() opens it again.
    ShowSentakusi(*this, "menu.change", answers);
}

void CanvasPlayVideoAd::ChangeCharacter(int index) { System().menus->ChangeCharacter(index); }

void CanvasPlayVideoAd::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Window;
    canvas.isModal = true;
    canvas.dim = Rgb(0x2B2450, 0.35f);
    canvas.onBack = [] { System().menus->ShowGameSetting(); };
    Stack& title = canvas.Add<Stack>(Place{kTop, {0, -124}}, 0, 18); // below a notice
    title.Add<Text>(Place{.anchor = kLeft}, AsText(Icon::Dizzy),
                    Ink{80, theme.yellow.top, theme.outline});
    title.Add<Text>(Place{.anchor = kLeft}, Localize::FindKey("down.title"), Outlined(theme.huge));
    Stack& buttons = canvas.Add<Stack>(Place{kBottom, {0, 60}, {960, 62}}, 0, 16);
    // Returns the button so that a caller can change it further, as the first one does with its
    // paint.
    const auto add = [&](const char* key, Icon icon, const Paint& accent, Action act) -> Button& {
        Button& button = buttons.Add<Button>(Place{.size = {0, 0}}, Localize::FindKey(key), icon,
                                             std::move(act));
        button.accent = accent;
        button.name = key;
        return button;
    };
    add("down.wake", Icon::Heart, theme.pink, [this] { ButtonPlayMovieAndRespawn(); }).paint =
        theme.pink;
    // Kept for Frame() to compare with; with nobody else on their feet there is no button to
    // change.
    others_ = OthersOnTheirFeet();
    if (!others_.empty()) add("menu.change", Icon::Switch, theme.blue, [this] { AskWho(); });
    add("down.title.back", Icon::Door, theme.purple, [] { System().menus->AskBackToTitle(); });
    AddKeysOfWindows(canvas, "button.Setting");
}
