/*
 * Runs the days of the school's people: it hands out timetables, sends everybody into the entry
 * that is due or puts them away at home, hides pupils according to the setting, and pays out
 * money. The start of the game and a changed setting both lead through the same steps, which first
 * give the day, then free the character from what it was doing, and then bring it out or leave it
 * at home. A pupil's class and seat are worked out from the ID alone, which fills one class after
 * the other. The setting is compared in every frame; a new weekday and a clock jump arrive as
 * named calls.
 */
#include "npc/school/StudentManager.h"

#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "creator/CharaLook.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/Steps.h"
#include "npc/homes/Threshold.h"
#include "npc/school/OwnClothes.h"
#include "npc/timetable/CharacterAI_Set.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/settings/SettingManager.h"

namespace {

constexpr float kBetweenLooks = 1, kBetweenWeapons = 1; // seconds: nobody leaves in a heap

constexpr float kOversleeps = 600; // seconds of the clock

constexpr int kAllowance = 500, kAllowanceCap = 50'000;
constexpr int kWages = 1'000, kSalary = 5'000, kWagesCap = 100'000;

// No entry leads home after midnight.
bool IsOutLate(const CharacterAI& who) {
    const double now = System().clock->GameTime();
    const bool lies = who.m_Sleep && who.m_Sleep->m_Active;
    // The night lies at both ends of the day: before the own waking time, and from the last call
    // on. Whoever lies in bed is not out.
    return !lies && (now < who.WakeupTime || now >= CharacterAI_Time::kLastCall);
}

int Setting() { return int(SettingManager::Chosen().NumberOfStudents); }

void AddMoney(const Ref<Object>& who, int amount, int cap) {
    if (who) who->Get<CharacterStatus>()->AddMoney(amount, cap);
}

} // namespace

// The strings have to match the names under which these events are sent.
const std::vector<NamedCall> StudentManager::kCalls = {
    {"WeekdayChanged", &StudentManager::MoneyRecovery}, {"ClockJumped", &StudentManager::WakeAll}};

void StudentManager::Started() {
    // Noted before the first frame, so that Frame does not take the setting for a changed one and
    // call everybody again.
    shownFor_ = Setting();
    CallToSchool();
    Every(kBetweenLooks, kBetweenLooks, &StudentManager::WakeNext);
    Every(kBetweenWeapons, kBetweenWeapons, &StudentManager::AwaitWeapons);
}

void StudentManager::Frame() {
    if (Setting() != shownFor_) SetNumberOfStudents();
}

// All at once, before the first picture: nobody appears before the player's eyes.
void StudentManager::CallToSchool() {
    for (SchoolClass& schoolClass : Classes)
        for (Pupil& pupil : schoolClass.pupils)
            if (pupil.object) Call(pupil);
    // Those whom one can play get their day as well, except the one being played now and any
    // without a timetable.
    for (const Ref<Object>& played : System().ChangeCharacter)
        if (played && played != System().m_Character && played->Get<CharacterAI_Time>())
            BeginDay(*played);
}

void StudentManager::GoOnWithDay(CharacterAI& played) {
    if (!played.m_CharacterAI_Time || !played.IsAlive() || WaitsForPlayer(played)) return;
    // Where it sits, lies, or is in the saddle.
    const bool stays = !HasFreeHands(*played.object) && !IsOutLate(played);
    LeaveWork(played, !stays);
    GiveDay(played);
    if (played.DefendHuman) Dismount(played); // off seats and beds it gets with its leader
    // With a leader they go back to work even if they were seated, as they have just been taken
    // off the seat.
    if (!stays || played.DefendHuman) return ReturnToWork(played);
    // Only those who keep their place get here: they have the new day, but do not move and their
    // timetable rests.
    played.ChangeMoveMode(MoveMode::None);
    played.SkipStart = false;
    played.m_CharacterAI_Time->Rest();
}

// Does nothing unless it is a playable character that is not being played, led or interrupted, so
// it can be called for anybody.
void StudentManager::GoOnIfLeft(const Object& who) {
    auto* mind = who.Get<CharacterAI>();
    if (!mind || !Instance() || mind->IsPlayed() || mind->DefendHuman || IsInterrupted(*mind))
        return;
    const CharacterStatus* status = mind->m_CharacterStatus.Get();
    if (status && PlayedNumber(status->ID)) Instance()->GoOnWithDay(*mind);
}

