/*
 * Ties a writing animation to whoever sits at this desk. Act switches it through SetWriting, which
 * keeps writer_ in step, and Step ends it once that person no longer sits here.
 */
#include "scenes/proving/Homework.h"

#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "core/SystemManager.h"

Ref<Object> Homework::Writer() const {
    const auto* system = SystemManager::Instance();
    const auto* sit = system && system->m_Character ? system->m_Character->Get<Sit>() : nullptr;
    // The seat must hang below this very object, so sitting at another desk does not count.
    const bool isHere = sit && sit->m_Active && sit->isSat && sit->m_SitObject &&
                        sit->m_SitObject->object->IsBelow(*object);
    return isHere ? system->m_Character : nullptr;
}

void Homework::SetWriting(Object& writer, bool writes) {
    auto* controller = writer.Get<RigidbodyCharacterController>();
    if (writes)
        controller->TryStartGenericAnime("", "desk_write", true, true, false, false);
    else
        controller->TryStopGenericAnime(false);
    writer_ = writes ? &writer : nullptr;
}

void Homework::Step() {
    const Ref<Object> writer = Writer();
    if (writer_ && writer_ != writer) SetWriting(*writer_, false);
    if (writer) NoteVisit();
}
