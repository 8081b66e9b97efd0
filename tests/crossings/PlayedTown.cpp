/*
 * Plays the game as a person would, with buttons, axes and menus, and takes short cuts by setting
 * places and moods directly. The town stands still unless it is advanced, so the steps let some
 * frames pass in which the game can answer. Many steps try a limited number of times and then
 * return without a word; whoever calls them has to ask whether it worked. GetUp and CloseWindows
 * clear away what would get in the way of the next step, so others begin or end with them.
 */
#include "PlayedTown.h"

#include "actions/Sit.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "conversation/PartnerSearch.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/clock/TownClock.h"
#include "core/menus/Menus.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/poses/Posing.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Widget.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "persistence/saves/SaveGameManager.h"
#include "props/ItemSub.h"
#include "props/Props.h"
#include "props/items/ItemManager.h"
#include "scenes/Townscape.h"
#include "scenes/town/Velmaren.h"

#include <filesystem>
#include <stdexcept>
#include <unistd.h>

namespace {

constexpr float kFrame = 1 / 30.f, kLongFrame = 0.1f; // seconds
constexpr int kPatience = 60;                         // tries

// The same for all runs, so that only the first works out the ways.
std::filesystem::path Cache() {
    return std::filesystem::temp_directory_path() / ("tsubame-town-" + std::to_string(getuid()));
}

// To see the thing from there.
float YawFrom(Vec3 side) { return side.x > 0 ? -90 : side.x < 0 ? 90 : 180; }

} // namespace

PlayedTown::PlayedTown() : content(game, Cache()) {
    game.scenes.Register("velmaren", [this](Scene& scene) {
        return BuildVelmaren(scene, content, std::move(next_));
    });
    game.scenes.Load("velmaren");
    Frames(5);
    // Building the scene moves next_ out, so it is filled after the first load and serves one
    // later load, as in SaveAndLoad. The value is there already: whoever gets it waits for no
    // thread.
    std::promise<ReadyTown> next;
    next.set_value(art::town::Build(TownTexts()));
    next_ = next.get_future();
}

Object& PlayedTown::Me() const { return *System().m_Character; }

Object& PlayedTown::One(const std::string& name) const {
    Object* found = game.world.Find(name, Among::All);
    if (!found) throw std::runtime_error("nobody is called " + name);
    return *found;
}

void PlayedTown::Frames(int count) {
    for (int i = 0; i < count; ++i) game.Advance(kFrame);
}

void PlayedTown::Live(float seconds) {
    // Steps of 0.1 instead of 1/30 of a second: two seconds take some 20 steps, not 60.
    for (float t = 0; t < seconds; t += kLongFrame) game.Advance(kLongFrame);
}

void PlayedTown::Press(const char* button) {
    game.input.Press(button);
    // A frame has to pass while the button is down, or the game would not notice it.
    Frames(1);
    game.input.Release(button);
    Frames(2);
}

bool PlayedTown::Click(std::string_view name) {
    ui::Widget* widget = game.layers.Find(name);
    // No frame passes if there is nothing to press, so a caller can try something else at the same
    // moment, as CloseWindows does.
    if (!widget || !widget->IsReachable()) return false;
    widget->Press();
    Frames(2);
    return true;
}

void PlayedTown::Push(const char* axis, float amount, int frames) {
    game.input.SetAxis(axis, amount);
    Frames(frames);
    game.input.SetAxis(axis, 0);
}

void PlayedTown::GoTo(Vec3 at, float yaw) {
    // A seat or a saddle would keep her, so this comes before she is moved.
    GetUp();
    auto& controller = *Me().Get<CharacterController>();
    controller.SetPosition(at);
    controller.SetRotation(Turned({0, yaw, 0}));
    controller.StopMovement();
    System().cameras->m_CameraController->ImmediatePosition();
    Frames(15);
}

void PlayedTown::WalkTo(Vec3 at) {
    constexpr float kStep = 0.5f; // metres
    auto& controller = *Me().Get<CharacterController>();
    const Vec3 from = Me().Position(), way = at - from;
    controller.SetRotation(Facing(Level(way)));
    // Each is at most half a metre: 1.2 m make int(2.4) + 1 = 3 steps of 0.4 m.
    const int steps = int(Length(way) / kStep) + 1;
    for (int i = 1; i <= steps; ++i) {
        const Vec3 next = from + way * (float(i) / float(steps));
        controller.SetPosition(next);
        Frames(3);
        // More than a metre from where she was just put, something else has moved her, and the
        // rest of the way is given up.
        if (Distance(Me().Position(), next) > 2 * kStep) return; // is shown out
    }
}

