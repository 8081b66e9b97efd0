/*
 * Lists what the player can do just now with the keys for it, and tells what a control is called
 * and whether it has a use at the moment. Small tests on the player feed two tables: kUses decides
 * HasUse, kHints gives both the words and the lines of the list. Build makes one hidden line for
 * each row of kHints. Frame asks IsWanted about the same rows at each glance, lets StepsBack
 * settle how faint the list is, and shows or hides lines by index, so lines and rows must keep the
 * same order.
 */
#include "core/controls/KeyHints.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/ActionPrompts.h"
#include "core/controls/Controls.h"
#include "editor/poses/Posing.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/ui/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Does.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"
#include "kit/vehicles/VehicleController.h"
#include "persistence/texts/Localize.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/flight/Fly.h"

#include <algorithm>
#include <utility>

using namespace ui;

namespace {

bool IsInCar(const Object& player) {
    const Object* vehicle = VehicleOf(player);
    return vehicle && vehicle->Get<VehicleController>();
}

// Found by elimination: away, but neither at rest nor in a car. So "GetOff" and "GetOut", which
// share the control "Action", never suit together.
bool IsMounted(const Object& player) {
    return IsAway(player) && !IsAtRest(player) && !IsInCar(player);
}

bool HasHorn(const Object& player) { return !HasSiren(player); }

bool IsOnBike(const Object& player) {
    const Object* vehicle = VehicleOf(player);
    return vehicle && vehicle->Get<BikeControl>();
}
bool HasHandbrake(const Object& player) { return !IsOnBike(player); }

bool Bathes(const Object& player) {
    const auto* sit = player.Get<Sit>();
    return sit && sit->m_Active && sit->m_SitObject && sit->m_SitObject->FuroLie;
}
// Rides, beds and baths are left out because they have rows of their own for "Vertical", with
// other words.
bool Sits(const Object& player) {
    return IsAtRest(player) && !IsOnRide(player) && !Does<Sleep>(player) && !Bathes(player);
}
bool IsUp(const Object& player) { return !IsAtRest(player); }
bool Walks(const Object& player) { return IsUp(player) && !Does<Fly>(player); }

bool CanAim(const Object& player) {
    const auto* inventory = player.Get<Inventory>();
    const Item* item = inventory ? inventory->GetCurrentItem() : nullptr;
    return item && item->m_CanAim;
}

// Counts the primary items only. With one there is nothing to change to, and without an inventory
// the list stays empty and the answer is no.
bool HasChoice(const Object& player) {
    std::vector<std::shared_ptr<const ItemType>> own;
    if (const auto* inventory = player.Get<Inventory>()) inventory->GetAvailableItems(own);
    return std::ranges::count(own, ItemKind::Primary, [](const auto& type) { return type->kind; }) >
           1;
}

bool MayPose(const Object& player) { return !IsPosing(player); }

bool HoldsPose(const Object& player) { // with the whole body; gestures go along with anything
    const auto* posing = player.Get<Posing>();
    return posing && posing->EndsInJump();
}
// This and JumpsAsEver exclude each other, so "Jump" is offered either as the end of a pose or as
// a jump, not as both.
bool CanJumpOutOfPose(const Object& player) { return HoldsPose(player) && Walks(player); }
bool JumpsAsEver(const Object& player) { return Walks(player) && !CanJumpOutOfPose(player); }

// On foot the action stays on offer even without a prompt. In the water, or at rest, it needs a
// prompt with words; SwimModeNow covers diving, too.
bool MayAct(const Object& player) { // also where there is nothing to do just now
    return (IsUp(player) && !System().controls->SwimModeNow()) ||
           !System().prompts->Label().empty();
}
// Whoever carries somebody, say, has no fist to strike with either.
bool HasHandsForItems(const Object& player) {
    // A player without this component is not held back; with one, all abilities have to agree.
    const auto* controller = player.Get<CharacterController>();
    return !controller || controller->AllLet(&Ability::CanHaveItemEquipped);
}
bool CanStrike(const Object& player) { return HasHandsForItems(player) && !HoldsPose(player); }
bool StrikesOnFeet(const Object& player) { return IsUp(player) && CanStrike(player); }
bool CanChangeWeapon(const Object& player) { return HasHandsForItems(player) && HasChoice(player); }

// Lists only controls that can lose their use while the layout still has them. HasUse takes a name
// that is missing here as useful.
constexpr struct {
    std::string_view control;
    bool (*suits)(const Object&); // the player
} kUses[] = {{"Jump", IsUp},
             {"Boost", IsUp},
             {"Crouch", HasFreeHands},
             {"Fire", CanStrike},
             {"Weapon", CanChangeWeapon},
             {"Action", MayAct}};

// Several rows may share a control and differ in their words. {"GetUp", Sits, "Vertical"} is shown
// with the words of "button.GetUp", while "Vertical" decides whether it is there and has a key.
struct Hint {
    const char* name;                       // of its words and of its key in the texts
    bool (*suits)(const Object&) = nullptr; // the player; none: always
    const char* control = name;
    const char* ends = nullptr; // the words for what goes on until the player ends it
};

// From the top: what stays longest stands lowest, so that little moves.
constexpr Hint kHints[] = {
    {"Order", IsAtRest, "Buy"},
    {"Buy", IsUp},
    {"Talk"},
    {"CarryShoulder"},
    {"CarryArms"},
    {"Small"},
    {"Big"},
    {"Bunshin"},
    {"Mission"},
    {"Repairshop"},
    {"AttackCar"},
    {"WaterJet"},
    {"Siren", HasSiren},
    {"Horn", HasHorn, "Siren"},
    {"CarLight"},
    {"CarCameraChange"},
    {"RestBike"},
    {"ShiftUp"},
    {"ShiftDown"},
    {"Nitro"},
    {"Handbrake", HasHandbrake},
    {"RearBrake", IsOnBike, "Handbrake"},
    {"GetOff", IsMounted, "Action"},
    {"GetOut", IsInCar, "Action"},
    {"Brake"},
    {"Gas"},
    {"Steer"},
    {"PoseMode", IsPosing, "PoseMode", "button.Posing"},
    {"EndPose", CanJumpOutOfPose, "Jump", "edit.pose.stop"},
    {"LeaveRide", IsOnRide, "Vertical"},
    {"GetUp", Sits, "Vertical"},
    {"GetUp", Does<Sleep>, "Vertical", "button.LeaveBed"},
    {"GetUp", Bathes, "Vertical", "button.LeaveBath"},
    {"Move", IsUp, "Vertical"},
    {"Boost", IsUp},
    {"Jump", JumpsAsEver},
    {"Rise", Does<Fly>, "Jump"},
    {"Sink", Does<Fly>, "Crouch"},
    {"Dive"},
    {"JetPack", IsUp},
    {"Weapon", CanChangeWeapon},
    {"Zoom", CanAim},
    {"Fire", StrikesOnFeet},
    {"Put"},
    {"ChangeCharacter"},
    {"Item"},
    {"PoseMode", MayPose},
    {"Camera"},
    {"Radar"},
    {"Save"},
    {"Help"},
    {"Setting"},
};

std::string WordsOf(const Hint& hint) {
    return Localize::FindKey(hint.ends ? hint.ends : std::string("button.") + hint.name);
}

// Whoever poses is looked at, and friends beside them: only what goes with a photo is listed, and
// the way out.
bool SuitsPose(const Hint& hint) {
    constexpr std::string_view kWithPhoto[] = {"Help",   "GetUp",  "LeaveRide",
                                               "GetOut", "GetOff", "Camera"};
    // Rows with words of their own for an ending pass without being named, so the way out of a
    // pose stays listed.
    return hint.ends || std::ranges::count(kWithPhoto, hint.name);
}

constexpr float kPatience = 12, kPause = 3;   // seconds
// Compared between two glances, not two frames: tiny shifts of a standing player do not count as a
// step.
constexpr float kStep = 0.002f;               // metres
constexpr float kFaint = 0.4f, kFades = 0.1f; // of the opacity, and that at each glance

// Without a player nothing is wanted. A row also needs a key on the device in use, or there would
// be nothing to press; those with "ends" are let through without that test.
bool IsWanted(const Hint& hint) {
    const Game& game = Game::Instance();
    const Object* player = System().m_Character.Get();
    return player && !game.layers.IsWindowOpen() && !System().controls->inStudio &&
           System().controls->IsShown(hint.control) && (!hint.suits || hint.suits(*player)) &&
           (hint.ends ||
            !game.input.KeyFor(hint.control, game.layers.device == Device::Gamepad).empty());
}

} // namespace

