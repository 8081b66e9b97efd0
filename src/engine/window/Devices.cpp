/*
 * Sorts SDL's events into keys and pointer moves for the interface and controls for the game's
 * input. Take handles one event at a time; EndEvents must follow each batch, for it reads the
 * sticks, repeats held arrows, and switches text input and pointer capture to suit what is now
 * shown. Presses that the interface uses are kept from the game, while releases of keys and
 * buttons still reach it, so that nothing stays held there when a window opens in between. LetGo
 * drops whatever is held when the focus is lost or Forget is called.
 */
#include "engine/window/Devices.h"

#include "engine/Game.h"
#include "engine/input/ControlNames.h"
#include "engine/input/Input.h"
#include "engine/ui/Controls.h"

#include <SDL_events.h>
#include <SDL_misc.h>

#include <thread>
#include <utility>

using ui::Device, ui::Key;

namespace {

const std::map<int, Key> kKeys = {
    {SDLK_LEFT, Key::Left},       {SDLK_RIGHT, Key::Right},     {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},       {SDLK_RETURN, Key::Accept},   {SDLK_KP_ENTER, Key::Accept},
    {SDLK_TAB, Key::PageOn},      {SDLK_BACKSPACE, Key::Erase}, {SDLK_ESCAPE, Key::Back},
    {SDLK_PAGEUP, Key::PageBack}, {SDLK_PAGEDOWN, Key::PageOn},
};
const std::map<int, Key> kPadButtons = {
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, Key::Left},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, Key::Right},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, Key::Up},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, Key::Down},
    {SDL_CONTROLLER_BUTTON_A, Key::Accept},
    {SDL_CONTROLLER_BUTTON_B, Key::Back},
    {SDL_CONTROLLER_BUTTON_START, Key::Back}, // closes the menu that it has opened
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, Key::PageBack},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, Key::PageOn},
};

// A code that the table does not know is passed over silently.
void Push(const std::map<int, Key>& table, int code, Device from, ui::Layers& layers) {
    if (const auto key = table.find(code); key != table.end()) layers.Push(key->second, from);
}

constexpr float kPushed = 0.5f;                       // of the stick
constexpr float kFirstStep = 0.4f, kNextStep = 0.15f; // seconds until another one

// The arrow that a stick stands for.
std::optional<Key> ArrowOf(Vec2 stick) {
    // The longer axis wins: (0.6, -0.3) is Right. Equal ones count as vertical, so (0.5, 0.5) is
    // Up, and just reaches kPushed.
    const float x = std::abs(stick.x), y = std::abs(stick.y);
    if (std::max(x, y) < kPushed) return {};
    if (x > y) return stick.x > 0 ? Key::Right : Key::Left;
    return stick.y > 0 ? Key::Up : Key::Down;
}

// Counts on the four arrows standing first in Key, with Down the last of them. A value inserted
// before Down would pass for an arrow.
bool IsArrow(Key key) { return key <= Key::Down; }

// Held down, these go on; all others act once.
bool Repeats(int key) {
    const auto known = kKeys.find(key);
    return known != kKeys.end() && (IsArrow(known->second) || known->second == Key::Erase);
}

// Home and End lead along a line that is being written, like arrows.
int MeantBy(int key, const ui::Layers& layers) {
    return layers.typing && (key == SDLK_HOME || key == SDLK_END) ? SDLK_RIGHT : key;
}

} // namespace

void Devices::Take(const SDL_Event& e, Game& game) {
    const Receivers to{game.layers, game.input};
    switch (e.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        return TakeKey(e.key, to);
    case SDL_TEXTINPUT:
        to.layers.Type(e.text.text);
        return;
    case SDL_MOUSEMOTION:
        return TakeMotion(e.motion, to);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        return TakeMouseButton(e.button, to);
    case SDL_MOUSEWHEEL:
        return TakeWheel(e.wheel.preciseY, to);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        return TakeFinger(e.tfinger, e.type != SDL_FINGERUP, to);
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP:
        return TakePadButton(e.cbutton.button, e.cbutton.state, to);
    case SDL_CONTROLLERDEVICEADDED:
        return pads_.Open(e.cdevice.which);
    case SDL_CONTROLLERDEVICEREMOVED:
        pads_.Close(e.cdevice.which);
        // A pad that is pulled out sends no more releases for what was held on it, so everything
        // is let go.
        return to.input.ReleaseAll();
    case SDL_WINDOWEVENT:
        return TakeFocus(e.window.event, to);
    default:
        return;
    }
}

