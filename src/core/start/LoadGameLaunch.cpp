/*
 * Shows a notice on black for a moment, then hands over to the Launch scene.
 */
#include "core/start/LoadGameLaunch.h"

#include "core/start/FadeManager.h"
#include "engine/ui/Panels.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void LoadGameLaunch::Build(ui::Canvas& canvas) {
    canvas.isModal = true;
    canvas.dim = Rgb(0x000000);
    canvas.Add<Text>(Place{kCenter, {0, 40}}, // below what the fading dark says

                     Localize::FindKey("  加载中...:") + Localize::FindKey("Creating avatars"),
                     Outlined(theme.body));
}

void LoadGameLaunch::Frame() {
    // The first two calls only count; the third asks for the fade, and switching itself off keeps
    // it from asking again.
    if (Initialize++ < 2) return;
    FadeManager::Instance()->LoadScene("Launch", 0.1f);
    SetEnabled(false);
}
