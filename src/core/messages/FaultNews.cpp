/*
 * Takes a fault only while the window for long texts is closed, so none is taken that could not be
 * shown.
 */
#include "core/messages/FaultNews.h"

#include "core/messages/CanvasSerihuLongManager.h"
#include "engine/Faults.h"
#include "persistence/texts/Localize.h"

void FaultNews::Frame() {
    auto& window = *Ref(CanvasSerihuLongManager::Instance());
    if (window.IsOpen()) return;
    if (const std::optional<Fault> fault = TakeFault())
        window.Show(Localize::FindEvent("Error") + " " + fault->where, fault->what, true);
}
