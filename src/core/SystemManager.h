// The town's centre: who is being played, and the order of a frame's work. Each concern is a
// component of its own, which the centre holds:
//   System().messages->MessageAdd(Localize::FindKey("notToday"), 3);
#pragma once

#include "core/Manager.h"

class ActionPrompts;
class Bubbles;
class Cameras;
class CharacterStatus;
class Controls;
class FrameSchedule;
class Lighting;
class Menus;
class Messages;
class Music;
class PartnerSearch;
class Places;
class Popularity;
class TownClock;

class SystemManager : public ManagerOf<SystemManager> {
public:
    static constexpr int kOrder = -1000;     // before everybody else
    static constexpr int MaxCharacter = 150; // numbers that people can have
    static constexpr int kFrameSlots = 31;   // work that can wait is spread over them
    static inline int FrameCnt = 0;          // the slot of this frame

    // How much somebody has to like another to be called so.
    static constexpr int LikeAcquaintance = 1, LikeFriend = 30, LikeCloseFriend = 50,
                         LikeBestFriend = 70;

    static SystemManager& AddTo(Object& object); // with all its concerns

    Ref<TownClock> clock;
    Ref<FrameSchedule> schedule;
    Ref<Places> places;
    Ref<Lighting> lighting;
    Ref<Music> music;
    Ref<Messages> messages;
    Ref<Bubbles> bubbles;
    Ref<Popularity> popularity;
    Ref<PartnerSearch> partners;
    Ref<Controls> controls;
    Ref<ActionPrompts> prompts;
    Ref<Menus> menus;
    Ref<Cameras> cameras;

    // Who is played.
    std::array<Ref<Object>, 5> ChangeCharacter; // those that can be
    int m_CharaNum = 1;
    Ref<Object> m_Character;
    Ref<CharacterStatus> m_CharacterStatus;
    Vec3 cPos;          // where it was as this frame began
    int SaisenDay = -1; // the last one on which the shrine has granted its protection

    // Another of them takes the lead; without the flag, m_Character has it already.
    void ChangeSelectCharacter(int index, bool change);

    static constexpr int kNoPlayer = 5;
    int GetPlayerNum(const Object& character) const; // its place in ChangeCharacter
    Object* GetCharacterObjFromID(int id) const;     // among those who can be played
    float GetDistancePlayer(Vec3 point) const { return Dot(point - cPos, point - cPos); } // squared
    bool InSusiya() const; // the player is in the sushi shop
    bool isCharacterSitting() const;
    bool isCharacterSat() const; // and has settled
    bool DriveModeNow() const;

    // Negative amounts pay. Only who names the played character sees the amount as a message.
    void MoneyAddPay(int amount, bool se, Object* chara = nullptr);

    void Frame() override;

private:
    void CharaChange(int index);
};

// For those who live in a town. Throws where there is none, such as on the title.
SystemManager& System();
