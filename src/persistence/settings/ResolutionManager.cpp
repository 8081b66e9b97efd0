/*
 * Decides how finely the picture is drawn, from the screen, the memory and the measured cost of
 * pictures. The constructor and Note turn what they learn into suggested defaults in
 * SettingManager, which leave the player's own choices alone. Quality then combines the current
 * settings with the finder's result for a given window width.
 */
#include "persistence/settings/ResolutionManager.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/store/Store.h"
#include "persistence/settings/SettingManager.h"

namespace {

using Type = Settings::ResolutionQualityType;

constexpr int kLittleMemory = 2648; // megabytes

int WidthOf(Type quality) {
    constexpr int kWidths[] = {800, 1024, 1280, 1920};
    return kWidths[int(quality)];
}

// A screen of 1300 pixels gets High, since 1280 fits and 1920 does not. Below 1280 the answer is
// Middle, never Low.
Type BestFor(int screenPixels) {
    for (const Type quality : {Type::Vhigh, Type::High})
        if (screenPixels >= WidthOf(quality)) return quality;
    return Type::Middle;
}

void ForLittleMemory(Settings& settings) {
    settings.mResolutionQuality = Type::Middle;
    settings.MemorySave = settings.TextureHalf = true;
    settings.DisplayDistance = 100;
    settings.NumberOfStudents = Settings::HowMany::VeryLittle;
}

} // namespace

ResolutionManager::ResolutionManager(SettingManager& settings, const Computer& computer)
    : settings_(settings) {
    const Type best = settings.BestQuality = BestFor(computer.screenPixels);
    const bool hasLittleMemory = computer.megabytes > 0 && computer.megabytes <= kLittleMemory;
    usual_ = hasLittleMemory ? Type::Middle : best;
    settings.Suggest([best](Settings& usual) { usual.mResolutionQuality = best; });
    // This must follow the suggestion above, whose resolution it replaces with Middle.
    if (hasLittleMemory) settings.Suggest(ForLittleMemory);
}

void ResolutionManager::Note(float cost) {
    const std::string& scene = Game::Instance().world.ActiveScene().name;
    // Earlier measurements belong to another scene, so the finder starts again.
    if (scene != scene_) scene_ = scene, finder_.BeginAnew(); // it may be harder to draw
    if (finder_.Note(cost, 1 / (settings_.Fps30limit ? 30.f : 60.f))) Suggest(finder_.Quality());
}

// What the player can choose changes in the settings, where they see it and can take it back.
void ResolutionManager::Suggest(const PictureQuality& quality) {
    // With usual_ at Vhigh, a finder resolution of 0.8 lowers it by one to High, and 0.5 by two to
    // Middle, which is also the floor.
    const int lower = quality.resolution == 1 ? 0 : quality.resolution > 0.5f ? 1 : 2;
    const Type suited = std::max(Type(int(usual_) - lower), Type::Middle);
    settings_.Suggest([&](Settings& usual) {
        usual.mResolutionQuality = suited;
        usual.Shadow = quality.hasShadows;
    });
}

PictureQuality ResolutionManager::Quality(float windowWidth) const {
    const Type chosen = settings_.mResolutionQuality;
    PictureQuality quality = finder_.Quality();
    if (quality.resolution < 1 && Game::Instance().store.Has("mResolutionQuality"))
        quality.resolution = 1; // chosen by hand
    // At the screen's best quality the window is drawn in full, except for Vhigh, which stays
    // limited to 1920: a window of 2560 gets 0.75.
    const bool isWhole = chosen >= settings_.BestQuality && chosen < Type::Vhigh;
    if (!isWhole)
        quality.resolution = std::min(quality.resolution, float(WidthOf(chosen)) / windowWidth);
    quality.hasShadows = settings_.Shadow;
    if (quality.hasShadows) quality.hasSimpleSurfaces = false; // nothing could fall on them
    quality.hasHalfTextures = chosen == Type::Low || settings_.TextureHalf || settings_.MemorySave;
    return quality;
}
