#include "core/map/MapCameraEvent.h"

#include "core/hud/Battles.h"
#include "core/map/EyeAbove.h"
#include "engine/render/Camera.h"

using namespace ui;

namespace {

constexpr float kReach = 26, kAbove = 45; // metres to each side, and up: over the trees
constexpr int kPixels = 256;
constexpr float kRate = 15;   // pictures a second
constexpr float kEdge = 0.9f; // of the way from the middle: farther ones stay there

// Below the counter of what there is to gather.
constexpr Place kBelowCounter{kTopRight, {-20, -214}, {150, 150}};
constexpr Place kBesideCounter{kTopLeft, {270, -214}, {110, 110}};

Text& AddSign(Widget& map, const char* name, Icon icon, const Paint& paint) {
    return Named(name, map.Add<Text>(Place{kCenter, {}, {kFit, kFit}, kCenter}, AsText(icon),
                                     Ink{24, paint.bottom, theme.white}));
}

} // namespace

void MapCameraEvent::Lay(Widget& sheet) {
    if (!picture_) {
        picture_ = std::make_shared<TextureData>();
        picture_->width = picture_->height = kPixels;
    }
    foes_.clear();
    map_ = Named("live map", sheet.Add<Image>(kBelowCounter, picture_, 24.f, 5.f));
    you_ = AddSign(*map_, "you", Icon::Send, theme.green);
}

void MapCameraEvent::Film(bool isOn) {
    if (!eye_) {
        eye_ = AddEyeAbove("MapCameraEvent", picture_, kAbove);
        eye_->Get<Camera>()->Rate = kRate;
        eye_->Get<Camera>()->OrthographicSize = kReach;
    }
    eye_->SetPosition(System().cPos + Vec3{0, kAbove, 0});
    eye_->SetActive(isOn);
}

void MapCameraEvent::Disabled() {
    if (eye_) eye_->SetActive(false);
}

void MapCameraEvent::Fill() {
    map_->place = IsTouch() ? kBesideCounter : kBelowCounter;
    Film(map_->IsReachable());
    if (const Object* player = System().m_Character.Get())
        you_->angle = player->Angles().y - 45; // the sign itself points north-east
    ShowFoes();
}

void MapCameraEvent::ShowFoes() {
    const std::vector<Object*> foes = Battles::Instance()->Foes();
    while (foes_.size() < foes.size())
        foes_.emplace_back(AddSign(*map_, "foe", Icon::Enemy, theme.red));
    for (size_t i = 0; i < foes_.size(); ++i) {
        foes_[i]->active = i < foes.size();
        if (!foes_[i]->active) continue;
        const Vec3 way = (foes[i]->Position() - System().cPos) / kReach;
        foes_[i]->place.anchor = {0.5f + std::clamp(way.x, -kEdge, kEdge) / 2,
                                  0.5f + std::clamp(way.z, -kEdge, kEdge) / 2};
    }
}
