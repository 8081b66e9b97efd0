// The player's friends around the studio do as they are told: whoever likes the played character,
// and stands near.
//   for (CharacterStatus* companion : FriendsNearby::Instance()->Find()) ...
#pragma once

#include "core/Manager.h"
#include "engine/time/Routine.h"

class CharacterStatus;

class FriendsNearby : public ManagerOf<FriendsNearby> {
public:
    int SamePoseBestFriendDistance = 10; // metres
    bool IgnoreON = false;               // all pass through each other, but nobody stays in anybody

    using Companions = std::vector<CharacterStatus*>;
    // Around whoever is in the studio, but near the player, who is not among them.
    Companions Find() const;
    // The same and, wherever they are by now, all who have ever been told something.
    Companions FindAllTold() const;
    Companions Tell(); // finds them, and remembers whom
    void SetDistancePoseModeSamePoseBestFriend(bool bl);

    // With false, everybody goes back to how it was.
    void SamePoseBestFriends(bool bl);
    void SameFaceFriends(bool bl);
    void SetSameWords(bool bl); // the line that the player has typed, one after the other
    void SetLookAt(bool bl);
    void SetLookAtCamera(bool bl);
    void SetAI_ONOFF(bool bl); // on: as before
    bool AreStill() const { return !still_.empty(); }
    void IgnoreCollision(bool bl);

    void SameDirectionFriends(int directionType); // 0: towards the player, else as the player
    void PosemodeFollowMe(bool bl);               // or wait

    static const std::vector<NamedCall> kCalls;
    void Frame() override;
    void Destroyed() override { LetPass(false); }

private:
    enum class Gaze { Free, Player, Camera };
    struct Still {
        Ref<CharacterStatus> who;
        Ref<Object> leader; // whom they went along with as they were told
    };
    Routine Speak(std::vector<Ref<CharacterStatus>> who);
    void LookAt(Gaze gaze, bool bl);
    void KeepLooking();
    void KeepStill();
    void EndForNight();
    static void LetPass(bool bl);
    bool LiesAnybody() const; // nobody comes through them

    std::vector<Ref<CharacterStatus>> told_, looking_;
    std::vector<Still> still_;
    Gaze gaze_ = Gaze::Free;
    RoutineHandle speaking_;
};