// Gamepads stay as they were, and X goes on repeating a held key for the window below the pointer.
void Devices::TakeFocus(uint8_t event, Receivers to) {
    if (event == SDL_WINDOWEVENT_FOCUS_GAINED) isAway_ = false;
    if (event != SDL_WINDOWEVENT_FOCUS_LOST) return;
    isAway_ = true;
    LetGo(to);
}

// While the player is away the sticks read as at rest, so TakeSticks turns the game's axes back
// and StepInWindow stops repeating.
Gamepads::Sticks Devices::Sticks() const { return isAway_ ? Gamepads::Sticks() : pads_.Read(); }

void Devices::LetGo(Receivers to) {
    isPressing_ = false;
    cross_.reset();
    HoldFocus(to.layers, false);
    to.layers.LetGo();
    to.input.ReleaseAll();
}

void Devices::Forget(Game& game) {
    // Pumping first brings what the system still holds into SDL's queue, where it can be flushed.
    // The ranges go by event type and spare window events, quitting, and pads that come or go,
    // which must not be missed. LetGo follows because the releases of held controls may have been
    // among what was thrown away.
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_KEYDOWN, SDL_MOUSEWHEEL);
    SDL_FlushEvents(SDL_CONTROLLERAXISMOTION, SDL_CONTROLLERBUTTONUP);
    SDL_FlushEvents(SDL_FINGERDOWN, SDL_FINGERMOTION);
    LetGo({game.layers, game.input});
}

void Devices::TakeKey(const SDL_KeyboardEvent& key, Receivers to) {
    // The game's name comes from the scancode, the place on the keyboard; the interface goes by
    // the keysym, which depends on the layout.
    const std::string_view name = KeyName(key.keysym.scancode);
    const auto known = kKeys.find(key.keysym.sym);
    const bool accepts = known != kKeys.end() && known->second == Key::Accept;
    // Releases are handled before the checks for focus and windows, so a key pressed in the game
    // is also released there if a window has opened since.
    if (!key.state) {
        if (accepts) HoldFocus(to.layers, false);
        return TurnInGame(name, false, to);
    }
    if (isAway_) return;
    // The first push notes what is showing. If Showing() was 3 then and is 4 now, the repeats are
    // dropped until the key is pushed again, so a held Backspace does not go on erasing in the
    // next window.
    if (!key.repeat) keyFor_ = to.layers.Showing();
    if (keyFor_ != to.layers.Showing()) return; // held since before what is shown now
    const bool isBeside = to.layers.IsBeside();
    // Panels beside the game take only the keys in kKeys, or every key while text is typed; the
    // rest still play the game.
    const bool isForPanels = isBeside && (to.layers.typing || kKeys.contains(key.keysym.sym));
    if (!isBeside || isForPanels) to.layers.device = Device::Keyboard;
    if (to.layers.IsWindowOpen() || isForPanels) {
        if (!key.repeat && accepts) HoldFocus(to.layers, true);
        if (!key.repeat || Repeats(key.keysym.sym))
            Push(kKeys, MeantBy(key.keysym.sym, to.layers), Device::Keyboard, to.layers);
        // Keys in kKeys have just been pushed with a meaning of their own. Escape, for one, would
        // otherwise send Back twice when it was also the opener.
        if (!key.repeat && known == kKeys.end()) CloseBy(name, Device::Keyboard, to.layers);
    } else if (!key.repeat) {
        TurnInGame(name, true, to);
    }
}

void Devices::TurnInGame(std::string_view control, bool isDown, Receivers to) {
    // Noted only while no window is open, so that what is released inside a window does not
    // replace the control that opened it.
    if (!to.layers.IsWindowOpen()) used_ = control;
    to.input.Turn(control, isDown);
}

void Devices::CloseBy(std::string_view control, Device from, ui::Layers& layers) const {
    if (control == opener_ && !layers.typing) layers.Push(Key::Back, from);
}

