// What keepers do behind their counters while nobody buys: by trade, a little of this and that.
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Steps.h"

#include <span>

namespace {

using Prop = PropType;

constexpr int kLeast = 8, kMost = 20; // seconds at a time

constexpr HandWork kExplain{.state = "Hands Forward Gesture"}, kRest{.state = "Hands Hip Pose"},
    kWait{.state = "arm_cross_boy"}, kThink{.state = "thinkingtime"},
    kStretch{.state = "train_hand"};

constexpr HandWork kKeeper[] = {kExplain, kRest, kThink, kWait, kStretch};
constexpr HandWork kCook[] = {{.state = "kitchen_cut", .right = Prop::KitchenKnife},
                              kRest,
                              {.state = "Uchiwa Unagi", .right = Prop::HandFan},
                              kExplain,
                              kWait};
constexpr HandWork kBaker[] = {
    {.state = "bowl_mixing", .right = Prop::Obj_KitchenAwadate}, kRest, kExplain, kStretch};
constexpr HandWork kPriest[] = {{.state = "kannushi_oonusa", .right = Prop::Obj_JinjaOonusa},
                                {.state = "pray_01move_boy"},
                                kExplain,
                                {.state = "kannushi_syaku", .right = Prop::Obj_JinjaSyaku}};
constexpr HandWork kHealer[] = {kThink, kExplain, kUsePhone, kStretch};

// On a stool behind the counter.
constexpr HandWork kBreak[] = {{.state = "drink 03", .right = Prop::Greentea},
                               {.state = "eat_standL", .right = Prop::Onigiri},
                               kUsePhone,
                               {.state = "drink 03", .right = Prop::Greentea}};
constexpr HandWork kKnitter[] = {{.state = "desk_write", .right = Prop::Hasi}, // for needles
                                 {.state = "desk_write", .right = Prop::Hasi},
                                 {.state = "drink 03", .right = Prop::Greentea}};

constexpr struct {
    std::string_view name;
    std::span<const HandWork> works;
} kTrades[] = {{"keeper", kKeeper}, {"cook", kCook},   {"baker", kBaker},    {"priest", kPriest},
               {"healer", kHealer}, {"break", kBreak}, {"knitter", kKnitter}};

} // namespace

bool IsTrade(std::string_view name) {
    return std::ranges::any_of(kTrades, [&](const auto& trade) { return trade.name == name; });
}

Then WorkAtPost(CharacterAI& ai) {
    ai.StopMove();
    ai.ChatWait -= ai.Seconds();
    if (ai.ChatWait > 0) return Then::Stay;
    Random& random = Game::Instance().random;
    ai.ChatWait = float(random.Range(kLeast, kMost));
    for (const auto& [name, works] : kTrades) {
        if (name != ai.PlayAnimeStateName) continue;
        WillDestroyObjReset(ai);
        SetOut(ai, random.OneOf(works));
    }
    return Then::Stay;
}
