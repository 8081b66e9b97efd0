/*
 * Finds the prompt of a switch by its kind. A kind needs no row in the table: lasers, the
 * fireplace and the swing have none and get the common label.
 */
#include "world/switches/WorldSwitch.h"

#include <algorithm>

namespace {

constexpr struct Prompt {
    ActionSwitchType kind;
    const char* key;
} kPrompts[] = {
    {ActionSwitchType::Illumi, "イルミネーション"},
    {ActionSwitchType::MomogumiDungeonEnter, "入る"},
    {ActionSwitchType::MomogumiDungeonExit1, "出る"},
    {ActionSwitchType::MomogumiDungeonExit2, "出る"},
    {ActionSwitchType::Syogatsu, "正月のお飾り"},
    {ActionSwitchType::BoundBombMake, "Bound ball"},
    {ActionSwitchType::BoundBallONOFF, "Bound ball ON,OFF"},
    {ActionSwitchType::CurtainOpen, "拉窗帘"},
    {ActionSwitchType::PalaceDinner, "Action"},
};

} // namespace

std::string WorldSwitch::Label() const {
    // Kind is virtual, so a class whose kind is set per object gets its prompt from that setting.
    const auto prompt = std::ranges::find(kPrompts, Kind(), &Prompt::kind);
    return prompt == std::end(kPrompts) ? "スイッチ" : prompt->key;
}
