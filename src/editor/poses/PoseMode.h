// Poses by their names, for whoever is in the studio:
//   PoseMode::Instance()->SetPoseAnimeNumFromName("kasa Umbrella");
//   PoseMode::Instance()->PoseAnimeSet(true, *friend, false);
#pragma once

#include "core/Manager.h"

class PoseMode : public ManagerOf<PoseMode> {
public:
    int CateNum = 0, AnimeNum = -1; // the kind, and the pose in it; -1: none yet

    void PoseCateSet(int cate);    // with its first pose
    void PoseAnimeChoose(int num); // of that kind
    void PoseAnimeSet(bool bl);    // the next one or, with false, the one before
    void PoseAnimeSet(bool bl, Object& gobj, bool AnimeNext);
    void SetPoseAnimeNumFromName(std::string_view str); // no such pose: changes nothing
    std::string GetPoseAnimeBase(int layer) const;      // the chosen one, or nothing
    void ResetPose(); // whoever is in the studio goes on as before

    // Of all that the character does.
    void PoseAnimeSpeedSet(bool bl); // by a tenth, up to 5
    void PoseAnimeSpeedSet(bool bl, Object& gobj);
    void ResetPoseAnimeSpeed(Object& gobj);
};
