/*
 * Sends those who see a knock-out to the one on the ground. LookAfter chooses the helpers, and
 * Give puts a FirstAid on each, interrupts its day and sets its route to the patient. From then on
 * Frame watches distance and time until Ask stops the helper and speaks the words, and End hands
 * the day back a few seconds later. patient_ ties it together: while it is set, the interruption
 * is kept and no second patient is taken.
 */
#include "npc/fights/FirstAid.h"

#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Bystanders.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr float kBeside = 1.3f;            // metres
constexpr float kLongest = 10, kStays = 5; // seconds
constexpr float kHeard = 10;               // metres
constexpr const char *kTeachers = "みんな落ち着いて。大丈夫、立てるかな？",
                     *kFriends = "大丈夫！？しっかりして！",
                     *kOthers = "誰か、お医者さんを呼んで！";

} // namespace

const std::vector<NamedCall> FirstAid::kCalls = {{"HoursPass", &FirstAid::End}};

void LookAfter(Object& fallen) {
    const std::vector<CharacterAI*> seeing = WhoSees(fallen);
    const auto* status = fallen.Get<CharacterStatus>();
    const auto isFriend = [&](const CharacterAI* each) {
        // An ID below zero belongs to nobody who could be liked, so such a patient has no friends
        // here.
        return status && status->ID >= 0 &&
               each->m_CharacterStatus->LikingOf(status->ID) >= SystemManager::LikeFriend;
    };
    const auto teacher = std::ranges::find_if(
        seeing, [](const CharacterAI* each) { return IsTeacher(*each->object); });
    const auto mate = std::ranges::find_if(seeing, isFriend);
    if (teacher != seeing.end()) FirstAid::Give(*(*teacher)->object, fallen, kTeachers);
    // If the first friend found is the teacher, the teacher alone goes; no second friend is looked
    // for.
    if (mate != seeing.end() && mate != teacher) FirstAid::Give(*(*mate)->object, fallen, kFriends);
    if (teacher == seeing.end() && mate == seeing.end() && !seeing.empty())
        Talker::Of(*seeing.front()->object).Tell(fallen, Localize::FindChat(kOthers), kHeard);
}

void FirstAid::Give(Object& helper, Object& patient, const char* words) {
    auto* aid = helper.Get<FirstAid>();
    if (aid && aid->patient_) return; // has its hands full
    if (!aid) aid = &helper.Add<FirstAid>();
    // The hips are the goal as long as there is a ragdoll; without one the patient's own position
    // has to do.
    const auto* ragdoll = patient.Get<RagdollGenerater>();
    Object* hips = ragdoll ? ragdoll->GetHipTrm() : nullptr;
    // Keeps answers by patient_, so it is set before Interrupt is handed this component.
    aid->patient_ = patient;
    aid->words_ = words;
    aid->seconds_ = 0;
    aid->SetEnabled(true);
    auto& mind = *helper.Get<CharacterAI>();
    Interrupt(mind, MoveMode::Goto, aid);
    mind.SetRoute(hips ? *hips : patient);
    mind.isPatrolMode = PatrolMode::NavMesh;
    mind.Patrol = true;
}

void FirstAid::Frame() {
    // Ask has already set End to come. Without this the helper, still beside the patient, would
    // ask again every frame.
    if (IsWaiting(&FirstAid::End)) return;
    if (!patient_ || !object->Get<CharacterAI>()->IsAlive()) return End();
    seconds_ += Game::Instance().time.Delta;
    const auto* ragdoll = patient_->Get<RagdollGenerater>();
    const Object* hips = ragdoll ? ragdoll->GetHipTrm() : nullptr;
    const Vec3 at = (hips ? *hips : *patient_).Position();
    // After ten seconds it asks from wherever it has got to, so a blocked way cannot hold it for
    // good.
    if (Length(Level(at - object->Position())) < kBeside || seconds_ > kLongest) Ask();
}

void FirstAid::Ask() {
    auto& mind = *object->Get<CharacterAI>();
    mind.Patrol = false;
    mind.NavMeshOFF();
    mind.StopMove();
    Talker::Of(*object).Face(*patient_);
    mind.m_chatEvent->Chat(Localize::FindChat(words_), kHeard);
    After(kStays, &FirstAid::End);
}

void FirstAid::End() {
    // Drops the End that Ask has set, in case "HoursPass" or Destroyed comes first. patient_ is
    // emptied before GoOn, so that Keeps no longer holds on to the interruption.
    CancelAll();
    patient_ = nullptr;
    SetEnabled(false);
    if (auto* mind = object->Get<CharacterAI>()) GoOn(*mind, this);
}
