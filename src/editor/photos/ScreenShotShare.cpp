#include "editor/photos/ScreenShotShare.h"

#include "conversation/Memories.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"
#include "core/messages/CanvasSerihuLongManager.h"
#include "core/messages/CanvasSystemMassageManager.h"
#include "engine/Game.h"
#include "engine/render/Visibility.h"
#include "engine/store/Store.h"
#include "engine/store/UserFolder.h"
#include "engine/ui/Layers.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

#include <chrono>
#include <ctime>
#include <unistd.h>

using std::filesystem::path;

namespace {

constexpr float kFade = 0.2f, kRead = 4; // seconds: the marks over people, and the message
constexpr int kChecks = 200;             // frames in which the picture has to be there

// A game that can keep nothing shares no folder with others that run at the same time.
path FileOfPhoto() {
    path folder = Game::Instance().store.Folder();
    if (access(folder.c_str(), W_OK) != 0)
        folder = std::filesystem::temp_directory_path() / ("town " + std::to_string(getpid()));
    folder /= "Screenshots";
    create_directories(folder);
    return folder / "image.png";
}

// Named after the day and the time, as the player's clock shows them.
path NewFileIn(const path& folder) {
    const std::time_t now = std::time(nullptr);
    char name[32];
    std::strftime(name, sizeof name, "%Y-%m-%d %H.%M.%S", std::localtime(&now));
    path file = folder / (std::string(name) + ".png");
    for (int more = 2; exists(file); ++more)
        file = folder / (std::string(name) + " " + std::to_string(more) + ".png");
    return file;
}

// A piece of it would fill a full disk for good, and pass for a picture.
void CopyWhole(const path& image, const path& copy) try {
    copy_file(image, copy);
} catch (const std::filesystem::filesystem_error&) {
    std::error_code fault;
    remove(copy, fault);
    throw;
}

void TellOfFault(const std::string& fault) {
    Ref(CanvasSerihuLongManager::Instance())->Show(Localize::FindEvent("Error"), fault, true);
}

void TellOfFault(const std::exception& fault) {
    const bool isOfDisk = dynamic_cast<const std::filesystem::filesystem_error*>(&fault);
    TellOfFault(isOfDisk ? Localize::FindKey("photo.lost") : fault.what());
}

} // namespace

void ScreenShotShare::Started() {
    System().controls->On("Camera", *this, &ScreenShotShare::TakePhoto);
}

void ScreenShotShare::TakePhoto() {
    // At the wheel, that button of a gamepad changes the view.
    if (System().DriveModeNow() && Game::Instance().layers.device == ui::Device::Gamepad) return;
    if (std::exchange(isBusy_, true)) return;
    SoundManager::PlaySe("camerashutterm");
    System().controls->isTakingPhoto = true;
    AfterReal(kFade, &ScreenShotShare::StartScreenShot);
}

void ScreenShotShare::StartScreenShot() { Start(Share()); }

Routine ScreenShotShare::Share() {
    path& wanted = Game::Instance().visibility.photo;
    bool& isLost = Game::Instance().visibility.isPhotoLost = false;
    path image;
    try {
        const path file = FileOfPhoto();
        remove(file); // else the last one would pass for this one
        wanted = image = file;
    } catch (const std::exception& fault) {
        TellOfFault(fault);
    }
    const auto isAwaited = [&] { return !image.empty() && !exists(image) && !isLost; };
    for (int checks = 0; isAwaited() && checks <= kChecks; ++checks) {
        co_await NextFrame();
        System().controls->isTakingPhoto = !wanted.empty();
    }
    wanted.clear();
    System().controls->isTakingPhoto = isBusy_ = false;
    if (exists(image))
        HandOver(image);
    else if (isLost)
        TellOfFault(Localize::FindKey("photo.lost"));
    else if (!image.empty())
        Ref(CanvasSerihuLongManager::Instance())
            ->Show(Localize::FindKey("タイムアウト"), Localize::FindKey("保存に失敗しました。"),
                   false);
}

// Not over a window that has been opened since.
Routine ScreenShotShare::TellWhere(std::string place) {
    while (Game::Instance().layers.IsWindowOpen()) co_await NextFrame();
    Ref(CanvasSystemMassageManager::Instance())
        ->Show(Localize::FindKey("photo.saved", place), kRead);
}

void ScreenShotShare::HandOver(const path& image) try {
    const path pictures = PicturesFolder(), folder = pictures / "Tsubame Town";
    create_directories(folder);
    const path copy = NewFileIn(folder);
    CopyWhole(image, copy);
    Memories::KeepTogether("photo");
    Game::Instance().layers.document = copy;
    const path album = pictures.filename() / folder.filename(); // as the desktop shows it
    Start(TellWhere(album.string() + "\n" + copy.filename().string()));
} catch (const std::exception& fault) {
    TellOfFault(fault);
}
