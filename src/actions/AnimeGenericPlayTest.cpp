/*
 * Has the character's controller play the named state or ability at the start and at each request.
 */
#include "actions/AnimeGenericPlayTest.h"

#include "actions/RigidbodyCharacterController.h"

void AnimeGenericPlayTest::Started() {
    m_RigidbodyCC = object->Get<RigidbodyCharacterController>();
    Play();
}

void AnimeGenericPlayTest::Frame() {
    // The exchange clears the request, so it plays once.
    if (std::exchange(ReplayON, false)) Play();
}

void AnimeGenericPlayTest::Play() {
    if (!m_RigidbodyCC) return;
    if (GenericAnime)
        m_RigidbodyCC->TryStartGenericAnime(GenericName, GenericName, true, false, false, false);
    else
        m_RigidbodyCC->TryStartGeneric(GenericName);
}
