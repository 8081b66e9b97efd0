/*
 * Carries a subject's writing to the board behind a lectern, and wipes writing by switching its
 * pieces off one by one. The board follows from the lectern's local position alone. The writing is
 * found two parents above a piece, so that depth must stay.
 */
#include "world/SchoolItagakiManager.h"

#include "engine/render/MeshRenderer.h"

namespace {

// Lecterns stand in two rows of rooms, on three floors. Elsewhere is no board.
std::optional<size_t> BoardBehind(Vec3 lectern) {
    const int room = lectern.x < -10 ? 0 : lectern.x > -5 ? 1 : -1;
    const int floor = lectern.y < 2                    ? 0
                      : lectern.y > 3 && lectern.y < 6 ? 1
                      : lectern.y > 7                  ? 2
                                                       : -1;
    // A lectern at x -12 and y 4 is in room 0 on floor 1, so its board is 2 * 1 + 0 = 2. In the
    // gaps, such as x -7 or y 2.5, there is none.
    if (room < 0 || floor < 0) return {};
    return size_t(2 * floor + room);
}

} // namespace

void SchoolItagakiManager::MoveTo(const Object& lectern, Object& piece) const {
    const auto board = BoardBehind(lectern.LocalPosition());
    if (!board) return;
    Object& writing = *piece.Parent()->Parent();
    const Vec3 place = ItagakiPos[*board]->LocalPosition();
    // Another writing counts as being on this board only if its local position equals the mark's
    // exactly.
    for (const Ref<Object>& other : {Itagaki_Sugaku, Itagaki_Eigo, Itagaki_Kokugo, Itagaki_Kokugo2})
        if (other && other != &writing && other->LocalPosition() == place) Wipe(*other);
    writing.SetLocalPosition(place);
}

void SchoolItagakiManager::ResetAll() {
    ResetEigo();
    ResetSugaku();
    ResetKokugo();
    if (Itagaki_Kokugo2) Wipe(*Itagaki_Kokugo2);
}

void SchoolItagakiManager::WipeAround(const Object& piece) { Wipe(*piece.Parent()->Parent()); }

void SchoolItagakiManager::Wipe(const Object& writing) {
    for (MeshRenderer* piece : writing.GetAllBelow<MeshRenderer>()) piece->object->SetActive(false);
}
