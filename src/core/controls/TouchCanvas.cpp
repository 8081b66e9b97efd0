/*
 * Puts the sticks, the steering wheel and the buttons on a touch screen and passes what fingers do
 * to Input, under the names that keys and gamepads use. Build creates all of them once, hidden.
 * Frame decides anew which are there, from Controls, from HasUse and from the settings, and then
 * adjusts place, size, picture and words. A widget's name ties this together: it is the control
 * that Frame asks about, so a widget directly on the canvas needs the name of one.
 */
#include "core/controls/TouchCanvas.h"

#include "actions/Situation.h"
#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/Controls.h"
#include "core/controls/KeyHints.h"
#include "core/trophies/TrophyCheckMark.h"
#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/touch/SteeringWheel.h"
#include "persistence/settings/SettingManager.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr Vec2 kScreen{800, 450}; // units
constexpr float kAttackSize = 78;
constexpr Vec2 kWalkStick{30, 30}, kBesidePanel{228, 30}; // the studio's

// The button's name serves four ends: the axis in Input, the key of its words, the name of the
// widget and the rule in Layouts. A spelling that differs from the rule's would break the link.
struct Spot {
    const char* button;
    Icon icon;
    Vec2 corner, offset;
    float size;
    const Paint* paint;
};

// Those that share a place are never there together.
constexpr Spot kSpots[] = {
    {"Setting", Icon::Menu, kTopLeft, {30, -38.6f}, 46, &theme.pink},
    {"Radar", Icon::Map, kTopLeft, {105, -49}, 46, &theme.green},
    {"Trophy", Icon::Trophy, kTopLeft, {169, -49}, 46, &theme.yellow},
    {"Help", Icon::Help, kTopLeft, {232.4f, -49}, 46, &theme.blue},
    {"Save", Icon::Save, kTopRight, {-258, -27.7f}, 40, &theme.blue},
    {"TimePlus", Icon::Clock, kTopRight, {-200, -27.7f}, 40, &theme.orange},
    {"Camera", Icon::Camera, kTopRight, {-36, -104}, 40, &theme.purple},
    {"PoseMode", Icon::Pose, kTopRight, {-98, -104}, 40, &theme.purple},
    {"ChangeCharacter", Icon::Switch, kTopRight, {-160, -104}, 40, &theme.green},

    {"Bunshin", Icon::Clone, kTopRight, {-227.4f, -82.7f}, 40, &theme.purple},
    {"Mission", Icon::Mission, kTopRight, {-227.4f, -82.7f}, 40, &theme.red},
    {"Repairshop", Icon::Repair, kTopRight, {-227.4f, -82.7f}, 40, &theme.orange},
    {"Big", Icon::Grow, kTopRight, {-227.4f, -82.7f}, 40, &theme.purple},
    {"Small", Icon::Shrink, kTopRight, {-285, -82.7f}, 40, &theme.purple},

    {"Fire", Icon::Attack, kBottomRight, {-142, 152}, kAttackSize, &theme.pink},
    {"Jump", Icon::Jump, kBottomRight, {-171, 50}, 64, &theme.blue},
    {"Dive", Icon::Dive, kBottomRight, {-171, 50}, 64, &theme.blue},
    {"Weapon", Icon::Weapon, kBottomRight, {-75.8f, 69.8f}, 54, &theme.dark},
    {"Action", Icon::Action, kBottomRight, {-41.5f, 183.7f}, 60, &theme.yellow},
    {"Talk", Icon::Talk, kBottomRight, {-39.6f, 264.2f}, 60, &theme.green},
    {"Zoom", Icon::Aim, kBottomRight, {-302.4f, 42.1f}, 50, &theme.dark},
    {"Boost", Icon::Boost, kBottomRight, {-240, 46}, 50, &theme.orange},
    {"JetPack", Icon::JetPack, kBottomRight, {-240, 112}, 50, &theme.orange},
    {"Crouch", Icon::Down, kBottomRight, {-216, 174}, 44, &theme.dark},
    {"Item", Icon::Bag, kBottomRight, {-112, 244}, 50, &theme.purple},
    {"Buy", Icon::Shop, kBottomRight, {-100, 298}, 40, &theme.yellow},
    {"Put", Icon::PutDown, kBottomRight, {-364, 38}, 44, &theme.dark},
    {"CarryShoulder", Icon::OnShoulder, kBottomRight, {-436, 38}, 44, &theme.dark},
    {"CarryArms", Icon::InArms, kBottomRight, {-436, 38}, 44, &theme.dark},

    {"Gas", Icon::Gas, kBottomRight, {-132.7f, 118.1f}, 96, &theme.green},
    {"Brake", Icon::Brake, kBottomRight, {-252.8f, 68.7f}, 78, &theme.red},
    {"Handbrake", Icon::Lock, kBottomRight, {-45, 48}, 54, &theme.orange},
    {"Nitro", Icon::Boost, kBottomRight, {-340, 76}, 50, &theme.orange},
    {"RestBike", Icon::Up, kTopRight, {-285, -82.7f}, 40, &theme.orange},
    {"CarCameraChange", Icon::View, kBottomRight, {-39.6f, 264.2f}, 50, &theme.purple},
    {"CarLight", Icon::Headlights, kBottomRight, {-110, 244}, 50, &theme.dark},
    {"Siren", Icon::Siren, kBottomRight, {-216, 174}, 50, &theme.blue},
    {"WaterJet", Icon::Water, kBottomRight, {-280, 156}, 50, &theme.blue},
    {"AttackCar", Icon::Ram, kBottomRight, {-280, 156}, 50, &theme.pink},
};

