/*
 * Draws a heart bar in the top left corner and fills it each frame with the share of health that
 * the played character has left.
 */
#include "scenes/proving/HealthCard.h"

#include "core/SystemManager.h"
#include "engine/ui/Panels.h"
#include "engine/ui/Screen.h"
#include "kit/characters/Health.h"

using namespace ui;

void HealthCard::Created() {
    object->Add<Screen>([](Screen& screen) {
        screen.Build = [](Screen& its) {
            its.Canvas().Add<Bar>(Place{kTopLeft, {44, -24}, {240, 30}}, 1.f, theme.pink,
                                  Icon::Heart);
        };
    });
}

void HealthCard::Frame() {
    const auto* system = SystemManager::Instance();
    const auto* health =
        system && system->m_Character ? system->m_Character->Get<Health>() : nullptr;
    // Without a character the bar keeps its last value; a maximum of 0 would divide by zero.
    if (!health || health->m_MaxHealth <= 0) return;
    object->Get<Screen>()->Canvas().Find<Bar>("")->value =
        health->m_CurrentHealth / health->m_MaxHealth;
}
