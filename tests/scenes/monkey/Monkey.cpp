/*
 * Plays the game through its input, one idea at a time. Play counts down the time left for the
 * current idea; when it runs out, ThinkOfSomething lets go of the buttons and chooses the next,
 * which sets a new time and perhaps a way to follow. A thing chosen as a goal is remembered, so
 * the idea after the walk is to use it. WalkTo shares the way and the steering but sets its own
 * goal and never thinks of anything else. Both run the game through Advance, which also deals with
 * open windows.
 */
#include "scenes/monkey/Monkey.h"

#include "CpuTime.h"
#include "actions/SitObject.h"
#include "actions/SleepObject.h"
#include "core/SystemManager.h"
#include "core/controls/ActionSpot.h"
#include "core/controls/Controls.h"
#include "engine/Data.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/input/Input.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "engine/ui/Layers.h"
#include "kit/characters/items/ItemPickup.h"
#include "kit/services/Interactable.h"
#include "math/Numbers.h"
#include "scenes/proving/BallCannon.h"
#include "scenes/proving/GladDancer.h"
#include "scenes/proving/Platforms.h"
#include "scenes/proving/SwingingSack.h"
#include "world/doors/DoorOpen.h"
#include "world/water/Water.h"

namespace {

constexpr float kFrames[] = {1 / 30.f, 1 / 60.f, 1 / 144.f,
                             1 / 12.f};         // seconds, of various players
// How close counts as having arrived at a thing, and how close as having passed a corner of the
// way.
constexpr float kReach = 0.9f, kCorner = 0.35f; // metres

template <class T> void AddPlaces(const World& world, std::vector<Ref<Object>>& to) {
    // Keeps the object rather than the component. An object with two of the kinds is listed twice
    // and so gets two turns.
    for (const T* thing : world.FindAll<T>()) to.push_back(thing->object);
}

} // namespace

int MonkeySetting(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    // A variable that is unset and one that holds no number both give the fallback.
    return text ? ReadNumber<int>(text).value_or(otherwise) : otherwise;
}

Monkey::Monkey(Game& game, uint64_t seed, float range) : game_(game), random_(seed), range_(range) {
    const Table keys = ReadTable("keys.tsv");
    for (const Table::Row& row : keys.Rows())
        if (row.Text("scale").empty()) buttons_.push_back(row.Text("name"));
}

const Object& Monkey::Player() const { return *SystemManager::Instance()->m_Character; }

std::vector<Ref<Object>> Monkey::Things() const {
    std::vector<Ref<Object>> things;
    const World& world = game_.world;
    AddPlaces<SitObject>(world, things);
    AddPlaces<SleepObject>(world, things);
    AddPlaces<Interactable>(world, things);
    AddPlaces<ItemPickup>(world, things);
    AddPlaces<GladDancer>(world, things);
    AddPlaces<BallCannon>(world, things);
    AddPlaces<SwingingSack>(world, things);
    AddPlaces<Lift>(world, things);
    AddPlaces<Turntable>(world, things);
    AddPlaces<Water>(world, things);
    AddPlaces<DoorOpen>(world, things);
    AddPlaces<ActionSpot>(world, things);
    // Measured from where the player stands now. The list is made again only when used up, so a
    // thing may be farther away by its turn.
    std::erase_if(things, [&](const Ref<Object>& thing) {
        return Distance(thing->Position(), Player().Position()) > range_;
    });
    return things;
}

void Monkey::AnswerOrClose() {
    // The upper end is not included, here as in the indices below, so this gives answer1 to
    // answer4.
    const std::string answer = "answer" + std::to_string(random_.Range(1, 5));
    for (const std::string_view name : {std::string_view(answer), std::string_view("down.wake")})
        if (ui::Widget* button = game_.layers.Find(name); button && button->IsReachable()) {
            button->Press();
            return;
        }
    if (random_.Chance(0.3f)) game_.layers.Push(ui::Key::Back, ui::Device::Keyboard);
}

void Monkey::Advance() {
    if (game_.layers.IsWindowOpen()) AnswerOrClose();
    // Measured around the game's own step alone; answering a window above does not count towards
    // the slowest frame.
    const double before = CpuMilliseconds();
    game_.Advance(frame_);
    slowestFrame_ = std::max(slowestFrame_, CpuMilliseconds() - before);
}

void Monkey::Play(float seconds) {
    slowestFrame_ = 0;
    for (float t = 0; t < seconds; t += frame_) {
        left_ -= frame_;
        // May set a way and another frame length, and both already apply to the frame that follows
        // below.
        if (left_ <= 0) ThinkOfSomething();
        if (!way_.empty()) FollowWay();
        Advance();
    }
}

void Monkey::ThinkOfSomething() {
    game_.input.ReleaseAll();
    way_.clear();
    frame_ = kFrames[random_.Range(0, int(std::size(kFrames)))];
    // Reached when the walk has ended or its 25 seconds are over; the thing is used in either
    // case, from wherever the player stands.
    if (thing_) return Arrive();
    if (random_.Chance(0.3f)) LookRound();
    // One draw shared out: half goes to things, a tenth to strolling, a fifth to the stick and the
    // last fifth to buttons.
    const float whim = random_.Unit();
    if (whim < 0.5f) return GoToThing();
    if (whim < 0.6f) return Stroll();
    if (whim < 0.8f) return PushStick();
    PressButtons();
}

void Monkey::LookRound() {
    game_.input.SetAxis("Mouse X", random_.Range(-6.f, 6.f));
    if (random_.Chance(0.5f)) game_.input.SetAxis("Mouse Y", random_.Range(-3.f, 3.f));
}

