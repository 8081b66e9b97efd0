/*
 * Turns what people do at an hour into sentences such as "sits in class at 09", kept by name, and
 * tells which of them are missing beside another morning. NoteCompany and then Look fill it from a
 * town; Text and the constructor carry it from one process to another, a line for each person with
 * tabs between. FaultsBeside compares whole sentences and leaves out what IsExcused allows, so
 * words and hour have to be made in the same way on both sides.
 */
#include "Morning.h"
#include "PlayedTown.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/MobPeopleManager.h"
#include "npc/following/Following.h"
#include "npc/school/ChairManager.h"
#include "npc/school/StudentManager.h"

#include <algorithm>
#include <sstream>

namespace {

using Doings = std::set<std::string>;

bool IsOfOwnSize(const CharacterStatus& who) {
    constexpr float kSame = 0.01f;
    return !who.isBig && !who.isSmall &&
           std::abs(who.object->WorldScale().y - who.OriginalSize) < kSame;
}

// Only a seat to which ChairManager gives a room counts; one can sit elsewhere without being in
// class.
bool SitsInLesson(const CharacterAI& who) {
    const SitObject* seat = who.m_Sit && who.m_Sit->isSat ? who.m_Sit->m_SitObject.Get() : nullptr;
    return seat && ChairManager::Instance()->RoomOf(*seat) != Room::None;
}

bool IsCarried(const Object& who) {
    // Begins at the parent, so that their own status is not taken for somebody who carries them.
    // Who it is does not matter.
    const Object* above = who.Parent();
    return above && above->GetAbove<CharacterStatus>(Among::All);
}

bool IsWithPlayer(const CharacterAI& who) {
    return who.IsPlayed() || IsFollowing(who) || who.isHoldHands || IsCarried(*who.object);
}

template <class List> bool IsAmong(const List& list, const Object& who) {
    return std::ranges::any_of(list, [&](const Ref<Object>& each) { return each == &who; });
}

bool IsAtPost(const Object& who) {
    constexpr float kPost = 8; // metres
    // Whoever has no post is never at it.
    const Object* post = who.Get<CharacterStatus>()->DefaultPoint.Get();
    return post && Distance(post->Position(), who.Position()) < kPost;
}

constexpr const char *kWithPlayer = "is with the player", *kOwnSize = "has their own size",
                     *kJob = "is about ";

// "Tue 09:40" would give " at 09".
std::string HourOf(const PlayedTown& town) { return " at " + town.game.clock.Text().substr(4, 2); }
// Takes the last " at ", as an outfit or a job may have one too. Without any, substr would throw.
std::string HourIn(const std::string& doing) { return doing.substr(doing.rfind(" at ")); }

// Whoever is with the player comes late, but as large as ever.
bool IsExcused(const std::string& doing, const Doings& company) {
    // The hour has to be the same: being with the player at 08 excuses a missing lesson at 08, but
    // not one at 09. The sentence about being with the player excuses itself, so it is never
    // missed.
    return doing.starts_with(kJob) ||
           (!doing.starts_with(kOwnSize) && company.contains(kWithPlayer + HourIn(doing)));
}

Doings DoingsOf(const CharacterAI& who) {
    const Object& object = *who.object;
    Doings doings;
    const auto add = [&](bool isSo, const std::string& words) {
        if (isSo) doings.insert(words);
    };
    // Whoever is carried has the size that suits a giant's arms.
    add(IsOfOwnSize(*who.m_CharacterStatus) || who.IsPlayed() || IsCarried(object), kOwnSize);
    add(IsWithPlayer(who), kWithPlayer);
    // Of those who are not active just these two are told, so a wrong size is noticed even then.
    if (!object.IsActive()) return doings;
    const auto* looks = object.Get<Looks>();
    add(true, "is there");
    add(true, kJob + who.AItitle);
    // The words are put together even if they are not added, so looks has to be tested here again.
    add(looks, "wears " + (looks ? looks->Shown.outfit : ""));
    add(SitsInLesson(who), "sits in class");
    add(IsAmong(StudentManager::Instance()->Clerks, object) && IsAtPost(object), "keeps the shop");
    return doings;
}

} // namespace

void Morning::NoteCompany(const PlayedTown& town) {
    // Whoever is let go between this and Look is still excused, as long as both fall into the same
    // hour.
    for (const CharacterAI* who : town.game.world.FindAll<CharacterAI>())
        if (IsWithPlayer(*who)) people_[who->object->name].insert(kWithPlayer + HourOf(town));
}

void Morning::Look(const PlayedTown& town) {
    // The crowd is left out, so nobody misses what it does or wears.
    for (const CharacterAI* who : town.game.world.FindAll<CharacterAI>(Among::All))
        if (who->m_CharacterStatus && !IsAmong(MobPeopleManager::Instance()->Mobs, *who->object))
            for (const std::string& doing : DoingsOf(*who))
                people_[who->object->name].insert(doing + HourOf(town));
}

Morning::Morning(const std::string& text) {
    std::string line, name, doing;
    for (std::istringstream lines(text); std::getline(lines, line);) {
        std::istringstream words(line);
        // A line without a tab is not about a person, so whatever else the copy has printed is
        // passed over.
        if (line.find('\t') == line.npos || !std::getline(words, name, '\t')) continue;
        while (std::getline(words, doing, '\t')) people_[name].insert(doing);
    }
}

std::string Morning::Text() const {
    std::string text;
    for (const auto& [name, doings] : people_) {
        text += name;
        for (const std::string& doing : doings) text += '\t' + doing;
        text += '\n';
    }
    return text;
}

std::vector<std::string> Morning::FaultsBeside(const Morning& usual) const {
    std::vector<std::string> faults;
    for (const auto& [name, then] : usual.people_) {
        const auto found = people_.find(name);
        // Somebody who is not found does nothing, which ends in "is away" below.
        const Doings now = found == people_.end() ? Doings() : found->second;
        std::string missing, instead;
        // Being with the player on either of the two mornings is an excuse.
        for (const std::string& doing : then)
            if (!now.contains(doing) && !IsExcused(doing, then) && !IsExcused(doing, now))
                missing += " no longer " + doing + ",";
        // What is new only explains what is missing. By itself it is no fault, and neither is a
        // person whom the usual morning does not have.
        for (const std::string& doing : now)
            if (!then.contains(doing)) instead += " " + doing + ",";
        if (!missing.empty())
            faults.push_back(name + missing + " but" + (instead.empty() ? " is away" : instead));
    }
    return faults;
}