// The first row that suits wins, so the order of kHints matters here as well as on the screen. In
// a bed "Vertical" passes over the rows for a ride and a seat and gives "button.LeaveBed". If no
// row suits, the control's own name makes the key.
std::string WordsOf(std::string_view control, const Object& player) {
    for (const Hint& hint : kHints)
        if (control == hint.control && (!hint.suits || hint.suits(player))) return WordsOf(hint);
    return Localize::FindKey("button." + std::string(control));
}

bool HasUse(std::string_view control, const Object& player) {
    const auto* const use =
        std::ranges::find(kUses, control, [](const auto& row) { return row.control; });
    return use == std::end(kUses) || use->suits(player);
}

void KeyHints::Build(ui::Canvas& canvas) {
    object->Get<Screen>()->Device = Screen::With::NoTouch;
    canvas.order = CanvasOrder::Hud;
    Stack& lines = canvas.Add<Stack>(Place{kBottomRight, {-24, 20}, {460, kFit}}, 1, 4);
    list_ = lines;
    // One line for each row, even where names repeat, as with "GetUp": Frame finds them by
    // position, not by name.
    for (const Hint& hint : kHints) {
        const std::string name = hint.name;
        Prompt& line = lines.Add<Prompt>(Game::Instance().layers,
                                         Place{.anchor = kRight, .size = {kFit, kFit}},
                                         WordsOf(hint) + "  {" + name + "}", Outlined(theme.body));
        line.name = "hint." + name;
        line.active = false;
    }
}