void Monkey::GoToThing() {
    if (things_.empty()) things_ = Things();
    if (things_.empty()) return Stroll();
    const size_t which = size_t(random_.Range(0, int(things_.size())));
    thing_ = things_[which];
    // Taken out once drawn, so the whole list gets its turn before it is made again.
    things_.erase(things_.begin() + int(which));
    // The time left is still used up, so the next frame thinks again. Stroll relies on the same
    // when it finds no place.
    if (!thing_) return; // gone meanwhile
    doing_ = "goes to " + thing_->name;
    GoTo(thing_->Position());
}

void Monkey::Stroll() {
    const auto place = game_.navigation.RandomAround(Player().Position(), 40, random_);
    doing_ = "strolls";
    if (place) GoTo(*place);
}

void Monkey::GoTo(Vec3 place) {
    way_ = game_.navigation.PathBetween(Player().Position(), place).corners;
    // The place itself comes last, so even without a path there is a straight line to follow.
    way_.push_back(place);
    left_ = 25;
    if (random_.Chance(0.3f)) game_.input.Press("Boost");
}

void Monkey::FollowWay() {
    const Vec3 at = Player().Position();
    while (!way_.empty() && Length(Level(way_[0] - at)) < kCorner) way_.erase(way_.begin());
    // Ends the walk before the last corner, which may lie inside something solid.
    const bool isNear = thing_ && Length(Level(thing_->Position() - at)) < kReach;
    if (isNear) way_.clear();
    if (!way_.empty()) return Push(way_[0] - at);
    game_.input.ReleaseAll();
    // At most 0.9 metres remain, so the push is below a tenth of the stick: enough to face the
    // thing, hardly enough to leave the spot.
    if (thing_) Push((thing_->Position() - at) * 0.1f); // turns to it
    left_ = 0.4f;
}

void Monkey::Push(Vec3 way) {
    const Camera* camera = game_.visibility.Main();
    const float yaw = camera ? camera->object->Angles().y : 0;
    // Takes the camera's turn out of the direction, so that a way along its view becomes a plain
    // push forward. Longer ways are cut to a full push, while shorter ones stay gentle.
    Vec3 stick = Inverse(Turned({0, yaw, 0})) * Level(way);
    if (Length(stick) > 1) stick = Normalize(stick);
    game_.input.SetAxis("Horizontal", stick.x);
    game_.input.SetAxis("Vertical", stick.z);
}

// Most things answer to the same button.
void Monkey::Arrive() {
    doing_ = "uses " + thing_->name;
    // Forgotten only after its name was read, and before the next idea, which would otherwise use
    // it again.
    thing_ = nullptr;
    if (random_.Chance(0.8f)) {
        game_.input.Press("Action");
        // Nothing lets go before the next idea, so this is also how long the button is held.
        left_ = random_.Range(0.1f, 8.f);
    } else {
        PressButtons();
    }
}

void Monkey::PushStick() {
    const float angle = random_.Range(-kPi, kPi), far = random_.Range(0.f, 1.2f);
    doing_ = "pushes the stick";
    game_.input.SetAxis("Horizontal", far * std::sin(angle));
    game_.input.SetAxis("Vertical", far * std::cos(angle));
    left_ = random_.Range(0.05f, 3.f);
    // Buttons set their own time, which replaces the one just chosen for the stick.
    if (random_.Chance(0.5f)) PressButtons();
}

void Monkey::PressButtons() {
    doing_ += " and presses";
    // One to three buttons, held together; the same one may be drawn twice.
    for (int i = random_.Range(1, 4); i > 0; --i) {
        const std::string& button = buttons_[size_t(random_.Range(0, int(buttons_.size())))];
        doing_ += ' ' + button;
        game_.input.Press(button);
    }
    left_ = random_.Range(0.02f, 2.f);
}

bool Monkey::WalkTo(Vec3 place, float mostSeconds) {
    constexpr int kLookEach = 60; // frames, until it sees how it gets on
    game_.input.ReleaseAll();
    // Without this FollowWay would turn to a thing left over from Play and stop there.
    thing_ = nullptr;
    frame_ = 1 / 30.f;
    if (System().controls->inStudio) { // one walks beside its panels, but climbs nothing
        game_.input.Press("PoseMode");
        Advance();
        game_.input.ReleaseAll();
    }
    float left = std::numeric_limits<float>::max(); // metres
    for (int i = 0; i < int(mostSeconds / frame_); ++i) {
        const Vec3 at = Player().Position();
        if (Length(Level(place - at)) < 0.5f) return true;
        if (i % kLookEach == 0) {
            // Compares the path with its length two seconds ago. From 10 metres to 9.8 counts as
            // stuck, to 9.5 does not. The huge first value keeps the first look from ever counting
            // as stuck.
            const float before =
                std::exchange(left, game_.navigation.PathBetween(at, place).length);
            if (left > before - 0.3f) WriggleFree();
            // Needed after each look, since wriggling has moved the player and let go of the
            // stick.
            GoTo(place);
        }
        FollowWay();
        Advance();
    }
    return false;
}

// From a chair, from behind a crate.
void Monkey::WriggleFree() {
    PushStick();
    game_.input.Press("Jump");
    // One second at the frame length of WalkTo. These frames are not counted against its time
    // limit, so a walk that often gets stuck takes longer than the seconds given.
    for (int i = 0; i < 30; ++i) Advance();
    game_.input.ReleaseAll();
}