void Devices::TakeMotion(const SDL_MouseMotionEvent& motion, Receivers to) {
    // A captured pointer has no position, so only its relative motion counts. SDL's y runs
    // downwards and is turned round for the game.
    if (SDL_GetRelativeMouseMode()) {
        to.input.Move("Mouse X", float(motion.xrel));
        to.input.Move("Mouse Y", -float(motion.yrel));
        // Only Gamepad gives way here; Keyboard and Touch stay as they are when the mouse merely
        // moves.
        if (to.layers.device == Device::Gamepad) to.layers.device = Device::Mouse;
    } else if (!to.layers.Point(0, {float(motion.x), float(motion.y)}, isPressing_) &&
               motion.state) {
        to.input.Move("Mouse X", float(motion.xrel)); // a drag beside the panels
        to.input.Move("Mouse Y", -float(motion.yrel));
    }
}

void Devices::TakeMouseButton(const SDL_MouseButtonEvent& button, Receivers to) {
    const std::string_view name = MouseButtonName(button.button);
    // A press clears the flag, a release leaves it as it was.
    isAway_ &= !button.state; // a click is meant, whoever manages the windows
    bool isUsed = to.layers.IsWindowOpen();
    if (button.button == SDL_BUTTON_LEFT && !SDL_GetRelativeMouseMode()) {
        isPressing_ = button.state;
        // Point has to hear of each press and release even if a window has already claimed the
        // button, hence |= and not a short-circuiting ||.
        isUsed |= to.layers.Point(0, {float(button.x), float(button.y)}, isPressing_);
    }
    if (button.state && SDL_GetRelativeMouseMode()) to.layers.ClickInGame();
    to.layers.device = Device::Mouse;
    if (!button.state || !isUsed) to.input.Turn(name, button.state);
}

void Devices::TakeWheel(float notches, Receivers to) {
    if (notches == 0 || to.layers.Wheel(notches)) return;
    const char* const control = notches > 0 ? "Wheel Up" : "Wheel Down";
    // A wheel has no release of its own, so on and off are given together.
    to.input.Turn(control, 1);
    to.input.Turn(control, 0);
}

void Devices::TakeFinger(const SDL_TouchFingerEvent& finger, bool isDown, Receivers to) {
    const Vec2 pixels = to.layers.pixels;
    // The lowest 24 bits plus 1 lie between 1 and 0x1000000, which fits an int and can't meet the
    // mouse's 0.
    const int id = int(finger.fingerId & 0xFFFFFF) + 1; // 0 is the mouse
    if (to.layers.Point(id, Vec2{finger.x, finger.y} * pixels, isDown)) return;
    // In units of the interface, so that a swipe means the same on every screen.
    const Vec2 way = Vec2{finger.dx, -finger.dy} * pixels / ui::PixelsPerUnit(pixels);
    to.input.Move("Touch X", way.x);
    to.input.Move("Touch Y", way.y);
}

void Devices::TakePadButton(int button, bool isDown, Receivers to) {
    if (isDown) to.layers.device = Device::Gamepad;
    const auto key = kPadButtons.find(button);
    const bool isKey = key != kPadButtons.end();
    // False for every release. The lines below rely on it: a release clears cross_, lets the focus
    // go and is passed on to the game.
    const bool isUsed = isDown && (to.layers.IsWindowOpen() || (isKey && to.layers.IsBeside()));
    if (isKey && IsArrow(key->second)) cross_ = isUsed ? std::optional(key->second) : std::nullopt;
    if (isKey && key->second == Key::Accept) HoldFocus(to.layers, isUsed);
    if (isDown) Push(kPadButtons, button, Device::Gamepad, to.layers);
    if (!isUsed) return TurnInGame(PadButtonName(button), isDown, to);
    if (!isKey) CloseBy(PadButtonName(button), Device::Gamepad, to.layers);
    // The arrow has just been pushed above. Storing it in arrow_ keeps StepInWindow from taking it
    // for a new one and pushing it twice; the first repeat comes after kFirstStep.
    if (cross_) arrow_ = cross_, untilStep_ = kFirstStep;
}

void Devices::TakeSticks(Receivers to) {
    if (pads_.AreNone() || to.layers.IsWindowOpen()) return;
    const Gamepads::Sticks now = Sticks();
    const std::pair<const char*, float> positions[] = {
        {"Pad Left Stick X", now.left.x},   {"Pad Left Stick Y", now.left.y},
        {"Pad Right Stick X", now.right.x}, {"Pad Right Stick Y", now.right.y},
        {"Pad LT", now.leftTrigger},        {"Pad RT", now.rightTrigger},
    };
    for (const auto& [control, position] : positions) {
        to.input.Turn(control, position);
        // Only a stick or trigger that is off its rest makes the gamepad the current device;
        // otherwise an idle pad would take over from the keyboard in each frame.
        if (position != 0) to.layers.device = Device::Gamepad;
    }
}

