// How much the town likes the one who is played.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

class Popularity : public ComponentOf<Popularity> {
public:
    float PopLike = 0;                      // a tenth of everybody's liking
    int FriendsCnt = 0, BestFriendsCnt = 0; // nobody is both
    std::vector<Ref<Object>> BestFriendObj;

    void PopCalcBegin() { countedFor_ = {}; } // after somebody's liking has changed
    void PopCalc();                           // counts if that is due, or another is played
    void PopCalcDelete();                     // forgets whoever is gone, or no longer one of them
    int GetBestFriendsCnt(bool Refresh);
    void RemoveBestFriendsBlush();

private:
    void Count(int playerID);
    void AwardTrophies() const;

    Ref<CharacterStatus> countedFor_;
};
