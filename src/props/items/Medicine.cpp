/*
 * Runs the special effect of a drink on a drinker who has a CharacterAI, by looking the drink up
 * in a small table. Drinks without a row, and drinkers without that component, are passed over.
 */
#include "props/items/Medicine.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Confusion.h"
#include "npc/moods/Moods.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kUntilDizzy = 0.5f; // seconds

void Confuse(CharacterAI& ai) { Confusion::StartInvoke(*ai.object, kUntilDizzy); }

void MakeFriends(CharacterAI& ai) {
    // The player's own character gets no change of liking, only a line to say if there is a chat;
    // the smile comes in both cases.
    if (!ai.IsPlayed())
        LikeUpInstant(ai);
    else if (ai.m_chatEvent)
        ai.m_chatEvent->Chat(Localize::FindChat("我爱我自己!!"), 4);
    ai.m_CharacterStatus->SetShapeSmile();
}

constexpr struct {
    PropType drink;
    void (*work)(CharacterAI&);
} kEffects[] = {{PropType::ConfusionMedicine, Confuse}, {PropType::FriendshipDrink, MakeFriends}};

} // namespace

void TakeEffect(Object& drinker, PropType drink) {
    auto* mind = drinker.Get<CharacterAI>();
    for (const auto& [medicine, work] : kEffects)
        if (mind && medicine == drink) work(*mind);
}
