// Poses a figure of the background without clips: a walk, a stand and two ways to sit. It takes
// the place of the figure's animator, and does nothing while nobody looks.
#pragma once

#include "engine/animation/HumanBone.h"
#include "engine/objects/Object.h"

#include <array>

class MeshRenderer;

class BoneScriptAnimation : public ComponentOf<BoneScriptAnimation> {
public:
    // None leaves the bones as they are. Sit2 leans on a table.
    enum class AnimeID { None, Walk1, Idle1 = 9, Sit1 = 14, Sit2 };

    AnimeID animeID = AnimeID::Walk1;
    float RotateV = 26;           // degrees that a thigh swings to either side
    float vl = 0.7f;              // how fast, and which way just now
    Ref<MeshRenderer> m_Renderer; // none: the first skinned one

    float Pace() const; // metres a second at which the feet do not slide

    void Created() override;
    void Enabled() override { isAnimeID = AnimeID::None; }
    void Frame() override;

private:
    void Begin();
    void PoseReset();
    void Walk(float seconds);
    void Sit();
    void Turn(HumanBone bone, Vec3 angles) const;

    AnimeID isAnimeID = AnimeID::None;
    float Kaiten = 0; // the swing, in degrees
    std::array<Ref<Object>, size_t(HumanBone::RightHand) + 1> bones_;
    Vec3 hips_;     // their place in one who stands
    float leg_ = 0; // its length
};
