// Takes photos of the town as the player sees it, without the interface but with what people say.
// Each is handed over: to the player's pictures folder, and to whatever program shows pictures.
#pragma once

#include "core/Manager.h"

#include <filesystem>

class ScreenShotShare : public ManagerOf<ScreenShotShare> {
public:
    void TakePhoto();       // what the button "Camera" does
    void StartScreenShot(); // shares the picture of the next frame

    void Started() override;

private:
    Routine Share();
    void HandOver(const std::filesystem::path& image);
    static Routine TellWhere(std::string place);

    bool isBusy_ = false;
};
