#include "persistence/settings/ResolutionManager.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "persistence/settings/SettingManager.h"

namespace {

using Type = Settings::ResolutionQualityType;

constexpr int kLittleMemory = 2648; // megabytes

int WidthOf(Type quality) {
    constexpr int kWidths[] = {800, 1024, 1280, 1920};
    return kWidths[int(quality)];
}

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

void ForSlowGraphics(Settings& settings) {
    settings.mResolutionQuality = Type::Middle;
    settings.Shadow = false;
}

} // namespace

ResolutionManager::ResolutionManager(SettingManager& settings, const Computer& computer)
    : settings_(settings) {
    const Type best = settings.BestQuality = BestFor(computer.screenPixels);
    settings.Suggest([best](Settings& usual) { usual.mResolutionQuality = best; });
    if (computer.megabytes > 0 && computer.megabytes <= kLittleMemory)
        settings.Suggest(ForLittleMemory);
}

// What the player can choose is lowered in the settings, where they see it and can take it back.
void ResolutionManager::Note(float seconds, bool isDrawn) {
    const std::string& scene = Game::Instance().world.ActiveScene().name;
    if (scene != scene_) scene_ = scene, finder_.Resume(); // it may be harder to draw
    if (finder_.Note(seconds, isDrawn) && !finder_.Quality().hasShadows)
        settings_.Suggest(ForSlowGraphics);
}

PictureQuality ResolutionManager::Quality(float windowWidth) const {
    const Type chosen = settings_.mResolutionQuality;
    PictureQuality quality = finder_.Quality();
    quality.resolution =
        chosen >= settings_.BestQuality ? 1 : std::min(float(WidthOf(chosen)) / windowWidth, 1.f);
    quality.hasShadows = settings_.Shadow;
    quality.hasHalfTextures = chosen == Type::Low || settings_.TextureHalf || settings_.MemorySave;
    return quality;
}
