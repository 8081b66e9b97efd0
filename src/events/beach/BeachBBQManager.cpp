/*
 * Runs the beach party as a timed event. Created notes where the parasols and grills first stood;
 * CharacterShow puts them back there, then brings in the guests one by one while two repeating
 * timers make the cast dance and shout. All guests live in cast, which the timers, Won and
 * CharacterHide share. When the fight is won the cast gets up again after a pause, and the event
 * ends only once CharacterHide returns true.
 */
#include "events/beach/BeachBBQManager.h"

#include "conversation/Talker.h"
#include "engine/Game.h"
#include "engine/physics/RigidBody.h"

namespace {

// As the upper bound for height it leaves the stage without a ceiling.
constexpr float kAny = std::numeric_limits<float>::max();

constexpr TimedEvent::Plan kParty{.slot = FrameSchedule::Slot::BeachParty,
                                  .hours = {At(17, 30), At(21)},
                                  .stage = {{-290, -245, -357}, {177, kAny, -197}},
                                  .trophy = Trophy::ID::Event_PartyPeople,
                                  .told = TimedEvent::Told::Once,
                                  .title = "海岸でＢＢＱ！騒音と煙に近隣大迷惑!"};

constexpr const char* kKinds[] = {"Enemy/mob_tanktop(Beach)facenum1",
                                  "Enemy/MobBoyLight_1(Beach)facenum1",
                                  "Enemy/2_sifuku_yellow_onepi (Beach)facenum1"};
// The first of each kind have a greeting and looks of their own.
constexpr const char* kCheers[] = {"", "あへへ、楽しぃー！", "あひょひぇ！たのひぃー！",
                                   "ぶひゃひゃっ！たのひぃー！"};
constexpr Color kClothes[] = {0, 0x5fb7a8, 0xffc23a, 0x7f9be0};
constexpr uint32_t kFirstNumber = 40;

constexpr const char* kDances[] = {"Dancing",     "hip_dance",  "waist_dance",  "dance_kosak",
                                   "DanceRotate", "head_shake", "slide_walk03", "throw_wave_boy"};
constexpr float kTired = 30; // of health: they have danced all day

constexpr float kBetweenDances = 2, kBetweenShouts = 4, kLiesThere = 5; // seconds

} // namespace

const TimedEvent::Plan& BeachBBQManager::ItsPlan() const { return kParty; }

void BeachBBQManager::Created() {
    TimedEvent::Created();
    // The poses are taken once, before anybody can knock the things over, so that each party
    // starts from the same layout.
    for (const auto* things : {&ParasolSet, &KusiSet})
        for (const Ref<Object>& thing : *things)
            standing_.push_back({thing, thing->Position(), thing->Rotation()});
}

void BeachBBQManager::SetUp(const Standing& each) {
    each.thing->SetPose(each.position, each.rotation);
    auto& body = *each.thing->Get<RigidBody>();
    // Without this, a thing that was still rolling or falling would carry that motion on from its
    // restored pose.
    body.SetVelocity({});
    body.SetAngularVelocity({});
}

Routine BeachBBQManager::CharacterShow() {
    Festive->SetActive(true);
    // The timers start before the first guest has come, which is why Shout has to check for an
    // empty cast.
    Every(kBetweenDances, kBetweenDances, &BeachBBQManager::Dance);
    Every(kBetweenShouts, kBetweenShouts, &BeachBBQManager::Shout);
    for (size_t i = 0; i < standing_.size(); ++i) {
        SetUp(standing_[i]);
        co_await Seconds(0.05f);
    }
    for (size_t i = 0; i < HumanTrm.size(); ++i) {
        // Kinds alternate within a round of three. Guest 7 is of kind 1 in round 2, so it gets
        // number 47, the third colour and the third cheer; guests 0 to 2 are round 0 and stay as
        // they are.
        const size_t round = i / std::size(kKinds) % std::size(kCheers);
        Object& guest = cast.Enter(*object, kKinds[i % std::size(kKinds)], *HumanTrm[i]);
        if (round > 0) {
            Troupe::LookDifferent(guest, kFirstNumber + uint32_t(i), kClothes[round]);
            Talker::Of(guest).GreetWith(kCheers[round], false);
        }
        cast.MustFall(guest);
        Troupe::Weaken(guest, kTired);
        co_await Seconds(0.05f);
    }
}

void BeachBBQManager::Shout() {
    if (!cast.members.empty()) Troupe::SpeakUp(*Game::Instance().random.OneOf(cast.members));
}

void BeachBBQManager::Dance() { cast.KeepBusy(kDances); }

void BeachBBQManager::Won() { After(kLiesThere, &BeachBBQManager::DanceOn); }

// The last guests stay until the player looks elsewhere.
bool BeachBBQManager::CharacterHide() {
    // LeaveUnseen is not even asked when all must go. Until this passes, light, music and smoke
    // stay on for those who remain.
    if (!MustAllGo() && !cast.LeaveUnseen()) return false;
    Festive->SetActive(false);
    return TimedEvent::CharacterHide();
}
