/*
 * Changes the clothes of people who walk through: they put on ClothType or, with ResetCloth set,
 * leave it here. Those who are serving near their own post are passed over.
 */
#include "characters/clothes/ChangeClothMobTrigger.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"
#include "npc/school/OwnClothes.h"

namespace {

bool WorksHere(const CharacterAI& who) {
    constexpr float kFromPost = 12; // metres
    const Object* post = who.m_CharacterStatus->DefaultPoint.Get();
    // Somebody without a post, or 12 metres or more away from it, changes like the rest.
    return who.m_chatEvent && who.m_chatEvent->IsServing() && post &&
           Distance(post->Position(), who.object->Position()) < kFromPost;
}

} // namespace

void ChangeClothMobTrigger::TriggerEnter(Collider& other) {
    auto* mind = PasserBy<CharacterAI>(other);
    if (!mind || WorksHere(*mind)) return;
    if (ResetCloth)
        LeaveClothesHere(*mind);
    else
        WearHere(*mind, ClothType);
}
