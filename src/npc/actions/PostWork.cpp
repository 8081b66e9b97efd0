// What people do at their post while nobody needs them: by trade, a little of this and that, and a
// few steps to the shelves.
#include "actions/RigidbodyCharacterController.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "math/Rotation.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"

#include <span>

namespace {

using Prop = PropType;

// Shared by the lists below. Those marked isWhole move the legs, too; the others leave them to
// whatever the body does.
constexpr HandWork kExplain{.state = "Hands Forward Gesture"}, kRest{.state = "Hands Hip Pose"},
    kWait{.state = "arm_cross_boy"}, kThink{.state = "thinkingtime"},
    kStretch{.state = "train_hand"}, kCall{.state = "call", .right = Prop::SmartPhone},
    kListen{.state = "stand_06", .isWhole = true}, kEase{.state = "stand_04", .isWhole = true},
    kTea{.state = "drink 03", .right = Prop::Greentea}, kPoint{.state = "TalkArmUp"};

constexpr HandWork kWhisk{
    .state = "bowl_mixing", .right = Prop::Obj_KitchenAwadate, .left = Prop::Obj_KitchenBowl};
constexpr HandWork kDumplings{
    .state = "TakoyakiMake", .right = Prop::Hasi, .left = Prop::Hasi, .isWhole = true};

// The order within a list of a trade does not matter, as WorkAtPost names no first works and
// TakeTurns draws from the whole list.
constexpr HandWork kKeeper[] = {kExplain, kRest, kThink, kWait, kStretch, kListen};
constexpr HandWork kCook[] = {
    kWhisk, kRest, {.state = "Uchiwa HandFan", .right = Prop::HandFan}, kExplain, kWait};
// kDumplings stands here twice to come up more often: it has two chances in five at the start and
// two in four after another work. While it is going on both entries drop out, because they share a
// state.
constexpr HandWork kGriller[] = {
    kDumplings, {.state = "Uchiwa Unagi", .right = Prop::HandFan}, kDumplings, kRest, kPoint};
constexpr HandWork kBaker[] = {kWhisk, kRest, kExplain, kStretch};
constexpr HandWork kPriest[] = {{.state = "kannushi_oonusa", .right = Prop::Obj_JinjaOonusa},
                                {.state = "pray_01move_boy"},
                                kExplain,
                                {.state = "kannushi_syaku", .right = Prop::Obj_JinjaSyaku}};
constexpr HandWork kHealer[] = {kThink, kExplain, kCall, kStretch, kListen, kTea};
constexpr HandWork kOfficer[] = {kRest,  kCall, {.state = "salute_keirei_boy", .isWhole = true},
                                 kThink, kEase, kTea};
constexpr HandWork kGreeter[] = {kRest, kPoint,   {.state = "greet_02", .isWhole = true},
                                 kWait, kExplain, kListen};

// On a seat.
constexpr HandWork kBreak[] = {
    kTea, {.state = "eat_standL", .right = Prop::Onigiri}, kUsePhone, kThink};
constexpr HandWork kSnack[] = {{.state = "eat_standL", .right = Prop::Onigiri},
                               {.state = "drink 03", .right = Prop::OrangeJuiceGlass},
                               kThink,
                               kPoint};
constexpr HandWork kKnitter[] = {{.state = "desk_write", .right = Prop::Hasi}, // for needles
                                 kTea,
                                 {.state = "itomaki ThreadWinding"}};
constexpr HandWork kLord[] = {{.state = "Uchiwa HandFan", .right = Prop::Obj_Sensu},
                              {.state = "drink 03", .right = Prop::Cha_Yunomi},
                              kThink,
                              kWait,
                              kPoint};
constexpr HandWork kProgrammer[] = {
    {.state = "pc01"}, {.state = "pc02"}, {.state = "pc03"}, kThink, kTea};
constexpr HandWork kSandbox[] = {{.state = "f02_sit_03", .isWhole = true},
                                 {.state = "Crouch.Idle", .isWhole = true},
                                 {.state = "sit_05", .isWhole = true},
                                 {.state = "aprouds03_boy", .isWhole = true}};

// In the street.
constexpr HandWork kWatcher[] = {
    {.state = "shade_face_boy", .isWhole = true}, kThink, kEase, kWait};
constexpr HandWork kAthlete[] = {{.state = "training03", .isWhole = true},
                                 {.state = "training01", .isWhole = true},
                                 {.state = "training02", .isWhole = true},
                                 {.state = "training04", .isWhole = true}};
constexpr HandWork kBoxer[] = {{.state = "Boxing.Boxing", .isWhole = true},
                               {.state = "danberu", .right = Prop::Danberu, .left = Prop::Danberu},
                               {.state = "Boxing.Boxing02", .isWhole = true},
                               kStretch};
constexpr HandWork kIdler[] = {{.state = "stand_01_boy", .isWhole = true}, kCall, kEase, kWait};
constexpr HandWork kPoser[] = {{.state = "photo_pose_boy_05", .isWhole = true},
                               {.state = "peace03", .isWhole = true},
                               {.state = "photo_pose_boy_08", .isWhole = true},
                               kUsePhone};
constexpr HandWork kSower[] = {{.state = "Crouch.Idle", .isWhole = true}, kStretch, kRest};
constexpr HandWork kStray[] = {
    kThink, kUsePhone, {.state = "shade_face_boy", .isWhole = true}, kPoint};

// Before the shelves.
constexpr HandWork kShelves[] = {{.state = "seeking_hand"}, kThink, kPoint};

// The name is what PlayAnimeStateName holds. The works are a view of the constant arrays above,
// not a copy, so those have to outlive the table.
constexpr struct Trade {
    std::string_view name;
    std::span<const HandWork> works;
    bool hasShelves = false;
} kTrades[] = {
    {"keeper", kKeeper, true},   {"cook", kCook},       {"griller", kGriller},
    {"baker", kBaker, true},     {"priest", kPriest},   {"healer", kHealer, true},
    {"officer", kOfficer, true}, {"greeter", kGreeter}, {"break", kBreak},
    {"snack", kSnack},           {"knitter", kKnitter}, {"lord", kLord},
    {"programmer", kProgrammer}, {"sandbox", kSandbox}, {"watcher", kWatcher},
    {"athlete", kAthlete},       {"boxer", kBoxer},     {"idler", kIdler},
    {"poser", kPoser},           {"sower", kSower},     {"stray", kStray},
};

// Null for a name that is no trade.
const Trade* TradeNamed(std::string_view name) {
    const auto* const found = std::ranges::find(kTrades, name, &Trade::name);
    return found == std::end(kTrades) ? nullptr : found;
}

// Off to the shelves and back, while nobody wants anything.
class ShelfWalk : public ComponentOf<ShelfWalk> {
public:
    // Changes when the walk begins, not when it ends: true from setting out for the shelves until
    // setting out for the post again.
    bool IsAway = false;

