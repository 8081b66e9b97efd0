#include "core/controls/AbilityIndicatorShare.h"

#include "core/SystemManager.h"
#include "core/canvas/Windows.h"
#include "core/controls/ActionPrompts.h"
#include "core/controls/Controls.h"
#include "core/hud/CanvasMessages.h"
#include "engine/Game.h"
#include "persistence/texts/Localize.h"

using namespace ui;

namespace {

constexpr float kFromBottom = 176, kGap = 14; // units; a subtitle may have many lines

// The texts put the key in a line of its own, if they name it at all; here both stand side by side.
std::string PromptFor(const std::string& label) {
    const std::string key = Localize::FindKey("点击动作:\n"), words = Localize::FindKey(label);
    const size_t line = words.starts_with('{') ? words.find('\n') + 1 : 0;
    return key.substr(0, key.find('}') + 1) + " " + words.substr(line);
}

} // namespace

void AbilityIndicatorShare::Build(ui::Canvas& canvas) {
    canvas.order = CanvasOrder::Hud;
    prompt_ = canvas.Add<Prompt>(Game::Instance().layers, Place{kBottom, {0, kFromBottom}});
    prompt_->name = "prompt";
    prompt_->active = false;
}

void AbilityIndicatorShare::Frame() {
    const std::string label = System().prompts->Label();
    prompt_->active = !label.empty() && !System().controls->IsViewFree();
    if (!prompt_->active) return; // it fades with its words
    prompt_->wanted = PromptFor(label);
    const auto* messages = CanvasMessages::Instance();
    const float subtitle = messages ? messages->SubtitleStart() + kGap : 0;
    prompt_->place.offset.y = std::max(kFromBottom, subtitle);
}
