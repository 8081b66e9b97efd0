/*
 * Runs the wait for one answer at a time, for lists and for talk alike. WaitForAnswer sets
 * ChoiceSentakusi to -1 and pauses the controls, OnSentakuPress stores an answer, and
 * CloseAnswered then ends the wait through HideSentakusi. That does not reset the camera or the
 * controls, which is left to SentakuClose. The answer can be read until the next wait begins.
 */
#include "core/choices/Choices.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatLongSetting.h"
#include "conversation/SentakuManager.h"
#include "conversation/SentakusiCommandManager.h"
#include "conversation/TalkManager.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "engine/Game.h"

namespace {

// Whoever counts the player among their friends is one of the player's.
void ReturnFriendship(CharacterStatus& player, const CharacterStatus& partner) {
    // If friendship began at 50, a partner at 70 and a player at 40 would lead to 30 more for the
    // player; a player at 50 or above gets nothing.
    const int own = player.LikingOf(partner.ID), theirs = partner.LikingOf(player.ID);
    if (theirs >= SystemManager::LikeFriend && own < SystemManager::LikeFriend)
        player.AddLike(partner.ID, theirs - own);
}

} // namespace

void Choices::Started() {
    System().controls->On("Talk", *this, &Choices::ShowTalk);
    ForgetPartner();
}

void Choices::ShowSentakusi(const std::string& title, const std::vector<std::string>& labels,
                            Object* EventChara, Object* EventObj, Sentaku sentakutype) {
    Ref(SentakuManager::Instance())->Expect(sentakutype, EventChara, EventObj);
    Ref(SentakusiCommandManager::Instance())->Show(title, labels);
    if (auto* talk = TalkManager::Instance()) talk->Close(); // or it takes the answer for its own
    WaitForAnswer();
}

void Choices::HideSentakusi() {
    if (auto* list = SentakusiCommandManager::Instance()) list->Close();
    isWaitingSentaku = false;
    Game::Instance().time.Scale = 1;
}

void Choices::ShowTalk() {
    CharacterStatus* partner = PartnerSearch::WhoCanTalk();
    if (!partner || isWaitingSentaku) return;
    ReturnFriendship(*System().m_CharacterStatus, *partner);
    const auto* matter = partner->object->Get<ChatLongSetting>();
    // A partner whose own matter takes up the chat gets no talk window, and no wait begins.
    if (matter && matter->Chat()) return;
    Ref(TalkManager::Instance())->Show(*partner);
    WaitForAnswer();
}

void Choices::WaitForAnswer() {
    isWaitingSentaku = true;
    ChoiceSentakusi = -1;
    System().controls->Pause();
}

void Choices::OnSentakuPress(int answer) {
    // An answer of 0 counts as well: it is no longer below 0, so later presses are dropped.
    if (ChoiceSentakusi < 0) ChoiceSentakusi = answer;
}

void Choices::CloseAnswered() {
    if (isWaitingSentaku && ChoiceSentakusi >= 0) HideSentakusi();
}

void Choices::SentakuClose() {
    System().cameras->CameraReset();
    System().controls->SousaCanvasActive(true);
}

void Choices::LookForPartner() {
    if (!System().m_CharacterStatus) return;
    // The partner must not change while a question is open, but the search for the fallen goes on.
    if (!isWaitingSentaku) search_.LookForTalker();
    search_.LookForFallen();
}
