/*
 * Shows a bar while the town loads, and holds the finished scene back until the full bar has been
 * seen. Load runs as a routine over many frames and writes to the widgets that Build has made, so
 * Build has to come first. A failure ends in a message and the way back to the title.
 */
#include "core/start/LaunchLoad.h"

#include "core/canvas/Windows.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/start/FadeManager.h"
#include "core/start/LoadGameManager.h"
#include "core/start/VersionGetText.h"
#include "engine/Game.h"
#include "engine/objects/Scenes.h"
#include "persistence/texts/Localize.h"

#include <random>

using namespace ui;

namespace {

constexpr int kTips = 30, kFirstTips = 8; // the first ones suit whoever begins

// Not by the game's chance, which would tell the same tip at every start.
std::string AnyTip() {
    // Only a known new game narrows the choice to the first tips; without a LoadGameManager all of
    // them count.
    const auto* choice = LoadGameManager::Instance();
    const int tips = choice && !choice->LoadFlag ? kFirstTips : kTips;
    return Localize::FindKey("tip." +
                             std::to_string(Random(std::random_device()()).Range(1, tips + 1)));
}

} // namespace

void LaunchLoad::Build(ui::Canvas& canvas) {
    canvas.isModal = true;
    canvas.dim = 0;
    loadUI = canvas.Add<Panel>(Place{kBottom, {0, 44}, {720, kFit}},
                               Localize::FindKey("  加载中..."), Icon::Blossom);
    loadUI->gap = 18;
    loadUI->padding = {34, 40};
    slider = loadUI->Add<Bar>(Place{.size = {0, 20}}, 0.f);
    slider->name = "progress";
    slider->track = theme.line;
    loadUI->Add<Text>(Place{.size = {0, kFit}}, AnyTip(), Ink{}, 0.5f).name = "tip";
    canvas.Add<VersionGetText>();
}

Routine LaunchLoad::Load() {
    const std::shared_ptr<Loading> async = Game::Instance().scenes.LoadSlowly("velmaren");
    // Said before the first wait, or the scene could replace this screen as soon as it is ready.
    async->MayGoLive = false;
    // A failed load may never reach 1, so the fault has to end the loop as well.
    while (slider->value < 1 && !async->HasFailed) {
        co_await NextFrame();
        slider->value = async->Progress;
    }
    // Leaves before MayGoLive is set, so a failed scene is never let in.
    if (async->HasFailed) co_return GiveUp(async->Fault);
    loadUI->title = AsText(Icon::Check) + " " + Localize::FindKey("Load Complete");
    for (int z = 0; z < 2; ++z) co_await NextFrame(); // the full bar is seen
    async->MayGoLive = true;
}

// The message belongs to the managers that are kept through scenes, so the change to the title
// does not take it away.
void LaunchLoad::GiveUp(const std::string& fault) {
    CanvasSerihuLongManager::Instance()->Show(
        Localize::FindEvent("Error"), Localize::FindKey("load.failed") + "\n\n" + fault, true);
    FadeManager::Instance()->LoadScene("Title", 0.5f);
}
