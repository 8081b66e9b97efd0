/*
 * Runs a teacher's writing job, one step with each call. isPatroled counts the pieces: below zero
 * the teacher first turns to the board, then each call that finds the chalk idle starts the next
 * piece, and after the last the job loops or the teacher turns to the class. HaveWritten does
 * without these steps and shows the whole job at once.
 */
#include "npc/teaching/Itagaki.h"

#include "actions/Sit.h"
#include "core/SystemManager.h"
#include "kit/characters/ik/LookAtIK.h"
#include "npc/CharacterAI.h"
#include "npc/actions/Steps.h"
#include "npc/school/InClass.h"
#include "npc/teaching/BoardWriting.h"
#include "npc/teaching/Lessons.h"
#include "npc/timetable/NextMove.h"
#include "world/SchoolItagakiManager.h"

namespace {

BoardWriting& ChalkOf(Object& teacher) {
    auto* chalk = teacher.Get<BoardWriting>();
    return chalk ? *chalk : teacher.Add<BoardWriting>();
}

void TurnToBoard(CharacterAI& ai) {
    if (ai.m_Sit) ai.m_Sit->StopAbility();
    if (ai.m_HeadLookAt) ai.m_HeadLookAt->SetEnabled(false);
    ai.isPatroled = 0;
}

// Beside the first lesson's pieces hang those of the others: "Itagaki_Eigo_1_3" is the third's.
Ref<Object> Todays(const Ref<Object>& piece) {
    if (!piece || !SystemManager::Instance()) return piece;
    // A lesson without a piece of its own falls back on the one that the job names.
    Object* other = piece->Parent()->Child(piece->name + "_" + std::to_string(Lessons::Today()));
    return other ? Ref<Object>(other) : piece;
}

void WriteNextPiece(CharacterAI& ai) {
    // The count goes up before the checks, so a missing lectern or piece is passed over and not
    // tried forever.
    const auto next = size_t(ai.isPatroled++);
    const Ref<Object> lectern = ai.PatrolPoint[next];
    const Ref<Object> piece =
        next < ai.SceneObjects.size() ? Todays(ai.SceneObjects[next]) : nullptr;
    if (!lectern || !piece) return;
    if (!ai.LoopControl) SayLine(ai, next);
    // Just the first piece wipes, so that the later ones join it on the board.
    if (next == 0) SchoolItagakiManager::WipeAround(*piece);
    if (auto* boards = SchoolItagakiManager::Instance()) boards->MoveTo(*lectern, *piece);
    if (ai.LoopControl) // nobody looks
        piece->SetActive(true);
    else
        ChalkOf(*ai.object).Write(*piece, lectern->Position().y);
}

// Whoever the player has become in the middle of the lesson takes part in it from now on.
void CountPlayerIn(const Object& teacher) {
    const auto* system = SystemManager::Instance();
    auto* sit = system && system->m_Character ? system->m_Character->Get<Sit>() : nullptr;
    if (sit && sit->SatOnFlag && IsInClassOf(teacher, sit->object->Position()))
        sit->isPlayersChoice = true;
}

void TurnToClass(CharacterAI& ai) {
    CountPlayerIn(*ai.object);
    ai.PatrolEnd = ai.MoveComplite = true;
    ai.Patrol = false;
    ai.StopMove();
    ai.CheckComplite();
}

} // namespace

void Itagaki(CharacterAI& ai) {
    BoardWriting& chalk = ChalkOf(*ai.object);
    // A chalk that is still busy would hold up the next piece, which in this case needs no
    // writing.
    if (ai.LoopControl) chalk.StopAbility(true);
    if (!ai.Patrol || chalk.m_Active) return;
    if (ai.isPatroled < 0) TurnToBoard(ai);
    // TurnToBoard has set the count to 0 by now; a negative one would become huge here and count
    // as past the last piece.
    if (size_t(ai.isPatroled) < ai.PatrolPoint.size()) return WriteNextPiece(ai);
    if (ai.PatrolLoop && !ai.PatrolPoint.empty()) return ai.ResetPatrol();
    TurnToClass(ai);
}

void HaveWritten(const NextMove& job) {
    auto* boards = SchoolItagakiManager::Instance();
    if (!boards || job.PatrolPoint.empty() || job.SceneObjects.empty()) return;
    SchoolItagakiManager::WipeAround(*job.SceneObjects.front());
    for (const Ref<Object>& piece : job.SceneObjects) {
        boards->MoveTo(*job.PatrolPoint.front(), *piece);
        Todays(piece)->SetActive(true);
    }
}
