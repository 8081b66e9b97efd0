/*
 * Adds a small television with keeper and off button to a given widget. ClickCount is shared by
 * all banners of this manager, so after two closings, wherever they happened, RequestBanner adds
 * nothing.
 */
#include "core/television/BannerAdManager.h"

#include "core/canvas/Windows.h"
#include "core/television/Screens.h"
#include "core/television/Television.h"

using namespace ui;

void BannerAdManager::RequestBanner(Widget& to, Place place) {
    if (ClickCount >= 2) return;
    Panel& banner = Named("tv.banner", to.Add<Panel>(place));
    banner.padding = {14, 12};
    Stack& row = banner.Add<Stack>(Place{.size = {0, 0}}, 0, 14);
    // What the padding leaves: a place 114 high leaves 114 - 24 = 90, and the picture is then 160
    // by 90.
    const float high = place.size.y - 2 * banner.padding.y;
    if (Television::Instance()->Picture()) row.Add<TvScreen>(Place{.size = {high * 16 / 9, high}});
    AddKeeper(row, std::min(high, 64.f), theme.small);
    const auto close = [this, &banner] { PlayButtonSound(), OnClosedAd(banner); };
    banner.Add<Button>(Place{kTopRight, {10, 4}, {40, 40}, kSame, true}, "", Icon::Close, close)
        .name = "tv.off";
}

void BannerAdManager::OnClosedAd(Widget& banner) {
    ++ClickCount;
    banner.active = false;
}
