#include "core/map/MapCameraEvent.h"

#include "core/hud/Battles.h"
#include "core/map/EyeAbove.h"
#include "engine/render/Camera.h"

using namespace ui;

namespace {

constexpr float kReach = 26, kAbove = 45; // metres to each side, and up: over the trees
constexpr size_t kFew = 3;                // things to be found: the search has taken long enough
constexpr int kPixels = 256;
constexpr float kRate = 15;   // pictures a second
constexpr float kEdge = 0.9f; // of the way from the middle: farther ones stay there

// On the right are the keys.
constexpr Place kBelowFace{kTopLeft, {20, -104}, {150, 150}};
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
    foes_.all.clear();
    treasures_.all.clear();
    map_ = Named("live map", sheet.Add<Image>(kBelowFace, picture_, 24.f, 5.f));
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
    map_->place = IsTouch() ? kBesideCounter : kBelowFace;
    Film(map_->IsReachable());
    if (const Object* player = System().m_Character.Get())
        you_->angle = player->Angles().y - 45; // the sign itself points north-east
    const Battles& battles = *Battles::Instance();
    Show(foes_, battles.Foes());
    const std::vector<Object*> treasures = battles.Treasures();
    Show(treasures_, treasures.size() > kFew ? std::vector<Object*>{} : treasures);
}

// What is far away stays at the edge, so that one sees where to go.
void MapCameraEvent::Show(Signs& signs, const std::vector<Object*>& what) {
    while (signs.all.size() < what.size())
        signs.all.emplace_back(AddSign(*map_, "sought", signs.icon, signs.paint));
    for (size_t i = 0; i < signs.all.size(); ++i) {
        signs.all[i]->active = i < what.size();
        if (!signs.all[i]->active) continue;
        const Vec3 way = (what[i]->Position() - System().cPos) / kReach;
        signs.all[i]->place.anchor = {0.5f + std::clamp(way.x, -kEdge, kEdge) / 2,
                                      0.5f + std::clamp(way.z, -kEdge, kEdge) / 2};
    }
}