// Goes by her hands: whatever takes them counts as being aboard.
bool PlayedTown::IsAboard() const { return !HasFreeHands(Me()); }

void PlayedTown::Board(const Object* thing, Vec3 side) {
    if (!thing) return;
    // The side is seen from the thing, so place and yaw both turn with it.
    GoTo(thing->ToWorld(side), thing->Angles().y + YawFrom(side));
    GetOn(kPatience);
}

void PlayedTown::Use(const char* prop, Vec3 side) {
    constexpr int kSoon = 6; // tries
    GetUp();
    // Board the other way round: she stays, and the thing is put where she stands at its side.
    // With her at (82, 0, 34), yaw 0 and side (0, 0, 1), its yaw is -180 and its place (82, 0,
    // 35), a metre before her.
    const float yaw = Me().Angles().y - YawFrom(side);
    const Vec3 place = Me().Position() - Turned({0, yaw, 0}) * side;
    const bool isAnimal = std::string_view(prop).starts_with("Animal/");
    isAnimal ? void(AddCharacter(game.world.Add("Herd"), prop, place, yaw))
             : void(AddProp(game.world.Add("Thing"), prop, place, yaw));
    Frames(5);
    GetOn(kSoon);
}

void PlayedTown::GetOn(int tries) {
    // Asked before each press, since the same button would get her off again.
    for (int i = 0; i < tries && !IsAboard(); ++i) Press("Action"), Frames(5);
    Live(2); // until one has settled there
}

// Backwards from chairs and beds; the button is for cars and saddles, and would sit down again.
void PlayedTown::GetUp() {
    for (int i = 0; i < kPatience && IsAboard(); ++i) {
        const bool rests = Me().Get<Sit>()->m_Active || Me().Get<Sleep>()->m_Active;
        rests ? Push("Vertical", -1, 30) : Press("Action");
        Live(1);
    }
}

void PlayedTown::Meet(const std::string& name, int liking) {
    Object& who = One(name);
    auto& mind = *who.Get<CharacterAI>();
    // Whoever is away at this hour is brought back first.
    who.SetActive(true);
    if (mind.m_Sit) mind.m_Sit->StopAbility(true); // her chair would keep her
    // Sets what she thinks of whoever is played now, and of nobody else.
    mind.m_CharacterStatus->Likability[size_t(System().m_CharacterStatus->ID)] = int16_t(liking);
    for (int i = 0; i < kPatience; ++i) {
        // Put there anew for each try, as she may have walked off since the last one.
        who.Get<CharacterController>()->SetPosition(Me().ToWorld({0, 0, 1.1f}));
        System().partners->Hold(who);
        Frames(2);
        if (PartnerSearch::WhoCanTalk() == &who) return; // nobody has called her away
    }
}

void PlayedTown::Ask(const std::string& name, const char* tile) {
    Meet(name);
    Choose(tile);
}

void PlayedTown::Give(const std::string& name, const char* what) {
    CharacterStatus& player = *System().m_CharacterStatus;
    player.AddItem(ItemManager::Instance()->Named(what));
    Meet(name);
    Press("Talk");
    Click("talk.Give");
    // The tiles count from one and the new thing comes last: after three others the size is 4, and
    // its tile is item4.
    Click("item" + std::to_string(player.items->size()));
    CloseWindows();
    Frames(30);
}

void PlayedTown::WalkUpTo(const Object& who) {
    constexpr Vec3 kBefore{0, 0, 1.1f};
    constexpr int kFond = 100;
    who.Get<CharacterStatus>()->Likability[size_t(System().m_CharacterStatus->ID)] = kFond;
    for (int i = 0; i < kPatience && PartnerSearch::WhoCanTalk() != &who; ++i) {
        // Unlike in Meet, the player comes and the other stays. Half a turn lets them face each
        // other.
        GoTo(who.ToWorld(kBefore), who.Angles().y + 180);
        System().partners->Hold(*who.Get<CharacterStatus>()->object);
        Frames(2);
    }
}

