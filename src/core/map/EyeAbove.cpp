/*
 * Makes the picture and the camera for views of the town from above. The eye starts inactive:
 * whoever asks for it has to place it, set its size and switch it on.
 */
#include "core/map/EyeAbove.h"

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/render/Camera.h"

std::shared_ptr<TextureData> MapPicture() {
    auto picture = std::make_shared<TextureData>();
    picture->width = 1024, picture->height = 544;
    return picture;
}

Object& AddEyeAbove(const char* name, const std::shared_ptr<TextureData>& picture, float height) {
    Object& eye = Game::Instance().world.Add(name);
    eye.SetActive(false);
    eye.SetAngles({90, 0, 0});
    eye.Add<Camera>([&](Camera& camera) {
        camera.Target = picture;
        camera.Order = -1; // drawn before the window that shows it
        camera.Far = 2 * height;
    });
    return eye;
}
