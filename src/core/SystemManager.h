// The town's centre: who is being played, and where the day's work of a frame stands.
#pragma once

#include "core/Manager.h"

class CameraController;
class CharacterStatus;

class SystemManager : public ManagerOf<SystemManager> {
public:
    static constexpr int kOrder = -1000;     // before everybody else
    static constexpr int MaxCharacter = 150; // numbers that people can have
    static constexpr int kFrameSlots = 31;   // work that can wait is spread over them
    static inline int FrameCnt = 0;          // the slot of this frame

    Ref<Object> m_Character; // that the player leads
    Ref<CharacterStatus> m_CharacterStatus;
    int m_CharaNum = 0;
    std::array<Ref<Object>, 5> ChangeCharacter;           // those that can be played
    std::vector<Ref<CharacterStatus>> HideDistanceCharas; // who is not shown from afar

    // Views. The one that follows may stand still for a while.
    Ref<CameraController> m_CameraController;
    Ref<Object> m_CameraBehind; // sits behind the head; made when it is first wanted
    void CameraStateReset();    // suits the body, and follows it as ever
    void CameraChangeLookatTarget(Object& target);
    void CameraReset(); // from there; not from behind the head
    void CameraChangeBehind(bool Zrotate);
    void CameraResetFromBehind();

    // Another of them takes the lead; without the flag, m_Character has it already.
    void ChangeSelectCharacter(int index, bool change);

    bool isCharacterSitting = false, isCharacterSat = false; // the played one; the second: settled

    void Frame() override;

private:
    void CharaChange(int index);
    void SeeFromBehind(bool on);
};
