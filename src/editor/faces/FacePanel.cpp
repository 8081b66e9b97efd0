#include "editor/faces/FacePanel.h"

#include "core/canvas/Windows.h"
#include "editor/CanvasCharaEditManager.h"
#include "editor/faces/Expressions.h"
#include "persistence/texts/Localize.h"

using namespace ui;

void AddFaces(Widget& to) {
    Stack& tiles = to.Add<Stack>(Place{.size = {0, kFit}}, 2, 6);
    for (const auto part : {FacePart::Eyes, FacePart::Brows, FacePart::Mouth})
        for (const HeldExpression& each : ExpressionsOf(part))
            Named(each.name,
                  tiles.Add<Button>(
                      Place{.size = {0, 40}}, Localize::FindKey(each.name), Icon::None, [&each] {
                          PlayButtonSound();
                          Express(*CanvasCharaEditManager::Instance()->EditCharaStatus, each);
                      }));
}
