/*
 * Keeps which pose is chosen, as a kind and a place in it, and puts characters into it through
 * Posing. Choosing by kind, by number or by stepping ends in the PoseAnimeSet with three
 * parameters, whereas SetPoseAnimeNumFromName just moves the choice and needs a call to
 * PoseAnimeSet after it.
 */
#include "editor/poses/PoseMode.h"

#include "characters/CharacterStatus.h"
#include "core/canvas/Windows.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/poses/PoseBook.h"
#include "editor/poses/Posing.h"
#include "engine/animation/Animator.h"

#include <cmath>

namespace {

constexpr float kSpeedStep = 0.1f, kFastest = 5;
constexpr float kSettles = 0.4f; // seconds

CanvasCharaEditManager& Studio() { return *CanvasCharaEditManager::Instance(); }
// Does not check the number: cate has to be a place in PoseKinds().
const std::vector<std::string_view>& PosesOf(int cate) { return PoseKinds()[size_t(cate)].anime; }

} // namespace

void PoseMode::PoseCateSet(int cate) {
    CateNum = cate;
    PoseAnimeChoose(0);
}

void PoseMode::PoseAnimeChoose(int num) {
    AnimeNum = num;
    PoseAnimeSet(true, *Studio().EditChara, false);
}

void PoseMode::PoseAnimeSet(bool bl) { PoseAnimeSet(bl, *Studio().EditChara, true); }

void PoseMode::PoseAnimeSet(bool bl, Object& gobj, bool AnimeNext) {
    const int count = int(PosesOf(CateNum).size());
    // Goes round at both ends. With 15 poses, back from 0 gives (0 + 14) % 15 = 14. With none
    // chosen yet, at -1, forward gives 0 and back gives the last.
    if (AnimeNext)
        AnimeNum = bl ? (AnimeNum + 1) % count : (std::max(AnimeNum, 0) + count - 1) % count;
    Posing::Of(gobj).Take(GetPoseAnimeBase(1));
    if (&gobj == Studio().EditChara.Get() && !IsPosing(gobj)) PlayButtonSoundBu(); // no room for it
    Studio().TimePlayInstant();
}

void PoseMode::SetPoseAnimeNumFromName(std::string_view str) {
    // Goes through all kinds without stopping, so the last match counts: "sphinx" is in "ALL",
    // "Other" and "New", and ends up in "New".
    for (int cate = 0; cate < int(PoseKinds().size()); ++cate) {
        const auto& poses = PosesOf(cate);
        const auto found = std::ranges::find(poses, str);
        if (found == poses.end()) continue;
        CateNum = cate;
        AnimeNum = int(found - poses.begin());
    }
}

std::string PoseMode::GetPoseAnimeBase(int layer) const {
    if (AnimeNum < 0) return {};
    const std::string pose(PosesOf(CateNum)[size_t(AnimeNum)]);
    // Layer 0 gets no name for a "talk_" pose; any other layer gets it as it is.
    return layer == 0 && pose.find("talk_") != pose.npos ? "" : pose;
}

void PoseMode::ResetPose() {
    Posing::End(*Studio().EditChara);
    Studio().TimePlayInstant(kSettles);
}

void PoseMode::PoseAnimeSpeedSet(bool bl) { PoseAnimeSpeedSet(bl, *Studio().EditChara); }

void PoseMode::PoseAnimeSpeedSet(bool bl, Object& gobj) {
    float& speed = gobj.Get<Animator>()->Speed;
    const float next = speed + (bl ? kSpeedStep : -kSpeedStep);
    Posing::Of(gobj);
    // Rounding to tenths keeps errors from adding up. From 0, a step down gives -0.1 and is
    // ignored; from 0.1 it gives about 0, which the small margin lets through. From 5, a step up
    // is clamped to 5.
    if (next > -0.01f) speed = std::clamp(std::nearbyint(next * 10) / 10, 0.f, kFastest);
}

void PoseMode::ResetPoseAnimeSpeed(Object& gobj) { gobj.Get<Animator>()->Speed = 1; }