    // True while walking or turning, and WorkAtPost then leaves the hands alone. False means that
    // there is time for work, at the post or at the shelves.
    bool GoesOn(CharacterAI& ai); // and so has no time for anything else
    void Created() override { Rest(); }

private:
    // The shortest way worth going and the longest one tried.
    static constexpr float kLeast = 0.8f, kMost = 1.8f; // metres along the counter
    static constexpr float kThere = 1, kPost = 3;       // metres: from the goal, and from its post
    // Squared like the distance it is compared with, so 16 means 4 metres.
    static constexpr float kServes = 16;                // squared metres to the player

    // Sets the time of the next walk, 20 to 60 seconds from now. Called on creation, it keeps
    // people from leaving as soon as they appear.
    void Rest() { next_ = Game::Instance().time.Now + Game::Instance().random.Range(20.f, 60.f); }
    bool HasPlace();
    void SetOut(CharacterAI& ai, Vec3 goal, float yaw);

    // Goes from Works to Walks to Turns and back to Works. Whoever was called away on the walk
    // skips the turn.
    enum class Phase { Works, Walks, Turns } phase_ = Phase::Works;
    // The post starts a kilometre below the ground, so the first walk finds it too far off and
    // takes the place where the person stands.
    Vec3 post_{0, -1e3f, 0}, goal_;
    // The first is the direction faced at the post, the second the one to turn to at the end of
    // the present walk.
    float front_ = 0, yaw_ = 0;
    double next_ = 0; // second of the game
};

// Looks for a goal to the left or right of the post and leaves it in goal_. False if neither side
// has room.
bool ShelfWalk::HasPlace() {
    Game& game = Game::Instance();
    const Vec3 right = Turned({0, front_, 0}) * Vec3{1, 0, 0};
    // One side by chance, then the other, so that the walks don't all lead the same way.
    const float side = game.random.Chance(0.5f) ? 1 : -1;
    for (const float way : {side, -side}) {
        // If the ray ends after 0.5 metres, that is less than kLeast and the other side gets its
        // try. Open floor gives the full 1.8.
        goal_ = game.navigation.Ray(post_, post_ + right * (way * kMost)).end;
        if (Distance(goal_, post_) >= kLeast) return true;
    }
    return false;
}

void ShelfWalk::SetOut(CharacterAI& ai, Vec3 goal, float yaw) {
    goal_ = goal, yaw_ = yaw;
    phase_ = Phase::Walks;
    // The tools go and the gesture stops before the first step, so that nobody carries the last
    // job along.
    WillDestroyObjReset(ai);
    ai.m_RigidbodyCC->TryStopGenericAnime(false);
    ai.m_Agent->Resume();
    ai.m_Agent->SetDestination(goal);
}

bool ShelfWalk::GoesOn(CharacterAI& ai) {
    // SetOut uses both without a test, so whoever lacks one stays at work.
    if (!ai.m_Agent || !ai.m_RigidbodyCC) return false;
    if (phase_ == Phase::Walks) {
        // A path still being worked out counts as walking. Otherwise the walk could seem over
        // right after it began.
        if (ai.m_Agent->HasPath() || ai.m_Agent->IsPending()) return true;
        phase_ = Phase::Turns;
        // No path and yet more than a metre from the goal: something else moved them. They count
        // as at their post again, and the next walk decides whether the post has moved.
        if (Distance(ai.object->Position(), goal_) > kThere) { // was called away
            IsAway = false;
            phase_ = Phase::Works;
        }
    }
    if (phase_ == Phase::Turns) {
        // Asked again with each call until the turn is done; then the same call goes on below.
        if (!TurnTowards(ai, yaw_)) return true;
        phase_ = Phase::Works;
    }
    // At 3 metres the player gives 9 and is served, at 5 metres 25 and is not.
    const bool isNeeded = System().GetDistancePlayer(ai.object->Position()) < kServes;
    const bool isTime = Game::Instance().time.Now >= next_;
    // Before the time is up there is one reason to move: somebody at the shelves goes back early
    // because the player is near.
    if (!isTime && !(IsAway && isNeeded)) return false;
    // Comes before the refusals below, so a walk that is refused waits another 20 to 60 seconds
    // instead of being tried with every call.
    Rest();
    // Holds for the way out only. The way back is open while the player is near, as that is what
    // it is for.
    if (!IsAway && (isNeeded || ai.LoopControl)) return false; // nor at once when somebody comes
    // Within 3 metres the old post and direction stay, so small shifts don't add up. Farther off,
    // the present place becomes the post.
    if (!IsAway && Distance(ai.object->Position(), post_) > kPost)
        post_ = ai.object->Position(), front_ = ai.object->Angles().y;
    if (!IsAway && !HasPlace()) return false;
    // Must come before SetOut, whose arguments read the new value.
    IsAway = !IsAway;
    // At the shelves they turn their back to where the post faces: with a front of 90 they turn to
    // 270 there and to 90 on return.
    SetOut(ai, IsAway ? goal_ : post_, IsAway ? front_ + 180 : front_);
    return true;
}

// Else the hand would grope in the air.
bool HasShelvesAhead(const Object& who) {
    constexpr float kChest = 1.1f, kReach = 1; // metres
    // Looks one metre ahead at chest height for something on the ground layer.
    return bool(Game::Instance().physics.Raycast(who.Position() + Vec3{0, kChest, 0}, who.Forward(),
                                                 kReach, {.mask = Layer::kGround}));
}

} // namespace

// Ask this before WorkAtPost, which takes the name for a known one.
bool IsTrade(std::string_view name) { return TradeNamed(name); }

// Answers Stay in every case, so work at the post has no end of its own. PlayAnimeStateName must
// be the name of a trade, because the row is used without a test.
Then WorkAtPost(CharacterAI& ai) {
    const Trade& trade = *TradeNamed(ai.PlayAnimeStateName);
    auto* walk = ai.object->Get<ShelfWalk>();
    // Added with the first call for a trade with shelves. For the others it may be null, so the
    // lines below test hasShelves before they touch it.
    if (trade.hasShelves && !walk) walk = &ai.object->Add<ShelfWalk>();
    // Leaves before StopMove, which is meant for those who stand at work and not for those on
    // their way.
    if (trade.hasShelves && walk->GoesOn(ai)) return Then::Stay;
    ai.StopMove();
    // Whoever is away but has nothing in front of them goes on with the works of the trade instead
    // of reaching for shelves.
    const bool isAtShelves = trade.hasShelves && walk->IsAway && HasShelvesAhead(*ai.object);
    TakeTurns(ai, isAtShelves ? kShelves : trade.works);
    return Then::Stay;
}
