/*
 * Works out where the player is and fits the view and the scenery to it. Advance finds the place
 * first, because SetView reads it, then hides or shows one distant character and brings the areas
 * and trees up to date. VisibleArea just notes a wish, which Follow carries out at the next
 * Advance. Work on goods and characters is spread over many frames.
 */
#include "core/places/Places.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "persistence/settings/SettingManager.h"

#include <algorithm>

namespace {

// Metres.
constexpr float kHorizon = 4000;
constexpr float kSeenInSchool = 70, kWalk = 2;
// About 44.7 and 43.6 metres. Between them nothing changes, so that somebody at the edge does not
// flicker.
constexpr float kHiddenFrom = 2000, kShownFrom = 1900; // squared

// Far from the world's middle, numbers are too coarse for a near one.
float NearClipAt(Vec3 p) {
    const Vec3 away = Abs(p);
    // At (420, 0, 100) one side is beyond 415 but the sum is 520, which gives 0.16. At (500, 0,
    // 400) the sum of 900 gives 0.2.
    return std::max(away.x, away.z) <= 415 ? 0.07f : away.x + away.z > 850 ? 0.2f : 0.16f;
}

void SetLoose(const Ref<Object>& product, bool isLoose) {
    if (!product) return;
    auto* body = product->Get<RigidBody>();
    if (isLoose && !body) product->Add<RigidBody>();
    if (!isLoose && body) body->Destroy();
}

// Without its body it would stay in the air.
bool IsFalling(const Ref<Object>& product) {
    const auto* body = product ? product->Get<RigidBody>() : nullptr;
    return body && Length(body->Velocity()) > 0.05f;
}

void Follow(Places::Area& area) {
    // Objects are switched only when the wish has changed, so what other code does to them in
    // between is left alone.
    if (std::exchange(area.isShown, area.isVisible) != area.isVisible)
        for (const Ref<Object>& shown : area.shown)
            if (shown) shown->SetActive(area.isVisible);
    // The first looseGoods goods have a body, the rest have none. One is added in each call, so
    // three goods take three calls.
    if (area.isVisible && area.looseGoods < area.goods.size())
        SetLoose(area.goods[area.looseGoods++], true);
    // Bodies are taken away from the last to the first, which keeps that count true, and none
    // while any of the goods still falls.
    if (!area.isVisible && area.looseGoods > 0 && std::ranges::none_of(area.goods, IsFalling))
        SetLoose(area.goods[--area.looseGoods], false);
}

} // namespace

void Places::VisibleArea(std::string_view AreaName, bool bl) {
    // An unknown name is ignored.
    if (const auto area = Areas.find(AreaName); area != Areas.end()) area->second.isVisible = bl;
}

void Places::Advance() {
    const Vec3 player = System().cPos;
    m_CharaPlace = NowPlace(player);
    if (Camera* camera = Game::Instance().visibility.Main()) {
        SetView(*camera, player);
        HideOneFarAway(camera->object->Position());
    }
    for (auto& [name, area] : Areas) Follow(area);
    for (const Ref<Object>& trees : Trees)
        if (trees) trees->SetActive(SettingManager::Chosen().Trees);
}

// Land and houses are always seen to the horizon: the option is about people and small things.
void Places::SetView(Camera& camera, Vec3 player) const {
    camera.Near = NearClipAt(player);
    camera.Far = camera.LayerDistance[Layer::Landmark] = kHorizon;
    const float chosen = SettingManager::Chosen().DisplayDistance;
    float& distance = camera.DetailDistance;
    // The distance changes by 2 in each call instead of jumping. Below the school's roof 100
    // shrinks to 70 in 15 calls, elsewhere in the school it stays, and outside it grows again.
    if (m_CharaPlace != PlaceID::SchoolIn)
        distance += kWalk;
    else if (IsIn("SchoolBelowRoof", player))
        distance = std::max(distance - kWalk, kSeenInSchool);
    // Comes last so that the player's choice wins, even if it is below 70.
    distance = std::min(distance, chosen);
}

// They take turns, a frame slot each.
void Places::HideOneFarAway(Vec3 eye) {
    const size_t turn = size_t(SystemManager::FrameCnt);
    // When the count is past the list's end, nobody has a turn in this frame.
    if (turn >= HideDistanceCharas.size()) return;
    const Ref<CharacterStatus>& who = HideDistanceCharas[turn];
    if (!who || who->MovedFlag) return;
    const Vec3 away = who->object->Position() - eye;
    if (Dot(away, away) > kHiddenFrom) who->object->SetActive(false);
    if (Dot(away, away) < kShownFrom) who->object->SetActive(true);
}
