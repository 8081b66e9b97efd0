#include "characters/clothes/WonderlandDress.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/controls/Controls.h"

void WonderlandDress::Started() {
    System().controls->On("Small", *this, &WonderlandDress::Shrink);
    System().controls->On("Big", *this, &WonderlandDress::Grow);
}

void WonderlandDress::Shrink() { System().m_CharacterStatus->ChangeSizeSmall(); }
void WonderlandDress::Grow() { System().m_CharacterStatus->ChangeSizeBig(false); }
