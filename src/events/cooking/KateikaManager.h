// The cooking lesson. Its anglerfish are fresher than one would wish: somebody has to beat them all
// before there is hot pot. Timetables tell when.
#pragma once

#include "core/Manager.h"

class EatTrigger;

class KateikaManager : public ManagerOf<KateikaManager> {
public:
    enum class EventName { Ankou, Fugu }; // only the first can be won

    std::vector<Ref<Object>> Ankous;
    std::vector<Ref<Object>> KnifeFork; // on the tables
    bool AnkouInstantDeath = false;     // they are laid out: nobody has beaten them
    bool AnkouClearFlag = false;        // somebody has, in this lesson

    void AnkouLifeReset();
    void AnkouCookSet();
    bool CheckClear(EventName ename); // one has been beaten
    bool IsPlayerAtWork() const;      // in the kitchen, and not all of them are
    void KnifeForkVisible(bool bl);
    static bool IsMealtimeAt(Vec3 place); // the class there eats what it has cooked

    static const std::vector<NamedCall> kCalls;
    void Started() override;

private:
    void ServePlayer();

    Ref<EatTrigger> served_;
};
