/*
 * Finds who is near enough to a victim to speak up, decides who is spared from blows, and says the
 * words. Whoever is able to help is gathered around the victim and sorted by distance, so the
 * first in the list speaks. The call to order in class works by place instead: both fighters must
 * stand where a lesson has a teacher, and its answer lets the fight code end the quarrel.
 */
#include "npc/fights/Bystanders.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/RigidBody.h"
#include "npc/CharacterAI.h"
#include "npc/school/InClass.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

// The second is a difference in height, which keeps people on other storeys out: somebody 5 m away
// but 3 m higher is not counted.
constexpr float kSees = 12, kFloor = 2.5f; // metres

constexpr const char *kNotTheLittleOnes = "小さい子をたたいちゃダメ！",
                     *kNotTheAnimals = "かわいそうでしょ、やめなさい！",
                     *kNotInClass = "けんかはそこまで！席にもどって。";

// Awake, with time for others, and able to speak.
bool CanHelp(const CharacterAI& ai) {
    return ai.IsAlive() && !ai.IsPlayed() && !ai.isAttacker() && ai.object->tag != "Enemy" &&
           ai.isMoveMode != MoveMode::Runaway && ai.m_chatEvent && ai.m_CharacterStatus &&
           !ai.m_CharacterStatus->isAnimal;
}

} // namespace

// Nearness alone decides; no ray is cast. The victim itself is left out.
std::vector<CharacterAI*> WhoSees(const Object& victim) {
    const Vec3 at = victim.Position();
    std::vector<CharacterAI*> seeing;
    for (CharacterAI* mind : Game::Instance().world.FindAll<CharacterAI>()) {
        const Vec3 where = mind->object->Position();
        if (mind->object != &victim && Distance(where, at) < kSees &&
            std::abs(where.y - at.y) < kFloor && CanHelp(*mind))
            seeing.push_back(mind);
    }
    std::ranges::sort(seeing, {}, [&](const CharacterAI* each) {
        return Distance(each->object->Position(), at);
    });
    return seeing;
}

bool IsTeacher(const Object& who) {
    const auto* school = StudentManager::Instance();
    return school && std::ranges::count(school->Teachers, &who, &Ref<Object>::Get);
}

bool IsSpared(const Object& who) {
    const auto* status = who.Get<CharacterStatus>();
    // The player is not spared, even with the looks of a child.
    return who.tag != "Player" && ((status && status->isAnimal) || LooksLikeChild(who));
}

// Guests of a place are figures without a mind.
const Object* SparedAbove(const Object& part) {
    const auto* status = part.GetAbove<CharacterStatus>();
    const auto* body = part.GetAbove<RigidBody>();
    // A character's status is looked for first, and a plain body after it, so that figures without
    // a status are found too.
    const Object* whole = status ? status->object.Get() : body ? body->object.Get() : nullptr;
    return whole && IsSpared(*whole) ? whole : nullptr;
}

// Neither enemies nor officers listen.
bool IsCalledToOrder(const Object& fighter, const Object& foe) {
    const auto isInClass = [](const Object& who) {
        return who.tag != "Enemy" && !IsOfficer(who) && TeacherAt(who.Position());
    };
    // This also makes sure that there is a teacher where the fighter stands, which the next line
    // relies on.
    if (!isInClass(fighter) || !isInClass(foe)) return false;
    const Object& teacher = *TeacherAt(fighter.Position());
    const auto& mind = *teacher.Get<CharacterAI>();
    if (!mind.IsAlive()) return false;
    // Asking is not without effect: the teacher speaks each time the answer is going to be yes.
    Talker::Of(*mind.object).Tell(foe, Localize::FindChat(kNotInClass), kSees);
    return true;
}

// Where nobody else is, a child says it itself, and an animal gets a kind word.
void SayStop(const Object& spared, const Object& attacker) {
    std::vector<CharacterAI*> seeing = WhoSees(spared);
    // Whoever struck may well be the nearest, and must not tell off himself.
    std::erase_if(seeing, [&](const CharacterAI* each) { return each->object == &attacker; });
    auto* own = spared.Get<CharacterAI>();
    // Animals fail this test, so for them the list stays empty and the attacker speaks.
    if (seeing.empty() && own && CanHelp(*own)) seeing.push_back(own);
    auto* voice = attacker.Get<ChatEvent>();
    if (seeing.empty() && voice) voice->Chat(Localize::FindChat("よしよし、いい子だね。"));
    if (seeing.empty()) return;
    const char* words = LooksLikeChild(spared) ? kNotTheLittleOnes : kNotTheAnimals;
    Talker::Of(*seeing.front()->object).Tell(attacker, Localize::FindChat(words), kSees);
}