// Only whoever stops there looks at the ground.
void PlayedTown::StopBefore(const Object& who) {
    constexpr float kAway = 1.8f; // metres
    const Vec3 hips = who.Get<Animator>()->Bone(HumanBone::Hips)->Position();
    const Vec3 way = Level(hips - Me().Position());
    // Measured on the level from the hips: from 5 m away she is moved 3.2 m nearer, from 1 m she
    // is moved 0.8 m back. Then she walks a little by herself and stops.
    GoTo(Me().Position() + way - Normalize(way) * kAway, AnglesOf(Facing(way)).y);
    Push("Vertical", 0.5f, 8);
    Frames(20);
}

void PlayedTown::Choose(const char* tile) {
    // Talks to whoever is the partner now, so Meet or WalkUpTo has to come first.
    Press("Talk");
    Click(tile);
    CloseWindows();
    Frames(30);
}

void PlayedTown::TakeAlong(std::initializer_list<const char*> names) {
    // One after the other, since Meet puts each of them on the same spot.
    for (const char* name : names) Ask(name, "talk.Comeon");
}

void PlayedTown::PoseInStudio(std::initializer_list<Object*> whom, const char* pose) {
    System().menus->ShowEditor();
    Frames(5);
    for (Object* who : whom) Posing::Of(*who).Take(pose);
    Frames(20);
    CanvasCharaEditManager::Instance()->Hide();
    Frames(5);
}

void PlayedTown::StrikeDown(Object& whom, float amount) {
    // Number 1 if 0 is played, otherwise 0, so it is never the player. This one strikes when the
    // player is to be struck.
    Object& other = *System().ChangeCharacter[System().m_CharaNum == 0];
    whom.Get<Health>()->Damage({.amount = amount,
                                .position = whom.Position(),
                                .attacker = &whom == &Me() ? &other : &Me()});
    Frames(30);
}

void PlayedTown::Play(int who) {
    // From here on Me() is somebody else, while a reference taken before stays with the old one.
    System().menus->ChangeCharacter(who);
    Frames(15);
}

void PlayedTown::SkipTo(double time) {
    constexpr double kNear = 60; // seconds
    // Makes at least one step, so asking for the present hour leads on to when it comes round
    // again. NextTime has to stop within a minute of the time asked for, or this would not end.
    do {
        System().menus->NextTime();
        Frames(1);
    } while (std::abs(System().clock->GameTime() - time) > kNear);
}

void PlayedTown::SaveAndLoad() {
    SaveGameManager::Instance()->Save(0, true);
    Live(1);
    LoadGameManager::Instance()->LoadFlag = true;
    // Lets the same person be played after loading.
    LoadGameManager::Instance()->FirstPlayed = System().m_CharaNum;
    game.input.ReleaseAll();
    // The town is built anew, so objects fetched before this have to be fetched again.
    game.scenes.Load("velmaren");
    Frames(5);
}

void PlayedTown::CloseWindows() {
    game.input.ReleaseAll();
    // The button for waking goes first, and Back is pushed only where it cannot be clicked. Two
    // frames pass either way.
    for (int i = 0; i < kPatience && game.layers.IsWindowOpen(); ++i)
        if (!Click("down.wake")) {
            game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
            Frames(2);
        }
    // The studio is hidden by itself, and then a fade is waited for, however long it takes.
    if (auto* studio = CanvasCharaEditManager::Instance(); studio->IsOpen()) studio->Hide();
    while (FadeManager::Instance()->IsOpen()) Frames(1);
}

bool PlayedTown::CanWalk() {
    constexpr Vec2 kWays[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    constexpr float kStep = 0.5f; // metres
    const auto isDown = [&] {
        return !Me().Get<Health>()->IsAlive() || Me().Get<RagdollGenerater>()->isRagDoll;
    };
    // Leaves up to 24 seconds to get back on her feet. If she is still down then, the tries below
    // decide.
    for (int i = 0; i < 12 && isDown(); ++i) CloseWindows(), Live(2);
    CloseWindows();
    GetUp();
    const Vec3 from = Me().Position();
    // Each of the four ways is tried once on foot and then three times with a jump, in case
    // something low is in the way.
    for (int i = 0; i < 16 && Distance(Me().Position(), from) < kStep; ++i) {
        game.input.SetAxis("Horizontal", kWays[i % 4].x);
        game.input.SetAxis("Vertical", kWays[i % 4].y);
        if (i > 3) game.input.Press("Jump");
        Frames(25);
        // Lets go of the buttons too, so that the next turn presses Jump anew.
        CloseWindows();
    }
    return Distance(Me().Position(), from) > kStep;
}