// Whoever still walks when a window opens lets go first.
void Devices::StepInWindow(ui::Layers& layers, float seconds) {
    // The cross goes before the stick. Beside the game only the cross steps, as the stick still
    // belongs to the game there.
    const std::optional<Key> arrow = cross_ ? cross_ : ArrowOf(Sticks().left);
    const bool isNew = arrow != arrow_;
    const bool isTaken = layers.IsWindowOpen() || (cross_ && layers.IsBeside());
    const int before = std::exchange(arrowFor_, layers.Showing());
    arrow_ = arrow;
    // Puts the next repeat out of reach when the shown thing changes, so an arrow held since
    // before does nothing until it is pushed anew. Since arrow_ is kept up to date even outside
    // windows, a stick held while walking is not new when a window opens.
    if (!isTaken || arrowFor_ != before) untilStep_ = std::numeric_limits<float>::max();
    if (!isTaken || !arrow) return;
    untilStep_ -= seconds;
    if (!isNew && untilStep_ > 0) return;
    layers.Push(*arrow, Device::Gamepad);
    // Held down, an arrow steps at once, then after about 0.4 seconds, then about every 0.15: at
    // 0, 0.4, 0.55, 0.7.
    untilStep_ = isNew ? kFirstStep : kNextStep;
}

// For what goes on while it is held.
void Devices::HoldFocus(ui::Layers& layers, bool on) {
    const ui::Canvas* window = layers.Front();
    // The old widget is let go first, because the focus may have moved between press and release.
    // With on false, no window in front or one still unread, held_ ends up empty.
    if (held_) held_->isHeld = false;
    held_ = on && window && !layers.IsUnread() ? window->focus : Ref<ui::Widget>();
    if (held_) held_->isHeld = true;
}

void Devices::EndEvents(Game& game) {
    const bool isOpen = game.layers.IsWindowOpen();
    // Whoever walks into a talk does not walk on behind it.
    if (isOpen && !wasOpen_) game.input.ReleaseAll();
    wasOpen_ = isOpen;
    // While no window is open, this keeps the control used in the latest batch. Say E makes the
    // game open a window: opener_ is "E" by then and stays so while the window is open, and the
    // next E closes it through CloseBy.
    if (!isOpen) opener_ = std::exchange(used_, {});
    TakeSticks({game.layers, game.input});
    StepInWindow(game.layers, game.time.RealDelta);
    game.layers.Look(Sticks().right * game.time.RealDelta, Device::Gamepad);
    FollowTyping(game.layers);
    const bool hasFocus = SDL_GetWindowFlags(window_) & SDL_WINDOW_INPUT_FOCUS;
    // The pointer is caught only if all of these hold; as soon as one fails, it is given back.
    HoldPointer(game.input.takesMouse && !isOpen && !game.layers.IsBeside() && hasFocus &&
                game.layers.device != Device::Touch);
    HandOver(game.layers);
}

void Devices::HandOver(ui::Layers& layers) {
    // The exchange empties the request, so each document is opened once.
    const std::filesystem::path file = std::exchange(layers.document, {});
    if (file.empty()) return;
    // The viewer may take its time to start.
    std::thread([address = "file://" + file.string()] { SDL_OpenURL(address.c_str()); }).detach();
}

// Phones show their keyboard while text is wanted.
void Devices::FollowTyping(const ui::Layers& layers) {
    // SDL is told only when wanted and actual state differ, not in each frame. The rectangle is
    // set before input starts.
    const bool isWanted = bool(layers.typing), isOn = SDL_IsTextInputActive();
    if (isWanted && !isOn) {
        // Where the choice of Japanese letters opens.
        const ui::Rect area = layers.PixelsOf(*layers.typing);
        const SDL_Rect rect = {int(area.min.x), int(area.min.y), int(area.Size().x),
                               int(area.Size().y)};
        SDL_SetTextInputRect(&rect);
        SDL_StartTextInput();
    }
    if (!isWanted && isOn) SDL_StopTextInput();
}

void Devices::HoldPointer(bool on) {
    if (on != bool(SDL_GetRelativeMouseMode())) SDL_SetRelativeMouseMode(on ? SDL_TRUE : SDL_FALSE);
}
