// The teachers' chalk writing. Each subject's goes from blackboard to blackboard, and is shown
// piece by piece.
#pragma once

#include "core/Manager.h"

class SchoolItagakiManager : public ManagerOf<SchoolItagakiManager> {
public:
    // Two levels above their pieces.
    Ref<Object> Itagaki_Sugaku, Itagaki_Eigo, Itagaki_Kokugo, Itagaki_Kokugo2;
    std::array<Ref<Object>, 6> ItagakiPos; // classes 1-1, 1-2, 2-1 ... 3-2

    // The writing that the piece is part of goes to the board behind the lectern, in place of
    // another subject's.
    void MoveTo(const Object& lectern, Object& piece) const;
    static void WipeAround(const Object& piece); // what has been written with it

    void ResetSugaku() { Wipe(*Itagaki_Sugaku); }
    void ResetEigo() { Wipe(*Itagaki_Eigo); }
    void ResetKokugo() { Wipe(*Itagaki_Kokugo); }
    void ResetAll();

private:
    static void Wipe(const Object& writing);
};
