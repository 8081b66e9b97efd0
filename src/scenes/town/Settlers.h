// Everybody who lives and works in the town. The cast of events comes with the events.
#pragma once

#include <chrono>
#include <vector>

class Object;
struct CastMember;
struct TownSite;

// Its doorstep, its post and its seat in class, if it has any.
void GiveHome(const TownSite& site, Object& person, const CastMember& who);
// Its timetable, if it has one.
void GiveDay(const TownSite& site, Object& person, const CastMember& who);

// Whose place the town lacks stays away.
void CheckPlaces(const TownSite& site);

// Puts them in their places, some at a time.
class Settlers {
public:
    explicit Settlers(const TownSite& site);
    bool AreComing() const { return !waiting_.empty(); }
    void Settle(std::chrono::milliseconds longest); // one at least

private:
    void SettleOne();

    const TownSite& site_;
    std::vector<const CastMember*> waiting_;
};
