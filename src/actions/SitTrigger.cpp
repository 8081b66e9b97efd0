/*
 * Offers its seat to the player's Sit while a place is free and no other offer stands, and on
 * leaving takes back just the offer of its own seat.
 */
#include "actions/SitTrigger.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"

void SitTrigger::Created() {
    if (!Sitobj) Sitobj = object->Get<SitObject>();
}

void SitTrigger::Stays(Object& player) {
    auto* sit = player.Get<Sit>();
    if (!sit || !Sitobj || sit->m_Active || sit->m_SitEventObject || !Sitobj->CanSit()) return;
    Sitobj->SitEventInstantON = SitEventInstant;
    sit->SetSitObject(Sitobj.Get());
}

void SitTrigger::Left(Object& player) {
    auto* sit = player.Get<Sit>();
    if (!sit || sit->m_Active || sit->m_SitEventObject != Sitobj) return;
    sit->SetSitObject(nullptr);
    if (Sitobj) Sitobj->SitEventInstantON = false;
}
