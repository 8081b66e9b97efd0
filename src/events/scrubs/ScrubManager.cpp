/*
 * Runs the hunt for ten brushes. BeginFor remembers who gave the task and starts the mission, and
 * Play then sets out one brush per spawn point, each with its own way of hopping. ClearCheck wins
 * once the count is full and puts a second set of brushes at the clear points. Ended takes back
 * the notice and the owner's reminder.
 */
#include "events/scrubs/ScrubManager.h"

#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "events/kit/GetTriggerCollection.h"
#include "kit/Layers.h"
#include "persistence/texts/Localize.h"
#include "world/movers/CharaMove.h"

namespace {

constexpr const char* kBrush = "Character/ScrubChan";
constexpr float kSize = 2;         // so that they are found in the grass
// The brush is doubled in size afterwards, so the sphere ends up with a radius of 0.18 metres.
constexpr float kBristles = 0.09f; // metres, before that
constexpr size_t kWanderer = 3;    // waits for somebody to come by
constexpr const char* kReminder = "Talk to me when you got them all.";

// How a brush behaves. The mark is a pointer to one of CharaMove's switches, and null means that
// none is turned on.
struct Nature {
    float interval = 1, force = 100; // of its hops
    float turn = 0;
    bool CharaMove::*mark = nullptr;
    bool isAsleep = false;
};
// Matched by index with both SpawnPoints and ScrubClearPoint, so a brush keeps its manner when it
// is back. Reordering the rows also changes how the kWanderer brush hops.
constexpr Nature kNatures[ScrubManager::MaxScrub] = {
    {.mark = &CharaMove::ParticleFun},
    {.mark = &CharaMove::ParticleFun},
    {},
    {.force = 50},
    {.mark = &CharaMove::ParticleZZZ, .isAsleep = true},
    {.interval = 0.5f, .force = 50, .turn = 50},
    {.mark = &CharaMove::ParticleFun},
    {.force = 25},
    {.turn = 5},
    {}};

Object& MakeBrush(const Object& at, const Nature& nature) {
    Game& game = Game::Instance();
    Object& brush = game.world.Copy(*Ref(game.resources.Find(kBrush)),
                                    {.position = at.Position(), .rotation = at.Rotation()});
    brush.SetLocalScale(Vec3{kSize});
    brush.SetLayer(Layer::LooseProp);
    brush.Add<SphereCollider>([](SphereCollider& body) {
        body.Radius = kBristles;
        // Raised by its own radius, so that the sphere rests on the brush's origin instead of
        // sinking halfway below it.
        body.Center = {0, kBristles, 0};
    });
    brush.Add<RigidBody>().SetConstraints(Freeze::Rotation);
    brush.Add<CharaMove>([&](CharaMove& move) {
        move.AutoJump = !nature.isAsleep;
        move.JumpInterval = nature.interval;
        move.JumpForce = nature.force;
        move.Rotate = nature.turn;
        move.JellyAnime = true;
        if (nature.mark) move.*nature.mark = true;
    });
    return brush;
}

constexpr Mission::Plan kHunt{.running = &TrophyManager::ScrubCollectRunning,
                              .music = BGM_MainID::Scrub,
                              .counted = "SCRUB-CHAN",
                              .sound = "itemgd"};

constexpr const char* kTask = "ScrubCollect.how";
// Built in one place because Ended must hand TakeBack the same text that BeginFor has shown.
std::string Notice() { return Localize::FindKey("ScrubCollect") + "\n" + Localize::FindKey(kTask); }

} // namespace

void ScrubManager::BeginFor(ChatEvent& owner) {
    owner_ = owner;
    owner.str_Aisatu = kReminder;
    owner.Answer(Localize::FindChat(kReminder), 5);
    Begin(1, MaxScrub);
    System().messages->ShowEventNotice(Notice());
    System().messages->GiveOrders(kTask, false); // takes a while
}

// Whoever has taken on another mission meanwhile has to ask her again.
void ScrubManager::Ended() {
    System().messages->TakeBack(Notice());
    if (owner_ && owner_->str_Aisatu == kReminder) owner_->ResetAisatu();
}

const Mission::Plan& ScrubManager::ItsPlan() const { return kHunt; }

Routine ScrubManager::Play() {
    for (size_t i = 0; i < SpawnPoints.size(); ++i) {
        Object& brush = MakeBrush(*SpawnPoints[i], kNatures[i]);
        brush.Add<GetTriggerCollection>().Of = *this;
        // Members are added in spawn order, and ScrubFridgeWalk relies on that to find its brush
        // by number.
        cast.members.emplace_back(brush);
        co_await Seconds(0.05f);
    }
}

bool ScrubManager::ClearCheck() {
    if (Count < MaxScrub) return false;
    Win(Trophy::ID::ScrubCollect, 1);
    // These are fresh copies without a GetTriggerCollection and outside the cast, so they cannot
    // be gathered.
    for (size_t i = 0; i < ScrubClearPoint.size(); ++i)
        MakeBrush(*ScrubClearPoint[i], kNatures[i]).Get<CharaMove>()->DistantDestroy = true;
    return true;
}

void ScrubManager::ScrubFridgeWalk() {
    // Before the hunt, or while Play is still setting brushes out, the fourth one may not be there
    // yet. Its reference may also be empty once it has been caught.
    if (cast.members.size() <= kWanderer) return;
    if (const Ref<Object>& brush = cast.members[kWanderer])
        brush->Get<CharaMove>()->WalkForward = true;
}