void StudentManager::Call(Pupil& pupil) {
    // Set for hidden pupils too: SetNumberOfStudents passes over those without it, and they could
    // not come back when the setting changes.
    pupil.isAtSchool = true;
    if (ShouldVisibleStudent(pupil)) BeginDay(*pupil.object);
}

std::vector<Object*> StudentManager::Pupils() const {
    std::vector<Object*> all;
    for (const SchoolClass& schoolClass : Classes)
        for (const Pupil& pupil : schoolClass.pupils)
            if (pupil.object) all.push_back(pupil.object.Get());
    return all;
}

// A higher setting hides more: a pupil with hiddenFrom 2 is shown at 0 and 1, and hidden from 2
// on.
bool StudentManager::ShouldVisibleStudent(const Pupil& pupil) {
    return pupil.object && pupil.hiddenFrom > Setting();
}

// True also for a seat whose pupil has no object. Playable ones are never on leave, nor is an ID
// outside the classes.
bool StudentManager::IsOnLeave(int ID) const {
    const auto place = PlaceOf(ID);
    return place && !PlayedNumber(ID) &&
           !ShouldVisibleStudent(Classes[place->schoolClass].pupils[place->seat]);
}

// Somebody who is no pupil is not hidden by the setting, hence false.
bool StudentManager::IsHidden(const Object& who) const {
    for (const SchoolClass& schoolClass : Classes)
        for (const Pupil& pupil : schoolClass.pupils)
            if (pupil.object.Get() == &who) return !ShouldVisibleStudent(pupil);
    return false;
}

// Who is hidden keeps their day, and is back in it later; who lies there goes on lying.
void StudentManager::SetNumberOfStudents() {
    shownFor_ = Setting();
    WakeAll();
    for (SchoolClass& schoolClass : Classes)
        for (Pupil& pupil : schoolClass.pupils) {
            if (!pupil.object || !pupil.isAtSchool) continue;
            const bool isShown = ShouldVisibleStudent(pupil);
            const auto& ai = *pupil.object->Get<CharacterAI>();
            // Somebody put away at home is inactive as well, but for another reason. isSleepDiss
            // tells the two apart, so a new setting does not pull sleepers out of bed.
            const bool comesBack = isShown && !pupil.object->IsOwnActive() && !ai.isSleepDiss;
            // Whoever returns alive begins the day afresh, and one who is not alive is just shown
            // again. Hidden ones are switched off, and those already in view are not touched.
            if (comesBack && ai.IsAlive())
                BeginDay(*pupil.object);
            else if (comesBack || !isShown)
                pupil.object->SetActive(comesBack);
        }
}

int StudentManager::HowManyStudent() const {
    int count = 0;
    for (const SchoolClass& schoolClass : Classes)
        for (const Pupil& pupil : schoolClass.pupils) count += ShouldVisibleStudent(pupil);
    return count;
}

// IDs count from 1: with 20 pupils to a class, 43 becomes 42, which is class 2 and seat 2, both
// counted from 0.
std::optional<StudentManager::Place> StudentManager::PlaceOf(int ID) {
    const size_t number = size_t(ID) - 1; // of 0 and less, a huge one
    const Place place{number / kPupils, number % kPupils};
    return place.schoolClass < kClasses ? std::optional(place) : std::nullopt;
}

// Grade in the tens, room in the ones, with two classes to a grade: class index 3 gives 22.
// Without a place it is -1.
int StudentManager::GetClassroomFromID(int ID) {
    const auto place = PlaceOf(ID);
    return place ? int(10 * (place->schoolClass / 2 + 1) + place->schoolClass % 2 + 1) : -1;
}

// 22 becomes "2-2"; a number such as 13 or -1, with no such grade or room, gives an empty text.
std::string StudentManager::GetClassroomStringFromClassNum(int classRoom) {
    const int grade = classRoom / 10, room = classRoom % 10;
    if (grade < 1 || grade > 3 || room < 1 || room > 2) return "";
    return std::to_string(grade) + "-" + std::to_string(room);
}