// Nobody reads so quickly that it has to be asked in each frame.
void KeyHints::Frame() {
    constexpr float kGlances = 0.1f; // seconds
    since_ += Game::Instance().time.RealDelta;
    // An empty wanted_ means there was no glance yet, so the first frame does not wait.
    if (since_ < kGlances && !wanted_.empty()) return;
    std::vector<bool> wanted;
    for (const Hint& hint : kHints) wanted.push_back(IsWanted(hint));
    // StepsBack has to run once at each glance, as it also resets since_. From 1 to 0.4 in steps
    // of 0.1 takes six glances, a little over half a second.
    Canvas().opacity = Approach(Canvas().opacity, StepsBack(wanted) ? kFaint : 1, kFades);
    const bool isPosing = System().m_Character && HoldsPose(*System().m_Character);
    const auto& lines = list_->Children();
    // The filter for poses comes after StepsBack, which compares the unfiltered answers.
    for (size_t i = 0; i < lines.size(); ++i)
        lines[i]->active = wanted[i] && (!isPosing || SuitsPose(kHints[i]));
}

bool KeyHints::StepsBack(std::vector<bool> wanted) {
    const float seconds = std::exchange(since_, 0.f);
    const Vec3 at = System().cPos;
    // The exchange stores the new place while the old one is measured against it, so each distance
    // covers one glance.
    still_ = Distance(at, std::exchange(stoodAt_, at)) > kStep ? 0 : still_ + seconds;
    // Has to come before wanted is moved into wanted_, or there would be nothing left to compare.
    // At the first glance the two differ, and the count starts at 0.
    quiet_ = wanted == wanted_ ? quiet_ + seconds : 0;
    wanted_ = std::move(wanted);
    // Standing for more than 3 seconds brings a faint list back: quiet_ falls from 20, say, to 9,
    // below the 12 it takes. On walking again it needs 3 more seconds to turn faint.
    if (still_ > kPause) quiet_ = std::min(quiet_, kPatience - kPause); // and a moment longer
    return quiet_ > kPatience;
}