// The others keep the names by which notices and help call them.
constexpr const char* kRenamed[] = {"PoseMode", "Siren", "Handbrake", "Jump"};

Input& Keys() { return Game::Instance().input; }

void AddButton(Widget& to, const Spot& spot) {
    // Keeps a reference to the spot for as long as the button lives. That works because kSpots is
    // never destroyed before it; a Spot made on the stack would be gone by the first press.
    const auto hold = [&spot](bool isDown) { Keys().SetAxis(spot.button, isDown); };
    to.Add<TouchButton>(spot.corner, spot.offset, spot.size, spot.icon,
                        Localize::FindKey(std::string("button.") + spot.button), *spot.paint, hold)
        .name = spot.button;
}

void Walk(Vec2 way) { Keys().SetAxis("Horizontal", way.x), Keys().SetAxis("Vertical", way.y); }
void Look(Vec2 way) { Keys().Turn("Touch Stick X", way.x), Keys().Turn("Touch Stick Y", way.y); }
void Steer(float share) { Keys().SetAxis("Steer", share); }

// A drag beside all widgets looks around; with the stick, a sheet behind them takes it.
void AddLookStick(Widget& to) {
    // Named after a control so that Frame treats it like the buttons. The stick is its child, and
    // so comes and goes with it.
    Control& sheet = to.Add<Control>(Place{.size = {0, 0}});
    sheet.name = "Mouse X";
    sheet.Add<Stick>(Place{kBottomRight, {-205, 268}, {96, 96}, kCenter}, Look).name = "Look";
}

} // namespace

void TouchCanvas::Build(ui::Canvas& canvas) {
    object->Get<Screen>()->Device = Screen::With::Touch;
    canvas.order = CanvasOrder::Touch;
    canvas.units = kScreen;
    // Comes first so that the sheet lies behind all that is added after it; otherwise it would
    // take their touches.
    AddLookStick(canvas);
    canvas.Add<Stick>(Place{kBottomLeft, kWalkStick, {120, 120}}, Walk).name = "Horizontal";
    canvas.Add<SteeringWheel>(Place{kBottomLeft, {24, 22}, {150, 150}}, Steer).name = "Steer";
    for (const Spot& spot : kSpots) AddButton(canvas, spot);
    // Needs the buttons from the loop above. As a child of its button the mark is no control of
    // its own, and the loop in Frame does not ask about it.
    canvas.Find("Trophy")->Add<TrophyCheckMark>(Place{kTopRight, {14, 4}}).ink.size = 7;
    // Nothing shows before Frame has found out what is available.
    for (const auto& control : canvas.Children()) control->active = false;
}

void TouchCanvas::Frame() {
    ui::Canvas& canvas = Canvas();
    if (!canvas.active) return;
    const Settings& settings = SettingManager::Chosen();
    // Only the opacity changes for a photo; switching the widgets off would let go of what a
    // finger holds. The next frame without a photo sets the opacity again below.
    const Controls& controls = *System().controls;
    // Unseen, but not gone: who holds the stick or the wheel goes on.
    if (controls.isTakingPhoto) return void(canvas.opacity = 0);
    const Object* player = System().m_Character.Get();
    // Three conditions have to agree: the control is there and not hidden by a setting, it has a
    // use for the player in this position, and in the studio it is the walking stick. What follows
    // refines this answer, so it has to come after the loop.
    for (const auto& control : canvas.Children())
        control->active = controls.IsShown(control->name) &&
                          (!player || HasUse(control->name, *player)) &&
                          (!controls.inStudio || control->name == "Horizontal");
    // What takes clicks on things lies all over the picture, and would have the stick, too.
    canvas.order = controls.inStudio ? CanvasOrder::BesidePanels : CanvasOrder::Touch;
    // Moves the stick from 30 to 228 units, beside the studio's panel, and back again on leaving.
    canvas.Find("Horizontal")->place.offset = controls.inStudio ? kBesidePanel : kWalkStick;
    // The first setting wins if both are on: 0.2, not 0.5.
    canvas.opacity = settings.HideUIFlag ? 0.2f : settings.UITransparent ? 0.5f : 1;
    // Without it, a finger could never undo the setting that hides all.
    canvas.Find("Setting")->active = controls.IsAvailable("Setting");
    // Can only take away what the loop allowed. A plain assignment would bring the look stick back
    // in the studio or where looking around is not available.
    canvas.Find("Mouse X")->active &= settings.Touch_LookJoyStickON;
    // Worked out from the constant, not from the present size, or it would shrink further in each
    // frame: 78 * 0.75 = 58.5.
    canvas.Find("Fire")->place.size =
        Vec2{kAttackSize, kAttackSize} * (settings.SmallAttackButton ? 0.75f : 1);
    // The same button gets one in and out of a car, so while driving it shows a door.
    canvas.Find<TouchButton>("Action")->icon =
        controls.CurrentLayout() == Layout::Car ? Icon::Door : Icon::Action;
    const bool rests = player && IsAtRest(*player);
    // At rest, pushing the stick gets the player up, and the words below it say so. They are asked
    // for by "Vertical", since the rows in KeyHints go by that name. An empty text clears them
    // again.
    canvas.Find<Stick>("Horizontal")->below = rests ? WordsOf("Vertical", *player) : std::string();
    // These do different things in different situations: "Siren" reads as the horn in a vehicle
    // without a siren, "Handbrake" as the rear brake on a bike. A name added to the list must be
    // among kSpots, as the result of Find is used unchecked. Hidden buttons keep their old words
    // until they show again.
    for (const char* name : kRenamed)
        if (auto* button = canvas.Find<TouchButton>(name); button->active && player)
            button->label = WordsOf(name, *player);
}