std::vector<NextMove> StudentManager::GetAI_School(const CharacterStatus& pupil) const {
    const auto place = PlaceOf(pupil.ID);
    if (!place) return {};
    const SchoolClass& its = Classes[place->schoolClass];
    const Ref<CharacterAI_Set>& today = its.AISet[size_t(System().clock->week())];
    std::vector<NextMove> day = today->GetNextMove(pupil);
    if (today->object->name.find("Yuenchi") != std::string::npos) return day; // no school
    // The way to school goes in front of the day's own entries, so that the list begins with it.
    std::vector<NextMove> all = its.GotoSchoolAI->GetNextMove(pupil);
    std::ranges::move(day, std::back_inserter(all));
    return all;
}

std::vector<NextMove> StudentManager::GetAI_Club(const CharacterStatus& pupil) const {
    const Ref<CharacterAI_Set>& club = AISet_Club[size_t(pupil.JoinedClub)];
    // A club without a set of its own falls back to the way home, the same as for whoever has no
    // club.
    return (club ? club : AISet_AfterSchool_GotoHome)->GetNextMove(pupil);
}

bool StudentManager::IsInClub(const CharacterStatus& pupil) {
    return pupil.JoinedClub != CharacterRecord::Club::None;
}

void StudentManager::GiveDay(CharacterAI& who) {
    auto* time = who.object->Get<CharacterAI_Time>();
    const auto& status = *who.object->Get<CharacterStatus>();
    if (!time) return;
    const auto place = PlaceOf(status.ID);
    // Those without a seat in a class begin the day of their own component, and their waking time
    // stays as it is.
    if (!place) return time->BeginDay();
    const SchoolClass& its = Classes[place->schoolClass];
    // Pupils wake when the first entry of the way to school begins, also on days whose timetable
    // leaves that way out.
    who.WakeupTime = its.GotoSchoolAI->GetBeginTime(0).Getfloat();
    time->SetNextMove(GetAI_School(status));
}

// Whoever oversleeps, or the clock's jump, is where the hour wants them.
void StudentManager::BeginDay(Object& who) {
    auto& mind = *who.Get<CharacterAI>();
    who.SetActive(true);
    if (!who.IsActive()) return; // its whole group is hidden, and has its morning later
    GiveDay(mind);
    // The new day has been given already, but followers and those who wait do not enter it yet;
    // nor are they dressed for school.
    if (mind.DefendHuman || WaitsForPlayer(mind)) return; // until they say goodbye
    LeaveWork(mind);
    if (GetClassroomFromID(mind.m_CharacterStatus->ID) > 0) GetReadyForSchool(mind);
    if (auto* time = who.Get<CharacterAI_Time>()) {
        mind.SkipStart = false;
        // With waking at 7:00, a day begun at 7:05 passes false and one begun from 7:10 on passes
        // true.
        time->Next(System().clock->GameTime() >= mind.WakeupTime + kOversleeps, false);
    }
    // Read after Next, which moves the timetable on. If that leads home, they are put away there
    // instead of stepping out of the door.
    if (mind.isMoveMode != MoveMode::GotoHome)
        Threshold::ComeOut(mind);
    else
        StayAtHome(mind);
}

// The flag marks them as asleep at home rather than hidden by the setting, and the entry lets them
// be woken later. CallFriend has to undo all three steps.
void StudentManager::StayAtHome(CharacterAI& who) {
    who.isSleepDiss = true;
    AddWakeUpObj(who);
    who.object->SetActive(false);
}

// Runs whenever the weekday changes. Pupils hidden by the setting are paid too, as Pupils() asks
// only whether there is an object.
void StudentManager::MoneyRecovery() {
    for (Object* pupil : Pupils()) AddMoney(pupil, kAllowance, kAllowanceCap);
    for (const auto* people : {&Teachers, &Clerks, &Polices, &MobOthers})
        for (const Ref<Object>& who : *people) AddMoney(who, kWages, kWagesCap);
    for (const Ref<Object>& who : MobResources) AddMoney(who, kSalary, kWagesCap);
    constexpr size_t rich = 5, trader = 11; // father and son
    // Both come on top of what the loops have paid: 5,500 in all for the pupil and 6,000 for the
    // clerk, where the caps leave room. They are found by their position, so reordering the lists
    // would pay somebody else. With fewer than 12 clerks nobody gets the second sum.
    AddMoney(Classes[0].pupils[rich].object, kSalary, kWagesCap);
    AddMoney(trader < Clerks.size() ? Clerks[trader] : nullptr, kSalary, kWagesCap);
}
