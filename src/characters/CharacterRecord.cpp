/*
 * Repairs a record read from outside and copies one record over another. Mend goes through the
 * fields, replacing or clamping what is out of range. TakeOver assigns everything at once, then
 * settles the ID and joins the lists of feelings and items.
 */
#include "characters/CharacterRecord.h"

#include "core/SystemManager.h"
#include "math/Kinds.h"
#include "npc/school/StudentManager.h"

namespace {

constexpr int kMostPoints = 999'999'999; // of health, shield and magic

// The test is a negated "inside" because comparisons with NaN are false; value < least || value >
// most would let NaN through.
template <class T> void KeepWithin(T& value, T least, T most, T otherwise) {
    if (!(value >= least && value <= most)) value = otherwise; // not a number, either
}

template <class E> void KeepKnown(E& kind, E otherwise) {
    if (!IsKnown(kind)) kind = otherwise;
}

} // namespace

void CharacterRecord::Mend(const CharacterRecord& otherwise) {
    KeepWithin(Sex, 0, 1, otherwise.Sex);
    KeepKnown(isPersonality, otherwise.isPersonality);
    KeepKnown(JoinedClub, otherwise.JoinedClub);
    // A positive number without a classroom name is worked out again from the ID; a negative
    // answer becomes 0.
    if (ClassRoom > 0 && StudentManager::GetClassroomStringFromClassNum(ClassRoom).empty())
        ClassRoom = std::max(StudentManager::GetClassroomFromID(ID), 0);
    KeepKnown(Event_EatType, otherwise.Event_EatType);
    KeepWithin(Age, 0, 9999, otherwise.Age);
    KeepWithin(Stature, 1.f, 1000.f, otherwise.Stature);
    for (float CharacterRecord::*strength :
         {&CharacterRecord::ArmStrength, &CharacterRecord::LegStrength,
          &CharacterRecord::Intelligence})
        KeepWithin(this->*strength, -kMostStrength, kMostStrength, otherwise.*strength);
    for (int CharacterRecord::*points :
         {&CharacterRecord::HPMax, &CharacterRecord::HP, &CharacterRecord::SieldMax,
          &CharacterRecord::Sield, &CharacterRecord::MPMax, &CharacterRecord::MP})
        KeepWithin(this->*points, 0, kMostPoints, otherwise.*points);
    if (WantEat.size() > kLongestText) WantEat = otherwise.WantEat;
    Money = std::clamp(Money, -kMostMoney, kMostMoney);
    Hungry = std::clamp(Hungry, 0, 100);
    isMood = std::clamp(isMood, -kMostMood, kMostMood);
    // Resized first, so that the loop also bounds entries that are new. 1500 becomes 999, -1500
    // becomes -999.
    Likability->resize(SystemManager::MaxCharacter);
    for (int16_t& each : Likability)
        each = std::clamp(each, int16_t(-kMostLikability), int16_t(kMostLikability));
}

int CharacterRecord::LikingOf(int id) const {
    return id >= 0 && id != ID && size_t(id) < Likability.size() ? Likability[size_t(id)] : 0;
}

void CharacterRecord::TakeOver(const CharacterRecord& other, bool alsoNobody) {
    const int own = ID;
    *this = other;
    // The assignment has just overwritten ID, hence the copy in own: 12 taking over from -1 stays
    // 12 unless alsoNobody is set.
    if (other.ID == kNobody && !alsoNobody) ID = own;
    // Only a list with room for everybody is shared; a shorter one is lengthened on this side
    // instead.
    if (other.Likability.size() >= SystemManager::MaxCharacter)
        Likability.ShareWith(other.Likability);
    else
        Likability->resize(SystemManager::MaxCharacter);
    items.ShareWith(other.items);
}
