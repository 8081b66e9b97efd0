// The school and the town's people by their places in it: classes, teachers, clerks. It leads each
// class to school, and wakes in the morning who has gone home.
//   for (const Pupil& pupil : StudentManager::Instance()->Classes[2].pupils) ...
#pragma once

#include "core/Manager.h"
#include "npc/timetable/NextMove.h"

#include <optional>

class CharacterAI;
class CharacterAI_Set;
class CharacterStatus;

class StudentManager : public ManagerOf<StudentManager> {
public:
    static constexpr size_t kClasses = 6, kPupils = 16; // of the school, and of a class

    struct Pupil {
        Ref<Object> object;      // none: is on leave, or played
        int hiddenFrom = 0;      // the number-of-students setting
        bool isAtSchool = false; // has got a timetable
    };
    struct SchoolClass {
        std::array<Pupil, kPupils> pupils;
        std::array<Ref<CharacterAI_Set>, 7> AISet; // by weekday
        Ref<CharacterAI_Set> GotoSchoolAI;         // the way there
    };
    std::array<SchoolClass, kClasses> Classes; // 1-1, 1-2, 2-1 ... 3-2
    std::array<Ref<CharacterAI_Set>, 16> AISet_Club;
    Ref<CharacterAI_Set> AISet_AfterSchool_GotoHome; // of those whose club has none
    std::vector<Ref<Object>> Teachers, Clerks, Polices, MobOthers, MobResources;

    // Where a pupil sits, which the number says: 33 has the first seat of class 2-1.
    struct Place {
        size_t schoolClass = 0, seat = 0; // of Classes, and of its pupils
    };
    static std::optional<Place> PlaceOf(int ID); // none: is no pupil

    // What they do today. Of a school day, the way there is part.
    std::vector<NextMove> GetAI_School(const CharacterStatus& pupil) const;
    std::vector<NextMove> GetAI_Club(const CharacterStatus& pupil) const;
    static bool IsInClub(const CharacterStatus& pupil);

    std::vector<Object*> Pupils() const;                              // of all classes
    static bool ShouldVisibleStudent(const Pupil& pupil);             // as the player has chosen
    bool IsOnLeave(int ID) const;                                     // a pupil who is not shown
    int HowManyStudent() const;                                       // the setting leaves
    static int GetClassroomFromID(int ID);                            // 11 to 32; -1 for others
    static std::string GetClassroomStringFromClassNum(int classRoom); // "2-1"

    // Somebody who has gone home comes back in the morning; whoever is awake has a new day, too.
    void AddWakeUpObj(CharacterAI& who);
    void RemoveWakeUpObj(const CharacterAI& who);
    void GoOnWithDay(CharacterAI& played);      // from where the player leaves it
    static void GoOnIfLeft(const Object& who);  // the same, once nothing else keeps it there
    void GreetMorning(CharacterAI& who);        // now and then
    static void AwaitMorning(CharacterAI& who); // the next one

    bool CallFriend(const CharacterStatus& who);                // false: does not answer
    static const char* WhyNoAnswer(const CharacterStatus& who); // a text's key; none: would come

    void StayAtHome(CharacterAI& who); // until the morning

    void MoneyRecovery(); // once a day

    bool WeaponShopCheck(); // shows the weapon dealer, or not; true: is there
    bool isVisibleWeaponShop() const;
    bool IsDealerToCome(int keeper) const; // the weapon dealer, by the number, and not there yet

    static const std::vector<NamedCall> kCalls;
    void Started() override;
    void Frame() override;

private:
    void CallToSchool();
    void Call(Pupil& pupil);
    void SetNumberOfStudents();
    void WakeNext();
    void WakeAll();
    void WakeUp(CharacterAI& who);
    static bool IsMorning(const CharacterAI& who);
    bool IsDue(const CharacterAI& who) const; // to wake up
    bool IsHidden(const Object& who) const;   // by the settings
    void GiveDay(CharacterAI& who);           // its timetable
    void BeginDay(Object& who);
    void AwaitWeapons();

    std::vector<Ref<CharacterAI>> wakeUp_;
    int shownFor_ = 0;
    bool knowsWeapons_ = false, knowsDealer_ = false; // the player does
};
